/*
 * Makes one line, or one named datum, of a chart stand out while a tutorial talks about it.
 * resaltarSerie finds the chart's box, waits until its instance has series, and leaves resaltarEn
 * to apply the emphasis and open the tooltip. Each emphasis stores its undo in the shared
 * `soltar`, which soltarResaltado takes and runs. A new emphasis replaces that undo, so the
 * previous one has to be released first. `vivo` is asked again after each wait, so a tutorial that
 * ended meanwhile changes nothing more.
 */
import { normalizarTexto } from '../../base/texto.ts';
import {
  cargarLibreriaGraficas,
  type LibreriaGraficas,
} from '../../ui/componentes/grafica/cargarLibreriaGraficas.ts';
import type { ResaltadoDeGrafica } from '../pasos/tipos.ts';
import { describirObjetivo, ESPERA_MS, esperarObjetivo } from './objetivos.ts';
import { anotarFalla, esperarDeVerdad } from './ritmo.ts';

/** Hace que la línea de la que se habla se distinga de las demás, y la deja como estaba. */

type Grafica = NonNullable<ReturnType<LibreriaGraficas['getInstanceByDom']>>;

interface Estilo {
  width?: number;
  opacity?: number;
}

interface Serie {
  name?: string;
  data?: unknown[];
  z?: number;
  lineStyle?: Estilo;
  areaStyle?: Estilo;
  itemStyle?: Estilo;
}

const GRAFICA = 'mesa-grafica';
const ENTRE_INTENTOS_MS = 75;
const INTENTOS = 40;
/** Las notas de una gráfica se preparan hasta que un puntero se queda en ella. */
const LLEGA_LA_NOTA_MS = 220;

/**
 * The undo of the emphasis in place. mostrarNota reads it too, after its wait: null there means
 * the emphasis was released meanwhile.
 */
let soltar: (() => void) | null = null;

export function soltarResaltado(): void {
  // Emptied before the undo runs, so one that throws is not tried again on the next call.
  const devolver = soltar;
  soltar = null;
  try {
    devolver?.();
  } catch {
    // La pantalla pudo quitarla mientras tanto.
  }
}

export async function resaltarSerie(
  pedido: ResaltadoDeGrafica,
  vivo: () => boolean = () => true,
): Promise<void> {
  const [lugar] = await esperarObjetivo(pedido.en, ESPERA_MS, vivo);
  if (!vivo()) return;
  if (!lugar) return anotarFalla(`no encontré la gráfica ${describirObjetivo(pedido.en)}`);
  // The step may name the chart's box itself or a piece that contains it.
  const recuadro = lugar.classList.contains(GRAFICA)
    ? lugar
    : lugar.querySelector<HTMLElement>(`.${GRAFICA}`);
  if (!recuadro) return anotarFalla(`la pieza ${describirObjetivo(pedido.en)} no tiene gráfica`);
  try {
    const grafica = await graficaDe(recuadro, vivo);
    if (!vivo()) return;
    if (!grafica) return anotarFalla('la gráfica todavía no se pintó');
    await resaltarEn(grafica, recuadro, pedido, vivo);
  } catch (error) {
    anotarFalla(`no pude resaltar la gráfica: ${error instanceof Error ? error.message : error}`);
  }
}

const seriesDe = (grafica: Grafica): Serie[] => (grafica.getOption()?.series ?? []) as Serie[];

async function graficaDe(recuadro: HTMLElement, vivo: () => boolean): Promise<Grafica | undefined> {
  const { getInstanceByDom } = await cargarLibreriaGraficas();
  // Up to 40 looks, 75 ms apart: about 3 s before giving up with undefined.
  for (let i = 0; i < INTENTOS && vivo(); i++) {
    const grafica = getInstanceByDom(recuadro);
    // Existe desde antes de que le lleguen sus datos.
    if (grafica && seriesDe(grafica).length > 0) return grafica;
    await esperarDeVerdad(ENTRE_INTENTOS_MS);
  }
  return undefined;
}

/**
 * An exact name wins over one that only contains the text: in «ventas netas», «ventas», looking
 * for «ventas» gives 1, not 0. Without either, -1.
 */
const queDiga = (nombres: readonly string[], buscado: string): number => {
  const exacto = nombres.indexOf(buscado);
  return exacto >= 0 ? exacto : nombres.findIndex((nombre) => nombre.includes(buscado));
};

const nombreDe = (dato: unknown): string =>
  normalizarTexto(String((dato as { name?: unknown } | null)?.name ?? ''));

async function resaltarEn(
  grafica: Grafica,
  recuadro: HTMLElement,
  { i = 0, linea, nombre, opcional, globo }: ResaltadoDeGrafica,
  vivo: () => boolean,
): Promise<void> {
  const series = seriesDe(grafica);
  const seriesIndex =
    linea === undefined
      ? i
      : queDiga(
          series.map(({ name }) => normalizarTexto(name)),
          normalizarTexto(linea),
        );
  if (seriesIndex < 0) return anotarFalla(`la gráfica no tiene la línea «${linea}»`);
  const serie = series[seriesIndex];
  if (!serie) return anotarFalla(`la gráfica no tiene la serie ${i}`);

  const datos = serie.data ?? [];
  if (nombre !== undefined) {
    const dataIndex = queDiga(datos.map(nombreDe), normalizarTexto(nombre));
    // Nothing has been changed yet at this point, so leaving needs no undo. A missing datum is
    // only reported when the step did not mark it optional.
    if (dataIndex < 0) {
      if (!opcional) anotarFalla(`la gráfica no tiene «${nombre}»`);
      return;
    }
    // Without a dataIndex, downplay covers the whole series, so no other datum stays emphasised
    // beside the named one.
    grafica.dispatchAction({ type: 'downplay', seriesIndex });
    grafica.dispatchAction({ type: 'highlight', seriesIndex, dataIndex });
    soltar = () => {
      if (grafica.isDisposed()) return;
      quitarNota(grafica);
      grafica.dispatchAction({ type: 'downplay', seriesIndex, dataIndex });
    };
    return mostrarNota(grafica, recuadro, { seriesIndex, dataIndex }, vivo);
  }

  // setOption merges series by position here, so every series gets its entry, in the same order,
  // with only the styles that change.
  grafica.setOption({
    series: series.map((una, lugar) => (lugar === seriesIndex ? fuerte(una) : apagada(una))),
  });
  soltar = () => {
    if (grafica.isDisposed()) return;
    quitarNota(grafica);
    grafica.setOption({ series: series.map(comoEstaba) });
  };
  const dataIndex = masAlto(datos);
  // The tooltip goes to the highest point; a series without finite figures keeps the emphasis but
  // gets no tooltip.
  if (globo !== false && dataIndex >= 0)
    await mostrarNota(grafica, recuadro, { seriesIndex, dataIndex }, vivo);
}

/**
 * Twice the width, but never under 3: a width of 1 gives 3, 2.5 gives 5, and a missing one counts
 * as 2 and gives 4.
 */
const fuerte = ({ lineStyle = {} }: Serie): Serie => ({
  lineStyle: { width: Math.max(3, 2 * (lineStyle.width ?? 2)), opacity: 1 },
  itemStyle: { opacity: 1 },
  z: 20,
});

/**
 * The area is faded only where there was one: an areaStyle on a plain line would make the chart
 * fill it.
 */
const apagada = ({ areaStyle }: Serie): Serie => ({
  lineStyle: { opacity: 0.12 },
  itemStyle: { opacity: 0.18 },
  ...(areaStyle && { areaStyle: { opacity: 0.04 } }),
});

/** Lo que no traía se escribe también: mezclar con nada no borra lo que se puso. */
const comoEstaba = ({ lineStyle, itemStyle, areaStyle, z = 2 }: Serie): Serie => ({
  lineStyle: { width: 2, opacity: 1, ...lineStyle },
  itemStyle: { opacity: 1, ...itemStyle },
  ...(areaStyle && { areaStyle: { opacity: 0.7, ...areaStyle } }),
  z,
});

/**
 * 5, [x, 5], { value: 5 } and { value: [x, 5] } all give 5. A null becomes NaN because
 * Number(null) is 0, and a gap would pass for a real point.
 */
const cifraDe = (dato: unknown): number => {
  const valor = Array.isArray(dato) ? dato[1] : ((dato as { value?: unknown } | null)?.value ?? dato);
  return valor === null ? Number.NaN : Number(Array.isArray(valor) ? valor[1] : valor);
};

/**
 * The first of equal figures wins: 3, 8, null, 8 gives 1. With no finite figure, -1.
 */
function masAlto(datos: readonly unknown[]): number {
  let lugar = -1;
  let mayor = Number.NEGATIVE_INFINITY;
  datos.forEach((dato, i) => {
    const cifra = cifraDe(dato);
    if (!Number.isFinite(cifra) || cifra <= mayor) return;
    mayor = cifra;
    lugar = i;
  });
  return lugar;
}

function quitarNota(grafica: Grafica): void {
  grafica.dispatchAction({ type: 'hideTip' });
  // La nota se va sola; la franja que marca su columna, no.
  grafica.dispatchAction({ type: 'updateAxisPointer', currTrigger: 'leave' });
}

async function mostrarNota(
  grafica: Grafica,
  recuadro: HTMLElement,
  cual: { seriesIndex: number; dataIndex: number },
  vivo: () => boolean,
): Promise<void> {
  const { left, top, width, height } = recuadro.getBoundingClientRect();
  const clientX = left + width / 2;
  const clientY = top + height / 2;
  // This move only gets the tooltip prepared; showTip, after the wait, puts it on the datum asked
  // for.
  recuadro.dispatchEvent(new PointerEvent('pointermove', { bubbles: true, clientX, clientY }));
  await esperarDeVerdad(LLEGA_LA_NOTA_MS);
  if (vivo() && soltar && !grafica.isDisposed()) grafica.dispatchAction({ type: 'showTip', ...cual });
}

/*
 * Converts one canvas element into its paper form, choosing the converter by type. Those that add
 * up series are generators, so the caller can pause between steps; the others return at once.
 * Charts, tables, figures and lists first check the cost permission and, if it is missing, return
 * a covered box before computing anything. What remains of the box after title, legend and note
 * decides whether a chart is drawn and how many rows a table shows.
 */
import { ALTO_NOTA, ALTO_PAGINA, ALTO_RENGLON } from '../../../base/hoja/medidas.ts';
import type { PaletaGrafica } from '../../../base/tipos/grafica.ts';
import type { ElementoHoja } from '../../../base/tipos/reporte.ts';
import { LIENZO } from '../../../reglas/taller/catalogos.datos.ts';
import { esDeLineas, esFormaCircular } from '../../../reglas/taller/crear.ts';
import type { CuentasTaller } from '../../../reglas/taller/cuentas.ts';
import { filasDeLista } from '../../../reglas/taller/listas.ts';
import { paletaDeSeries } from '../../../reglas/taller/papel/colores.ts';
import {
  ALTO_TITULO_ELEMENTO,
  altoLeyenda,
  geometriaElemento,
  huecosDeTexto,
  type Recuadro,
} from '../../../reglas/taller/papel/geometria.ts';
import { cifrasDeSeries, renglonesQueCaben, tablaDeSeries } from '../../../reglas/taller/papel/tablas.ts';
import { pasosDeElemento, todoEnCero } from '../../../reglas/taller/series.ts';
import { ensenaCostos } from '../../../reglas/taller/tapado.ts';
import { NOTA_ESTIMADA, SIN_DATOS } from '../../../reglas/taller/textos.datos.ts';
import type { ElementoLienzo, TipoElemento } from '../../../reglas/taller/tipos.ts';
import type { OpcionGrafica } from '../../componentes/grafica/opcion.ts';
import { CIFRAS_TAPADAS } from '../mesa/aPapel/piezaAPapel.ts';
import { opcionDeGrafica } from './opcionDeGrafica.ts';
import { piezaEnRecuadro } from './piezaEnRecuadro.ts';

export interface MediosDePapel {
  /** La paleta del papel. */
  P: PaletaGrafica;
  /** Una gráfica como texto SVG; medidas en pixeles. */
  dibujar(opcion: OpcionGrafica, ancho: number, alto: number): string;
  /** Si quien lo pide puede ver costos y ganancias. El modo discreto es de la pantalla y aquí no cuenta. */
  verCifras: boolean;
}

/** Un elemento con el recuadro que le toca en el papel, en pixeles. */
export interface ElementoPuesto extends Recuadro {
  elemento: ElementoLienzo;
}

interface RecuadroConTitulo extends Recuadro {
  titulo: string;
}

interface PorPasar {
  cuentas: CuentasTaller;
  elemento: ElementoLienzo;
  todos: readonly ElementoLienzo[];
  medios: MediosDePapel;
  recuadro: RecuadroConTitulo;
}

/** Por pasos: sumar un año de muchos productos detendría la página. */
type Pasos = Generator<void, ElementoHoja>;

/**
 * The Record type requires a converter for each element type, and vaAlPapel reads these same keys,
 * so adding one here is also what lets a type onto paper.
 */
const AL_PAPEL: Readonly<Record<TipoElemento, (porPasar: PorPasar) => ElementoHoja | Pasos>> = {
  grafica,
  tabla,
  cifras,
  lista,
  texto,
  // Makes no permission check of its own: medios, with verCifras in it, is passed on to
  // piezaEnRecuadro.
  pieza: ({ cuentas, elemento, medios, recuadro }) => ({
    clase: 'secciones',
    ...recuadro,
    secciones: piezaEnRecuadro(cuentas, elemento, medios, recuadro),
  }),
};

/** Lo que guardó otra versión puede traer elementos que esta no conoce. */
export const vaAlPapel = ({ tipo }: ElementoLienzo): boolean => Object.hasOwn(AL_PAPEL, tipo);

/** Un elemento como va en la hoja impresa. Si algo falla, lo dice en su lugar y el documento sigue. */
export function* elementoAPapel(
  cuentas: CuentasTaller,
  { elemento, ...enPapel }: ElementoPuesto,
  todos: readonly ElementoLienzo[],
  medios: MediosDePapel,
): Pasos {
  const { tipo, mostrarTitulo } = elemento;
  // This line sits outside the try, so comoTexto matters: a saved title that isn't text becomes ''
  // instead of throwing on trim and stopping the document.
  const titulo = mostrarTitulo === false ? '' : comoTexto(elemento.titulo).trim();
  const recuadro = { ...enPapel, titulo };
  try {
    const puesto = AL_PAPEL[tipo]({ cuentas, elemento, todos, medios, recuadro });
    // A generator has next and a finished element doesn't. The yield* must stay inside the try,
    // since a generator's body runs here and not when it is created.
    return 'next' in puesto ? yield* puesto : puesto;
  } catch (error) {
    console.error('[exportador] no se pudo pasar un elemento al papel:', tipo, error);
    // Keeps the box and title of the failed element, so the rest of the sheet doesn't move.
    return { clase: 'texto', ...recuadro, texto: 'No pude componer esta parte.', tam: 11 };
  }
}

const comoTexto = (valor: unknown): string =>
  typeof valor === 'string' || typeof valor === 'number' ? String(valor) : '';

/**
 * The title takes height only when there is one; hiding it gives that room back to the content.
 */
const altoUtil = ({ h, titulo }: RecuadroConTitulo): number => h - (titulo ? ALTO_TITULO_ELEMENTO : 0);

/** Una tabla de varias páginas repite su encabezado en cada una. */
const altoDeTabla = (recuadro: RecuadroConTitulo): number =>
  altoUtil(recuadro) - 2 * ALTO_RENGLON * Math.floor(recuadro.h / ALTO_PAGINA);

/**
 * The comparison is strict: at exactly 30 pixels nothing is drawn.
 */
const ALTO_MINIMO_DIBUJO = 30;

function* grafica({ cuentas, elemento, medios, recuadro }: PorPasar): Pasos {
  const { P, dibujar, verCifras } = medios;
  if (!verCifras && ensenaCostos(elemento))
    return { clase: 'grafica', ...recuadro, svg: '', vacio: CIFRAS_TAPADAS };
  const datos = yield* pasosDeElemento(cuentas, elemento);
  const { series } = datos;
  const colores = paletaDeSeries(P, series.length);
  // A single series needs no legend unless the shape is circular. For line shapes trazo carries
  // the series index, so that lines can be told apart by more than colour.
  const leyenda =
    series.length > 1 || esFormaCircular(elemento.forma)
      ? series.map(({ nombre }, i) => ({
          color: colores[i]!,
          nombre,
          ...(esDeLineas(elemento.forma) && { trazo: i }),
        }))
      : [];
  // One estimated series is enough to put the note under the whole chart, and the note takes
  // height from the drawing.
  const nota = series.some((serie) => serie.estimada) ? NOTA_ESTIMADA : '';
  // May come out small or even negative in a low box; the minimum check below then leaves svg
  // empty.
  const alto = altoUtil(recuadro) - altoLeyenda(leyenda.length, recuadro.w) - (nota ? ALTO_NOTA : 0);
  // When all values are zero no option is built, so the message is shown instead of bare axes.
  const opcion = todoEnCero(series) ? null : opcionDeGrafica(elemento.forma, datos, P, { enPapel: true });
  return {
    clase: 'grafica',
    ...recuadro,
    svg: opcion && alto > ALTO_MINIMO_DIBUJO ? dibujar(opcion, recuadro.w, alto) : '',
    leyenda,
    vacio: series.length > 0 ? 'No hay nada que dibujar en ese periodo.' : SIN_DATOS.grafica,
    nota,
  };
}

function* tabla({ cuentas, elemento, medios, recuadro }: PorPasar): Pasos {
  if (!medios.verCifras && ensenaCostos(elemento))
    return { clase: 'tabla', ...recuadro, columnas: [], filas: [], vacio: CIFRAS_TAPADAS };
  const entera = tablaDeSeries(yield* pasosDeElemento(cuentas, elemento));
  // The order of the spreads matters: renglonesQueCaben comes after entera so that its shortened
  // rows replace the full ones, while the total still covers every row.
  return {
    clase: 'tabla',
    ...recuadro,
    ...entera,
    ...renglonesQueCaben(entera, altoDeTabla(recuadro)),
    vacio: SIN_DATOS.tabla,
  };
}

function* cifras({ cuentas, elemento, medios, recuadro }: PorPasar): Pasos {
  if (!medios.verCifras && ensenaCostos(elemento))
    return { clase: 'cifras', ...recuadro, items: [], vacio: CIFRAS_TAPADAS };
  const items = cifrasDeSeries(yield* pasosDeElemento(cuentas, elemento));
  return { clase: 'cifras', ...recuadro, items, vacio: SIN_DATOS.cifras };
}

function lista({ cuentas, elemento, medios, recuadro }: PorPasar): ElementoHoja {
  if (!medios.verCifras && ensenaCostos(elemento))
    return { clase: 'tabla', ...recuadro, columnas: [], filas: [], vacio: CIFRAS_TAPADAS };
  // total is taken out because it is used twice: to work out how many rows fit, and as a field
  // that appears just when there is one.
  const { columnas, total, vacio, ...entera } = filasDeLista(cuentas, elemento);
  return {
    clase: 'tabla',
    ...recuadro,
    columnas,
    ...renglonesQueCaben({ ...entera, total }, altoDeTabla(recuadro)),
    ...(total && { total }),
    ...(vacio && { vacio }),
  };
}

const ALINEACIONES = ['left', 'center', 'right', 'justify'] as const;

function texto({ elemento, todos, recuadro }: PorPasar): ElementoHoja {
  const { tam, negrita, alinear, color } = elemento;
  // Pixels per grid square, taken from the box as placed. If the sheet was widened to make up for
  // its scale, the gaps widen with it: 10 squares in 110 pixels make 11 each. Heights aren't
  // widened, so they use the fixed unit.
  const anchoDeCuadro = recuadro.w / geometriaElemento(elemento).w;
  // Saved values are brought into range here. A size of 90 becomes 48, 3 becomes 7, and 0 or
  // something that isn't a number becomes 12. An unknown alignment falls back to left, and a
  // colour other than the two accepted is left out.
  return {
    clase: 'texto',
    ...recuadro,
    texto: comoTexto(elemento.texto),
    tam: Math.min(48, Math.max(7, Number(tam) || 12)),
    negrita: negrita === true,
    alinear: ALINEACIONES.find((una) => una === alinear) ?? 'left',
    ...((color === 'suave' || color === 'acento') && { color }),
    huecos: huecosDeTexto(elemento, todos).map(({ lado, w, h }) => ({
      lado,
      w: Math.round(w * anchoDeCuadro),
      h: h * LIENZO.unidad,
    })),
  };
}

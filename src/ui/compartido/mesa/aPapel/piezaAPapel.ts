/*
 * Turns one calculated piece into the sections of a printed report: a drawn chart, a list of
 * figures, a table, a text, or a sentence in place of them. piezaAPapel settles the title and
 * options and hands over to seccionesDe, which asks in order whether the piece failed, has no
 * data, must be hidden or goes as a chart, and otherwise uses the writer for its type. Group and
 * half width are added on the way out, so the writers know nothing of them. An exception while
 * converting becomes a section with a message, so the rest of the report can go on.
 */
import { OCULTO } from '../../../../base/formatos.ts';
import type { PaletaGrafica } from '../../../../base/tipos/grafica.ts';
import type {
  CeldaTabla,
  DeltaCifra,
  SeccionCifras,
  SeccionReporte,
  SeccionSvg,
  SeccionTabla,
  TonoReporte,
} from '../../../../base/tipos/reporte.ts';
import { formatearValor, unDecimal } from '../../../../reglas/piezas/formatos.ts';
import { leerCifra } from '../../../../reglas/piezas/leerPieza.ts';
import type {
  PiezaCalculada,
  PiezaDe,
  PiezaFallida,
  Rotulo,
  TipoPieza,
  TonoPieza,
} from '../../../../reglas/piezas/tipos.ts';
import type { OpcionGrafica } from '../../../componentes/grafica/opcion.ts';
import { esGrafica, opcionDeGrafica, type TipoDeGrafica } from '../opciones/opcionesGrafica.ts';
import { SIN_NADA } from '../vacios.datos.ts';
import { ANCHO_MEDIO_PAPEL, ANCHO_PAPEL, alturaEnPapel } from './medidas.ts';
import { pieEnPapel } from './pies.ts';
import { repartoEnPapel } from './repartoEnPapel.ts';

export interface OpcionesDePapel {
  titulo: string;
  /** La paleta del papel. */
  P: PaletaGrafica;
  /**
   * Returns the finished drawing at once, since its result goes straight into the section. If it
   * throws, seccionesDe puts a sentence there instead.
   */
  dibujar: (opcion: OpcionGrafica, ancho: number, alto: number) => string;
  /** Ocupa media hoja de ancho. */
  medio?: boolean;
  /** Capítulo del documento al que va. */
  grupo?: string | null;
  /** Para quien no puede ver costos y ganancias. El modo discreto es de la pantalla: en papel no tapa nada. */
  tapar?: boolean;
}

/** Una pieza ya calculada, como secciones de un reporte impreso. */
export function piezaAPapel(
  pieza: PiezaCalculada | null | undefined,
  { titulo, medio = false, grupo, ...opciones }: OpcionesDePapel,
): SeccionReporte[] {
  // An empty or null title becomes 'Gráfica', so the functions below can count on having one.
  const titulada = { ...opciones, titulo: String(titulo ?? '') || 'Gráfica', medio };
  // With no group the key is left out altogether, instead of being present with an undefined
  // value.
  const deGrupo = grupo ? { grupo } : {};
  const ancho = medio ? ({ ancho: 'medio' } as const) : {};
  // Every path of seccionesDe returns at least one section, and the `primera!` below depends on
  // it: an empty list would print a section without a type.
  const [primera, ...detalle] = seccionesDe(pieza, titulada);
  // El detalle de una gráfica angosta sí va a todo lo ancho.
  return [{ ...primera!, ...deGrupo, ...ancho }, ...detalle.map((seccion) => ({ ...seccion, ...deGrupo }))];
}

type PiezaConNumeros = Exclude<PiezaCalculada, PiezaFallida>;
type Titulada = Omit<OpcionesDePapel, 'grupo'>;

/**
 * The order of the checks matters: each one relies on those above it having let the piece through.
 */
function seccionesDe(pieza: PiezaCalculada | null | undefined, opciones: Titulada): SeccionReporte[] {
  const { titulo } = opciones;
  if (!pieza) return [seccionVacia(titulo, 'No pude calcular esta parte.')];
  // Compared with undefined, so a piece whose error is an empty string still counts as failed.
  if (pieza.error !== undefined) return [seccionVacia(titulo, pieza.error)];
  try {
    // TypeScript can't tie the entry to the type of this piece, hence the cast. It holds because
    // the entry is looked up with the piece's own tipo.
    const vacio = SIN_DATOS[pieza.tipo] as ((pieza: PiezaCalculada) => string | false) | undefined;
    const frase = vacio?.(pieza);
    if (frase) return [seccionVacia(titulo, frase)];
    // Must come before the chart and the writers: graficaEnPapel ignores tapar, and so do the
    // writers for ranking, reparto, medidor and progreso. Without this line their sensitive
    // figures would be printed.
    if (opciones.tapar && todaTapada(pieza)) return [seccionVacia(titulo, CIFRAS_TAPADAS)];
    if (vaComoGrafica(pieza)) return graficaEnPapel(pieza, opciones);
    const escribir = SECCIONES[pieza.tipo] as
      | ((pieza: PiezaCalculada, titulo: string, tapar?: boolean) => SeccionReporte)
      | undefined;
    // A type with neither chart nor writer ends in this sentence instead of an undefined section.
    return [
      escribir?.(pieza, titulo, opciones.tapar) ??
        seccionVacia(titulo, 'Esta pieza no se puede poner en el papel.'),
    ];
  } catch (error) {
    console.error('[papel] no se pudo pasar una pieza al papel:', pieza.tipo, error);
    return [seccionVacia(titulo, 'No pude dibujar esta parte.')];
  }
}

/**
 * It is an svg section with no drawing, whatever the piece was going to be, so a table or some
 * figures can also be replaced by a sentence.
 */
export const seccionVacia = (titulo: string, vacio: string): SeccionSvg => ({
  tipo: 'svg',
  titulo,
  svg: '',
  pie: '',
  vacio,
});

/** Lo que se lee en el papel en lugar de unas cifras que no se pueden enseñar. */
export const CIFRAS_TAPADAS = 'Estas cifras solo salen para quien puede ver costos y ganancias.';

/** Las que llevan varias cifras tapan cada una por su lado. */
function todaTapada(pieza: PiezaConNumeros): boolean {
  // One sensitive group hides the whole contrast, because the chart is drawn in one go and has no
  // way of covering a single group.
  if (pieza.tipo === 'contraste') return pieza.grupos.some((grupo) => grupo.sensible);
  return pieza.tipo === 'escenario' || ('sensible' in pieza && pieza.sensible);
}

/** Las que en pantalla son una lista o una barra, en papel son una tabla o unas cifras. */
export function vaComoGrafica(pieza: PiezaConNumeros): pieza is PiezaConNumeros & { tipo: TipoDeGrafica } {
  // The view decides for these three: a ranking is drawn unless it is 'lista', a medidor only when
  // it is 'aguja'. What returns false goes on to the writers in SECCIONES.
  if (pieza.tipo === 'ranking') return pieza.vista !== 'lista';
  if (pieza.tipo === 'reparto') return pieza.vista !== 'franja';
  if (pieza.tipo === 'medidor') return pieza.vista === 'aguja';
  return esGrafica(pieza.tipo);
}

function graficaEnPapel(
  pieza: PiezaConNumeros & { tipo: TipoDeGrafica },
  { titulo, P, dibujar, medio }: Titulada,
): SeccionReporte[] {
  const ancho = medio ? ANCHO_MEDIO_PAPEL : ANCHO_PAPEL;
  const opcion = opcionDeGrafica(pieza.tipo, pieza, P, true);
  // repartoEnPapel touches only pies; a reparto drawn with another kind of series comes back as it
  // went in.
  const conNombres = pieza.tipo === 'reparto' ? repartoEnPapel(opcion, P) : opcion;
  const grafica: SeccionSvg = {
    tipo: 'svg',
    titulo,
    svg: dibujar(conNombres, ancho, alturaEnPapel(pieza)),
    pie: pieEnPapel(pieza),
  };
  return llevaDetalle(pieza) ? [grafica, tablaDeReparto(pieza, `${titulo} · el detalle`)] : [grafica];
}

/** Un reparto dibujado no dice qué es cada parte: su tabla sí. */
export const llevaDetalle = (pieza: PiezaCalculada): pieza is PiezaDe<'reparto'> =>
  pieza.error === undefined &&
  pieza.tipo === 'reparto' &&
  pieza.vista !== 'mosaico' &&
  pieza.vista !== 'franja';

const NADA_VENDIDO = 'No se vendió nada en este periodo.';

/** Lo que se dice cuando no hay qué imprimir. */
const SIN_DATOS: { readonly [T in TipoPieza]?: (pieza: PiezaDe<T>) => string | false } = {
  // A condition that fails gives false, which seccionesDe takes as "there is data". Types without
  // an entry go straight on to the next checks.
  ranking: ({ filas }) => filas.length === 0 && NADA_VENDIDO,
  reparto: ({ total }) => total === 0 && NADA_VENDIDO,
  calor: ({ vacio }) => vacio && 'No hubo ventas en este periodo.',
  flujo: ({ vacio }) => vacio && 'No se movió dinero en este periodo.',
  dispersion: ({ puntos }) => puntos.length === 0 && SIN_NADA.dispersion,
  tabla: ({ filas }) => filas.length === 0 && SIN_NADA.tabla,
  linea_tiempo: ({ eventos }) => eventos.length === 0 && SIN_NADA.linea_tiempo,
  progreso: ({ items }) => items.length === 0 && SIN_NADA.progreso,
};

/**
 * The first four figures, positions 0 to 3, are the highlighted ones.
 */
const DESTACADAS = 4;

type Escribir<T extends TipoPieza> = (pieza: PiezaDe<T>, titulo: string, tapar?: boolean) => SeccionReporte;

/**
 * Covers a figure only when both hold: the reader can't see costs and this figure is sensitive.
 * The others in the same table or card stay readable.
 */
const escribirCifra = (
  valor: unknown,
  { formato, sensible }: Partial<Pick<Rotulo, 'formato' | 'sensible'>>,
  tapar = false,
): string => (tapar && sensible ? OCULTO : formatearValor(valor, formato));

const SECCIONES: { readonly [T in TipoPieza]?: Escribir<T> } = {
  cifras: ({ valores, comparar }, titulo, tapar): SeccionCifras => ({
    tipo: 'cifras',
    titulo,
    ...(comparar && { nota: `contra ${comparar}` }),
    filas: valores.map((cifra, i) => {
      const { etiqueta = '', valor, referencia, formato } = cifra;
      // The comparison goes too when the figure is hidden: its text carries the reference value
      // and the percentage, from which the figure could be worked out.
      const cambio = comparar && !(tapar && cifra.sensible) ? cambioContra(valor, referencia) : null;
      return {
        etiqueta,
        valor: escribirCifra(valor, cifra, tapar),
        destacado: i < DESTACADAS,
        ...(cambio && {
          delta: { ...cambio, texto: `que ${comparar} (${formatearValor(referencia, formato)})` },
        }),
      };
    }),
  }),

  ranking({ filas, entidad, formato }, titulo): SeccionTabla {
    // Math.max of an empty list would be -Infinity; SIN_DATOS has already turned an empty ranking
    // away.
    const mayor = Math.max(...filas.map(({ valor }) => valor));
    return {
      tipo: 'tabla',
      titulo,
      columnas: ['#', entidad === 'categoria' ? 'Categoría' : 'Producto', 'Cuánto'],
      alinear: [null, null, 'der'],
      filas: filas.map(({ nombre, valor }, i) => [
        String(i + 1),
        nombre,
        conBarra(valor, mayor, formatearValor(valor, formato)),
      ]),
    };
  },

  reparto: (pieza, titulo) => tablaDeReparto(pieza, titulo),

  // A null parte means there is no progress to show, so that row is dropped; a parte of 0 keeps it
  // and says zero.
  medidor: ({ etiqueta, valor, meta, metaNombre, parte, formato }, titulo): SeccionCifras => ({
    tipo: 'cifras',
    titulo,
    filas: [
      { etiqueta: etiqueta || 'Lleva', valor: formatearValor(valor, formato), destacado: true },
      { etiqueta: metaNombre || 'Meta', valor: formatearValor(meta, formato), destacado: true },
      ...(parte === null ? [] : [{ etiqueta: 'Avance', valor: porcentajeDeParte(parte), destacado: true }]),
    ],
  }),

  // The note appears only when rows were left out: with 120 in all and 50 printed, it reads "120
  // en total; aquí van 50".
  tabla: ({ columnas, filas, totales, cuantas, ocultas }, titulo, tapar): SeccionTabla => ({
    tipo: 'tabla',
    titulo,
    ...(ocultas > 0 && { nota: `${cuantas} en total; aquí van ${filas.length}` }),
    columnas: columnas.map((columna) => columna.titulo),
    alinear: columnas.map(({ formato }) => (formato === 'texto' ? null : 'der')),
    filas: filas.map((fila) => columnas.map((columna, i) => escribirCifra(fila[i], columna, tapar))),
    ...(totales && {
      total: columnas.map((columna, i) => {
        // The first column gives up its own total to hold the label. In the others a missing total
        // stays blank, while a total of 0 is written.
        if (i === 0) return 'Total';
        return totales[i] == null ? '' : escribirCifra(totales[i], columna, tapar);
      }),
    }),
  }),

  linea_tiempo: ({ subtitulo, eventos }, titulo, tapar): SeccionTabla => ({
    tipo: 'tabla',
    titulo,
    ...(subtitulo && {
      nota: `${subtitulo.etiqueta}: ${formatearValor(subtitulo.valor, subtitulo.formato)}`,
    }),
    columnas: ['Cuándo', 'Qué pasó', 'Cuánto', 'Detalle'],
    alinear: [null, null, 'der', null],
    filas: eventos.map((evento) => [
      evento.cuando,
      evento.titulo,
      evento.valor == null ? '' : escribirCifra(evento.valor, evento, tapar),
      evento.detalle ?? '',
    ]),
  }),

  // The card's own name and subtitle win over the title received, which is used only when both are
  // empty.
  ficha: ({ titulo: nombre, subtitulo, campos }, titulo, tapar): SeccionCifras => ({
    tipo: 'cifras',
    titulo: [nombre, subtitulo].filter(Boolean).join(' · ') || titulo,
    filas: campos.map(({ etiqueta, valor, formato, sensible, tono, nota }) => ({
      etiqueta,
      valor: escribirCifra(valor, { formato, sensible }, tapar),
      ...(nota && { nota }),
      ...(tono && tono !== 'neutro' && { tono: TONO_EN_PAPEL[tono] }),
    })),
  }),

  // Value and limit are written as they come, but the progress is clamped: an item at 130% of its
  // limit shows 100% and a full bar.
  progreso: ({ items }, titulo): SeccionTabla => ({
    tipo: 'tabla',
    titulo,
    columnas: ['Qué', 'Lleva', 'De', 'Avance'],
    alinear: [null, 'der', 'der', 'der'],
    filas: items.map(({ nombre, valor, tope, formato, unidad, parte }) => [
      nombre,
      [formatearValor(valor, formato), unidad].filter(Boolean).join(' '),
      formatearValor(tope, formato),
      { v: porcentajeDeParte(parte), barra: entreCeroYUno(parte) },
    ]),
  }),

  nota: ({ texto = '' }, titulo) => ({ tipo: 'texto', titulo, texto }),
};

const TONO_EN_PAPEL: Readonly<Record<Exclude<TonoPieza, 'neutro'>, TonoReporte>> = {
  bien: 'bueno',
  pendiente: 'pendiente',
  mal: 'malo',
};

/**
 * The bar is measured against the largest row: 30 next to a largest of 120 fills 0.25. If the
 * largest is zero or less there is no scale to divide by, and the cell is plain text.
 */
const conBarra = (valor: number, mayor: number, escrito: string): CeldaTabla =>
  mayor > 0 ? { v: escrito, barra: valor / mayor } : escrito;

/**
 * Keeps bars and percentages within range: 1.3 becomes 1 and -0.2 becomes 0.
 */
const entreCeroYUno = (parte: unknown): number => Math.min(1, Math.max(0, leerCifra(parte)));

export const porcentajeDeParte = (parte: unknown): string => `${unDecimal(entreCeroYUno(parte) * 100)}%`;

/** En un sol van solo las categorías: sus productos no cabrían. */
export function tablaDeReparto(pieza: PiezaDe<'reparto'>, titulo: string): SeccionTabla {
  // The rows chosen here also set the scale of the bars, so categories are compared with
  // categories. The bar is relative to the largest row, not to the total: rows of 60 and 30 get
  // bars of 1 and 0.5.
  const { vista, jerarquia, tramos, total, formato } = pieza;
  const renglones = vista === 'sol' && jerarquia.length > 0 ? jerarquia : tramos;
  const mayor = Math.max(...renglones.map(({ valor }) => valor));
  return {
    tipo: 'tabla',
    titulo,
    columnas: ['Parte', 'De todo', 'Cuánto'],
    alinear: [null, 'der', 'der'],
    filas: renglones.map(({ nombre, parte, valor }) => [
      nombre,
      porcentajeDeParte(parte),
      conBarra(valor, mayor, formatearValor(valor, formato)),
    ]),
    total: ['Total', '100%', formatearValor(total, formato)],
  };
}

/**
 * Percentage change from the reference, dividing by its absolute value so the direction survives a
 * negative start: from -50 to -25 is 25 / 50, a rise of 50%.
 */
export function cambioContra(valor: unknown, referencia: unknown): Omit<DeltaCifra, 'texto'> | null {
  const antes = leerCifra(referencia);
  // From zero there is no percentage to give; the null makes the figure go without a comparison.
  if (antes === 0) return null;
  const cambio = ((leerCifra(valor) - antes) / Math.abs(antes)) * 100;
  // Less than half a point either way counts as no change: from 1000 to 1004 is 0.4%, "casi
  // igual".
  if (Math.abs(cambio) < 0.5) return { dir: 'igual', cuanto: 'casi igual' };
  return { dir: cambio > 0 ? 'mas' : 'menos', cuanto: `${unDecimal(Math.abs(cambio))}%` };
}

/*
 * Takes the user through the reports in four stretches: choosing the dates, reading the figures,
 * comparing periods and exporting. They share one page, so a stretch that moves it puts it back:
 * the dates return to today, the comparison ends on the period tab and the exporter is closed with
 * its own button. Steps that change the page set a mark with an undo, and a later step clears it.
 * Figures and charts that need sales go through conVentasDeEjemplo, which gets the step and the
 * place on the page that goes with it.
 */
import { conVentasDeEjemplo, graficaDentro, rebanadasDePago } from '../comunes/ejemplos.ts';
import { ELEGIR_PERIODO, panelDeReporte, periodoDeSiempre, VOLVER_A_HOY } from '../comunes/secciones.ts';
import { ABRIR_PDF, COMUN, enExportador, REGRESAR, TALLER } from '../comunes/taller.ts';
import { alumbrarEn, buscado, clicEn, datoDeResumen } from '../pasos/armar.ts';
import type { PasoDeTutorial, TourDeSeccion } from '../pasos/tipos.ts';

/**
 * Clicked in three roles: at the start, so the tour begins on this tab whichever one was open; as
 * the undo of comparar; and after the last comparison step, so the export steps find this tab
 * again.
 */
const EL_PERIODO = '[data-guia=tab-periodo]';
const COMPARAR = '[data-guia=tab-comparar]';

/**
 * The second step opens the date list and the third works inside it. If the third is entered with
 * the list closed, its haz clicks the button, with .rango-pop as the sign to stop and one click as
 * the limit. Taking the last seven days changes the whole report, so the step sets otro-periodo
 * with VOLVER_A_HOY as its undo. The fourth step makes that return aloud, and opens the list
 * before choosing Hoy because the choices are inside it.
 */
const PASOS_DEL_PERIODO: readonly PasoDeTutorial[] = [
  {
    haz: [{ clic: EL_PERIODO, antes: 200 }],
    di: 'Aquí ves cómo te fue en un día, una semana, un mes o las fechas que quieras. Arriba dice cuál estás viendo.',
    foco: '.rp-titulo',
  },
  {
    di: 'Con este botón escoges los días. Lo abro.',
    foco: ELEGIR_PERIODO,
    durante: [clicEn('lo abro', ELEGIR_PERIODO)],
  },
  {
    marca: 'otro-periodo',
    deshaz: VOLVER_A_HOY,
    // Si se regresó a este paso, la lista está cerrada.
    haz: [{ clic: ELEGIR_PERIODO, hasta: '.rango-pop', max: 1 }],
    di: 'En el calendario tocas un día, o el primero y el último, y luego Elegir. Arriba están los de siempre. Tomo los últimos siete días.',
    foco: '.rango-pop',
    durante: [
      alumbrarEn('el calendario', buscado('.rango-pop .cal-d', undefined, { todos: true })),
      alumbrarEn('elegir', buscado('.rango-pop button', 'Elegir')),
      alumbrarEn('arriba', buscado('.rango-pop .cat', undefined, { todos: true })),
      clicEn('tomo', periodoDeSiempre('Últimos 7 días')),
    ],
  },
  {
    limpia: 'otro-periodo',
    di: 'Lo regreso a hoy, y mira: todo lo de abajo cambia con los días que escojas. Las cuentas, las gráficas y las listas.',
    foco: buscado('.res-dato', undefined, { todos: true }),
    durante: [clicEn('lo regreso', ELEGIR_PERIODO), clicEn('a hoy', periodoDeSiempre('Hoy'))],
  },
];

/**
 * Just the start of the title is given. The text says this panel goes by hour for one day and by
 * day for several, so the lookup does not tie itself to either ending. Its chart also goes with
 * the first step, the one about Vendido.
 */
const VENTAS_POR_HORA = panelDeReporte('Ventas por');
/**
 * Used three times in its step: as focus, as the place of the chart and as the source of the
 * slices, which rebanadasDePago turns into the cues of durante. The text names the four ways of
 * paying for that reason.
 */
const COMO_PAGARON = panelDeReporte('Cómo te pagaron');
/**
 * Passed whole to conVentasDeEjemplo, like DINERO_PARADO, while the hour, payment and category
 * panels pass the chart inside them.
 */
const MAS_VENDIDO = panelDeReporte('Lo que más se vende');
const POR_CATEGORIA = panelDeReporte('Qué categoría');
const DINERO_PARADO = panelDeReporte('Dinero parado');

/**
 * Moves from the figures to the charts and then to the lists, and the profit figures build on one
 * another. With 1000 sold that cost 700, the generated profit is 300; take away 50 of waste and
 * expenses, add 20 that came in from elsewhere, and the net is 270. Returns lower the profit and
 * not the amount sold. The last three steps ask for their block with si, and the product table is
 * optional because its block may be there without it.
 */
const PASOS_DE_COMO_TE_FUE: readonly PasoDeTutorial[] = [
  conVentasDeEjemplo(
    {
      di: 'Esto es lo vendido, contra los días de antes. Lo devuelto se resta de la ganancia, no de aquí.',
      foco: datoDeResumen('Vendido'),
    },
    graficaDentro(VENTAS_POR_HORA),
  ),
  {
    di: 'La ganancia generada es lo vendido menos lo que te costó esa mercancía. Cuenta también lo fiado.',
    foco: datoDeResumen('Ganancia generada'),
  },
  {
    di: 'La neta es la que de verdad te queda: le quito mermas y gastos, y le sumo lo que entró de otro lado. Abajo ves la cuenta.',
    foco: datoDeResumen('Ganancia neta'),
  },
  {
    di: 'El ticket promedio es lo que te compra cada cliente. Y el margen, cuánto de lo vendido es ganancia.',
    foco: datoDeResumen('Ticket promedio'),
    durante: [alumbrarEn('el margen', datoDeResumen('Margen'))],
  },
  conVentasDeEjemplo(
    {
      di: 'Aquí ves a qué horas vendes más. Si escoges varios días, te lo enseño día por día.',
      foco: VENTAS_POR_HORA,
      serie: { en: VENTAS_POR_HORA },
    },
    graficaDentro(VENTAS_POR_HORA),
  ),
  conVentasDeEjemplo(
    {
      di: 'Así te pagaron: en efectivo, con tarjeta, por transferencia o fiado.',
      foco: COMO_PAGARON,
      durante: rebanadasDePago(COMO_PAGARON),
    },
    graficaDentro(COMO_PAGARON),
  ),
  conVentasDeEjemplo(
    { di: 'Esto es lo que más se vende. Va por el dinero que juntó, no por piezas.', foco: MAS_VENDIDO },
    MAS_VENDIDO,
  ),
  conVentasDeEjemplo(
    {
      di: 'Cada rebanada es una categoría. Entre más grande, más puso de lo que vendiste.',
      foco: POR_CATEGORIA,
      serie: { en: POR_CATEGORIA },
    },
    graficaDentro(POR_CATEGORIA),
  ),
  conVentasDeEjemplo(
    {
      di: 'Lo que no se ha vendido tiene tu dinero parado. Te digo cuántos días lleva y cuánto le metiste. Una promoción ayuda a moverlo.',
      foco: DINERO_PARADO,
    },
    DINERO_PARADO,
  ),
  {
    si: '.rp-pendiente',
    di: 'Aquí está lo pendiente: lo que fiaste, lo que ya se venció y lo que tú debes. Al lado, quién te debe, empezando por el que debe más.',
    foco: '.rp-pendiente',
    durante: [alumbrarEn('quién te debe', panelDeReporte('Quién te debe'))],
  },
  {
    si: '.rp-tickets',
    di: 'Estos son los tickets, con su hora y su importe. Si tienes ticketera, de cualquiera sacas otra copia.',
    foco: '.rp-tickets',
  },
  {
    si: '[data-guia=rp-vendido]',
    di: 'Y aquí, cuánto se vendió de cada producto y cuánto te dejó. Esta lista tiene sus propias fechas.',
    foco: '[data-guia=rp-vendido]',
    durante: [alumbrarEn('cada producto', { ...buscado('.rp-lista-tabla'), opcional: true })],
  },
];

const PASOS_DE_COMPARAR: readonly PasoDeTutorial[] = [
  {
    marca: 'comparar',
    deshaz: [{ clic: EL_PERIODO }],
    di: '¿Este mes va mejor que el pasado? Para eso está Comparar periodos. Lo abro.',
    foco: COMPARAR,
    durante: [clicEn('lo abro', COMPARAR)],
  },
  {
    di: 'Escoges unos días, y contra cuáles van. Estos botones te ahorran buscar: los de antes, los del mes pasado o los de hace un año.',
    foco: buscado(ELEGIR_PERIODO, undefined, { todos: true }),
    durante: [alumbrarEn('estos botones', { ...buscado('.rp-ab-atajos'), opcional: true })],
  },
  {
    limpia: 'comparar',
    di: 'La normal te dice cuál dejó más, cuenta por cuenta. En la avanzada armas tus propias gráficas.',
    foco: '[data-guia=tab-normal]',
    durante: [alumbrarEn('en la avanzada', '[data-guia=tab-avanzada]')],
    tras: [{ clic: EL_PERIODO }],
  },
];

/**
 * Starts on the period tab and points at Excel without clicking it. The exporter takes two clicks
 * on the same cue, lo abro: ABRIR_PDF first, then COMUN, which is reached through it and so has
 * its own waits, 150 before and 250 after. The steps that follow have no condition and count on
 * that opening. REGRESAR is both the undo of exportador and the click of the last step, which
 * clears the mark.
 */
const PASOS_DE_EXPORTAR: readonly PasoDeTutorial[] = [
  {
    di: 'Si tu contador te pide las cuentas, toca Excel. Van las ventas, los pagos y los gastos de esos días, en un archivo.',
    foco: '[data-guia=rp-excel]',
  },
  {
    marca: 'exportador',
    deshaz: [{ clic: REGRESAR }],
    di: 'Si las quieres en papel, o para mandarlas, está Exportar a PDF. Lo abro.',
    foco: ABRIR_PDF,
    durante: [clicEn('lo abro', ABRIR_PDF), clicEn('lo abro', COMUN, { antes: 150, despues: 250 })],
  },
  {
    di: 'Esta es la exportación común. Escoges los días, marcas lo que lleva y lo guardas.',
    foco: [enExportador('.exp-opcion', 'Hoy'), enExportador('.exp-opcion', 'Fechas específicas')],
  },
  {
    di: 'Cada casilla es una parte: ventas, gastos, fiado, inventario… Marcas las que quieras, o todas de un toque.',
    foco: enExportador('.exp-casilla', undefined, { todos: true }),
  },
  { di: 'Aquí ves cómo va a quedar la hoja.', foco: enExportador('button', 'Ver cómo sale la hoja') },
  {
    di: 'La avanzada es un taller: escoges las gráficas, las acomodas en la hoja y les pones título. En el Manual te enseño cada cosa.',
    foco: TALLER,
  },
  {
    limpia: 'exportador',
    di: 'Toco Regresar, y ya estamos otra vez en tus reportes. También se sale con la tecla Escape.',
    foco: REGRESAR,
    durante: [clicEn('regresar', REGRESAR)],
  },
];

/**
 * The groups depend on this order: the figures are read once the dates are back to today, and
 * exporting begins once the comparison has returned to the period tab. Before moving a group,
 * check which tab and dates it starts from.
 */
export const TOUR_REPORTES: TourDeSeccion = {
  titulo: 'Reportes',
  pasos: [...PASOS_DEL_PERIODO, ...PASOS_DE_COMO_TE_FUE, ...PASOS_DE_COMPARAR, ...PASOS_DE_EXPORTAR],
};

/*
 * Goes down the summary page from top to bottom: the greeting, the days before using the program,
 * today, and the state of the whole business. Cards and rows are found by the text they show, and
 * the step lists use them as focus, as condition or as the area to search in. Steps about charts
 * mostly go through conGrafica, which ties the step to the chart in its card. The tour stays on
 * this page: it opens and closes one window, and points at the buttons that lead to other sections
 * without clicking them.
 */
import { conVentasDeEjemplo, graficaDentro, rebanadasDePago } from '../comunes/ejemplos.ts';
import {
  alumbrarEn,
  buscado,
  campoEnVentana,
  clicEn,
  entradaDeCampo,
  enVentana,
  escribirEn,
  pasoCerrarVentana,
} from '../pasos/armar.ts';
import type { Buscado, PasoDeTutorial, TourDeSeccion } from '../pasos/tipos.ts';

const DIAS_ANTERIORES = 'section.ponte';
/**
 * Lit on one cue and clicked on a later one in the same step. The steps after it in this group
 * look inside the window, so this click has to come before them.
 */
const APUNTAR_UN_DIA = '.ponte-abrir';
/**
 * Focus of the steps that explain and pick a day. On the cue ya tienen ventas it is lit again, to
 * bring the eye back from single days to the whole month.
 */
const CALENDARIO = enVentana('.ag-cal-rejilla');
/**
 * A day that can be chosen and has nothing noted yet. Both conditions are needed: noted days stay
 * enabled so they can be corrected, and the example should not land on one. With day 3 disabled,
 * day 4 noted and day 5 free, it finds day 5. The cue encendidos uses a wider selector on purpose,
 * since noted days are lit too.
 */
const DIA_LIBRE = enVentana('.ag-dia:not(:disabled):not([data-apuntado])');
/**
 * Clicked until DIA_LIBRE appears, eight times at most. If this month and the one before it have
 * no free day but the next one back does, two clicks are enough. The limit stops the search from
 * going back month after month when there is none to find.
 */
const MES_ANTERIOR = enVentana('[aria-label="Mes anterior"]');

/**
 * One chain: open the window, reach a month with a free day, pick the day, fill in the two fields
 * and close. The fields belong to the chosen day, so the writing cannot come before the pick. The
 * sample amounts are said in words and typed as digits, 1850 sold and 420 of profit, so text and
 * value have to change together. Guardar día is pointed at but not clicked, because the amounts
 * are made up. Lit and dim days are optional, as a month may have none of one kind.
 */
const PASOS_DIAS_ANTERIORES: readonly PasoDeTutorial[] = [
  {
    di: 'Si ya vendías antes de tener Tarvi, aquí apuntas esos días. Así tus reportes empiezan completos, sin días en blanco.',
    foco: DIAS_ANTERIORES,
  },
  {
    di: 'Te digo cuántos llevas apuntados. Con el botón Apuntar un día se abre su ventana. La abro.',
    foco: '.ponte-pie',
    durante: [alumbrarEn('con el botón', APUNTAR_UN_DIA), clicEn('la abro', APUNTAR_UN_DIA)],
  },
  { di: 'Arriba te recuerdo para qué es esta ventana.', foco: enVentana('.modal-h') },
  {
    di: 'Con las flechas cambias de mes. Si en este ya no hay días para apuntar, regreso hasta encontrar uno.',
    foco: [enVentana('.ag-cal-mes'), MES_ANTERIOR, enVentana('[aria-label="Mes siguiente"]')],
    durante: [clicEn('regreso', MES_ANTERIOR, { hasta: DIA_LIBRE, max: 8 })],
  },
  {
    di: 'Los días encendidos se pueden apuntar. Los apagados no: todavía no llegan, o ya tienen ventas y se contarían dos veces.',
    foco: CALENDARIO,
    durante: [
      alumbrarEn('encendidos', {
        ...enVentana('.ag-dia:not(:disabled)'),
        todos: true,
        opcional: true,
      }),
      alumbrarEn('los apagados', { ...enVentana('.ag-dia:disabled'), todos: true, opcional: true }),
      alumbrarEn('ya tienen ventas', CALENDARIO),
    ],
  },
  {
    di: 'El punto verde marca los días que ya apuntaste. Si fue hace mucho, escribe aquí la fecha y no vas de mes en mes.',
    foco: enVentana('.ponte-leyenda'),
    durante: [alumbrarEn('escribe aquí', enVentana('.ponte-fecha'))],
  },
  {
    di: 'Un consejo: empieza a cobrar aquí cuando ya estén todos tus productos, para que cada venta se descuente. Lo que vendas mientras, lo apuntas.',
    foco: enVentana('.ponte-consejo'),
  },
  { di: 'Escojo uno de los días encendidos.', foco: CALENDARIO, durante: [clicEn('de los días', DIA_LIBRE)] },
  {
    di: 'Aquí sale la fecha completa, con dos cuadros. En el primero va lo que vendiste ese día. Escribo mil ochocientos cincuenta.',
    foco: enVentana('.ponte-dia'),
    durante: [
      alumbrarEn('en el primero', campoEnVentana('Lo que vendiste')),
      escribirEn('escribo', entradaDeCampo('Lo que vendiste'), '1850'),
    ],
  },
  {
    di: 'En el otro, lo que te quedó ya pagada la mercancía. Si no lo sabes exacto, pon lo que calcules. Escribo cuatrocientos veinte.',
    foco: campoEnVentana('ganancia'),
    durante: [escribirEn('escribo', entradaDeCampo('ganancia'), '420')],
  },
  {
    di: 'Con Guardar día entra a tus reportes, y tu inventario no se mueve. Si te equivocas, tocas el mismo día y lo corriges. Este no lo guardo.',
    foco: enVentana('button', 'Guardar día'),
  },
  pasoCerrarVentana(
    'De cualquier ventana sales con la cruz o con la tecla Escape. Si tocas afuera sigue abierta, para que no pierdas lo que escribiste. Cierro esta.',
    'cierro',
  ),
];

/** Una tarjeta que lleva a su sección. */
const tarjeta = (texto: string): Buscado => buscado('article.res-pulsable', texto);
/**
 * Picks a note inside the Vendido hoy card by position: 0 is the comparison with yesterday and 1
 * the count of tickets. VENDIDO is declared below, which works because the arrow reads it when
 * called, and the first call is in PASOS_DE_HOY. Calling it before that constant has its value
 * would throw a ReferenceError.
 */
const notaDeLoVendido = (n: number): Buscado => buscado('.res-nota', undefined, { dentro: VENDIDO, n });

/**
 * Found by a piece of its visible text, like the cards below. If the title on the page changes,
 * this text has to change with it. It is also the area in which notaDeLoVendido searches.
 */
const VENDIDO = tarjeta('Vendido hoy');
const GANANCIA = tarjeta('Ganancia de hoy');
const MARGEN = tarjeta('Margen del día');
const CAJA = tarjeta('La caja');
/**
 * First handed to conGrafica in the step about the four top cards, long before the tour reaches
 * this card, and then again for the steps that describe the chart itself.
 */
const POR_HORA = tarjeta('hora por hora');
/**
 * The card is explained without a condition, but the step about its bars asks for BARRAS, because
 * the card may be there with nothing to rank.
 */
const LO_MAS_VENDIDO = tarjeta('Lo más vendido hoy');
const COMO_PAGARON = tarjeta('Cómo te pagaron');
const BARRAS: Buscado = { sel: '.mesa-rank-f', dentro: LO_MAS_VENDIDO };

/**
 * Sets dentro as the focus and spreads paso over it, so a focus given by the step wins. The step
 * about the hours gives none and gets POR_HORA; the one about the four top cards gives its own
 * list and keeps it, while the chart still comes from POR_HORA. With the spread the other way
 * round, those four cards would lose the focus to the chart's card.
 */
const conGrafica = (dentro: Buscado, paso: PasoDeTutorial): PasoDeTutorial =>
  conVentasDeEjemplo({ foco: dentro, ...paso }, graficaDentro(dentro));

/**
 * Explains the cards first and the charts after, so the words are known by the time the lines
 * appear. Yesterday counts as a full day: with 300 sold by noon against 1000 yesterday, the arrow
 * points down and nothing is wrong. The notes, the dotted line and the bars are conditional, so
 * the text does not speak of something that is not on the page. The Ver buttons are shown without
 * a click, because leaving the page would take away what the remaining steps point at.
 */
const PASOS_DE_HOY: readonly PasoDeTutorial[] = [
  {
    di: 'Aquí está lo de hoy. Cada vez que cobras, estas tarjetas se ponen al día solas.',
    foco: buscado('section[aria-labelledby=res-hoy] article.res-panel', undefined, { todos: true }),
  },
  conGrafica(POR_HORA, {
    di: 'Las cuatro de arriba son las cuentas del día. Te las explico una por una.',
    foco: [VENDIDO, GANANCIA, MARGEN, CAJA],
  }),
  {
    di: 'Vendido hoy es todo lo que has cobrado. Si alguien devolvió algo, aquí no se resta: te digo abajo cuánto fue, y baja de tu ganancia.',
    foco: VENDIDO,
  },
  {
    si: notaDeLoVendido(0),
    di: 'Lo comparo con ayer. Flecha arriba, vendes más; flecha abajo, menos. Ayer cuenta el día completo, así que en la mañana es normal ir abajo.',
    foco: notaDeLoVendido(0),
  },
  {
    si: notaDeLoVendido(1),
    di: 'Y cuántos tickets llevas. Cada cobro es un ticket.',
    foco: notaDeLoVendido(1),
  },
  {
    di: 'La ganancia es lo que te queda después de pagar lo que costó cada producto. Cuenta también lo fiado. Si escondes las cifras, ves puntos.',
    foco: GANANCIA,
  },
  {
    di: 'El margen es cuánto de cada peso es para ti. Treinta por ciento es que, de cien pesos, treinta son tuyos y setenta pagaron la mercancía.',
    foco: MARGEN,
  },
  {
    di: 'La caja te dice cuánto efectivo debe haber en el cajón. Si lo cuentas y no cuadra, algo no se apuntó. Cerrada, te recuerda abrirla para cobrar.',
    foco: CAJA,
  },
  {
    di: 'Cada tarjeta te lleva al detalle con su botón Ver. Ahorita no los toco, porque nos sacarían de aquí.',
    foco: buscado('section[aria-labelledby=res-hoy] .res-boton', undefined, { todos: true }),
  },
  conGrafica(POR_HORA, {
    di: 'Este es tu día, hora por hora. A la izquierda está el dinero, y abajo las horas.',
  }),
  conGrafica(POR_HORA, {
    di: 'La línea verde es hoy. Cada pico es una hora de mucha venta. El más alto es tu mejor hora: que te agarre con todo surtido.',
    serie: { en: POR_HORA, linea: 'Hoy' },
  }),
  {
    si: graficaDentro(POR_HORA),
    di: 'La punteada es ayer, a las mismas horas. Así ves si hoy vas mejor o peor. Pasa el ratón encima y te digo cuánto fue en cada hora.',
    foco: POR_HORA,
    serie: { en: POR_HORA, linea: 'Ayer', globo: false },
  },
  {
    di: 'Estos son los cinco productos que más dinero juntaron hoy. Van por dinero, no por piezas: uno caro le gana a uno barato que sale mucho.',
    foco: LO_MAS_VENDIDO,
  },
  {
    si: BARRAS,
    di: 'El primero lleva la barra llena. Las demás se miden contra esa. A la derecha está lo que se vendió de cada uno.',
    foco: BARRAS,
    durante: [alumbrarEn('las demás', { ...BARRAS, todos: true })],
  },
  conGrafica(COMO_PAGARON, { di: 'Aquí ves cómo te pagaron. En medio está el total del día.' }),
  conGrafica(COMO_PAGARON, {
    di: 'El efectivo está en tu cajón. Lo de tarjeta y transferencia llegó al banco. Lo fiado ya se lo llevaron, y te lo deben. El corte hace la misma cuenta.',
    durante: rebanadasDePago(COMO_PAGARON),
  }),
];

/**
 * This text finds the card. The chart lines are named apart in the steps, as Últimos 7 días and
 * Los 7 días anteriores, so a change to the card's title and a change to a line's name are made in
 * different places.
 */
const SEMANA = tarjeta('últimos 7 días');
/**
 * Counts from zero: 0 is what is owed in both directions, 1 the shelf and 2 the month. The text
 * names them in that order, so moving a block on the page means changing both the numbers and the
 * words.
 */
const grupo = (n: number): Buscado => buscado('.res-grupo', undefined, { n });
/**
 * Finds a row by its text and not by its place, so rows can be moved without touching this. The
 * text has to be enough to tell one row from another, as with Te deben and Debes a proveedores.
 */
const renglon = (texto: string): Buscado => buscado('.res-renglon', texto);

/**
 * Starts with the chart of the week, goes on to the three blocks of the ledger and ends with its
 * rows, in the order of those blocks. The colored columns go through conGrafica; the gray ones use
 * a plain step that asks for the chart with si, so it has to give its own focus. The buttons of
 * the rows come last and together, and stay untouched for the same reason as those of the cards.
 */
const PASOS_DEL_PANORAMA: readonly PasoDeTutorial[] = [
  {
    di: 'Más abajo ya no es solo hoy: es cómo van los últimos días, y cómo está todo el negocio.',
    foco: 'section[aria-labelledby=res-panorama]',
  },
  conGrafica(SEMANA, { di: 'Aquí comparo lo que vendiste en siete días con los siete de antes.' }),
  conGrafica(SEMANA, {
    di: 'Las columnas de color son estos siete días. La más alta es tu mejor día.',
    serie: { en: SEMANA, linea: 'Últimos 7 días' },
  }),
  {
    si: graficaDentro(SEMANA),
    di: 'Las grises son los siete de antes. Si las de color les ganan, vas creciendo. Si quedan abajo, revisa qué cambió.',
    foco: SEMANA,
    serie: { en: SEMANA, linea: 'Los 7 días anteriores', globo: false },
  },
  {
    di: 'Esta es como tu libreta de cuentas. Primero, lo que te deben y lo que debes. Luego, tu estante. Y al final, lo del mes.',
    foco: '.res-libro',
    durante: [
      alumbrarEn('lo que te deben', grupo(0)),
      alumbrarEn('tu estante', grupo(1)),
      alumbrarEn('al final', grupo(2)),
    ],
  },
  {
    di: 'Te deben es lo que has fiado, y cuántos clientes son. Va en ámbar porque es dinero tuyo que falta por entrar.',
    foco: renglon('Te deben'),
  },
  {
    di: 'Debes a proveedores es al revés: mercancía que ya recibiste y no has pagado.',
    foco: renglon('Debes a proveedores'),
  },
  {
    di: 'Tu inventario es lo que te costó todo lo que tienes en el estante. También te digo cuántos productos se acabaron.',
    foco: renglon('Tu inventario'),
  },
  { di: 'Por resurtir es lo que se está acabando, y por cuál empezar.', foco: renglon('Por resurtir') },
  {
    di: 'Lo que te pidieron son cosas que la gente buscó y no tenías. Es una buena pista de qué empezar a vender.',
    foco: renglon('Lo que te pidieron'),
  },
  {
    di: 'Las mermas son lo que se rompió, caducó o se echó a perder este mes. Van en rojo porque ese dinero ya no regresa.',
    foco: renglon('Mermas del mes'),
  },
  {
    di: 'Los gastos son la renta, la luz, los sueldos y todo lo que pagas que no es mercancía.',
    foco: renglon('Gastos del mes'),
  },
  {
    di: 'Cada renglón tiene su botón, que te lleva a donde se arregla. Tampoco los toco ahorita.',
    foco: buscado('.res-renglon .res-boton', undefined, { todos: true }),
  },
];

/** De arriba abajo, sin tocar lo que lleva a otra sección. */
export const TOUR_RESUMEN: TourDeSeccion = {
  titulo: 'Resumen y estadísticas',
  pasos: [
    {
      di: 'Este es el resumen, lo primero que ves al entrar. De un vistazo sabes cuánto vendiste, cuánto ganaste y qué hay que atender. Con Escape me detienes.',
      foco: null,
    },
    {
      di: 'Arriba te saludo, y abajo está la fecha, para que sepas de qué día son las cuentas.',
      foco: '.res-saludo h2',
      durante: [alumbrarEn('abajo', '.res-saludo p')],
    },
    ...PASOS_DIAS_ANTERIORES,
    ...PASOS_DE_HOY,
    ...PASOS_DEL_PANORAMA,
    { di: 'Con esta pantalla, cada mañana sabes cómo va la tienda y por dónde empezar.', foco: null },
  ],
};

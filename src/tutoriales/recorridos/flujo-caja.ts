/*
 * Explains the shop's cash: the drawer count, the figures of the shift, expenses and other
 * movements. It first selects the corte tab, because the count and shift steps look for elements
 * shown there, then visits the other two tabs and comes back. Most steps test for their own
 * element, so the same list serves an open drawer, a closed one and a user without permission.
 * indice.ts finds the tour by name, 'flujo-caja' becoming TOUR_FLUJO_CAJA, so file and export must
 * be renamed together.
 */
import {
  ABRIR_CAJA,
  ARQUEO,
  BILLETES_Y_MONEDAS,
  billete,
  CAJA_ABIERTA,
  CORTE_RAPIDO,
  CORTES,
  DESGLOSE,
  HACER_CORTE,
  LO_QUE_SE_QUEDA,
  METER,
  MODOS_DE_CONTAR,
  SACAR,
  TOTAL_CONTADO,
} from '../comunes/corte.ts';
import { filaDeDesglose } from '../comunes/secciones.ts';
import {
  alumbrarEn,
  buscado,
  clicEn,
  datoDeResumen,
  enVentana,
  escribirEn,
  pasoCerrarSinGuardar,
  pasoCerrarVentana,
  preguntaEnVentana,
  siSePuede,
} from '../pasos/armar.ts';
import type { PasoDeTutorial, TourDeSeccion } from '../pasos/tipos.ts';

/**
 * The starting and ending tab of the tour.
 */
const CORTE = '[data-guia=tab-corte]';
/**
 * Also the condition for the expenses stretch and for the three-tab version of the introduction.
 */
const GASTOS = '[data-guia=tab-gastos]';
const MOVIMIENTOS = '[data-guia=tab-movimientos]';
/**
 * Used as deshaz wherever the tour leaves the corte tab, so an interrupted tour has a way back. On
 * a full run the last step makes the same return itself, through tras.
 */
const REGRESAR_AL_CORTE = { clic: CORTE };

/**
 * Matched by its wording as well as its class, because the strip alone doesn't tell a missing
 * permission from other messages. Changing that text on the page would stop this step from
 * appearing.
 */
const SIN_PERMISO = buscado('.fc-franja', 'no está en tus permisos');

/**
 * Without the expenses tab, the sino version describes two tabs, and 'en la otra' then lights
 * MOVIMIENTOS instead of GASTOS. The click on CORTE is repeated in both versions, since either one
 * must leave the corte tab selected for the steps that follow.
 */
const PASO_DE_PESTANAS: PasoDeTutorial = {
  si: GASTOS,
  haz: [{ clic: CORTE, antes: 200 }],
  di: 'Aquí está el dinero de tu tienda. En esta pestaña está el corte. En la otra están los gastos, y en la última, todo lo que entró y salió. Con Escape me detienes.',
  foco: [CORTE, GASTOS, MOVIMIENTOS],
  durante: [
    alumbrarEn('en esta pestaña', CORTE),
    alumbrarEn('en la otra', GASTOS),
    alumbrarEn('en la última', MOVIMIENTOS),
  ],
  sino: {
    haz: [{ clic: CORTE, antes: 200 }],
    di: 'Aquí está el dinero de la caja. En esta pestaña está el corte, y en la otra ves lo que entró y salió. Con Escape me detienes cuando quieras.',
    foco: [CORTE, MOVIMIENTOS],
    durante: [alumbrarEn('en esta pestaña', CORTE), alumbrarEn('en la otra', MOVIMIENTOS)],
  },
};

/**
 * The conditions sort the user into a case: no permission, drawer closed or drawer open. Clicking
 * HACER_CORTE opens the count, and the steps after it test for parts of that window, so they drop
 * out if it never opened. The example types 2, 5 and 3 into billete(1), billete(2) and billete(3),
 * spoken as 500, 200 and 100, which adds 1000 + 1000 + 300 = 2300. In the closing step si comes
 * after the spread, so it overrides any condition from pasoCerrarVentana and the step runs only
 * with the count open.
 */
const PASOS_DEL_CORTE: readonly PasoDeTutorial[] = [
  {
    si: SIN_PERMISO,
    di: 'El corte lo hace quien tiene permiso. Tú aquí ves si la caja está abierta, desde qué hora y quién la abrió.',
    foco: SIN_PERMISO,
  },
  {
    si: ABRIR_CAJA,
    di: 'La caja está cerrada. Al abrirla dices con cuánto empieza el cajón. Puedes abrirla varias veces al día, y cada turno cuadra aparte.',
    foco: ABRIR_CAJA,
  },
  {
    si: [HACER_CORTE, CAJA_ABIERTA],
    di: 'Aquí dice desde qué hora está abierta la caja, y quién la abrió.',
    foco: CAJA_ABIERTA,
  },
  {
    si: [HACER_CORTE, CAJA_ABIERTA],
    di: 'Esta es la cuenta más importante: el efectivo que debe haber ahorita en el cajón. Cuando lo cuentes, tiene que salir igual.',
    foco: '.fc-franja-dato',
  },
  {
    si: SACAR,
    di: 'Si sacas para pagar un pedido, o metes cambio, apúntalo con estos botones. Lo que no se apunta descuadra el corte.',
    foco: [SACAR, METER],
  },
  {
    si: [HACER_CORTE, CAJA_ABIERTA],
    di: 'Al terminar el turno haces el corte. Lo abro para que lo veas, pero no cierro la caja.',
    foco: HACER_CORTE,
    durante: [clicEn('lo abro', HACER_CORTE)],
  },
  {
    si: MODOS_DE_CONTAR,
    di: 'Hay dos maneras de contar. En Arqueo exacto dices cuántos billetes y monedas hay, y yo los sumo. En Corte rápido escribes el total.',
    foco: MODOS_DE_CONTAR,
    durante: [alumbrarEn('arqueo exacto', ARQUEO), alumbrarEn('corte rápido', CORTE_RAPIDO)],
  },
  {
    si: BILLETES_Y_MONEDAS,
    di: 'Por ejemplo, hay dos billetes de quinientos, cinco de doscientos y tres de cien.',
    foco: BILLETES_Y_MONEDAS,
    durante: [
      escribirEn('dos billetes', billete(1), '2'),
      escribirEn('cinco', billete(2), '5'),
      escribirEn('tres', billete(3), '3'),
    ],
  },
  {
    si: BILLETES_Y_MONEDAS,
    di: 'Aquí se va sumando. Así no cuentas dos veces, ni te equivocas con un cliente esperando.',
    foco: TOTAL_CONTADO,
  },
  {
    si: LO_QUE_SE_QUEDA,
    di: 'Luego dices cuánto se queda en el cajón para mañana. Si no cuadra, te digo cuánto falta o sobra, y queda apuntado.',
    foco: LO_QUE_SE_QUEDA,
  },
  {
    ...pasoCerrarVentana(
      'Se guarda lo que debía haber, lo que contaste y la diferencia. Lo imprimes o lo mandas por correo. Ahorita salgo, y la caja sigue abierta.',
      'salgo',
    ),
    si: MODOS_DE_CONTAR,
  },
];

/**
 * Tells whether the shift figures are on screen, as well as being the first one explained.
 */
const FONDO = datoDeResumen('Fondo inicial');
/**
 * Has a condition of its own, so the shift can still be explained where this figure isn't shown.
 */
const GANANCIA = datoDeResumen('Ganancia cobrada');

/**
 * The DESGLOSE steps follow the arithmetic of the drawer: opening fund, plus cash sales, credit
 * payments and other entries, minus withdrawals, gives the total. Keep them in that order, since
 * the sentences build on each other with 'le sumo' and 'le quito'. With no past cuts there is no
 * table, so the sino text explains the empty list, and the last step, which needs a table row, is
 * skipped.
 */
const PASOS_DEL_TURNO: readonly PasoDeTutorial[] = [
  {
    si: FONDO,
    di: 'Esto lleva el turno. Primero, el fondo con que empezó el cajón. Luego, lo vendido, y cuánto de eso fue fiado.',
    foco: FONDO,
    durante: [alumbrarEn('luego', datoDeResumen('Vendido en el turno'))],
  },
  {
    si: GANANCIA,
    di: 'La ganancia cobrada es la que ya te pagaron: lo fiado todavía no cuenta. Y aquí, el efectivo que entró o salió sin ser venta.',
    foco: GANANCIA,
    durante: [alumbrarEn('y aquí', datoDeResumen('Efectivo que no es venta'))],
  },
  {
    si: DESGLOSE,
    di: 'Esta es la cuenta del cajón, renglón por renglón. Empieza con el fondo.',
    foco: DESGLOSE,
    durante: [alumbrarEn('empieza', filaDeDesglose('Fondo inicial'))],
  },
  {
    si: DESGLOSE,
    di: 'Le sumo lo que te pagaron en efectivo. Lo de tarjeta y transferencia no está en el cajón.',
    foco: filaDeDesglose('Ventas cobradas en efectivo'),
  },
  {
    si: DESGLOSE,
    di: 'También los abonos de fiado, y lo que hayas metido, como el cambio.',
    foco: filaDeDesglose('Abonos de fiado'),
    durante: [alumbrarEn('lo que hayas metido', filaDeDesglose('Otras entradas'))],
  },
  {
    si: DESGLOSE,
    di: 'Le quito lo que sacaste, y ahí está lo que debe haber en el cajón.',
    foco: filaDeDesglose('Salidas de caja'),
    durante: [alumbrarEn('ahí está', filaDeDesglose('Total en el cajón'))],
  },
  {
    si: '.fc-sub',
    di: 'Aquí queda cada movimiento del turno, con su hora y quién lo hizo. También cuando se abre el cajón sin vender.',
    foco: '.fc-sub',
  },
  {
    si: '.fc-lateral',
    di: 'De este lado ves cómo te pagaron en el turno, y lo que te devolvieron.',
    foco: '.fc-lateral',
  },
  {
    si: `${CORTES} table`,
    di: 'Estos son los cortes de antes: quién cerró, cuánto vendió, cuánto debía haber y cuánto contó. Y al final, la diferencia.',
    foco: CORTES,
    durante: [alumbrarEn('la diferencia', buscado(`${CORTES} th`, 'Diferencia'))],
    sino: {
      si: CORTES,
      di: 'Todavía no hay cortes. Cada vez que cierres la caja, aquí queda el suyo.',
      foco: CORTES,
    },
  },
  {
    si: `${CORTES} tbody tr`,
    di: 'En rojo faltó dinero, y en verde sobró. Cada corte lo ves, lo imprimes o lo corriges. Si lo corriges, la primera cuenta no se borra.',
    foco: `${CORTES} tbody tr`,
  },
];

/**
 * Clicked to open the expense form; the form is later closed without saving, so the sample
 * electricity bill is never recorded.
 */
const GASTO = '[data-guia=fc-gasto]';
/**
 * Chosen to agree with the example typed just before it, 650 for 'Recibo de luz'.
 */
const LUZ = enVentana('.mv-chip', 'Luz');
/**
 * Its click comes before the highlight of 'Cada cuánto', in the order the sentence names them, so
 * the option is already marked when its frequency is explained.
 */
const SE_REPITE = enVentana('.mv-chip', 'Se repite');

/**
 * The first click switches tabs, and the steps after it rely on that tab being shown. The form has
 * to be closed before the last step, which points at the lists on the page. This stretch doesn't
 * return to the corte tab at its end, because the movements step that follows selects its own tab
 * directly.
 */
const PASOS_DE_GASTOS = siSePuede(GASTOS, 'gastos', [
  {
    deshaz: [REGRESAR_AL_CORTE],
    di: 'En esta pestaña están la renta, la luz, los sueldos, y el dinero que entra sin ser venta.',
    foco: GASTOS,
    durante: [clicEn('en esta pestaña', GASTOS)],
  },
  {
    di: 'Con estos botones apuntas un gasto, un ingreso, o lo que sacas de la caja. De este lado escoges qué días ver.',
    foco: '.fc-barra',
    durante: [alumbrarEn('de este lado', '.fc-barra-rango')],
  },
  {
    di: 'Aquí ves cuánto has gastado, cuánto entró de otro lado, lo que pagas cada mes sin falta y en qué se te va más.',
    foco: ['Gastos del periodo', 'Ingresos externos', 'Gastos fijos al mes', 'Donde más se gasta'].map(
      datoDeResumen,
    ),
  },
  {
    di: 'Un gasto no es lo que te cuesta la mercancía: se resta hasta el final, en la ganancia neta. Abro uno para que lo veas.',
    foco: GASTO,
    durante: [clicEn('abro', GASTO)],
  },
  {
    di: 'Llegó la luz: seiscientos cincuenta pesos. Primero escribo cuánto fue. Después apunto de qué, para que te acuerdes.',
    foco: enVentana('[aria-label="Cuánto"]'),
    durante: [
      escribirEn('seiscientos', enVentana('[aria-label="Cuánto"]'), '650'),
      escribirEn('apunto', enVentana('[aria-label="Descripción"]'), 'Recibo de luz'),
    ],
  },
  {
    di: 'Escoges la categoría: renta, agua, sueldos… Así, a fin de mes, sabes en qué se te fue el dinero. Este es de luz.',
    foco: LUZ,
    durante: [clicEn('este es', LUZ)],
  },
  {
    di: 'También dices con qué dinero lo pagaste. Si salió del cajón, se descuenta del corte, y así cuadra.',
    foco: preguntaEnVentana('Con qué lo pagaste'),
    durante: [alumbrarEn('si salió', preguntaEnVentana('Lo sacaste del cajón'))],
  },
  {
    di: 'Y si lo pagas seguido, marcas Se repite y dices cada cuánto. Yo lo apunto cuando toque.',
    foco: SE_REPITE,
    durante: [clicEn('marcas', SE_REPITE), alumbrarEn('cada cuánto', preguntaEnVentana('Cada cuánto'))],
  },
  pasoCerrarSinGuardar(),
  {
    di: 'Abajo están tus gastos y tus ingresos, por categoría. Tocas una y sale todo lo que apuntaste. Si te equivocaste, ahí lo borras.',
    foco: '.fc-dos',
  },
]);

/** El corte, los gastos y los movimientos, sin cerrar la caja ni apuntar nada. */
export const TOUR_FLUJO_CAJA: TourDeSeccion = {
  titulo: 'Flujo de caja',
  pasos: [
    PASO_DE_PESTANAS,
    ...PASOS_DEL_CORTE,
    ...PASOS_DEL_TURNO,
    ...PASOS_DE_GASTOS,
    {
      marca: 'movimientos',
      deshaz: [REGRESAR_AL_CORTE],
      di: 'En la última pestaña queda todo lo que entró o salió sin ser venta, con quién lo hizo y a qué hora.',
      foco: MOVIMIENTOS,
      durante: [clicEn('la última pestaña', MOVIMIENTOS)],
    },
    {
      limpia: 'movimientos',
      di: 'Con este filtro ves una sola cosa: nada más las mermas, los pagos de mercancía o los cambios de precio.',
      foco: '[data-guia=fc-filtro]',
      tras: [clicEn(1, CORTE)],
    },
  ],
};

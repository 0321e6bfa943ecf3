/*
 * Lays out the supply section's tour as plain data: what to buy, the suppliers, one supplier's
 * record, adding a supplier, and what customers asked for. The runs share one screen, so their
 * order matters: a run opens its tab or record and the steps after it light things found there.
 * Steps that depend on optional content carry a `si`, and the marks `entrada` and `pidieron` tie a
 * follow-up step to the one that opened a window or typed a sample. The last step clicks back to
 * the first tab.
 */
import {
  GUION_PAGAR_PROVEEDOR,
  GUION_PROVEEDOR_NUEVO,
  PROVEEDOR_NUEVO as NUEVO,
  PASO_FILTRAR_PROVEEDORES,
} from '../comunes/proveedores.ts';
import { ELEGIR_PERIODO, PAGAR_LO_VENCIDO, PASO_ABRIR_PROVEEDOR } from '../comunes/secciones.ts';
import {
  alumbrarEn,
  buscado,
  cerrarEn,
  clicEn,
  datoDeResumen,
  enVentana,
  escribirEn,
} from '../pasos/armar.ts';
import type { PasoDeTutorial, TourDeSeccion } from '../pasos/tipos.ts';

/**
 * Clicked before the first sentence, in that step's `deshaz` and at the very end, so stopping
 * early or finishing both lead back to this tab.
 */
const SURTIR = '[data-guia=tab-surtir]';
const PROVEEDORES = '[data-guia=tab-proveedores]';
const PIDIERON = '[data-guia=tab-pidieron]';

/**
 * `^=` matches the start of the label, so whatever follows those words doesn't matter. It also
 * serves as the `si` of two steps: with no such control on screen, both are passed over.
 */
const YA_LO_TENGO = '[aria-label^="Ya lo tengo"]';
const ENTRADA = buscado('.res-boton', 'Registrar entrada');

/**
 * Each cue must appear in its own sentence, in the order of the list: `fallasDeGuion` reports one
 * that is absent, sits inside another word or comes before the previous cue. Reword a sentence and
 * its cues together. It also reports digits, hence "siete días" in letters. Only the step that
 * finds the entry button sets `entrada`; without that mark the next step, which closes the window,
 * must not play.
 */
const PASOS_POR_SURTIR: readonly PasoDeTutorial[] = [
  {
    haz: [{ clic: SURTIR, antes: 200 }],
    // Si se detiene en otra pestaña, regresa a esta.
    deshaz: [{ clic: SURTIR }],
    di: 'Aquí te digo qué hay que traer, a quién se lo compras, y qué te han pedido que no tienes. Cada cosa en su pestaña. Con Escape me detienes cuando quieras.',
    foco: [SURTIR, PROVEEDORES, PIDIERON],
    durante: [
      alumbrarEn('qué hay que traer', SURTIR),
      alumbrarEn('a quién', PROVEEDORES),
      alumbrarEn('qué te han pedido', PIDIERON),
    ],
  },
  {
    di: 'Aquí cuento los productos de los que ya queda poco. Y estos son los urgentes: alcanzan para un día o menos. Pídelos hoy.',
    foco: datoDeResumen('Por surtir'),
    durante: [alumbrarEn('y estos', datoDeResumen('Urgentes'))],
  },
  {
    di: 'Traer todo lo que falta te saldría más o menos en esto, a como lo compraste la última vez. Y aquí, lo que ya te llegó en estos siete días.',
    foco: datoDeResumen('Compra estimada'),
    durante: [alumbrarEn('y aquí', datoDeResumen('Recién surtidos'))],
  },
  {
    si: '.abas-grupo-cab',
    di: 'Esta lista de compra se hace sola, con lo que vendes cada día. Va por proveedor: cuántos productos le pides y cuánto dinero necesitas.',
    foco: '.abas-principal',
    durante: [alumbrarEn('por proveedor', '.abas-grupo-cab')],
  },
  {
    si: YA_LO_TENGO,
    di: 'Cada renglón dice cuánto pedir, en cajas si así lo compras, y cuánto te queda. La etiqueta de color dice para cuántos días alcanza.',
    foco: '.abas-principal .abas-renglon-txt',
    durante: [alumbrarEn('la etiqueta', '.abas-principal li .chip')],
  },
  {
    si: YA_LO_TENGO,
    di: 'Este cuadrito es para ti, como en la lista del mandado: marcas lo que ya conseguiste. Tu inventario no cambia hasta que registras lo que llegó.',
    foco: YA_LO_TENGO,
  },
  {
    si: ENTRADA,
    marca: 'entrada',
    di: 'Cuando te lo traen, tocas Registrar entrada. El producto ya sale puesto: solo escribes cuánto llegó y cuánto costó. Lo abro.',
    foco: ENTRADA,
    durante: [clicEn('lo abro', ENTRADA)],
  },
  {
    cuando: 'entrada',
    di: 'Es la misma ventana de Reabastecer que está en Inventario. La cierro sin guardar nada.',
    foco: enVentana('.mv-ficha'),
    durante: [cerrarEn('la cierro')],
  },
  {
    di: 'De este lado está lo que te llegó en la semana, y si con eso ya alcanza. Abajo, lo que los clientes te han pedido y no tienes.',
    foco: '.abas-lateral',
    durante: [alumbrarEn('abajo', buscado('.abas-lateral section', 'También te pidieron'))],
  },
];

const INTERCAMBIO = buscado('.res-boton', 'Intercambio');
/**
 * Clicked at "hasta arriba", just before the step that talks about the payments shown beside the
 * list.
 */
const POR_ATENDER = '.prov-atender';

/**
 * The first step clicks the suppliers tab while naming it, and the later ones count on it being
 * open, so keep it in front. The step on exchanges needs both buttons, since a list in `si` asks
 * for all of them; if one is absent, the whole sentence is skipped.
 */
const PASOS_PROVEEDORES: readonly PasoDeTutorial[] = [
  {
    di: 'Ahora, tus proveedores: a quién le compras, cuánto le debes y qué tienes pendiente con él.',
    foco: PROVEEDORES,
    durante: [clicEn('tus proveedores', PROVEEDORES)],
  },
  {
    di: 'Esto es lo que debes de mercancía que ya recibiste. Y estas son las entregas que hoy toca pagar, o que ya se te pasaron.',
    foco: datoDeResumen('Por pagar'),
    durante: [alumbrarEn('y estas', datoDeResumen('Vencidas'))],
  },
  {
    di: 'Al revés también: esto es lo que ellos te deben, por algo que les regresaste o te van a cambiar. Y aquí cuento todo lo que falta por resolver.',
    foco: datoDeResumen('Te deben'),
    durante: [alumbrarEn('y aquí', datoDeResumen('Por atender'))],
  },
  PASO_FILTRAR_PROVEEDORES,
  {
    si: [INTERCAMBIO, NUEVO],
    di: 'Si algo salió malo y te lo van a cambiar, lo apartas en Intercambio. Y con Nuevo proveedor apuntas a quien te empieza a surtir; ahorita lo vemos.',
    foco: INTERCAMBIO,
    durante: [alumbrarEn('nuevo proveedor', NUEVO)],
  },
  {
    di: 'Esta es tu lista. Bajo cada nombre dice si le debes, si ya te atrasaste o si van al corriente. Hasta arriba está lo pendiente de todos juntos.',
    foco: buscado('.prov-item', undefined, { todos: true }),
    durante: [clicEn('hasta arriba', POR_ATENDER)],
  },
  {
    si: PAGAR_LO_VENCIDO,
    di: 'Y de este lado salen los pagos atrasados y los de hoy, cada uno con su botón para pagarlo.',
    foco: '.prov-pagos',
  },
];

const CABEZA = '.prov-cabeza';
/**
 * Keeps the search inside the open record: `enFicha('.prov-tabla')` gives `.prov-detalle
 * .prov-tabla`. Pass one selector at a time, because with a comma list only the first part would
 * get the prefix.
 */
const enFicha = (sel: string): string => `.prov-detalle ${sel}`;
/**
 * One selector serves three tabs. Each tab's step clicks its own tab in `haz`, before speaking, so
 * the table lit later belongs to the tab being explained.
 */
const TABLA_DE_LA_FICHA = enFicha('.prov-tabla');
const EDITAR = buscado('.prov-cabeza .res-boton', 'Editar');

/**
 * The supplier must be opened first, since the rest looks inside the record. If the header is
 * there but Editar isn't, `sino` says a shorter sentence that leaves the buttons out. Each tab
 * step checks for its own tab before clicking it. In the last one, `clicEn(1, …)` turns the number
 * into `{ a: 1 }`, the end of the sentence rather than a cue word, and goes back to Entregas
 * before the payment script begins.
 */
const PASOS_UN_PROVEEDOR: readonly PasoDeTutorial[] = [
  PASO_ABRIR_PROVEEDOR,
  {
    si: [CABEZA, EDITAR],
    di: 'Arriba están su nombre, su teléfono y qué días pasa. Con estos botones le escribes por WhatsApp, corriges sus datos o le pagas.',
    foco: CABEZA,
    durante: [alumbrarEn('estos botones', '.prov-cabeza-botones')],
    sino: { si: CABEZA, di: 'Arriba están su nombre, su teléfono y qué días pasa.', foco: CABEZA },
  },
  {
    si: enFicha('.fiado-cuenta'),
    di: 'Luego, cómo van las cuentas: lo que le debes, lo que él te debe, y lo que le has comprado en el último mes.',
    foco: enFicha('.fiado-cuenta'),
  },
  {
    si: enFicha('[data-guia=tab-entregas]'),
    haz: [{ clic: enFicha('[data-guia=tab-entregas]'), antes: 200 }],
    di: 'Abajo hay tres pestañas. En Entregas ves qué día te surtió, cuánto costó, cuánto le falta por pagar y para cuándo.',
    foco: ['entregas', 'pagos', 'productos'].map((id) => enFicha(`[data-guia=tab-${id}]`)),
    durante: [alumbrarEn('en entregas', TABLA_DE_LA_FICHA)],
  },
  {
    si: enFicha('[data-guia=tab-pagos]'),
    haz: [{ clic: enFicha('[data-guia=tab-pagos]'), antes: 200 }],
    di: 'En Pagos, lo que le has ido pagando después, con su fecha.',
    foco: enFicha('[data-guia=tab-pagos]'),
    durante: [alumbrarEn('lo que', TABLA_DE_LA_FICHA)],
  },
  {
    si: enFicha('[data-guia=tab-productos]'),
    haz: [{ clic: enFicha('[data-guia=tab-productos]'), antes: 200 }],
    di: 'Y en Productos, lo que te trae. Quién surte cada cosa lo dices en Inventario.',
    foco: enFicha('[data-guia=tab-productos]'),
    durante: [alumbrarEn('lo que', TABLA_DE_LA_FICHA)],
    tras: [clicEn(1, enFicha('[data-guia=tab-entregas]'))],
  },
  ...GUION_PAGAR_PROVEEDOR,
];

/**
 * The tour types its sample here and later writes an empty text to remove it; the same selector is
 * used in `deshaz`, so all three act on one field.
 */
const QUE_BUSCO = '[aria-label="Producto que buscó el cliente"]';
const SOLICITUD = '.abas-solicitud';
/** El botón, o el renglón donde va a salir. */
const DAR_DE_ALTA = '.abas-solicitud .res-boton, .abas-solicitud:not(:has(.res-boton))';

/**
 * The sample is typed but Anotar is only lit, not clicked. From then on `pidieron` is pending: if
 * the tour stops or goes back, `deshaz` empties the field, until the next step erases it and lifts
 * the mark with `limpia`. `map(datoDeResumen)` works without a wrapper because that function takes
 * one parameter and ignores the index `map` also passes.
 */
const PASOS_LO_QUE_PIDIERON: readonly PasoDeTutorial[] = [
  {
    di: 'Falta la última pestaña, Lo que me pidieron. Aquí juntas lo que los clientes buscan y no tienes.',
    foco: PIDIERON,
    durante: [clicEn('la última pestaña', PIDIERON)],
  },
  {
    marca: 'pidieron',
    deshaz: [{ escribe: QUE_BUSCO, valor: '' }],
    di: 'Te piden algo que no vendes: por ejemplo, galletas Marías. Lo escribes aquí, aunque haya gente esperando, y tocas Anotar. En la caja también se puede.',
    foco: QUE_BUSCO,
    durante: [
      escribirEn('por ejemplo', QUE_BUSCO, 'Galletas Marías'),
      alumbrarEn('anotar', '.abas-linea .btn-sereno'),
    ],
  },
  {
    cuando: 'pidieron',
    limpia: 'pidieron',
    di: 'Yo no lo anoto: lo borro.',
    foco: QUE_BUSCO,
    durante: [{ en: 'lo borro', escribe: QUE_BUSCO, valor: '' }],
  },
  {
    di: 'Arriba ves cuántas veces te han pedido algo, cuántos productos son y cuál te piden más, en los días que tú elijas.',
    foco: ['Peticiones', 'Productos buscados', 'El más pedido'].map(datoDeResumen),
    durante: [alumbrarEn('en los días', ELEGIR_PERIODO)],
  },
  {
    si: SOLICITUD,
    di: 'Lo más pedido va primero, con las veces que lo buscaron. Si ya son varias, te sale el botón para darlo de alta. Si no te interesa, lo quitas con la cruz.',
    foco: SOLICITUD,
    durante: [
      alumbrarEn('las veces', '.abas-solicitud .chip'),
      alumbrarEn('el botón', DAR_DE_ALTA),
      alumbrarEn('si no te interesa', '.abas-solicitud .btn-mini'),
    ],
  },
  {
    di: 'Y eso es todo: qué traer, a quién comprarle y qué te conviene empezar a vender.',
    foco: null,
    tras: [{ clic: SURTIR }],
  },
];

/** Qué traer, a quién comprarle y qué pidieron que no había. */
export const TOUR_ABASTECIMIENTO: TourDeSeccion = {
  titulo: 'Abastecimiento',
  pasos: [
    ...PASOS_POR_SURTIR,
    ...PASOS_PROVEEDORES,
    ...PASOS_UN_PROVEEDOR,
    ...GUION_PROVEEDOR_NUEVO,
    ...PASOS_LO_QUE_PIDIERON,
  ],
};

/*
 * Describes how the tutorial points at the sales ticket and the steps that teach it: adding a
 * product, changing its quantity, removing it, using a second ticket and putting one on hold.
 * Steps are tied together by marks: one sets a mark with `marca`, later ones ask for it with
 * `cuando`, and a closing step drops it with `limpia`. The actions in `deshaz` travel with the
 * mark and say how to undo what was done. Where a shop lacks a suitable product, fallback branches
 * in `sino` put in an example one.
 */
import { alumbrarEn, buscado, clicEn, escribirEn } from '../pasos/armar.ts';
import type { AccionDeTutorial, Buscado, PasoDeTutorial } from '../pasos/tipos.ts';
import { EJEMPLOS_POR_TIPO } from './ejemplos.ts';

/** Entra al ticket de un toque, sin preguntar cuánto, y alcanza para llevar tres. */
export const PRIMER_PRODUCTO_POR_PIEZA: Buscado = buscado('.plist .prow[data-muestra]');
export const BUSCADOR_DEL_PUNTO_DE_VENTA = '.pos .buscador-input';
/** Con dos en la pantalla, el que se atiende: el de al lado es la venta de alguien más. */
const TICKET = '.tk:not([data-apagado])';
/**
 * Built on `TICKET`, as are the quantity, total, charge and bin selectors below, so with two
 * tickets open they all point to the one being attended.
 */
export const LISTA_DEL_TICKET = `${TICKET} .venta-lista`;
export const CANTIDAD_EN_TICKET = `${LISTA_DEL_TICKET} .qty-n`;
export const ESCRIBIR_CANTIDAD = `${LISTA_DEL_TICKET} [aria-label="Cantidad"]`;
/**
 * The prefix "Quitar " also matches the minus button, labelled "Quitar uno"; without the `:not`
 * the cleanup could lower a quantity instead of removing the line.
 */
export const QUITAR_DEL_TICKET: Buscado = buscado(
  `${LISTA_DEL_TICKET} button[aria-label^="Quitar "]:not([aria-label="Quitar uno"])`,
);
/** Dejarlo en otro precio: no todos los empleados pueden. */
export const DEJAR_EN_TICKET: Buscado = buscado(`${LISTA_DEL_TICKET} button[aria-label^="Dejar "]`);
export const TOTAL_DEL_TICKET = `${TICKET} .venta-total`;
export const COBRAR_TICKET = `${TICKET} .venta-cobrar`;
export const BOTE_DEL_TICKET = `${TICKET} .tk-basura`;
export const VENTA_VACIA: Buscado = buscado('.pos h3', 'Tu venta está vacía');
/**
 * Asks for the last ticket and for it to be empty, so a ticket that holds products does not match
 * even if it is the last one.
 */
export const BOTE_DEL_TICKET_VACIO = '.tk:last-child:has(.empty) .tk-basura';
export const RENGLON_DE_EJEMPLO: Buscado = buscado(`${LISTA_DEL_TICKET} .vrow`, 'de ejemplo');
export const BOTON_RETOMAR: Buscado = buscado('.tk-pendientes-lista button', 'Retomar');
/**
 * `tipo` becomes part of a data attribute name, and sold-out products are left out.
 */
export const primerProductoDeTipo = (tipo: 'granel' | 'formas'): Buscado =>
  buscado(`.plist .prow[data-${tipo}]:not([data-agotado])`);

const QUITAR_UNO = `${LISTA_DEL_TICKET} [aria-label="Quitar uno"]`;
const AGREGAR_UNO = `${LISTA_DEL_TICKET} [aria-label="Agregar uno"]`;
/**
 * An empty value clears the field and types no letters. It serves both as an undo action and, with
 * `en` added, as a spoken step.
 */
const BORRAR_BUSQUEDA: AccionDeTutorial = { escribe: BUSCADOR_DEL_PUNTO_DE_VENTA, valor: '' };

/** Si el ticket ya traía algo no se toca, y se salta todo lo que pide la marca "agregue". */
export const PASO_AGREGAR_PRIMERO: PasoDeTutorial = {
  si: [VENTA_VACIA, PRIMER_PRODUCTO_POR_PIEZA],
  marca: 'agregue',
  deshaz: [{ clic: QUITAR_DEL_TICKET }],
  di: 'Para vender, toca el producto. Yo agrego uno: ya quedó en el ticket, a la derecha.',
  foco: PRIMER_PRODUCTO_POR_PIEZA,
  durante: [clicEn('agrego', PRIMER_PRODUCTO_POR_PIEZA), alumbrarEn('el ticket', LISTA_DEL_TICKET)],
  sino: {
    si: VENTA_VACIA,
    marca: 'agregue',
    deshaz: [{ clic: QUITAR_DEL_TICKET }, BORRAR_BUSQUEDA],
    haz: [{ simula: 'productos' }],
    di: 'Para vender, toca el producto. Pongo uno de ejemplo, que no se guarda: lo busco, y lo agrego al ticket.',
    foco: BUSCADOR_DEL_PUNTO_DE_VENTA,
    durante: [
      escribirEn('lo busco', BUSCADOR_DEL_PUNTO_DE_VENTA, 'ejemplo'),
      clicEn('lo agrego', buscado('.plist .prow', 'Producto de ejemplo')),
      alumbrarEn('al ticket', LISTA_DEL_TICKET),
    ],
    sino: {
      si: LISTA_DEL_TICKET,
      di: 'Ya tienes productos en el ticket, y no los muevo. Termina esa venta y vuelve a escucharme: te lo enseño con uno de muestra.',
      foco: LISTA_DEL_TICKET,
    },
  },
};

/** El mismo paso con otra frase, que dice "agrego". */
export const pasoAgregarConFrase = (di: string): PasoDeTutorial => ({
  ...PASO_AGREGAR_PRIMERO,
  di,
  durante: [clicEn('agrego', PRIMER_PRODUCTO_POR_PIEZA), alumbrarEn('agrego', LISTA_DEL_TICKET)],
});

/**
 * On a first pass the quantity goes from 1 to 2 and one press of the minus brings it back. On a
 * return with 3 it goes to 4 and takes three presses; `hasta` covers both cases by stopping at "1
 * pz".
 */
export const PASO_EXPLICAR_TICKET: PasoDeTutorial = {
  cuando: 'agregue',
  di: 'Cada renglón dice el producto, la cantidad, su precio y el importe. Con el más subes la cantidad, y con el menos la bajas.',
  // Con dos tickets no caben los nombres de las columnas.
  foco: `${TICKET} .tk-columnas, ${LISTA_DEL_TICKET} .vrow`,
  durante: [
    alumbrarEn('con el más', [QUITAR_UNO, CANTIDAD_EN_TICKET, AGREGAR_UNO]),
    clicEn('subes', AGREGAR_UNO),
    // Quien regresa a este paso ya llevaba tres.
    clicEn('la bajas', QUITAR_UNO, { hasta: buscado(CANTIDAD_EN_TICKET, '1 pz') }),
  ],
};

/**
 * The order is click, type, Enter. Typing leaves the focus in the quantity field, and the Enter
 * key is sent to whatever has the focus, so it has to come after.
 */
export const PASO_CANTIDAD_ESCRITA: PasoDeTutorial = {
  cuando: 'agregue',
  di: 'Si son muchos, no aprietes el más veinte veces: toca el número, escribe tres y dale Enter. El importe se calcula solo.',
  foco: CANTIDAD_EN_TICKET,
  durante: [
    clicEn('toca el número', CANTIDAD_EN_TICKET),
    escribirEn('escribe tres', ESCRIBIR_CANTIDAD, '3'),
    { en: 'dale enter', tecla: 'Enter' },
    alumbrarEn('el importe', LISTA_DEL_TICKET),
  ],
};

/**
 * Depends on the mark "agregue", which is set when the tutorial itself added the product, so a
 * ticket that already had something keeps its lines. Clearing the mark closes the group of steps
 * that rely on it.
 */
export const PASO_QUITAR_MUESTRA: PasoDeTutorial = {
  cuando: 'agregue',
  limpia: 'agregue',
  di: 'Quito del ticket el producto que puse de muestra.',
  foco: QUITAR_DEL_TICKET,
  durante: [clicEn('el producto', QUITAR_DEL_TICKET)],
};

/** Las frases dicen: `abrir`, "abro"; `nuevo`, "toco"; `dos`, "elegido" y "ocultar"; `borrar`, "borro". */
export const PASOS_MENU_DEL_TICKET = (frases: {
  /**
   * This step needs a single ticket on screen: `n` counts from zero, so `n: 1` under `sin` asks
   * that there be no second one.
   */
  abrir: string;
  /**
   * Here "menu-tk" gives way to "dos-tk", and the undo changes with it: from closing the menu with
   * Escape to throwing away the new empty ticket.
   */
  nuevo: string;
  dos: string;
  /**
   * Throws away the empty ticket and drops "dos-tk", since there is nothing left to undo.
   */
  borrar: string;
}): readonly PasoDeTutorial[] => [
  {
    si: ['.tk-mas', { sin: buscado('.tk', undefined, { n: 1 }) }],
    marca: 'menu-tk',
    deshaz: [{ tecla: 'Escape' }],
    di: frases.abrir,
    foco: '.tk-mas',
    durante: [clicEn('abro', '.tk-mas'), alumbrarEn('abro', '.tk-menu')],
  },
  {
    cuando: 'menu-tk',
    limpia: 'menu-tk',
    marca: 'dos-tk',
    deshaz: [{ clic: BOTE_DEL_TICKET_VACIO }],
    di: frases.nuevo,
    foco: '.tk-menu',
    durante: [clicEn('toco', buscado('.tk-menu-op', 'Ticket nuevo')), alumbrarEn('toco', '.tk-fila')],
  },
  {
    cuando: 'dos-tk',
    di: frases.dos,
    foco: '.tk-fila',
    durante: [
      alumbrarEn('elegido', '.tk[data-seleccionado]'),
      alumbrarEn('ocultar', buscado('.tk-cab button', 'Ocultar')),
    ],
  },
  {
    cuando: 'dos-tk',
    limpia: 'dos-tk',
    di: frases.borrar,
    foco: BOTE_DEL_TICKET_VACIO,
    durante: [clicEn('borro', BOTE_DEL_TICKET_VACIO)],
  },
];

/**
 * Each text continues the phrase "uno de tus productos …" and has to read well after it.
 */
const COMO_SE_VENDE = { granel: 'que se venda suelto', formas: 'que se venda de varias formas' };

/** `frase` dice "toco". Si no hay ninguno a la vista lo busca, y si la tienda no tiene, pone uno de ejemplo. */
export const pasoElegirProductoDeTipo = (tipo: 'granel' | 'formas', frase: string): PasoDeTutorial => {
  // This is a description, not an element: it is looked up again when each action runs, so the
  // same value finds the row before the search and also after it.
  const producto = primerProductoDeTipo(tipo);
  // Both search branches share this mark and undo, so `PASO_BORRAR_BUSQUEDA` applies after either
  // one. The direct branch leaves the search field alone and sets no mark.
  const buscando = {
    marca: 'busca-ejemplo',
    deshaz: [BORRAR_BUSQUEDA],
    foco: BUSCADOR_DEL_PUNTO_DE_VENTA,
  };
  // `que` is spoken and `nombre` picks the row to press. The search types "ejemplo", so the
  // product's name must turn up with that word.
  const { que, nombre } = EJEMPLOS_POR_TIPO[tipo];
  return {
    si: producto,
    di: frase,
    foco: producto,
    durante: [clicEn('toco', producto)],
    sino: {
      ...buscando,
      si: { hay: tipo },
      di: `Busco por su nombre uno de tus productos ${COMO_SE_VENDE[tipo]}. Aquí está, y lo toco.`,
      durante: [
        escribirEn('busco', BUSCADOR_DEL_PUNTO_DE_VENTA, { nombreDe: tipo }),
        clicEn('lo toco', producto),
      ],
      sino: {
        ...buscando,
        haz: [{ simula: tipo }],
        di: `Para enseñarte pongo ${que}. Es de ejemplo y no se guarda. Lo busco, y lo toco.`,
        durante: [
          escribirEn('lo busco', BUSCADOR_DEL_PUNTO_DE_VENTA, 'ejemplo'),
          clicEn('lo toco', buscado('.plist .prow', nombre)),
        ],
      },
    },
  };
};

/**
 * Tied to "busca-ejemplo", so it has no work when the product was already in view and nothing was
 * typed.
 */
export const PASO_BORRAR_BUSQUEDA: PasoDeTutorial = {
  cuando: 'busca-ejemplo',
  limpia: 'busca-ejemplo',
  di: 'Borro lo que busqué.',
  foco: BUSCADOR_DEL_PUNTO_DE_VENTA,
  durante: [{ ...BORRAR_BUSQUEDA, en: 'borro' }],
};

const BOTON_EN_ESPERA = '[data-guia=pos-espera]';

/** Las frases dicen: `apartar`, "aparto"; `pendiente`, "arriba"; `retomar`, "abro", "retomar", "retomo" y "regresa". */
export const PASOS_TICKET_EN_ESPERA = (frases: {
  /**
   * Spoken when the ticket is really put on hold, which needs no other ticket pending and no
   * example line in this one. Otherwise the step falls back to a fixed explanation and sets no
   * "espera" mark, so the two steps below are left out.
   */
  apartar: string;
  pendiente: string;
  /**
   * The bar is pressed at most twice, and not at all if Retomar is already visible, because
   * another press could fold the list again.
   */
  retomar: string;
}): readonly PasoDeTutorial[] => [
  {
    cuando: 'agregue',
    // Lo de ejemplo no se puede apartar: no es de la tienda.
    si: [BOTON_EN_ESPERA, { sin: '.tk-pendientes' }, { sin: RENGLON_DE_EJEMPLO }],
    marca: 'espera',
    deshaz: [{ clic: '.tk-pendientes-barra', hasta: BOTON_RETOMAR, max: 2 }, { clic: BOTON_RETOMAR }],
    di: frases.apartar,
    foco: BOTON_EN_ESPERA,
    durante: [clicEn('aparto', BOTON_EN_ESPERA), alumbrarEn('aparto', '.tk-pendientes')],
    sino: {
      cuando: 'agregue',
      si: BOTON_EN_ESPERA,
      di: 'Si al cliente se le olvidó algo, En espera aparta su ticket y atiendes al que sigue. También con Control y E.',
      foco: BOTON_EN_ESPERA,
    },
  },
  {
    cuando: 'espera',
    di: frases.pendiente,
    foco: '.tk-pendientes',
    durante: [alumbrarEn('arriba', '.tk')],
  },
  {
    cuando: 'espera',
    limpia: 'espera',
    di: frases.retomar,
    foco: '.tk-pendientes',
    durante: [
      // Si se regresó, ya están abiertos.
      clicEn('abro', '.tk-pendientes-barra', { hasta: BOTON_RETOMAR, max: 2 }),
      alumbrarEn('retomar', BOTON_RETOMAR),
      clicEn('retomo', BOTON_RETOMAR),
      alumbrarEn('regresa', LISTA_DEL_TICKET),
    ],
  },
];

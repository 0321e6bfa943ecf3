/*
 * Teaches a sale at the till, from the search box to the payment window, and leaves without saving
 * it. Steps about parts that may be absent carry a condition, and some fall back to another
 * wording through sino. Marks tie together steps that depend on each other: busqueda and categoria
 * last while the product list is narrowed, and agregue guards the steps that talk about a line in
 * the ticket. Order matters: the sample is added before the ticket is explained, and taken out
 * before returns and missing products are shown.
 */
import { conCatalogo, PASOS_ABRIR_CAJA } from '../comunes/caja.ts';
import { GUION_VENTANA_DE_COBRO } from '../comunes/cobro.ts';
import {
  BOTE_DEL_TICKET,
  BUSCADOR_DEL_PUNTO_DE_VENTA as BUSCADOR,
  DEJAR_EN_TICKET,
  PASO_AGREGAR_PRIMERO,
  PASO_CANTIDAD_ESCRITA,
  PASO_EXPLICAR_TICKET,
  PASO_QUITAR_MUESTRA,
  QUITAR_DEL_TICKET,
  TOTAL_DEL_TICKET,
} from '../comunes/ticket.ts';
import {
  alumbrarEn,
  buscado,
  campoEnVentana,
  clicEn,
  conEjemplo,
  entradaDeCampo,
  enVentana,
  escribirEn,
  PASO_CERRAR_SI_HAY_VENTANA,
  pasoCerrarSinGuardar,
} from '../pasos/armar.ts';
import type { TourDeSeccion } from '../pasos/tipos.ts';

/**
 * Decides the wording of the step about the top bar. With the search box and this button present,
 * the text names Devolución and Anotar faltante; with the search box but no button, sino names
 * just Anotar faltante; without the search box both conditions fail. Near the end it is clicked to
 * open its window, which is why PASO_CERRAR_SI_HAY_VENTANA comes right after, before the next
 * button is shown.
 */
const DEVOLUCION = '[data-guia=pos-devolucion]';
/**
 * Spread into both wordings of the top bar step. The cues are words of the spoken text, so both
 * texts have to keep ayuda and la hora, in this order.
 */
const AYUDA_Y_HORA = [alumbrarEn('ayuda', '.pos [aria-label="Ayuda"]'), alumbrarEn('la hora', '.pos-fecha')];
/**
 * Its window is opened in the last demonstration and gets Papas enchiladas as the sample product.
 * That step has no click that saves; the closing step follows it.
 */
const FALTANTE = '[data-guia=pos-faltante]';
/**
 * Pointed at but not clicked: a click would open the real drawer and, as the text says, leave a
 * record of who did it and when.
 */
const CAJON = '[data-guia=pos-cajon]';
/**
 * Both condition and focus of its step, the same pattern as CAJON, ESPERA and IMPRIMIR, so the
 * button is explained when it is there to be seen.
 */
const FIJOS = '[data-guia=pos-fijos]';
/**
 * Explained while the sample may still be in the ticket, so the step does not click it: that would
 * set the ticket aside before PASO_QUITAR_MUESTRA gets to remove the sample.
 */
const ESPERA = '[data-guia=pos-espera]';
const IMPRIMIR = '[data-guia=pos-imprimir]';
/**
 * Opens the list that holds TODAS and UNA_CATEGORIA, so it has to be clicked before either of
 * them. The demonstration, the return to the whole list and the undo of categoria keep that order;
 * the undo clicks the filter first and TODAS second.
 */
const FILTRO_DE_CATEGORIA = '.pos [aria-label="Categoría"]';
/**
 * Takes the first option, so it relies on the choice for the whole list being at the top. With a
 * real category in that place, the return step would leave the products filtered, and the steps
 * after it would describe a shortened list.
 */
const TODAS = buscado('.cu-op');
/**
 * Positions count from zero, so n: 1 is the second option. In a list with Todas, Bebidas and
 * Dulces it takes Bebidas; position 0 would not narrow anything, and the text promises a shorter
 * list.
 */
const UNA_CATEGORIA = buscado('.cu-op', undefined, { n: 1 });
/**
 * Stands for all the rows at once, to light what the search finds and, later, the goods sold
 * loose. The search step takes the text it types from a product name already in the list, so it
 * asks for such a name as well as the search box: a shop with no products yet has nothing to
 * search for.
 */
const PRODUCTOS = buscado('.prow', undefined, { todos: true });

/** Cobrar de principio a fin, sin cobrar nada. Con la caja cerrada solo enseña a abrirla. */
export const TOUR_POS: TourDeSeccion = {
  titulo: 'Punto de venta',
  pasos: [
    conCatalogo(
      conEjemplo(
        {
          di: 'Este es el punto de venta: aquí cobras. A la izquierda buscas y eliges los productos. A la derecha se va armando el ticket. Con Escape me detienes cuando quieras.',
          foco: null,
          durante: [
            alumbrarEn('a la izquierda', '.pos .catalogo'),
            alumbrarEn('a la derecha', '.pos .venta'),
          ],
        },
        'productos',
        'A la izquierda buscas; a la derecha va el ticket. Con Escape me detienes.',
      ),
    ),
    ...PASOS_ABRIR_CAJA({
      intro:
        'Este es el punto de venta. Ahorita la caja está cerrada, y sin abrirla no se cobra: así, al final del día, hay con qué comparar el dinero.',
      despues:
        'Con la caja abierta, aquí buscas los productos y armas el ticket. Ábrela, toca arriba el botón del triángulo, junto a la fecha, y te enseño a cobrar.',
    }),
    {
      si: [BUSCADOR, DEVOLUCION],
      di: 'Arriba tienes Devolución, para lo que te regresan, y Anotar faltante, para lo que piden y no hay. En Ayuda están las dudas de siempre, y al lado, la hora.',
      foco: '.pos-top-acciones',
      durante: [
        alumbrarEn('devolución', DEVOLUCION),
        alumbrarEn('anotar faltante', FALTANTE),
        ...AYUDA_Y_HORA,
      ],
      sino: {
        si: BUSCADOR,
        di: 'Arriba tienes Anotar faltante, para lo que piden y no hay. En Ayuda están las dudas de siempre, y al lado, la hora.',
        foco: '.pos-top-acciones',
        durante: [alumbrarEn('anotar faltante', FALTANTE), ...AYUDA_Y_HORA],
      },
    },
    {
      si: CAJON,
      di: 'Abrir cajón lo abre sin vender nada, por ejemplo para cambiar un billete. Queda apuntado quién lo abrió y a qué hora.',
      foco: CAJON,
    },
    {
      si: BUSCADOR,
      di: 'Aquí escribes el nombre del producto, o pasas su código por el lector, y entra solo al ticket. El cursor siempre espera aquí.',
      foco: BUSCADOR,
    },
    {
      si: [BUSCADOR, buscado('.plist .prow .prow-name')],
      marca: 'busqueda',
      deshaz: [{ escribe: BUSCADOR, valor: '' }],
      di: 'No hace falta el nombre completo. Escribo el principio de uno de los tuyos, y aparece. Si te equivocas de letra, también lo encuentro.',
      foco: BUSCADOR,
      durante: [
        escribirEn('escribo', BUSCADOR, { de: buscado('.plist .prow .prow-name') }),
        alumbrarEn('aparece', PRODUCTOS),
      ],
    },
    {
      cuando: 'busqueda',
      limpia: 'busqueda',
      di: 'Con las flechas eliges uno, con Enter lo agregas y con Escape quitas lo que escribiste. Lo borro para seguir.',
      foco: { ...buscado('.pos-pista'), opcional: true },
      durante: [{ en: 'lo borro', escribe: BUSCADOR, valor: '' }],
    },
    {
      si: FILTRO_DE_CATEGORIA,
      marca: 'categoria',
      deshaz: [{ clic: FILTRO_DE_CATEGORIA }, { clic: TODAS }],
      di: 'También puedes ver una sola categoría. Abro el filtro, elijo una, y la lista se queda nada más con esos productos.',
      foco: FILTRO_DE_CATEGORIA,
      durante: [
        clicEn('abro', FILTRO_DE_CATEGORIA),
        alumbrarEn('el filtro', '.cu-rejilla'),
        clicEn('elijo', UNA_CATEGORIA),
        alumbrarEn('la lista', '.plist'),
      ],
    },
    {
      cuando: 'categoria',
      limpia: 'categoria',
      di: 'Si esa categoría se divide en otras, al lado sale otro botón para escoger. Regreso a ver todas.',
      foco: FILTRO_DE_CATEGORIA,
      durante: [
        alumbrarEn('otro botón', '.pos-filtros'),
        clicEn('regreso', FILTRO_DE_CATEGORIA),
        clicEn('todas', TODAS),
      ],
    },
    {
      si: FIJOS,
      di: 'Lo que no trae código, como el pan o la tortilla, lo fijas con Accesos rápidos. Caben doce, y se quedan aquí arriba, a un toque.',
      foco: FIJOS,
    },
    {
      si: '.plist .prow',
      di: 'Si no buscas nada, te muestro lo que vendiste hace poco y lo más nuevo. Ves su nombre, cuánto queda y el precio. Lo suelto va por kilo.',
      foco: '.plist .prow',
      durante: [
        alumbrarEn('su nombre', '.prow-name'),
        alumbrarEn('cuánto queda', '.prow-price .prow-meta'),
        alumbrarEn('el precio', '.prow-price'),
        alumbrarEn('lo suelto', PRODUCTOS),
      ],
    },
    {
      si: '.plist .prow',
      di: 'Si te piden más de lo que hay, no lo vendo: así las cuentas siempre salen. Y lo que se pesa te pregunta cuánto, o lo toma de la báscula.',
      foco: '.plist',
    },
    PASO_AGREGAR_PRIMERO,
    PASO_EXPLICAR_TICKET,
    PASO_CANTIDAD_ESCRITA,
    {
      cuando: 'agregue',
      si: DEJAR_EN_TICKET,
      di: 'En el mismo renglón, la etiqueta le pone otro precio, solo en esta venta: un descuento, por ejemplo. Y la cruz lo saca del ticket.',
      foco: [DEJAR_EN_TICKET, QUITAR_DEL_TICKET],
      durante: [alumbrarEn('la etiqueta', DEJAR_EN_TICKET), alumbrarEn('la cruz', QUITAR_DEL_TICKET)],
      sino: {
        cuando: 'agregue',
        di: 'En el mismo renglón, la cruz lo saca del ticket.',
        foco: QUITAR_DEL_TICKET,
      },
    },
    {
      cuando: 'agregue',
      di: 'Abajo está el total, y en chiquito lo que te deja esta venta. Si hay promoción, ves el precio normal y lo que se ahorró el cliente.',
      foco: TOTAL_DEL_TICKET,
    },
    ...GUION_VENTANA_DE_COBRO,
    { ...pasoCerrarSinGuardar(), cuando: 'agregue' },
    {
      si: ESPERA,
      di: 'Si al cliente se le olvidó algo, toca En espera: apartas su ticket y atiendes al que sigue. Lo que lleva ahí nadie más lo vende.',
      foco: ESPERA,
    },
    {
      si: '.tk-mas',
      di: 'Con el más llevas dos tickets a la vez. El que tocas es el que recibe lo que pases por el lector. El bote borra el ticket completo.',
      foco: '.tk-mas',
      durante: [alumbrarEn('el bote', BOTE_DEL_TICKET)],
    },
    {
      si: IMPRIMIR,
      di: 'Imprimir ticket te da el de la última venta.',
      foco: IMPRIMIR,
    },
    PASO_QUITAR_MUESTRA,
    {
      si: DEVOLUCION,
      di: 'Si te regresan algo, abro Devolución. Buscas el ticket por lo que recuerdes: el producto, el cliente o el día. Luego dices qué haces con el dinero.',
      foco: DEVOLUCION,
      durante: [clicEn('abro', DEVOLUCION), alumbrarEn('buscas', enVentana('.buscador-input'))],
    },
    PASO_CERRAR_SI_HAY_VENTANA,
    {
      si: FALTANTE,
      di: 'Y si te piden algo que no tienes, abro Anotar faltante y escribo qué era. Queda en Abastecimiento, con las veces que lo han pedido.',
      foco: FALTANTE,
      durante: [
        clicEn('abro', FALTANTE),
        escribirEn('escribo', entradaDeCampo('Producto'), 'Papas enchiladas'),
        alumbrarEn('queda en', campoEnVentana('Producto')),
      ],
    },
    PASO_CERRAR_SI_HAY_VENTANA,
  ],
};

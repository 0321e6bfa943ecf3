/*
 * Tours the stock screen: its totals, the windows that change stock, exchanges with suppliers,
 * promotions, and how to read the product list. Ready-made guides from comunes are spliced in
 * between the local steps. Each window guide is followed by a closing step, so the next one starts
 * from the page and not from a window left open. Conditions adapt the narration to hidden figures,
 * missing buttons and an empty list. The table steps come late, and the details window opened from
 * a row is closed at the very end.
 */
import { OCULTO } from '../../base/formatos.ts';
import {
  GUION_CONTEO,
  GUION_EDITAR_PRODUCTOS,
  GUION_HERRAMIENTAS,
  GUION_MERMA,
  GUION_PRODUCTO_NUEVO,
  GUION_REABASTECER,
  PUEDE_DAR_DE_BAJA,
} from '../comunes/herramientas.ts';
import {
  PASOS_BUSCAR_PRODUCTO,
  PASOS_FICHA_DE_PRODUCTO,
  PASOS_POCO_MARGEN,
  VER_DETALLES,
} from '../comunes/inventario.ts';
import {
  columnaDeInventario as columna,
  PRIMERA_FILA_DE_INVENTARIO as FILA,
  LISTA_DE_INVENTARIO,
} from '../comunes/secciones.ts';
import {
  alumbrarEn,
  buscado,
  clicEn,
  conEjemplo,
  datoDeResumen,
  enVentana,
  PASO_CERRAR_SI_HAY_VENTANA,
  pasoCerrarVentana,
  siSePuede,
} from '../pasos/armar.ts';
import type { PasoDeTutorial, TourDeSeccion } from '../pasos/tipos.ts';

/**
 * Collects the whole row of action buttons, and doubles as the condition for the step that
 * introduces them.
 */
const BOTONES = buscado('.inv-acciones button', undefined, { todos: true });
/**
 * The tab the promotions stretch returns to, both in its last step and in its deshaz.
 */
const PRODUCTOS = '[data-guia=tab-productos]';
const PROMOCIONES = '[data-guia=tab-promociones]';
/**
 * Belongs to the Abastecimiento screen, so it is clicked only after the step has moved there.
 */
const PROVEEDORES = '[data-guia=tab-proveedores]';
/**
 * Explained only when no figure is masked. If TAPADO matches any total, the sino text says that
 * the dotted figures are covered instead.
 */
const VALOR = datoDeResumen('Valor del inventario');
/**
 * Its step has no sino, so with masked figures it is left out and the narration goes straight to
 * low stock.
 */
const A_LA_VENTA = datoDeResumen('A la venta');
/**
 * Still explained when other figures are masked, with a shorter sentence that doesn't mention
 * losses.
 */
const STOCK_BAJO = datoDeResumen('Con stock bajo');
/**
 * Shares a step with low stock, lit on 'el último', and is dropped from the masked version of that
 * step.
 */
const MERMA = datoDeResumen('Pérdidas por merma');
/** Las cifras que no puede ver quien está en la pantalla. */
const TAPADO = buscado('.res-dato', OCULTO, { todos: true });
/**
 * Looked up on the Abastecimiento screen, during the visit there, and only pointed at.
 */
const INTERCAMBIO = buscado('.res-boton', 'Intercambio');

/**
 * The three steps carry the same cuando, so going to Abastecimiento and coming back happen
 * together. If only the return were skipped, the later steps would look for inventory elements on
 * the wrong screen. The trip out waits for the words 'te llevo', and the tab click for 'eso se
 * ve', which come in that order; the return uses a: 0 in place of a phrase.
 */
const PASOS_INTERCAMBIO: readonly PasoDeTutorial[] = [
  {
    cuando: PUEDE_DAR_DE_BAJA,
    di: 'Si algo salió malo y el proveedor te lo va a cambiar, no es merma. Te llevo a Abastecimiento: eso se ve ahí, con tus proveedores.',
    foco: null,
    durante: [{ en: 'te llevo', ir: 'abastecimiento' }, clicEn('eso se ve', PROVEEDORES, { antes: 200 })],
  },
  {
    cuando: PUEDE_DAR_DE_BAJA,
    di: 'Lo que apartas para que te lo cambien espera aquí, en Por atender. Y con el botón Intercambio apartas otra cosa.',
    foco: ['.prov-atender', INTERCAMBIO],
    durante: [alumbrarEn('intercambio', INTERCAMBIO)],
  },
  {
    cuando: PUEDE_DAR_DE_BAJA,
    di: 'Regresamos al inventario.',
    foco: null,
    durante: [{ a: 0, ir: 'inventario' }],
  },
];

/**
 * The name given to siSePuede matches the limpia of the last step, which goes back to the products
 * tab. That return matters because the search and table steps that follow need the product list.
 * The new promotion button is described but not clicked.
 */
const PASOS_PROMOCIONES = siSePuede(PROMOCIONES, 'promociones', [
  {
    deshaz: [{ clic: PRODUCTOS }],
    di: 'Aquí abajo hay dos pestañas: tus productos y tus promociones. Abro las promociones.',
    foco: [PRODUCTOS, PROMOCIONES],
    durante: [clicEn('abro', PROMOCIONES)],
  },
  {
    di: 'Puedes dar dos por uno, tres por dos, varios por un precio, un regalo o un descuento. Tú dices qué días, y en la caja se aplica solo.',
    foco: buscado('button', 'Nueva promoción'),
  },
  {
    limpia: 'promociones',
    di: 'Regreso a los productos.',
    foco: PRODUCTOS,
    durante: [clicEn('regreso', PRODUCTOS)],
  },
]);

/** Sin él, quien mira tampoco ve los costos. */
const MARGEN = '.inv-margen';

/**
 * A missing margin column changes how the text is divided. With it, one step covers cost and
 * price, and the next covers wholesale and margin. Without it, the sino version covers price and
 * wholesale together, and the last step is skipped so wholesale isn't explained twice. The
 * low-margin highlight is opcional because no product may be in amber. The other steps require a
 * row, so an empty list skips them.
 */
const PASOS_TABLA: readonly PasoDeTutorial[] = [
  {
    si: FILA,
    di: 'Los acomodas por lo último que vendiste, cuánto hay, cuánto invertiste, cuánto dejan o su nombre. Al lado volteas el orden: primero lo que se acaba.',
    foco: buscado('.inv-buscar .cat', undefined, { todos: true }),
    durante: [alumbrarEn('al lado', LISTA_DE_INVENTARIO)],
  },
  {
    si: FILA,
    di: 'Cada renglón es un producto. Primero va su nombre, y abajo, su código y su categoría.',
    foco: columna('Producto'),
    durante: [alumbrarEn('su nombre', buscado('td', undefined, { dentro: FILA }))],
  },
  {
    si: FILA,
    di: 'Luego, cuánto queda. El puntito te avisa: rojo, ya casi no hay; ámbar, se está acabando; verde, tienes suficiente.',
    foco: columna('Existencia'),
    durante: [alumbrarEn('el puntito', buscado('.stock-punto', undefined, { todos: true }))],
  },
  {
    si: MARGEN,
    di: 'El costo es lo que te sale cada pieza, juntando todas tus compras. El precio al público es a como lo vendes, y ahí mismo dice si tiene promoción.',
    foco: columna('Costo'),
    durante: [alumbrarEn('el precio', columna('Precio al público'))],
    sino: {
      si: FILA,
      di: 'El precio al público es a como lo vendes, y ahí mismo dice si tiene promoción. Mayoreo es el precio para quien se lleva muchos.',
      foco: columna('Precio al público'),
      durante: [alumbrarEn('mayoreo', columna('Mayoreo'))],
    },
  },
  {
    si: MARGEN,
    di: 'Mayoreo es el precio para quien se lleva muchos. Y el margen es lo que le ganas: si sale en ámbar, le estás ganando poco.',
    foco: columna('Mayoreo'),
    durante: [
      alumbrarEn('el margen', columna('Margen')),
      alumbrarEn('en ámbar', buscado('.inv-margen[data-bajo]', undefined, { todos: true, opcional: true })),
    ],
  },
];

/**
 * Searched inside the first row, so another button labelled Editar elsewhere on the page isn't
 * picked.
 */
const EDITAR = buscado('.res-boton', 'Editar', { dentro: FILA });

/**
 * When Editar isn't available, the sino version needs only VER_DETALLES and leaves editing out of
 * the sentence. Either version clicks VER_DETALLES, which the product card steps after it depend
 * on. The tour's final step closes that window, and its si is set after the spread so that it
 * applies only when a window with a table is open.
 */
const PASO_VER_DETALLES: PasoDeTutorial = {
  si: [EDITAR, VER_DETALLES],
  di: 'Con Editar corriges ese producto, en la ventana que ya viste. Y con Ver detalles sabes qué tan bien se vende. Lo abro.',
  foco: [EDITAR, VER_DETALLES],
  durante: [clicEn('lo abro', VER_DETALLES)],
  sino: {
    si: VER_DETALLES,
    di: 'Con Ver detalles sabes qué tan bien se vende. Lo abro.',
    foco: VER_DETALLES,
    durante: [clicEn('lo abro', VER_DETALLES)],
  },
};

/** Lo que hay en la tienda, cada ventana con que se mueve, y cómo leer la lista. */
export const TOUR_INVENTARIO: TourDeSeccion = {
  titulo: 'Inventario',
  pasos: [
    conEjemplo(
      {
        di: 'Este es tu inventario: cuánto hay, cuánto vale, qué se está acabando y cuánto te deja cada cosa. Es largo: con Escape me detienes cuando quieras.',
        foco: null,
      },
      'productos',
      'Aquí ves lo que hay, cuánto vale y qué se acaba. Con Escape me detienes.',
    ),
    {
      si: { sin: TAPADO },
      di: 'Arriba hay cuatro números. El primero es lo que te costó la mercancía que tienes: tu dinero puesto en el estante.',
      foco: [VALOR, A_LA_VENTA, STOCK_BAJO, MERMA],
      durante: [alumbrarEn('el primero', VALOR)],
      sino: {
        di: 'Arriba están los números de tu tienda. Los que tienen puntitos están tapados, para que no los vea cualquiera.',
        foco: [VALOR, A_LA_VENTA, STOCK_BAJO, MERMA],
        durante: [alumbrarEn('puntitos', TAPADO)],
      },
    },
    {
      si: { sin: TAPADO },
      di: 'El que sigue es lo que juntarías si la vendieras toda. Lo que hay de más es tu ganancia, que todavía está en el estante.',
      foco: A_LA_VENTA,
    },
    {
      si: { sin: TAPADO },
      di: 'Este cuenta los productos que ya casi se acaban, y abajo, los que ya se acabaron. El último es lo que has perdido en cosas rotas o caducadas.',
      foco: STOCK_BAJO,
      durante: [alumbrarEn('el último', MERMA)],
      sino: {
        di: 'Este cuenta los productos que ya casi se acaban, y abajo, los que ya se acabaron.',
        foco: STOCK_BAJO,
      },
    },
    {
      si: BOTONES,
      di: 'Con estos botones haces lo de todos los días. Algunos tienen su tecla, como F2, para no usar el ratón. Te los voy abriendo.',
      foco: BOTONES,
    },
    ...GUION_PRODUCTO_NUEVO,
    { ...pasoCerrarVentana(), si: '.scrim' },
    ...GUION_REABASTECER,
    PASO_CERRAR_SI_HAY_VENTANA,
    ...GUION_MERMA,
    PASO_CERRAR_SI_HAY_VENTANA,
    ...GUION_CONTEO,
    PASO_CERRAR_SI_HAY_VENTANA,
    ...GUION_EDITAR_PRODUCTOS,
    PASO_CERRAR_SI_HAY_VENTANA,
    ...GUION_HERRAMIENTAS,
    PASO_CERRAR_SI_HAY_VENTANA,
    ...PASOS_INTERCAMBIO,
    ...PASOS_POCO_MARGEN,
    ...PASOS_PROMOCIONES,
    ...PASOS_BUSCAR_PRODUCTO,
    ...PASOS_TABLA,
    PASO_VER_DETALLES,
    ...PASOS_FICHA_DE_PRODUCTO,
    {
      ...pasoCerrarVentana('La cierro. Y así es como llevas tu inventario.'),
      si: enVentana('.table'),
    },
  ],
};

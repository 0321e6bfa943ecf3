import { OCULTO } from '../../base/formatos.ts';
import {
  alumbrarEn,
  clicEn,
  conEjemplo,
  datoDeResumen,
  enVentana,
  escribirEn,
  PASO_CERRAR_SI_HAY_VENTANA,
  pasoCerrarVentana,
  pieza,
  siSePuede,
} from '../pasos/armar.ts';
import type { PasoDeTutorial, TourDeSeccion } from '../pasos/tipos.ts';
import {
  GUION_CONTEO,
  GUION_EDITAR_PRODUCTOS,
  GUION_HERRAMIENTAS,
  GUION_MERMA,
  GUION_PRODUCTO_NUEVO,
  GUION_REABASTECER,
  PUEDE_DAR_DE_BAJA,
} from '../piezas/herramientas.ts';
import {
  BUSCADOR_DE_PRODUCTO as BUSCADOR,
  columnaDeInventario as columna,
  PRIMERA_FILA_DE_INVENTARIO as FILA,
  LISTA_DE_INVENTARIO,
} from '../piezas/secciones.ts';

const BOTONES = pieza('.inv-acciones button', undefined, { todos: true });
const TABLA = '.inv-tabla';
const PRODUCTOS = '[data-guia=tab-productos]';
const PROMOCIONES = '[data-guia=tab-promociones]';
const PROVEEDORES = '[data-guia=tab-proveedores]';
const VALOR = datoDeResumen('Valor del inventario');
const A_LA_VENTA = datoDeResumen('A la venta');
const STOCK_BAJO = datoDeResumen('Con stock bajo');
const MERMA = datoDeResumen('Pérdidas por merma');
/** Las cifras que no puede ver quien está en la pantalla. */
const TAPADO = pieza('.res-dato', OCULTO, { todos: true });
const INTERCAMBIO = pieza('.res-boton', 'Intercambio');
const EDITAR = pieza('.res-boton', 'Editar', { dentro: FILA });
const VER_DETALLES = pieza('.res-boton', 'Ver detalles', { dentro: FILA });

/** Los avisos de promociones se ven igual que el de los productos que dejan poco. */
const DEJAN_POCO = pieza('.margen-aviso', 'del margen');
const REVISAR = pieza('.margen-aviso .res-boton', 'Revisar productos');
const VER_TODOS = pieza('.margen-aviso .res-boton', 'Ver todos');

const PASOS_INTERCAMBIO: readonly PasoDeTutorial[] = [
  {
    cuando: PUEDE_DAR_DE_BAJA,
    di: 'Si algo salió malo y el proveedor te lo va a cambiar, no es merma. Te llevo a Abastecimiento: eso se ve ahí, con tus proveedores.',
    foco: null,
    durante: [
      { en: 'te llevo', ir: 'abastecimiento' },
      clicEn('tus proveedores', PROVEEDORES, { antes: 200 }),
    ],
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

const PASOS_POCO_MARGEN: readonly PasoDeTutorial[] = [
  {
    si: REVISAR,
    marca: 'margen',
    deshaz: [{ clic: VER_TODOS }],
    di: 'Este aviso te dice cuántos productos te dejan muy poco. Toco Revisar productos, y la lista se queda solo con esos, para que les subas el precio.',
    foco: DEJAN_POCO,
    durante: [clicEn('toco', REVISAR), alumbrarEn('la lista', TABLA)],
  },
  {
    cuando: 'margen',
    limpia: 'margen',
    di: 'El mismo botón ahora dice Ver todos. Lo toco, y regresan los demás. Cuánto le quieres ganar a cada cosa se pone en Configuración.',
    foco: VER_TODOS,
    durante: [clicEn('lo toco', VER_TODOS)],
  },
];

const PASOS_PROMOCIONES = siSePuede(PROMOCIONES, 'promociones', [
  {
    di: 'Aquí abajo hay dos pestañas: tus productos y tus promociones. Abro las promociones.',
    foco: [PRODUCTOS, PROMOCIONES],
    durante: [clicEn('abro', PROMOCIONES)],
  },
  {
    di: 'Puedes dar dos por uno, tres por dos, varios por un precio, un regalo o un descuento. Tú dices qué días, y en la caja se aplica solo.',
    foco: pieza('button', 'Nueva promoción'),
  },
  {
    di: 'Regreso a los productos.',
    foco: PRODUCTOS,
    durante: [clicEn('regreso', PRODUCTOS)],
  },
]);

const PASOS_BUSCAR: readonly PasoDeTutorial[] = [
  {
    si: pieza('.inv-tabla tbody tr .inv-nombre'),
    marca: 'buscar-inv',
    deshaz: [{ escribe: BUSCADOR, valor: '' }],
    di: 'Para encontrar un producto, pásalo por el lector o pon su nombre. Escribo el principio de uno, y la lista se queda con los que se parecen.',
    foco: BUSCADOR,
    durante: [
      escribirEn('escribo', BUSCADOR, { de: pieza('.inv-tabla tbody tr .inv-nombre') }),
      alumbrarEn('la lista', TABLA),
    ],
  },
  {
    cuando: 'buscar-inv',
    limpia: 'buscar-inv',
    di: 'Lo borro, y salen todos otra vez.',
    foco: BUSCADOR,
    durante: [{ en: 'lo borro', escribe: BUSCADOR, valor: '' }],
  },
];

/** Sin él, quien mira tampoco ve los costos. */
const MARGEN = '.inv-margen';

const PASOS_TABLA: readonly PasoDeTutorial[] = [
  {
    si: FILA,
    di: 'Los acomodas por lo último que vendiste, cuánto hay, cuánto invertiste, cuánto dejan o su nombre. Al lado volteas el orden: primero lo que se acaba.',
    foco: pieza('.inv-buscar .cat', undefined, { todos: true }),
    durante: [alumbrarEn('al lado', LISTA_DE_INVENTARIO)],
  },
  {
    si: FILA,
    di: 'Cada renglón es un producto. Primero va su nombre, y abajo, su código y su categoría.',
    foco: columna('Producto'),
    durante: [alumbrarEn('su nombre', pieza('td', undefined, { dentro: FILA }))],
  },
  {
    si: FILA,
    di: 'Luego, cuánto queda. El puntito te avisa: rojo, ya casi no hay; amarillo, se está acabando; verde, tienes suficiente.',
    foco: columna('Existencia'),
    durante: [alumbrarEn('el puntito', pieza('.stock-punto', undefined, { todos: true }))],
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
    di: 'Mayoreo es el precio para quien se lleva muchos. Y el margen es lo que le ganas: si sale en amarillo, le estás ganando poco.',
    foco: columna('Mayoreo'),
    durante: [alumbrarEn('el margen', columna('Margen'))],
  },
];

const PASOS_DETALLES: readonly PasoDeTutorial[] = [
  {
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
  },
  {
    si: enVentana('.table'),
    di: 'Aquí está lo que has vendido de este producto: hoy, esta semana y este mes. Cuánto entró y cuánto ganaste.',
    foco: enVentana('.table'),
  },
  {
    si: enVentana('.kpi'),
    di: 'Abajo, cuánto vendes al día, para cuántos días te alcanza y lo que te deja cada uno. Con eso sabes cuándo pedir más.',
    foco: enVentana('.kpi', undefined, { todos: true }),
  },
  {
    si: enVentana('.reco'),
    di: 'Hasta arriba te lo digo en corto: si se vende mucho o poco, y cuánto queda. Y al final te sugiero qué hacer con él.',
    foco: enVentana('.chip', undefined, { todos: true, opcional: true }),
    durante: [alumbrarEn('te sugiero', enVentana('.reco'))],
  },
  {
    ...pasoCerrarVentana('La cierro. Y así es como llevas tu inventario.'),
    si: enVentana('.table'),
  },
];

/** Lo que hay en la tienda, cada ventana con que se mueve, y cómo leer la lista. */
export const TOUR_INVENTARIO: TourDeSeccion = {
  titulo: 'Inventario',
  pasos: [
    conEjemplo(
      {
        di: 'Este es tu inventario, todo lo que hay en la tienda. Aquí ves cuánto vale, qué se está acabando y cuánto te deja cada cosa.',
        foco: null,
      },
      'productos',
      'Aquí ves lo que hay, cuánto vale y qué se acaba.',
    ),
    {
      si: { sin: TAPADO },
      di: 'Arriba hay cuatro números. El primero es lo que te costó la mercancía que tienes: tu dinero puesto en el anaquel.',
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
      di: 'El que sigue es lo que juntarías si la vendieras toda. Lo que hay de más es tu ganancia, que todavía está en el anaquel.',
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
    ...PASOS_BUSCAR,
    ...PASOS_TABLA,
    ...PASOS_DETALLES,
  ],
};

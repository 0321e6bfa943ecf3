/*
 * Holds the spoken walkthroughs of the inventory windows: new product, restock, shrinkage, count,
 * edit, tools and new promotion. Each script goes through siSePuede with its button and a name,
 * and most then choose a product with elegirPrimero, which brings in a sample when the list is
 * empty. Later steps rely on what earlier ones clicked or typed, so their order matters. The words
 * given to clicEn, alumbrarEn and escribirEn come from the step's own sentence and must be changed
 * along with it. Amounts said aloud are fixed text and have to agree with the values typed.
 */
import {
  alumbrarEn,
  BOTON_CERRAR_VENTANA,
  buscado,
  campoEnVentana,
  cerrarEn,
  clicEn,
  conEjemplo,
  entradaDeCampo,
  enVentana,
  escribirEn,
  pasoCerrarSinGuardar,
  siSePuede,
} from '../pasos/armar.ts';
import type { Buscado, PasoDeTutorial } from '../pasos/tipos.ts';

/**
 * Las ventanas de Inventario. Cada guion abre la suya, la explica y la deja abierta y sin guardar: quien lo usa la cierra
 * con `PASO_CERRAR_SI_HAY_VENTANA`. El primer paso abre; el segundo elige un producto. A quien no tenga el botón se le
 * salta el guion entero.
 */

const NUEVO = '[data-guia=inv-nuevo]';
/**
 * Each of these buttons does three jobs in its script: it is the condition given to siSePuede, the
 * highlight of the first step and the thing that step clicks.
 */
const REABASTECER = '[data-guia=inv-reabastecer]';
const MERMA = '[data-guia=inv-merma]';
const CONTEO = '[data-guia=inv-conteo]';
const EDITAR = '[data-guia=inv-editar]';
export const HERRAMIENTAS = '[data-guia=inv-herramientas]';

const BUSCADOR = enVentana('.buscador-input');
/**
 * In elegirPrimero this row is both the condition and the click. If it is there the real product
 * is used, and if not the example version of the step takes over.
 */
export const PRIMER_PRODUCTO_DE_LA_VENTANA = enVentana('.prow');
const PRODUCTOS_DE_LA_VENTANA = enVentana('.prow', undefined, { todos: true });
/**
 * What this field means depends on the window that is open: the name in a new product, the pieces
 * lost in shrinkage, the amount counted in a count. A step that types here needs its own script's
 * window to be the open one.
 */
const CAMPO_GRANDE = enVentana('input.input-lg');
/**
 * Columns count from zero, left to right. In restocking, columna(0) is what arrived, columna(1)
 * what it cost and columna(2) how it was paid; the new product script uses just 0 and 1.
 */
const columna = (n: number): Buscado => enVentana('.mv-col', undefined, { n });
const COLUMNAS = enVentana('.mv-col', undefined, { todos: true });
/**
 * Finds a chip by its visible text, so a label changed on screen must be changed here too.
 */
const chip = (texto: string): Buscado => enVentana('.mv-chip', texto);
/**
 * In shrinkage these are the reasons to choose from. The count script spreads this target with
 * opcional: true, because there the question may not be on screen.
 */
const CHIPS = enVentana('.mv-chip', undefined, { todos: true });
/**
 * The scripts here light these buttons up or use them as a condition, but do not click them. That
 * is what keeps Guardar producto, Registrar merma and Guardar conteo from saving an example.
 */
const botonDeVentana = (texto: string): Buscado => enVentana('button', texto);
export const herramienta = (nombre: string): Buscado => enVentana('.herr-item', nombre);

/** Toma el primer producto de la lista o, si no hay, uno de ejemplo; entonces dice `frase`. */
export const elegirPrimero = (
  di: string,
  frase: string,
  palabra: string,
  paso?: PasoDeTutorial,
): PasoDeTutorial =>
  conEjemplo(
    {
      si: PRIMER_PRODUCTO_DE_LA_VENTANA,
      di,
      foco: BUSCADOR,
      durante: [clicEn(palabra, PRIMER_PRODUCTO_DE_LA_VENTANA)],
      ...paso,
    },
    'productos',
    frase,
  );

/** Lo que se gana y las promociones no son de todos. */
const TE_DEJA = enVentana('.mv-nota', 'Te deja');
/**
 * Like TE_DEJA, it is both si and foco of its step. With no sino to fall back on, the step is left
 * out for whoever does not see it, and the script goes on.
 */
const PROMOCIONES_DEL_NUEVO = enVentana('.ap-promos-boton');

export const GUION_PRODUCTO_NUEVO: readonly PasoDeTutorial[] = siSePuede(NUEVO, 'producto-nuevo', [
  {
    di: 'Cuando traes algo que nunca has vendido, lo das de alta en Producto nuevo, o con la tecla F2. Lo abro.',
    foco: NUEVO,
    durante: [clicEn('lo abro', NUEVO)],
  },
  {
    di: 'Se llena de izquierda a derecha. Primero, qué producto es. Del otro lado, cómo se vende, cuánto hay y a qué precio.',
    foco: columna(0),
    durante: [alumbrarEn('del otro lado', columna(1))],
  },
  {
    di: 'Empieza por el nombre, como tú le dices, y su tamaño. Por ejemplo, unas papas adobadas de setenta gramos.',
    foco: campoEnVentana('Nombre del producto'),
    durante: [
      escribirEn('por ejemplo', CAMPO_GRANDE, 'Papas adobadas 70 g'),
      { en: 'setenta gramos', espera: 1300 },
    ],
  },
  {
    di: 'Con el puro nombre supe qué es: puse su categoría y su subcategoría. Bajo el nombre te digo lo que acomodé.',
    foco: [campoEnVentana('Categoría'), campoEnVentana('Subcategoría')],
    durante: [
      alumbrarEn('su categoría', campoEnVentana('Categoría')),
      alumbrarEn('su subcategoría', campoEnVentana('Subcategoría')),
      alumbrarEn('bajo el nombre', enVentana('.alta-reconocido')),
    ],
  },
  {
    di: 'Si no le atiné, tócala y elige otra, o haz la tuya. Al principio hay pocas. Así encuentras rápido cada cosa al cobrar.',
    foco: [campoEnVentana('Categoría'), campoEnVentana('Subcategoría')],
  },
  {
    di: 'El código de barras es opcional. Pon aquí el cursor y pásalo por el lector: se llena solo, y desde entonces así lo cobras.',
    foco: campoEnVentana('Código de barras'),
  },
  {
    di: 'El proveedor también es opcional. Si lo pones, luego te digo a quién comprarle y cuánto le debes.',
    foco: campoEnVentana('Proveedor'),
  },
  {
    di: 'Ahora, cómo se vende. Por pieza es lo que ya viene cerrado, como una lata. Suelto es lo que pesas, y pide precio del kilo, el medio y el cuarto.',
    foco: enVentana('.ap-forma', undefined, { todos: true }),
    durante: [
      alumbrarEn('por pieza', enVentana('.ap-forma', 'Por pieza')),
      alumbrarEn('suelto', enVentana('.ap-forma', 'Suelto')),
    ],
  },
  {
    di: 'Estas papas van por pieza. Lo primero es cuántas tienes. Escribo veinticuatro.',
    foco: campoEnVentana('Cuántas piezas'),
    durante: [escribirEn('escribo', entradaDeCampo('Cuántas piezas'), '24')],
  },
  {
    di: 'Lo que te costó lo pones por pieza o por toda la compra. Escribo trece cincuenta por pieza, y el total sale solo, sin hacer cuentas.',
    foco: [campoEnVentana('Por pieza'), campoEnVentana('Por todo')],
    durante: [
      escribirEn('escribo', entradaDeCampo('Por pieza'), '13.50'),
      alumbrarEn('el total', campoEnVentana('Por todo')),
    ],
  },
  {
    di: 'Y a cuánto lo vendes. Pongo dieciocho pesos.',
    foco: campoEnVentana('Precio al público'),
    durante: [escribirEn('pongo', entradaDeCampo('Precio al público'), '18')],
  },
  {
    si: TE_DEJA,
    di: 'Abajo te digo lo que te deja cada una: cuatro pesos con cincuenta. Si el precio no alcanza a pagar lo que costó, te aviso en ámbar.',
    foco: TE_DEJA,
  },
  {
    si: PROMOCIONES_DEL_NUEVO,
    di: 'Si quieres le pones promoción: dos por uno, más barato por varios o un regalo. También se puede después, en la pestaña Promociones.',
    foco: PROMOCIONES_DEL_NUEVO,
  },
  {
    di: 'Aquí abajo te digo si algo falta. Cuando ya está, tocas Guardar producto. Yo no lo guardo, solo te enseño.',
    foco: botonDeVentana('Guardar producto'),
  },
]);

/**
 * Clicked once, in the step about where the money came from, and only lit up in the next one. The
 * closing sentence, that 350 pesos leave the drawer, holds because this box was marked and 350 was
 * typed before.
 */
const DE_CAJA = enVentana('label.reab-casilla', 'Dinero de caja');

/**
 * The step that picks the product passes its own durante. elegirPrimero spreads that object last,
 * so it replaces the default click instead of adding to it, and the click on the first row has to
 * be written again. 'cada renglón' and 'elijo' appear both in the normal sentence and in the
 * example one, since the same actions serve both. Further on, 24 pieces for 350 come to about
 * 14.58 each, the kind of figure the comparison step talks about. The effects panel is optional,
 * so its absence should not stop the script.
 */
export const GUION_REABASTECER: readonly PasoDeTutorial[] = siSePuede(REABASTECER, 'reabastecer', [
  {
    di: 'Cuando llega más de algo que ya vendes, lo apuntas en Reabastecer, o con la tecla F3. Lo abro.',
    foco: REABASTECER,
    durante: [clicEn('lo abro', REABASTECER)],
  },
  elegirPrimero(
    'Busca el producto por su nombre, por categoría o con el lector. Cada renglón dice cuánto queda. Elijo el primero.',
    'Cada renglón dice cuánto queda. Lo elijo.',
    'elijo',
    {
      durante: [
        alumbrarEn('cada renglón', PRODUCTOS_DE_LA_VENTANA),
        clicEn('elijo', PRIMER_PRODUCTO_DE_LA_VENTANA),
      ],
    },
  ),
  {
    di: 'Arriba ves cuánto hay, a cómo lo compraste y a cómo lo vendes. También lo que hay en el cajón, por si de ahí pagas.',
    foco: enVentana('.mv-ficha'),
  },
  {
    di: 'Son tres pasos, de izquierda a derecha: lo que llegó, lo que costó y con qué lo pagaste.',
    foco: COLUMNAS,
    durante: [
      alumbrarEn('lo que llegó', columna(0)),
      alumbrarEn('lo que costó', columna(1)),
      alumbrarEn('con qué', columna(2)),
    ],
  },
  {
    di: 'Primero, cuántas llegaron. Pongo veinticuatro, y abajo te digo cuántas vas a tener. El proveedor es el de la última vez; lo puedes cambiar.',
    foco: campoEnVentana('llegaron'),
    durante: [
      escribirEn('pongo', entradaDeCampo('llegaron'), '24'),
      alumbrarEn('el proveedor', campoEnVentana('Proveedor')),
    ],
  },
  {
    di: 'Luego, lo que costó todo el pedido con su flete, aunque todavía no lo pagues. Pongo trescientos cincuenta.',
    foco: campoEnVentana('Cuánto costó todo'),
    durante: [escribirEn('pongo', entradaDeCampo('Cuánto costó todo'), '350')],
  },
  {
    di: 'Yo saco cuánto costó cada una y la comparo con la vez pasada. Así sabes si te la dieron más cara o más barata.',
    foco: enVentana('.reab-compara'),
  },
  {
    di: 'El precio de venta lo decides tú: lo dejas igual, o lo subes si la mercancía subió. Abajo ves lo que te deja cada una.',
    foco: campoEnVentana('Precio de venta'),
  },
  {
    di: 'Al final, de dónde salió el dinero: de lo que ganó la tienda, del cajón, de otro lado, prestado o a crédito. Marco Dinero de caja.',
    foco: columna(2),
    durante: [
      alumbrarEn('el dinero', enVentana('.reab-casilla', undefined, { todos: true })),
      clicEn('marco', DE_CAJA),
    ],
  },
  {
    di: 'Puedes marcar hasta tres y repartir el pago. Si lo debes, te pido la fecha. Así cuadra tu corte y sabes a quién le debes.',
    foco: DE_CAJA,
  },
  {
    di: 'Antes de guardar te digo qué va a pasar con tu dinero. Por ejemplo, que salen trescientos cincuenta pesos del cajón.',
    foco: enVentana('.reab-efectos', undefined, { opcional: true }),
  },
]);

/** Por pieza, y con bastantes para quitarle dos. */
const PRODUCTO_DE_MUESTRA = enVentana('.prow[data-muestra]');
/**
 * elegirPrimero is not used here because any first row will not do: the script later takes away
 * two pieces, so it needs a row marked data-muestra. Without one, sino simulates products and
 * makes the same click on the same target. Both sentences keep the word 'uso', which sets off that
 * click.
 */
const PASO_ELEGIR_LO_QUE_SE_PERDIO: PasoDeTutorial = {
  si: PRODUCTO_DE_MUESTRA,
  di: 'Elige qué producto se perdió. Uso uno de la lista.',
  foco: BUSCADOR,
  durante: [clicEn('uso', PRODUCTO_DE_MUESTRA)],
  sino: {
    haz: [{ simula: 'productos' }],
    di: 'Elige qué producto se perdió. Uso uno de ejemplo, que no se guarda.',
    foco: BUSCADOR,
    durante: [clicEn('uso', PRODUCTO_DE_MUESTRA)],
  },
};
/**
 * Takes in every row of this kind, as the sentence speaks of the last order and of everything in
 * stock. It is also the step's si, so with no such row the step is skipped.
 */
const TODO_LO_QUE_HAY = enVentana('.mr-todo-fila', undefined, { todos: true });

/**
 * Optional because the tabs are for what is bought by the box. A product without them still gets
 * its two pieces typed in the same step.
 */
const PESTANAS = enVentana('.mv-pestana', undefined, { todos: true, opcional: true });

/**
 * The quantity, 2, and the reason, Se rompió, are filled in before the summary step, which then
 * has something to show. Consumo propio and Se regaló are only lit up, so the chosen reason stays
 * as it was while the sentence explains who pays. The exchange step depends on its button being
 * present, and Registrar merma is pointed at without a click.
 */
export const GUION_MERMA: readonly PasoDeTutorial[] = siSePuede(MERMA, 'merma', [
  {
    di: 'Lo que se rompe, se echa a perder o se pierde se apunta en Registrar merma, o con la tecla F4. Lo abro.',
    foco: MERMA,
    durante: [clicEn('lo abro', MERMA)],
  },
  PASO_ELEGIR_LO_QUE_SE_PERDIO,
  {
    di: 'Di cuánto se perdió. Si lo compras por caja, con estas pestañas cuentas piezas o cajas. Escribo dos piezas.',
    foco: [PESTANAS, CAMPO_GRANDE],
    durante: [alumbrarEn('estas pestañas', PESTANAS), escribirEn('escribo', CAMPO_GRANDE, '2')],
  },
  {
    si: TODO_LO_QUE_HAY,
    di: 'Si se perdió todo el último pedido, o todo lo que hay, lo marcas de un toque y no haces cuentas.',
    foco: TODO_LO_QUE_HAY,
  },
  {
    di: 'Dime por qué: caducó, se echó a perder, lo robaron, lo consumiste, lo regalaste… Elijo Se rompió.',
    foco: CHIPS,
    durante: [clicEn('elijo', chip('Se rompió'))],
  },
  {
    di: 'Si lo consumiste o lo regalaste, te pregunto quién paga. Si lo paga la tienda, es pérdida. Si lo pagas tú, entra al cajón y no se pierde nada.',
    foco: [chip('Consumo propio'), chip('Se regaló')],
  },
  {
    di: 'De este lado ves cuántas había, cuántas quito, cuántas quedan y cuánto dinero se pierde.',
    foco: enVentana('.mv-resumen'),
  },
  {
    si: botonDeVentana('Apartar para intercambio'),
    di: 'Si el proveedor te lo va a cambiar no es merma. Para eso está este botón, que abre su propia ventana.',
    foco: botonDeVentana('Apartar para intercambio'),
  },
  {
    di: 'La merma se resta de tu ganancia, para que sepas lo que de verdad te quedó. Con Registrar merma se guarda. Esta no la guardo.',
    foco: botonDeVentana('Registrar merma'),
  },
]);

/**
 * Here elegirPrimero gets no extra object, so its default applies: light up the search box and
 * click the first row at 'tomo'. The 46 is fixed while the stock depends on the product chosen.
 * With 50 on record it would be 4 short, with 40 it would be 6 over, and with 46 there is no
 * difference. That is why the sentence speaks of both missing and extra stock, and why the reason
 * chips are optional.
 */
export const GUION_CONTEO: readonly PasoDeTutorial[] = siSePuede(CONTEO, 'conteo', [
  {
    di: 'Si aquí dice veinte y en el estante hay dieciocho, se corrige en Pesar o contar. Lo abro.',
    foco: CONTEO,
    durante: [clicEn('lo abro', CONTEO)],
  },
  elegirPrimero('Elige qué vas a contar. Yo tomo el primero de la lista.', 'Lo tomo.', 'tomo'),
  {
    di: 'Arriba ves lo que debería haber. Tú escribes lo que contaste en el estante. Pongo cuarenta y seis.',
    foco: CAMPO_GRANDE,
    durante: [
      alumbrarEn('arriba', enVentana('.mv-ficha', undefined, { opcional: true })),
      escribirEn('pongo', CAMPO_GRANDE, '46'),
    ],
  },
  {
    di: 'Te digo la diferencia y te pregunto por qué. Si falta, es pérdida, menos cuando fue un error al apuntar. Si sobra, entra al inventario.',
    foco: enVentana('.mv-resumen'),
    durante: [alumbrarEn('por qué', { ...CHIPS, opcional: true })],
  },
  {
    di: 'Cada conteo se queda apuntado, aunque cuadre. Así sabes cuándo fue la última vez que contaste.',
    foco: botonDeVentana('Guardar conteo'),
  },
]);

/**
 * Lit up but not clicked. Turning it on is for marking several products, and the script goes on to
 * pick a single one.
 */
const SELECCIONAR = enVentana('.bp-seleccionar');

/** Lo suelto tiene uno por medida. */
export const PRECIO_DEL_PRODUCTO = [campoEnVentana('Precio al público'), enVentana('.precios-medida')].map(
  (suyo) => ({
    ...suyo,
    opcional: true,
  }),
);

/**
 * The product is chosen first because the fields that follow belong to it. Typing 40 in the margin
 * comes before lighting up the price, so the new price can be seen as the sentence mentions it.
 * PRECIO_DEL_PRODUCTO brings two optional targets because a product shows one kind of price or the
 * other. No step names or clicks a save button, so the 40 stays in the form. The last step has
 * foco: null since it talks about something that cannot be changed here.
 */
export const GUION_EDITAR_PRODUCTOS: readonly PasoDeTutorial[] = siSePuede(EDITAR, 'editar', [
  {
    di: 'Para cambiar el precio, el nombre o el proveedor de algo que ya vendes está Editar productos. Lo abro.',
    foco: EDITAR,
    durante: [clicEn('lo abro', EDITAR)],
  },
  elegirPrimero(
    'Elige el producto. Si vas a cambiar varios, prende Seleccionar y los marcas. Tomo el primero.',
    'Con Seleccionar cambias varios. Ahora lo tomo.',
    'tomo',
    {
      foco: [BUSCADOR, SELECCIONAR],
      durante: [alumbrarEn('seleccionar', SELECCIONAR), clicEn('tomo', PRIMER_PRODUCTO_DE_LA_VENTANA)],
    },
  ),
  {
    di: 'De este lado están su nombre, su código, su categoría y su proveedor.',
    foco: ['Nombre del producto', 'Código de barras', 'Categoría', 'Proveedor'].map(campoEnVentana),
  },
  {
    di: 'El precio, el costo y el margen se mueven juntos. Si quieres ganarle el cuarenta por ciento, lo escribes, y yo calculo el precio.',
    foco: [...PRECIO_DEL_PRODUCTO, campoEnVentana('Costo'), campoEnVentana('Margen')],
    durante: [
      escribirEn('cuarenta', enVentana('[aria-label="Margen de ganancia"]'), '40'),
      alumbrarEn('yo calculo', PRECIO_DEL_PRODUCTO),
    ],
  },
  {
    di: 'Abajo está el precio ya redondeado a monedas, y lo que de verdad te queda. A la derecha, lo que va a cambiar.',
    foco: enVentana('.mv-nota', 'Lo vendes en'),
    durante: [alumbrarEn('a la derecha', enVentana('.mv-resumen'))],
  },
  {
    di: 'Si al que lleva muchos se lo das más barato, ponle precio de mayoreo. En la caja se aplica solo.',
    foco: chip('Precio de mayoreo'),
  },
  {
    di: 'De este lado dices cuándo te aviso que se acaba y cómo lo compras. Si lo vendes de otras formas, como media tapa de huevo, las agregas aquí.',
    foco: campoEnVentana('Avísame cuando queden'),
    durante: [
      alumbrarEn('cómo lo compras', campoEnVentana('Lo compras en')),
      alumbrarEn('otras formas', botonDeVentana('Agregar forma')),
    ],
  },
  {
    di: 'Acceso rápido lo deja fijo arriba en la caja, a un toque. Sirve para lo que no trae código, como el pan.',
    foco: chip('Acceso rápido'),
  },
  {
    di: 'Lo único que aquí no se cambia es cuánto hay. Eso va en Pesar o contar, para que ningún faltante se esconda.',
    foco: null,
  },
]);

/**
 * Importing and exporting share one step and one sentence. This entry is the step's condition, and
 * each of the two lights up when it is named.
 */
const IMPORTAR = herramienta('Importar de Excel');
const EXPORTAR = herramienta('Exportar a Excel');

/** Quien puede dar de baja también hace intercambios con los proveedores. */
export const PUEDE_DAR_DE_BAJA = 'puede-dar-de-baja';

/** Cada quien ve solo las herramientas que puede usar. */
export const GUION_HERRAMIENTAS: readonly PasoDeTutorial[] = siSePuede(HERRAMIENTAS, 'herramientas', [
  {
    di: 'Lo que se usa menos está guardado en Ver herramientas. Lo abro.',
    foco: HERRAMIENTAS,
    durante: [clicEn('lo abro', HERRAMIENTAS)],
  },
  {
    si: herramienta('Dar de baja'),
    marca: PUEDE_DAR_DE_BAJA,
    di: 'Con Dar de baja dejas de vender algo sin borrar nada. Lo que sobra lo guardas, lo tiras o lo devuelves al proveedor.',
    foco: herramienta('Dar de baja'),
  },
  {
    si: herramienta('Categorías'),
    di: 'En Categorías les cambias el nombre a las tuyas, y sus productos se van con ellas.',
    foco: herramienta('Categorías'),
  },
  {
    si: herramienta('Historial de cambios'),
    di: 'En Historial de cambios ves qué se cambió, quién y cuándo. Lo que no movió dinero lo puedes regresar.',
    foco: herramienta('Historial de cambios'),
  },
  {
    si: IMPORTAR,
    di: 'Si ya tienes tu lista en Excel, con Importar de Excel entra completa. Con Exportar a Excel sacas tu inventario en un archivo, por ejemplo para el contador.',
    foco: [IMPORTAR, EXPORTAR],
    durante: [alumbrarEn('importar', IMPORTAR), alumbrarEn('exportar', EXPORTAR)],
  },
]);

const PROMOCIONES = '[data-guia=tab-promociones]';
/**
 * The way back from promotions. It is used in the deshaz of the script below and in the last
 * closing step.
 */
const PRODUCTOS = '[data-guia=tab-productos]';

/**
 * The tab is clicked before Nueva promoción because that button belongs to the promotions header.
 * The name 'promocion' is the one PASOS_CERRAR_EJEMPLO clears, so the two must match. The script
 * ends with a product chosen and the window still open, which lets a caller add steps before
 * closing.
 */
export const GUION_NUEVA_PROMOCION: readonly PasoDeTutorial[] = siSePuede(PROMOCIONES, 'promocion', [
  {
    deshaz: [{ clic: PRODUCTOS }],
    di: 'En la pestaña Promociones, toco Nueva promoción.',
    foco: PROMOCIONES,
    durante: [
      clicEn('la pestaña', PROMOCIONES),
      clicEn('toco', buscado('.inv-promos-cab button', 'Nueva promoción')),
    ],
  },
  elegirPrimero('Primero, qué compra el cliente. Tomo el primero de la lista.', 'Lo tomo.', 'tomo'),
]);

/**
 * Goes after GUION_NUEVA_PROMOCION. The first two steps need '.scrim', that is, a window still
 * open. In the second, si is written after the spread so that it wins over whatever condition
 * pasoCerrarSinGuardar brings; it is there for a window that remains after the first close. The
 * tab comes last, once nothing covers it, and that step also clears the 'promocion' mark.
 */
export const PASOS_CERRAR_EJEMPLO: readonly PasoDeTutorial[] = [
  {
    si: '.scrim',
    di: 'Esta es de ejemplo: la cierro sin guardarla.',
    foco: BOTON_CERRAR_VENTANA,
    durante: [cerrarEn('cierro')],
  },
  { ...pasoCerrarSinGuardar(), si: '.scrim' },
  {
    limpia: 'promocion',
    di: 'Regreso a los productos.',
    foco: PRODUCTOS,
    durante: [clicEn('regreso', PRODUCTOS)],
  },
];

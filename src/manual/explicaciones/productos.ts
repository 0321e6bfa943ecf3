/*
 * Builds the manual's topic on products as a list of explanations, made of steps that say a text,
 * point at something on the screen and in some cases click or type. The selectors at the top name
 * the places those steps use, and the list at the end joins them with steps borrowed from the
 * shared tutorials. Several borrowed scripts are cut with slice, so the explanations depend on the
 * order of steps in those scripts. A step that changes the screen and the one that restores it can
 * be joined by a mark.
 */
import {
  elegirPrimero,
  GUION_EDITAR_PRODUCTOS,
  GUION_HERRAMIENTAS,
  GUION_PRODUCTO_NUEVO,
  herramienta,
  PRECIO_DEL_PRODUCTO,
} from '../../tutoriales/comunes/herramientas.ts';
import {
  PASOS_BUSCAR_PRODUCTO,
  PASOS_FICHA_DE_PRODUCTO,
  PASOS_POCO_MARGEN,
  TABLA_DE_INVENTARIO,
  VER_DETALLES,
} from '../../tutoriales/comunes/inventario.ts';
import {
  columnaDeInventario as columna,
  PRIMERA_FILA_DE_INVENTARIO as FILA,
  PASOS_DAR_DE_BAJA,
  pasoSeleccionarVarios,
  pasosAbrirHerramienta,
} from '../../tutoriales/comunes/secciones.ts';
import {
  alumbrarEn,
  buscado,
  campoEnVentana,
  clicEn,
  conEjemplo,
  datoDeResumen,
  enVentana,
  escribirEn,
  PASO_CERRAR_SI_HAY_VENTANA,
} from '../../tutoriales/pasos/armar.ts';
import type { PasoDeTutorial } from '../../tutoriales/pasos/tipos.ts';
import { enSuVentana } from './conPermiso.ts';
import { crearExplicacion, type TemaDelManual } from './crearExplicacion.ts';

/**
 * Only the typing goes to this input; the step lights the whole field through campoEnVentana. The
 * next text says that the name alone made the product loose and put it in Verduras, so a different
 * example word has to give that same result or the text becomes untrue.
 */
const NOMBRE = enVentana('input.input-lg');
/**
 * Found by its text because .ap-forma is also the class of the cards in the window for taking a
 * product out of sale. It is lit and not clicked: the text presents it as already chosen by the
 * name typed one step earlier.
 */
const SUELTO = enVentana('.ap-forma', 'Suelto');
/**
 * Condition and first focus of the step on kilos or litres, so that step depends on the loose form
 * being on screen after the name is typed.
 */
const KILOS = enVentana('.mv-chip', 'Kilogramos');
/**
 * The steps on unit, quantity and price each test their own field (KILOS, this one,
 * precioDe('kilo')) instead of one shared condition, so each text is tied to the very field it
 * talks about.
 */
const CUANTOS_KILOS = campoEnVentana('Cuántos kilos');
/**
 * The label is compared whole, so 'kilo' finds "Precio de kilo" and not "Precio de medio kilo".
 * The value goes into the selector as it is and must not contain a double quote. The price step
 * tests just the whole kilo before pointing at all three prices.
 */
const precioDe = (cuanto: string) => enVentana(`[aria-label="Precio de ${cuanto}"]`);

/** "Editar productos" con un producto ya elegido. */
const alEditar = (...pasos: readonly PasoDeTutorial[]) =>
  enSuVentana(GUION_EDITAR_PRODUCTOS.slice(0, 2), ...pasos);
/**
 * slice(3, 4) gives an array holding just the fourth step, which is why 'precio' spreads it.
 * alEditar already puts the first two steps of the same script in front, so the third (index 2) is
 * left out. Position is the only link: inserting a step earlier in GUION_EDITAR_PRODUCTOS would
 * bring in a different one with no type error, and a script of three steps would give an empty
 * array that adds nothing.
 */
const PASO_PRECIO_Y_MARGEN = GUION_EDITAR_PRODUCTOS.slice(3, 4);

/**
 * Without text or position it stands for the cards as a whole and serves as the condition of the
 * steps after PASO_ELEGIR_LA_BAJA, whose texts make sense only once a product is chosen and its
 * options are on screen.
 */
const DESTINO = enVentana('.ap-forma');
/**
 * Chooses by position, so the order of the cards matters: 'baja' speaks of keeping it, throwing it
 * away and returning it while lighting 0, 1 and 2. If the cards changed places, voice and light
 * would disagree, and the click on destino(0) would no longer mean keeping the stock. The
 * undefined fills the place of the text filter.
 */
const destino = (n: number) => enVentana('.ap-forma', undefined, { n });
/**
 * Focus while the text tells how much is left and what it is worth; the cues in durante then light
 * the three cards one by one.
 */
const LO_QUE_HAY = enVentana('.mv-col');
/**
 * With n: 1 it is the column after LO_QUE_HAY, counting from 0 as destino does. Both explanations
 * that light it click destino(0) first, because the question shown there follows from that choice.
 */
const LO_QUE_SIGUE = enVentana('.mv-col', undefined, { n: 1 });
/**
 * Shares its class with the cards of destino but is found by text, so it does not matter how many
 * cards come before it. It belongs to the question that follows destino(0), so its step in
 * 'vender-hasta-agotar' must stay behind that click.
 */
const UNA_PARTE = enVentana('.ap-forma', 'Una parte se sigue vendiendo');
const PASO_ELEGIR_LA_BAJA = elegirPrimero(
  'Elige lo que ya no vas a vender. Tomo el primero de la lista.',
  'Lo tomo.',
  'tomo',
);

/**
 * ^= compares only the start of the label, so the button is found whatever comes after
 * "Renombrar". Its step sets the mark 'renombrar' and the next one asks for it in cuando, which
 * ties the cancelling step to a rename that was really opened.
 */
const RENOMBRAR = enVentana('[aria-label^="Renombrar"]');
/**
 * Serves twice: in deshaz, as the way back from the step that opens the rename, and as the click
 * of the next step, which also clears the mark. Both ways out press Cancelar, so 'Refrescos fríos'
 * is typed but not saved. The .ca-edicion part leaves out any Cancelar button outside the rename
 * form.
 */
const CANCELAR_NOMBRE = enVentana('.ca-edicion button', 'Cancelar');
/**
 * Asks for a row that can be marked, because changes that moved money are listed but cannot be
 * reverted. A history with only such rows still passes the .hc-tanda test, yet offers nothing to
 * mark, so this step needs a condition of its own.
 */
const CAMBIO_LIBRE = enVentana('.hc-fila[aria-disabled="false"]');
/**
 * The row of CAMBIO_LIBRE after the click, found by its new state. A second click takes the mark
 * off, which is why it appears both in deshaz and in the last step. Revertir is only lit, so the
 * explanation does not revert any change.
 */
const CAMBIO_MARCADO = enVentana('.hc-fila[aria-checked="true"]');

/** También en una tienda sin productos. */
const BUSCAR_UNO = PASOS_BUSCAR_PRODUCTO.map((paso) =>
  paso.marca === undefined
    ? paso
    : conEjemplo(paso, 'productos', 'Escribo el principio de su nombre, y la lista lo encuentra.'),
);

const ORDENES = buscado('.inv-buscar .cat', undefined, { todos: true });
/**
 * Finds one button by its visible text. 'ordenar' clicks Nombre under the mark 'orden' and returns
 * to Existencia, which is also its deshaz; 'agotados' clicks Existencia with no mark, since it
 * ends in the same order the other one returns to.
 */
const orden = (texto: string) => buscado('.inv-buscar .cat', texto);
/**
 * As a condition it tells whether there are rows with a dot to talk about. In 'agotados' the step
 * goes through conEjemplo with a second text, and that text also contains "toco" and "su puntito",
 * the words its cues use.
 */
const PUNTOS = buscado('.stock-punto', undefined, { todos: true });
/**
 * Opens the stored products, so its click must come before PONER_EN_VENTA is looked for. It
 * returns as the condition of the fallback, where the tab is lit while the text says that nothing
 * is stored.
 */
const GUARDADO = enVentana('.mv-pestana', 'Aún en almacén');
/**
 * When this button is absent, the step turns to sino, which explains it in words. It is lit and
 * not clicked, so nothing goes back on sale.
 */
const PONER_EN_VENTA = enVentana('button', 'Poner en venta');

/**
 * The entries are built while the module loads, so the constants above must be declared first. The
 * first argument of each cue in durante repeats words of its di, so both change together.
 * 'detalles' and 'ficha-producto' open the same product sheet, the first with steps 0 and 1 of
 * PASOS_FICHA_DE_PRODUCTO and the second with step 1 alone, and both end by closing the window.
 * 'bajo-margen' adds sino to a copy of step 0, leaving the shared step untouched.
 */
export const TEMA_PRODUCTOS: TemaDelManual = {
  id: 'productos',
  titulo: 'Productos',
  desc: 'Dar de alta, cambiar precios y dar de baja',
  tutoriales: [
    crearExplicacion(
      'alta',
      'Dar de alta un producto',
      'inventario',
      'agregar producto nuevo alta registrar crear articulo agrego registro meter',
      enSuVentana(GUION_PRODUCTO_NUEVO),
    ),
    crearExplicacion(
      'alta-suelto',
      'Dar de alta algo que se vende por kilo',
      'inventario',
      'suelto granel kilo litro jitomate frijol agregar producto nuevo verdura fruta pesar',
      enSuVentana(
        GUION_PRODUCTO_NUEVO.slice(0, 1),
        {
          di: 'Escribo jitomate, por ejemplo, que es de lo que se pesa.',
          foco: campoEnVentana('Nombre del producto'),
          durante: [escribirEn('escribo', NOMBRE, 'Jitomate'), { en: 'se pesa', espera: 1500 }],
        },
        {
          di: 'Con el puro nombre supe que se vende suelto, y lo puse en Verduras.',
          foco: [SUELTO, campoEnVentana('Categoría')],
          durante: [alumbrarEn('suelto', SUELTO), alumbrarEn('lo puse', campoEnVentana('Categoría'))],
        },
        {
          si: KILOS,
          di: 'Dime si lo vendes por kilo o por litro, como el cloro.',
          foco: [KILOS, enVentana('.mv-chip', 'Litros')],
        },
        {
          si: CUANTOS_KILOS,
          di: 'Luego, cuántos kilos tienes y lo que te costaron: cada kilo, o todo junto.',
          foco: [CUANTOS_KILOS, campoEnVentana('Por kilo')],
        },
        {
          si: precioDe('kilo'),
          di: 'Y a cómo das el kilo, el medio y el cuarto. Si no vendes medios ni cuartos, ponles No aplica.',
          foco: [precioDe('kilo'), precioDe('medio kilo'), precioDe('cuarto de kilo')],
        },
      ),
    ),
    crearExplicacion(
      'precio',
      'Cambiar el precio de un producto',
      'inventario',
      'precio cambiar subir bajar costo cambio subo bajo corregir',
      alEditar(...PASO_PRECIO_Y_MARGEN, {
        di: 'O escribes aquí el precio nuevo, y ya. Cuando guardas, en la caja cambia al momento, y el de antes queda en el historial.',
        foco: PRECIO_DEL_PRODUCTO,
      }),
    ),
    crearExplicacion(
      'margen',
      'Ajustar el margen de ganancia',
      'inventario',
      'margen ganancia porcentaje utilidad ganar gano cuanto ganarle',
      alEditar(
        {
          di: 'Aquí escribes cuánto le quieres ganar, de cada cien pesos. Yo pongo el precio, lo redondeo a monedas y te digo lo que de verdad te queda.',
          foco: campoEnVentana('Margen'),
        },
        {
          di: 'Si a todo le quieres ganar parecido, dilo en Configuración, en Tu margen objetivo. Te aviso de lo que no llegue.',
          foco: campoEnVentana('Margen'),
        },
      ),
    ),
    crearExplicacion(
      'mayoreo',
      'Poner precio de mayoreo',
      'inventario',
      'mayoreo precio cantidad caja mayorista pongo barato muchos',
      alEditar({
        di: 'Prendes Precio de mayoreo, y dices desde cuántos vale y a cómo sale cada uno. Si el cliente lleva esa cantidad, la caja lo cobra así.',
        foco: enVentana('.mv-chip', 'Precio de mayoreo'),
      }),
    ),
    crearExplicacion(
      'formas-venta',
      'Vender en formas: media tapa, bolsita…',
      'inventario',
      'forma venta tapa huevo bolsita porcion media vendo paquete',
      alEditar({
        di: 'El huevo, por ejemplo, va suelto, por media tapa o por tapa. Con Agregar forma dices cuántos trae y su precio. En la caja sale un botón para cada una.',
        foco: enVentana('button', 'Agregar forma'),
      }),
    ),
    crearExplicacion(
      'minimo',
      'Que te avise cuando se esté acabando',
      'inventario',
      'minimo aviso acabando poca existencia stock bajo avisar acaba',
      alEditar({
        di: 'Pon aquí con cuántos quieres que te avise. Cuando queden esos, el producto sale en rojo y entra solo a tu lista de compra.',
        foco: campoEnVentana('Avísame cuando queden'),
      }),
    ),
    crearExplicacion(
      'editar-varios',
      'Editar varios productos a la vez',
      'inventario',
      'varios productos lote todos precio masivo cambiar muchos juntos subir precios',
      enSuVentana(
        GUION_EDITAR_PRODUCTOS.slice(0, 1),
        pasoSeleccionarVarios(
          'Selecciono los que voy a cambiar: el primero y el segundo. También puedes pasarlos por el lector.',
        ),
        {
          si: enVentana('.bp-pie'),
          di: 'Abajo dice cuántos llevas. Con ese botón sigues, y les cambias precio, costo, categoría o proveedor: uno por uno, o a todos juntos.',
          foco: enVentana('.bp-pie'),
        },
      ),
    ),
    crearExplicacion(
      'baja',
      'Dar de baja un producto',
      'inventario',
      'baja quitar dejar de vender eliminar borrar producto quito borro',
      enSuVentana(
        PASOS_DAR_DE_BAJA,
        PASO_ELEGIR_LA_BAJA,
        {
          si: DESTINO,
          di: 'Arriba ves cuánto queda y cuánto vale. Dime qué haces con eso: se queda guardado, lo tiras, o se lo devuelves al proveedor.',
          foco: LO_QUE_HAY,
          durante: [
            alumbrarEn('se queda', destino(0)),
            alumbrarEn('lo tiras', destino(1)),
            alumbrarEn('se lo devuelves', destino(2)),
          ],
        },
        {
          si: DESTINO,
          di: 'Elijo que se quede. Entonces te pregunto cuándo lo dejas de vender: ya, o cuando se acabe una parte.',
          foco: destino(0),
          durante: [clicEn('elijo', destino(0)), alumbrarEn('te pregunto', LO_QUE_SIGUE)],
        },
        {
          si: DESTINO,
          di: 'Nada se borra: lo que vendiste de él ahí sigue. Y antes de confirmar te digo qué va a pasar. Este no lo doy de baja.',
          foco: LO_QUE_SIGUE,
        },
      ),
    ),
    crearExplicacion(
      'categorias',
      'Cambiar el nombre de una categoría',
      'inventario',
      'categoria renombrar subcategoria pasillo cambio departamento',
      enSuVentana(
        pasosAbrirHerramienta('Categorías'),
        {
          si: RENOMBRAR,
          marca: 'renombrar',
          deshaz: [{ clic: CANCELAR_NOMBRE }],
          di: 'Aquí están tus categorías, con lo que llevan adentro. Toco Renombrar en una, y le escribo su nombre nuevo.',
          foco: enVentana('.ca-grupo'),
          durante: [
            clicEn('toco', RENOMBRAR),
            escribirEn('le escribo', enVentana('[aria-label="Nombre nuevo"]'), 'Refrescos fríos'),
          ],
        },
        {
          cuando: 'renombrar',
          limpia: 'renombrar',
          di: 'Al guardar, todos sus productos se van con ella. Este era un ejemplo: lo cancelo, y todo queda igual.',
          foco: enVentana('.ca-edicion'),
          durante: [clicEn('lo cancelo', CANCELAR_NOMBRE)],
        },
      ),
    ),
    crearExplicacion(
      'historial',
      'Ver y revertir cambios de inventario',
      'inventario',
      'historial deshacer revertir cambios quien cambio regresar precio anterior equivoque',
      enSuVentana(
        pasosAbrirHerramienta('Historial de cambios'),
        {
          si: enVentana('.hc-tanda'),
          di: 'Aquí queda cada cambio, con el día y quién lo hizo. En cada renglón ves cómo estaba antes y cómo quedó.',
          foco: enVentana('.hc-tanda'),
          durante: [alumbrarEn('en cada renglón', { ...enVentana('.hc-fila'), opcional: true })],
          sino: {
            di: 'Aquí va a quedar cada cosa que cambies, con el día y quién lo hizo. Todavía no hay nada.',
            foco: enVentana('.modal-h'),
          },
        },
        {
          si: CAMBIO_LIBRE,
          marca: 'marcado',
          deshaz: [{ clic: CAMBIO_MARCADO }],
          di: 'Para regresar uno a como estaba, lo marco. Luego se toca Revertir.',
          foco: CAMBIO_LIBRE,
          durante: [
            clicEn('lo marco', CAMBIO_LIBRE),
            alumbrarEn('revertir', enVentana('button', 'Revertir')),
          ],
        },
        {
          cuando: 'marcado',
          limpia: 'marcado',
          di: 'Lo que ya movió dinero, como una venta, se ve pero no se regresa. Este lo dejo como está: le quito la marca.',
          foco: CAMBIO_MARCADO,
          durante: [clicEn('le quito', CAMBIO_MARCADO)],
        },
      ),
    ),
    crearExplicacion(
      'importar',
      'Traer tus productos desde Excel',
      'inventario',
      'importar excel lista csv cargar productos subir archivo pasar',
      enSuVentana(
        pasosAbrirHerramienta('Importar de Excel'),
        {
          di: 'Si ya tienes tu lista en la computadora, no la escribas otra vez. Con Elegir archivo la abres, y yo reconozco el nombre, el precio y el código.',
          foco: enVentana('.imp-inicio'),
          durante: [alumbrarEn('con elegir', enVentana('button', 'Elegir archivo'))],
        },
        {
          di: 'Antes de guardar la revisas. Lo que ya tienes no se repite, y si a algo le falta el nombre o el precio, te digo por qué no entra.',
          foco: enVentana('.imp-inicio'),
        },
      ),
    ),
    crearExplicacion(
      'exportar',
      'Sacar tu inventario a Excel',
      'inventario',
      'exportar excel inventario archivo saco descargar contador guardar lista',
      enSuVentana(GUION_HERRAMIENTAS.slice(0, 1), {
        si: herramienta('Exportar a Excel'),
        di: 'Exportar a Excel guarda tu inventario en un archivo: cuánto hay de cada cosa, lo que costó y lo que vale.',
        foco: herramienta('Exportar a Excel'),
      }),
    ),
    crearExplicacion(
      'detalles',
      'Ver la historia de un producto',
      'inventario',
      'detalles ficha historia producto ventas compras cuanto vendi',
      [
        conEjemplo(
          {
            si: VER_DETALLES,
            di: 'Cada renglón tiene su botón Ver detalles, que abre la ficha del producto. Toco el primero.',
            foco: VER_DETALLES,
            durante: [clicEn('toco', VER_DETALLES)],
          },
          'productos',
          'Toco Ver detalles.',
        ),
        ...PASOS_FICHA_DE_PRODUCTO.slice(0, 2),
        PASO_CERRAR_SI_HAY_VENTANA,
      ],
    ),
    crearExplicacion(
      'ordenar',
      'Buscar y ordenar el inventario',
      'inventario',
      'ordenar tabla existencia buscar inventario ordeno acomodar lista',
      [
        ...BUSCAR_UNO,
        {
          marca: 'orden',
          deshaz: [{ clic: orden('Existencia') }],
          di: 'Los acomodas por lo último que vendiste, cuánto hay, cuánto invertiste, cuánto dejan o su nombre. Toco Nombre, y van por orden alfabético.',
          foco: ORDENES,
          durante: [clicEn('toco', orden('Nombre')), alumbrarEn('y van', TABLA_DE_INVENTARIO)],
        },
        {
          cuando: 'orden',
          limpia: 'orden',
          di: 'Regreso a Existencia, que pone primero lo que se está acabando.',
          foco: orden('Existencia'),
          durante: [clicEn('regreso', orden('Existencia'))],
        },
      ],
    ),
    crearExplicacion(
      'codigo',
      'Ponerle código de barras a un producto',
      'inventario',
      'codigo barras lector escanear escaneo pongo agregar etiqueta',
      alEditar({
        di: 'Pon aquí el cursor y pasa el producto por el lector: el código se llena solo. Desde entonces así lo cobras.',
        foco: campoEnVentana('Código'),
      }),
    ),
    crearExplicacion(
      'proveedor-producto',
      'Decir a qué proveedor le compras un producto',
      'inventario',
      'proveedor asignar quien surte compro cambiar distribuidor',
      alEditar({
        di: 'Aquí dices quién te lo trae. Cuando se esté acabando, sale en la lista de compra junto con lo demás de ese proveedor.',
        foco: campoEnVentana('Proveedor'),
      }),
    ),
    crearExplicacion(
      'categoria-producto',
      'Cambiar de categoría un producto',
      'inventario',
      'categoria pasillo mover cambio departamento clasificar',
      alEditar({
        di: 'Aquí eliges otra categoría, o haces una nueva. Antes de guardar te digo lo que va a cambiar.',
        foco: campoEnVentana('Categoría'),
      }),
    ),
    crearExplicacion(
      'costo',
      'Cambiar el costo de un producto',
      'inventario',
      'costo cuesta costó compra cambio corregir subio proveedor',
      alEditar({
        di: 'Aquí va lo que te cuesta cada uno; con eso saco lo que le ganas. Si lo apuntas cuando llega, en Reabastecer, este número cambia solo.',
        foco: campoEnVentana('Costo'),
      }),
    ),
    crearExplicacion(
      'acceso-rapido',
      'Dejar un producto fijo en la caja',
      'inventario',
      'acceso rapido fijar fijo boton pan tortilla sin codigo punto de venta dejo',
      alEditar({
        di: 'Lo que no trae código, como el pan, es lento de buscar. Con Acceso rápido se queda fijo arriba en la caja, y lo agregas de un toque.',
        foco: enVentana('.mv-chip', 'Acceso rápido'),
      }),
    ),
    crearExplicacion(
      'bajo-margen',
      'Ver los productos que dejan poca ganancia',
      'inventario',
      'margen bajo ganancia gano poco pierdo dejan menos veo cuales',
      PASOS_POCO_MARGEN.map((paso, i) =>
        i > 0
          ? paso
          : {
              ...paso,
              sino: {
                di: 'Cuando algo te deje menos de lo que quieres ganar, aquí arriba de la lista sale un aviso. Con su botón ves cuáles son.',
                foco: '.inv-buscar',
              },
            },
      ),
    ),
    crearExplicacion(
      'agotados',
      'Ver lo que se está acabando',
      'inventario',
      'agotado acabo acaba falta poco stock bajo queda quedan veo terminando por acabarse',
      [
        {
          di: 'Este número te dice cuántos productos ya casi se acaban. Abajo, cuántos ya se acabaron.',
          foco: datoDeResumen('Con stock bajo'),
        },
        conEjemplo(
          {
            si: PUNTOS,
            di: 'Para ver cuáles son, toco Existencia: lo que se acaba queda hasta arriba, con su puntito rojo o ámbar.',
            foco: orden('Existencia'),
            durante: [clicEn('toco', orden('Existencia')), alumbrarEn('su puntito', PUNTOS)],
          },
          'productos',
          'Toco Existencia, y su puntito dice si queda poco.',
        ),
      ],
    ),
    crearExplicacion(
      'buscar-inventario',
      'Buscar un producto en el inventario',
      'inventario',
      'buscar encontrar busco encuentro nombre codigo lector donde esta',
      BUSCAR_UNO,
    ),
    crearExplicacion(
      'columnas',
      'Leer la tabla del inventario',
      'inventario',
      'columnas lista que significa existencia costo margen mayoreo colores puntito leo entender',
      [
        conEjemplo({ si: FILA, di: 'Cada renglón es un producto.', foco: FILA }, 'productos'),
        {
          si: FILA,
          di: 'Primero va su nombre; luego, cuánto queda, lo que te cuesta, a como lo vendes, su precio de mayoreo y lo que le ganas.',
          foco: columna('Producto'),
          durante: [
            alumbrarEn('cuánto queda', columna('Existencia')),
            alumbrarEn('lo que te cuesta', columna('Costo')),
            alumbrarEn('a como', columna('Precio al público')),
            alumbrarEn('su precio', columna('Mayoreo')),
            alumbrarEn('lo que le ganas', columna('Margen')),
          ],
        },
        {
          si: PUNTOS,
          di: 'El puntito rojo es que ya casi no hay; el ámbar, que se está acabando; el verde, que alcanza. El margen en ámbar es que le ganas poco.',
          foco: PUNTOS,
          durante: [alumbrarEn('el margen', columna('Margen'))],
        },
      ],
    ),
    crearExplicacion(
      'aun-almacen',
      'Volver a vender algo dado de baja',
      'inventario',
      'baja regresar vender otra vez reactivar recuperar almacen bodega guardado vuelvo',
      enSuVentana(
        PASOS_DAR_DE_BAJA,
        {
          si: GUARDADO,
          di: 'Lo que diste de baja y se quedó en la bodega no se pierde. Lo busco en Aún en almacén.',
          foco: GUARDADO,
          durante: [clicEn('lo busco', GUARDADO)],
        },
        {
          si: PONER_EN_VENTA,
          di: 'Con Poner en venta se abre como producto nuevo, con todo lo que ya tenía. Lo guardas, y se vende otra vez.',
          foco: PONER_EN_VENTA,
          sino: {
            si: GUARDADO,
            di: 'Ahorita no hay nada guardado. Cuando haya, cada cosa tiene aquí su botón Poner en venta, y regresa con todo lo que tenía.',
            foco: GUARDADO,
          },
        },
      ),
    ),
    crearExplicacion(
      'vender-hasta-agotar',
      'Dejar de venderlo cuando se acabe',
      'inventario',
      'agotar terminar ultimo baja ya no vender hasta acabar dejo remate',
      enSuVentana(
        PASOS_DAR_DE_BAJA,
        PASO_ELEGIR_LA_BAJA,
        {
          si: DESTINO,
          di: 'Elijo que se queda en el inventario, porque no lo voy a tirar.',
          foco: destino(0),
          durante: [clicEn('elijo', destino(0))],
        },
        {
          si: UNA_PARTE,
          di: 'Ahora elijo que una parte se sigue vendiendo. Pones cuánto guardas, y lo demás se vende hasta que se acabe. Ese día te aviso.',
          foco: UNA_PARTE,
          durante: [clicEn('elijo', UNA_PARTE), alumbrarEn('pones', LO_QUE_SIGUE)],
        },
      ),
    ),
    crearExplicacion(
      'ficha-producto',
      'Cuánto vendes y cuánto te dura un producto',
      'inventario',
      'dura alcanza dias ritmo cuanto se vende vendo diario detalles ficha',
      [
        conEjemplo(
          {
            si: VER_DETALLES,
            di: 'Eso está en Ver detalles, en el renglón del producto. Lo abro.',
            foco: VER_DETALLES,
            durante: [clicEn('lo abro', VER_DETALLES)],
          },
          'productos',
          'En Ver detalles está eso. Lo abro.',
        ),
        ...PASOS_FICHA_DE_PRODUCTO.slice(1, 2),
        PASO_CERRAR_SI_HAY_VENTANA,
      ],
    ),
  ],
};

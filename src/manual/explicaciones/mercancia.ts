/*
 * Describes, as plain data, the Manual's topic on stock that arrives, gets lost or is counted.
 * Explanations that happen in a window reuse the shared restock, waste and count scripts through
 * enSuVentana: whole, or cut after the step that leaves the wanted window ready, with their own
 * steps added. The others list their steps directly. A step joins the text it tells (di), the
 * element it points at (foco) and actions tied to words of that text (durante), so rewording di
 * means keeping or updating the quoted words. Conditions (si) and marks (marca, cuando, limpia)
 * decide which steps apply to what is on screen.
 */
import { GUION_CONTEO, GUION_MERMA, GUION_REABASTECER } from '../../tutoriales/comunes/herramientas.ts';
import { PASO_PESTANA_PROVEEDORES, pasoSeleccionarVarios } from '../../tutoriales/comunes/secciones.ts';
import {
  alumbrarEn,
  buscado,
  campoEnVentana,
  clicEn,
  entradaDeCampo,
  enVentana,
  escribirEn,
} from '../../tutoriales/pasos/armar.ts';
import type { AccionDeTutorial, PasoDeTutorial } from '../../tutoriales/pasos/tipos.ts';
import { enSuVentana, SIN_PERMISO } from './conPermiso.ts';
import { crearExplicacion, type TemaDelManual } from './crearExplicacion.ts';

/** Cada ventana con un producto ya elegido. */
const alReabastecer = (...pasos: readonly PasoDeTutorial[]) =>
  enSuVentana(GUION_REABASTECER.slice(0, 2), ...pasos);
/**
 * Takes the first two steps of the waste script as the opening and puts the caller's steps after
 * them. The cut counts positions, so inserting or reordering steps at the start of GUION_MERMA
 * changes where these explanations begin. slice copies, which leaves the shared script intact for
 * the explanation that plays it whole. merma-varios cuts after one step instead, because it
 * selects several products rather than one.
 */
const enLaMerma = (...pasos: readonly PasoDeTutorial[]) => enSuVentana(GUION_MERMA.slice(0, 2), ...pasos);
/**
 * Same cut for the count script. merma-mal does not go through here: it needs its own wording for
 * the step that opens the window, so it writes that one itself and borrows only the second step
 * with slice(1, 2).
 */
const alContar = (...pasos: readonly PasoDeTutorial[]) => enSuVentana(GUION_CONTEO.slice(0, 2), ...pasos);

/**
 * Serves both as condition and as target in the apartar explanation, so what is checked and what
 * is pointed at cannot drift apart. When the button is not found, SIN_PERMISO is told in its
 * place.
 */
const APARTAR = enVentana('button', 'Apartar para intercambio');
/**
 * Found by class alone, with no text to tell it from another input of that size. The example
 * amounts go here: 1 when correcting a waste entry and 60 when showing a surplus, which has to be
 * more than the stock on record for its text to make sense.
 */
const CANTIDAD = enVentana('input.input-lg');
const MOTIVOS = enVentana('.mv-chip', undefined, { todos: true });
/**
 * One chip of the same class as MOTIVOS, told apart by its label, so the text must follow the one
 * on the button. The step checks for it, points at it and then clicks it.
 */
const ERROR_DE_CAPTURA = enVentana('.mv-chip', 'Error de captura');
/**
 * Used right after several products have been selected, for restocking and for waste. The step is
 * tied to it through si and has no actions, so the explanation points at the button and tells what
 * comes next without moving on.
 */
const SELECCIONADOS = enVentana('.bp-pie');
/**
 * A plain selector, since this button is what opens the count window and has to be found before
 * there is one. merma-mal clicks it as its first step.
 */
const CONTEO = '[data-guia=inv-conteo]';

/**
 * Both pointed at and clicked in the first step of historial-mermas. That step has to stay first:
 * the filter used by the following ones belongs to this tab.
 */
const MOVIMIENTOS = '[data-guia=tab-movimientos]';
/**
 * The closed filter, used as target when the list is about to open. ABRIR_FILTRO repeats this
 * selector inside its own, so a change of the data-guia value has to be made in both.
 */
const FILTRO = '[data-guia=fc-filtro]';
/**
 * Optional because the list exists only while the filter is open. It is lit just after the opening
 * click and is the target of the next step, whether or not there is any waste to choose.
 */
const OPCIONES = buscado('.sel-lista', undefined, { opcional: true });
/**
 * Finds an option by its text. Besides being clicked, it works as a question: if opcion('Merma')
 * is found, that step chooses it and explains the table; if not, the sino branch says there is no
 * waste yet and closes the list with Escape.
 */
const opcion = (texto: string) => buscado('.sel-op', texto);
const ABRIR_FILTRO = {
  clic: '[data-guia=fc-filtro] .sel-btn',
  hasta: opcion('Todos'),
  max: 2,
} satisfies AccionDeTutorial;

/**
 * Condition and target of the last step of intercambio. There is no sino, so nothing else is told
 * when the button is not there.
 */
const INTERCAMBIO = buscado('.res-boton', 'Intercambio');

export const TEMA_MERCANCIA: TemaDelManual = {
  id: 'mercancia',
  titulo: 'Mercancía y mermas',
  desc: 'Lo que llega, lo que se pierde y lo que se cuenta',
  tutoriales: [
    crearExplicacion(
      'reabastecer',
      'Registrar mercancía que llegó',
      'inventario',
      'reabastecer llego mercancia surtir pedido compra registro entrada apunto meter',
      enSuVentana(GUION_REABASTECER),
    ),
    crearExplicacion(
      'pago-reabasto',
      'Decir con qué dinero pagaste un pedido',
      'inventario',
      'pagar pedido credito proveedor prestamo caja pago pague efectivo',
      alReabastecer(
        {
          di: 'Aquí dices de dónde salió: de lo que ganó la tienda, del cajón, de otro lado, prestado o a crédito. Si fueron varios, pones cuánto de cada uno.',
          foco: enVentana('.reab-casilla', undefined, { todos: true }),
        },
        {
          di: 'Si lo quedaste a deber, te pido la fecha en que vas a pagar, y ese día te lo recuerdo.',
          foco: enVentana('label.reab-casilla', 'Crédito de proveedor'),
        },
      ),
    ),
    crearExplicacion(
      'merma',
      'Registrar una merma',
      'inventario',
      'merma perdida roto caducado echo a perder robo registro apunto tirar caduco producto se',
      enSuVentana(GUION_MERMA),
    ),
    crearExplicacion(
      'consumo',
      'Lo que tomas de la tienda o regalas',
      'inventario',
      'consumo propio regalo tome yo pongo dinero agarro me comi algo familia',
      enLaMerma({
        di: 'Con estos dos te pregunto quién lo paga. Si lo paga la tienda, es pérdida. Si pones tú el dinero, entra al cajón y no se pierde nada.',
        foco: [enVentana('.mv-chip', 'Consumo propio'), enVentana('.mv-chip', 'Se regaló')],
      }),
    ),
    crearExplicacion(
      'historial-mermas',
      'Ver el historial de mermas',
      'flujo-caja',
      'historial mermas perdidas ver mermas veo cuanto perdi',
      [
        {
          di: 'Lo que se ha perdido está en la pestaña Movimientos, junto con lo demás que pasa en la tienda. Entro.',
          foco: MOVIMIENTOS,
          durante: [clicEn('entro', MOVIMIENTOS)],
        },
        {
          marca: 'filtro',
          deshaz: [ABRIR_FILTRO, { clic: opcion('Todos') }],
          di: 'Para no ver todo revuelto está este filtro. Lo abro.',
          foco: FILTRO,
          durante: [{ en: 'lo abro', ...ABRIR_FILTRO }, alumbrarEn('lo abro', OPCIONES)],
        },
        {
          cuando: 'filtro',
          si: opcion('Merma'),
          di: 'Cada uno dice cuántos hay. Elijo Merma, y queda solo eso: qué se perdió, cuánto, por qué y quién lo apuntó.',
          foco: OPCIONES,
          durante: [
            clicEn('elijo', opcion('Merma')),
            alumbrarEn('qué se perdió', buscado('.movs-tabla', undefined, { opcional: true })),
          ],
          sino: {
            cuando: 'filtro',
            di: 'Todavía no hay ninguna merma. Cuando haya, aquí sale para elegirla. Cierro la lista.',
            foco: OPCIONES,
            durante: [{ en: 'cierro', tecla: 'Escape' }],
          },
        },
        {
          cuando: 'filtro',
          limpia: 'filtro',
          di: 'Regreso a ver todos. Y si solo quieres saber cuánto dinero has perdido, está arriba, en Inventario.',
          foco: FILTRO,
          durante: [{ en: 'regreso', ...ABRIR_FILTRO }, clicEn('todos', opcion('Todos'))],
        },
      ],
    ),
    crearExplicacion(
      'merma-mal',
      'Corregir una merma mal hecha',
      'inventario',
      'merma mal error borrar corregir merma equivoque corrijo borro quitar',
      enSuVentana(
        [
          {
            si: CONTEO,
            marca: 'conteo',
            di: 'Lo que ya apuntaste no se borra. Si pusiste de más o de menos, cuentas lo que hay en el estante. Abro Pesar o contar.',
            foco: CONTEO,
            durante: [clicEn('abro', CONTEO)],
          },
          ...GUION_CONTEO.slice(1, 2),
        ],
        {
          si: CANTIDAD,
          di: 'Escribes lo que de verdad tienes. Pongo uno, de ejemplo.',
          foco: CANTIDAD,
          durante: [escribirEn('pongo', CANTIDAD, '1')],
        },
        {
          si: ERROR_DE_CAPTURA,
          di: 'Y de motivo, Error de captura. Lo elijo. Así la diferencia no cuenta como pérdida, porque no se perdió nada.',
          foco: ERROR_DE_CAPTURA,
          durante: [clicEn('lo elijo', ERROR_DE_CAPTURA)],
        },
      ),
    ),
    crearExplicacion(
      'contar',
      'Contar o pesar lo que hay',
      'inventario',
      'contar pesar conteo existencia real inventario fisico cuento peso hacer corregir cantidad',
      enSuVentana(GUION_CONTEO),
    ),
    crearExplicacion(
      'apartar',
      'Apartar algo para que el proveedor lo cambie',
      'inventario',
      'intercambio apartar cambiar proveedor danado aparto malo defectuoso caducado',
      enLaMerma({
        si: APARTAR,
        di: 'Aquí no elijas un motivo: toca Apartar para intercambio. Ya no se vende, y queda pendiente con su proveedor hasta que te lo cambie.',
        foco: APARTAR,
        sino: SIN_PERMISO,
      }),
    ),
    crearExplicacion(
      'intercambio',
      'Registrar el intercambio con el proveedor',
      'abastecimiento',
      'intercambio proveedor cambio reponer repuso cambiaron registro',
      [
        PASO_PESTANA_PROVEEDORES,
        {
          di: 'En Por atender está lo que apartaste, de todos tus proveedores. Cuando te lo cambian, ahí mismo apuntas qué te dieron: lo mismo, otra cosa o dinero.',
          foco: '.prov-atender',
          durante: [clicEn('por atender', '.prov-atender')],
        },
        {
          si: INTERCAMBIO,
          di: 'Si todavía no lo apartas, empieza por el botón Intercambio. Lo que el proveedor te quede a deber, ahí se queda apuntado.',
          foco: INTERCAMBIO,
        },
      ],
    ),
    crearExplicacion(
      'compara-costo',
      'Saber si el proveedor te subió el precio',
      'inventario',
      'subio caro mas caro barato costo comparar comparo aumento',
      alReabastecer(
        {
          di: 'Escribo que llegaron veinticuatro, y que todo costó trescientos cincuenta.',
          foco: campoEnVentana('llegaron'),
          durante: [
            escribirEn('escribo', entradaDeCampo('llegaron'), '24'),
            escribirEn('que todo', entradaDeCampo('Cuánto costó todo'), '350'),
          ],
        },
        {
          di: 'Con eso te digo en cuánto sale cada una, si te la dieron más cara o más barata que la otra vez, y cuánto pagas de más.',
          foco: enVentana('.reab-compara'),
        },
      ),
    ),
    crearExplicacion(
      'reabasto-varios',
      'Registrar un pedido de varios productos',
      'inventario',
      'varios pedido llego muchos juntos mercancia registro camion factura nota surtir',
      enSuVentana(
        GUION_REABASTECER.slice(0, 1),
        pasoSeleccionarVarios(
          'Selecciono lo que llegó: el primero y el segundo. También puedes pasarlos por el lector, uno tras otro.',
        ),
        {
          si: SELECCIONADOS,
          di: 'Con este botón sigues. Pones cuánto llegó y cuánto costó cada cosa, y un solo pago para todo. Entran juntos.',
          foco: SELECCIONADOS,
        },
      ),
    ),
    crearExplicacion(
      'merma-varios',
      'Registrar merma de varios productos',
      'inventario',
      'varios merma perdida muchos luz refrigerador echaron a perder registro juntos',
      enSuVentana(
        GUION_MERMA.slice(0, 1),
        pasoSeleccionarVarios(
          'Si se fue la luz y se echó a perder la leche, va todo junto. Selecciono el primero y el segundo.',
        ),
        {
          si: SELECCIONADOS,
          di: 'Con este botón sigues. Pones un motivo para todos, y luego cuánto se perdió de cada uno.',
          foco: SELECCIONADOS,
        },
      ),
    ),
    crearExplicacion(
      'conteo-varios',
      'Contar varios productos a la vez',
      'inventario',
      'inventario completo contar cuento todos muchos fisico hacer juntos',
      enSuVentana(GUION_CONTEO.slice(0, 1), {
        di: 'Si vas a contar media tienda, prende Seleccionar y marca los productos. Luego escribes lo que contaste de cada uno, renglón por renglón.',
        foco: enVentana('.bp-seleccionar'),
      }),
    ),
    crearExplicacion(
      'merma-motivos',
      'Qué motivo elegir en una merma',
      'inventario',
      'motivo razon por que merma caducado robo plaga luz elijo cual',
      enLaMerma({
        di: 'Elige lo que de verdad pasó: se rompió, caducó, se lo robaron, se fue la luz… Así, a fin de mes, sabes por qué se te va la mercancía.',
        foco: MOTIVOS,
      }),
    ),
    crearExplicacion(
      'merma-todo',
      'Perder todo un pedido de golpe',
      'inventario',
      'todo completo pedido perdi merma echo a perder caja entera ultimo',
      enLaMerma({
        di: 'Si se perdió todo, no lo cuentes. Con el primer botón pones el último pedido completo. Con el otro, todo lo que queda.',
        foco: enVentana('.mr-todo-fila', undefined, { todos: true }),
      }),
    ),
    crearExplicacion(
      'sobra-conteo',
      'Cuando al contar te sobra mercancía',
      'inventario',
      'sobra sobro de mas contar cuento conteo diferencia no cuadra',
      alContar({
        di: 'Escribo sesenta, que es más de lo que debería haber. Te pregunto por qué, y lo que sobra entra a tu inventario con lo que cuesta hoy.',
        foco: CANTIDAD,
        durante: [
          escribirEn('escribo', CANTIDAD, '60'),
          alumbrarEn('te pregunto', { ...MOTIVOS, opcional: true }),
        ],
      }),
    ),
  ],
};

/*
 * Builds the manual's lessons about selling and charging as lists of steps, acting on the real
 * point of sale and then putting it back. Many lessons need something in the ticket, so conMuestra
 * adds a sample product, ties the steps in between to the marca 'agregue' and takes the product
 * out at the end. cobrando goes one layer further: it opens the charge window inside conMuestra
 * and closes it without saving before the sample leaves. Steps check with si that their element is
 * there, and sino gives another text when a permission, a device or a product is missing.
 */
import {
  FORMAS_DE_PAGO,
  formaDePago,
  GUION_VENTANA_DE_COBRO,
  MONTO_RECIBIDO,
  PASO_COBRAR,
  PRIMER_BILLETE,
} from '../../tutoriales/comunes/cobro.ts';
import { anclaDeAjuste, pasosEnConfiguracion } from '../../tutoriales/comunes/secciones.ts';
import {
  BOTE_DEL_TICKET,
  BUSCADOR_DEL_PUNTO_DE_VENTA as BUSCADOR,
  CANTIDAD_EN_TICKET as CANTIDAD,
  COBRAR_TICKET as COBRAR,
  DEJAR_EN_TICKET,
  ESCRIBIR_CANTIDAD,
  LISTA_DEL_TICKET as LISTA,
  PASO_AGREGAR_PRIMERO,
  PASO_BORRAR_BUSQUEDA,
  PASO_CANTIDAD_ESCRITA,
  PASO_EXPLICAR_TICKET,
  PASO_QUITAR_MUESTRA,
  PASOS_MENU_DEL_TICKET,
  PASOS_TICKET_EN_ESPERA,
  pasoAgregarConFrase,
  pasoElegirProductoDeTipo,
  QUITAR_DEL_TICKET,
  TOTAL_DEL_TICKET,
  VENTA_VACIA,
} from '../../tutoriales/comunes/ticket.ts';
import {
  alumbrarEn,
  buscado,
  campoEnVentana,
  cerrarEn,
  clicEn,
  entradaDeCampo,
  enVentana,
  escribirEn,
  PASO_CERRAR_SI_HAY_VENTANA,
  pasoCerrarSinGuardar,
  trasMarca,
} from '../../tutoriales/pasos/armar.ts';
import type { AccionEnFrase, PasoDeTutorial } from '../../tutoriales/pasos/tipos.ts';
import { crearExplicacion, type TemaDelManual } from './crearExplicacion.ts';

/**
 * Does two jobs. As a si it tells whether there is a product in the list, and as { de: ... } it
 * supplies the text to type, so the search uses a name the shop really has. In the return lesson
 * that name comes from the list on the main screen and is typed into the search box of the window,
 * TICKETS_VIEJOS.
 */
const NOMBRE_DE_PRODUCTO = buscado('.plist .prow .prow-name', undefined, { fuera: true });
/**
 * Found by its accessible label, so changing that label, even just its accent, makes two lessons
 * lose their button. The search lesson only points at it. 'filtrar-categoria' clicks it twice,
 * once to choose a category and once to go back to all of them.
 */
const FILTRO = '.pos [aria-label="Categoría"]';
/**
 * The first option in the category menu, the one that shows everything. Each click on it here
 * comes right after a click on FILTRO, both in the last step and in the deshaz, because the menu
 * has to be opened before an option can be chosen. Keep those two clicks together and in that
 * order.
 */
const TODAS = buscado('.cu-op');
/**
 * Differs from TODAS only in n: 1, which moves it past the first option to a real category.
 * Without it, the step that says "elijo una" would choose the option that shows everything and the
 * list would not be seen to change.
 */
const UNA_CATEGORIA = buscado('.cu-op', undefined, { n: 1 });
/**
 * The same button starts and ends the choosing of fixed products, and its text tells which state
 * it is in. The first click uses the bare selector; the way out uses buscado(FIJOS, 'Listo'),
 * which asks for the text as well. That way the deshaz cannot press the button in its first state
 * and start the mode again.
 */
const FIJOS = '[data-guia=pos-fijos]';
/**
 * Its presence stands for the permission to take returns. Without it the sino explains who gives
 * that permission and points at '.pos-top-acciones', the place where the button would be. The
 * steps that follow look for things in the window this button opens, and each has its own
 * condition, so they drop out when it was not opened.
 */
const DEVOLUCION = '[data-guia=pos-devolucion]';
/**
 * Clicked with no si before it, unlike the return and drawer buttons, so the lesson counts on it
 * being there for whoever is at the till. The next step types into the Producto field of the
 * window it opens, and pasoCerrarSinGuardar ends the lesson so that "Papas enchiladas" is not left
 * written down.
 */
const FALTANTE = '[data-guia=pos-faltante]';
/**
 * Stands for a connected drawer: with it the step describes the button, without it the sino says
 * when it will appear. The button is pointed at and never clicked, since a click would open the
 * real drawer and, as the text says, leave a record of who did it. The settings steps come after
 * in both cases.
 */
const CAJON = '[data-guia=pos-cajon]';
/**
 * Follows the same pattern as CAJON: present with a ticket printer, replaced by a text about
 * connecting one when it is missing, with '.tk-cab' as the thing to point at. It is not clicked
 * either, so no paper comes out during the lesson. The steps about printing on each charge follow
 * whichever text was used.
 */
const IMPRIMIR = '[data-guia=pos-imprimir]';

/**
 * The class '.cifra' alone does not say which figure is meant, so the text "Cambio" picks it. Two
 * lessons light it up after an action that changes it: writing 200 as the money received, and
 * pressing EXACTO. The action has to come first in durante, or the figure would be shown before it
 * has its new value.
 */
const CAMBIO = enVentana('.cifra', 'Cambio');
/**
 * Pressed on the word "toco", and CAMBIO is lit up afterwards on "no hay cambio", so the person
 * sees the result of the press. The sale is not finished: cobrando closes the window without
 * saving once the step is over.
 */
const EXACTO = enVentana('.opt-exacto');
/**
 * Only pointed at, in both steps of its lesson, so the total in the window stays as it was. As the
 * text explains it, the amount goes up to the next peso: a bill of 47.30 would become 48, and the
 * extra 0.70 counts as profit.
 */
const REDONDEAR = enVentana('.redondeo-boton');
/**
 * Two targets for the same idea, choosing the customer: the search box and the grid of customers.
 * Both are opcional, so a step can show whichever of them is on screen. The list is used whole, as
 * a foco and as the target of alumbrarEn, and in the lessons that click Fiado it is lit up after
 * that click.
 */
const CLIENTES = [
  enVentana('[aria-label="Buscar cliente de la libreta"]', undefined, { opcional: true }),
  enVentana('.cli-grid', undefined, { opcional: true }),
];

/**
 * The group of sale forms, such as the half and the quarter kilo. Besides being the foco, it is
 * the si of the fallback texts: if the group is there but no form may be pressed, the lesson still
 * explains it. Only UNA_FORMA is clicked.
 */
const FORMAS = enVentana('.vender-formas');
/**
 * Skips disabled buttons, so the lesson does not press a form that cannot be sold. pasosDeUnaForma
 * asks for this and VENTA_VACIA together, because the sample is later removed with
 * QUITAR_DEL_TICKET and another sale in the ticket could lose a line of its own. If either is
 * missing, the sino only describes. That branch sets no marca, so the steps with cuando, which
 * talk about the sample and remove it, do not follow.
 */
const UNA_FORMA = enVentana('.vender-forma:not(:disabled)');
/**
 * Picked by its text because '.opt' is shared with other choices in the window, such as the "500
 * g" button. It is clicked before PESOS is written to, since the amount is typed after changing to
 * selling by money. The step uses it as its si too, so a window without this choice goes past the
 * explanation.
 */
const POR_DINERO = enVentana('.opt', 'Por dinero');
/**
 * Receives the amount in money, not the weight. With 20 written for something that costs 80 pesos
 * a kilo, the weight to serve is 20 / 80 = 0.25 kilos; the window works that out, not the lesson.
 * In 'deme-dinero' it is also the si of the second step, which makes sense only if the click on
 * POR_DINERO brought the field up.
 */
const PESOS = enVentana('.dinero-input input');
/**
 * Shared by two different windows. When selling by money it shows the weight, and in 'otro-precio'
 * it is what gets lit up when the text says "abajo ves cuánto le rebajas". Narrowing the selector
 * for one of them would break the other. It is opcional because it is extra help for the sentence,
 * not the step's foco.
 */
const PESO_VIVO = enVentana('.chip-ok', undefined, { opcional: true });
/**
 * The main button of the window, shown because it says how much will be charged. It is lit up or
 * used as foco but never clicked: these steps set no marca to take the product out again, so
 * pressing it would leave the product in the ticket. PASO_CERRAR_SI_HAY_VENTANA closes the window
 * at the end instead.
 */
const AGREGAR = enVentana('.btn-primary');

/**
 * The search box of the return window, and the sign that the window did open. The step first asks
 * for this box and for a product name to type. If the name is missing, the sino asks for the box
 * alone and just explains the search. If the box is missing as well, neither text applies.
 */
const TICKETS_VIEJOS = enVentana('.buscador-input');
/**
 * Many tickets can match, and the text says the first one is taken. It is clicked after the
 * product name has been typed into TICKETS_VIEJOS, so it comes from the filtered list. With no
 * ticket found, this step and the later ones that depend on it are passed over, and the last step
 * closes the window.
 */
const UN_TICKET = enVentana('.dv-ticket');
/**
 * Leaves out disabled lines, so the click lands on something that can still be returned. It needs
 * the ticket chosen in the step before, and it is what opens the form that DESTINOS looks for. If
 * every line of the ticket is disabled, the explanation of the form is passed over too.
 */
const LO_QUE_REGRESO = enVentana('.dv-renglon:not(:disabled)');
/**
 * Serves as the sign that the return form is open: three steps in a row have it as their si,
 * including the one that closes without recording anything. It is also lit up for "a dónde va",
 * the second of the three questions. The third, what the customer gets, is reached through
 * '.mv-col' with n: 2, so adding or moving a column in that form changes what gets pointed at.
 */
const DESTINOS = enVentana('.bj-destinos');

/** Un producto de muestra entra al ticket, se enseña algo con él, y sale. */
const conMuestra = (
  pasos: readonly PasoDeTutorial[],
  agregar: PasoDeTutorial = PASO_AGREGAR_PRIMERO,
): readonly PasoDeTutorial[] => [
  agregar,
  ...pasos.map((paso) => trasMarca('agregue', paso)),
  PASO_QUITAR_MUESTRA,
];

/** `di` dice "escribo". Sin productos busca uno de ejemplo. */
const pasoEscribirPrincipio = (di: string, durante: AccionEnFrase): PasoDeTutorial => {
  // The part both branches share. It is spread into the sino as well because that is a step with
  // its own fields: without the marca there, the example search would not count as 'busqueda' and
  // pasoBorrarLoEscrito, which waits for that marca, would leave the text in the box. The deshaz
  // clears the box if the lesson is left halfway.
  const buscando = {
    marca: 'busqueda',
    deshaz: [{ escribe: BUSCADOR, valor: '' }],
    foco: BUSCADOR,
  };
  // With products in the list, the caller's sentence is used and the text to type comes from the
  // first product's name; the caller's own action goes second, so it acts on the results. Without
  // products, simula puts in an example one before the sentence, and a fixed text and actions
  // replace the caller's. There 'ejem' has to stay the beginning of the example's name. A caller
  // must therefore write "escribo" in di, plus the words its own action is tied to, such as
  // "aparece" or "las flechas".
  return {
    ...buscando,
    si: NOMBRE_DE_PRODUCTO,
    di,
    durante: [escribirEn('escribo', BUSCADOR, { de: NOMBRE_DE_PRODUCTO }), durante],
    sino: {
      ...buscando,
      haz: [{ simula: 'productos' }],
      di: 'Aún no tienes productos. Pongo uno de ejemplo, que no se guarda. Escribo el principio de su nombre, y aparece.',
      durante: [
        escribirEn('escribo', BUSCADOR, 'ejem'),
        alumbrarEn('aparece', buscado('.prow', undefined, { todos: true })),
      ],
    },
  };
};

/**
 * Goes with pasoEscribirPrincipio: it runs only under the marca 'busqueda' and clears it, so the
 * name must be the same in both. The action is tied to the word "borro", which means the sentence
 * passed in has to contain it, as "Lo borro para seguir." does. It has to come before the steps
 * that talk about an empty search: in 'teclado-caja' the next one explains the keys that work only
 * then.
 */
const pasoBorrarLoEscrito = (di: string): PasoDeTutorial => ({
  cuando: 'busqueda',
  limpia: 'busqueda',
  di,
  foco: BUSCADOR,
  durante: [{ en: 'borro', escribe: BUSCADOR, valor: '' }],
});

/** Lo mismo, con la ventana de cobro abierta. */
const cobrando = (pasos: readonly PasoDeTutorial[]): readonly PasoDeTutorial[] =>
  conMuestra([PASO_COBRAR, ...pasos, pasoCerrarSinGuardar()]);

/** Una forma de venta entra al ticket con su precio; al final se quita. Solo si no hay otra venta. */
const pasosDeUnaForma = (
  marca: string,
  elegir: PasoDeTutorial,
  yaEnElTicket: string,
): readonly PasoDeTutorial[] => [
  { si: [UNA_FORMA, VENTA_VACIA], marca, deshaz: [{ clic: QUITAR_DEL_TICKET }], ...elegir },
  { cuando: marca, di: yaEnElTicket, foco: LISTA },
  PASO_CERRAR_SI_HAY_VENTANA,
  {
    cuando: marca,
    limpia: marca,
    di: 'Era de muestra: lo quito del ticket.',
    foco: QUITAR_DEL_TICKET,
    durante: [clicEn('lo quito', QUITAR_DEL_TICKET)],
  },
  PASO_BORRAR_BUSQUEDA,
];

/**
 * Shared by the drawer and the printer lessons, which light it up on the word "conectar" once
 * pasosEnConfiguracion has moved to the settings. It is looked up by the name of the setting, and
 * both sentences say that same name aloud, so a new name has to be changed here and in the two
 * texts.
 */
const CONECTAR = anclaDeAjuste('Conectar mis aparatos');

/**
 * Helpers that return several steps are spread into a lesson's list or passed as the whole list.
 * Count what a wrapper adds: 'exacto' gives cobrando one step and gets five, namely add, open the
 * charge, the step, close, remove. 'quitar-producto' does not use conMuestra, because its own
 * click takes the sample out; that step clears 'agregue' itself, and a second removal would find
 * nothing of its own to remove. In 'no-alcanza' the order is click, write 9000, Enter, then light
 * up the quantity, since the amount is corrected only after Enter.
 */
export const TEMA_VENTAS: TemaDelManual = {
  id: 'ventas',
  titulo: 'Ventas y cobro',
  desc: 'El punto de venta, el ticket y el cobro',
  tutoriales: [
    crearExplicacion(
      'cobrar',
      'Cobrar una venta',
      'pos',
      'vender cobrar ticket cliente pagar vendo cobro hago hacer',
      [
        {
          di: 'Buscas el producto por su nombre, o lo pasas por el lector, y entra al ticket de la derecha.',
          foco: BUSCADOR,
        },
        PASO_AGREGAR_PRIMERO,
        ...GUION_VENTANA_DE_COBRO,
        trasMarca('agregue', pasoCerrarSinGuardar()),
        PASO_QUITAR_MUESTRA,
        {
          di: 'Para cobrar, la caja tiene que estar abierta. Si está cerrada, aquí mismo la abres.',
          foco: COBRAR,
        },
      ],
    ),
    crearExplicacion(
      'buscar-producto',
      'Buscar un producto en la caja',
      'pos',
      'buscar producto nombre codigo lector escanear busco encontrar encuentro',
      [
        pasoEscribirPrincipio(
          'No hace falta el nombre completo, ni escribirlo perfecto. Escribo el principio de uno de los tuyos, y aparece.',
          alumbrarEn('aparece', buscado('.prow', undefined, { todos: true })),
        ),
        pasoBorrarLoEscrito('Lo borro para seguir.'),
        {
          di: 'Con el lector ni tocas el ratón: pasas el código, y el producto entra solo al ticket.',
          foco: BUSCADOR,
        },
        { si: FILTRO, di: 'Y con este botón ves una sola categoría.', foco: FILTRO },
      ],
    ),
    crearExplicacion(
      'cantidad',
      'Cambiar la cantidad en el ticket',
      'pos',
      'cantidad mas menos piezas varias cambio subir bajar',
      conMuestra([
        PASO_EXPLICAR_TICKET,
        {
          di: 'Con las teclas más y menos cambias el último renglón. Si no hay tantos, no te dejo vender de más.',
          foco: CANTIDAD,
        },
      ]),
    ),
    crearExplicacion(
      'granel',
      'Vender por kilo o por dinero',
      'pos',
      'granel kilo peso bascula deme 20 pesos medio cuarto vendo pesar',
      [
        pasoElegirProductoDeTipo(
          'granel',
          'Lo que se vende suelto, como el jitomate o el frijol, te pregunta cuánto. Toco uno de los tuyos.',
        ),
        {
          si: entradaDeCampo('Kilos'),
          di: 'Aquí escribes el peso. Pongo medio kilo, y el botón de abajo dice cuánto cobras. Si tienes báscula, el peso llega solo.',
          foco: campoEnVentana('Kilos'),
          durante: [
            escribirEn('pongo', entradaDeCampo('Kilos'), '0.5'),
            alumbrarEn('el botón de abajo', AGREGAR),
          ],
        },
        {
          si: FORMAS,
          di: 'Arriba están el medio y el cuarto, a un toque, con el precio que tú les pusiste.',
          foco: FORMAS,
        },
        {
          si: POR_DINERO,
          di: 'Si te dicen «deme veinte pesos», toco Por dinero y escribo veinte. Yo saco cuántos kilos son.',
          foco: POR_DINERO,
          durante: [
            clicEn('toco', POR_DINERO),
            escribirEn('escribo', PESOS, '20'),
            alumbrarEn('cuántos kilos', PESO_VIVO),
          ],
        },
        PASO_CERRAR_SI_HAY_VENTANA,
        PASO_BORRAR_BUSQUEDA,
      ],
    ),
    crearExplicacion(
      'formas-pago',
      'Cobrar con tarjeta, transferencia o mezclado',
      'pos',
      'tarjeta transferencia pago mixto partir efectivo cobro paga pagan',
      cobrando([
        {
          di: 'Aquí dices cómo te paga. Cada forma tiene su tecla: la T es tarjeta, la R es transferencia, la E es efectivo y la F es fiado.',
          foco: FORMAS_DE_PAGO,
          durante: [
            clicEn('tarjeta', formaDePago('Tarjeta')),
            clicEn('transferencia', formaDePago('Transferencia')),
            clicEn('efectivo', formaDePago('Efectivo')),
          ],
        },
        {
          di: 'Si te da una parte en efectivo, la escribes y sigues. Lo que falta lo cobras con tarjeta. Al corte solo le cuenta el efectivo.',
          foco: MONTO_RECIBIDO,
          durante: [alumbrarEn('lo que falta', FORMAS_DE_PAGO)],
        },
      ]),
    ),
    crearExplicacion(
      'fiar',
      'Fiar una venta',
      'pos',
      'fiado credito deber anotar cliente fio apuntar',
      cobrando([
        {
          si: formaDePago('Fiado'),
          di: 'Toco Fiado, y eliges a quién. Si es nuevo, ahí mismo lo apuntas. Lo que no pague se le suma a su cuenta.',
          foco: formaDePago('Fiado'),
          durante: [clicEn('toco', formaDePago('Fiado')), alumbrarEn('a quién', CLIENTES)],
        },
        {
          si: formaDePago('Fiado'),
          di: 'Si ya se pasó de su límite te aviso, y tú decides. También puede darte algo ahorita y quedar a deber lo demás.',
          foco: CLIENTES,
        },
      ]),
    ),
    crearExplicacion(
      'espera',
      'Poner un ticket en espera',
      'pos',
      'espera apartar ticket otro cliente pausa guardar guardo dejar dejo apartado venta',
      [
        pasoAgregarConFrase(
          'Un cliente va por algo que se le olvidó, y hay gente atrás. Para enseñarte, agrego un producto de muestra.',
        ),
        ...PASOS_TICKET_EN_ESPERA({
          apartar: 'Aparto su ticket con En espera. También sirve Control y E.',
          pendiente: 'Se queda aquí abajo, con su total. Y arriba ya puedes atender al que sigue.',
          retomar:
            'Cuando vuelve el cliente, abro los pendientes. Con Retomar lo retomo, y regresa con todo lo que llevaba.',
        }),
        {
          cuando: 'agregue',
          di: 'Caben cinco tickets en espera. Lo que llevan está apartado: nadie más lo vende.',
          foco: LISTA,
        },
        PASO_QUITAR_MUESTRA,
      ],
    ),
    crearExplicacion(
      'dos-tickets',
      'Atender dos tickets a la vez',
      'pos',
      'dos tickets mas otro ticket nuevo reemplazar abrir abro venta atiendo clientes personas',
      [
        ...PASOS_MENU_DEL_TICKET({
          abrir: 'Para atender a dos al mismo tiempo, abro el menú del más, junto al ticket.',
          nuevo: 'Toco Ticket nuevo, y queda otro al lado.',
          dos: 'El que tocas es el elegido: ahí entra lo que agregues o pases por el lector. Con Ocultar mandas uno a los pendientes, sin perder nada.',
          borrar: 'Este era de muestra y está vacío: lo borro con su bote.',
        }),
        {
          si: BOTE_DEL_TICKET,
          di: 'Cobras uno, y el otro se queda como está. Con el bote lo tiras completo.',
          foco: BOTE_DEL_TICKET,
        },
      ],
    ),
    crearExplicacion(
      'otro-precio',
      'Dejar un producto en otro precio',
      'pos',
      'otro precio descuento rebaja cambiar precio venta hacer hago rebajar bajar bajo cambio',
      conMuestra([
        {
          si: DEJAR_EN_TICKET,
          di: 'En su renglón, la etiqueta le pone otro precio, solo en esta venta. La toco.',
          foco: DEJAR_EN_TICKET,
          durante: [clicEn('la toco', DEJAR_EN_TICKET)],
          sino: {
            di: 'Para cambiar un precio en la venta hace falta permiso del dueño. Pídele que te lo dé en Empleados.',
            foco: LISTA,
          },
        },
        {
          si: entradaDeCampo('Por pieza'),
          di: 'Pones en cuánto quedaron, por pieza o por todo. Escribo diez pesos, y abajo ves cuánto le rebajas.',
          foco: [campoEnVentana('Por pieza'), campoEnVentana('Por todo')],
          durante: [escribirEn('escribo', entradaDeCampo('Por pieza'), '10'), alumbrarEn('abajo', PESO_VIVO)],
        },
        {
          si: '.scrim',
          di: 'Con Aplicar se queda en el ticket, apuntado como descuento. El precio de siempre no cambia. Este no lo aplico: cierro.',
          foco: enVentana('button', 'Aplicar'),
          durante: [cerrarEn('cierro')],
        },
      ]),
    ),
    crearExplicacion(
      'accesos',
      'Accesos rápidos en la caja',
      'pos',
      'acceso rapido fijo tortilla pan sin codigo dejar fijar pongo productos',
      [
        {
          si: FIJOS,
          marca: 'fijos',
          deshaz: [{ clic: buscado(FIJOS, 'Listo') }],
          di: 'Lo que no trae código, como la tortilla o el pan, se fija arriba, a un toque. Caben doce. Toco Accesos rápidos.',
          foco: FIJOS,
          durante: [clicEn('toco', FIJOS), alumbrarEn('accesos', '.pos-fijos')],
          sino: {
            di: 'Los accesos rápidos son los productos que están fijos arriba, a un toque. Los escoge el dueño.',
            foco: '.pos .catalogo',
          },
        },
        {
          cuando: 'fijos',
          di: 'Ahora, lo que toques en la lista se sube para acá. Si lo tocas otra vez, se quita.',
          foco: '.pos-fijos',
          durante: [alumbrarEn('la lista', '.plist'), alumbrarEn('para acá', '.pos-fijos')],
        },
        {
          cuando: 'fijos',
          limpia: 'fijos',
          di: 'Al terminar tocas Listo. Ahorita no fijé nada: todo queda como estaba.',
          foco: FIJOS,
          durante: [clicEn('listo', buscado(FIJOS, 'Listo'))],
        },
      ],
    ),
    crearExplicacion(
      'devolucion',
      'Atender una devolución',
      'pos',
      'devolver regresar cliente cambio reembolso devuelven regresan producto dinero',
      [
        {
          si: DEVOLUCION,
          di: 'Si te regresan algo, abro Devolución.',
          foco: DEVOLUCION,
          durante: [clicEn('abro', DEVOLUCION)],
          sino: {
            di: 'Para recibir una devolución hace falta permiso del dueño. Con él, arriba te sale el botón Devolución.',
            foco: '.pos-top-acciones',
          },
        },
        {
          si: [TICKETS_VIEJOS, NOMBRE_DE_PRODUCTO],
          di: 'Buscas el ticket por lo que recuerdes: el producto, el cliente o el día. Escribo un producto, y salen los que lo llevan.',
          foco: TICKETS_VIEJOS,
          durante: [escribirEn('escribo', TICKETS_VIEJOS, { de: NOMBRE_DE_PRODUCTO })],
          sino: {
            si: TICKETS_VIEJOS,
            di: 'Aquí buscas el ticket por lo que recuerdes: el producto, el cliente o el día. Todavía no has vendido nada.',
            foco: TICKETS_VIEJOS,
          },
        },
        {
          si: UN_TICKET,
          di: 'Tomo el primero. De este lado ves cuándo fue, cómo lo pagó y qué se llevó.',
          foco: UN_TICKET,
          durante: [
            clicEn('tomo', UN_TICKET),
            alumbrarEn('de este lado', enVentana('.mv-resumen', undefined, { opcional: true })),
          ],
        },
        {
          si: LO_QUE_REGRESO,
          di: 'Toco lo que regresó, y se abre su devolución.',
          foco: LO_QUE_REGRESO,
          durante: [clicEn('toco', LO_QUE_REGRESO)],
        },
        {
          si: DESTINOS,
          di: 'Te pregunto tres cosas: cuánto regresó y por qué, a dónde va, y qué le das al cliente. Si lo debía, primero baja su cuenta.',
          foco: enVentana('.mv-col'),
          durante: [
            alumbrarEn('a dónde va', DESTINOS),
            alumbrarEn('qué le das', enVentana('.mv-col', undefined, { n: 2 })),
          ],
        },
        {
          si: DESTINOS,
          di: 'El dinero que le das se resta de la ganancia de hoy, no de la del día en que se vendió.',
          foco: enVentana('.mv-col', undefined, { n: 2 }),
        },
        {
          si: DESTINOS,
          di: 'Esta no la apunto: la cierro.',
          foco: enVentana('[aria-label="Cerrar"]'),
          durante: [cerrarEn('la cierro')],
        },
        PASO_CERRAR_SI_HAY_VENTANA,
      ],
    ),
    crearExplicacion(
      'faltante',
      'Anotar lo que te pidieron y no tenías',
      'pos',
      'faltante pidieron no tengo anotar cliente busco apunto apuntar',
      [
        {
          di: 'Si te piden algo que no tienes, abro Anotar faltante.',
          foco: FALTANTE,
          durante: [clicEn('abro', FALTANTE)],
        },
        {
          di: 'Escribo qué era: papas enchiladas. Queda en Abastecimiento, en Lo que me pidieron, con las veces que lo han buscado.',
          foco: campoEnVentana('Producto'),
          durante: [escribirEn('escribo', entradaDeCampo('Producto'), 'Papas enchiladas')],
        },
        pasoCerrarSinGuardar(),
      ],
    ),
    crearExplicacion('cajon', 'Abrir el cajón sin venta', 'pos', 'abrir cajon dinero sin venta cambio abro', [
      {
        si: CAJON,
        di: 'Abrir cajón lo abre sin vender nada, por ejemplo para cambiar un billete. Queda apuntado quién lo abrió y a qué hora.',
        foco: CAJON,
        sino: {
          di: 'Cuando conectes un cajón, aquí arriba sale Abrir cajón. Sirve para cambiar un billete sin vender nada.',
          foco: '.pos-top-acciones',
        },
      },
      ...pasosEnConfiguracion(
        'aparatos',
        'También se abre solo: al cobrar en efectivo, al meter o sacar dinero, y al empezar el corte. Se conecta en Configuración: te llevo.',
        'También se abre solo: al cobrar en efectivo, al meter o sacar dinero, y al empezar el corte. Lo conecta el dueño, en Configuración.',
        [
          {
            di: 'Aquí tocas Conectar mis aparatos. Te pregunto si tienes cajón, y lo probamos.',
            durante: [alumbrarEn('conectar', CONECTAR)],
          },
        ],
      ),
    ]),
    crearExplicacion(
      'imprimir',
      'Imprimir el ticket',
      'pos',
      'imprimir ticket ticketera copia papel imprimo saco',
      [
        {
          si: IMPRIMIR,
          di: 'Imprimir ticket saca el de la última venta. Si ya se había impreso, sale marcado como copia.',
          foco: IMPRIMIR,
          sino: {
            di: 'Cuando conectes una ticketera, aquí arriba del ticket sale Imprimir ticket.',
            foco: '.tk-cab',
          },
        },
        ...pasosEnConfiguracion(
          'aparatos',
          'Si quieres que salga solo en cada cobro, se prende en Configuración: te llevo.',
          'Para que salga solo en cada cobro, el dueño lo prende en Configuración.',
          [
            {
              di: 'Conectar mis aparatos encuentra tu ticketera y la prueba. Luego, aquí prendes que se imprima al cobrar. Los de otro día están en Reportes.',
              durante: [
                alumbrarEn('conectar', CONECTAR),
                alumbrarEn('aquí prendes', anclaDeAjuste('Imprimir el ticket al cobrar')),
              ],
            },
          ],
        ),
      ],
    ),
    crearExplicacion(
      'lector',
      'Cobrar con el lector de códigos',
      'pos',
      'escaner escaneo escanear paso codigo barras pistola usar uso cobro',
      [
        {
          di: 'El lector escribe el código donde está el cursor, como un teclado. En la caja, el cursor siempre espera aquí.',
          foco: BUSCADOR,
        },
        ...conMuestra(
          [
            {
              di: 'Si pasas otro igual, sube la cantidad. Y si un código no está registrado, suena y te aviso.',
              foco: CANTIDAD,
            },
            {
              di: 'Si salen letras raras en lugar del código, el teclado de Windows está en otro idioma. En Configuración, en Aparatos, te digo cómo arreglarlo.',
              foco: BUSCADOR,
            },
          ],
          pasoAgregarConFrase('Pasas el producto, y entra solo. Agrego uno como si lo hubiera pasado.'),
        ),
      ],
    ),
    crearExplicacion(
      'cambio',
      'Dar el cambio exacto',
      'pos',
      'cambio vuelto cuanto le doy billete pago efectivo regreso feria cobro',
      cobrando([
        {
          di: 'Te paga con un billete de doscientos. Escribo doscientos, y aquí está su cambio. No hay que hacer la cuenta.',
          foco: MONTO_RECIBIDO,
          durante: [escribirEn('escribo', MONTO_RECIBIDO, '200'), alumbrarEn('aquí está', CAMBIO)],
        },
        {
          di: 'Es más rápido con los billetes de siempre: toco uno, y se escribe solo.',
          foco: enVentana('.pago-billetes'),
          durante: [clicEn('toco', PRIMER_BILLETE)],
        },
      ]),
    ),
    crearExplicacion(
      'exacto',
      'Cuando te pagan justo',
      'pos',
      'exacto monto cabal completo sin cambio paga cobro cobrar efectivo',
      cobrando([
        {
          di: 'Si te da lo justo, toco Monto exacto. No hay cambio, y ya puedes terminar la venta.',
          foco: EXACTO,
          durante: [clicEn('toco', EXACTO), alumbrarEn('no hay cambio', CAMBIO)],
        },
      ]),
    ),
    crearExplicacion(
      'redondear',
      'Redondear el cobro al peso',
      'pos',
      'redondeo redondeado centavos subir cerrar cuenta total cobrar cobro',
      cobrando([
        {
          di: 'Redondear sube la cuenta al siguiente peso, para no batallar con los centavos. Eso de más queda apuntado, y cuenta como ganancia.',
          foco: REDONDEAR,
        },
        {
          di: 'Si quieres que cada cobro ya venga redondeado, se prende en Configuración, en la parte de Cobro.',
          foco: REDONDEAR,
        },
      ]),
    ),
    crearExplicacion(
      'pago-parcial',
      'Pagar una parte y fiar el resto',
      'pos',
      'abona abono mitad deja debe deber fio fiado lo demas falta incompleto cobro',
      cobrando([
        {
          si: formaDePago('Fiado'),
          di: 'Si no le alcanza, toco Fiado y eliges quién es. Escribes lo que te dio ahorita, y lo demás se va a su cuenta.',
          foco: formaDePago('Fiado'),
          durante: [
            clicEn('toco', formaDePago('Fiado')),
            alumbrarEn('quién es', CLIENTES),
            alumbrarEn(
              'lo que te dio',
              enVentana('[aria-label="Abono de ahora"]', undefined, { opcional: true }),
            ),
          ],
        },
        {
          di: 'Esta venta no la hago. Regreso a efectivo.',
          foco: formaDePago('Efectivo'),
          durante: [clicEn('regreso', formaDePago('Efectivo'))],
        },
      ]),
    ),
    crearExplicacion(
      'teclado-caja',
      'Usar la caja con el teclado',
      'pos',
      'teclas atajos flechas enter rapido sin raton mouse cobrar cobro vender vendo',
      [
        pasoEscribirPrincipio(
          'Escribo el principio de un producto. Con las flechas eliges cuál, y con Enter lo agregas.',
          alumbrarEn('las flechas', buscado('.pos-pista', undefined, { opcional: true })),
        ),
        pasoBorrarLoEscrito('Lo borro. La tecla Escape también borra lo que buscaste.'),
        {
          di: 'Con la búsqueda vacía, las teclas más y menos cambian la cantidad del último producto. Y Enter abre el cobro.',
          foco: '.pos .venta',
        },
      ],
    ),
    crearExplicacion(
      'filtrar-categoria',
      'Ver solo una categoría en la caja',
      'pos',
      'categoria filtrar bebidas pasillo subcategoria caja filtro veo',
      [
        {
          si: FILTRO,
          marca: 'categoria',
          deshaz: [{ clic: FILTRO }, { clic: TODAS }],
          di: 'Este botón dice qué categoría se ve. Lo abro, elijo una, y la lista se queda nada más con esos productos.',
          foco: FILTRO,
          durante: [
            clicEn('lo abro', FILTRO),
            clicEn('elijo', UNA_CATEGORIA),
            alumbrarEn('la lista', '.plist'),
          ],
        },
        {
          cuando: 'categoria',
          limpia: 'categoria',
          di: 'Para seguir, lo abro otra vez y las pongo todas.',
          foco: FILTRO,
          durante: [clicEn('lo abro', FILTRO), clicEn('todas', TODAS)],
        },
      ],
    ),
    crearExplicacion(
      'escribir-cantidad',
      'Escribir la cantidad de un producto',
      'pos',
      'escribo pongo muchos varias piezas numero docena teclear',
      conMuestra([PASO_CANTIDAD_ESCRITA]),
    ),
    crearExplicacion(
      'quitar-producto',
      'Quitar un producto del ticket',
      'pos',
      'quito borrar borro sacar saco eliminar cancelar cancelo venta renglon',
      [
        PASO_AGREGAR_PRIMERO,
        {
          cuando: 'agregue',
          limpia: 'agregue',
          di: 'Si ya no lo quiere, toco la cruz de su renglón, y sale del ticket.',
          foco: QUITAR_DEL_TICKET,
          durante: [clicEn('toco', QUITAR_DEL_TICKET)],
        },
        {
          si: BOTE_DEL_TICKET,
          di: 'Y si ya no quiere nada, con este bote borras el ticket completo.',
          foco: BOTE_DEL_TICKET,
        },
      ],
    ),
    crearExplicacion(
      'ganancia-ticket',
      'Ver cuánto te deja una venta',
      'pos',
      'ganancia gano ganar utilidad deja ticket cuanto me queda',
      conMuestra([
        {
          di: 'Junto al total, en chiquito, está la ganancia de esta venta. Si no quieres que la vean, el modo discreto la tapa.',
          foco: TOTAL_DEL_TICKET,
        },
      ]),
    ),
    crearExplicacion(
      'no-alcanza',
      'Cuando Tarvi dice que no hay suficiente',
      'pos',
      'no deja vender vendo existencia agotado falta inventario alcanza stock',
      conMuestra(
        [
          {
            di: 'Toco la cantidad y escribo nueve mil. Como no hay tantos, se queda en los que sí tienes.',
            foco: CANTIDAD,
            durante: [
              clicEn('toco', CANTIDAD),
              escribirEn('escribo', ESCRIBIR_CANTIDAD, '9000'),
              { en: 'no hay tantos', tecla: 'Enter' },
              alumbrarEn('se queda', CANTIDAD),
            ],
          },
          {
            di: 'Si en el estante hay más de lo que digo, algo no se apuntó. Se corrige en Inventario, con Pesar o contar.',
            foco: LISTA,
          },
        ],
        pasoAgregarConFrase(
          'No vendo más de lo que hay: así las cuentas siempre salen. Agrego uno para que veas.',
        ),
      ),
    ),
    crearExplicacion(
      'granel-medio',
      'Vender medio o un cuarto de kilo',
      'pos',
      'medio kilo cuarto granel suelto fraccion vendo gramos pesar',
      [
        pasoElegirProductoDeTipo('granel', 'Toco un producto que se vende suelto.'),
        ...pasosDeUnaForma(
          'medio',
          {
            di: 'Arriba están el medio y el cuarto, con su precio. Toco el primero, y entra al ticket.',
            foco: FORMAS,
            durante: [clicEn('toco', UNA_FORMA)],
            sino: {
              si: FORMAS,
              di: 'Arriba están el medio y el cuarto, con su precio. Con un toque entran al ticket.',
              foco: FORMAS,
              sino: {
                si: enVentana('.opt', '500 g'),
                di: 'Para medio kilo, toco quinientos gramos. El botón de abajo dice cuánto cobras.',
                foco: enVentana('[aria-label="Cantidades rápidas"]'),
                durante: [clicEn('toco', enVentana('.opt', '500 g')), alumbrarEn('el botón', AGREGAR)],
              },
            },
          },
          'Ya está en el ticket con su precio, y se descuenta de lo que tienes.',
        ),
      ],
    ),
    crearExplicacion(
      'deme-dinero',
      'Vender por dinero: «deme veinte pesos»',
      'pos',
      'vendo cobro cuanto kilo granel suelto jamon queso pesos monto',
      [
        pasoElegirProductoDeTipo('granel', 'Toco un producto que se vende suelto.'),
        {
          si: POR_DINERO,
          di: 'Te dicen «deme veinte pesos». Toco Por dinero, y escribo veinte.',
          foco: POR_DINERO,
          durante: [clicEn('toco', POR_DINERO), escribirEn('escribo', PESOS, '20')],
        },
        {
          si: PESOS,
          di: 'Yo saco cuánto le pesas para que sean veinte pesos, y eso se cobra. Con báscula, ves aquí cuánto llevas.',
          foco: AGREGAR,
          durante: [alumbrarEn('ves aquí', PESO_VIVO)],
        },
        PASO_CERRAR_SI_HAY_VENTANA,
        PASO_BORRAR_BUSQUEDA,
      ],
    ),
    crearExplicacion(
      'forma-venta-caja',
      'Vender una media tapa o una bolsita',
      'pos',
      'vendo forma huevo cono paquete porcion suelto caja varias maneras',
      [
        pasoElegirProductoDeTipo(
          'formas',
          'Toco un producto que se vende de varias formas, como el huevo por tapa.',
        ),
        ...pasosDeUnaForma(
          'forma',
          {
            di: 'Cada forma tiene su botón y su precio. Toco la primera, y entra completa al ticket.',
            foco: FORMAS,
            durante: [clicEn('toco', UNA_FORMA)],
            sino: {
              si: FORMAS,
              di: 'Cada forma tiene su botón y su precio. Con un toque entra completa al ticket.',
              foco: FORMAS,
            },
          },
          'El renglón dice qué forma es, y de lo que tienes se descuenta todo lo que lleva. Las formas se hacen en Editar productos.',
        ),
      ],
    ),
    crearExplicacion(
      'retomar',
      'Retomar un ticket en espera',
      'pos',
      'retomo regresar regreso abrir abro pendiente apartado cliente volvio seguir',
      [
        pasoAgregarConFrase('Para enseñarte, agrego un producto de muestra.'),
        ...PASOS_TICKET_EN_ESPERA({
          apartar: 'Aparto el ticket con En espera.',
          pendiente: 'Queda aquí, con los pendientes. El de arriba está libre para el que sigue.',
          retomar:
            'Para seguir con él, abro los pendientes. Con el botón Retomar lo retomo, y regresa completo.',
        }),
        {
          cuando: 'agregue',
          di: 'Con Retomar regresa cada uno. Pueden esperar hasta cinco a la vez.',
          foco: LISTA,
        },
        PASO_QUITAR_MUESTRA,
      ],
    ),
    crearExplicacion(
      'menu-tickets',
      'Agregar, reemplazar u ocultar un ticket',
      'pos',
      'agrego oculto esconder cambiar cambio otro menu segundo cliente',
      PASOS_MENU_DEL_TICKET({
        abrir:
          'Con el más del ticket pones otro al lado, o cambias este por uno nuevo o por un pendiente. Lo abro.',
        nuevo: 'Toco Ticket nuevo, y ya son dos.',
        dos: 'Lo que agregues entra al elegido. Ocultar manda uno a los pendientes. Y en su menú, Nuevo ticket cambia el otro sin perder nada.',
        borrar: 'El de muestra está vacío: lo borro con su bote.',
      }),
    ),
    crearExplicacion(
      'promo-caja',
      'Ver el ahorro de una promoción en la caja',
      'pos',
      'oferta descuento dos por uno ahorra ahorro aplica veo regalo ticket',
      conMuestra(
        [
          {
            di: 'Si tiene promoción, aquí sale su precio normal tachado, y cuánto se ahorra el cliente.',
            foco: '.venta-pie',
            durante: [alumbrarEn('se ahorra', buscado('.venta-ahorro', undefined, { opcional: true }))],
          },
          { di: 'Y si la promoción trae un regalo, entra solo al ticket, en cero pesos.', foco: LISTA },
        ],
        pasoAgregarConFrase('Las promociones se cobran solas: no tienes que acordarte. Agrego un producto.'),
      ),
    ),
  ],
};

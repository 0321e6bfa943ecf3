/*
 * Builds the manual's lessons about the reports screen as plain data; nothing here plays them. A
 * step written here pairs a sentence (di) with an element to point at (foco), and often with
 * actions tied to words of that sentence (durante). The element targets come first because
 * TEMA_REPORTES is evaluated on import and reads them at once. Lessons about comparing hand their
 * steps to alComparar, which adds the move to the other tab and the way back. Several steps that
 * change the screen carry a marca and a deshaz, and a later step names that same marca in limpia.
 */
import { conVentasDeEjemplo, graficaDentro, rebanadasDePago } from '../../tutoriales/comunes/ejemplos.ts';
import {
  ELEGIR_PERIODO,
  enOtraPestana,
  PASO_PESTANA_PERIODO,
  panelDeReporte,
  periodoDeSiempre,
  VOLVER_A_HOY,
} from '../../tutoriales/comunes/secciones.ts';
import {
  alumbrarEn,
  buscado,
  clicEn,
  datoDeResumen,
  enVentana,
  PASO_CERRAR_SI_HAY_VENTANA,
  serieEn,
} from '../../tutoriales/pasos/armar.ts';
import type { PasoDeTutorial } from '../../tutoriales/pasos/tipos.ts';
import { crearExplicacion, type TemaDelManual } from './crearExplicacion.ts';

/**
 * alComparar ends on this tab, so a comparing lesson hands the screen back on the normal report
 * instead of leaving the person in the comparison.
 */
const EL_PERIODO = '[data-guia=tab-periodo]';
/**
 * alComparar enters through this tab before the first step it is given. The steps that point at
 * '.rp-ab-cifras' or '.rp-veredicto' are all wrapped that way, so a new step that points at them
 * needs the same wrapper.
 */
const COMPARAR = '[data-guia=tab-comparar]';
/**
 * Clicked on the word "escojo" inside alComparar, so the comparing tab is already open by then.
 * The step sets the marca 'avanzada', which stays on through the two steps about Rápidas.
 */
const AVANZADA = '[data-guia=tab-avanzada]';
/**
 * Undoes AVANZADA in two places: as the deshaz of the marca 'avanzada', and as the click of the
 * last step when the lesson runs to its end. If this selector stops matching, neither path gets
 * back to the normal comparison.
 */
const NORMAL = '[data-guia=tab-normal]';
const LOS_DOS_PERIODOS = buscado(ELEGIR_PERIODO, undefined, { todos: true });
/**
 * Marked opcional because these shortcut buttons are only lit up while the sentence mentions them.
 * The step still has its main target, LOS_DOS_PERIODOS, to point at.
 */
const ATAJOS = buscado('.rp-ab-atajos', undefined, { opcional: true });
/**
 * Found by its text inside '.page', so a new label on the button needs a change here. The same
 * button opens and closes the list: one click opens it, the next one closes it, and the deshaz of
 * the marca 'rapidas' is that second click.
 */
const RAPIDAS = buscado('.page button', 'Rápidas');

/**
 * Used three ways in one step: as the foco, as the panel where serieEn marks the "punto más alto",
 * and inside graficaDentro, which makes the chart, not the whole panel, the second argument of
 * conVentasDeEjemplo.
 */
const VENTAS_POR = panelDeReporte('Ventas por');
/**
 * rebanadasDePago takes this panel and its result is the whole durante, with no array around it.
 * The sentence therefore has to keep the words that helper ties its actions to; check it before
 * rewording the payment names.
 */
const COMO_PAGARON = panelDeReporte('Cómo te pagaron');
/**
 * Goes to conVentasDeEjemplo as the panel itself, without graficaDentro, and is the foco of two
 * steps in a row. The second one explains the order: by money taken, not by pieces sold.
 */
const MAS_VENDIDO = panelDeReporte('Lo que más se vende');
/**
 * serieEn ties its action to "la más grande", so those words must stay in the sentence about the
 * slices.
 */
const POR_CATEGORIA = panelDeReporte('Qué categoría');
/**
 * Like MAS_VENDIDO, it is both the foco and the second argument of conVentasDeEjemplo. The next
 * step points at it again to explain the days and the money shown there.
 */
const DINERO_PARADO = panelDeReporte('Dinero parado');

/**
 * The outer section, which can be scrolled to before its list has been drawn. The lesson scrolls
 * here first and only then waits for VENDIDO; waiting first would mean waiting for something that
 * appears only after the scroll.
 */
const LO_VENDIDO = '[data-guia=rp-vendido]';
/**
 * Expands to '[data-guia=rp-vendido] .rp-lista', so it matches only once the list is inside its
 * section. That makes it the right thing for esperaEl to wait on, where LO_VENDIDO alone would say
 * nothing about the list.
 */
const VENDIDO = `${LO_VENDIDO} .rp-lista`;
/**
 * Expands to '[data-guia=rp-vendido] .rp-lista .res-boton' plus the text, which keeps it away from
 * buttons of the same class elsewhere. It is also the si of the step that clicks it, and the table
 * step after it has its own si, so with no button to press the lesson goes on to its closing step.
 */
const VER_FICHA = buscado(`${VENDIDO} .res-boton`, 'Ver ficha');
/**
 * Shared by the reprint lesson and the one about a day's tickets. The first also builds
 * '.rp-tickets tbody tr' from it, to ask for a ticket row and not just for the table around it.
 */
const TICKETS = '.rp-tickets';
/**
 * Decides between two texts. With the button there, the step points at it; without it, the sino
 * explains that it comes with a ticket printer and points at the whole list. It is never clicked,
 * so the lesson prints nothing.
 */
const COPIA = buscado(`${TICKETS} button`, 'Imprimir copia');

/** Entra a comparar, enseña algo y regresa al periodo. */
const alComparar = (...pasos: readonly PasoDeTutorial[]) =>
  enOtraPestana(
    { pestana: COMPARAR, di: 'Entro a Comparar periodos.' },
    { pestana: EL_PERIODO, di: 'Regreso a tu reporte.' },
    ...pasos,
  );

/**
 * Each crearExplicacion call takes an id, a title, the screen, loose search words and the steps;
 * the ids here are all different. Order inside a lesson matters. In 'periodo' the first step opens
 * the calendar, and the next two ask for it again with hasta '.rango-pop' and max: 1, so the popup
 * is there even if the earlier click did not open it. The third step clears 'calendario' as it
 * sets 'otro-periodo', and the fourth clears that one by going back to Hoy. In 'comparar-avanzado'
 * the marks nest: 'rapidas' is cleared before 'avanzada', the reverse of how they were set.
 */
export const TEMA_REPORTES: TemaDelManual = {
  id: 'reportes',
  titulo: 'Reportes',
  desc: 'Cómo va tu negocio',
  tutoriales: [
    crearExplicacion(
      'periodo',
      'Ver un día, una semana o un mes',
      'reportes',
      'periodo fechas semana mes dia rango veo ventas ayer cambio cambiar cuanto vendi otro',
      [
        {
          marca: 'calendario',
          deshaz: [{ tecla: 'Escape' }],
          di: 'Con este botón escoges qué días ver. Lo abro.',
          foco: ELEGIR_PERIODO,
          durante: [clicEn('lo abro', ELEGIR_PERIODO)],
        },
        {
          haz: [{ clic: ELEGIR_PERIODO, hasta: '.rango-pop', max: 1 }],
          di: 'Tocas un día en el calendario, o el primero y el último. Luego tocas Elegir. Arriba están los más usados: hoy, ayer, el mes.',
          foco: '.rango-pop',
          durante: [
            alumbrarEn('el calendario', buscado('.rango-pop .cal-d', undefined, { todos: true })),
            alumbrarEn('elegir', buscado('.rango-pop button', 'Elegir')),
            alumbrarEn('arriba', buscado('.rango-pop .cat', undefined, { todos: true })),
          ],
        },
        {
          marca: 'otro-periodo',
          deshaz: VOLVER_A_HOY,
          limpia: 'calendario',
          haz: [{ clic: ELEGIR_PERIODO, hasta: '.rango-pop', max: 1 }],
          di: 'Escojo Este mes, y todas las cuentas cambian.',
          foco: periodoDeSiempre('Este mes'),
          durante: [
            clicEn('escojo', periodoDeSiempre('Este mes')),
            alumbrarEn('todas', buscado('.res-dato', undefined, { todos: true })),
          ],
        },
        {
          limpia: 'otro-periodo',
          di: 'Lo abro otra vez y regreso a hoy.',
          foco: ELEGIR_PERIODO,
          durante: [clicEn('lo abro', ELEGIR_PERIODO), clicEn('regreso', periodoDeSiempre('Hoy'))],
        },
      ],
    ),
    crearExplicacion(
      'neta',
      'Entender la ganancia neta',
      'reportes',
      'ganancia neta real utilidad cuanto gane gano queda de verdad generada hoy mes',
      [
        {
          di: 'La ganancia generada es lo que vendiste, menos lo que te costó esa mercancía.',
          foco: datoDeResumen('Ganancia generada'),
        },
        {
          di: 'A esa le quito las mermas y los gastos, y le sumo el dinero que entró de otro lado. Lo que queda es la neta: lo que de verdad ganaste.',
          foco: datoDeResumen('Ganancia generada'),
          durante: [
            alumbrarEn('las mermas', buscado('.rp-pendiente', undefined, { opcional: true })),
            alumbrarEn('lo que queda', datoDeResumen('Ganancia neta')),
          ],
        },
        {
          di: 'También hay una ganancia cobrada, que no cuenta lo fiado. Esa la ves en Flujo de caja, en el corte.',
          foco: datoDeResumen('Ganancia generada'),
        },
      ],
    ),
    crearExplicacion(
      'comparar',
      'Comparar dos periodos',
      'reportes',
      'comparar mes anterior semana pasada crecer comparo ventas mejor peor año contra',
      alComparar(
        {
          di: 'Escoges unos días, y contra cuáles van. O tocas uno de estos botones, y se ponen solos.',
          foco: LOS_DOS_PERIODOS,
          durante: [alumbrarEn('estos botones', ATAJOS)],
        },
        {
          di: 'Abajo van las cuentas de los dos, una junto a otra, y cuánto subió o bajó cada una. Luego están las gráficas.',
          foco: '.rp-ab-cifras',
        },
      ),
    ),
    crearExplicacion(
      'excel',
      'Sacar las cifras a Excel',
      'reportes',
      'excel contador archivo cifras saco exportar exporto descargar guardar ventas cuentas pasar paso mandar mando',
      [
        {
          di: 'Con este botón guardas tus cuentas en un archivo de Excel. Van las ventas, los pagos, los tickets y los gastos. Le sirve mucho a tu contador.',
          foco: '[data-guia=rp-excel]',
        },
        { di: 'Lleva los días que escojas aquí.', foco: ELEGIR_PERIODO },
      ],
    ),
    crearExplicacion(
      'vendido',
      'Ver lo vendido producto por producto',
      'reportes',
      'vendido producto por producto ganancia cada producto veo cuanto vendi vendo lista piezas',
      [
        {
          // Lo de hasta abajo se dibuja cuando se llega a él.
          haz: [{ desplaza: LO_VENDIDO }, { esperaEl: VENDIDO }],
          di: 'Está hasta abajo de tus reportes.',
          foco: LO_VENDIDO,
        },
        conVentasDeEjemplo(
          {
            di: 'Aquí está cada producto: cuánto vendiste, cuánto te costó y cuánto te dejó.',
            foco: VENDIDO,
          },
          VER_FICHA,
        ),
        {
          si: VER_FICHA,
          di: 'Si quieres saber más de uno, tocas Ver ficha.',
          foco: VER_FICHA,
          durante: [clicEn('tocas', VER_FICHA)],
        },
        {
          si: enVentana('.table'),
          di: 'Esto es lo que se ha vendido cada mes, y lo que te ha dejado.',
          foco: enVentana('.table'),
        },
        PASO_CERRAR_SI_HAY_VENTANA,
      ],
    ),
    crearExplicacion(
      'reimprimir',
      'Reimprimir un ticket de otro día',
      'reportes',
      'reimprimir ticket copia otro dia reimprimo imprimir imprimo venta pasada ayer perdio buscar busco viejo anterior',
      [
        conVentasDeEjemplo(
          {
            haz: [{ desplaza: TICKETS }],
            di: 'Aquí están los tickets: a qué hora fue, qué se llevaron y cuánto pagaron.',
            foco: TICKETS,
          },
          `${TICKETS} tbody tr`,
        ),
        {
          si: COPIA,
          di: 'Buscas el tuyo y tocas Imprimir copia. El papel dice que es una copia. Si es de otro día, arriba cambias la fecha.',
          foco: COPIA,
          sino: {
            di: 'Cuando conectes una ticketera, cada uno trae aquí su botón Imprimir copia. Si es de otro día, arriba cambias la fecha.',
            foco: TICKETS,
          },
        },
      ],
    ),
    crearExplicacion(
      'ventas-hora',
      'A qué hora vendes más',
      'reportes',
      'horas vendo mas clientes hora pico movimiento dia fuerte abrir cerrar gente viene llega',
      [
        PASO_PESTANA_PERIODO,
        conVentasDeEjemplo(
          {
            di: 'Aquí ves tus ventas a lo largo del día. En el punto más alto vendiste más.',
            foco: VENTAS_POR,
            durante: [serieEn('punto más alto', VENTAS_POR)],
          },
          graficaDentro(VENTAS_POR),
        ),
        {
          di: 'Si aquí escoges varios días, te enseño cuánto vendiste en cada uno.',
          foco: ELEGIR_PERIODO,
        },
      ],
    ),
    crearExplicacion(
      'como-pagaron',
      'Cuánto te pagaron en efectivo y con tarjeta',
      'reportes',
      'pagan pagos transferencia fiado forma de pago banco cobre cobro cuanto',
      [
        PASO_PESTANA_PERIODO,
        conVentasDeEjemplo(
          {
            di: 'Así te pagaron: en efectivo, con tarjeta, por transferencia o fiado.',
            foco: COMO_PAGARON,
            durante: rebanadasDePago(COMO_PAGARON),
          },
          graficaDentro(COMO_PAGARON),
        ),
      ],
    ),
    crearExplicacion(
      'mas-vendido',
      'Lo que más te deja dinero',
      'reportes',
      'producto productos vendido vende vendo mejor cual estrella popular gana',
      [
        PASO_PESTANA_PERIODO,
        conVentasDeEjemplo(
          { di: 'Estos productos son los que juntaron más dinero.', foco: MAS_VENDIDO },
          MAS_VENDIDO,
        ),
        {
          di: 'Van por dinero, no por piezas. Un dulce se vende mucho, pero a lo mejor junta poquito.',
          foco: MAS_VENDIDO,
        },
      ],
    ),
    crearExplicacion(
      'categorias-reporte',
      'Qué categoría te vende más',
      'reportes',
      'categorias vendo vendido tipo de producto bebidas botanas abarrotes mejor',
      [
        PASO_PESTANA_PERIODO,
        conVentasDeEjemplo(
          {
            di: 'Cada rebanada es una categoría. La más grande es la que vendió más.',
            foco: POR_CATEGORIA,
            durante: [serieEn('la más grande', POR_CATEGORIA)],
          },
          graficaDentro(POR_CATEGORIA),
        ),
      ],
    ),
    crearExplicacion(
      'dinero-parado',
      'Qué tienes parado sin venderse',
      'reportes',
      'dinero producto productos no se vende vendo menos lento quedado mercancia vieja',
      [
        PASO_PESTANA_PERIODO,
        conVentasDeEjemplo(
          { di: 'Aquí está lo que no se vendió en estos días.', foco: DINERO_PARADO },
          DINERO_PARADO,
        ),
        {
          di: 'Dice cuántos días lleva ahí, y cuánto dinero le metiste. Para moverlo, puedes ponerle una promoción.',
          foco: DINERO_PARADO,
        },
      ],
    ),
    crearExplicacion(
      'pendiente-reporte',
      'Lo que te deben y lo que debes',
      'reportes',
      'deuda deudas debo fiado proveedores proveedor por cobrar pagar pendiente',
      [
        PASO_PESTANA_PERIODO,
        {
          si: '.rp-pendiente',
          di: 'Aquí está lo que te deben de fiado, lo que ya se atrasó, y lo que tú les debes a tus proveedores.',
          foco: '.rp-pendiente',
        },
        {
          si: '.rp-pendiente',
          di: 'De este lado ves quién te debe, empezando por el que debe más.',
          foco: panelDeReporte('Quién te debe'),
        },
      ],
    ),
    crearExplicacion(
      'tickets-dia',
      'Ver los tickets de un día',
      'reportes',
      'veo ventas venta hice historial ayer buscar busco encontrar hora cliente',
      [
        PASO_PESTANA_PERIODO,
        {
          si: TICKETS,
          di: 'Aquí está cada ticket: la hora, qué se llevaron, cómo pagaron y cuánto fue.',
          foco: TICKETS,
        },
        { di: 'Para ver los de otro día, lo escoges aquí.', foco: ELEGIR_PERIODO },
      ],
    ),
    crearExplicacion(
      'comparar-avanzado',
      'Armar tus propias comparaciones',
      'reportes',
      'armo comparar comparo comparacion avanzada graficas grafica propias mesa productos hacer hago',
      alComparar(
        {
          marca: 'avanzada',
          deshaz: [{ clic: NORMAL }],
          di: 'Escojo la comparación avanzada. Aquí haces tus propias gráficas.',
          foco: AVANZADA,
          durante: [clicEn('escojo', AVANZADA)],
        },
        {
          marca: 'rapidas',
          deshaz: [{ clic: RAPIDAS }],
          di: 'En Rápidas hay unas ya hechas. Las abro: tocas una, y ahí se queda.',
          foco: RAPIDAS,
          durante: [
            clicEn('las abro', RAPIDAS),
            alumbrarEn('tocas una', buscado('.rp-rapidas', undefined, { opcional: true })),
          ],
        },
        {
          limpia: 'rapidas',
          di: 'Cierro esa lista. Con Nueva comparación la haces tú: escoges qué comparar, de qué productos y en qué días.',
          foco: RAPIDAS,
          durante: [
            clicEn('cierro', RAPIDAS),
            alumbrarEn('con nueva', buscado('.page button', 'Nueva comparación')),
          ],
        },
        {
          limpia: 'avanzada',
          di: 'La dejo como estaba, en la normal.',
          foco: NORMAL,
          durante: [clicEn('la dejo', NORMAL)],
        },
      ),
    ),
    crearExplicacion(
      'mes-pasado',
      'Comparar este mes contra el pasado',
      'reportes',
      'comparo ventas anterior mejor peor vendi mas menos subio bajo crecer como voy',
      alComparar(
        {
          di: 'En el primero pones este mes. Para el otro, tocas el botón del mes pasado.',
          foco: LOS_DOS_PERIODOS,
          durante: [alumbrarEn('el botón', ATAJOS)],
        },
        {
          di: 'Arriba digo cuál te dejó más. Luego va cuenta por cuenta: en verde lo que mejoró, y en rojo lo que no.',
          foco: '.rp-veredicto',
          durante: [alumbrarEn('cuenta por cuenta', '.rp-ab-cifras')],
        },
      ),
    ),
  ],
};

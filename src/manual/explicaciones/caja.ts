/*
 * Builds the cash topic of the Manual as plain data: each explanation is an id, a title, a
 * section, search words and the steps that walk the real screen. A step looks for its `si` on
 * screen, speaks its `di`, lights its `foco` and plays its `durante` cues, and gives way to `sino`
 * when what it looks for is absent. Explanations about the cut go through `enElCorte`, directly or
 * by way of the two local helpers. The list is built while the module loads, so the selectors and
 * helpers must stay declared above the topic that calls them.
 */
import {
  ABRIR_CAJA,
  ARQUEO,
  BILLETES_Y_MONEDAS,
  billete,
  CAJA_ABIERTA,
  CORTE_RAPIDO,
  CORTES,
  DESGLOSE,
  HACER_CORTE,
  LO_QUE_SE_QUEDA,
  METER,
  MODOS_DE_CONTAR,
  SACAR,
  TOTAL_CONTADO,
} from '../../tutoriales/comunes/corte.ts';
import {
  anclaDeAjusteRequerida,
  enOtraPestana,
  filaDeDesglose,
  PASO_PESTANA_CORTE,
  pasoAbrirGrupoDeAjustes,
  REGRESO_AL_CORTE,
} from '../../tutoriales/comunes/secciones.ts';
import {
  alumbrarEn,
  buscado,
  campoEnVentana,
  clicEn,
  datoDeResumen,
  entradaDeCampo,
  enVentana,
  escribirEn,
  PASO_CERRAR_SI_HAY_VENTANA,
} from '../../tutoriales/pasos/armar.ts';
import type { PasoDeTutorial } from '../../tutoriales/pasos/tipos.ts';
import { SIN_PERMISO } from './conPermiso.ts';
import { crearExplicacion, type TemaDelManual } from './crearExplicacion.ts';
import { enElCorte } from './enElCorte.ts';

/**
 * The corte tab itself, lit by the closing remark of 'abrir-caja'. That remark comes after the
 * step that closes the window, so the light falls on the page and not behind an open dialog.
 */
const CORTE = '[data-guia=tab-corte]';
/**
 * The tab that `enMovimientos` enters before it speaks. The way back is a separate step,
 * `REGRESO_AL_CORTE`, handed over in the same call, so the visit ends where the other cash
 * explanations take place.
 */
const MOVIMIENTOS = '[data-guia=tab-movimientos]';
/**
 * Both explanations that use `enMovimientos` light this same filter and differ only in their
 * words. A new text passed there has to speak about the filter, or voice and light will point at
 * different things.
 */
const FILTRO = '[data-guia=fc-filtro]';
/**
 * Both the condition and the focus of the step that types the opening cash, so that step depends
 * on the window being open. The same label is passed again to `entradaDeCampo` to reach the input;
 * if the label changes on screen, change both. The voice says ochocientos and the cue types '800',
 * two values to keep equal. The confirm button is only lit, not clicked, so the walk does not open
 * a shift.
 */
const FONDO = campoEnVentana('Fondo inicial');
/**
 * Found by its visible text, because Corregir and Ver share the class `.res-boton` and the class
 * alone cannot tell them apart. `CORTES` is pasted in as a prefix, so it has to be one plain
 * selector: with a comma list, only the last part would receive the descendant.
 */
const CORREGIR = buscado(`${CORTES} .res-boton`, 'Corregir');
/**
 * Only a focus, unlike Corregir, which also serves as a condition. The explanation that lights it
 * starts from `${CORTES} table`, since without a table of past cuts there is no row to open.
 */
const VER = buscado(`${CORTES} .res-boton`, 'Ver');
/**
 * Serves as condition and as focus, so the difference is explained on the figure itself. For
 * example, if a shift's sales leave 100 of profit and 30 of that is still owed on credit, the
 * generada is 100 and the cobrada is 70.
 */
const GANANCIA_COBRADA = datoDeResumen('Ganancia cobrada');

/**
 * The fallback for a shop that has not closed its first cut, shared by 'corregir-corte' and
 * 'cortes-anteriores'. It looks for the `CORTES` block, while those steps look for something
 * inside it, a button or a table: on the first day the block can be there and its contents not. It
 * has no `sino` of its own, so the chain of alternatives ends here.
 */
const SIN_CORTES: PasoDeTutorial = {
  si: CORTES,
  di: 'Todavía no hay cortes. Cuando cierres la caja, aquí queda el primero.',
  foco: CORTES,
};

/** Abre la ventana del corte, enseña algo de ella y la cierra: la caja sigue abierta. */
const alHacerCorte = (...pasos: readonly PasoDeTutorial[]) =>
  enElCorte(
    [HACER_CORTE, CAJA_ABIERTA],
    { di: 'Toco Hacer corte.', foco: HACER_CORTE, durante: [clicEn('toco', HACER_CORTE)] },
    ...pasos,
    PASO_CERRAR_SI_HAY_VENTANA,
  );

/** Entra a la pestaña, dice algo de su filtro y regresa. */
const enMovimientos = (di: string) =>
  enOtraPestana({ pestana: MOVIMIENTOS, di: 'Entro a la pestaña Movimientos.' }, REGRESO_AL_CORTE, {
    di,
    foco: FILTRO,
  });

/**
 * The order of alternatives matters. In 'abrir-caja' the open button is tried first, then Hacer
 * corte, which means the till is already open, and only when neither is there does it speak of a
 * missing permission. The first text of each cue repeats words of its own `di`, apart from
 * capitals, so rewording a sentence means checking its cues. In 'corte' the voice names two notes
 * of 500 and four of 100, 1,400 in all, and the cues type '2' and '4' into `billete(1)` and
 * `billete(3)`; those positions must keep matching the spoken notes.
 */
export const TEMA_CAJA: TemaDelManual = {
  id: 'caja',
  titulo: 'Caja y dinero',
  desc: 'Abrir, cerrar, contar y mover efectivo',
  tutoriales: [
    crearExplicacion(
      'abrir-caja',
      'Abrir la caja',
      'flujo-caja',
      'abrir caja fondo inicial empezar turno abro empiezo dia',
      [
        {
          ...PASO_PESTANA_CORTE,
          di: 'La caja se abre aquí. Si está cerrada, también la abres desde el punto de venta.',
        },
        {
          si: ABRIR_CAJA,
          di: 'Toco Abrir caja.',
          foco: ABRIR_CAJA,
          durante: [clicEn('toco', ABRIR_CAJA)],
          sino: {
            si: HACER_CORTE,
            di: 'Tu caja ya está abierta. Por eso aquí dice Hacer corte, que es para cerrarla.',
            foco: HACER_CORTE,
            sino: SIN_PERMISO,
          },
        },
        {
          si: FONDO,
          di: 'El fondo es el dinero con que empiezas, para dar cambio. Escribo ochocientos pesos. Con este botón se abre, pero yo no lo toco.',
          foco: FONDO,
          durante: [
            escribirEn('escribo', entradaDeCampo('Fondo inicial'), '800'),
            alumbrarEn('con este botón', enVentana('.btn-primary')),
          ],
        },
        PASO_CERRAR_SI_HAY_VENTANA,
        {
          di: 'Puedes abrirla varias veces al día, y cada turno cuadra aparte. Para abrir otro, primero cierras el que tienes.',
          foco: CORTE,
        },
      ],
    ),
    crearExplicacion(
      'corte',
      'Hacer el corte de caja',
      'flujo-caja',
      'corte caja cerrar cuadrar arqueo contar hago cierro cuento turno dia',
      alHacerCorte(
        {
          si: MODOS_DE_CONTAR,
          di: 'Hay dos maneras de contar. En Arqueo exacto dices cuántos billetes y monedas hay. En Corte rápido escribes el total.',
          foco: MODOS_DE_CONTAR,
          durante: [alumbrarEn('arqueo exacto', ARQUEO), alumbrarEn('corte rápido', CORTE_RAPIDO)],
        },
        {
          si: BILLETES_Y_MONEDAS,
          di: 'Por ejemplo, hay dos billetes de quinientos y cuatro de cien. Yo los sumo, y aquí queda el total.',
          foco: BILLETES_Y_MONEDAS,
          durante: [
            escribirEn('dos billetes', billete(1), '2'),
            escribirEn('cuatro', billete(3), '4'),
            alumbrarEn('aquí queda', TOTAL_CONTADO),
          ],
        },
        {
          si: LO_QUE_SE_QUEDA,
          di: 'Luego dices cuánto se queda para mañana. Si no cuadra, te digo cuánto falta o sobra, y queda apuntado.',
          foco: LO_QUE_SE_QUEDA,
        },
      ),
    ),
    crearExplicacion(
      'ciegas',
      'El corte a ciegas',
      'configuracion',
      'corte a ciegas cajero contar sin ver empleado esconder cuanto debe haber',
      [
        pasoAbrirGrupoDeAjustes('caja', 'Caja'),
        {
          di: 'Si lo prendes, quien cierra la caja cuenta el dinero sin ver cuánto debe haber. Así nadie acomoda la cuenta para que salga.',
          foco: anclaDeAjusteRequerida('Corte a ciegas'),
        },
      ],
    ),
    crearExplicacion(
      'sacar',
      'Sacar dinero del cajón',
      'flujo-caja',
      'sacar dinero retiro gasto pago repartidor saco caja efectivo pagar quitar quito tomar tomo agarrar',
      enElCorte(
        SACAR,
        {
          di: 'Cada vez que saques dinero, toca Sacar dinero. Así el corte cuadra.',
          foco: SACAR,
        },
        {
          di: 'Te pregunto para qué es: pagarle a un proveedor, un gasto de la tienda, o dinero para ti. Lo que es para ti no cuenta como gasto.',
          foco: SACAR,
        },
      ),
    ),
    crearExplicacion(
      'meter',
      'Meter dinero al cajón',
      'flujo-caja',
      'meter dinero cambio ingreso cajon meto caja efectivo agregar monedas feria',
      enElCorte(METER, {
        di: 'Con Meter dinero apuntas lo que entra al cajón y no es una venta. Por ejemplo, el cambio que trajiste del banco.',
        foco: METER,
      }),
    ),
    crearExplicacion(
      'corregir-corte',
      'Corregir el conteo de un corte',
      'flujo-caja',
      'corregir corte conteo error caja cerrada corrijo conte mal equivoque cambiar',
      enElCorte(CORREGIR, {
        di: 'Abajo están los cortes de antes. Si contaste mal, tocas Corregir, pones la cantidad buena y dices por qué. La primera cuenta no se borra.',
        foco: CORREGIR,
        sino: SIN_CORTES,
      }),
    ),
    crearExplicacion(
      'movimientos',
      'Ver todo lo que entró y salió',
      'flujo-caja',
      'movimientos historial dinero entradas salidas veo quien movio',
      enMovimientos(
        'Aquí está lo que entró y salió sin ser venta: quién lo hizo, qué día y a qué hora. Con este botón ves solo lo que buscas.',
      ),
    ),
    crearExplicacion(
      'desglose',
      'De dónde sale lo que debe haber en el cajón',
      'flujo-caja',
      'cuanto dinero hay caja efectivo cuenta suma esperado total no cuadra falto falta sobro sobra',
      enElCorte(
        DESGLOSE,
        {
          di: 'Esta es la cuenta. Empieza con el fondo. Le sumo las ventas en efectivo, y los abonos de fiado.',
          foco: DESGLOSE,
          durante: [
            alumbrarEn('el fondo', filaDeDesglose('Fondo inicial')),
            alumbrarEn('las ventas', filaDeDesglose('Ventas cobradas')),
            alumbrarEn('los abonos', filaDeDesglose('Abonos de fiado')),
          ],
        },
        {
          di: 'También lo que metiste. Luego le quito lo que sacaste, y ahí está: eso debe haber en el cajón.',
          foco: filaDeDesglose('Otras entradas'),
          durante: [
            alumbrarEn('le quito', filaDeDesglose('Salidas de caja')),
            alumbrarEn('ahí está', filaDeDesglose('Total en el cajón')),
          ],
        },
      ),
    ),
    crearExplicacion(
      'corte-rapido',
      'Hacer el corte rápido, sin contar billetes',
      'flujo-caja',
      'hago cerrar cierro caja total de una vez prisa monedas',
      alHacerCorte({
        si: MODOS_DE_CONTAR,
        di: 'Escojo Corte rápido. Aquí escribes todo el dinero que contaste, sin decir cuántos billetes hay de cada uno.',
        foco: CORTE_RAPIDO,
        durante: [
          clicEn('escojo', CORTE_RAPIDO),
          alumbrarEn('aquí escribes', campoEnVentana('Efectivo contado')),
        ],
      }),
    ),
    crearExplicacion(
      'dejar-cajon',
      'Qué dejar en el cajón al cerrar',
      'flujo-caja',
      'dejo cuanto fondo mañana siguiente turno cambio retirar llevar dinero caja',
      alHacerCorte({
        si: LO_QUE_SE_QUEDA,
        di: 'Aquí dices cuánto se queda para mañana: lo mismo con que abriste, nada, o lo que tú quieras. Lo demás lo sacas del cajón.',
        foco: LO_QUE_SE_QUEDA,
      }),
    ),
    crearExplicacion(
      'cortes-anteriores',
      'Ver e imprimir los cortes anteriores',
      'flujo-caja',
      'veo imprimo corte caja ayer pasado historial falto sobro dinero diferencia otro dia',
      enElCorte(
        `${CORTES} table`,
        {
          di: 'Aquí están los cortes de antes: quién lo hizo, cuánto debía haber y cuánto contó. En rojo faltó dinero, y en verde sobró.',
          foco: CORTES,
          sino: SIN_CORTES,
        },
        {
          di: 'Con Ver lo abres completo. Y si tienes ticketera, junto está el botón para imprimirlo.',
          foco: VER,
        },
      ),
    ),
    crearExplicacion(
      'ganancia-cobrada',
      'Ganancia cobrada y ganancia generada',
      'flujo-caja',
      'diferencia cuanto gane gano utilidad fiado turno que es significa',
      enElCorte(GANANCIA_COBRADA, {
        di: 'La ganancia cobrada es la que ya te pagaron. La generada cuenta todo lo que vendiste, hasta lo fiado. Por eso esta puede ser menos.',
        foco: GANANCIA_COBRADA,
      }),
    ),
    crearExplicacion(
      'movimientos-turno',
      'Ver los movimientos del turno',
      'flujo-caja',
      'veo hoy quien abrio cajon saco metio dinero salidas entradas',
      enElCorte('.fc-sub', {
        di: 'Aquí está lo que se movió en este turno: el dinero que se sacó o se metió, y cada vez que se abrió el cajón sin vender. Dice quién y a qué hora.',
        foco: '.fc-sub',
        sino: {
          si: CAJA_ABIERTA,
          di: 'En este turno no se ha movido nada. Si sacas o metes dinero, lo ves aquí abajo.',
          foco: DESGLOSE,
        },
      }),
    ),
    crearExplicacion(
      'filtro-movimientos',
      'Buscar un movimiento por tipo',
      'flujo-caja',
      'busco encontrar encuentro filtrar filtro ver solo mermas pagos proveedor retiros gastos',
      enMovimientos(
        'Aquí escoges qué ver: nada más las mermas, los pagos de mercancía o los cambios de precio. Junto a cada uno dice cuántos hay.',
      ),
    ),
  ],
};

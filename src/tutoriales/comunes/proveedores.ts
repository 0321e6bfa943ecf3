/*
 * Contains the supplier walkthroughs: filtering the list, registering a payment and adding a new
 * supplier. The last two go through siSePuede with the button that opens their window, and both
 * finish with pasoCerrarSinGuardar, so whoever uses them does not have to add a closing step.
 */
import {
  alumbrarEn,
  buscado,
  campoEnVentana,
  clicEn,
  entradaDeCampo,
  enVentana,
  escribirEn,
  pasoCerrarSinGuardar,
  siSePuede,
} from '../pasos/armar.ts';
import type { PasoDeTutorial } from '../pasos/tipos.ts';

/** Lo que se hace con los proveedores: lo enseñan el recorrido de Abastecimiento y el Manual. */

const TODOS = buscado('.abas-filtro-op', 'Todos');

/**
 * The filter is set and removed within one sentence, so marca, deshaz and limpia sit on the same
 * step. deshaz covers a stop between 'toco' and 'regreso', when the list would still be showing
 * only those owed money.
 */
export const PASO_FILTRAR_PROVEEDORES: PasoDeTutorial = {
  marca: 'filtro-de-proveedores',
  deshaz: [{ clic: TODOS }],
  limpia: 'filtro-de-proveedores',
  di: 'Los buscas por su nombre, o con estos botones. Toco Les debes, y quedan los que esperan su pago. Regreso a Todos, y salen los demás.',
  foco: '[aria-label="Buscar proveedor por nombre"]',
  durante: [
    alumbrarEn('estos botones', '.abas-filtro'),
    clicEn('toco', buscado('.abas-filtro-op', 'Les debes')),
    clicEn('regreso', TODOS),
  ],
};

/** Apagado si no se le debe nada. */
export const PAGAR_AL_PROVEEDOR = '.prov-cabeza .btn-sereno';
/**
 * Unlike PAGAR_AL_PROVEEDOR, this does not match a disabled button. As the condition of the
 * payment script, it leaves the whole script out when nothing is owed.
 */
const PAGAR = '.prov-cabeza .btn-sereno:not(:disabled)';
const PAGAR_TODO = enVentana('.opt', 'Pagar todo');

/** En la ficha de un proveedor. */
export const GUION_PAGAR_PROVEEDOR = siSePuede(PAGAR, 'pagar-proveedor', [
  {
    di: 'Para pagarle, toco Registrar pago.',
    foco: PAGAR,
    durante: [clicEn('toco', PAGAR)],
  },
  {
    di: 'Pones cuánto le pagas, todo o una parte. Luego, de dónde sale el dinero. Si es del cajón, tu corte ya lo toma en cuenta.',
    foco: enVentana('.modal-b'),
    durante: [
      // Nada más llena el monto.
      clicEn('todo', PAGAR_TODO, { seguro: true }),
      alumbrarEn('de dónde', [
        enVentana('.origen > h4'),
        enVentana('[aria-label="¿Con qué dinero se paga?"]'),
      ]),
    ],
  },
  pasoCerrarSinGuardar(),
]);

export const PROVEEDOR_NUEVO = '[data-guia=abas-proveedor-nuevo]';

/**
 * Each value is typed as its words are said, so "quince" and '15' must change together, as must
 * lunes and jueves with Lun and Jue. Guardar proveedor is lit up without a click, and the closing
 * step then discards the example.
 */
export const GUION_PROVEEDOR_NUEVO = siSePuede(PROVEEDOR_NUEVO, 'proveedor-nuevo', [
  {
    di: 'Si alguien te empieza a surtir, lo apuntas en Nuevo proveedor. Lo abro.',
    foco: PROVEEDOR_NUEVO,
    durante: [clicEn('lo abro', PROVEEDOR_NUEVO)],
  },
  {
    di: 'Pones su nombre, por ejemplo, Distribuidora Ruiz, o como tú le digas. Luego su teléfono, para escribirle por WhatsApp desde aquí.',
    foco: [campoEnVentana('Nombre'), campoEnVentana('Teléfono')],
    durante: [
      escribirEn('por ejemplo', entradaDeCampo('Nombre'), 'Distribuidora Ruiz'),
      escribirEn('su teléfono', entradaDeCampo('Teléfono'), '5550104738'),
    ],
  },
  {
    di: 'Si te da días para pagarle, dime cuántos. Pongo quince. Si le pagas cuando te entrega, déjalo en cero.',
    foco: campoEnVentana('Días de crédito'),
    durante: [escribirEn('pongo', entradaDeCampo('Días de crédito'), '15')],
  },
  {
    di: '¿Qué días pasa? Marco lunes y jueves. Esos días te recuerdo qué pedirle.',
    foco: enVentana('.opt', undefined, { todos: true }),
    durante: [clicEn('lunes', enVentana('.opt', 'Lun')), clicEn('jueves', enVentana('.opt', 'Jue'))],
  },
  {
    di: 'Ya nada más tocas Guardar proveedor. Yo no lo toco, porque este es de ejemplo.',
    foco: enVentana('button', 'Guardar proveedor'),
  },
  pasoCerrarSinGuardar(),
]);

/*
 * Provides the steps that explain the inventory list: the low margin notice, the search and the
 * detail window. The first two work in pairs: one step changes the list and leaves a mark, and the
 * next runs with that mark, puts the list back and clears it. The detail steps change nothing and
 * each depends on its part of the window being there.
 */
import { alumbrarEn, buscado, clicEn, enVentana, escribirEn } from '../pasos/armar.ts';
import type { PasoDeTutorial } from '../pasos/tipos.ts';
import { BUSCADOR_DE_PRODUCTO as BUSCADOR, PRIMERA_FILA_DE_INVENTARIO as FILA } from './secciones.ts';

/** La lista del inventario: lo que enseñan su recorrido y el Manual. */

export const TABLA_DE_INVENTARIO = '.inv-tabla';
/**
 * Looked for inside the first row, so the button opens that product and not another one.
 */
export const VER_DETALLES = buscado('.res-boton', 'Ver detalles', { dentro: FILA });

/** Los avisos de promociones se ven igual que el de los productos que dejan poco. */
const DEJAN_POCO = buscado('.margen-aviso', 'del margen');
const REVISAR = buscado('.margen-aviso .res-boton', 'Revisar productos');
/**
 * The same button as REVISAR under its second label. After the click REVISAR no longer matches, so
 * undoing has to look for this text.
 */
const VER_TODOS = buscado('.margen-aviso .res-boton', 'Ver todos');

/**
 * Without the notice the first step is skipped, the 'margen' mark is never set, and the second
 * does not run either.
 */
export const PASOS_POCO_MARGEN: readonly PasoDeTutorial[] = [
  {
    si: REVISAR,
    marca: 'margen',
    deshaz: [{ clic: VER_TODOS }],
    di: 'Este aviso te dice cuántos productos te dejan muy poco. Toco Revisar productos, y la lista se queda solo con esos, para que les subas el precio.',
    foco: DEJAN_POCO,
    durante: [clicEn('toco', REVISAR), alumbrarEn('la lista', TABLA_DE_INVENTARIO)],
  },
  {
    cuando: 'margen',
    limpia: 'margen',
    di: 'El mismo botón ahora dice Ver todos. Lo toco, y regresan los demás. Cuánto le quieres ganar a cada cosa se pone en Configuración.',
    foco: VER_TODOS,
    durante: [clicEn('lo toco', VER_TODOS)],
  },
];

/**
 * The text typed comes from the name in the first row, so the search has at least one product to
 * find: if that row says "Arroz", the start of that name is typed and that row stays. With an
 * empty list neither step runs.
 */
export const PASOS_BUSCAR_PRODUCTO: readonly PasoDeTutorial[] = [
  {
    si: buscado('.inv-tabla tbody tr .inv-nombre'),
    marca: 'buscar-inv',
    deshaz: [{ escribe: BUSCADOR, valor: '' }],
    di: 'Para encontrar un producto, pásalo por el lector o pon su nombre. Escribo el principio de uno, y la lista se queda con los que se parecen.',
    foco: BUSCADOR,
    durante: [
      escribirEn('escribo', BUSCADOR, { de: buscado('.inv-tabla tbody tr .inv-nombre') }),
      alumbrarEn('la lista', TABLA_DE_INVENTARIO),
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

/** Lo que se abre con "Ver detalles". */
export const PASOS_FICHA_DE_PRODUCTO: readonly PasoDeTutorial[] = [
  {
    si: enVentana('.table'),
    di: 'Aquí está lo que has vendido de este producto: hoy, en los últimos siete días y en los últimos treinta. Cuánto entró y cuánto ganaste.',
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
];

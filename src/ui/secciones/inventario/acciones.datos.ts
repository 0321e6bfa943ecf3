/*
 * Defines the inventory actions and the tools its menu offers. The list of ids that open a window
 * is the source of the type, so adding one there widens both the view and the tool types.
 */
import type { TareaDe } from '../../../reglas/configuracion/tareas.datos.ts';
import { IconClock, IconFile, type Icono, IconTag, IconTrash } from '../../componentes/iconos/iconos.ts';

export type AccionDeInventario = TareaDe<'inventario'> | 'intercambio' | 'herramientas';

/** Las que se abren desde el menú de herramientas y vuelven a él. */
export const HERRAMIENTAS_EN_MENU = ['baja', 'categorias', 'historial', 'importar'] as const;
export type HerramientaEnMenu = (typeof HERRAMIENTAS_EN_MENU)[number];

export interface HerramientaDeInventario {
  /**
   * Exporting is kept apart because it opens no window to come back from.
   */
  id: HerramientaEnMenu | 'exportar';
  detalle: string;
  Icono: Icono;
}

/**
 * The menu keeps this order, and its first permitted entry receives the focus.
 */
export const HERRAMIENTAS_INVENTARIO: readonly HerramientaDeInventario[] = [
  { id: 'baja', detalle: 'Lo que ya no vas a vender', Icono: IconTrash },
  { id: 'categorias', detalle: 'Cambia sus nombres', Icono: IconTag },
  { id: 'historial', detalle: 'Mira y revierte lo que se cambió', Icono: IconClock },
  { id: 'importar', detalle: 'Trae tu lista de productos', Icono: IconFile },
  { id: 'exportar', detalle: 'Guarda tu inventario en un archivo', Icono: IconFile },
];

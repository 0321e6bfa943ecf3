import { IconClock, IconFile, type Icono, IconTag, IconTrash } from '../../piezas/iconos/iconos.ts';

/** Lo que otra pantalla puede pedir que se abra aquí. */
export const ACCIONES_INVENTARIO = [
  'reabastecer',
  'merma',
  'conteo',
  'promo',
  'nuevo',
  'importar',
  'editar',
  'baja',
  'historial',
  'categorias',
] as const;

export type AccionDeInventario = (typeof ACCIONES_INVENTARIO)[number] | 'intercambio' | 'herramientas';

/** Las que se abren desde el menú de herramientas y vuelven a él. */
export const HERRAMIENTAS_EN_MENU = ['baja', 'categorias', 'historial', 'importar'] as const;
export type HerramientaEnMenu = (typeof HERRAMIENTAS_EN_MENU)[number];

export interface HerramientaDeInventario {
  id: HerramientaEnMenu | 'exportar';
  nombre: string;
  detalle: string;
  Icono: Icono;
  /** El atajo que hace lo mismo. */
  tecla?: string;
}

export const HERRAMIENTAS_INVENTARIO: readonly HerramientaDeInventario[] = [
  {
    id: 'baja',
    nombre: 'Dar de baja',
    detalle: 'Lo que ya no vas a vender',
    Icono: IconTrash,
    tecla: 'dar-baja',
  },
  {
    id: 'categorias',
    nombre: 'Categorías',
    detalle: 'Cambia sus nombres',
    Icono: IconTag,
    tecla: 'categorias',
  },
  {
    id: 'historial',
    nombre: 'Historial de cambios',
    detalle: 'Mira y revierte lo que se cambió',
    Icono: IconClock,
    tecla: 'historial-cambios',
  },
  {
    id: 'importar',
    nombre: 'Importar de Excel',
    detalle: 'Trae tu lista de productos',
    Icono: IconFile,
  },
  {
    id: 'exportar',
    nombre: 'Exportar a Excel',
    detalle: 'Guarda tu inventario en un archivo',
    Icono: IconFile,
  },
];

import type { IdPermiso } from './permisos.datos.ts';

/**
 * Lo que se abre para hacer algo, con el permiso que pide. Lo pregunta cada puerta que lleva ahí (un botón, un atajo,
 * el buscador), antes de que alguien llene una ventana que la tienda no le va a aceptar.
 */
export const PERMISO_DE_TAREA = {
  nuevo: 'altaProductos',
  reabastecer: 'reabastecer',
  merma: 'mermas',
  conteo: 'mermas',
  editar: 'editarProductos',
  baja: 'bajas',
  categorias: 'editarProductos',
  historial: 'editarProductos',
  importar: 'importar',
  exportar: 'importar',
  promo: 'promociones',
  intercambio: 'bajas',
  'abrir-caja': 'caja',
  efectivo: 'efectivo',
  cliente: 'clientes',
  abono: 'fiar',
  devolucion: 'devoluciones',
} as const satisfies Readonly<Record<string, IdPermiso>>;

export type Tarea = keyof typeof PERMISO_DE_TAREA;

import type { IdPermiso } from './permisos.datos.ts';
import type { IdSeccion } from './secciones.ts';

/**
 * Lo que se abre para hacer algo. Lo lee cada puerta que lleva ahí (un botón, un atajo, el buscador): cómo se llama, qué
 * permiso pide antes de que alguien llene una ventana que la tienda no le va a aceptar, y quién la abre.
 */
export interface FichaDeTarea {
  /** Como se lee en su botón. */
  nombre: string;
  permiso?: IdPermiso;
  /** La sección que la abre cuando se le pide; sin ella, solo la abre su botón. */
  modulo?: IdSeccion;
  vista?: string;
  /** No abre nada: lo que se teclee enseguida no es para ella. */
  sinVentana?: true;
}

const CORTE = { permiso: 'caja', modulo: 'flujo-caja', vista: 'corte' } as const;
const GASTOS = { permiso: 'efectivo', modulo: 'flujo-caja', vista: 'gastos' } as const;

const LISTA = {
  nuevo: { nombre: 'Producto nuevo', permiso: 'altaProductos', modulo: 'inventario' },
  reabastecer: { nombre: 'Reabastecer', permiso: 'reabastecer', modulo: 'inventario' },
  merma: { nombre: 'Registrar merma', permiso: 'mermas', modulo: 'inventario' },
  conteo: { nombre: 'Pesar o contar', permiso: 'mermas', modulo: 'inventario' },
  editar: { nombre: 'Editar productos', permiso: 'editarProductos', modulo: 'inventario' },
  baja: { nombre: 'Dar de baja', permiso: 'bajas', modulo: 'inventario' },
  almacen: { nombre: 'Aún en almacén', permiso: 'bajas', modulo: 'inventario' },
  categorias: { nombre: 'Categorías', permiso: 'editarProductos', modulo: 'inventario' },
  historial: { nombre: 'Historial de cambios', permiso: 'editarProductos', modulo: 'inventario' },
  importar: { nombre: 'Importar de Excel', permiso: 'importar', modulo: 'inventario' },
  exportar: { nombre: 'Exportar a Excel', permiso: 'importar' },
  promo: { nombre: 'Promociones', permiso: 'promociones', modulo: 'inventario' },

  intercambio: {
    nombre: 'Intercambio',
    permiso: 'bajas',
    modulo: 'abastecimiento',
    vista: 'proveedores',
  },

  'abrir-caja': { nombre: 'Abrir caja', ...CORTE },
  'cerrar-caja': { nombre: 'Hacer corte', ...CORTE },
  gasto: { nombre: 'Registrar gasto', ...GASTOS },
  ingreso: { nombre: 'Registrar ingreso externo', ...GASTOS },
  salida: { nombre: 'Sacar dinero', ...GASTOS },
  entrada: { nombre: 'Meter dinero', ...GASTOS },
  'pago-proveedor': { nombre: 'Pago a un proveedor', ...GASTOS, permiso: 'proveedores' },
  'gasto-del-cajon': { nombre: 'Gasto del negocio', ...GASTOS },
  retiro: { nombre: 'Retiro del dueño', ...GASTOS },

  cobro: { nombre: 'Cobrar', modulo: 'pos' },
  espera: { nombre: 'En espera', modulo: 'pos', sinVentana: true },
  devolucion: { nombre: 'Devolución', permiso: 'devoluciones', modulo: 'pos' },

  cliente: { nombre: 'Cliente nuevo', permiso: 'clientes' },
  abono: { nombre: 'Registrar abono', permiso: 'fiar' },
} as const satisfies Readonly<Record<string, FichaDeTarea>>;

export type Tarea = keyof typeof LISTA;
export const TAREAS: Readonly<Record<Tarea, FichaDeTarea>> = LISTA;

/** Las que esa sección abre cuando se le pide. */
export type TareaDe<S extends IdSeccion> = {
  [T in Tarea]: (typeof LISTA)[T] extends { modulo: S } ? T : never;
}[Tarea];

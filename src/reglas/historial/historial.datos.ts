import type { Producto } from '../../base/tipos/catalogo.ts';

/** Entradas que guarda la tienda; al llegar otra se va la más vieja. */
export const MAX_HISTORIAL = 300;

/** Lo que regresa al revertir cada dato de un producto. Los que faltan no se revierten. */
export const CAMPOS_DESHACER: ReadonlyMap<string, readonly (keyof Producto)[]> = new Map([
  ['Nombre', ['nombre']],
  ['Código', ['codigo']],
  ['Categoría', ['categoria', 'sub']],
  ['Subcategoría', ['sub']],
  ['Proveedor', ['proveedorId']],
  ['Precio', ['precio']],
  ['Medio', ['precioMedio']],
  ['Cuarto', ['precioCuarto']],
  ['Costo', ['costo']],
  ['Mayoreo', ['mayoreo']],
  ['Mínimo', ['minimo']],
  ['Empaque', ['empaque']],
  ['Formas de venta', ['venta']],
  ['Acceso rápido', ['fijo']],
]);

export const ELIGE_CAMBIOS = 'Elige qué cambios quieres revertir.';

/** El dato que dice en qué se cuenta un producto. */
export const CAMPO_DE_UNIDAD = 'Se vende';

/** Dichos en la unidad en que se contaba: en otra no significan lo mismo. */
export const CAMPOS_EN_SU_UNIDAD: ReadonlySet<string> = new Set([
  'Precio',
  'Medio',
  'Cuarto',
  'Costo',
  'Mayoreo',
  'Mínimo',
  'Empaque',
  'Formas de venta',
]);

/** Cómo se lee "Medio" o "Cuarto" cuando el producto no se vende así. */
export const NO_SE_OFRECE = 'No se ofrece';

export const NO_SE_DESHACE_DINERO =
  'Movió dinero: se corrige con su propia operación para que el corte siga cuadrando.';

export const NO_SE_DESHACE_UNIDAD =
  'Cambió cómo se cuenta: se corrige editando el producto y con Pesar o contar.';

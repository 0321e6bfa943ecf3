/*
 * Maps an entity kind to how its records are listed from the store, which detail tells two of them
 * apart, and where the app can lead after a change. The engine looks up the chosen id in `lista`,
 * and once the value is saved passes the record to `destino`, unless the field brings a
 * destination of its own. Fixed expenses and fixed income go through one helper that filters the
 * recurring ones and gives them a name. Shop and device settings have no list to choose from.
 */
import { formatearPesos } from '../../base/formatos.ts';
import type { Gasto } from '../../base/tipos/caja.ts';
import type { Cliente } from '../../base/tipos/clientes.ts';
import { ATAJOS } from '../../reglas/configuracion/atajos.datos.ts';
import { TODOS_LOS_ATAJOS } from './ajustes/atajo.ts';
import type { IdDeEntidad } from './campos.datos.ts';
import type { Editable, EntidadEditable } from './tipos.ts';

/**
 * `concepto` is optional so that one helper can name both expenses and income.
 */
type ConConcepto = Gasto & { concepto?: string };

/** Los que se repiten, con algo que los nombre. */
const fijos = (registros: readonly ConConcepto[]): (Gasto & Editable)[] =>
  registros
    .filter(({ tipo }) => tipo === 'recurrente')
    .map((registro) => ({
      ...registro,
      nombre: registro.descripcion || registro.concepto || registro.categoria || 'Sin nombre',
    }));

/**
 * The cast holds because this is used with lists made by `fijos`, which copies the whole record,
 * `monto` included.
 */
const deCuanto = (registro: Editable): string => formatearPesos((registro as ConConcepto & Editable).monto);

/**
 * For general settings the engine takes the record from `registroDeAjuste`, so an empty list here
 * does not block them.
 */
const NINGUNO: readonly Editable[] = [];

export const ENTIDADES_EDITABLES: Readonly<Record<IdDeEntidad, EntidadEditable>> = {
  producto: {
    que: 'producto',
    rotulo: 'Producto',
    plural: 'productos dados de alta',
    lista: ({ productos }) => productos,
    destino: ({ id, nombre }) => ({ modulo: 'inventario', productoId: id, etiqueta: nombre }),
  },
  cliente: {
    que: 'cliente',
    rotulo: 'Cliente',
    plural: 'clientes en la libreta',
    lista: ({ clientes }) => clientes,
    senas: (registro) => (registro as Cliente).referencia,
    destino: ({ id, nombre }) => ({ modulo: 'fiado', clienteId: id, etiqueta: nombre }),
  },
  proveedor: {
    que: 'proveedor',
    rotulo: 'Proveedor',
    plural: 'proveedores',
    lista: ({ proveedores }) => proveedores,
    destino: ({ id, nombre }) => ({
      modulo: 'abastecimiento',
      vista: 'proveedores',
      proveedorId: id,
      etiqueta: nombre,
    }),
  },
  categoria: {
    que: 'categoría',
    rotulo: 'Categoría',
    plural: 'categorías',
    lista: ({ categorias }) => categorias,
    destino: ({ nombre }) => ({ modulo: 'configuracion', vista: 'inventario', etiqueta: nombre }),
  },
  gasto: {
    que: 'gasto fijo',
    rotulo: 'Gasto fijo',
    plural: 'gastos fijos',
    // `fijos` builds new objects on each call, so a record from an earlier call must be matched by
    // id, not by reference.
    lista: ({ gastos }) => fijos(gastos),
    senas: deCuanto,
    destino: ({ id, nombre }) => ({ modulo: 'flujo-caja', vista: 'gastos', gastoId: id, etiqueta: nombre }),
  },
  ingreso: {
    que: 'ingreso fijo',
    rotulo: 'Ingreso fijo',
    plural: 'ingresos fijos',
    lista: ({ ingresos }) => fijos(ingresos),
    senas: deCuanto,
    destino: ({ id, nombre }) => ({
      modulo: 'flujo-caja',
      vista: 'gastos',
      ingresoId: id,
      etiqueta: nombre,
    }),
  },
  empleado: {
    que: 'persona del equipo',
    rotulo: 'Persona',
    plural: 'accesos para tu equipo (eso es «Crear acceso de empleado»)',
    lista: ({ accesos }) => accesos,
    destino: ({ nombre }) => ({ modulo: 'empleados', etiqueta: nombre }),
  },
  atajo: {
    que: 'atajo',
    rotulo: 'Atajo',
    // The entry standing for the whole set goes in the same list, so it is found by id like a
    // single shortcut.
    lista: () => [...ATAJOS, TODOS_LOS_ATAJOS],
    destino: () => ({ modulo: 'configuracion', vista: 'atajos', etiqueta: 'Atajos' }),
  },
  tienda: { que: 'tienda', rotulo: 'La tienda', lista: () => NINGUNO, destino: () => null },
  pantalla: { que: 'equipo', rotulo: 'Este equipo', lista: () => NINGUNO, destino: () => null },
};

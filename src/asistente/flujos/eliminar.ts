/*
 * Deletes a supplier, an expense or an income after finding it in the current data. The kind
 * selects a list, `derivar` looks up the id in it, and the rest of the flow works from the record
 * found, so an id with no match cannot reach the store. `objecion` explains beforehand why a
 * deletion is refused, while `ejecutar` goes by the store's own answer.
 */
import { formatearFecha, formatearPesos } from '../../base/formatos.ts';
import { contarCon } from '../../base/texto.ts';
import type { Gasto } from '../../base/tipos/caja.ts';
import { conceptoDeRegistro, problemaAlEliminar } from '../../reglas/caja/gastos.ts';
import { deudaProveedor } from '../../reglas/proveedores/deudas.ts';
import type { ContextoFlujo } from '../../ui/compartido/guiado/contexto.ts';
import { idDe, unaDe } from '../../ui/compartido/guiado/lecturas.ts';
import {
  type Candidato,
  type FlujoGuiado,
  noSeHizo,
  type RenglonResumen,
  seHizo,
} from '../../ui/compartido/guiado/tipos.ts';
import { PASOS_ELIMINAR } from './eliminar.pasos.tsx';

/**
 * The single source for both the `TipoBorrable` type and the check made on incoming data.
 */
const TIPOS = ['proveedor', 'gasto', 'ingreso'] as const;
export type TipoBorrable = (typeof TIPOS)[number];

export type DatosEliminar = {
  que: TipoBorrable | null;
  id: string | null;
};

/**
 * Suppliers carry neither extra field. For expenses and incomes, `movCajaId` links to the cash
 * movement and `tipo` tells the recurring ones apart.
 */
export interface RegistroBorrable extends Candidato, Partial<Pick<Gasto, 'tipo' | 'movCajaId'>> {}

export interface EliminarDerivado {
  lista: readonly RegistroBorrable[];
  x: RegistroBorrable | null;
}

/** "Luz · Recibo de agosto · $500.00 · lun, 3 de agosto". */
function conNombre(registro: Gasto): RegistroBorrable {
  const { id, categoria, monto, fechaRegistro, tipo, movCajaId } = registro;
  // The set drops a concept that repeats the category, so 'Gas' with concept 'Gas ' gives 'Gas'
  // once. Trimming has to happen first or the two would count as different.
  const que = new Set([categoria, conceptoDeRegistro(registro)].map((texto) => texto?.trim()));
  // A recurring record with no date shows 'fijo'; with any other type the value is false and is
  // filtered out of the name.
  const cuando = fechaRegistro ? formatearFecha(fechaRegistro) : tipo === 'recurrente' && 'fijo';
  const nombre = [[...que].filter(Boolean).join(' · ') || 'Sin nombre', formatearPesos(monto), cuando];
  return { id, tipo, movCajaId, nombre: nombre.filter(Boolean).join(' · ') };
}

type ConRegistros = Pick<ContextoFlujo, 'proveedores' | 'gastos' | 'ingresos'>;

/** Lo que se puede borrar de una clase; nada si no es una de las tres. */
export function registrosBorrables(
  { proveedores, gastos, ingresos }: ConRegistros,
  que: unknown,
): readonly RegistroBorrable[] {
  if (que === 'proveedor') return proveedores.map(({ id, nombre }) => ({ id, nombre }));
  if (que === 'gasto') return gastos.map(conNombre);
  return que === 'ingreso' ? ingresos.map(conNombre) : [];
}

const TITULOS: Readonly<Record<TipoBorrable, string>> = {
  proveedor: 'Proveedor',
  gasto: 'Gasto',
  ingreso: 'Ingreso',
};

function resumen({ que }: DatosEliminar, { x }: EliminarDerivado): RenglonResumen[] {
  // Without a record found there is nothing to confirm, so the summary stays empty.
  if (!x || !que) return [];
  return [
    { clave: 'que', etiqueta: TITULOS[que], valor: x.nombre, fuerte: true },
    {
      clave: 'como',
      etiqueta: 'Se hace',
      valor: x.movCajaId ? 'Borrarlo junto con su movimiento de efectivo' : 'Borrarlo',
      tono: 'warn',
    },
    {
      clave: 'fijo',
      etiqueta: 'Ojo',
      valor: x.tipo === 'recurrente' ? 'Si solo ya no se paga, PAUSARLO conserva los meses anteriores' : null,
      tono: 'warn',
    },
  ];
}

function objecion({ que }: DatosEliminar, { x }: EliminarDerivado, ctx: ContextoFlujo): string | null {
  if (!x || !que) return null;
  // Expenses and incomes are judged by their cash movement against those of the current shift; one
  // from a closed shift is refused.
  if (que !== 'proveedor')
    return problemaAlEliminar(que, { movCajaId: x.movCajaId ?? null }, ctx.movsDelTurno);
  // A supplier is held back by either debt or products, and the message gives both figures even
  // when one is zero.
  const deuda = deudaProveedor(ctx.recepciones, x.id);
  const suyos = ctx.productos.filter(({ proveedorId }) => proveedorId === x.id).length;
  return deuda > 0 || suyos > 0
    ? `${x.nombre} tiene ${formatearPesos(deuda)} pendientes y ${contarCon(suyos, 'producto asignado', 'productos asignados')}. Salda las cuentas y reasigna los productos antes de borrarlo.`
    : null;
}

/** "al proveedor «Norte»", "el gasto «Luz · $500.00»". */
const cual = (que: TipoBorrable, { nombre }: RegistroBorrable): string =>
  `${que === 'proveedor' ? 'al' : 'el'} ${que} «${nombre}»`;

/**
 * Names the store method for each kind, so adding a kind to `TIPOS` fails to compile in `ejecutar`
 * until its action is listed here.
 */
const ACCIONES = {
  proveedor: 'eliminarProveedor',
  gasto: 'eliminarGasto',
  ingreso: 'eliminarIngreso',
} as const;

const NO_SE_PUDO = 'No se pudo borrar, así que no se tocó nada.';

/** Se quita un registro que quedó mal o que ya no existe. */
export const FLUJO_ELIMINAR: FlujoGuiado<DatosEliminar, EliminarDerivado> = {
  id: 'eliminar',
  titulo: 'Borrar un registro',
  rapido: true,
  exito: 'Borrado',
  pasos: PASOS_ELIMINAR,
  // A kind outside the three becomes null, which makes the flow ask for it.
  inicial: ({ que, id }) => ({ que: unaDe(que, TIPOS), id: idDe(id) }),
  // Runs again on fresh context, so a record that has disappeared from the store gives null and
  // its question comes back.
  derivar({ que, id }, ctx) {
    const lista = registrosBorrables(ctx, que);
    return { lista, x: lista.find((registro) => registro.id === id) ?? null };
  },
  resumen,
  objecion,
  ejecutar(tienda, { que }, { x }) {
    if (!que || !x) return noSeHizo(NO_SE_PUDO);
    const borrado = tienda[ACCIONES[que]](x.id);
    // The result may be missing, or may fail without a reason; both cases fall back to the general
    // message.
    if (!borrado?.ok) return noSeHizo((borrado && 'motivo' in borrado && borrado.motivo) || NO_SE_PUDO);
    return seHizo(
      `Listo: borré ${cual(que, x)}.`,
      que === 'proveedor'
        ? { modulo: 'abastecimiento', vista: 'proveedores', etiqueta: 'Proveedores' }
        : { modulo: 'flujo-caja', vista: 'gastos', etiqueta: 'Gastos e ingresos' },
    );
  },
  hecho: (_, { x }) => x?.nombre ?? '',
  // With no record the proposal is empty, so no half-finished sentence is offered.
  propuesta: ({ que }, { x }) => (que && x ? `borrar ${cual(que, x)}` : ''),
};

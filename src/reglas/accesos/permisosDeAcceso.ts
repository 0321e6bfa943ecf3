/*
 * Works out an employee's permissions and sums up a permission list in a short label.
 */
import { type IdPermiso, PERMISOS_DE_FABRICA, TODOS_LOS_PERMISOS } from '../configuracion/permisos.datos.ts';
import { permisosDe } from '../configuracion/permisos.ts';

/** Lo que puede hacer un acceso tomado como empleado. */
export const permisosDeEmpleado = (
  acceso: { id: string },
  config: { equipo: { permisos: Readonly<Record<string, unknown>> } },
): IdPermiso[] => [...permisosDe({ rol: 'empleado', id: acceso.id }, config.equipo.permisos)];

export function resumenDePermisos(permisos: readonly string[]): string {
  // Only the count is compared, so the list must come without repeats or unknown ids. The factory
  // set is then matched id by id, in any order.
  if (permisos.length === TODOS_LOS_PERMISOS.length) return 'Encargado: control total';
  const deFabrica =
    permisos.length === PERMISOS_DE_FABRICA.length &&
    PERMISOS_DE_FABRICA.every((id) => permisos.includes(id));
  return deFabrica ? 'Permisos de fábrica' : `${permisos.length} de ${TODOS_LOS_PERMISOS.length} permisos`;
}

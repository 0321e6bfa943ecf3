import type { IdSeccion } from '../../../reglas/configuracion/secciones.ts';
import { destinoDe, esTareaPedible } from '../../../reglas/configuracion/solicitudes.ts';
import { TAREAS, type Tarea } from '../../../reglas/configuracion/tareas.datos.ts';
import type { EntradaDeBusqueda } from '../tipos.ts';

/** Una entrada escrita a mano. Su camino, como se lee, sale de sus pasos. */
export type EntradaFija = Omit<EntradaDeBusqueda, 'ruta'>;

/** Lo que se encuentra dentro de una sección: todas sus entradas van a ella. */
export const deSeccion = (
  modulo: IdSeccion,
  renglones: readonly Omit<EntradaFija, 'modulo'>[],
): EntradaFija[] =>
  renglones.map((renglon) => ({ ...(renglon.tarea && deTarea(renglon.tarea)), ...renglon, modulo }));

/** El permiso que pide y cómo se abre, que son de la tarea y no de quien la busca. */
function deTarea(tarea: Tarea): Pick<EntradaFija, 'permiso' | 'destino'> {
  const { permiso } = TAREAS[tarea];
  return { ...(permiso && { permiso }), ...(esTareaPedible(tarea) && { destino: destinoDe(tarea) }) };
}

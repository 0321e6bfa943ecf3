import { atajoDeTarea, mostrarCombo } from '../../../reglas/configuracion/atajos.ts';
import type { Tarea } from '../../../reglas/configuracion/tareas.datos.ts';
import { useStore } from '../../../state/publicar/useStore.tsx';

/** La tecla que la tienda tiene para esa acción, como se lee en un botón; nada si no tiene. */
export const useTeclaDeAtajo = (accion: string): string | undefined =>
  useStore((t) => mostrarCombo(t.config.atajos[accion])) || undefined;

/** La tecla que abre esa tarea, igual. */
export const useTeclaDeTarea = (tarea: Tarea): string | undefined =>
  useTeclaDeAtajo(atajoDeTarea(tarea) ?? '');

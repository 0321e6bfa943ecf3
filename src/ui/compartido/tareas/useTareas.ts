import { useCallback } from 'react';
import { textoSinPermiso } from '../../../reglas/configuracion/permisos.ts';
import { TAREAS, type Tarea } from '../../../reglas/configuracion/tareas.datos.ts';
import { useStore } from '../../../state/publicar/useStore.tsx';

/** Lo que la persona puede ponerse a hacer. */
export function useTareas() {
  const { puede, toast } = useStore((t) => ({ puede: t.puede, toast: t.toast }));
  /** Para ofrecerla o no. */
  const puedeHacer = useCallback(
    (tarea: Tarea) => {
      const { permiso } = TAREAS[tarea];
      return !permiso || puede(permiso);
    },
    [puede],
  );
  /** Al llegar a su puerta: si no se puede, dice qué permiso falta. */
  const dejaPasar = useCallback(
    (tarea: Tarea) => {
      const { permiso } = TAREAS[tarea];
      const pasa = puedeHacer(tarea);
      if (!pasa && permiso) toast(textoSinPermiso(permiso), 'bad');
      return pasa;
    },
    [puedeHacer, toast],
  );
  return { puedeHacer, dejaPasar };
}

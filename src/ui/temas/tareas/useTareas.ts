import { useCallback } from 'react';
import { PERMISO_DE_TAREA, type Tarea } from '../../../reglas/configuracion/permisoDeTarea.datos.ts';
import { textoSinPermiso } from '../../../reglas/configuracion/permisos.ts';
import { useStore } from '../../../state/publicar/useStore.tsx';

/** Lo que la persona puede ponerse a hacer. */
export function useTareas() {
  const { puede, toast } = useStore((t) => ({ puede: t.puede, toast: t.toast }));
  /** Para ofrecerla o no. */
  const puedeHacer = useCallback((tarea: Tarea) => puede(PERMISO_DE_TAREA[tarea]), [puede]);
  /** Al llegar a su puerta: si no se puede, dice qué permiso falta. */
  const dejaPasar = useCallback(
    (tarea: Tarea) => {
      const pasa = puedeHacer(tarea);
      if (!pasa) toast(textoSinPermiso(PERMISO_DE_TAREA[tarea]), 'bad');
      return pasa;
    },
    [puedeHacer, toast],
  );
  return { puedeHacer, dejaPasar };
}

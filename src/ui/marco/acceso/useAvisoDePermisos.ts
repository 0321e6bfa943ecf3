import { useEffect, useRef } from 'react';
import { nombrePermiso } from '../../../reglas/configuracion/permisos.ts';
import { useStore } from '../../../state/publicar/useStore.tsx';

/**
 * Con un permiso se van sus pantallas, también la ventana donde se escribía: quien está adentro tiene que saber que no
 * fue una falla.
 */
export function useAvisoDePermisos(): void {
  const { permisos, sesionId, toast } = useStore((t) => ({
    permisos: t.permisos,
    sesionId: t.sesion?.sesionId,
    toast: t.toast,
  }));
  const antes = useRef({ permisos, sesionId });
  useEffect(() => {
    const { permisos: tenia, sesionId: deQuien } = antes.current;
    antes.current = { permisos, sesionId };
    // Quien acaba de entrar no perdió los del anterior.
    if (!sesionId || sesionId !== deQuien) return;
    const quitados = [...tenia].filter((id) => !permisos.has(id)).map((id) => `«${nombrePermiso(id)}»`);
    if (quitados.length === 1) toast(`El dueño te quitó el permiso ${quitados[0]}.`, 'nota');
    else if (quitados.length > 1) toast(`El dueño te quitó ${quitados.length} permisos.`, 'nota');
  }, [permisos, sesionId, toast]);
}

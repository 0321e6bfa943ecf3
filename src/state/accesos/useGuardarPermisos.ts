import { sanearPermisos } from '../../reglas/configuracion/permisos.ts';
import { useStore } from '../publicar/useStore.tsx';

/** Guarda lo que puede hacer una persona; lo demás del equipo queda como está. */
export function useGuardarPermisos(): (accesoId: string, permisos: unknown) => void {
  const { config, guardarConfig } = useStore(({ config, guardarConfig }) => ({ config, guardarConfig }));
  return (accesoId, permisos) => {
    const mapa = { ...config.equipo.permisos, [accesoId]: sanearPermisos(permisos) ?? [] };
    guardarConfig('equipo', { permisos: mapa });
  };
}

import type { IdDe } from '../../base/tipos/comunes.ts';
import { sanearPermisos } from '../../reglas/configuracion/permisos.ts';
import { useStore } from './useStore.tsx';

/** Guarda lo que puede hacer una persona; lo demás del equipo queda como está. Contesta si se aceptó. */
export function useGuardarPermisos(): (accesoId: IdDe<'acceso'>, permisos: unknown) => boolean {
  const tienda = useStore();
  return (accesoId, permisos) => {
    // Se lee al guardar, no al dibujar: en medio pudieron cambiar los permisos de otra persona.
    const mapa = { ...tienda.config.equipo.permisos, [accesoId]: sanearPermisos(permisos) ?? [] };
    return tienda.guardarConfig('equipo', { permisos: mapa });
  };
}

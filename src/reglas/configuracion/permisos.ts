import { type IdPermiso, PERMISOS, PERMISOS_DE_FABRICA, TODOS_LOS_PERMISOS } from './permisos.datos.ts';

const LARGO_ID_ACCESO = 80;

/** Los permisos que existen, en el orden del catálogo y sin repetir; null si no es una lista. */
export function sanearPermisos(lista: unknown): IdPermiso[] | null {
  return Array.isArray(lista) ? TODOS_LOS_PERMISOS.filter((id) => lista.includes(id)) : null;
}

/** Los permisos de cada acceso, sin las entradas que no se entienden. */
export function sanearMapaPermisos(mapa: unknown): Record<string, IdPermiso[]> {
  if (typeof mapa !== 'object' || mapa === null || Array.isArray(mapa)) return {};
  const buenas = Object.entries(mapa).flatMap(([acceso, lista]) => {
    const permisos = sanearPermisos(lista);
    return permisos && acceso.length > 0 && acceso.length <= LARGO_ID_ACCESO
      ? [[acceso, permisos] as const]
      : [];
  });
  return Object.fromEntries(buenas);
}

export function permisosDe(
  persona: { rol: string; id: string },
  mapa: Readonly<Record<string, unknown>> | null | undefined,
): Set<IdPermiso> {
  if (persona.rol === 'dueno') return new Set(TODOS_LOS_PERMISOS);
  if (persona.rol !== 'empleado') return new Set();
  const elegidos = mapa && Object.hasOwn(mapa, persona.id) ? sanearPermisos(mapa[persona.id]) : null;
  return new Set(elegidos ?? PERMISOS_DE_FABRICA);
}

export const nombrePermiso = (id: string): string => PERMISOS.find((p) => p.id === id)?.nombre ?? id;

export const textoSinPermiso = (id: string): string =>
  `No tienes permiso para «${nombrePermiso(id)}». Pídeselo al dueño.`;

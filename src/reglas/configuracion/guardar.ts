import { comoRegistro } from '../../base/registro.ts';
import type { ConfigTienda, SeccionConfig } from '../../base/tipos/config.ts';
import { sanearPermisos } from './permisos.ts';

type Valores = Record<string, unknown>;

export const clavesDistintas = (antes: Valores, ahora: Valores): string[] =>
  [...new Set([...Object.keys(antes), ...Object.keys(ahora)])].filter(
    (clave) => JSON.stringify(antes[clave]) !== JSON.stringify(ahora[clave]),
  );

/**
 * La sección guardada, con los ajustes que son distintos entre `antes` y `ahora`, ya limpios. Lo demás se queda tal
 * cual: otra caja puede tener un Tarvi más nuevo, con ajustes que este no conoce.
 */
export function seccionConCambios<S extends SeccionConfig>(
  guardada: unknown,
  antes: ConfigTienda[S],
  ahora: ConfigTienda[S],
): ConfigTienda[S] {
  const queda = { ...comoRegistro(guardada) };
  const [previos, nuevos] = [comoRegistro(antes), comoRegistro(ahora)];
  for (const clave of clavesDistintas(previos, nuevos)) {
    queda[clave] =
      clave === 'permisos'
        ? permisosConCambios(queda.permisos, comoRegistro(previos.permisos), comoRegistro(nuevos.permisos))
        : nuevos[clave];
  }
  return queda as unknown as ConfigTienda[S];
}

function permisosConCambios(guardados: unknown, antes: Valores, ahora: Valores): Valores {
  const quedan = { ...comoRegistro(guardados) };
  for (const acceso of clavesDistintas(antes, ahora)) {
    const suyos = ahora[acceso] as string[] | undefined;
    if (suyos) quedan[acceso] = [...suyos, ...desconocidos(quedan[acceso])];
    else delete quedan[acceso];
  }
  return quedan;
}

function desconocidos(permisos: unknown): unknown[] {
  const conocidos: readonly unknown[] = sanearPermisos(permisos) ?? [];
  return Array.isArray(permisos) ? permisos.filter((id) => !conocidos.includes(id)) : [];
}

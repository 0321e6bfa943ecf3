import { comoRegistro } from '../../base/registro.ts';
import type { ConfigTienda, SeccionConfig } from '../../base/tipos/config.ts';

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
    const [previo, nuevo] = [previos[clave], nuevos[clave]];
    if (Array.isArray(nuevo)) queda[clave] = conDesconocidos(nuevo, previo, queda[clave]);
    else if (clave === 'permisos')
      queda.permisos = permisosConCambios(queda.permisos, comoRegistro(previo), comoRegistro(nuevo));
    else queda[clave] = nuevo;
  }
  return queda as unknown as ConfigTienda[S];
}

function permisosConCambios(guardados: unknown, antes: Valores, ahora: Valores): Valores {
  const quedan = { ...comoRegistro(guardados) };
  for (const acceso of clavesDistintas(antes, ahora)) {
    const suyos = ahora[acceso];
    if (Array.isArray(suyos)) quedan[acceso] = conDesconocidos(suyos, antes[acceso], quedan[acceso]);
    else delete quedan[acceso];
  }
  return quedan;
}

/** Lo que de una lista guardada no se entendió nadie lo quitó. */
function conDesconocidos(lista: readonly unknown[], entendidos: unknown, guardados: unknown): unknown[] {
  const conocidos: readonly unknown[] = [...lista, ...(Array.isArray(entendidos) ? entendidos : [])];
  return [...lista, ...(Array.isArray(guardados) ? guardados.filter((uno) => !conocidos.includes(uno)) : [])];
}

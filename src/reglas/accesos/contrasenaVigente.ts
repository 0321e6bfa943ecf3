import type { Acceso } from '../../base/tipos/accesos.ts';

type ConCambios = Pick<Acceso, 'id' | 'cambiosContrasena'>;

/** Falso si cambió la contraseña de esa persona desde que entró. La lista puede venir atrasada: un número menor no dice nada. */
export function sigueSuContrasena(entro: ConCambios, accesos: readonly ConCambios[]): boolean {
  const ahora = accesos.find(({ id }) => id === entro.id)?.cambiosContrasena ?? 0;
  return ahora <= (entro.cambiosContrasena ?? ahora);
}

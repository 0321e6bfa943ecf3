import { normalizarCorreo } from '../../base/contacto.ts';
import type { Acceso } from '../../base/tipos/accesos.ts';

/** A quién se le avisa: a los dueños con acceso o, si ninguno tiene correo, al de la tienda. */
export function correosDelDueno(accesos: readonly Partial<Acceso>[], correoDeLaTienda: unknown): string[] {
  const correos = accesos
    .filter(({ rol, activo }) => rol === 'dueno' && activo !== false)
    .map(({ correo }) => normalizarCorreo(correo))
    .filter(Boolean);
  const deLaTienda = normalizarCorreo(correoDeLaTienda);
  return correos.length > 0 ? [...new Set(correos)] : deLaTienda ? [deLaTienda] : [];
}

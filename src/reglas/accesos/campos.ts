/*
 * Cleans and checks what is typed for a person or a new password before it is used. Bad input does
 * not throw here: it comes back as "", as a message to show, or as the failed half of a result
 * told apart by `ok`. The person check runs each field through the smaller cleaners first and
 * judges only the cleaned values, which are the ones returned.
 */
import { correoValido, recortarTexto } from '../../base/contacto.ts';
import type { Acceso } from '../../base/tipos/accesos.ts';
import { LIMITES_ACCESO } from './accesos.datos.ts';

export { correoValido as esCorreoValido, recortarTexto as recortarTextoAcceso };

export const CORREO_NO_VALIDO = 'Ese correo no es una dirección válida.';

export const minusculasRecortadas = (valor: unknown): string => recortarTexto(valor).toLowerCase();

/** Los diez dígitos del teléfono, sin el 52 del país; "" si no son diez. */
export function telefonoDeAcceso(texto: unknown): string {
  const digitos = recortarTexto(texto).replace(/\D/g, '');
  // "52 55 1234 5678" has 12 digits and gives 5512345678. The length is checked too, so a
  // ten-digit number that happens to start with 52 keeps it.
  const nacional = digitos.length === 12 && digitos.startsWith('52') ? digitos.slice(2) : digitos;
  return nacional.length === 10 ? nacional : '';
}

/** Lo que está mal en una contraseña nueva, o null. */
export function revisarContrasena(valor: unknown): string | null {
  const contrasena = typeof valor === 'string' ? valor : '';
  const { contrasenaMin, contrasenaMax } = LIMITES_ACCESO;
  if (contrasena.length < contrasenaMin) return `Usa al menos ${contrasenaMin} caracteres.`;
  if (contrasena.length > contrasenaMax) return `Usa como máximo ${contrasenaMax} caracteres.`;
  // Refused rather than trimmed, so what is saved is never different from what was typed.
  if (contrasena !== contrasena.trim()) {
    return 'No empieces ni termines con un espacio: no se ve y luego no entras.';
  }
  return null;
}

export type DatosDeAcceso = Pick<Acceso, 'nombre' | 'correo' | 'telefono' | 'rol'>;

/** Los datos de una persona, limpios y listos para mandarse, o lo primero que hay que corregir. */
export function validarAcceso(
  persona: { [campo in keyof DatosDeAcceso]?: unknown } | null | undefined,
): { ok: true; datos: DatosDeAcceso } | { ok: false; motivo: string } {
  const nombre = recortarTexto(persona?.nombre).replace(/\s+/g, ' ');
  const correo = minusculasRecortadas(persona?.correo);
  const telefono = telefonoDeAcceso(persona?.telefono);
  const fallar = (motivo: string) => ({ ok: false as const, motivo });
  if (!nombre) return fallar('Escribe el nombre de la persona.');
  if (nombre.length > LIMITES_ACCESO.nombre)
    return fallar(`El nombre pasa de ${LIMITES_ACCESO.nombre} letras.`);
  // Correo and teléfono may be left empty; they fail only when something was written. "123" cleans
  // to "" and is refused on the next line.
  if (correo && !correoValido(correo)) return fallar(CORREO_NO_VALIDO);
  if (recortarTexto(persona?.telefono) && !telefono) return fallar('El teléfono tiene que tener 10 dígitos.');
  // Any rol other than 'dueno' ends up as 'empleado', so a missing or unknown value never gives
  // owner rank.
  return {
    ok: true,
    datos: { nombre, correo, telefono, rol: persona?.rol === 'dueno' ? 'dueno' : 'empleado' },
  };
}

/*
 * Checks phone and email for clients and staff alike: null means acceptable, empty text included,
 * and anything else is the message to show the user.
 */
import { correoValido, problemaDeTelefono, telefonoValido } from '../../../base/contacto.ts';

/** Vacío es que ya no tiene. */
export const revisarTelefono = (telefono: string): string | null =>
  !telefono || telefonoValido(telefono)
    ? null
    : (problemaDeTelefono(telefono) ?? 'Ese teléfono no está completo: son 10 dígitos.');

export const revisarCorreo = (correo: string): string | null =>
  !correo || correoValido(correo)
    ? null
    : 'Ese correo no está bien escrito: revisa que lleve @ y su dominio.';

/*
 * Validates an email and leaves it as a pending record in the store's outgoing queue, without
 * waiting for delivery. The checks run in order: the content, then whether the cloud is
 * configured, then whether this computer is linked to a store. Each failure, including an
 * exception while queueing, comes back as a code with a reason to show, so callers look at `ok`
 * instead of catching.
 */
import { type CorreoPorEnviar, correoValido, LIMITES_CORREO, validarCorreo } from '../../base/contacto.ts';
import { uid } from '../../base/ids.ts';
import type { Resultado } from '../../base/tipos/resultado.ts';
import { HORA_DE_LA_NUBE } from '../documento/operaciones.ts';
import { estadoFirebase } from '../nube/ajustes.ts';
import { SUB } from '../nube/esquema.ts';
import { tiendaGuardada } from '../nube/recordada.ts';
import { salidaDe } from '../nube/salidaDeLaPagina.ts';

export { correoValido, LIMITES_CORREO as LIMITES, validarCorreo };

/** Por dónde pasa un correo. La página solo lo deja "pendiente"; lo demás es de quien los entrega. */
export const ESTADO_CORREO = {
  pendiente: 'pendiente',
  enviando: 'enviando',
  enviado: 'enviado',
  fallido: 'fallido',
} as const;

export type ResultadoCorreo = Resultado<
  { id: string },
  'PeticionInvalida' | 'SinFirebase' | 'SinTienda',
  { motivo: string }
>;

/**
 * `as const` keeps `ok` as the literal false and the code as its own literal, which is what lets
 * callers narrow the result.
 */
const rechazar = (codigo: 'PeticionInvalida' | 'SinFirebase' | 'SinTienda', motivo: string) =>
  ({ ok: false, codigo, motivo }) as const;

/** Deja un correo en la cola de la tienda. No espera a que salga: sin internet, sale cuando vuelva. */
export async function encolarCorreo(
  peticion?: { [campo in keyof CorreoPorEnviar]?: unknown } | null,
): Promise<ResultadoCorreo> {
  // The request may hold unknown values or be missing altogether; from here on only the validated
  // `revisado.correo` is used.
  const revisado = validarCorreo(peticion);
  if (!revisado.ok) return rechazar('PeticionInvalida', revisado.motivo);
  if (!estadoFirebase().listo) {
    return rechazar('SinFirebase', 'El envío de correos todavía no está configurado en este equipo.');
  }
  const tiendaId = tiendaGuardada();
  if (!tiendaId) return rechazar('SinTienda', 'Este equipo aún no está vinculado a una tienda.');
  try {
    const id = uid('correo');
    // The state and the attempt count come after the spread, so nothing in the email can replace
    // them.
    const registro = { ...revisado.correo, estado: ESTADO_CORREO.pendiente, intentos: 0 };
    salidaDe(tiendaId).poner(SUB.colaCorreos, id, { ...registro, creado: HORA_DE_LA_NUBE });
    // Success means the email was handed to the outgoing queue, not that it was sent; the id names
    // its record there.
    return { ok: true, id };
  } catch (error) {
    console.error('[correo] no se pudo encolar:', (error as Error).message);
    return rechazar('SinFirebase', 'No se pudo dejar el correo en cola. Inténtalo otra vez en un momento.');
  }
}

/*
 * Hashes and checks passwords with scrypt, and makes random passes, codes and passwords. Each
 * password gets its own salt, so equal passwords leave different hashes and can be recognized only
 * by deriving again. huella has no salt, so the same text always gives the same key, which is what
 * Registros needs for its paths.
 */
import { createHash, randomBytes, randomInt, scrypt, timingSafeEqual } from 'node:crypto';
import { promisify } from 'node:util';
import { LIMITES_ACCESO } from '../../../src/reglas/accesos/accesos.datos.ts';

const derivar = promisify(scrypt) as (texto: string, sal: Buffer, largo: number) => Promise<Buffer>;
/**
 * Bytes derived. Changing it breaks stored passwords, because timingSafeEqual throws when lengths
 * differ.
 */
const LARGO = 32;

/** Lo que queda de una contraseña: con ella se reconoce, sin ella no se recupera. */
export interface Guardada {
  sal: string;
  hash: string;
}

export async function guardarContrasena(contrasena: string): Promise<Guardada> {
  const sal = randomBytes(16);
  // NFC makes an accented letter typed as one character or as two give the same hash.
  const hash = await derivar(contrasena.normalize('NFC'), sal, LARGO);
  return { sal: sal.toString('base64'), hash: hash.toString('base64') };
}

export async function esLaContrasena(
  contrasena: string,
  guardada: Guardada | null | undefined,
): Promise<boolean> {
  // Answers before the slow derivation when there is nothing to compare or the text is too long.
  if (!guardada || contrasena.length > LIMITES_ACCESO.contrasenaMax) return false;
  const hash = await derivar(contrasena.normalize('NFC'), Buffer.from(guardada.sal, 'base64'), LARGO);
  return timingSafeEqual(hash, Buffer.from(guardada.hash, 'base64'));
}

export const huella = (texto: string): string => createHash('sha256').update(texto).digest('hex');

export const inventarPase = (): string => randomBytes(32).toString('base64url');

/**
 * The upper bound is exclusive and zeros fill the left: with six digits, 42 becomes 000042.
 */
export const inventarCodigo = (): string =>
  String(randomInt(10 ** LIMITES_ACCESO.codigoDigitos)).padStart(LIMITES_ACCESO.codigoDigitos, '0');

/** Sin letras que se confundan al copiarla de un correo. */
const LETRAS = 'abcdefghjkmnpqrstuvwxyz23456789';

export const inventarContrasena = (): string =>
  Array.from({ length: 10 }, () => LETRAS[randomInt(LETRAS.length)]).join('');

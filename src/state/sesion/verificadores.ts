import type { Acceso } from '../../base/tipos/accesos.ts';
import type { IdDe } from '../../base/tipos/comunes.ts';
import { sigueSuContrasena } from '../../reglas/accesos/contrasenaVigente.ts';
import { guardarFirme } from '../memoriaFirme.ts';
import { leerRegistroLocal } from '../memoriaLocal.ts';

const VUELTAS = 210_000;

/** Lo que permite reconocer una contraseña sin internet. La contraseña no se guarda. */
interface VerificadorSinConexion {
  sal: string;
  hash: string;
  v: number;
  /** Cuántos cambios de contraseña llevaba el acceso. */
  cambios?: number;
}

const claveDe = (tiendaId: string | null) => `tarvi.verificadores.${tiendaId || 'sin-tienda'}`;

const leer = (tiendaId: string | null) =>
  (leerRegistroLocal(claveDe(tiendaId)) ?? {}) as Record<string, VerificadorSinConexion | undefined>;

const aBase64 = (bytes: Uint8Array) => btoa(String.fromCharCode(...bytes));
const deBase64 = (texto: string) => Uint8Array.from(atob(texto), (letra) => letra.charCodeAt(0));

async function derivar(contrasena: string, sal: string): Promise<string> {
  const texto = new TextEncoder().encode(contrasena.normalize('NFC'));
  const llave = await crypto.subtle.importKey('raw', texto, 'PBKDF2', false, ['deriveBits']);
  const como = { name: 'PBKDF2', hash: 'SHA-256', salt: deBase64(sal), iterations: VUELTAS };
  return aBase64(new Uint8Array(await crypto.subtle.deriveBits(como, llave, 256)));
}

/** `cambios` es el `cambiosContrasena` del acceso: con él, una contraseña ya cambiada deja de valer aquí. */
export async function guardarVerificador(
  tiendaId: string | null,
  accesoId: IdDe<'acceso'>,
  contrasena: string,
  cambios?: number,
): Promise<void> {
  try {
    const sal = aBase64(crypto.getRandomValues(new Uint8Array(16)));
    const hash = await derivar(contrasena, sal);
    const nuevo: VerificadorSinConexion = { sal, hash, v: VUELTAS, cambios };
    guardarFirme(claveDe(tiendaId), JSON.stringify({ ...leer(tiendaId), [accesoId]: nuevo }));
  } catch {
    // Sin verificador, esta persona solo entra con internet.
  }
}

export const hayVerificadores = (tiendaId: string | null): boolean => Object.keys(leer(tiendaId)).length > 0;

/** El primer acceso cuya contraseña es esta, con los cambios que ella llevaba, o null. */
export async function verificarSinConexion<A extends Pick<Acceso, 'id' | 'activo' | 'cambiosContrasena'>>(
  tiendaId: string | null,
  contrasena: string,
  accesos: readonly A[],
): Promise<A | null> {
  const verificadores = leer(tiendaId);
  let encontrado: A | null = null;
  for (const acceso of accesos) {
    const suyo = Object.hasOwn(verificadores, acceso.id) ? verificadores[acceso.id] : undefined;
    if (!suyo || acceso.activo === false) continue;
    const suAcceso = { ...acceso, cambiosContrasena: suyo.cambios ?? acceso.cambiosContrasena };
    if (!sigueSuContrasena(suAcceso, accesos)) continue;
    // Se sigue hasta el final aunque ya se sepa: lo que tarda no delata quién es.
    const hash = await derivar(contrasena, suyo.sal).catch(() => null);
    if (hash !== null && hash === suyo.hash) encontrado ??= suAcceso;
  }
  return encontrado;
}

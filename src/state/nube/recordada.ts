import { guardarFirme } from '../memoriaFirme.ts';
import { leerLocal, leerRegistroLocal } from '../memoriaLocal.ts';
import { huboTienda } from '../respaldo/copias.ts';

const CLAVE_TIENDA = 'tarvi.tienda';
const CLAVE_IDENTIDAD = 'tarvi.identidad';
const claveDeAcceso = (uid: string) => `tarvi.acceso.${uid}`;

/**
 * La tienda de esta computadora. La recuerda aunque pierda su identidad: mientras no la recupere pide la llave, y nadie
 * cobra en la de demostración.
 */
export const tiendaGuardada = (): string | null => leerLocal(CLAVE_TIENDA) || null;

/** Aquí hay copias de una tienda y el navegador no recuerda ninguna: un programa de limpieza borró lo que guardaba. */
let seBorro = false;

export async function recordarSiHuboTienda(): Promise<void> {
  seBorro = leerLocal(CLAVE_TIENDA) === null && (await huboTienda());
}

/** Aunque ya no sepa cuál. La que dejó de ser de su tienda la olvidó, y no cuenta. */
export const esDeUnaTienda = (): boolean => tiendaGuardada() !== null || seBorro;

export const guardarTienda = (id: string | null): void => guardarFirme(CLAVE_TIENDA, id ?? '');

/** La tienda que nombraba el último pase que se le leyó a esa identidad; nada si nunca se le ha leído uno. */
export function tiendaDelUltimoPase(uid: string): string | null | undefined {
  const leido = leerRegistroLocal(claveDeAcceso(uid));
  if (leido?.uid !== uid) return undefined;
  return typeof leido.tiendaId === 'string' ? leido.tiendaId : null;
}

export function recordarPase(uid: string, tiendaId: string | null): void {
  guardarFirme(claveDeAcceso(uid), JSON.stringify({ uid, tiendaId }));
  guardarFirme(CLAVE_IDENTIDAD, uid);
}

/**
 * Quién era esta computadora la última vez que la nube lo dijo. Comprobarlo espera al internet, y casi siempre es la de
 * ayer: con ella la tienda se abre de una vez. Si resulta otra, se cierra y se abre la que sea.
 */
export function identidadRecordada(): { uid: string; tiendaId: string } | null {
  const uid = leerLocal(CLAVE_IDENTIDAD);
  const tiendaId = uid ? tiendaDelUltimoPase(uid) : null;
  return uid && tiendaId && tiendaId === tiendaGuardada() ? { uid, tiendaId } : null;
}

import { doc, increment, serverTimestamp, setDoc } from '@firebase/firestore/lite';
import { aTiempo } from '../aTiempo.ts';
import { estadoFirebase } from './ajustes.ts';
import { obtenerAuth, obtenerDbDirecta } from './conexion.ts';

/**
 * Lo que la página manda fuera de los datos de la tienda (fallas, consentimientos) espera a que la nube diga que
 * llegó; si no, se queda en esta computadora para después.
 */
const ESPERA_IDENTIDAD_MS = 10_000;
const ESPERA_DOCUMENTO_MS = 8_000;

/** La tienda en cuyo nombre sube algo esta computadora; null si ahora no puede subir nada. */
export async function quienSube(): Promise<{ tiendaId: string | null } | null> {
  if (!estadoFirebase().listo || !navigator.onLine) return null;
  const auth = obtenerAuth();
  await aTiempo(auth.authStateReady(), ESPERA_IDENTIDAD_MS);
  if (!auth.currentUser) return null;
  const { tiendaId } = (await auth.currentUser.getIdTokenResult()).claims;
  return { tiendaId: typeof tiendaId === 'string' ? tiendaId : null };
}

/** `marca` es el campo que lleva la hora del servidor. */
export const subirDocumento = (
  ruta: string,
  datos: object,
  marca: string,
  espera = ESPERA_DOCUMENTO_MS,
): Promise<void> =>
  aTiempo(setDoc(doc(obtenerDbDirecta(), ruta), { ...datos, [marca]: serverTimestamp() }), espera);

/** Agrega a lo que el documento ya tenga: `sumas` se le suma, y lo demás se pone. */
export const sumarEnDocumento = (
  ruta: string,
  datos: object,
  sumas: Readonly<Record<string, number>>,
  marca: string,
): Promise<void> => {
  const sumados = Object.fromEntries(Object.entries(sumas).map(([campo, n]) => [campo, increment(n)]));
  const todo = { ...datos, ...sumados, [marca]: serverTimestamp() };
  return aTiempo(setDoc(doc(obtenerDbDirecta(), ruta), todo, { merge: true }), ESPERA_DOCUMENTO_MS);
};

/** "Electron 45.8.2"; fuera del programa, lo que el navegador dice de sí mismo. */
export const plataforma = (): string =>
  window.app ? `Electron ${window.app.versions.electron}` : navigator.userAgent;

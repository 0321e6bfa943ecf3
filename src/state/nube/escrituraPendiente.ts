import { waitForPendingWrites } from 'firebase/firestore';
import { estadoFirebase } from './ajustes.ts';
import { obtenerDb } from './conexion.ts';

const PACIENCIA_MS = 4000;

/** Da un rato a que llegue a la nube lo que se ha escrito en la tienda. Nunca lanza un error. */
export async function subirLoEscrito(): Promise<void> {
  if (!estadoFirebase().listo) return;
  await null; // lo que se escribió en este mismo turno sale al terminarlo
  try {
    await Promise.race([
      waitForPendingWrites(obtenerDb()),
      new Promise((listo) => setTimeout(listo, PACIENCIA_MS)),
    ]);
  } catch {
    // Sigue guardado en esta computadora.
  }
}

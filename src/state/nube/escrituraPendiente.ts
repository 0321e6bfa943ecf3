import { estadoFirebase } from './ajustes.ts';
import { tiendaGuardada } from './recordada.ts';
import { salidaDe } from './salidaDeLaPagina.ts';

const PACIENCIA_MS = 4000;

/** Da un rato a que llegue a la nube lo que se ha escrito en la tienda. Nunca lanza un error. */
export async function subirLoEscrito(): Promise<void> {
  const tiendaId = tiendaGuardada();
  if (!tiendaId || !estadoFirebase().listo) return;
  await null; // lo que se acaba de escribir sale en cuanto se suelta la página
  const paciencia = new Promise((listo) => setTimeout(listo, PACIENCIA_MS));
  await Promise.race([salidaDe(tiendaId).contestado(), paciencia]);
}

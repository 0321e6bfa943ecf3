import { enTiempoLibre } from '../enTiempoLibre.ts';

/** Lo que se trabaja de corrido: menos que un cuadro de la pantalla, también en una computadora lenta. */
const TURNO_MS = 8;

/** Junta un texto enorme sin detener la página, y dice cuánto ocupará guardado. */
export async function juntarPartes(partes: Iterable<string>): Promise<{ texto: string; bytes: number }> {
  const utf8 = new TextEncoder();
  const listas: string[] = [];
  let bytes = 0;
  let inicio = performance.now();
  for (const parte of partes) {
    listas.push(parte);
    bytes += utf8.encode(parte).length;
    if (performance.now() - inicio < TURNO_MS) continue;
    // El lector y el teclado van antes que una copia.
    await new Promise<void>((seguir) => enTiempoLibre(seguir));
    inicio = performance.now();
  }
  return { texto: listas.join(''), bytes };
}

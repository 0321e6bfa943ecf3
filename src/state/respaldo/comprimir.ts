import { enTiempoLibre } from '../enTiempoLibre.ts';

/** Lo que se trabaja de corrido: menos que un cuadro de la pantalla, también en una computadora lenta. */
const TURNO_MS = 8;
/** Letras que se comprimen de una vez. */
const TRAMO = 50_000;

export interface Comprimido {
  gzip: Uint8Array<ArrayBuffer>;
  /** Lo que ocupa el texto, sin comprimir. */
  bytes: number;
}

/**
 * Comprime un texto enorme sin detener la página, que puede estar cobrando. Nunca lo junta: solo copiarlo
 * entero, o pasarlo así a la computadora, ya la congelaría.
 */
export async function comprimirPartes(partes: Iterable<string>): Promise<Comprimido> {
  const compresor = new CompressionStream('gzip');
  const gzip = new Response(compresor.readable).arrayBuffer();
  const entrada = compresor.writable.getWriter();
  const utf8 = new TextEncoder();
  let bytes = 0;
  let tramo = '';
  const meter = async () => {
    const codificado = utf8.encode(tramo);
    tramo = '';
    bytes += codificado.length;
    await entrada.write(codificado);
  };
  let inicio = performance.now();
  for (const parte of partes) {
    tramo += parte;
    if (tramo.length >= TRAMO) await meter();
    if (performance.now() - inicio < TURNO_MS) continue;
    // El lector y el teclado van antes que una copia.
    await new Promise<void>((seguir) => enTiempoLibre(seguir));
    inicio = performance.now();
  }
  await meter();
  await entrada.close();
  return { gzip: new Uint8Array(await gzip), bytes };
}

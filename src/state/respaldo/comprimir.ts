import { crearDescansos } from '../conDescansos.ts';

/** Letras que se comprimen de una vez: con más, en una computadora lenta el lector esperaría varios cuadros. */
const TRAMO = 8000;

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
  const descansar = crearDescansos();
  for (const parte of partes) {
    tramo += parte;
    if (tramo.length >= TRAMO) await meter();
    const descanso = descansar();
    if (descanso) await descanso;
  }
  await meter();
  await entrada.close();
  return { gzip: new Uint8Array(await gzip), bytes };
}

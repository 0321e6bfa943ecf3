/** Lo que se trabaja de corrido: menos que un cuadro de la pantalla, también en una computadora lenta. */
const TURNO_MS = 8;

/** Espera a que la página atienda lo que tenga pendiente: el lector y el teclado van antes que una copia. */
const ceder = (): Promise<void> =>
  new Promise((seguir) => {
    if (typeof requestIdleCallback === 'function') requestIdleCallback(() => seguir(), { timeout: 250 });
    else setTimeout(seguir);
  });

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
    await ceder();
    inicio = performance.now();
  }
  return { texto: listas.join(''), bytes };
}

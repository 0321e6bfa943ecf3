import { pausa } from './equipo.ts';

let retrasoMs = 0;
const pedir = globalThis.fetch;

/** Desde ahora, lo que se le pide a la nube sale hasta con ese retraso; cada petición, con el suyo. */
export function retrasarLaRed(hastaMs: number): void {
  retrasoMs = hastaMs;
  globalThis.fetch = async (...pedido) => {
    if (retrasoMs > 0) await pausa(Math.random() * retrasoMs);
    return pedir(...pedido);
  };
}

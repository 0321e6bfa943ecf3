import { vienePantalla } from './navegacion/navegacion.ts';

/** Lo más que se espera a que la página descanse. */
const PLAZO_MS = 250;
/** Lo que puede esperar no se le adelanta a la pantalla que alguien pidió, pero tampoco espera para siempre. */
const PACIENCIA_MS = 1500;
const CADA_MS = 50;

let libreHasta = 0;

/** El navegador avisa una sola vez en cada descanso, aunque dure 50 ms: esto dice si todavía queda del último. */
export const sigueLibre = (): boolean => performance.now() < libreHasta && !vienePantalla();

/** Corre la tarea cuando la página no tenga otra cosa que hacer ni qué enseñar. Regresa cómo cancelarla. */
export function enTiempoLibre(tarea: () => void): () => void {
  const limite = performance.now() + PACIENCIA_MS;
  let dejar = () => {};
  const pedir = () => {
    dejar = alDescansar(() => {
      if (!vienePantalla() || performance.now() > limite) return tarea();
      const reloj = setTimeout(pedir, CADA_MS);
      dejar = () => clearTimeout(reloj);
    });
  };
  pedir();
  return () => dejar();
}

/**
 * Como `enTiempoLibre`, para los datos: no aguardan a ninguna pantalla. Son muchos avisos, y la pantalla puede estar
 * esperándolos a ellos.
 */
export function alDescansar(seguir: () => void): () => void {
  if (typeof requestIdleCallback === 'function') {
    const alLlamar = (plazo: IdleDeadline) => {
      libreHasta = performance.now() + plazo.timeRemaining();
      seguir();
    };
    const id = requestIdleCallback(alLlamar, { timeout: PLAZO_MS });
    return () => cancelIdleCallback(id);
  }
  const id = setTimeout(seguir, 16);
  return () => clearTimeout(id);
}

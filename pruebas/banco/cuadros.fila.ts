/*
 * Scans three items and presses Enter three times while an observer inside the page keeps the
 * longest frame it has seen, which becomes the result.
 */
import type { Fila } from './filas.ts';
import { CODIGOS, irAlMostrador, pasarCodigo } from './mostrador.ts';

/** Mientras dura uno, la pantalla no se mueve ni contesta. */
export default {
  nombre: 'El cuadro más largo al vender',
  unidad: 'ms',
  async medir({ programa }) {
    await irAlMostrador(programa);
    const { pagina } = programa;
    // The handle keeps the observer and its running maximum alive in the page between calls; it is
    // set up before the first scan so that frames from the whole sale count.
    const cuadros = await pagina.evaluateHandle(() => {
      let mayor = 0;
      const anotar = (lista: PerformanceObserverEntryList | { getEntries(): PerformanceEntryList }) => {
        for (const { duration } of lista.getEntries()) mayor = Math.max(mayor, duration);
      };
      const observador = new PerformanceObserver(anotar);
      observador.observe({ type: 'long-animation-frame' });
      return {
        dejar() {
          // Takes entries still queued for the callback, since disconnecting first would drop them
          // and could lose the last long frame.
          anotar({ getEntries: () => observador.takeRecords() });
          observador.disconnect();
          return mayor;
        },
      };
    });
    for (const codigo of CODIGOS.slice(0, 3)) {
      await pasarCodigo(programa, codigo);
      await pagina.waitForTimeout(500);
    }
    for (const tecla of ['Enter', 'Enter', 'Enter']) {
      await pagina.keyboard.press(tecla);
      await pagina.waitForTimeout(700);
    }
    return cuadros.evaluate((hasta) => hasta.dejar());
  },
} satisfies Fila;

import type { Programa } from '../ayudas/programa.ts';

/**
 * Milisegundos del cuadro más largo mientras pasa eso: lo que dura, la pantalla no se mueve ni contesta. Cero es
 * que ninguno llegó a 50.
 */
export async function cuadroMasLargo({ pagina }: Programa, hacer: () => Promise<unknown>): Promise<number> {
  const cuadros = await pagina.evaluateHandle(() => {
    let mayor = 0;
    const anotar = (lista: PerformanceEntryList) => {
      for (const { duration } of lista) mayor = Math.max(mayor, duration);
    };
    const observador = new PerformanceObserver((lista) => anotar(lista.getEntries()));
    observador.observe({ type: 'long-animation-frame' });
    return {
      dejar() {
        anotar(observador.takeRecords());
        observador.disconnect();
        return mayor;
      },
    };
  });
  await hacer();
  return cuadros.evaluate((hasta) => hasta.dejar());
}

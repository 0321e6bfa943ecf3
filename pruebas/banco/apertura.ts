import type { Programa } from '../ayudas/programa.ts';
import { compartir } from './compartidas.ts';
import { procesadorDe, procesoDeLaPagina } from './procesos.ts';
import { tareasAlHacer } from './tareasLargas.ts';

/** Una fila de lo que pasa al abrir la tienda, desde que arranca hasta que llegó todo. */
export const alAbrir = compartir(async (tienda) => {
  let procesador = 0;
  let cuadro = 0;
  let tareas = { largas: 0, mayor: 0 };
  let resto = 0;
  const arranque = await tienda.reabrir(async (programa) => {
    const inicio = performance.now();
    procesador = procesadorDe(await procesoDeLaPagina(programa));
    cuadro = await cuadroMasLargoHastaAhora(programa);
    tareas = await tareasAlHacer(programa, async () => {
      await tienda.completa(programa);
      resto = performance.now() - inicio;
    });
  });
  return { arranque, todo: arranque + resto, procesador, cuadro, ...tareas };
});

/** Antes de que se vea la ventana no hay con qué contar tareas: la página apunta sola sus cuadros. */
const cuadroMasLargoHastaAhora = ({ pagina }: Programa): Promise<number> =>
  pagina.evaluate(
    () =>
      new Promise<number>((listo) => {
        const observador = new PerformanceObserver((lista) => {
          observador.disconnect();
          listo(lista.getEntries().reduce((a, { duration }) => Math.max(a, duration), 0));
        });
        observador.observe({ type: 'long-animation-frame', buffered: true });
        setTimeout(() => listo(0), 500);
      }),
  );

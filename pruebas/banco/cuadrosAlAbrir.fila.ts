import type { Fila } from './filas.ts';

/** Antes de que se vea la ventana no hay con qué contar tareas: la página apunta sola sus cuadros. */
export default {
  nombre: 'El cuadro más largo antes de verse la ventana',
  unidad: 'ms',
  async medir(tienda) {
    let mayor = 0;
    await tienda.reabrir(async ({ pagina }) => {
      mayor = await pagina.evaluate(
        () =>
          new Promise<number>((listo) => {
            const observador = new PerformanceObserver((lista) => {
              observador.disconnect();
              listo(lista.getEntries().reduce((a, { duration }) => Math.max(a, duration), 0));
            });
            observador.observe({ type: 'long-animation-frame', buffered: true });
            setTimeout(() => listo(0), 2000);
          }),
      );
    });
    return mayor;
  },
} satisfies Fila;

import type { Fila } from './filas.ts';

/** Lo que la página trabaja, sin contar lo que le estorbe lo demás que corra en la computadora. */
export default {
  nombre: 'Trabajo del procesador para abrir',
  unidad: 'ms',
  async medir(tienda) {
    let segundos = 0;
    await tienda.reabrir(async ({ pagina }) => {
      const sesion = await pagina.context().newCDPSession(pagina);
      await sesion.send('Performance.enable', { timeDomain: 'threadTicks' });
      const { metrics } = await sesion.send('Performance.getMetrics');
      segundos = metrics.find(({ name }) => name === 'TaskDuration')?.value ?? Number.NaN;
      await sesion.detach();
    });
    return segundos * 1000;
  },
} satisfies Fila;

/*
 * Reports the memory of the page's process, collecting garbage first so that objects no longer in
 * use do not swell it.
 */
import type { Fila } from './filas.ts';
import { memoriaDe, procesoDeLaPagina } from './procesos.ts';

export default {
  nombre: 'Memoria de la página',
  unidad: 'MB',
  async medir({ programa }) {
    const sesion = await programa.pagina.context().newCDPSession(programa.pagina);
    await sesion.send('HeapProfiler.collectGarbage');
    await sesion.detach();
    return memoriaDe(await procesoDeLaPagina(programa));
  },
} satisfies Fila;

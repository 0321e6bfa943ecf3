import { readFileSync } from 'node:fs';
import type { Fila } from './filas.ts';

export default {
  nombre: 'Memoria de la página',
  unidad: 'MB',
  async medir({ programa: { pagina } }) {
    const sesion = await pagina.context().newCDPSession(pagina);
    await sesion.send('HeapProfiler.collectGarbage');
    const navegador = await pagina.context().browser()!.newBrowserCDPSession();
    const { processInfo } = await navegador.send('SystemInfo.getProcessInfo');
    const paginas = processInfo.filter(({ type }) => type === 'renderer');
    // Chromium guarda un proceso vacío para la siguiente página: la nuestra es la grande.
    return Math.max(...paginas.map(({ id }) => memoriaDe(id)));
  },
} satisfies Fila;

/** Lo propio más su parte de lo compartido, que es lo que le quita a la computadora. */
function memoriaDe(proceso: number): number {
  const [, kilobytes] = /^Pss:\s+(\d+)/m.exec(readFileSync(`/proc/${proceso}/smaps_rollup`, 'utf8')) ?? [];
  return Number(kilobytes) / 1024;
}

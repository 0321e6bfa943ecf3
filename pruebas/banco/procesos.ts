import { readFileSync } from 'node:fs';
import type { Programa } from '../ayudas/programa.ts';

interface Proceso {
  id: number;
  /** "renderer" es una página; "anfitrion", lo que en una tienda es Electron. */
  type: string;
}

/** Todos los del programa abierto. */
export async function procesosDe({ pagina, pid }: Programa): Promise<Proceso[]> {
  const navegador = await pagina.context().browser()!.newBrowserCDPSession();
  const { processInfo } = await navegador.send('SystemInfo.getProcessInfo');
  await navegador.detach();
  return [...processInfo, { id: pid, type: 'anfitrion' }];
}

/** Chromium guarda un proceso vacío para la siguiente página: la nuestra es la grande. */
export async function procesoDeLaPagina(programa: Programa): Promise<Proceso> {
  const paginas = (await procesosDe(programa)).filter(({ type }) => type === 'renderer');
  return paginas.reduce((una, otra) => (memoriaDe(otra) > memoriaDe(una) ? otra : una));
}

/** En MB: lo propio más su parte de lo compartido, que es lo que le quita a la computadora. */
export function memoriaDe({ id }: Proceso): number {
  const [, kilobytes] = /^Pss:\s+(\d+)/m.exec(readFileSync(`/proc/${id}/smaps_rollup`, 'utf8')) ?? [];
  return Number(kilobytes) / 1024;
}

/** Milisegundos de procesador que lleva su hilo principal, sin lo que espera a que otros lo suelten. */
export const procesadorDe = ({ id }: Proceso): number =>
  Number(readFileSync(`/proc/${id}/task/${id}/schedstat`, 'utf8').split(' ')[0]) / 1e6;

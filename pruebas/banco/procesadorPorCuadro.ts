import type { Programa } from '../ayudas/programa.ts';

interface Tarea {
  name: string;
  pid: number;
  tid: number;
  /** Microsegundos de procesador. */
  tdur?: number;
  args: { name?: string };
}

/**
 * Milisegundos de procesador de lo más largo que hace la página de corrido mientras pasa eso. No cuenta lo que
 * espera a que otros programas suelten el procesador, pero con muchos a la vez sale de más: la lentitud que se le
 * pone a la página también se alarga.
 */
export async function procesadorPorCuadro(
  { pagina }: Programa,
  hacer: () => Promise<unknown>,
): Promise<number> {
  const sesion = await pagina.context().newCDPSession(pagina);
  const tareas: Tarea[] = [];
  sesion.on('Tracing.dataCollected', ({ value }) => tareas.push(...(value as unknown as Tarea[])));
  await sesion.send('Tracing.start', {
    transferMode: 'ReportEvents',
    traceConfig: { includedCategories: ['toplevel'] },
  });
  await hacer();
  const completa = new Promise((seguir) => sesion.once('Tracing.tracingComplete', seguir));
  await sesion.send('Tracing.end');
  await completa;
  await sesion.detach();

  const hiloDe = ({ pid, tid }: Tarea) => `${pid}-${tid}`;
  const deLaPagina = new Set(
    tareas.filter(({ name, args }) => name === 'thread_name' && args.name === 'CrRendererMain').map(hiloDe),
  );
  return Math.max(
    0,
    ...tareas.filter((tarea) => deLaPagina.has(hiloDe(tarea))).map(({ tdur = 0 }) => tdur / 1000),
  );
}

import type { Programa } from '../ayudas/programa.ts';

interface Suceso {
  name: string;
  pid: number;
  tid: number;
  /** Microsegundos de procesador. */
  tdur?: number;
  args: { name?: string };
}

type Tareas = {
  /** Cuántas pasaron de 50 ms: en cada una la página no contesta al teclado ni al lector. */
  largas: number;
  /** Milisegundos de la más larga. */
  mayor: number;
};

const LARGA_MS = 50;

/**
 * Lo que la página hace de corrido mientras pasa eso, en tiempo de procesador: lo que espera a que otros programas lo
 * suelten no cuenta.
 */
export async function tareasAlHacer({ pagina }: Programa, hacer: () => Promise<unknown>): Promise<Tareas> {
  const sesion = await pagina.context().newCDPSession(pagina);
  const sucesos: Suceso[] = [];
  sesion.on('Tracing.dataCollected', ({ value }) => {
    for (const suceso of value as unknown as Suceso[]) sucesos.push(suceso);
  });
  await sesion.send('Tracing.start', {
    transferMode: 'ReportEvents',
    traceConfig: { includedCategories: ['toplevel'] },
  });
  await hacer();
  const completa = new Promise((seguir) => sesion.once('Tracing.tracingComplete', seguir));
  await sesion.send('Tracing.end');
  await completa;
  await sesion.detach();

  const hilo = ({ pid, tid }: Suceso) => `${pid}/${tid}`;
  const principales = new Set(
    sucesos.filter(({ name, args }) => name === 'thread_name' && args.name === 'CrRendererMain').map(hilo),
  );
  const duraciones = sucesos
    .filter((suceso) => suceso.name.endsWith('RunTask') && principales.has(hilo(suceso)))
    .map(({ tdur = 0 }) => tdur / 1000);
  return {
    largas: duraciones.filter((ms) => ms > LARGA_MS).length,
    mayor: duraciones.reduce((mayor, ms) => Math.max(mayor, ms), 0),
  };
}

/** Milisegundos de la más larga. */
export const trabajoMasLargo = async (programa: Programa, hacer: () => Promise<unknown>): Promise<number> =>
  (await tareasAlHacer(programa, hacer)).mayor;

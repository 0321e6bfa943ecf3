import type { Programa } from '../ayudas/programa.ts';

interface Suceso {
  name: string;
  pid: number;
  tid: number;
  /** Millonésimas de segundo de procesador. */
  tdur?: number;
  args: { name?: string };
}

/**
 * Milisegundos de procesador del trabajo más largo que la página hace de corrido mientras pasa eso: hasta que termina
 * no contesta el teclado ni el lector. Lo demás que corra en la computadora no lo alarga.
 */
export async function trabajoMasLargo({ pagina }: Programa, hacer: () => Promise<unknown>): Promise<number> {
  const navegador = pagina.context().browser()!;
  await navegador.startTracing(pagina, { categories: ['toplevel'] });
  await hacer();
  const { traceEvents }: { traceEvents: Suceso[] } = JSON.parse(String(await navegador.stopTracing()));
  const hilo = ({ pid, tid }: Suceso) => `${pid}/${tid}`;
  const principales = new Set(
    traceEvents
      .filter(({ name, args }) => name === 'thread_name' && args.name === 'CrRendererMain')
      .map(hilo),
  );
  return traceEvents
    .filter((suceso) => suceso.name.endsWith('RunTask') && principales.has(hilo(suceso)))
    .reduce((mayor, { tdur = 0 }) => Math.max(mayor, tdur / 1000), 0);
}

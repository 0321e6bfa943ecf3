import type { Fila } from './filas.ts';
import { CODIGOS, irAlMostrador, pasarCodigo } from './mostrador.ts';

interface Suceso {
  name: string;
  args: { elementCount?: number };
}

export default {
  nombre: 'A cuántos les vuelve a buscar estilo un código escaneado',
  unidad: 'elementos',
  /**
   * Debe ser lo que lleva un renglón y poco más. Si es media página, alguna hoja de estilo trae un `:has()` con
   * hermanos o lugares adentro (`+`, `:nth-child`): cada cosa que entra o sale obliga a revisarlas todas.
   */
  async medir({ programa }) {
    await irAlMostrador(programa);
    const { pagina } = programa;
    await pasarCodigo(programa, CODIGOS[0]!);
    await pagina.waitForTimeout(3000);

    const navegador = await pagina.context().browser()!.newBrowserCDPSession();
    let cuantos = 0;
    navegador.on('Tracing.dataCollected', ({ value }) => {
      for (const { name, args } of value as unknown as Suceso[]) {
        if (name === 'UpdateLayoutTree') cuantos += args.elementCount ?? 0;
      }
    });
    await navegador.send('Tracing.start', { traceConfig: { includedCategories: ['devtools.timeline'] } });
    await pasarCodigo(programa, CODIGOS[1]!);
    // Hasta que el aviso de que se agregó también se haya ido.
    await pagina.waitForTimeout(4000);
    const completo = new Promise((listo) => navegador.once('Tracing.tracingComplete', listo));
    await navegador.send('Tracing.end');
    await completo;
    await navegador.detach();
    return cuantos;
  },
} satisfies Fila;

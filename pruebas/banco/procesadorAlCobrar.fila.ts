import type { Fila } from './filas.ts';
import { CODIGOS, irAlMostrador, pasarCodigo, variasVeces } from './mostrador.ts';

/** Lo que trabaja la página, no lo que tarda: con la computadora ocupada en otra cosa da lo mismo. */
export default {
  nombre: 'Procesador al abrir el cobro y terminarlo',
  unidad: 'ms',
  async medir({ programa }) {
    await irAlMostrador(programa);
    const { pagina } = programa;
    const sesion = await pagina.context().newCDPSession(pagina);
    await sesion.send('Performance.enable', { timeDomain: 'threadTicks' });
    const trabajado = async () => {
      const { metrics } = await sesion.send('Performance.getMetrics');
      return metrics.find(({ name }) => name === 'TaskDuration')!.value * 1000;
    };
    const medida = await variasVeces(5, async (vez) => {
      for (let i = 0; i < 4; i++) {
        await pasarCodigo(programa, CODIGOS[(vez * 4 + i) % CODIGOS.length]!);
        await pagina.waitForTimeout(300);
      }
      let total = 0;
      // Abre el cobro, pone el monto exacto y termina.
      for (let enter = 0; enter < 3; enter++) {
        const antes = await trabajado();
        await pagina.keyboard.press('Enter');
        await pagina.waitForTimeout(500);
        total += (await trabajado()) - antes;
      }
      return total;
    });
    await sesion.detach();
    return medida;
  },
} satisfies Fila;

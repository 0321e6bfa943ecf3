/*
 * Writes a sale straight to the cloud, as another till would, and times how long this page takes
 * to hold one more. It keeps the median of nine.
 */
import type { ValorTienda } from '../../src/state/tienda/tienda.ts';
import type { Fila } from './filas.ts';
import { variasVeces } from './mostrador.ts';

declare const tiendaDelBanco: () => ValorTienda;

export default {
  nombre: 'De cobrar en otra caja a saberlo en esta',
  unidad: 'ms',
  medir({ programa: { pagina }, nube, ruta }) {
    const [venta] = nube.leerTodos(`${ruta}/ventas`);
    return variasVeces(9, async () => {
      // The page must start watching before the write, or the sale could arrive unseen. The
      // promise travels inside an object because evaluateHandle would otherwise wait for it here.
      const llega = await pagina.evaluateHandle(() => {
        const antes = tiendaDelBanco().ventas.length;
        const esperar = async () => {
          while (tiendaDelBanco().ventas.length === antes) await new Promise((listo) => setTimeout(listo));
        };
        return { resultado: esperar() };
      });
      const inicio = performance.now();
      const id = crypto.randomUUID();
      nube.escribir(`${ruta}/ventas/${id}`, { ...venta, id, hora: new Date(), __orden: -Date.now() });
      await llega.evaluate(({ resultado }) => resultado);
      return performance.now() - inicio;
    });
  },
} satisfies Fila;

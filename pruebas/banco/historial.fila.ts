/*
 * Times a request for older sales with the page's own clock, so the trip between the test and the
 * page is left out.
 */
import type { ValorTienda } from '../../src/state/tienda/tienda.ts';
import type { Fila } from './filas.ts';

declare const tiendaDelBanco: () => ValorTienda;

export default {
  nombre: 'Traer tres meses más de ventas',
  unidad: 'ms',
  medir: ({ programa: { pagina } }) =>
    pagina.evaluate(async () => {
      // A new Date, so moving it back three months leaves the store's own value alone.
      const desde = new Date(tiendaDelBanco().historialVentas!.desde);
      desde.setMonth(desde.getMonth() - 3);
      const inicio = performance.now();
      await tiendaDelBanco().asegurarHistorial(desde);
      return performance.now() - inicio;
    }),
} satisfies Fila;

/*
 * Computes a piece from the store and repeats the work when the piece, the hour or something the
 * calculation read changes. Sales ranges that are still incomplete turn the result into an error
 * marked as arriving.
 */
import { SUMANDO } from '../../../../base/formatos.ts';
import { problemaDelLibro } from '../../../../reglas/cifras/libro.ts';
import { calcularPieza } from '../../../../reglas/piezas/calcularPieza.ts';
import type { Pieza, PiezaCalculada } from '../../../../reglas/piezas/tipos.ts';
import type { ValorTienda } from '../../../../state/tienda/tienda.ts';
import { useAhora } from '../../../componentes/comunes/useAhora.ts';
import { useCalculoDeTienda } from './useCalculoDeTienda.ts';

export function usePiezaCalculada(pieza: Pieza): PiezaCalculada {
  // En una pantalla que se queda abierta, "hoy" y su última hora también avanzan.
  const ahora = useAhora('hora');
  // The piece goes in as JSON, so a new object with equal contents does not force a recalculation.
  return useCalculoDeTienda(`${ahora.getTime()} ${JSON.stringify(pieza)}`, (tienda) =>
    calcularConTodo(pieza, tienda, ahora),
  );
}

/** Con parte de las ventas que pide saldrían cifras falsas: mientras llegan, lo dice. */
function calcularConTodo(pieza: Pieza, tienda: ValorTienda, ahora: Date): PiezaCalculada {
  let falta: string | null = null;
  // With the watched store as prototype, reads of other members still pass through it and are
  // noted as dependencies.
  const vigilada: ValorTienda = Object.create(tienda, {
    ventasEnRango: {
      value(desde: Date, hasta: Date) {
        falta ??= problemaDelLibro(tienda.historialVentas, { desde });
        return tienda.ventasEnRango(desde, hasta);
      },
    },
    agregadoRango: {
      value(desde: Date, hasta: Date) {
        if (!tienda.diasSumados) falta ??= SUMANDO;
        return tienda.agregadoRango(desde, hasta);
      },
    },
  });
  const calculada = calcularPieza(pieza, vigilada, ahora);
  if (falta === null) return calculada;
  // With a connection the message is SUMANDO whatever was noted; without one, it is the first
  // problem found.
  return { tipo: pieza.tipo, error: navigator.onLine ? SUMANDO : falta, llegando: true };
}

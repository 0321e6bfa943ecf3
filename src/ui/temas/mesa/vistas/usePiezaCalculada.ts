import { useRef } from 'react';
import { calcularPieza } from '../../../../reglas/piezas/calcularPieza.ts';
import type { Pieza, PiezaCalculada } from '../../../../reglas/piezas/tipos.ts';
import type { ValorTienda } from '../../../../state/tienda/tienda.ts';
import { useAhora } from '../../../piezas/comunes/useAhora.ts';

interface Calculo {
  pedido: string;
  /** Lo que leyó de la tienda. */
  leido: ReadonlyMap<PropertyKey, unknown>;
  datos: PiezaCalculada;
}

/**
 * Los números de una pieza. Un año de ventas tarda en sumarse, y la tienda cambia con cada aviso: se vuelve a
 * calcular solo cuando cambia algo de lo que la pieza leyó.
 */
export function usePiezaCalculada(pieza: Pieza, tienda: ValorTienda): PiezaCalculada {
  // En una pantalla que se queda abierta, "hoy" y su última hora también avanzan.
  const ahora = useAhora('hora');
  const previo = useRef<Calculo>(null);
  const pedido = `${ahora.getTime()} ${JSON.stringify(pieza)}`;
  if (previo.current?.pedido !== pedido || !sigueIgual(previo.current.leido, tienda)) {
    const leido = new Map<PropertyKey, unknown>();
    const vigilada = new Proxy(tienda, {
      get(de, clave) {
        const valor = Reflect.get(de, clave);
        leido.set(clave, valor);
        return valor;
      },
    });
    previo.current = { pedido, leido, datos: calcularPieza(pieza, vigilada, ahora) };
  }
  return previo.current.datos;
}

const sigueIgual = (leido: Calculo['leido'], tienda: ValorTienda): boolean =>
  [...leido].every(([clave, valor]) => Reflect.get(tienda, clave) === valor);

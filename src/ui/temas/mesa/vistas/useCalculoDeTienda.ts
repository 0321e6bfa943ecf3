import { useDeferredValue, useRef } from 'react';
import { useStore } from '../../../../state/publicar/useStore.tsx';
import type { ValorTienda } from '../../../../state/tienda/tienda.ts';

interface Calculo<T> {
  pedido: string;
  /** Lo que leyó de la tienda. */
  leido: ReadonlyMap<PropertyKey, unknown>;
  resultado: T;
}

/**
 * Una cuenta hecha con la tienda. Un año de ventas tarda en sumarse, y la tienda cambia con cada aviso: se vuelve a
 * hacer solo cuando cambia algo de lo que leyó, o el `pedido`.
 */
export function useCalculoDeTienda<T>(pedido: string, calcular: (tienda: ValorTienda) => T): T {
  // Una pantalla llena de cifras no detiene a quien cobra: se ponen al día después, y de poco en poco.
  const tienda = useDeferredValue(useStore());
  const previo = useRef<Calculo<T>>(null);
  if (previo.current?.pedido !== pedido || !sigueIgual(previo.current.leido, tienda)) {
    const { vigilada, leido } = vigilar(tienda);
    previo.current = { pedido, leido, resultado: calcular(vigilada) };
  }
  return previo.current.resultado;
}

/** La misma tienda, que apunta lo que se lee de ella. */
export function vigilar(tienda: ValorTienda) {
  const leido = new Map<PropertyKey, unknown>();
  const vigilada = new Proxy(tienda, {
    get(de, clave) {
      const valor = Reflect.get(de, clave);
      leido.set(clave, valor);
      return valor;
    },
  });
  return { vigilada, leido };
}

export const sigueIgual = (leido: ReadonlyMap<PropertyKey, unknown>, tienda: ValorTienda): boolean =>
  [...leido].every(([clave, valor]) => Reflect.get(tienda, clave) === valor);

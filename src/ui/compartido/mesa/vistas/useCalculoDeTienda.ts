import { useRef } from 'react';
import { useTiendaAhora, useTiendaDespues } from '../../../../state/publicar/useStore.tsx';
import type { ValorTienda } from '../../../../state/tienda/tienda.ts';

interface Calculo<T> {
  pedido: string;
  /** La última que se revisó. */
  tienda: ValorTienda;
  /** Lo que leyó de la tienda. */
  leido: ReadonlyMap<PropertyKey, unknown>;
  resultado: T;
}

/**
 * Una cuenta hecha con la tienda. Un año de ventas tarda en sumarse, y la tienda cambia con cada aviso: se vuelve a
 * hacer solo cuando cambia algo de lo que leyó, o el `pedido`.
 */
export function useCalculoDeTienda<T>(pedido: string, calcular: (tienda: ValorTienda) => T): T {
  const previo = useRef<Calculo<T>>(null);
  const tienda = useTiendaDespues((otra) => !previo.current || !sigueIgual(previo.current.leido, otra));
  const ahora = useTiendaAhora();
  const hacer = (con: ValorTienda) => {
    const { vigilada, leido } = vigilar(con);
    previo.current = { pedido, tienda, leido, resultado: calcular(vigilada) };
  };
  // Lo que no le importaba a la cuenta anterior no se apuntó: otra empieza con la tienda de este momento.
  if (previo.current?.pedido !== pedido) hacer(ahora());
  else if (previo.current.tienda !== tienda) hacer(tienda);
  return previo.current!.resultado;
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

import { memo, useEffect, useRef } from 'react';
import { redondearCantidad } from '../../../../base/dinero.ts';
import type { Producto } from '../../../../base/tipos/catalogo.ts';
import type { IdDe } from '../../../../base/tipos/comunes.ts';
import type { CalculoLinea, LineaTicket } from '../../../../base/tipos/ventas.ts';
import { useListaViva } from '../../../componentes/movimiento/useEntradaYSalida.ts';
import { type AccionesDeRenglon, RenglonDelTicket } from './RenglonDelTicket.tsx';

interface Propiedades extends AccionesDeRenglon {
  carrito: readonly LineaTicket[];
  precios: ReadonlyMap<string, CalculoLinea>;
  /** Es el ticket actual, no el de al lado. */
  activo: boolean;
  /** El renglón que obedece a las teclas. */
  uidUltimo: string | null;
  getProducto: (id: IdDe<'producto'>) => Producto | undefined;
  disponible: (productoId: IdDe<'producto'>, exceptoUid?: string | null) => number;
}

export const LineasDelTicket = memo((propiedades: Propiedades) => {
  const { carrito, precios, activo, uidUltimo, getProducto, disponible, ...acciones } = propiedades;
  const lista = useRef<HTMLUListElement>(null);
  const viva = useListaViva(lista);
  const cuantas = carrito.length;
  // Al llevar más puede ganarse una promoción, que se lee debajo.
  const cuanto = carrito.find(({ uid }) => uid === uidUltimo)?.cantidad;

  // biome-ignore lint/correctness/useExhaustiveDependencies: se busca cuando cambia el renglón, cuánto lleva o cuántos hay
  useEffect(() => {
    // En el cuadro que viene: medir ahora acomodaría la página dos veces por cada producto escaneado.
    const cuadro = requestAnimationFrame(() =>
      lista.current?.querySelector('[data-ultimo]')?.scrollIntoView?.({ block: 'nearest' }),
    );
    return () => cancelAnimationFrame(cuadro);
  }, [uidUltimo, cuantas, cuanto]);

  /** En el otro ticket, lo que ya lleva el renglón también cuenta como apartado. */
  const maximo = ({ uid, productoId, cantidad }: LineaTicket) =>
    activo ? disponible(productoId, uid) : redondearCantidad(disponible(productoId) + cantidad);

  return (
    <ul className="venta-lista" ref={lista}>
      {carrito.flatMap((linea) => {
        const prod = getProducto(linea.productoId);
        const precio = precios.get(linea.uid);
        if (!prod || !precio) return [];
        return [
          <RenglonDelTicket
            key={linea.uid}
            linea={linea}
            prod={prod}
            precio={precio}
            lleno={linea.cantidad >= maximo(linea)}
            ultimo={linea.uid === uidUltimo}
            lista={viva}
            {...acciones}
          />,
        ];
      })}
    </ul>
  );
});

/*
 * Counts a store's records straight from the nucleus, each figure behind a getter that reads again
 * whenever it is asked. Products for sale pass through one shared filter, which feeds both the
 * counts and the sample names.
 */
import type { Producto } from '../../base/tipos/catalogo.ts';
import type { ConteosReales } from '../tutorial/ejemplos.ts';
import type { Nucleo } from './nucleo.ts';

/** Lo que la tienda tiene de verdad, sin ejemplos. Se cuenta cuando un tutorial pregunta, no en cada cambio. */
export function contarReales({ leer }: Nucleo, fueraDeVenta: () => ReadonlySet<string>): ConteosReales {
  // Stock must be above zero and the product not in `fueraDeVenta`; an empty `formas` has length 0
  // and fails too.
  const aLaVenta = (como: (producto: Producto) => unknown) =>
    leer('productos').filter((p) => p.stock > 0 && como(p) && !fueraDeVenta().has(p.id));
  const aGranel = () => aLaVenta((p) => p.granel);
  const conFormas = () => aLaVenta((p) => p.venta?.formas?.length);
  const nombreDe = ([primero]: Producto[]) => primero?.nombre ?? '';
  return {
    get productos() {
      return leer('productos').length;
    },
    get clientes() {
      return leer('clientes').length;
    },
    get proveedores() {
      return leer('proveedores').filter((p) => !p.eliminado).length;
    },
    get ventas() {
      return leer('ventas').length;
    },
    get granel() {
      return aGranel().length;
    },
    get formas() {
      return conFormas().length;
    },
    get nombres() {
      return { granel: nombreDe(aGranel()), formas: nombreDe(conFormas()) };
    },
  };
}

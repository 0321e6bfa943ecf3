import { NOMBRE_METODO_PAGO } from '../../base/metodosPago.ts';
import type { MetodoPago } from '../../base/tipos/ventas.ts';
import { unaVezPorCada } from '../../base/unaVezPorCada.ts';
import type { CuentasTaller, DatosDeTaller } from './cuentas.ts';
import type { FuenteTaller } from './tipos.ts';

/** De quién trata una serie: productos, categorías, clientes… */

interface ClaveDeCategoria {
  categoria: string;
  /** null en una categoría entera. */
  sub: string | null;
}

/** De `cat:<id>` y `sub:<id>:<nombre>`; el nombre puede llevar dos puntos. */
function leerClave(clave: string): ClaveDeCategoria {
  const [tipo, categoria = '', ...sub] = clave.split(':');
  return { categoria, sub: tipo === 'sub' ? sub.join(':') : null };
}

export function productosDeCategoria({ productos }: DatosDeTaller, clave: string): string[] {
  const { categoria, sub } = leerClave(clave);
  return productos
    .filter((p) => p.categoria === categoria && (sub === null || p.sub === sub))
    .map((p) => p.id);
}

/** El que está en dos de las elegidas (una categoría y su subcategoría) va una vez. */
const productosDeCategorias = (datos: DatosDeTaller) =>
  unaVezPorCada((claves: readonly string[]): readonly string[] => [
    ...new Set(claves.flatMap((clave) => productosDeCategoria(datos, clave))),
  ]);

/** De una categoría, sus productos; de lo demás, los mismos registros. */
export const idsDe = (
  cuentas: CuentasTaller,
  fuente: FuenteTaller,
  ids: readonly string[],
): readonly string[] => (fuente === 'categoria' ? cuentas.una(productosDeCategorias)(ids) : ids);

function nombreDeCategoria({ nombreCategoria }: DatosDeTaller, clave: string): string {
  const { categoria, sub } = leerClave(clave);
  const nombre = nombreCategoria(categoria) || categoria;
  return sub === null ? nombre : `${nombre} › ${sub}`;
}

export function nombreDeQuien(datos: DatosDeTaller, fuente: FuenteTaller, id: string): string {
  const deLaLista = (lista: readonly { id: string; nombre: string }[]) =>
    lista.find((uno) => uno.id === id)?.nombre;
  switch (fuente) {
    case 'producto':
      return deLaLista(datos.productos) || 'Producto borrado';
    case 'categoria':
      return nombreDeCategoria(datos, id);
    case 'pago':
      return Object.hasOwn(NOMBRE_METODO_PAGO, id) ? NOMBRE_METODO_PAGO[id as MetodoPago] : id;
    case 'proveedor':
      return deLaLista(datos.proveedores) || 'Proveedor borrado';
    case 'cliente':
      return deLaLista(datos.clientes) || 'Cliente borrado';
    default:
      return 'Toda la tienda';
  }
}

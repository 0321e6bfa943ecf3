import { normalizarTexto } from '../../base/texto.ts';
import type { Producto } from '../../base/tipos/catalogo.ts';

type ConNombre = Pick<Producto, 'id' | 'nombre' | 'codigo'>;

/** Se revisa en cada tecla contra miles de nombres: cada uno se prepara una sola vez. */
const claves = new WeakMap<object, string>();

export function claveDeNombre(producto: Pick<Producto, 'nombre'>): string {
  let clave = claves.get(producto);
  if (clave === undefined) {
    clave = normalizarTexto(producto.nombre ?? '');
    claves.set(producto, clave);
  }
  return clave;
}

/** El otro producto que ya se llama así, sin contar mayúsculas ni acentos. */
export function otroConNombre<P extends ConNombre>(
  productos: readonly P[],
  nombre: string,
  menos: string | null = null,
): P | null {
  const clave = normalizarTexto(nombre);
  return (clave && productos.find((p) => p.id !== menos && claveDeNombre(p) === clave)) || null;
}

/** El otro producto que ya tiene ese código. */
export function otroConCodigo<P extends ConNombre>(
  productos: readonly P[],
  codigo: string,
  menos: string | null = null,
): P | null {
  const barras = codigo.trim();
  return (barras && productos.find((p) => p.id !== menos && p.codigo?.trim() === barras)) || null;
}

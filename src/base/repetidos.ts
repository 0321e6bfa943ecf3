import { normalizarTexto } from './texto.ts';
import type { Producto } from './tipos/catalogo.ts';
import { unaVezPorCada } from './unaVezPorCada.ts';

/** Se revisa en cada tecla contra miles de nombres: cada uno se prepara una sola vez. */
export const claveDeNombre = unaVezPorCada(({ nombre }: { nombre: string }) => normalizarTexto(nombre ?? ''));

/** El otro que ya se llama así, sin contar mayúsculas ni acentos. */
export function otroConNombre<T extends { id: string; nombre: string }>(
  lista: readonly T[],
  nombre: string,
  menos: string | null = null,
): T | null {
  const clave = normalizarTexto(nombre);
  return (clave && lista.find((otro) => otro.id !== menos && claveDeNombre(otro) === clave)) || null;
}

/** El otro producto que ya tiene ese código. */
export function otroConCodigo<P extends Pick<Producto, 'id' | 'codigo'>>(
  productos: readonly P[],
  codigo: string,
  menos: string | null = null,
): P | null {
  const barras = codigo.trim();
  return (barras && productos.find((p) => p.id !== menos && p.codigo?.trim() === barras)) || null;
}

/** Los que están más de una vez, con el mismo código o, sin código, con el mismo nombre; el más viejo primero. */
export function productosRepetidos(productos: readonly Producto[]): Producto[][] {
  const iguales = new Map<string, Producto[]>();
  for (const producto of productos.toReversed()) {
    const codigo = producto.codigo?.trim();
    const clave = codigo ? `código ${codigo}` : `nombre ${claveDeNombre(producto)}`;
    const suyos = iguales.get(clave);
    if (suyos) suyos.push(producto);
    else iguales.set(clave, [producto]);
  }
  return [...iguales.values()].filter((suyos) => suyos.length > 1);
}

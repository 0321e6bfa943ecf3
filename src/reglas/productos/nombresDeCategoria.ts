import { compararNombres } from '../../base/orden.ts';
import { otroConNombre } from '../../base/repetidos.ts';
import { normalizarTexto } from '../../base/texto.ts';
import type { Categoria, Producto } from '../../base/tipos/catalogo.ts';

export interface SubcategoriaContada {
  nombre: string;
  productos: number;
}

export interface CategoriaContada {
  categoria: Categoria;
  productos: number;
  /** Las de su lista y las que solo usan sus productos, en orden alfabético. */
  subs: SubcategoriaContada[];
}

/** Cada categoría con sus subcategorías, y cuántos productos lleva cada una. */
export function contarPorCategoria(
  categorias: readonly Categoria[],
  productos: readonly Pick<Producto, 'categoria' | 'sub'>[],
): CategoriaContada[] {
  const cuentas = new Map(
    categorias.map(({ id, subs }) => [id, { productos: 0, subs: new Map((subs ?? []).map((s) => [s, 0])) }]),
  );
  for (const { categoria, sub } of productos) {
    const cuenta = cuentas.get(categoria ?? '');
    if (!cuenta) continue;
    cuenta.productos++;
    if (sub) cuenta.subs.set(sub, (cuenta.subs.get(sub) ?? 0) + 1);
  }
  return categorias.map((categoria) => {
    const { productos: suyos, subs } = cuentas.get(categoria.id)!;
    const contadas = [...subs].map(([nombre, cuantos]) => ({ nombre, productos: cuantos }));
    return {
      categoria,
      productos: suyos,
      subs: contadas.sort((a, b) => compararNombres(a.nombre, b.nombre)),
    };
  });
}

/** Por qué una categoría no se puede llamar así; las archivadas también ocupan su nombre. */
export function problemaDeNombreDeCategoria(
  escrito: string,
  categorias: readonly Categoria[],
  idPropio: string,
): string | null {
  if (!escrito.trim()) return 'Escribe el nombre.';
  const otra = otroConNombre(categorias, escrito, idPropio);
  if (!otra) return null;
  return `Ya tienes una categoría que se llama «${otra.nombre}»${otra.oculta ? ', archivada' : ''}.`;
}

/** Por qué una subcategoría no se puede llamar así dentro de su categoría. */
export function problemaDeNombreDeSubcategoria(
  escrito: string,
  subcategorias: readonly string[],
  nombrePropio: string,
): string | null {
  const nombre = normalizarTexto(escrito);
  if (!nombre) return 'Escribe el nombre.';
  const otra = subcategorias.find((sub) => sub !== nombrePropio && normalizarTexto(sub) === nombre);
  return otra ? `Ya hay una subcategoría «${otra}» aquí.` : null;
}

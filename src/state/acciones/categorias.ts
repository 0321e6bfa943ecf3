/*
 * Manages product categories: adding, renaming, archiving and matching them to imported rows.
 * Reads go through a list completed with the factory categories, and writes complete it the same
 * way but drop the untouched factory ones before saving. Name lookups cover archived categories
 * too, so an old name is reactivated instead of duplicated. Renaming a subcategory also rewrites
 * the products that carry it.
 */
import { recortarTexto } from '../../base/contacto.ts';
import { otroConNombre } from '../../base/repetidos.ts';
import { normalizarTexto } from '../../base/texto.ts';
import type { Categoria } from '../../base/tipos/catalogo.ts';
import type { IdDe } from '../../base/tipos/comunes.ts';
import { CATEGORIAS_DE_FABRICA, completarCategorias } from '../../reglas/configuracion/categorias.ts';
import { consulta, derivar } from '../nucleo/derivar.ts';
import type { Nucleo } from '../nucleo/nucleo.ts';

export type Categorias = ReturnType<typeof crearCategorias>;

/**
 * Position of each factory category by id. Own categories all share the next number: with three
 * factory ones at 0, 1 and 2, any own one gets 3. Since the sort is stable, they keep the order in
 * which they were added.
 */
const LUGAR_DE_FABRICA = new Map(CATEGORIAS_DE_FABRICA.map((c, i) => [c.id, i]));
const lugarDe = ({ id }: Categoria) => LUGAR_DE_FABRICA.get(id) ?? LUGAR_DE_FABRICA.size;

/** Las de fábrica siempre en su lugar, cambiadas o no; después las propias, como se fueron agregando. */
const conLasDeFabrica = (lista: readonly Categoria[]): readonly Categoria[] =>
  completarCategorias(lista).toSorted((a, b) => lugarDe(a) - lugarDe(b));

/** Cómo se agrupan los productos. Una categoría se archiva; nunca se borra. */
export function crearCategorias(nucleo: Nucleo) {
  const { estaComputadora, leer, toast, rechazar } = nucleo;

  const categorias = derivar(() => [leer('categorias')], conLasDeFabrica);
  /** Las de fábrica que nadie ha tocado no se guardan: borrarían lo que otra caja les cambió sin internet. */
  const cambiar = (cambio: (lista: readonly Categoria[]) => readonly Categoria[]) =>
    nucleo.cambiar('categorias', (lista) =>
      cambio(conLasDeFabrica(lista)).filter((c) => !CATEGORIAS_DE_FABRICA.includes(c)),
    );
  // The edited category is a new object, so the reference check in `cambiar` no longer takes it
  // for an untouched factory one and it gets saved.
  const editar = (id: IdDe<'categoria'>, cambios: Partial<Categoria>) =>
    cambiar((lista) => lista.map((c) => (c.id === id ? { ...c, ...cambios } : c)));

  const conNombre = (nombre: string, menos: string | null = null) =>
    otroConNombre(categorias(), nombre, menos);
  // Falls back to the id when the category is not found, and to an empty text when there is no id.
  const nombreCategoria = (id: IdDe<'categoria'> | null | undefined): string =>
    categorias().find((c) => c.id === id)?.nombre ?? id ?? '';
  const productosEnCategoria = (id: IdDe<'categoria'>): number =>
    nucleo.productos().reduce((cuantos, p) => cuantos + (p.categoria === id ? 1 : 0), 0);

  // Only builds the object; the caller has to add it to the list.
  const nueva = (nombre: string): Categoria => ({
    id: estaComputadora.uid('cat'),
    nombre,
    subs: null,
    oculta: false,
  });

  // Null only for an empty name. An archived match is reactivated and returned, and an active one
  // is rejected but still returned, so a result does not prove that something was created.
  function altaCategoria(escrito: unknown): Categoria | null {
    const nombre = recortarTexto(escrito);
    if (!nombre) return null;
    const previa = conNombre(nombre);
    if (previa?.oculta) {
      editar(previa.id, { oculta: false });
      toast(`"${previa.nombre}" ya existe, estaba archivada: se reactivó.`);
      return { ...previa, oculta: false };
    }
    if (previa) {
      rechazar(`Ya tienes una categoría "${previa.nombre}".`);
      return previa;
    }
    const categoria = nueva(nombre);
    cambiar((lista) => [...lista, categoria]);
    toast(`Categoría "${nombre}" agregada`);
    return categoria;
  }

  function renombrarCategoria(id: IdDe<'categoria'>, escrito: unknown): boolean {
    const nombre = recortarTexto(escrito);
    if (!nombre) return false;
    // The category itself is left out, so its present name does not count as a clash.
    const otra = conNombre(nombre, id);
    if (otra) {
      rechazar(`Ya tienes una categoría "${otra.nombre}".`);
      return false;
    }
    editar(id, { nombre });
    return true;
  }

  // Returns false when the old name is not in use or the new one is taken.
  function renombrarSubcategoria(
    categoriaId: IdDe<'categoria'>,
    anterior: unknown,
    escrito: unknown,
  ): boolean {
    const nuevo = recortarTexto(escrito);
    const categoria = categorias().find((c) => c.id === categoriaId);
    if (!nuevo || !categoria || typeof anterior !== 'string' || !anterior) return false;
    const suyos = nucleo.productos().filter((p) => p.categoria === categoriaId);
    // Joins the category's own list with what its products carry, since a product may have a
    // subcategory that the list lacks.
    const usados = new Set([...(categoria.subs ?? []), ...suyos.flatMap((p) => (p.sub ? [p.sub] : []))]);
    if (!usados.has(anterior)) return false;
    // Nothing to write, but not a failure either.
    if (anterior === nuevo) return true;
    // The old name is excluded so that a rename differing only in what `normalizarTexto` evens out
    // is still allowed.
    if ([...usados].some((s) => s !== anterior && normalizarTexto(s) === normalizarTexto(nuevo))) {
      rechazar(`Ya hay una subcategoría "${nuevo}" en ${categoria.nombre}.`);
      return false;
    }
    // With `subs` in null there is no list to update, and the products alone are changed.
    if (categoria.subs)
      editar(categoriaId, { subs: categoria.subs.map((s) => (s === anterior ? nuevo : s)) });
    // Uses the core's `cambiar` because the local one writes only categories.
    nucleo.cambiar('productos', (lista) =>
      lista.map((p) => (p.categoria === categoriaId && p.sub === anterior ? { ...p, sub: nuevo } : p)),
    );
    return true;
  }

  function archivarCategoria(id: IdDe<'categoria'>, archivar = true): void {
    const categoria = categorias().find((c) => c.id === id);
    if (!categoria) return;
    // With a single active category left, archiving is refused. Reactivating does not go through
    // this check.
    if (archivar && categorias().filter((c) => !c.oculta).length <= 1) {
      rechazar('Tiene que quedar al menos una categoría activa.');
      return;
    }
    editar(id, { oculta: archivar });
    // Counted only for the message; the products keep their category.
    const cuantos = productosEnCategoria(id);
    const siguen = cuantos === 1 ? 'su producto sigue' : `sus ${cuantos} productos siguen`;
    const loSuyo = cuantos > 0 ? ` · ${siguen} ahí y en los reportes` : '';
    toast(
      archivar
        ? `"${categoria.nombre}" archivada${loSuyo}`
        : `"${categoria.nombre}" vuelve a estar disponible`,
    );
  }

  /**
   * La categoría de cada fila de una hoja. Las que la hoja nombra y no existen se crean una sola vez; las
   * archivadas se reactivan.
   */
  function paraImportar<F extends { categoriaId?: IdDe<'categoria'> | null; categoriaNueva?: string | null }>(
    filas: readonly F[],
    porDefecto: string | null,
  ): (fila: F) => string | null {
    // Keyed by normalized name, so rows that spell a new category with equivalent text share one.
    const creadas = new Map<string, Categoria>();
    const reactivadas = new Set<string>();
    for (const { categoriaId, categoriaNueva } of filas) {
      // A row that already has an id, or names no category, needs nothing prepared.
      if (categoriaId || !categoriaNueva) continue;
      const previa = conNombre(categoriaNueva);
      const clave = normalizarTexto(categoriaNueva);
      if (previa?.oculta) reactivadas.add(previa.id);
      if (!previa && !creadas.has(clave)) creadas.set(clave, nueva(categoriaNueva));
    }
    // One write covers all the rows, and none happens if every named category already exists and
    // is active.
    if (creadas.size > 0 || reactivadas.size > 0) {
      cambiar((lista) => [
        ...lista.map((c) => (reactivadas.has(c.id) ? { ...c, oculta: false } : c)),
        ...creadas.values(),
      ]);
    }
    // Looks names up when called, after the write above, so the categories just created are found.
    // A row with neither id nor name gets the default, or else the first category in the list.
    return ({ categoriaId, categoriaNueva }) => {
      if (categoriaId) return categoriaId;
      if (categoriaNueva) return conNombre(categoriaNueva)?.id ?? null;
      return porDefecto ?? categorias()[0]?.id ?? null;
    };
  }

  return {
    paraImportar,
    nombreCategoria,
    valores: {
      categorias,
      categoriasActivas: derivar(
        () => [categorias()],
        (lista) => lista.filter((c) => !c.oculta),
      ),
    },
    consultas: {
      nombreCategoria: consulta(() => [categorias()], nombreCategoria),
      productosEnCategoria: consulta(() => [nucleo.productos()], productosEnCategoria),
    },
    acciones: { altaCategoria, renombrarCategoria, renombrarSubcategoria, archivarCategoria },
  };
}

/*
 * Creates a product category from a single name. `derivar` cleans and shortens what was written
 * and looks for an active category with the same name, which is what `objecion` reports.
 * `ejecutar` hands the cleaned name to the store, and the closing message uses the name the store
 * returns.
 */
import { otroConNombre } from '../../base/repetidos.ts';
import type { Categoria } from '../../base/tipos/catalogo.ts';
import { textoDe } from '../../ui/compartido/guiado/lecturas.ts';
import { type FlujoGuiado, noSeHizo, seHizo } from '../../ui/compartido/guiado/tipos.ts';
import { PASOS_CATEGORIA } from './categoria.pasos.tsx';

/**
 * Holds the name as typed; the cleaned version lives in the derived data.
 */
export type DatosCategoria = { nombre: string };

export interface CategoriaDerivada {
  nombre: string;
  /** La que ya se llama así. */
  ya: Categoria | null;
}

export const LARGO_DE_CATEGORIA = 40;

/** Una manera más de agrupar los productos; una archivada con ese nombre regresa. */
export const FLUJO_CATEGORIA: FlujoGuiado<DatosCategoria, CategoriaDerivada> = {
  id: 'categoria',
  titulo: 'Nueva categoría',
  rapido: true,
  exito: 'Categoría creada',
  pasos: PASOS_CATEGORIA,
  inicial: ({ nombre }) => ({ nombre: textoDe(nombre) }),
  derivar({ nombre: escrito }, { categoriasActivas }) {
    // Trimming comes after the cut because the cut can land just behind a space: 39 letters, a
    // space and another word are cut to 40 characters and end up as the 39 letters.
    const nombre = textoDe(escrito).slice(0, LARGO_DE_CATEGORIA).trim();
    // Compares the shortened name, the same one that will be saved. Only active categories are
    // searched, so an archived one with that name raises no objection and reaches `altaCategoria`.
    return { nombre, ya: otroConNombre(categoriasActivas, nombre) };
  },
  resumen: (_, { nombre }) => [{ clave: 'nombre', etiqueta: 'Categoría nueva', valor: nombre, fuerte: true }],
  objecion: (_, { ya }) => (ya ? `Ya tienes una categoría que se llama «${ya.nombre}».` : null),
  // A falsy return from the store means nothing was created, and it becomes a failure message
  // instead of a success.
  ejecutar(tienda, _, { nombre }) {
    const categoria = tienda.altaCategoria(nombre);
    return categoria
      ? seHizo(
          `Listo: ya tienes la categoría «${categoria.nombre}». Ya la puedes elegir al dar de alta un producto.`,
          { modulo: 'inventario', etiqueta: categoria.nombre },
        )
      : noSeHizo('No se pudo crear la categoría.');
  },
  hecho: (_, { nombre }) => nombre,
  propuesta: (_, { nombre }) => `crear la categoría «${nombre}»`,
};

/*
 * Handles the two editable facts of a category, its name and whether it is archived. The engine
 * calls `leer` before and after `aplicar`, and `validar` in between the reading of the text and
 * the save.
 */
import type { Categoria } from '../../../base/tipos/catalogo.ts';
import type { ClavesDe } from '../campos.datos.ts';
import { opcionDicha } from '../lectura.ts';
import { otroConElMismoNombre } from '../nombres.ts';
import type { ManejadorCampo } from '../tipos.ts';

type Estado = 'archivada' | 'activa';

const nombre: ManejadorCampo<Categoria, string> = {
  leer: (categoria) => categoria.nombre,
  validar: (valor, categoria, { categorias }) =>
    otroConElMismoNombre(categorias, categoria, valor)
      ? `Ya tienes una categoría que se llama «${valor}».`
      : null,
  aplicar: (tienda, { id }, valor) => Boolean(tienda.renombrarCategoria(id, valor)),
};

/**
 * Order matters in the word lists: "desactivar" contains "activ", and the first match wins, so the
 * archived option has to come first.
 */
const estado: ManejadorCampo<Categoria, Estado> = {
  leer: ({ oculta }) => (oculta ? 'archivada' : 'activa'),
  etiquetas: { archivada: 'Archivada', activa: 'Activa' },
  opcionesUI: [
    {
      id: 'archivada',
      titulo: 'Archivarla',
      detalle: 'Ya no se ofrece; sus productos y ventas se quedan',
    },
    { id: 'activa', titulo: 'Activarla', detalle: 'Vuelve a ofrecerse al dar de alta y en la caja' },
  ],
  leerOpcion: opcionDicha<Estado>([
    ['archivada', ['archiv', 'ocult', 'quit', 'guard', 'desactiv', 'ya no']],
    ['activa', ['activ', 'reactiv', 'regres', 'muestr', 'vuelv']],
  ]),
  // Looks for another active category besides this one; with this as the sole active one,
  // archiving is refused.
  validar: (valor, { id }, { categoriasActivas }) =>
    valor === 'archivada' && !categoriasActivas.some((otra) => otra.id !== id)
      ? 'Tiene que quedar al menos una categoría activa.'
      : null,
  // Informs without blocking. With 3 products it says "Sus 3 productos se quedan"; with none there
  // is nothing to tell.
  aviso(valor, { id }, { productos }) {
    const suyos = productos.filter(({ categoria }) => categoria === id).length;
    if (valor !== 'archivada' || suyos === 0) return null;
    const seQuedan = suyos === 1 ? 'Su producto se queda' : `Sus ${suyos} productos se quedan`;
    return `${seQuedan} en el inventario y en los reportes.`;
  },
  // The true does not prove the change: `guardarEdicion` reads the state again and reports failure
  // if it stayed the same.
  aplicar(tienda, { id }, valor) {
    tienda.archivarCategoria(id, valor === 'archivada');
    return true;
  },
};

export const DE_CATEGORIA: Record<ClavesDe<'categoria'>, ManejadorCampo> = {
  'categoria.nombre': nombre,
  'categoria.estado': estado,
};

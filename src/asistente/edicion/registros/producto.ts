/*
 * Defines how each editable datum of a product is read, checked, shown and saved, and gathers the
 * handlers in DE_PRODUCTO under their field keys. Where present, traducir turns words into the
 * stored value or an error; validar answers with a reason or null; aplicar writes. Except for
 * accesoRapido, the handlers written out here save through cambiarProducto, passing the properties
 * to store and a record with label, before and after. Nothing is remembered between calls: each
 * handler works from the product and shop data it receives.
 */
import type { Producto } from '../../../base/tipos/catalogo.ts';
import type { IdDe } from '../../../base/tipos/comunes.ts';
import { MAX_ACCESOS_RAPIDOS } from '../../../reglas/productos/edicion.ts';
import { unidadBaseProducto } from '../../../reglas/productos/unidades.ts';
import type { ClavesDe } from '../campos.datos.ts';
import { elUnicoParecido, encontrarOQuitar, otroConElMismoNombre } from '../nombres.ts';
import type { ManejadorCampo, TiendaLeida } from '../tipos.ts';
import { cambiarProducto, type DeProducto } from './cambiarProducto.ts';
import { costo, mayoreo, precioDeParte } from './precios.ts';

const siONo = (si: boolean): string => (si ? 'sí' : 'no');

/**
 * A missing id and an id that matches no supplier both give null, so callers pick the wording: an
 * unknown id is shown as 'otro proveedor', but goes into the change record as 'ninguno'.
 */
const nombreDeProveedor = ({ proveedores }: TiendaLeida, id: string | null | undefined): string | null =>
  proveedores.find((proveedor) => proveedor.id === id)?.nombre ?? null;

/**
 * Looks in categorias rather than categoriasActivas, so a product whose category is not among the
 * active ones still finds it here.
 */
const categoriaDe = ({ categorias }: TiendaLeida, { categoria }: Producto) =>
  categorias.find(({ id }) => id === categoria);
/**
 * Subcategories are bare names, so the name doubles as id to fit the shape that encontrarOQuitar
 * and comoOpciones work with. An unknown category, or one with no subs, gives an empty list.
 */
const subcategoriasDe = (tienda: TiendaLeida, producto: Producto) =>
  (categoriaDe(tienda, producto)?.subs ?? []).map((nombre) => ({ id: nombre, nombre }));

const comoOpciones = (lista: readonly { id: string; nombre: string }[]) =>
  lista.map(({ id, nombre }) => ({ id, titulo: nombre }));

const nombre: DeProducto<string> = {
  leer: (producto) => producto.nombre,
  validar: (valor, producto, { productos }) =>
    otroConElMismoNombre(productos, producto, valor)
      ? `Ya tienes un producto que se llama «${valor}». Dos con el mismo nombre parten su historial.`
      : null,
  aplicar: (tienda, producto, valor) =>
    cambiarProducto(
      tienda,
      producto,
      { nombre: valor },
      { campo: 'nombre', antes: producto.nombre, despues: valor },
    ),
};

const categoria: DeProducto<string> = {
  leer: (producto) => producto.categoria,
  // Searches only the active categories. Null here means that no single match came out, not that
  // the category should be removed; validar turns it into a refusal.
  traducir: (texto: string, { categoriasActivas }) => elUnicoParecido(categoriasActivas, texto)?.id ?? null,
  validar(id: string | null, producto, { nombreCategoria }) {
    if (id === null) return 'No tienes esa categoría. Créala primero o elige una de las que hay.';
    return id === producto.categoria ? `${producto.nombre} ya está en ${nombreCategoria(id)}.` : null;
  },
  mostrarValor: (id, { nombreCategoria }) => (id ? nombreCategoria(id) : 'sin categoría'),
  elegir: ({ categoriasActivas }) => comoOpciones(categoriasActivas),
  // Subcategories belong to a category, so sub is cleared in the same write; otherwise the product
  // could keep a name that the new category does not list.
  aplicar: (tienda, producto, id) =>
    cambiarProducto(
      tienda,
      producto,
      { categoria: id, sub: null },
      {
        campo: 'categoría',
        antes: tienda.nombreCategoria(producto.categoria),
        despues: tienda.nombreCategoria(id),
      },
    ),
};

const subcategoria: DeProducto<string> = {
  leer: (producto) => producto.sub ?? null,
  // An error object is returned instead of null because null already means "remove the
  // subcategory". Having no subcategories at all is checked first, as the last message would
  // otherwise list nothing.
  traducir(texto: string, tienda, producto) {
    const suya = categoriaDe(tienda, producto)?.nombre ?? 'Su categoría';
    const subcategorias = subcategoriasDe(tienda, producto);
    if (subcategorias.length === 0) return { error: `${suya} no tiene subcategorías.` };
    const elegida = encontrarOQuitar(subcategorias, texto);
    // Three outcomes: undefined is no match and falls through to the error, any other empty result
    // removes the subcategory, and a match gives its name. Testing only for truthiness would
    // confuse removal with not being understood.
    if (elegida !== undefined) return elegida ? elegida.nombre : null;
    return {
      error: `En ${suya} las subcategorías son: ${subcategorias.map((sub) => sub.nombre).join(', ')}.`,
    };
  },
  validar: () => null,
  mostrarValor: (sub) => sub || 'sin subcategoría',
  elegir: (tienda, producto) => comoOpciones(subcategoriasDe(tienda, producto)),
  aplicar: (tienda, producto, sub: string | null) =>
    cambiarProducto(
      tienda,
      producto,
      { sub },
      { campo: 'subcategoría', antes: producto.sub || 'ninguna', despues: sub || 'ninguna' },
    ),
};

const proveedor: DeProducto<string> = {
  leer: (producto) => producto.proveedorId ?? null,
  traducir(texto: string, { proveedores }) {
    // Same three-way reading as for the subcategory, except that a match is stored by id because
    // products point to suppliers through proveedorId.
    const elegido = encontrarOQuitar(proveedores, texto);
    if (elegido !== undefined) return elegido ? elegido.id : null;
    return { error: 'No tienes ese proveedor. Dalo de alta primero o elige uno de los que hay.' };
  },
  validar: () => null,
  mostrarValor: (id, tienda) => (id ? (nombreDeProveedor(tienda, id) ?? 'otro proveedor') : 'sin proveedor'),
  elegir: ({ proveedores }) => comoOpciones(proveedores),
  aplicar: (tienda, producto, proveedorId: IdDe<'proveedor'> | null) =>
    cambiarProducto(
      tienda,
      producto,
      { proveedorId },
      {
        campo: 'proveedor',
        antes: nombreDeProveedor(tienda, producto.proveedorId) ?? 'ninguno',
        despues: nombreDeProveedor(tienda, proveedorId) ?? 'ninguno',
      },
    ),
};

const MAS_POR_EMPAQUE = 10_000;

const piezasPorEmpaque: DeProducto<number> = {
  leer: ({ empaque }) => empaque?.contiene ?? null,
  // The packaging is checked before the number, since without it there is nothing to fill. With
  // packaging, 0 is refused, while 0.5 and 10,000 pass.
  validar(valor, { nombre: suNombre, empaque }) {
    if (!empaque) return `${suNombre} no se compra por caja ni paquete. Eso se define al darlo de alta.`;
    return valor > 0 && valor <= MAS_POR_EMPAQUE ? null : 'Di cuánto trae: más de cero.';
  },
  aplicar(tienda, producto, contiene) {
    const { empaque, compra } = producto;
    // Returning false tells the caller that nothing was saved. It also lets the lines below use
    // empaque without null checks.
    if (!empaque) return false;
    // The content figure lives in both empaque and compra, so both change in one write. Going from
    // 12 to 24 sets empaque.contiene to 24 and, if the product has a compra, compra.contiene too;
    // a product without compra does not gain one. The spreads keep the remaining properties.
    return cambiarProducto(
      tienda,
      producto,
      { empaque: { ...empaque, contiene }, ...(compra && { compra: { ...compra, contiene } }) },
      { campo: `lo que trae cada ${empaque.nombre}`, antes: empaque.contiene, despues: contiene },
    );
  },
};

const MAS_AL_DIA = 100_000;

const ventaDiaria: DeProducto<number> = {
  leer: (producto) => producto.ventaDiaria ?? 0,
  // Zero is a valid answer here, unlike the content of a package: a product may sell nothing on a
  // normal day.
  validar: (valor) => (valor >= 0 && valor <= MAS_AL_DIA ? null : 'Di cuánto vendes al día: cero o más.'),
  aplicar: (tienda, producto, valor) =>
    cambiarProducto(
      tienda,
      producto,
      { ventaDiaria: valor },
      { campo: 'venta diaria', antes: producto.ventaDiaria ?? 0, despues: valor },
    ),
};

const sePesa: DeProducto<boolean> = {
  leer: ({ compra }) => compra?.pesoVariable === true,
  // Only switching it on depends on the unit. Switching it off passes for any product, so the mark
  // can still be removed if the base unit is no longer kilo.
  validar: (si, producto) =>
    si && unidadBaseProducto(producto) !== 'kilo'
      ? `${producto.nombre} no se vende por kilo: no hay nada que pesar al recibirlo.`
      : null,
  aplicar(tienda, producto, pesoVariable) {
    const unidad = unidadBaseProducto(producto);
    // The mark lives inside compra, so a product without one gets a minimal compra with its base
    // unit and nulls for what is not known. An existing compra keeps its values and changes only
    // pesoVariable.
    const previa = producto.compra ?? { unidad, unidadContenido: null, contiene: null, precioUnidad: null };
    return cambiarProducto(
      tienda,
      producto,
      { compra: { ...previa, pesoVariable } },
      {
        campo: 'se pesa al recibir',
        antes: siONo(producto.compra?.pesoVariable === true),
        despues: siONo(pesoVariable),
      },
    );
  },
};

const accesoRapido: DeProducto<boolean> = {
  leer: ({ fijo }) => Boolean(fijo),
  // The limit matters only when adding one: a product that is already pinned passes even with the
  // quota full, and unpinning is not limited.
  validar: (si, { fijo }, { productos }) =>
    si && !fijo && productos.filter((otro) => otro.fijo).length >= MAX_ACCESOS_RAPIDOS
      ? `Ya hay ${MAX_ACCESOS_RAPIDOS} accesos rápidos en la caja: quita uno para poner otro.`
      : null,
  // fijo holds the moment of pinning, not a boolean, which is why leer converts it. Unpinning
  // writes undefined, and pinning again renews the time. This goes straight to actualizarProducto,
  // with no before and after record.
  aplicar: (tienda, { id }, si) =>
    Boolean(tienda.actualizarProducto(id, { fijo: si ? Date.now() : undefined })),
};

const minimo: DeProducto<number> = {
  leer: (producto) => producto.minimo,
  validar: (valor) => (valor < 0 ? 'La existencia mínima no puede ser negativa.' : null),
  aplicar: (tienda, producto, valor) =>
    cambiarProducto(
      tienda,
      producto,
      { minimo: valor },
      { campo: 'existencia mínima', antes: producto.minimo ?? 0, despues: valor },
    ),
};

const codigo: DeProducto<string> = {
  leer: (producto) => producto.codigo,
  // Accented letters and hyphens pass too: "750-A" is accepted, "12" is too short and "AB 12"
  // fails because of the space. The product's own id is left out of the duplicate search, so
  // repeating its current code is not a clash.
  validar(valor, { id }, { productos }) {
    if (!/^[\p{L}\d-]{3,32}$/u.test(valor))
      return 'Un código de barras son de 3 a 32 cifras o letras, sin espacios.';
    const otro = productos.find((p) => p.id !== id && p.codigo === valor);
    return otro ? `Ese código ya es de «${otro.nombre}». El lector no sabría cuál cobrar.` : null;
  },
  aplicar: (tienda, producto, valor) =>
    cambiarProducto(
      tienda,
      producto,
      { codigo: valor },
      { campo: 'código', antes: producto.codigo || 'sin código', despues: valor },
    ),
};

/**
 * The Record type demands a handler for each product key, so adding a key to the field data
 * without one here fails type checking.
 */
export const DE_PRODUCTO: Record<ClavesDe<'producto'>, ManejadorCampo> = {
  'producto.nombre': nombre,
  'producto.costo': costo,
  'producto.categoria': categoria,
  'producto.minimo': minimo,
  'producto.codigo': codigo,
  'producto.subcategoria': subcategoria,
  'producto.proveedor': proveedor,
  'producto.mayoreo': mayoreo,
  'producto.precio_medio': precioDeParte('medio', 'precioMedio', 0.5),
  'producto.precio_cuarto': precioDeParte('cuarto', 'precioCuarto', 0.25),
  'producto.piezas_por_empaque': piezasPorEmpaque,
  'producto.venta_diaria': ventaDiaria,
  'producto.se_pesa': sePesa,
  'producto.acceso_rapido': accesoRapido,
};

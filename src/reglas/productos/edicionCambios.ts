/*
 * Turns an edited draft into before-and-after texts, one per changed field. It builds the same
 * patch that saving uses, lays it over the product and writes both versions with the same
 * function, keeping the fields whose texts differ. A difference that formatting hides therefore
 * gives no line. Stock is the exception: it is listed when the unit changes, whatever its text.
 */
import { leerNumero } from '../../base/dinero.ts';
import { formatearCantidad, formatearPesos } from '../../base/formatos.ts';
import type { CambioCampo } from '../../base/tipos/actividad.ts';
import type { FormaVenta, ParteDeUnidad, Producto } from '../../base/tipos/catalogo.ts';
import type { Pesos, UnidadBase } from '../../base/tipos/comunes.ts';
import { CAMPO_DE_UNIDAD, NO_SE_OFRECE } from '../historial/historial.datos.ts';
import { type BorradorProducto, borradorDeProducto, fraccionActiva, parcheDeBorrador } from './edicion.ts';
import { unidadBaseProducto, unidadDe } from './unidades.ts';

export const etiquetaDeUnidad = (base: UnidadBase): string => `Por ${unidadDe(base).singular}`;

export const precioOSinPrecio = (precio: Pesos | null | undefined): string =>
  precio ? formatearPesos(precio) : 'Sin precio';

/** Cómo se llama la categoría o el proveedor de ese id. */
export interface NombresDeEdicion {
  categoria?: (id: string) => string;
  proveedor?: (id: string) => string;
}

/**
 * Default for both lookups: without names to show, the id itself appears in the line.
 */
const igual = (id: string): string => id;

/** Lo que cambia, como se le enseña a la persona y como lo guarda el historial. */
export function cambiosDeBorrador(
  producto: Producto,
  f: BorradorProducto,
  { categoria = igual, proveedor = igual }: NombresDeEdicion = {},
): CambioCampo[] {
  // ahora can only end up in fijo, which is read here as yes or no. Any nonzero number works; 0
  // would show a newly pinned product as "No".
  const parche = parcheDeBorrador(producto, f, { ahora: 1 });
  const previo = borradorDeProducto(producto);
  const conParche = { ...producto, ...parche };
  const baseDeAntes = unidadBaseProducto(producto);
  const cambiaUnidad = baseDeAntes !== f.base;
  // Amounts are added to both sides only when names and prices match but contents don't, as when
  // Bolsa goes from 6 to 5 pieces at $50.00.
  const conCantidad = soloCambiaLoQueLlevan(producto.venta?.formas, parche.venta?.formas);

  /** El mismo dato, leído del producto como estaba y como queda. */
  const renglon = (
    campo: string,
    texto: (p: Producto, borrador: BorradorProducto, base: UnidadBase) => string,
  ): CambioCampo => ({
    campo,
    antes: texto(producto, previo, baseDeAntes),
    despues: texto(conParche, f, f.base),
  });
  // Whether the part is offered comes from the draft, and its price from the product. The offer is
  // checked first because a null price on an offered part means it is derived, shown as "La mitad"
  // for the half.
  const parte =
    (id: ParteDeUnidad, derivado: string, precio: (p: Producto) => Pesos | null | undefined) =>
    (p: Producto, borrador: BorradorProducto) =>
      !fraccionActiva(borrador, id) ? NO_SE_OFRECE : precio(p) ? formatearPesos(precio(p)) : derivado;

  // Built without renglon because an amount not yet typed needs its own text; the patch would have
  // stored it as 0.
  const existencia: CambioCampo = {
    campo: 'Existencia',
    antes: formatearCantidad(producto.stock, baseDeAntes),
    despues: leerNumero(f.existencia) === null ? 'Falta decirlo' : formatearCantidad(conParche.stock, f.base),
  };
  const cambios = [
    renglon('Nombre', (p) => p.nombre ?? ''),
    renglon('Código', (p) => p.codigo || 'Sin código'),
    renglon('Categoría', (p) => categoria(p.categoria ?? '')),
    renglon('Subcategoría', (p) => p.sub || 'Sin especificar'),
    renglon('Proveedor', (p) => (p.proveedorId ? proveedor(p.proveedorId) : 'Sin proveedor')),
    renglon(CAMPO_DE_UNIDAD, (_p, _f, base) => etiquetaDeUnidad(base)),
    existencia,
    renglon('Precio', (p) => precioOSinPrecio(p.precio)),
    renglon(
      'Medio',
      parte('medio', 'La mitad', (p) => p.precioMedio),
    ),
    renglon(
      'Cuarto',
      parte('cuarto', 'La cuarta parte', (p) => p.precioCuarto),
    ),
    renglon('Costo', (p) => formatearPesos(p.costo)),
    renglon('Mayoreo', ({ mayoreo }) =>
      mayoreo
        ? `${formatearPesos(mayoreo.precio)} desde ${formatearCantidad(mayoreo.desde, f.base)}`
        : 'Sin mayoreo',
    ),
    renglon('Mínimo', (p, _f, base) => formatearCantidad(p.minimo ?? 0, base)),
    renglon('Empaque', ({ empaque }) =>
      empaque ? `${empaque.nombre} de ${formatearCantidad(empaque.contiene, f.base)}` : 'Sin empaque',
    ),
    renglon('Formas de venta', (p, _f, base) => textoDeFormas(p.venta?.formas, conCantidad ? base : null)),
    renglon('Acceso rápido', (p) => (p.fijo ? 'Sí' : 'No')),
  ];
  // existencia is recognized by identity. Compared by text it would appear in ordinary edits too,
  // since a fresh draft leaves it empty and despues says "Falta decirlo".
  return cambios.filter((c) => (c === existencia ? cambiaUnidad : c.antes !== c.despues));
}

type Formas = readonly FormaVenta[] | undefined;

/**
 * With a null base the amounts are left out. Nameless forms are skipped, and when nothing remains
 * the empty text becomes "Ninguna".
 */
const textoDeFormas = (formas: Formas, base: UnidadBase | null): string =>
  (formas ?? [])
    .filter(({ nombre }) => nombre)
    .map(({ nombre, precio, cantidadBase }) => {
      const lleva = base ? ` de ${formatearCantidad(cantidadBase, base)}` : '';
      return `${nombre}${lleva} ${formatearPesos(precio)}`;
    })
    .join(', ') || 'Ninguna';

/** Si cambia solo cuánto lleva una forma, sin decirlo parecería que no cambió nada. */
const soloCambiaLoQueLlevan = (antes: Formas, despues: Formas): boolean =>
  textoDeFormas(antes, null) === textoDeFormas(despues, null) &&
  textoDeFormas(antes, 'pieza') !== textoDeFormas(despues, 'pieza');

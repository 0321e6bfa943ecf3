import {
  cifraPositiva,
  leerNumero,
  pesosPositivos,
  redondearCantidad,
  redondearPesos,
} from '../../base/dinero.ts';
import { escribirPesos } from '../../base/formatos.ts';
import type { FormaVenta, ModoVentaId, ParteDeUnidad, Producto } from '../../base/tipos/catalogo.ts';
import type { IdDe, Milisegundos, Pesos, Porcentaje, UnidadBase } from '../../base/tipos/comunes.ts';
import { margenDe, precioParaMargen } from '../configuracion/margenes.ts';
import {
  type EntradaPorParte,
  esMedidaGranel,
  PARTES_DE_UNIDAD,
  partesOfrecidas,
  preciosPorParte,
  sinPartes,
  sinPreciosFijos,
} from './preciosPorParte.ts';
import { camposDeUnidad, MODO_POR_BASE, tokensDeModos, unidadBaseProducto } from './unidades.ts';

/** Un producto mientras se edita. Los números van como se teclearon. */
export interface BorradorProducto {
  nombre: string;
  codigo: string;
  categoria: string;
  sub: string;
  proveedorId: IdDe<'proveedor'>;
  base: UnidadBase;
  /** De una unidad; lo que se vende por kilo o por litro usa `precios`. */
  precio: string;
  precios: EntradaPorParte;
  costo: string;
  /** Null mientras nadie lo escriba: se calcula. */
  margen: string | null;
  mayoreo: { on: boolean; desde: string; precio: string };
  minimo: string;
  empaqueNombre: string;
  empaqueContiene: string;
  formas: FormaEnBorrador[];
  fijo: boolean;
  /** Lo que hay, en la unidad nueva; solo se pide si cambia cómo se cuenta. */
  existencia: string;
}

export interface FormaEnBorrador {
  id: string;
  nombre: string;
  cantidad: string;
  precio: string;
  aprox: boolean;
}

/** Los que caben en el mostrador. */
export const MAX_ACCESOS_RAPIDOS = 12;

const escrito = (valor: unknown): string => (valor ? String(valor) : '');
const enPesos = (precio: Pesos | null | undefined): string => (precio ? escribirPesos(precio) : '');

export function borradorDeProducto(producto: Producto): BorradorProducto {
  const { mayoreo, empaque } = producto;
  const ofrecidas = partesOfrecidas(producto);
  const libre = sinPreciosFijos(producto);
  const parte = (id: ParteDeUnidad, precio: Pesos | null | undefined) => ({
    valor: enPesos(precio) || null,
    fuera: libre || !ofrecidas.includes(id),
  });
  return {
    nombre: producto.nombre ?? '',
    codigo: producto.codigo ?? '',
    categoria: producto.categoria ?? '',
    sub: producto.sub ?? '',
    proveedorId: producto.proveedorId ?? '',
    base: unidadBaseProducto(producto),
    precio: enPesos(producto.precio),
    precios: {
      entero: { valor: enPesos(producto.precio) || null, fuera: libre },
      medio: parte('medio', producto.precioMedio),
      cuarto: parte('cuarto', producto.precioCuarto),
    },
    costo: enPesos(producto.costo),
    margen: null,
    mayoreo: { on: !!mayoreo, desde: escrito(mayoreo?.desde), precio: enPesos(mayoreo?.precio) },
    minimo: String(producto.minimo ?? 0),
    empaqueNombre: empaque?.nombre ?? '',
    empaqueContiene: escrito(empaque?.contiene),
    formas: formasDe(producto).map((forma) => ({
      id: forma.id,
      nombre: forma.nombre,
      cantidad: String(forma.cantidadBase),
      precio: enPesos(forma.precio),
      aprox: forma.aprox === true,
    })),
    fijo: !!producto.fijo,
    existencia: '',
  };
}

const formasDe = ({ venta }: Producto): readonly FormaVenta[] =>
  Array.isArray(venta?.formas) ? venta.formas : [];

export const tienePreciosPorUnidad = ({ base }: Pick<BorradorProducto, 'base'>): boolean =>
  esMedidaGranel(base);

/** Se vende por lo que pida el cliente, sin precio por kilo ni por litro. */
export const vaSinPreciosFijos = ({ base, precios }: BorradorProducto): boolean =>
  preciosPorParte(base, precios).libre;

/** El precio de una unidad, o null si no hay. */
export const precioBaseDelFormulario = (f: BorradorProducto): Pesos | null =>
  tienePreciosPorUnidad(f) ? preciosPorParte(f.base, f.precios).porUnidad : pesosPositivos(f.precio);

const conUnDecimal = (margen: Porcentaje): Porcentaje => Math.round(margen * 10) / 10;

/** Null si falta el precio o el costo. */
export function margenRedondeado(f: BorradorProducto): Porcentaje | null {
  const precio = precioBaseDelFormulario(f);
  const costo = cifraPositiva(f.costo);
  return precio !== null && costo !== null ? conUnDecimal(margenDe(precio, costo)) : null;
}

export const margenDelFormulario = (f: BorradorProducto): string =>
  f.margen ?? String(margenRedondeado(f) ?? '');

/** El precio más bajo que deja ese margen, o null si ninguno lo deja. */
export function precioParaMargenDelFormulario(costo: unknown, margen: unknown): Pesos | null {
  const cuesta = cifraPositiva(costo);
  const pedido = leerNumero(margen);
  if (cuesta === null || pedido === null || pedido < 0 || pedido >= 100) return null;
  return precioParaMargen(cuesta, pedido) || null;
}

/** Lo que cambia al escribir un margen: también el precio, si se puede. */
export function aplicarMargenAlFormulario(f: BorradorProducto, margen: string): Partial<BorradorProducto> {
  const precio = precioParaMargenDelFormulario(f.costo, margen);
  if (precio === null) return { margen };
  return { margen, ...ponerPrecioBase(f, escribirPesos(precio)) };
}

/** Escribe el precio de una unidad; el medio y el cuarto que tengan el suyo lo conservan. */
export const ponerPrecioBase = (f: BorradorProducto, precio: string): Partial<BorradorProducto> =>
  tienePreciosPorUnidad(f)
    ? { precios: { ...f.precios, entero: { valor: precio, fuera: false } } }
    : { precio };

/** Un renglón que nadie llenó no cuenta. */
export const presentacionVacia = ({ nombre, cantidad, precio }: FormaEnBorrador): boolean =>
  !`${nombre}${cantidad}${precio}`.trim();

export const fraccionActiva = (f: BorradorProducto, parte: ParteDeUnidad): boolean =>
  tienePreciosPorUnidad(f) && !f.precios[parte].fuera;

const partesActivas = (f: BorradorProducto) => PARTES_DE_UNIDAD.filter((parte) => fraccionActiva(f, parte));

/** Los que dice el formulario, también como se escribían antes de `venta`. */
const MODOS_DEL_FORMULARIO = new Set<string>([
  ...Object.values(MODO_POR_BASE),
  'fraccion_rapida',
  'medio',
  'pieza',
  'kg',
  'litro',
]);

export function modosDeVentaDelFormulario(producto: Producto, f: BorradorProducto): ModoVentaId[] {
  const previos: readonly string[] = producto.venta?.modos ?? producto.modosVenta ?? [];
  const modos = [
    MODO_POR_BASE[f.base],
    ...(partesActivas(f).length > 0 ? ['fraccion_rapida'] : []),
    ...previos.filter((modo) => !MODOS_DEL_FORMULARIO.has(modo)),
    ...(vaSinPreciosFijos(f) ? ['monto_pesos'] : []),
  ];
  return [...new Set(modos)] as ModoVentaId[];
}

/** Cómo queda lo que se ofrece: la unidad, sus partes y las formas con nombre. */
function ventaDeBorrador(producto: Producto, f: BorradorProducto): Pick<Producto, 'venta' | 'modosVenta'> {
  const { sinPartes: _, ...venta } = producto.venta ?? { opciones: [] };
  const modos = modosDeVentaDelFormulario(producto, f);
  return {
    venta: {
      ...venta,
      unidadBase: f.base,
      modos,
      formas: f.formas
        .filter((forma) => !presentacionVacia(forma))
        .map((forma) => ({
          ...formasDe(producto).find(({ id }) => id === forma.id),
          ...formaDeBorrador(forma),
        })),
      ...sinPartes(partesActivas(f)),
    },
    modosVenta: tokensDeModos(modos),
  };
}

/** El producto con otras formas de venta; lo demás que ofrece se queda, también si se guardó antes de que hubiera. */
export function conFormasDeVenta(
  producto: Producto,
  formas: FormaVenta[],
): Pick<Producto, 'venta' | 'modosVenta'> {
  const { venta, modosVenta } = ventaDeBorrador(producto, borradorDeProducto(producto));
  return { venta: { ...venta!, formas }, modosVenta };
}

const formaDeBorrador = ({ id, nombre, cantidad, precio, aprox }: FormaEnBorrador): FormaVenta => ({
  id,
  nombre: nombre.trim(),
  cantidadBase: leerNumero(cantidad) ?? 0,
  precio: redondearPesos(leerNumero(precio) ?? 0),
  aprox,
});

/** Lo que se le escribe al producto. El formulario ya se revisó. */
export function parcheDeBorrador(
  producto: Producto,
  f: BorradorProducto,
  { ahora }: { ahora: Milisegundos },
): Partial<Producto> {
  // Una parte sin precio propio no se guarda: si cambia el del kilo, cambia con él.
  const precioDeParte = (parte: ParteDeUnidad): Pesos | null =>
    fraccionActiva(f, parte) ? pesosPositivos(f.precios[parte].valor) : null;
  const { mayoreo } = f;
  return {
    nombre: f.nombre.trim(),
    codigo: f.codigo.trim() || null,
    categoria: f.categoria,
    sub: f.sub || null,
    proveedorId: f.proveedorId || null,
    precio: redondearPesos(precioBaseDelFormulario(f) ?? 0),
    precioMedio: precioDeParte('medio'),
    precioCuarto: precioDeParte('cuarto'),
    costo: redondearPesos(leerNumero(f.costo) ?? 0),
    mayoreo: mayoreo.on
      ? {
          ...producto.mayoreo,
          desde: leerNumero(mayoreo.desde) ?? 0,
          precio: redondearPesos(leerNumero(mayoreo.precio) ?? 0),
        }
      : null,
    minimo: redondearCantidad(leerNumero(f.minimo) ?? 0),
    ...empaqueDeBorrador(producto, f),
    ...ventaDeBorrador(producto, f),
    fijo: f.fijo ? producto.fijo || ahora : undefined,
    ...(f.base === unidadBaseProducto(producto) ? {} : cambioDeUnidad(producto, f)),
  };
}

function empaqueDeBorrador(
  producto: Producto,
  f: BorradorProducto,
): Pick<Partial<Producto>, 'empaque' | 'compra'> {
  const { empaque: previo, compra } = producto;
  const nombre = f.empaqueNombre.trim();
  const empaque = nombre ? { ...previo, nombre, contiene: leerNumero(f.empaqueContiene) ?? 0 } : null;
  const contiene = empaque?.contiene ?? null;
  return {
    empaque,
    // Sin tocar el empaque, lo que se sabe de la compra se queda.
    ...(compra && contiene !== (previo?.contiene ?? null) && { compra: { ...compra, contiene } }),
  };
}

const cambioDeUnidad = (producto: Producto, { base, existencia }: BorradorProducto): Partial<Producto> => ({
  ...camposDeUnidad(base),
  inventario: { factorConversion: 1, ...producto.inventario, unidadBase: base },
  stock: redondearCantidad(leerNumero(existencia) ?? 0),
  // Llegaron 24 piezas, no 24 kilos.
  ultimaCompra: undefined,
});

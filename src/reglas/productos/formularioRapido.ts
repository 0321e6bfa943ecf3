import {
  cantidadPositiva,
  enterosSiPieza,
  leerNumero,
  pesosPositivos,
  redondearPesos,
} from '../../base/dinero.ts';
import type { Categoria, ModoVentaId, Producto, ProductoNuevo } from '../../base/tipos/catalogo.ts';
import type { Cantidad, IdDe, Pesos, UnidadBase } from '../../base/tipos/comunes.ts';
import { ARQUETIPOS_PRODUCTO } from './arquetipos.datos.ts';
import { clasificarPorNombre } from './clasificador.ts';
import { borradorDeProducto, parcheDeBorrador } from './edicion.ts';
import type { ImporteTecleado } from './precioPorPiezaYTotal.ts';
import {
  type EntradaPorParte,
  esMedidaGranel,
  type MedidaGranel,
  PARTES_DE_UNIDAD,
  type ParteId,
  type PreciosPorParte,
  preciosPorParteVacios,
  sinPartes,
  sinPreciosFijos,
} from './preciosPorParte.ts';
import { camposDeUnidad, cuantasUnidades, MODO_POR_BASE, tokensDeModos } from './unidades.ts';

/** Un producto dado de alta en segundos. Los números van como se teclearon. */
export interface FormularioRapido {
  nombre: string;
  codigo: string;
  categoria: string | null;
  sub: string | null;
  proveedorId: IdDe<'proveedor'>;
  venta: 'pieza' | 'suelto' | null;
  medida: MedidaGranel | null;
  /** Por pieza; lo suelto usa `precios`. */
  precio: string;
  precios: EntradaPorParte;
  cantidad: string;
  costo: ImporteTecleado;
}

export const productoNuevoVacio = (nombre = ''): FormularioRapido => ({
  nombre,
  codigo: '',
  categoria: null,
  sub: null,
  proveedorId: '',
  venta: null,
  medida: null,
  precio: '',
  precios: preciosPorParteVacios(),
  cantidad: '',
  costo: { modo: 'pieza', texto: '' },
});

export interface SugerenciaDeArquetipo {
  venta: 'pieza' | 'suelto' | null;
  medida: MedidaGranel | null;
  categoria: string | null;
  sub: string | null;
  /** Hay tiendas que lo venden por pieza y tiendas que lo venden suelto: se pregunta. */
  dudosa: boolean;
}

interface ArquetipoReconocido {
  base: UnidadBase;
  dosFormas: boolean;
  categoria?: string | null;
  sub?: string | null;
}

export function sugerenciaDeArquetipo(
  arquetipo: ArquetipoReconocido | null | undefined,
  categorias: readonly Categoria[],
): SugerenciaDeArquetipo {
  if (!arquetipo) return { venta: null, medida: null, categoria: null, sub: null, dudosa: false };
  const { base, dosFormas, sub } = arquetipo;
  const medida = esMedidaGranel(base) ? base : null;
  const sueleVenderse = base === 'pieza' ? 'pieza' : medida && 'suelto';
  const categoria = categorias.find((c) => c.id === arquetipo.categoria);
  return {
    venta: dosFormas ? null : sueleVenderse,
    medida,
    categoria: categoria?.id ?? null,
    sub: sub && categoria?.subs?.includes(sub) ? sub : null,
    dudosa: dosFormas,
  };
}

/** Los que empiezan con 2 no son de fábrica: los imprime la báscula de cada tienda. */
const CODIGO_DE_FABRICA = /^[013-9]\d{7,13}$/;
const EMPACADOS = ARQUETIPOS_PRODUCTO.filter(({ categoria }) => !['frutas', 'verduras'].includes(categoria));

/** Lo que trae código de fábrica se vende por pieza, y la fruta de su nombre es el sabor: "Boing mango". */
export function propuestaDeAlta(
  { nombre, codigo }: Pick<FormularioRapido, 'nombre' | 'codigo'>,
  categorias: readonly Categoria[],
): SugerenciaDeArquetipo & { reconocido: boolean } {
  const deFabrica = CODIGO_DE_FABRICA.test(codigo);
  const sugerencia = clasificarPorNombre(nombre, deFabrica ? EMPACADOS : ARQUETIPOS_PRODUCTO);
  return {
    ...sugerenciaDeArquetipo(sugerencia, categorias),
    ...(deFabrica && { venta: 'pieza', dudosa: false }),
    reconocido: sugerencia !== null,
  };
}

/** El formulario lleno con un producto que vuelve a venderse y lo que queda de él. */
export function formularioRapidoDeProducto(producto: Producto, hay: Cantidad): FormularioRapido {
  const { nombre, codigo, categoria, sub, proveedorId, base, precio, precios, costo } =
    borradorDeProducto(producto);
  const medida = esMedidaGranel(base) ? base : null;
  return {
    ...{ nombre, codigo, categoria, sub, proveedorId, precio, precios },
    venta: medida ? 'suelto' : 'pieza',
    medida,
    cantidad: hay > 0 ? String(hay) : '',
    costo: { modo: 'pieza', texto: costo },
  };
}

/** Lo que se le escribe a un producto que vuelve a venderse; cómo se cuenta no cambia. */
export function parcheAlVolver(
  producto: Producto,
  f: Omit<FormularioRapido, 'costo'> & { costo: Pesos | null },
): Partial<Producto> {
  const borrador = {
    ...borradorDeProducto(producto),
    ...{ nombre: f.nombre, codigo: f.codigo, categoria: f.categoria ?? '', sub: f.sub ?? '' },
    ...{ proveedorId: f.proveedorId, precio: f.precio, precios: f.precios, costo: String(f.costo ?? '') },
  };
  const { nombre, codigo, categoria, sub, proveedorId, precio, precioMedio, precioCuarto, costo, ...resto } =
    parcheDeBorrador(producto, borrador, { ahora: 0 });
  const { venta, modosVenta } = resto;
  const suelto = f.medida ? { precioMedio, precioCuarto, venta, modosVenta } : {};
  return { nombre, codigo, categoria, sub, proveedorId, precio, costo, ...suelto };
}

/** Los datos que van juntos; el primero dice si el producto los tiene. */
const DATOS_DE_LA_FOTO: readonly (readonly (keyof Producto)[])[] = [
  ['codigo'],
  ['categoria', 'sub'],
  ['proveedorId'],
  ['costo'],
  ['precio', 'precioMedio', 'precioCuarto'],
];

/** El producto como está hoy; lo que ya no tiene, como era el día que se dio de baja. */
export function productoQueVuelve(actual: Producto, foto: Producto | null | undefined): Producto {
  if (!foto) return actual;
  const faltan = DATOS_DE_LA_FOTO.filter(
    ([dato]) => !actual[dato!] && !(dato === 'precio' && sinPreciosFijos(actual)),
  ).flat();
  return { ...actual, ...Object.fromEntries(faltan.map((dato) => [dato, foto[dato]])) };
}

/** El formulario con los precios ya derivados y el costo de una unidad ya calculado. */
export type FormularioRapidoListo = Omit<FormularioRapido, 'precios' | 'costo'> & {
  precios: PreciosPorParte;
  costo: Pesos | null;
};

export function productoDeFormularioRapido(f: FormularioRapidoListo): ProductoNuevo {
  const suelto = f.venta === 'suelto';
  const base: UnidadBase = (suelto && f.medida) || 'pieza';
  const { partes, libre, porUnidad } = f.precios;
  const parte = (id: ParteId) => partes.find((p) => p.id === id);
  const ofrecidas = suelto ? PARTES_DE_UNIDAD.filter((id) => parte(id)?.fuera === false) : [];
  const modos: ModoVentaId[] = [MODO_POR_BASE[base]];
  if (ofrecidas.length > 0) modos.push('fraccion_rapida');
  if (suelto && libre) modos.push('monto_pesos');

  // Un precio derivado no se guarda: si cambia el del kilo, cambia con él.
  const precioTecleado = (id: ParteId): Pesos | null => {
    const p = parte(id);
    return suelto && p && !p.fuera && p.tocado && p.numero !== null ? redondearPesos(p.numero) : null;
  };
  const costo = redondearPesos(leerNumero(f.costo) ?? 0);
  return {
    nombre: f.nombre.trim(),
    codigo: f.codigo.trim() || null,
    categoria: f.categoria || null,
    sub: f.sub || null,
    proveedorId: f.proveedorId || null,
    compra: {
      unidad: base,
      unidadContenido: null,
      contiene: null,
      precioUnidad: costo,
      pesoVariable: false,
    },
    inventario: { unidadBase: base, factorConversion: 1 },
    venta: {
      unidadBase: base,
      modos,
      opciones: [],
      formas: [],
      ...sinPartes(ofrecidas),
    },
    ...camposDeUnidad(base),
    modosVenta: tokensDeModos(modos),
    costo,
    costoProveedor: costo,
    precio: redondearPesos(suelto ? (porUnidad ?? 0) : (leerNumero(f.precio) ?? 0)),
    precioMedio: precioTecleado('medio'),
    precioCuarto: precioTecleado('cuarto'),
    stock: leerNumero(f.cantidad) ?? 0,
    minimo: 0,
    ventaDiaria: 0,
    empaque: null,
    mayoreo: null,
  };
}

export interface DatosPorRevisar
  extends Pick<FormularioRapidoListo, 'nombre' | 'venta' | 'medida' | 'precio' | 'precios' | 'cantidad'> {
  costo: Pesos | null;
  /** Otro producto con ese nombre o ese código. */
  repetido?: Pick<Producto, 'nombre'> | null;
  /** `repetido` está dado de baja. */
  deBaja?: boolean;
  /** En qué se cuenta, si vuelve a venderse y ya no se puede elegir. */
  base?: UnidadBase | null;
  /** Lo que contestó la revisión de la promoción sencilla. */
  promo?: { problema: string } | { texto: string } | null;
}

/** Lo primero que le falta al formulario, o null si ya se puede guardar. */
export function revisarFormularioRapido(f: DatosPorRevisar): string | null {
  if (!f.nombre.trim()) return 'Escribe el nombre.';
  if (f.repetido) {
    return f.deBaja
      ? `Diste de baja «${f.repetido.nombre}»: ponlo en venta desde «Dar de baja › Aún en almacén».`
      : `Ya tienes «${f.repetido.nombre}» en tu inventario.`;
  }
  if (!f.venta) return 'Elige cómo se vende.';
  const porPieza = f.venta === 'pieza';
  const base = f.base ?? (porPieza ? 'pieza' : f.medida);
  if (!base) return 'Elige si se vende en kilogramos o en litros.';

  // Solo lo que vuelve a venderse puede haberse acabado.
  const seAcabo = f.base && leerNumero(f.cantidad) === 0;
  if (!seAcabo && cantidadPositiva(f.cantidad) === null) {
    return `Escribe ${cuantasUnidades(base).toLowerCase()} tienes.`;
  }
  if (!enterosSiPieza(base, Number(f.cantidad))) return 'Por pieza van enteros.';
  if (pesosPositivos(f.costo) === null) return 'Escribe cuánto te costó con el proveedor.';
  if (porPieza && pesosPositivos(f.precio) === null) return 'Escribe el precio al público.';

  const sinPrecio = porPieza ? undefined : f.precios.activas.find((parte) => parte.numero === null);
  if (sinPrecio) return `Escribe el precio de ${sinPrecio.etiqueta.toLowerCase()}, o márcalo «No aplica».`;
  return f.promo && 'problema' in f.promo ? `Promoción: ${f.promo.problema}` : null;
}

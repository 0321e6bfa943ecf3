import { formatearCantidad } from '../../base/formatos.ts';
import type { ModoVentaId, Producto } from '../../base/tipos/catalogo.ts';
import type { Cantidad, IdDe, UnidadBase } from '../../base/tipos/comunes.ts';
import {
  BASE_DE_RAIZ,
  FAMILIAS_MEDIDA,
  MODOS_VENTA,
  type ModoVenta,
  TOKEN_DE_MODO,
  UNIDADES_BASE,
  UNIDADES_MEDIDA,
  type UnidadMedida,
} from './unidades.datos.ts';

export type { FamiliaMedida, FraccionRapida, ModoVenta, UnidadMedida } from './unidades.datos.ts';
export {
  CONTENEDORES,
  FAMILIAS_MEDIDA,
  FRACCIONES_RAPIDAS,
  MODO_POR_BASE,
  MODOS_VENTA,
  TOKEN_DE_MODO,
  UNIDADES_BASE,
  UNIDADES_FIJAS,
  UNIDADES_MEDIDA,
} from './unidades.datos.ts';

const PIEZA = UNIDADES_MEDIDA[0] as UnidadMedida;
const porId = new Map(UNIDADES_MEDIDA.map((u) => [u.id, u]));

export const buscarUnidad = (id: unknown): UnidadMedida | null => porId.get(String(id ?? '')) ?? null;

/** La unidad, o la pieza si el id no nombra ninguna. */
export const unidadDe = (id: unknown): UnidadMedida => buscarUnidad(id) ?? PIEZA;

/** "una caja", "un costal". */
export function unaUnidad(id: unknown): string {
  const unidad = unidadDe(id);
  return `${unidad.genero === 'f' ? 'una' : 'un'} ${unidad.singular}`;
}

export const cuantosDe = (id: unknown): string => (unidadDe(id).genero === 'f' ? 'Cuántas' : 'Cuántos');

/** "Cuántas piezas", "Cuántos kilos". */
export const cuantasUnidades = (id: unknown): string =>
  `${cuantosDe(id)} ${unidadDe(id).label.toLowerCase()}`;

/** A un empaque lo nombra quien lo escribe, y su género se oye: la caja, la porción, el costal. */
export const suenaFemenino = (nombre: string): boolean =>
  /^\S*(as?|ci[oó]n(es)?)(?= |$)/i.test(nombre.trim());

export const esUnidadBase = (id: unknown): id is UnidadBase => UNIDADES_BASE.includes(id as UnidadBase);

/** La unidad base en que se cuenta lo que viene en esa unidad. */
export function unidadBaseDeUnidad(id: unknown): UnidadBase {
  const unidad = buscarUnidad(id);
  if (!unidad) return 'pieza';
  if (esUnidadBase(unidad.id)) return unidad.id;
  if (unidad.variable) return unidad.agrupa ?? 'pieza';
  const familia = FAMILIAS_MEDIDA.find((f) => f.id === unidad.familia);
  return BASE_DE_RAIZ[familia?.raiz ?? ''] ?? 'pieza';
}

/** La raíz de una unidad fija y cuántas de ella vale; un contenedor no tiene. */
function hastaLaRaiz(unidad: UnidadMedida): { raiz: string; vale: number } | null {
  let actual: UnidadMedida | null = unidad;
  let vale = 1;
  for (let pasos = 0; pasos <= UNIDADES_MEDIDA.length; pasos++) {
    if (!actual || actual.variable) return null;
    if (!actual.equivale) return { raiz: actual.id, vale };
    vale *= actual.equivale.cantidad;
    actual = buscarUnidad(actual.equivale.unidad);
  }
  return null;
}

/** Cuántas de `b` es una de `a`; null si no son la misma clase de medida. */
export function factorEntreUnidades(a: unknown, b: unknown): number | null {
  const de = buscarUnidad(a);
  const hacia = buscarUnidad(b);
  if (!de || !hacia) return null;
  if (de === hacia) return 1;
  const origen = hastaLaRaiz(de);
  const destino = hastaLaRaiz(hacia);
  return origen && destino && origen.raiz === destino.raiz ? origen.vale / destino.vale : null;
}

export function modosParaUnidad(id: unknown): ModoVenta[] {
  const familia = unidadDe(id).familia ?? 'conteo';
  return MODOS_VENTA.filter((m) => m.familias.includes(familia));
}

export interface PasoDeCompra {
  cantidad: number;
  unidad: string;
}

/** Cuántas unidades base trae una unidad de compra, y el desglose que lo muestra. */
export type Piramide =
  | {
      ok: true;
      factor: Cantidad;
      unidadCompra: string;
      unidadBase: UnidadBase;
      pasos: PasoDeCompra[];
      contiene?: Cantidad;
      unidadContenido?: string;
      suelto?: true;
    }
  | { ok: false; porque: string; pide?: 'contiene' };

export interface DatosDeCompra {
  unidadCompra: unknown;
  contiene?: unknown;
  unidadContenido?: unknown;
  unidadBase: unknown;
}

const enMinusculas = (unidad: UnidadMedida) => unidad.label.toLowerCase();

const sinRepetir = (pasos: PasoDeCompra[]) => pasos.filter((p, i) => p.unidad !== pasos[i - 1]?.unidad);

export function piramideDeCompra(datos: DatosDeCompra): Piramide {
  const compra = buscarUnidad(datos.unidadCompra);
  const base = buscarUnidad(datos.unidadBase);
  if (!compra || !base) return { ok: false, porque: 'Falta decir en qué llega o en qué se cuenta.' };
  const unidadBase = base.id;
  if (!esUnidadBase(unidadBase)) {
    return { ok: false, porque: `El inventario no se puede llevar en ${enMinusculas(base)}.` };
  }
  if (compra.suelto || compra === base) {
    const pasos = [{ cantidad: 1, unidad: unidadBase }];
    return { ok: true, factor: 1, unidadCompra: compra.id, unidadBase, pasos, suelto: true };
  }
  return compra.variable
    ? piramideDeContenedor(compra, unidadBase, datos)
    : piramideDeUnidadFija(compra, unidadBase);
}

function piramideDeContenedor(compra: UnidadMedida, unidadBase: UnidadBase, datos: DatosDeCompra): Piramide {
  const contenido = unidadDe(buscarUnidad(datos.unidadContenido)?.id ?? compra.agrupa ?? unidadBase);
  const contiene = Number(datos.contiene);
  if (!Number.isFinite(contiene) || contiene <= 0) {
    const porque = `Falta ${cuantasUnidades(contenido.id).toLowerCase()} trae ${unaUnidad(compra.id)}.`;
    return { ok: false, pide: 'contiene', porque };
  }
  const porContenido = factorEntreUnidades(contenido.id, unidadBase);
  if (porContenido === null) {
    const porque = `${contenido.label} y ${enMinusculas(unidadDe(unidadBase))} no son la misma clase de medida.`;
    return { ok: false, porque };
  }
  return {
    ok: true,
    factor: redondearMilesimas(contiene * porContenido),
    contiene,
    unidadContenido: contenido.id,
    unidadCompra: compra.id,
    unidadBase,
    pasos: sinRepetir([
      { cantidad: 1, unidad: compra.id },
      ...(contenido.id === unidadBase ? [] : [{ cantidad: contiene, unidad: contenido.id }]),
      { cantidad: contiene * porContenido, unidad: unidadBase },
    ]),
  };
}

function piramideDeUnidadFija(compra: UnidadMedida, unidadBase: UnidadBase): Piramide {
  const porUnidad = factorEntreUnidades(compra.id, unidadBase);
  if (porUnidad === null) {
    const porque = `No se puede pasar de ${enMinusculas(compra)} a ${enMinusculas(unidadDe(unidadBase))}.`;
    return { ok: false, porque };
  }
  const pasos: PasoDeCompra[] = [{ cantidad: 1, unidad: compra.id }];
  let siguiente = compra.equivale?.unidad;
  while (siguiente && siguiente !== unidadBase) {
    const cantidad = factorEntreUnidades(compra.id, siguiente);
    if (cantidad === null) break;
    pasos.push({ cantidad, unidad: siguiente });
    siguiente = buscarUnidad(siguiente)?.equivale?.unidad;
  }
  pasos.push({ cantidad: porUnidad, unidad: unidadBase });
  return {
    ok: true,
    factor: redondearMilesimas(porUnidad),
    unidadCompra: compra.id,
    unidadBase,
    pasos: sinRepetir(pasos),
  };
}

/** Lo que se mira de un producto para saber en qué se cuenta. */
export interface ConUnidad {
  inventario?: { unidadBase?: unknown } | null;
  unidadMedida?: unknown;
  granel?: unknown;
  unidad?: unknown;
}

/** La unidad en que se cuenta un producto, también si se guardó antes de que existiera `inventario`. */
export function unidadBaseProducto(producto: ConUnidad | null | undefined): UnidadBase {
  const { inventario, unidadMedida, granel, unidad } = producto ?? {};
  if (esUnidadBase(inventario?.unidadBase)) return inventario.unidadBase;
  if (esUnidadBase(unidadMedida)) return unidadMedida;
  return granel === true || unidad === 'kg' ? 'kilo' : 'pieza';
}

/** "pz", "kg", "L" o "m". */
export const unidadCorta = (producto: ConUnidad | null | undefined): string =>
  unidadDe(unidadBaseProducto(producto)).corta;

/** " kg", " L" o " m", para escribirla junto a una cantidad; las piezas van sin nada. */
export function unidadSiSeMide(producto: ConUnidad | null | undefined): string {
  const base = unidadBaseProducto(producto);
  return base === 'pieza' ? '' : ` ${unidadDe(base).corta}`;
}

/** "1.5 kg", "2 pz": una cantidad de ese producto. */
export const cantidadDeProducto = (cantidad: Cantidad, producto: ConUnidad | null | undefined): string =>
  formatearCantidad(cantidad, unidadBaseProducto(producto));

/**
 * De qué producto se toma la unidad de cada renglón vendido: el del catálogo, porque el renglón solo distingue
 * piezas de lo que va a granel; el propio renglón, si el producto ya no existe o hoy se cuenta de otra forma.
 */
export function unidadesDeCatalogo(productos: readonly (ConUnidad & { id: string })[]) {
  const porId = new Map(productos.map((p) => [p.id, p]));
  return (renglon: ConUnidad & { productoId?: IdDe<'producto'> | null }): ConUnidad => {
    const producto = porId.get(renglon.productoId ?? '');
    return producto && (!renglon.unidad || renglon.unidad === producto.unidad) ? producto : renglon;
  };
}

/** Los campos de unidad anteriores a `inventario`: solo distinguen piezas de lo que va a granel. */
export const camposDeUnidad = (
  base: string,
): Required<Pick<Producto, 'unidad' | 'granel' | 'unidadMedida'>> => ({
  unidad: base === 'pieza' ? 'pieza' : 'kg',
  granel: base !== 'pieza',
  unidadMedida: esUnidadBase(base) ? base : 'pieza',
});

/** Los modos escritos como los leen las pantallas anteriores a `venta`, sin repetir. */
export const tokensDeModos = (modos: readonly string[]): string[] => [
  ...new Set(modos.map((m) => TOKEN_DE_MODO[m as ModoVentaId] ?? 'pieza')),
];

/** El número con que empieza lo tecleado ("12.5 kg" es 12.5); 0 si no hay o es negativo. */
export function numeroNoNegativo(valor: unknown): number {
  const n = Number.parseFloat(String(valor ?? ''));
  return Number.isFinite(n) && n > 0 ? n : 0;
}

/** A la milésima, con las mitades hacia arriba. `redondearCantidad` las aleja del cero. */
export function redondearMilesimas(valor: number): number {
  const n = Math.round(valor * 1000) / 1000;
  return Number.isFinite(n) && n !== 0 ? n : 0;
}

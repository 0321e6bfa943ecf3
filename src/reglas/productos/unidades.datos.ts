/*
 * Holds the catalogue that unidades.ts computes with: measurement families, fixed units,
 * containers, selling modes and the tokens for the older mode field. Rows refer to one another by
 * id: a fixed unit points through `equivale` towards the root of its family, and BASE_DE_RAIZ
 * turns that root into a stock unit. Containers have no fixed size, so they only name the base
 * unit they usually hold. Two small builders keep those two kinds of row consistent. Nearly every
 * link is a plain string, so a mistyped id compiles and shows up later as a null factor or as the
 * pieza fallback.
 */
import type { ModoVentaId } from '../../base/tipos/catalogo.ts';
import type { UnidadBase } from '../../base/tipos/comunes.ts';

export type FamiliaId = 'conteo' | 'peso' | 'volumen' | 'longitud';

export interface FamiliaMedida {
  id: FamiliaId;
  label: string;
  /** La unidad fija más chica de la familia. */
  raiz: string;
  /** Si sus cantidades llevan decimales. */
  fracciona: boolean;
}

/**
 * Fixed units carry `familia` and perhaps `equivale`; containers carry `agrupa` instead.
 * `variable` tells them apart, and it decides whether a purchase has to state its contents.
 */
export interface UnidadMedida {
  id: string;
  /** En plural y con mayúscula: "Piezas". */
  label: string;
  singular: string;
  corta: string;
  /**
   * Chooses between "una" and "un", and between "Cuántas" and "Cuántos", in the messages built
   * from a unit.
   */
  genero: 'f' | 'm';
  /**
   * Absent on containers; modosParaUnidad then treats them as conteo.
   */
  familia?: FamiliaId;
  /** Cuánto de otra unidad fija es una de esta. */
  equivale?: { cantidad: number; unidad: string };
  /** Unidad base de lo que trae un contenedor. */
  agrupa?: UnidadBase;
  nota?: string;
  /** Su contenido cambia con el producto: se pregunta, no se supone. */
  variable: boolean;
  fracciona: boolean;
  /**
   * Makes piramideDeCompra return a factor of 1 in the stock unit, ignoring any stated contents.
   */
  suelto?: boolean;
}

export interface ModoVenta {
  id: ModoVentaId;
  label: string;
  simbolo: string;
  desc: string;
  /** La herramienta que hace falta para vender así. */
  requiere: string | null;
  /**
   * A mode is offered for a unit when this list includes the unit's family.
   */
  familias: FamiliaId[];
  ejemplo: string;
}

export interface FraccionRapida {
  id: '1/2' | '1/4' | '3/4';
  label: string;
  valor: number;
}

/**
 * The only units stock may be kept in. esUnidadBase checks against this list, so docena is refused
 * as a stock unit even though it converts to pieza.
 */
export const UNIDADES_BASE: readonly UnidadBase[] = ['pieza', 'kilo', 'litro', 'metro'];

/**
 * Each `raiz` must be a key of BASE_DE_RAIZ, or the units of that family would be counted as
 * pieza. For example, libra is in peso, whose root is gramo, which maps to kilo.
 */
export const FAMILIAS_MEDIDA: readonly FamiliaMedida[] = [
  { id: 'conteo', label: 'Conteo', raiz: 'pieza', fracciona: false },
  { id: 'peso', label: 'Peso', raiz: 'gramo', fracciona: true },
  { id: 'volumen', label: 'Volumen', raiz: 'mililitro', fracciona: true },
  { id: 'longitud', label: 'Longitud', raiz: 'centimetro', fracciona: true },
];

/** La unidad base con que se cuenta lo que mide cada raíz. */
export const BASE_DE_RAIZ: Readonly<Record<string, UnidadBase>> = {
  pieza: 'pieza',
  gramo: 'kilo',
  mililitro: 'litro',
  centimetro: 'metro',
};

/**
 * The order is positional and four of the five are plain strings, so swapping two of them still
 * compiles.
 */
type Nombres = [id: string, label: string, singular: string, corta: string, genero: 'f' | 'm'];

/**
 * Without `equivale` the key is left out altogether, and that absence is what ends the walk to the
 * root in hastaLaRaiz. A unit that is not a root therefore needs its equivalence, or it becomes a
 * root of its own and converts to nothing else.
 */
const fija = (
  familia: FamiliaId,
  [id, label, singular, corta, genero]: Nombres,
  equivale?: [cantidad: number, unidad: string],
  nota?: string,
): UnidadMedida => ({
  id,
  label,
  singular,
  corta,
  genero,
  familia,
  ...(equivale && { equivale: { cantidad: equivale[0], unidad: equivale[1] } }),
  ...(nota && { nota }),
  variable: false,
  fracciona: familia !== 'conteo',
});

/**
 * Being variable gives these no root, so caja to pieza has no factor until the buyer says how many
 * it brings. `agrupa` is the content unit assumed when the purchase names none.
 */
const contenedor = (
  agrupa: UnidadBase,
  [id, label, singular, corta, genero]: Nombres,
  nota?: string,
): UnidadMedida => ({
  id,
  label,
  singular,
  corta,
  genero,
  agrupa,
  ...(nota && { nota }),
  variable: true,
  fracciona: false,
});

/**
 * pieza must stay first, because unidades.ts takes the first unit of the joined list as its
 * fallback. Equivalences may chain: a taco is 10 cajetillas of 20 piezas, so 10 × 20 = 200 piezas.
 * A chain has to stay within its family and never loop, since a loop yields no factor.
 */
export const UNIDADES_FIJAS: readonly UnidadMedida[] = [
  fija('conteo', ['pieza', 'Piezas', 'pieza', 'pz', 'f']),
  fija('conteo', ['docena', 'Docenas', 'docena', 'doc', 'f'], [12, 'pieza']),
  fija(
    'conteo',
    ['ciento', 'Cientos', 'ciento', 'cto', 'm'],
    [100, 'pieza'],
    'El ciento de vasos o de platos desechables.',
  ),
  fija('conteo', ['cajetilla', 'Cajetillas', 'cajetilla', 'caj', 'f'], [20, 'pieza'], '20 cigarros.'),
  fija('conteo', ['taco', 'Tacos', 'taco', 'taco', 'm'], [10, 'cajetilla'], '10 cajetillas: 200 cigarros.'),
  fija(
    'conteo',
    ['porcion', 'Porciones', 'porción', 'porc', 'f'],
    [1, 'pieza'],
    'Lo que tú armas: una bolsita, un vasito.',
  ),
  fija('conteo', ['tira', 'Tiras', 'tira', 'tira', 'f'], [10, 'pieza'], '10 piezas grapadas.'),
  fija('conteo', ['blister', 'Blísteres', 'blíster', 'blís', 'm'], [10, 'pieza'], '10 comprimidos.'),
  fija('peso', ['gramo', 'Gramos', 'gramo', 'g', 'm']),
  fija('peso', ['kilo', 'Kilos', 'kilo', 'kg', 'm'], [1000, 'gramo']),
  fija('peso', ['libra', 'Libras', 'libra', 'lb', 'f'], [453.592, 'gramo']),
  fija('volumen', ['mililitro', 'Mililitros', 'mililitro', 'ml', 'm']),
  fija('volumen', ['litro', 'Litros', 'litro', 'L', 'm'], [1000, 'mililitro']),
  fija('volumen', ['galon', 'Galones', 'galón', 'gal', 'm'], [3785.41, 'mililitro']),
  fija('longitud', ['centimetro', 'Centímetros', 'centímetro', 'cm', 'm']),
  fija('longitud', ['metro', 'Metros', 'metro', 'm', 'm'], [100, 'centimetro']),
];

/**
 * suelto is written out by hand because it has no `agrupa`; its base unit falls back to pieza.
 */
export const CONTENEDORES: readonly UnidadMedida[] = [
  contenedor('pieza', ['caja', 'Cajas', 'caja', 'caja', 'f']),
  contenedor('pieza', ['reja', 'Rejas', 'reja', 'reja', 'f']),
  contenedor('pieza', ['carton', 'Cartones', 'cartón', 'cartón', 'm']),
  contenedor('pieza', ['paquete', 'Paquetes', 'paquete', 'paq', 'm']),
  contenedor('pieza', ['charola', 'Charolas', 'charola', 'chal', 'f']),
  contenedor(
    'pieza',
    ['tapa', 'Tapas', 'tapa', 'tapa', 'f'],
    'El casillero de huevo: casi siempre 30, según el distribuidor.',
  ),
  contenedor(
    'pieza',
    ['media_tapa', 'Medias tapas', 'media tapa', '1/2 tapa', 'f'],
    'Media tapa de huevo: la mitad de lo que traiga la tuya.',
  ),
  contenedor(
    'pieza',
    ['vitrolero', 'Vitroleros', 'vitrolero', 'vitr', 'm'],
    'El bote de dulces del mostrador. Suelen ser unas 50 piezas, pero se cuentan.',
  ),
  contenedor('kilo', ['costal', 'Costales', 'costal', 'costal', 'm']),
  contenedor(
    'pieza',
    ['bulto', 'Bultos', 'bulto', 'bulto', 'm'],
    'El bulto de papel higiénico: entre 80 y 120 rollos.',
  ),
  contenedor('kilo', ['bolsa', 'Bolsas', 'bolsa', 'bolsa', 'f']),
  contenedor(
    'litro',
    ['porron', 'Porrones', 'porrón', 'porrón', 'm'],
    '20 o 25 litros según la marca: se cuenta, no se supone.',
  ),
  contenedor('litro', ['tambo', 'Tambos', 'tambo', 'tambo', 'm'], 'Unos 200 litros.'),
  contenedor('litro', ['garrafon', 'Garrafones', 'garrafón', 'garr', 'm']),
  contenedor('metro', ['rollo', 'Rollos', 'rollo', 'rollo', 'm']),
  contenedor('pieza', ['atado', 'Atados', 'atado', 'atado', 'm']),
  contenedor('pieza', ['frasco', 'Frascos', 'frasco', 'frasco', 'm']),
  contenedor('kilo', ['tarro', 'Tarros', 'tarro', 'tarro', 'm']),
  {
    id: 'suelto',
    label: 'Suelto',
    singular: 'suelto',
    corta: 'suelto',
    genero: 'm',
    variable: true,
    fracciona: false,
    suelto: true,
  },
];

/**
 * Fixed units go first to keep pieza at index 0. Ids must be unique across both lists, because the
 * lookup map keeps just the last row for a repeated id.
 */
export const UNIDADES_MEDIDA: readonly UnidadMedida[] = [...UNIDADES_FIJAS, ...CONTENEDORES];

/**
 * modosParaUnidad filters this list without sorting, so this is also the order of its result: kilo
 * gives peso_exacto, monto_pesos and fraccion_rapida.
 */
export const MODOS_VENTA: readonly ModoVenta[] = [
  {
    id: 'unidad_entera',
    label: 'Unidad entera',
    simbolo: 'pz',
    desc: 'Se cobra por cantidad: 1, 5, 10 piezas.',
    requiere: null,
    familias: ['conteo'],
    ejemplo: '2 cigarros sueltos',
  },
  {
    id: 'peso_exacto',
    label: 'Peso exacto',
    simbolo: 'kg',
    desc: 'Se pesa y se cobra lo que marque la báscula.',
    requiere: 'Báscula',
    familias: ['peso'],
    ejemplo: '1.5 kg de queso',
  },
  {
    id: 'volumen_exacto',
    label: 'Volumen exacto',
    simbolo: 'L',
    desc: 'Se mide y se cobra lo que se sirvió.',
    requiere: 'Jarra medidora',
    familias: ['volumen'],
    ejemplo: '500 ml de cloro',
  },
  {
    id: 'monto_pesos',
    label: 'Monto en pesos',
    simbolo: '$',
    desc: 'El cliente pide por dinero y el sistema calcula cuánto sale.',
    requiere: null,
    familias: ['conteo', 'peso', 'volumen', 'longitud'],
    ejemplo: 'Deme $15 de cloro',
  },
  {
    id: 'fraccion_rapida',
    label: 'Fracción rápida',
    simbolo: '1/2',
    desc: 'Medio, cuarto y tres cuartos, en un toque.',
    requiere: null,
    familias: ['peso', 'volumen', 'longitud'],
    ejemplo: 'Medio kilo de frijol',
  },
  {
    id: 'longitud_cortada',
    label: 'Longitud cortada',
    simbolo: 'm',
    desc: 'Se corta a la medida que pida el cliente.',
    requiere: 'Cinta métrica',
    familias: ['longitud'],
    ejemplo: '2.5 m de mecate',
  },
  {
    id: 'unidad_pesos',
    label: 'Unidad más pesos',
    simbolo: 'pz+$',
    desc: 'Venta mixta: unas piezas y un tanto de dinero.',
    requiere: null,
    familias: ['conteo'],
    ejemplo: '1 pieza y $2 más de dulces',
  },
];

/**
 * Three quarters has no price of its own: the parts priced in preciosPorParte.ts are medio and
 * cuarto.
 */
export const FRACCIONES_RAPIDAS: readonly FraccionRapida[] = [
  { id: '1/2', label: 'Medio', valor: 0.5 },
  { id: '1/4', label: 'Cuarto', valor: 0.25 },
  { id: '3/4', label: 'Tres cuartos', valor: 0.75 },
];

/**
 * Each mode listed here also includes the family of its base unit in MODOS_VENTA; keep both in
 * step when changing either.
 */
export const MODO_POR_BASE: Readonly<Record<UnidadBase, ModoVentaId>> = {
  pieza: 'unidad_entera',
  kilo: 'peso_exacto',
  litro: 'volumen_exacto',
  metro: 'longitud_cortada',
};

/** Cómo se escribe cada modo en `modosVenta`, que todavía leen pantallas anteriores a `venta`. */
export const TOKEN_DE_MODO: Readonly<Record<ModoVentaId, string>> = {
  unidad_entera: 'pieza',
  peso_exacto: 'kg',
  volumen_exacto: 'litro',
  fraccion_rapida: 'medio',
  monto_pesos: 'monton',
  longitud_cortada: 'monton',
  unidad_pesos: 'monton',
};

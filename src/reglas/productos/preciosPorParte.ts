import { pesosPositivos, redondearPesos } from '../../base/dinero.ts';
import type { ParteDeUnidad, Producto, VentaDeProducto } from '../../base/tipos/catalogo.ts';
import type { Pesos, UnidadBase } from '../../base/tipos/comunes.ts';
import { type ConUnidad, unidadBaseProducto } from './unidades.ts';

export type MedidaGranel = 'kilo' | 'litro';
export type ParteId = 'entero' | ParteDeUnidad;

export const PARTES_DE_UNIDAD: readonly ParteDeUnidad[] = ['medio', 'cuarto'];

export interface ParteDeMedida {
  id: ParteId;
  etiqueta: string;
  /** Cómo se lee después de "Lleva". */
  con: string;
  /** Cuántas de estas hacen una unidad. */
  divisor: number;
}

export interface MedidaDeGranel {
  id: MedidaGranel;
  etiqueta: string;
  singular: string;
  corta: string;
  partes: readonly ParteDeMedida[];
}

const medida = (id: MedidaGranel, etiqueta: string, corta: string, entero: string): MedidaDeGranel => ({
  id,
  etiqueta,
  singular: id,
  corta,
  partes: [
    { id: 'entero', etiqueta: entero, con: `1 ${id}`, divisor: 1 },
    { id: 'medio', etiqueta: `Medio ${id}`, con: `medio ${id}`, divisor: 2 },
    { id: 'cuarto', etiqueta: `Cuarto de ${id}`, con: `un cuarto de ${id}`, divisor: 4 },
  ],
});

/** En qué se vende lo suelto. */
export const MEDIDAS_GRANEL: Readonly<Record<MedidaGranel, MedidaDeGranel>> = {
  kilo: medida('kilo', 'Kilogramos', 'kg', 'Kilo'),
  litro: medida('litro', 'Litros', 'L', 'Litro'),
};

export const esMedidaGranel = (id: unknown): id is MedidaGranel => id === 'kilo' || id === 'litro';

/** Lo tecleado en el precio de una parte: null mientras nadie lo toca. */
export interface PrecioDeParte {
  valor: string | null;
  /** "No aplica": esa parte no se ofrece. */
  fuera: boolean;
}

export type EntradaPorParte = Record<ParteId, PrecioDeParte>;

export const preciosPorParteVacios = (): EntradaPorParte => ({
  entero: { valor: null, fuera: false },
  medio: { valor: null, fuera: false },
  cuarto: { valor: null, fuera: false },
});

export interface ParteConPrecio extends ParteDeMedida {
  fuera: boolean;
  tocado: boolean;
  /** Lo que se ve en la casilla: lo tecleado, o lo que sale de las otras partes. */
  texto: string;
  numero: Pesos | null;
}

export interface PreciosPorParte {
  partes: ParteConPrecio[];
  activas: ParteConPrecio[];
  /** Sin precios fijos: se vende por dinero. */
  libre: boolean;
  porUnidad: Pesos | null;
}

/** El precio de cada parte: las que nadie tocó salen de la primera que sí. */
export function preciosPorParte(medidaId: unknown, entradas: EntradaPorParte): PreciosPorParte {
  if (!esMedidaGranel(medidaId)) return { partes: [], activas: [], libre: false, porUnidad: null };
  const { partes: medidas } = MEDIDAS_GRANEL[medidaId];
  const guia = medidas.find((parte) => pesosPositivos(entradas[parte.id].valor) !== null);
  const porUnidad = guia ? pesosPositivos(entradas[guia.id].valor)! * guia.divisor : null;
  const partes = medidas.map((parte) => {
    const { valor, fuera } = entradas[parte.id];
    const derivado = porUnidad === null ? '' : String(redondearPesos(porUnidad / parte.divisor));
    const texto = valor ?? derivado;
    return { ...parte, fuera, tocado: valor !== null, texto, numero: pesosPositivos(texto) };
  });
  const activas = partes.filter((parte) => !parte.fuera);
  const libre = activas.length === 0;
  // Lo que se tecleó antes de marcar todas "No aplica" ya no es un precio.
  return { partes, activas, libre, porUnidad: libre ? null : porUnidad };
}

/** Lo que se mira de un producto para saber si se vende por mitades o cuartos. */
type ConPartes = Partial<Pick<Producto, 'venta' | 'modosVenta' | 'precioMedio' | 'precioCuarto'>>;

/** El medio y el cuarto que un producto suelto ofrece. */
export function partesOfrecidas(producto: ConPartes): ParteDeUnidad[] {
  const modos: readonly string[] = producto.venta?.modos ?? producto.modosVenta ?? [];
  const porFracciones = modos.includes('fraccion_rapida') || modos.includes('medio');
  if (!porFracciones && !producto.precioMedio && !producto.precioCuarto) return [];
  const fuera = producto.venta?.sinPartes ?? [];
  return PARTES_DE_UNIDAD.filter((parte) => !fuera.includes(parte));
}

/**
 * El campo `sinPartes` de la venta cuando solo se ofrece una de las dos. Si no se ofrece ninguna
 * sobra: al producto se le quita el modo de fracciones.
 */
export const sinPartes = (ofrecidas: readonly ParteDeUnidad[]): Pick<VentaDeProducto, 'sinPartes'> =>
  ofrecidas.length === 1 ? { sinPartes: PARTES_DE_UNIDAD.filter((p) => !ofrecidas.includes(p)) } : {};

/** Lo suelto que se vende por dinero no necesita precio por unidad. */
export const puedeIrSinPrecio = (base: UnidadBase, modos: readonly string[]): boolean =>
  base !== 'pieza' && modos.includes('monto_pesos');

/** Se vende por dinero, sin precio por kilo ni por litro. */
export const sinPreciosFijos = (producto: ConUnidad & Partial<Pick<Producto, 'precio' | 'venta'>>): boolean =>
  !(Number(producto.precio) > 0) &&
  puedeIrSinPrecio(unidadBaseProducto(producto), producto.venta?.modos ?? []);

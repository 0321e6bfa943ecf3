import type { Cantidad, ClaveDia, IdDe, Milisegundos, Pesos, UnidadBase } from './comunes.ts';

export interface FormaVenta {
  id: string;
  nombre: string;
  cantidadBase: Cantidad;
  precio: Pesos;
  aprox?: boolean;
}

export type ModoVentaId =
  | 'unidad_entera'
  | 'peso_exacto'
  | 'volumen_exacto'
  | 'monto_pesos'
  | 'fraccion_rapida'
  | 'longitud_cortada'
  | 'unidad_pesos';

export interface OpcionVenta {
  modo: ModoVentaId;
  unidad: string;
  fraccion?: string;
  forma?: string;
  cantidadBase: Cantidad;
  precio: Pesos;
  etiqueta: string;
  aprox?: boolean;
  activo: boolean;
  margen: number;
}

export type ParteDeUnidad = 'medio' | 'cuarto';

export interface VentaDeProducto {
  unidadBase: UnidadBase;
  modos: ModoVentaId[];
  opciones: OpcionVenta[];
  formas: FormaVenta[];
  /** La parte que no se ofrece cuando la otra sí. Sin la lista, se ofrecen como siempre. */
  sinPartes?: ParteDeUnidad[];
}

export interface CompraDeProducto {
  unidad: string;
  unidadContenido: string | null;
  contiene: Cantidad | null;
  precioUnidad: Pesos | null;
  pesoVariable: boolean;
}

export interface Pesaje {
  declarado: Cantidad;
  pesado: Cantidad;
}

export interface UltimaCompra extends Partial<Pesaje> {
  fecha: Date;
  unidades: Cantidad;
  costoUnitario: Pesos;
  total: Pesos;
}

export interface UltimoConteo {
  fecha: Date;
  antes: Cantidad;
  despues: Cantidad;
}

export interface Mayoreo {
  desde: Cantidad;
  precio: Pesos;
}

export interface Empaque {
  nombre: string;
  contiene: Cantidad;
}

/** Promoción sencilla de un producto; las de varios productos son `Promocion`. */
export interface PromoProducto {
  /** "3x2", "precio", "descuento" o "paquete". */
  tipo: string;
  etiqueta?: string;
  /** Precio o porcentaje, según el tipo; "3x2" no lleva. */
  valor?: Pesos | number;
  piezas?: number;
  vigencia?: string;
  dias?: number | string;
  activa: boolean;
  desde?: Milisegundos;
  hasta?: Milisegundos | null;
}

export interface Producto {
  id: IdDe<'producto'>;
  nombre: string;
  codigo: string | null;
  /** Id de la categoría; null o vacío, sin categoría. */
  categoria: string | null;
  sub: string | null;
  proveedorId: IdDe<'proveedor'> | null;
  unidad: 'pieza' | 'kg';
  granel?: boolean;
  unidadMedida?: UnidadBase;
  /** Fichas de venta antiguas; se leen donde `venta` no trae `modos`. */
  modosVenta?: string[];
  compra?: CompraDeProducto;
  inventario?: { unidadBase: UnidadBase; factorConversion: number };
  venta?: VentaDeProducto;
  /** Promedio ponderado de las compras, por unidad base. */
  costo: Pesos;
  costoProveedor?: Pesos;
  precio: Pesos;
  precioMedio?: Pesos | null;
  precioCuarto?: Pesos | null;
  mayoreo?: Mayoreo | null;
  empaque?: Empaque | null;
  /** Contador: a la nube viaja como incremento. */
  stock: Cantidad;
  /** Lo que de la existencia pusieron o quitaron sus conteos. También es un contador. */
  ajustado?: Cantidad;
  minimo: Cantidad;
  ventaDiaria: Cantidad;
  ultimaCompra?: UltimaCompra;
  ultimoConteo?: UltimoConteo;
  promo?: PromoProducto | null;
  /** Se echa a perder. */
  caduca?: boolean;
  /** Cuándo se fijó en los accesos rápidos del mostrador. */
  fijo?: Milisegundos;
  /** Cuántas veces de más está en el inventario, cuando ya se dijo. */
  deMasDicho?: number;
  /** Solo en los ejemplos de los tutoriales. */
  simulado?: boolean;
  simTipo?: string;
}

/** Producto como lo arman los formularios: sin id y quizá con lo que pesó al llegar. */
export type ProductoNuevo = Partial<Omit<Producto, 'id'>> & { nombre: string; pesaje?: Pesaje | null };

export interface Categoria {
  id: IdDe<'categoria'>;
  nombre: string;
  subs: string[] | null;
  oculta: boolean;
}

/** Algo que pidieron y no había. */
export interface Solicitud {
  id: IdDe<'solicitud'>;
  texto: string;
  clave: string;
  menciones: Date[];
  descartado: boolean;
  descartadoEn: Date | null;
  resuelto: boolean;
  resueltoEn: Date | null;
  productoId: IdDe<'producto'> | null;
}

/** Lo vendido un día que el sistema no registró, escrito a mano. */
export interface CifraPrevia {
  id: ClaveDia;
  fecha: ClaveDia;
  vendido: Pesos;
  ganancia: Pesos;
  creado?: Date;
}

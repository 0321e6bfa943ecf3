/*
 * Sets the parameters that drive the simulated history: its length, the opening cash, how
 * customers borrow and pay, what suppliers deliver and when they are paid, and what is lost or
 * cancelled. Customers and deliveries are walked in table order while random numbers are drawn, so
 * reordering or adding rows there changes the resulting history. Supplier terms and names are
 * derived from PROVEEDORES_DEMO rather than copied.
 */
import type { Cliente } from '../../base/tipos/clientes.ts';
import type { Cantidad, IdDe, Pesos } from '../../base/tipos/comunes.ts';
import { PROVEEDORES_DEMO } from './catalogo.datos.ts';

export const DIAS_HISTORIA_DEMO = 60;
/** Con lo que abre el cajón cada día. */
export const FONDO_DEMO: Pesos = 500;
/** Los que nadie compra. */
export const PRODUCTOS_LENTOS_DEMO: readonly string[] = ['a10', 'a11', 't8', 'c7', 'l6'];

export interface ClienteDemo
  extends Pick<Cliente, 'id' | 'nombre' | 'referencia' | 'telefono' | 'correo' | 'limite' | 'desde'> {
  /** Qué tan seguido pide fiado. */
  fia: number;
  /** Cada cuántos días abona, y qué parte de lo que debe. */
  paga: number;
  /**
   * A fraction of the debt; 1 clears it in one payment, lower values are rounded to tens.
   */
  parte: number;
}

const cliente = (
  id: string,
  [nombre, referencia, telefono]: [string, string, string],
  limite: Pesos,
  desde: string,
  [fia, paga, parte]: [number, number, number],
): ClienteDemo => ({ id, nombre, referencia, telefono, correo: '', limite, desde, fia, paga, parte });

/**
 * These ids overlap with product ids: c1 is a customer here and a detergent in the catalog, so
 * look them up in the right list.
 */
export const CLIENTES_DEMO: readonly ClienteDemo[] = [
  cliente('c1', ['Doña Meche', '', '5550101101'], 300, 'hace 2 años', [0.22, 6, 0.6]),
  cliente('c2', ['Beto', 'El del taller', '5550101102'], 500, 'hace 8 meses', [0.2, 30, 0.3]),
  cliente('c3', ['Chayo', '', '5550101103'], 250, 'hace 5 meses', [0.14, 5, 0.7]),
  cliente('c4', ['Don Nacho', '', '5550101104'], 400, 'hace 1 año', [0.1, 4, 1]),
  cliente('c5', ['Lety', '', '5550101105'], 350, 'hace 3 años', [0.12, 8, 0.5]),
  cliente('c6', ['Profe Raúl', '', '5550101106'], 200, 'hace 4 meses', [0.1, 7, 0.8]),
  cliente('c7', ['Señora Elvia', '', '5550101107'], 600, 'hace 1 año', [0.1, 14, 1]),
];

export interface EntregaDemo {
  proveedorId: IdDe<'proveedor'>;
  /** Días de la semana; 0 es domingo. */
  cada: readonly number[];
  /**
   * Units arriving per delivery, in the product's own unit: 10 of v1 are kilos, 20 of v5 are
   * pieces.
   */
  productos: readonly (readonly [productoId: IdDe<'producto'>, unidades: Cantidad])[];
}

export const ENTREGAS_DEMO: readonly EntregaDemo[] = [
  {
    proveedorId: 'pv1',
    cada: [2, 4],
    productos: [
      ['b1', 48],
      ['b2', 16],
      ['b11', 24],
      ['b6', 24],
      ['b3', 24],
    ],
  },
  {
    proveedorId: 'pv2',
    cada: [1],
    productos: [
      ['a4', 24],
      ['a1', 24],
      ['t1', 20],
      ['l1', 24],
      ['c3', 12],
      ['t2', 16],
    ],
  },
  {
    proveedorId: 'pv3',
    cada: [1, 3, 5],
    productos: [
      ['v1', 10],
      ['f1', 8],
      ['f2', 10],
      ['v2', 6],
      ['v5', 20],
    ],
  },
];

/**
 * Indexes suppliers by id. An unknown id gives undefined although the type says T, which is why
 * recibir falls back with ??.
 */
const porProveedor = <T>(valor: (p: (typeof PROVEEDORES_DEMO)[number]) => T): Readonly<Record<string, T>> =>
  Object.fromEntries(PROVEEDORES_DEMO.map((p) => [p.id, valor(p)]));

export const DIAS_CREDITO_DEMO = porProveedor((p) => p.diasCredito);
export const NOMBRES_PROVEEDOR_DEMO = porProveedor((p) => p.nombre);

/** A quién se le liquida lo que se debe, y a los cuántos días de recibido. */
export const PAGOS_A_PROVEEDOR_DEMO: readonly (readonly [proveedorId: IdDe<'proveedor'>, dias: number])[] = [
  ['pv1', 7],
  ['pv2', 5],
];

/**
 * The quantity follows the product's unit, so 0.75 of v1 is three quarters of a kilo.
 */
export const MERMAS_DEMO: readonly (readonly [
  productoId: IdDe<'producto'>,
  motivo: string,
  cantidad: Cantidad,
])[] = [
  ['l1', 'Caducado', 1],
  ['l2', 'Caducado', 2],
  ['v1', 'Se echó a perder', 0.75],
  ['f2', 'Se echó a perder', 0.5],
  ['b1', 'Se rompió / se cayó', 1],
  ['v5', 'Se echó a perder', 2],
  ['t4', 'Dañado por plaga', 1],
  ['b11', 'Consumo propio', 2],
];

export const MOTIVOS_CANCELACION_DEMO: readonly string[] = [
  'Quitado en caja',
  'El cliente ya no lo quiso',
  'No le alcanzó',
];

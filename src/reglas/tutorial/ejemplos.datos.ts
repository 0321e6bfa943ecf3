/*
 * Builds the sample product, customer and supplier records, plus the short list of products that
 * the sample sales are made of. The full records carry `simulado: true` and an id that begins with
 * PREFIJO_EJEMPLO, the two marks by which ejemplos.ts tells them from real ones. The product
 * variants spread the basic product and then override it, so a change there reaches every variant
 * that doesn't set that field itself.
 */
import type { Producto } from '../../base/tipos/catalogo.ts';
import type { ClienteConAtraso } from '../../base/tipos/clientes.ts';
import type { Proveedor } from '../../base/tipos/proveedores.ts';
import { PREFIJO_EJEMPLO } from './ejemplos.ts';

/** Los recorridos escriben y buscan estos nombres en la pantalla. */

const productoDeEjemplo = (ahora: Date): Producto => ({
  id: `${PREFIJO_EJEMPLO}producto`,
  nombre: 'Producto de ejemplo',
  codigo: '',
  categoria: 'bebidas',
  sub: '',
  proveedorId: null,
  unidad: 'pieza',
  modosVenta: ['pieza'],
  costo: 12,
  costoProveedor: 12,
  precio: 18,
  stock: 24,
  minimo: 6,
  ventaDiaria: 0,
  ultimaCompra: { fecha: ahora, unidades: 24, costoUnitario: 12, total: 288 },
  simulado: true,
});

const clienteDeEjemplo = (): ClienteConAtraso & { antiguedadDeuda: number } => ({
  id: `${PREFIJO_EJEMPLO}cliente`,
  nombre: 'Cliente de ejemplo',
  referencia: '',
  telefono: '',
  correo: '',
  limite: 300,
  deuda: 150,
  pagaEl: null,
  desde: 'hoy',
  antiguedadDeuda: 0,
  diasSinPagar: 0,
  ultimoAbono: 'nunca',
  movimientos: [],
  simulado: true,
});

const proveedorDeEjemplo = (): Proveedor => ({
  id: `${PREFIJO_EJEMPLO}proveedor`,
  nombre: 'Proveedor de ejemplo',
  telefono: '',
  notas: '',
  diasCredito: 15,
  diasVisita: [1],
  simulado: true,
});

/** Los recorridos llevan tres al ticket: con menos, la tienda dice que no mientras la voz dice que sí. */
export const PIEZAS_PARA_ENSENAR = 3;

/** Cada llamada hace un registro nuevo. */
export const EJEMPLOS_BASICOS = {
  productos: productoDeEjemplo,
  clientes: clienteDeEjemplo,
  proveedores: proveedorDeEjemplo,
};

/**
 * The spread has to come first in each variant, because the later field wins; `simulado`, `minimo`
 * and `proveedorId` are inherited from it.
 */
export const EJEMPLOS_DE_PRODUCTO = {
  // The fraction prices are not plain divisions of `precio`: half of 26 is 13 and a quarter is
  // 6.5, while these say 14 and 7.
  granel: (ahora: Date): Producto => ({
    ...productoDeEjemplo(ahora),
    id: `${PREFIJO_EJEMPLO}granel`,
    nombre: 'Jitomate de ejemplo',
    categoria: 'verduras',
    unidad: 'kg',
    granel: true,
    costo: 16,
    costoProveedor: 16,
    precio: 26,
    precioMedio: 14,
    precioCuarto: 7,
    stock: 12,
    modosVenta: ['kg', 'fraccion_rapida', 'monto_pesos'],
    simTipo: 'granel',
  }),
  // Fifteen loose pieces cost 45, the same as the first form; thirty would cost 90, so the second
  // one saves 5. The stock of 90 holds exactly three of the largest form, which is
  // PIEZAS_PARA_ENSENAR.
  formas: (ahora: Date): Producto => ({
    ...productoDeEjemplo(ahora),
    id: `${PREFIJO_EJEMPLO}formas`,
    nombre: 'Huevo de ejemplo',
    categoria: 'lacteos',
    costo: 2.4,
    costoProveedor: 2.4,
    precio: 3,
    stock: 90,
    venta: {
      unidadBase: 'pieza',
      modos: ['unidad_entera'],
      opciones: [],
      formas: [
        { id: 'media-tapa', nombre: 'Media tapa', cantidadBase: 15, precio: 45 },
        { id: 'tapa', nombre: 'Tapa', cantidadBase: 30, precio: 85 },
      ],
    },
    simTipo: 'formas',
  }),
};

/**
 * The five fields that `armarVenta` reads to fill a line.
 */
type ProductoVendido = Pick<Producto, 'id' | 'nombre' | 'categoria' | 'costo' | 'precio'>;

/** Lo que se vende en las ventas de ejemplo. */
export const PRODUCTOS_EJEMPLO: readonly ProductoVendido[] = [
  {
    id: `${PREFIJO_EJEMPLO}producto`,
    nombre: 'Producto de ejemplo',
    categoria: 'bebidas',
    costo: 12,
    precio: 18,
  },
  {
    id: `${PREFIJO_EJEMPLO}producto-2`,
    nombre: 'Segundo producto de ejemplo',
    categoria: 'botanas',
    costo: 10,
    precio: 16,
  },
  {
    id: `${PREFIJO_EJEMPLO}producto-3`,
    nombre: 'Tercer producto de ejemplo',
    categoria: 'abarrotes',
    costo: 24,
    precio: 32,
  },
];

/**
 * `costoProveedor` must be set apart because ProductoVendido doesn't have it: without this, the
 * second product would cost 10 and still show the basic product's 12.
 */
export const productoVendidoDeEjemplo = (vendido: ProductoVendido, ahora: Date): Producto => ({
  ...productoDeEjemplo(ahora),
  ...vendido,
  costoProveedor: vendido.costo,
});

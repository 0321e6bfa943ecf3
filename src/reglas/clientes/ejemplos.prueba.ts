/*
 * Builds complete sample records for the tests around a fixed moment, 10 April 2026 at 18:00, so
 * results do not depend on the day they run. Each builder spreads the caller's fields last, and
 * the shared ids make the defaults fit together: customer mora, sale v, product coca. Totals are
 * mostly fixed numbers, so a test that changes one must change those that depend on it.
 */
import type { Producto } from '../../base/tipos/catalogo.ts';
import type { AbonoCliente, CargoCliente, Cliente, CorreccionCliente } from '../../base/tipos/clientes.ts';
import type { LineaVenta, Venta } from '../../base/tipos/ventas.ts';
import { producto as productoDeEjemplo } from '../proveedores/ejemplos.prueba.ts';
import type { DatosDevolucion } from './montosDevolucion.ts';

/** Registros mínimos para las pruebas: cada una cambia solo lo que le importa. */

export const HOY = new Date(2026, 3, 10, 18);
/** Una hora de hace tantos días. */
export const hace = (dias: number): Date => new Date(2026, 3, 10 - dias, 12);

/**
 * Starts with no debt and no movements; adding a cargo does not raise deuda by itself.
 */
export const cliente = (datos: Partial<Cliente> = {}): Cliente => ({
  id: 'mora',
  nombre: 'Luis Mora',
  referencia: '',
  telefono: '',
  correo: '',
  deuda: 0,
  limite: 0,
  pagaEl: null,
  desde: 'hoy',
  movimientos: [],
  ...datos,
});

/**
 * Thirty days before the fixed date is 11 March, since Date rolls back across the month. It points
 * to the default sale by id, though its amounts are its own.
 */
export const cargo = (datos: Partial<CargoCliente> = {}): CargoCliente => ({
  id: 'h-cargo',
  tipo: 'cargo',
  fecha: hace(30),
  monto: 500,
  saldo: 500,
  detalle: 'Se llevó 1 producto',
  ventaId: 'v',
  lineas: [{ nombre: 'Coca 600', cantidad: 1, unidad: 'pieza', unitario: 500, total: 500 }],
  ...datos,
});

/**
 * Continues the cargo: 500 minus 200 leaves the balance of 300.
 */
export const abono = (datos: Partial<AbonoCliente> = {}): AbonoCliente => ({
  id: 'h-abono',
  tipo: 'abono',
  fecha: hace(10),
  monto: 200,
  saldo: 300,
  detalle: 'Abono a cuenta',
  lineas: null,
  metodo: 'efectivo',
  ...datos,
});

/**
 * Takes antes and despues out so that monto and delta follow them: 200 to 150 gives 50 and -50.
 * Undoing 50 of the abono takes the balance from 300 to 350, but saldo is fixed and must be passed
 * when other amounts are used.
 */
export const correccion = ({
  antes = 200,
  despues = 150,
  ...datos
}: Partial<CorreccionCliente> = {}): CorreccionCliente => ({
  id: 'h-correccion',
  tipo: 'correccion',
  fecha: hace(5),
  monto: Math.abs(despues - antes),
  saldo: 350,
  detalle: 'Se tecleó de más',
  lineas: null,
  corrige: 'h-abono',
  antes,
  despues,
  delta: despues - antes,
  metodoAntes: 'efectivo',
  metodo: 'tarjeta',
  motivo: 'Se tecleó de más',
  corteCerrado: false,
  ...datos,
});

/**
 * Narrows the suppliers' sample product to the values the return tests count on: cost 6, price 10,
 * stock 8.
 */
export const producto = (datos: Partial<Producto> = {}): Producto =>
  productoDeEjemplo({ id: 'coca', nombre: 'Coca 600', costo: 6, precio: 10, stock: 8, ...datos });

/**
 * total and costo cover the whole line, 3 at 10 and 3 at 6, and stay put if cantidad changes.
 */
export const linea = (datos: Partial<LineaVenta> = {}): LineaVenta => ({
  productoId: 'coca',
  nombre: 'Coca 600',
  categoria: 'bebidas',
  cantidad: 3,
  unidad: 'pieza',
  unitario: 10,
  total: 30,
  lista: 30,
  ahorro: 0,
  costo: 18,
  etiqueta: null,
  detalle: null,
  forma: null,
  veces: null,
  ...datos,
});

/**
 * Paid in full in cash with no customer. Total, cost and profit match the default line, 30 - 18 =
 * 12, and are not recalculated from other lines.
 */
export const venta = (datos: Partial<Venta> = {}): Venta => ({
  id: 'v',
  hora: hace(1),
  dispositivoId: null,
  dispositivo: null,
  lineas: [linea()],
  total: 30,
  costo: 18,
  ganancia: 12,
  fiado: 0,
  fiadoOriginal: 0,
  cobrado: 30,
  gananciaRealizada: 12,
  pagos: [{ metodo: 'efectivo', monto: 30 }],
  recibido: 30,
  cambio: 0,
  lista: 30,
  ahorro: 0,
  redondeo: 0,
  clienteId: null,
  sesion: null,
  empleado: 'Ana',
  ...datos,
});

/** Una venta entera a crédito: gana la mitad. */
export const fiada = (id: string, total: number, dias: number): Venta =>
  venta({
    id,
    hora: hace(dias),
    clienteId: 'mora',
    total,
    costo: total / 2,
    ganancia: total / 2,
    fiado: total,
    fiadoOriginal: total,
    cobrado: 0,
    gananciaRealizada: 0,
    pagos: [{ metodo: 'fiado', monto: total }],
  });

/** Le regresan el dinero de uno, que vuelve al estante. */
export const devolucion = (datos: Partial<DatosDevolucion> = {}): DatosDevolucion => ({
  prod: producto(),
  origen: null,
  cantidad: '1',
  motivoId: 'arrepentido',
  otro: '',
  motivoTexto: 'Ya no lo quiso',
  destino: 'estante',
  proveedor: null,
  solucion: 'dinero',
  monto: null,
  nuevo: null,
  cantidadNueva: '',
  caja: 'cajon',
  cliente: '',
  ...datos,
});

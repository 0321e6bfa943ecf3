/*
 * Checks the reading of a restock of one product, from the typed draft to the order that is sent.
 * A common helper fills in an ordinary delivery, and each test changes only the fields it is
 * about. The cases go through remaining stock, losses, prices left behind, supplier balances and
 * exchanges attended within the same order.
 */
import { expect, it } from 'vitest';
import type { Producto } from '../../base/tipos/catalogo.ts';
import type { Intercambio, PlanIntercambio } from '../../base/tipos/proveedores.ts';
import {
  type BorradorDeReabasto,
  leerReabasto,
  pedidoDeReabasto,
  reabastoVacio,
  sePuedeAtender,
} from './borradorDeReabasto.ts';
import { intercambio, producto, proveedor } from './ejemplos.prueba.ts';
import { textoDelDescuento } from './pagoDelPedido.ts';
import { pagoVacio } from './pagoReabasto.ts';

const NORTE = proveedor();
const SUR = proveedor({ id: 'sur', nombre: 'Dulces del Sur', diasCredito: 0 });
/**
 * Sold by the piece, so nobody is asked what was left over: 10 plus the 12 that arrive make 22.
 */
const refresco = producto({ proveedorId: 'norte', stock: 10 });
const azucar = producto({ nombre: 'Azúcar', unidad: 'kg', granel: true, stock: 6, costo: 21, precio: 30 });
/**
 * A null amount means the drawer covers whatever has to be paid, so the tests below see it follow
 * the total.
 */
const conCaja = { ...pagoVacio(), caja: { on: true, monto: null } };

/**
 * Unless a test says otherwise, 12 units arrive for $120, that is $10 each, paid from a drawer
 * holding $500.
 */
const leer = (
  escrito: Partial<BorradorDeReabasto>,
  prod: Producto = refresco,
  intercambios: Intercambio[] = [],
) =>
  leerReabasto(
    { ...reabastoVacio(), llego: '12', total: '120', pago: conCaja, ...escrito },
    {
      prod,
      intercambios,
      proveedores: [NORTE, SUR],
      recepciones: [],
      loQueHabia: () => new Map(),
      // All the stock is free, so nothing sits in open tickets and the shelf holds the whole
      // stock.
      stockLibre: () => prod.stock,
      cajaAbierta: true,
      enCaja: 500,
      ahora: new Date(2026, 2, 5, 10),
    },
  );

/**
 * Has no price, but is sold only by exact weight or by amount of money and has no fixed options,
 * so the missing price is not a problem.
 */
const sinPrecio = producto({
  unidad: 'kg',
  precio: 0,
  venta: { unidadBase: 'kilo', modos: ['peso_exacto', 'monto_pesos'], opciones: [], formas: [] },
});

// The last two columns are the stock expected afterwards and the problem shown. A debt of 3 is
// absorbed, giving -3 + 12 = 9. For the sugar, the stock stays null until the question is
// answered; then it is 6 + 12 = 18 if the old stock remains, or 12 if none does.
it.each<[string, Partial<BorradorDeReabasto>, Producto, number | null, string | null]>([
  ['lo más sencillo', {}, refresco, 22, null],
  ['debía existencia: quedará lo que la tienda va a guardar', {}, { ...refresco, stock: -3 }, 9, null],
  ['a granel pregunta lo que sobró', {}, azucar, null, 'Di si aún sobra algo de la vez pasada.'],
  ['sobró lo que el sistema conoce', { sobra: 'si' }, azucar, 18, null],
  ['no sobró nada', { sobra: 'no' }, azucar, 12, null],
  ['sin precio', { precio: '' }, refresco, 22, 'Escribe el precio de venta.'],
  [
    'el mayoreo ya no sería más barato',
    { precio: '13' },
    { ...refresco, mayoreo: { desde: 6, precio: 13 } },
    22,
    'El mayoreo está en $13.00 y tiene que ser más barato que el precio normal. Cámbialo primero.',
  ],
  ['se vende por dinero y sigue sin precio', { sobra: 'no' }, sinPrecio, 12, null],
  [
    'no alcanza el cajón',
    { total: '501' },
    refresco,
    22,
    'En el cajón solo hay $500.00: baja el monto o marca otra forma para completar.',
  ],
])('%s', (_, escrito, prod, quedaran, problema) => {
  expect(leer(escrito, prod)).toMatchObject({ quedaran, problema });
});

// The system knows of 6 kg at $21. None left loses 6 × 21 = 126, and 4 left loses 2 × 21 = 42.
// Finding 7 is not a negative loss, and a "si" without a quantity counts as the known 6.
it.each<[BorradorDeReabasto['sobra'], string | null, number]>([
  [null, null, 0],
  ['no', null, 126],
  ['si', null, 0],
  ['si', '4', 42],
  ['si', '7', 0],
])('¿sobra algo? %s, %s: se pierden $%d', (sobra, sobrante, merma) => {
  expect(leer({ sobra, sobrante }, azucar)).toMatchObject({ merma });
});

// $252 for 12 is the $21 it already cost, so nothing is reported. $336 makes it $28, which leaves
// the $27 wholesale price $1 short; the half and quarter are not named because the normal price
// did not move.
it.each<[string, Partial<BorradorDeReabasto>, string | null]>([
  ['cuesta lo mismo', { total: '252' }, null],
  [
    'sube el precio',
    { total: '252', precio: '34' },
    'Su medio en $15.00, cuarto en $8.00 y mayoreo en $27.00 no cambian.',
  ],
  ['solo sube el costo', { total: '336' }, 'Su mayoreo en $27.00 (pierdes $1.00) no cambia.'],
])('%s: dice qué precios se quedan como estaban', (_, escrito, seQuedan) => {
  const conSuyos = { ...azucar, precioMedio: 15, precioCuarto: 8, mayoreo: { desde: 10, precio: 27 } };
  expect(leer(escrito, conSuyos).seQuedan).toBe(seQuedan);
});

it('solo se manda lo que se tocó, y de lo suelto lo que había en el estante', () => {
  const tocar = (escrito: Partial<BorradorDeReabasto>, prod: Producto) => {
    // Must repeat the defaults of the reading helper, because the order takes values from both the
    // draft and its reading.
    const todo = { ...reabastoVacio(), llego: '12', total: '120', pago: conCaja, ...escrito };
    return pedidoDeReabasto(prod, todo, leer(escrito, prod));
  };
  // The price was not touched and the product goes by the piece, so both the new price and the
  // counted base stay null.
  expect(tocar({}, refresco)).toMatchObject({
    items: [{ productoId: 'refresco', unidades: 12, total: '120', nuevoPrecio: null, base: null }],
    proveedorId: 'norte',
    pagos: { montos: { caja: 120 }, fechaCredito: '2026-03-12' },
  });
  expect(tocar({ sobra: 'si', sobrante: '4', precio: '31' }, azucar).items).toMatchObject([
    { nuevoPrecio: 31, base: 4 },
  ]);
});

/**
 * An exchange already done whose plan left money in the shop's favour, which is what a later order
 * can discount.
 */
const saldo = (aFavor: number) =>
  intercambio({ id: 'saldo', estado: 'hecho', hechoEn: 1, plan: { aFavor, textos: [] } });

it('lo que debe el proveedor se pregunta para cada uno y, si cubre todo, no hay nada que pagar', () => {
  // The answer is kept by supplier id, so accepting the balance of one says nothing about another.
  const saldos = { norte: true };
  // The discount stops at the total: of $150, $120 is used and $30 stays owed. That is why an
  // empty payment raises no problem.
  const todo = leer({ saldos, pago: pagoVacio() }, refresco, [saldo(150)]);
  expect(todo).toMatchObject({ cuenta: { descuento: 120, sinPago: true }, pagos: {}, problema: null });
  expect(textoDelDescuento(todo)).toBe(
    'Refrescos del Norte te descuenta $120.00 y te sigue debiendo $30.00.',
  );
  // $40 does not cover the $120, so the drawer pays the remaining $80.
  const parte = leer({ saldos }, refresco, [saldo(40)]);
  expect(parte).toMatchObject({ cuenta: { aPagar: '80' }, pagos: { montos: { caja: 80 } } });
  expect(leer({ saldos, proveedorId: 'sur' }, refresco, [saldo(40)])).toMatchObject({
    saldo: 0,
    tomarSaldo: null,
    cuenta: { descuento: 0 },
  });
});

it('un intercambio atendido suma su mercancía y su dinero, y solo cabe si es del mismo proveedor', () => {
  const mio = intercambio({ id: 'mio' });
  const ajeno = intercambio({ id: 'ajeno', proveedorId: 'sur' });
  // Only what these checks need is filled in, hence the cast. The 6 units coming in are of the
  // same product, so they count towards its stock.
  const plan = {
    entrada: { productoId: 'refresco', cantidad: 6 },
    resto: 0,
    textos: [] as string[],
  } as PlanIntercambio;
  const atendidos = [{ pendiente: mio, plan, sumaAlPedido: 15.5 }];

  // Both swaps are listed because they hold this same product, but only the one from the order's
  // supplier can be attended.
  const antes = leer({}, refresco, [mio, ajeno]);
  expect(antes.pendientes.map((i) => [i.id, sePuedeAtender(i, antes)])).toEqual([
    ['mio', true],
    ['ajeno', false],
  ]);
  // 10 + 12 + 6 makes 28, and $120 + $15.50 makes $135.50. Nothing is left pending: one was
  // attended and the other set aside.
  const despues = leer({ atendidos, omitidos: ['ajeno'] }, refresco, [mio, ajeno]);
  expect(despues).toMatchObject({
    quedaran: 28,
    suma: 15.5,
    pendientes: [],
    pagos: { montos: { caja: 135.5 } },
  });
  // Sin proveedor, el primero que se atiende dice de quién es el pedido.
  const sinDecir = leer({ proveedorId: '', atendidos }, refresco, [mio, ajeno]);
  expect(sePuedeAtender(ajeno, sinDecir)).toBe(false);
  // Otra caja ya lo atendió.
  expect(leer({ atendidos }, refresco, [])).toMatchObject({ quedaran: 22, suma: 0, atendidos: [] });
});

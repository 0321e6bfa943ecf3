/*
 * Checks how a half-written exchange with a supplier is read: what is assumed for untouched
 * fields, which side owes the difference, and what may be done with it. Each test lays a few typed
 * fields over an empty draft and reads it against the same small shop.
 */
import { expect, it } from 'vitest';
import type { Recepcion } from '../../base/tipos/proveedores.ts';
import { type BorradorDeIntercambio, intercambioVacio, leerIntercambio } from './borradorDeIntercambio.ts';
import { intercambio, producto, proveedor, recepcion } from './ejemplos.prueba.ts';
import { pagoVacio } from './pagoReabasto.ts';

const PRODUCTOS = [producto(), producto({ id: 'barra', nombre: 'Barra', costo: 12 })];

/**
 * The purchase given here is the only one on record, so its balance decides which favours are
 * offered. Months count from 0, so the clock stands at 5 March 2026.
 */
const leer = (escrito: Partial<BorradorDeIntercambio>, { compra = recepcion(), enPedido = false } = {}) =>
  leerIntercambio(
    { ...intercambioVacio(), ...escrito },
    {
      pendiente: intercambio(),
      producto: (id) => PRODUCTOS.find((p) => p.id === id),
      proveedores: [proveedor()],
      recepciones: [compra],
      cajaAbierta: true,
      enCaja: 500,
      enPedido,
      ahora: new Date(2026, 2, 5),
    },
  );

/**
 * Another product inherits nothing from the delivered side, so its quantity and value must be
 * typed.
 */
const barras = (total: string) => ({
  recibeId: 'barra',
  qRecibe: '5',
  valorRecibe: { modo: 'todo' as const, texto: total },
});

it.each<[string, Partial<BorradorDeIntercambio>]>([
  ['sin escribir nada', {}],
  ['una parte', { cantidad: '4' }],
  [
    'un precio por todo que no se divide exacto',
    { cantidad: '3', valorEntrega: { modo: 'todo', texto: '100' } },
  ],
])('el mismo producto de vuelta queda parejo: %s', (_, escrito) => {
  // Three for $100 would be $33.33 each, or $99.99 back. The total is shared out by quantity
  // instead, which keeps the difference at exactly 0.
  const { plan, cifras } = leer(escrito);
  expect(cifras.difC).toBe(0);
  expect(plan?.textos).toContain('Cambio parejo: nadie le debe nada a nadie.');
});

it('una cantidad borrada se queda vacía para escribir otra', () => {
  expect(leer({ qRecibe: '' })).toMatchObject({ recibe: { cantidad: '' }, plan: null });
});

it.each<[string, Partial<Recepcion>, string[]]>([
  ['debe de sobra', { total: 500, montoAbonado: 200 }, ['dio', 'cuenta', 'perdida']],
  ['debe menos que lo que toca', { total: 100, montoAbonado: 90 }, ['dio', 'aparte', 'siguiente', 'perdida']],
  ['ya está pagada', { total: 500, pagado: true }, ['dio', 'aparte', 'siguiente', 'perdida']],
])('lo que toca a favor, si la compra %s', (_, compra, favores) => {
  // What is handed over is worth $60, so receiving $30 leaves $30 in favour. Lowering the debt
  // needs at least that much still owed: $300 is enough, $10 is not.
  const leida = leer({ ...barras('30'), favor: 'cuenta' }, { compra: recepcion(compra) });
  expect(leida.favores).toEqual(favores);
  // Lo elegido antes ya no vale si dejó de ofrecerse.
  expect(leida.plan !== null).toBe(favores.includes('cuenta'));
});

it('la diferencia se paga aquí o se suma al pedido', () => {
  const sola = leer(barras('75'));
  expect([sola.plan, sola.cifras.problema]).toEqual([null, 'Di cómo se pagó.']);
  const pagada = leer({
    ...barras('75'),
    pago: { ...pagoVacio(), credito: { on: true, monto: null, fecha: null } },
  });
  // $75 for 5 is $15 each against a cost of $12, and $75 - $60 leaves $15 to owe.
  expect(pagada).toMatchObject({
    comparacion: { texto: '$3.00 más caro por pieza que antes.' },
    pagos: { montos: { credito: 15 }, fechaCredito: '2026-03-12' },
    sumaAlPedido: 0,
  });
  // Payment effects come before the plan's own texts, hence the first position.
  expect(pagada.efectos[0]).toBe(
    'Le deberás $15.00 a Refrescos del Norte, a más tardar el 12 de marzo de 2026.',
  );
  // With an order under way the $15 moves to it, so the missing payment no longer blocks the plan.
  expect(leer(barras('75'), { enPedido: true })).toMatchObject({
    plan: { pago: { conElPedido: true, monto: 15 } },
    pagos: null,
    sumaAlPedido: 15,
  });
});

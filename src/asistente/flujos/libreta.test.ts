/*
 * Runs the abono and perdonar flows against a small seeded store and checks what they say, when
 * they refuse, and what debt and cash remain. pedirFlujo takes the prior answers plus a store
 * setup; objecion() then gives the refusal, or null, and hacer() carries the flow out. The two
 * setups share their customers and differ in whether the caja was opened.
 */
import { expect, it } from 'vitest';
import { cliente } from '../../reglas/clientes/ejemplos.prueba.ts';
import { FLUJO_ABONO } from './abono.ts';
import { pedirFlujo } from './flujo.prueba.ts';
import { FLUJO_PERDONAR } from './perdonar.ts';

const LIBRETA = {
  semillas: { clientes: [cliente({ deuda: 300 }), cliente({ id: 'ana', nombre: 'Ana' })] },
  antes: (t: { abrirCaja(fondo: number): unknown }) => void t.abrirCaja(500),
};
const CERRADA = { semillas: LIBRETA.semillas };

// With 500 in the caja and a debt of 300, paying 120 leaves 180 owed and 620 expected in cash. By
// card the debt still drops to 0, but the expected cash stays at 500 because that money does not
// enter the drawer.
it.each([
  [{ monto: 120 }, 'Registré $120.00 de Luis Mora. Le quedan $180.00 por pagar.', 180, 620],
  [{ todo: true }, 'Registré $300.00 de Luis Mora. Con eso quedó saldado.', 0, 800],
  [{ todo: true, metodo: 'tarjeta' }, 'Registré $300.00 de Luis Mora. Con eso quedó saldado.', 0, 500],
])('abona %o', async (previo, mensaje, queda, enCaja) => {
  const flujo = pedirFlujo(FLUJO_ABONO, { clienteId: 'mora', ...previo }, LIBRETA);
  expect([flujo.preguntas(), flujo.objecion()]).toEqual([[], null]);
  expect(await flujo.hacer()).toMatchObject({ ok: true, mensaje });
  expect(flujo.t().clientes[0]?.deuda).toBe(queda);
  expect(flujo.t().resumenCaja.esperado).toBe(enCaja);
});

it('de dos que se llaman igual se dice cuál es', () => {
  const semillas = { clientes: [cliente({ deuda: 300, referencia: 'el de la tortillería' })] };
  const flujo = pedirFlujo(FLUJO_ABONO, { clienteId: 'mora', monto: 50 }, { semillas });
  expect(flujo.resumen()[0]).toBe('Cliente: Luis Mora (el de la tortillería)');
});

it.each([
  [{ clienteId: 'mora', monto: 50 }, CERRADA, /^La caja está cerrada/],
  [{ clienteId: 'ana', monto: 50 }, LIBRETA, /^Ana no te debe nada/],
  [{ clienteId: 'mora', monto: 301 }, LIBRETA, /^Luis Mora solo debe \$300\.00 y me dijiste \$301\.00/],
])('el abono %o no se recibe', async (previo, tienda, motivo) => {
  const flujo = pedirFlujo(FLUJO_ABONO, previo, tienda);
  expect(flujo.objecion()).toMatch(motivo);
});

// The mode poner needs an open caja, while absorber books a loss and does not. One flow object is
// kept throughout, so the last check shows objecion() reading the debt again once it is gone.
it('con la caja cerrada se perdona, pero no se puede poner el dinero', async () => {
  const flujo = pedirFlujo(FLUJO_PERDONAR, { clienteId: 'mora', modo: 'poner' }, CERRADA);
  expect(flujo.objecion()).toMatch(/^La caja está cerrada/);
  expect(await flujo.hacer()).toMatchObject({ ok: false });
  flujo.contestar({ modo: 'absorber' });
  expect(flujo.objecion()).toBeNull();
  expect((await flujo.hacer()).mensaje).toBe('Perdonaste $300.00 a Luis Mora. Quedó como pérdida.');
  expect(flujo.objecion()).toBe('Luis Mora no te debe nada ahora mismo.');
});

it('a quien no puede perdonar se le dice antes de preguntarle', () => {
  const flujo = pedirFlujo(FLUJO_PERDONAR, {}, { ...CERRADA, permisos: ['fiar'] });
  expect(flujo.objecion()).toBe('Perdonar una deuda lo hace el dueño o quien tenga ese permiso.');
});

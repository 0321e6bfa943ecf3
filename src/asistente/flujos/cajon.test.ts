/*
 * Checks that the guided flows for expenses, income, withdrawals and opening the till keep the
 * cash in the drawer consistent. Each test prepares a flow with `pedirFlujo`, answers what is
 * pending, and then looks at the messages and at the movements left in the test store. Several
 * change the till between preparing and executing, since the outcome depends on its state at that
 * moment.
 */
import { expect, it } from 'vitest';
import type { ValorTienda } from '../../state/tienda/tienda.ts';
import { FLUJO_ABRIR_CAJA } from './abrirCaja.ts';
import { pedirFlujo } from './flujo.prueba.ts';
import { FLUJO_GASTO, FLUJO_INGRESO } from './gastoOIngreso.ts';
import { FLUJO_SALIDA } from './salida.ts';

/**
 * A drawer with 300 against the 500 expense below is 200 short, and that gap drives the source
 * questions. `void` discards what `abrirCaja` returns.
 */
const CON_300 = { antes: (t: ValorTienda) => void t.abrirCaja(300) };
const LUZ = { categoria: 'Luz', monto: 500, recurrente: false };

// The two parts add up to the 500 spent: a third party puts in all of it and the drawer moves 0,
// or the mixed source takes the 300 available plus 200 from outside.
it.each([
  [{ fuente: 'tercero', dueno: 'Don Beto' } as const, { monto: 0, externo: 500, fuente: 'Lo puso Don Beto' }],
  [
    { fuente: 'mixto' } as const,
    { monto: 300, externo: 200, fuente: 'Parte del cajón, parte de lo guardado' },
  ],
])('un gasto que no cabe en el cajón dice quién puso lo demás: %o', async (contesta, movimiento) => {
  const flujo = pedirFlujo(FLUJO_GASTO, { ...LUZ, metodoPago: 'efectivo' }, CON_300);
  flujo.contestar({ fuente: 'caja' });
  // Answering only 'caja' does not settle it, because 500 does not fit in 300; the step stays
  // pending until the rest has a source.
  expect(flujo.faltan()).toEqual(['origen']);
  flujo.contestar(contesta);
  expect(flujo.faltan()).toEqual([]);
  expect(await flujo.hacer()).toMatchObject({
    ok: true,
    mensaje: 'Apunté el gasto de Luz por $500.00, y ya se movió del cajón.',
  });
  expect(flujo.t().movsCaja[0]).toMatchObject(movimiento);
});

// `LUZ` carries no payment method, so the source question cannot come up at the start.
it('si al abrir no se sabía que era en efectivo, al decirlo se pregunta con qué se completó', async () => {
  const flujo = pedirFlujo(FLUJO_GASTO, LUZ, CON_300);
  expect(flujo.preguntas()).not.toContain('origen');
  flujo.contestar({ metodoPago: 'efectivo' });
  // Here the shortfall is asked inside the 'metodo' step that was just answered, not in a separate
  // 'origen' step.
  expect(flujo.faltan()).toEqual(['metodo']);
  flujo.contestar({ fuente: 'mixto' });
  expect(flujo.faltan()).toEqual([]);
  await flujo.hacer();
  expect(flujo.t().movsCaja[0]).toMatchObject({ monto: 300, externo: 200 });
});

// With no source given: 500 does not fit in 300 and fails; with no till open it is recorded
// without a movement; 200 fits and leaves one movement; a recurring expense is recorded as fixed
// and moves no cash.
it.each([
  [{}, CON_300, false, /^No pude registrar el gasto: en el cajón no hay \$500\.00\./, 0],
  [{}, {}, true, /^Apunté el gasto de Luz por \$500\.00\.$/, 0],
  [{ monto: '200' }, CON_300, true, /, y ya se movió del cajón\.$/, 1],
  [{ tipo: 'recurrente' } as const, CON_300, true, /\$500\.00\. Queda como fijo/, 0],
])(
  'sin decir de dónde salió, el efectivo de %o sale del cajón',
  async (contesta, tienda, ok, mensaje, movs) => {
    const flujo = pedirFlujo(FLUJO_GASTO, LUZ, tienda);
    flujo.contestar({ metodoPago: 'efectivo', ...contesta });
    expect(await flujo.hacer()).toMatchObject({ ok, mensaje: expect.stringMatching(mensaje) });
    // The movement count tells an expense that took cash from the drawer apart from one that was
    // only written down.
    expect(flujo.t().movsCaja).toHaveLength(movs);
  },
);

it('no se mete dinero a una caja cerrada', () => {
  expect(pedirFlujo(FLUJO_INGRESO, { alCajon: true }).objecion()).toMatch(/^La caja está cerrada/);
});

// The limit is exact to the cent: 300.01 leaves the amount pending, while 300 is accepted and
// empties the drawer.
it('se saca hasta el último peso, y ni uno más', async () => {
  const flujo = pedirFlujo(FLUJO_SALIDA, { clase: 'retiro_dueno', monto: 300.01 }, CON_300);
  expect(flujo.faltan()).toEqual(['monto']);
  flujo.contestar({ monto: '300' });
  expect(flujo.faltan()).toEqual([]);
  expect((await flujo.hacer()).mensaje).toBe(
    'Registré la salida de $300.00 (Retiro del dueño). En el cajón quedan $0.00. Como es un retiro tuyo, no se apunta como gasto: esa ganancia ya estaba generada.',
  );
});

it('si otra caja la cierra antes, no queda un gasto que no salió de ningún lado', async () => {
  const flujo = pedirFlujo(FLUJO_SALIDA, { clase: 'gasto', monto: 50 }, CON_300);
  // The flow was prepared with the till open; closing it here makes execution face a state
  // different from the one it was prepared with.
  flujo.t().cerrarCaja(300);
  expect(await flujo.hacer()).toMatchObject({ ok: false });
  // The failure must not leave half the work done: no withdrawal means no expense either.
  expect(flujo.t().gastos).toEqual([]);
});

// A second opening is refused twice over, by the objection and by the execution itself, so
// skipping the first check still does not open another till.
it('la caja se abre una vez', async () => {
  const flujo = pedirFlujo(FLUJO_ABRIR_CAJA, { fondo: 800 });
  expect([flujo.faltan(), flujo.objecion()]).toEqual([[], null]);
  expect(await flujo.hacer()).toMatchObject({ ok: true });
  expect(flujo.t().resumenCaja.esperado).toBe(800);
  expect(flujo.objecion()).toBe('Ya hay una caja abierta. Haz su corte antes de abrir otra.');
  expect((await flujo.hacer()).mensaje).toBe('No pude abrir la caja: ya hay una abierta.');
});

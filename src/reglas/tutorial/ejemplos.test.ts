/*
 * Checks that samples are found inside nested values, that they are removed before a save, and
 * that the made-up sales add up and repeat. A local variable stands in the place of the store's
 * saving function, and the sales tests use fixed clocks, so the expected days don't move.
 */
import { expect, it } from 'vitest';
import { claveDia } from '../../base/fechas.ts';
import { PREFIJO_EJEMPLO, quitarEjemplosDeLista, sinEjemplos, tieneEjemplo } from './ejemplos.ts';
import { ventasDeEjemplo } from './ventasDeEjemplo.ts';

const ID = `${PREFIJO_EJEMPLO}producto`;

it('encuentra un ejemplo hasta cuatro niveles adentro', () => {
  const aNivel = (n: number): unknown => (n === 0 ? ID : { dentro: aNivel(n - 1) });
  // Each wrapping object spends one level. At zero the value itself is still checked but no longer
  // opened, so an id under four objects is found and one under five is not.
  expect([0, 1, 4, 5].map((n) => tieneEjemplo(aNivel(n)))).toEqual([true, true, true, false]);
  expect(tieneEjemplo([{ lineas: [{ producto: { simulado: true } }] }])).toBe(true);
  expect(tieneEjemplo(['otro', { id: 'p_1', simulado: false }, null, new Date()])).toBe(false);
});

it('nada de ejemplo llega a guardarse', () => {
  const real = { id: 'p_1' };
  let guardado = [real];
  const poner = sinEjemplos<{ id: string }[]>((cambio) => {
    guardado = cambio(guardado);
  });
  poner((antes) => [{ id: ID }, ...antes, { id: 'p_2' }]);
  expect(guardado).toEqual([real, { id: 'p_2' }]);
  poner([{ id: ID }, real]);
  expect(guardado).toEqual([real]);
  // `toBe` asks for the same array, not an equal one: with nothing to remove, no copy is made.
  expect(quitarEjemplosDeLista(guardado)).toBe(guardado);
});

it('inventa una semana de ventas que cuadran, la misma cada vez', () => {
  // Months count from 0, so 2 is March, as in the key below.
  const ahora = new Date(2026, 2, 10, 17, 30);
  const ventas = ventasDeEjemplo(ahora);
  expect(ventasDeEjemplo(ahora)).toEqual(ventas);
  const porDia = new Map<string, number>();
  for (const v of ventas) porDia.set(claveDia(v.hora), (porDia.get(claveDia(v.hora)) ?? 0) + 1);
  expect([...porDia.keys()]).toHaveLength(7);
  expect(porDia.get('2026-03-10')).toBe(9);
  expect(ventas.map((v) => v.hora)).toEqual(ventas.map((v) => v.hora).sort((a, b) => +b - +a));
  for (const v of ventas) {
    expect(v.lineas.reduce((suma, l) => suma + l.total, 0)).toBe(v.total);
    expect([v.ganancia, v.pagos[0]?.monto]).toEqual([v.total - v.costo, v.total]);
    expect(v.hora.getHours()).toBeGreaterThanOrEqual(8);
  }
});

it('de madrugada las ventas de hoy caben desde la medianoche', () => {
  const ahora = new Date(2026, 2, 10, 3);
  // The newest come first, so these nine are today's. From midnight to 3:00 they fall every 20
  // minutes, from 0:10 to 2:50.
  const horas = ventasDeEjemplo(ahora).slice(0, 9);
  expect(horas.every((v) => claveDia(v.hora) === '2026-03-10' && v.hora < ahora)).toBe(true);
});

/*
 * Pins down which calendar days a requested period covers, how many they are and what label they
 * get. A helper resolves the request against a given moment and flattens the result into day keys,
 * so two tables can compare named periods and written ranges by plain equality. The last test
 * walks a whole March day by day.
 */
import { expect, it } from 'vitest';
import { claveDia } from '../../base/fechas.ts';
import { diasDeRango, resolverPeriodo } from './periodos.ts';
import type { PeriodoDePieza } from './tipos.ts';

/**
 * A null passes through untouched, so rejected requests fit in the same table as resolved ones.
 */
const leer = (pedido: PeriodoDePieza, ahora: Date) => {
  const periodo = resolverPeriodo(pedido, ahora);
  return periodo && [claveDia(periodo.desde), claveDia(periodo.hasta), periodo.dias, periodo.nombre];
};

it.each<[PeriodoDePieza['periodo'], Date, [string, string, number, string]]>([
  ['hoy', new Date(2026, 2, 31, 10), ['2026-03-31', '2026-03-31', 1, 'Hoy']],
  ['ayer', new Date(2026, 2, 1, 10), ['2026-02-28', '2026-02-28', 1, 'Ayer']],
  ['ultimos_7', new Date(2026, 2, 31, 10), ['2026-03-25', '2026-03-31', 7, 'Últimos 7 días']],
  ['7_anteriores', new Date(2026, 2, 31, 10), ['2026-03-18', '2026-03-24', 7, 'Los 7 días anteriores']],
  // En medio cae el cambio de horario de la frontera.
  ['ultimos_30', new Date(2026, 2, 20, 10), ['2026-02-19', '2026-03-20', 30, 'Últimos 30 días']],
  ['30_anteriores', new Date(2026, 3, 10, 10), ['2026-02-10', '2026-03-11', 30, 'Los 30 días anteriores']],
  ['este_mes', new Date(2026, 0, 1, 10), ['2026-01-01', '2026-01-01', 1, 'Este mes (enero)']],
  ['mes_pasado', new Date(2026, 0, 1, 10), ['2025-12-01', '2025-12-31', 31, 'Mes pasado (diciembre)']],
  ['mes_pasado', new Date(2028, 2, 31, 10), ['2028-02-01', '2028-02-29', 29, 'Mes pasado (febrero)']],
])('%s, el %s', (periodo, ahora, esperado) => {
  expect(leer({ periodo }, ahora)).toEqual(esperado);
});

// Both ends count: March 1 to April 2 is 31 + 2 = 33 days, and equal ends make one day. Reversed
// ends, a missing end or text that is no date give null.
it.each<[string | undefined, string | undefined, [string, string, number, string] | null]>([
  ['2026-03-05', '2026-03-05', ['2026-03-05', '2026-03-05', 1, '05/03 – 05/03']],
  ['2026-03-01', '2026-04-02', ['2026-03-01', '2026-04-02', 33, '01/03 – 02/04']],
  ['2026-03-06', '2026-03-05', null],
  ['2026-03-06', undefined, null],
  ['marzo', '2026-03-05', null],
])('el rango del %s al %s', (desde, hasta, esperado) => {
  expect(leer({ periodo: 'rango', desde, hasta }, new Date())).toEqual(esperado);
});

it('un cambio de horario no repite ni salta un día', () => {
  const mes = resolverPeriodo({ periodo: 'rango', desde: '2026-03-01', hasta: '2026-03-31' }, new Date())!;
  const dias = diasDeRango(mes);
  // Comparing with 1 to 31 in order exposes a repeated or skipped date that a count alone could
  // hide.
  expect(dias.map(({ desde }) => desde.getDate())).toEqual(Array.from({ length: 31 }, (_, i) => i + 1));
  expect(dias.every(({ desde, hasta }) => claveDia(desde) === claveDia(hasta))).toBe(true);
});

/*
 * Checks how a requested period becomes first and last days, how that range is cut into labeled
 * spans, and how the oldest start is found across a tree. The current date is passed in, so
 * results do not depend on the day the tests run.
 */
import { expect, it } from 'vitest';
import { claveDia, deClaveDia } from '../../base/fechas.ts';
import { fechas, periodo } from './ejemplos.prueba.ts';
import { cortesDelPeriodo, fechaMasAntiguaTaller, resolverPeriodoTaller } from './periodos.ts';
import type { NodoTaller, PeriodoTaller } from './tipos.ts';

/**
 * Months count from 0, so this is 12 March; the evening hour must not shift any of the days.
 */
const HOY = new Date(2026, 2, 12, 18, 30);
const resolver = (uno: PeriodoTaller, hoy = HOY) => {
  const rango = resolverPeriodoTaller(uno, hoy);
  return rango && [claveDia(rango.desde), claveDia(rango.hasta), rango.nombre];
};

// Both ends count: seven days back from the 12th start on the 6th, 12 - 6. The three-year request
// keeps 731 days ending on its last date, which is 2024 (366) plus 2025 (365).
it.each([
  [periodo('hoy'), '2026-03-12', '2026-03-12', 'Hoy'],
  [periodo('ayer'), '2026-03-11', '2026-03-11', 'Ayer'],
  // En la frontera, el 8 de marzo tuvo 23 horas.
  [periodo('semana'), '2026-03-06', '2026-03-12', 'Últimos 7 días'],
  [periodo('mes'), '2026-02-11', '2026-03-12', 'Últimos 30 días'],
  [periodo('este_mes'), '2026-03-01', '2026-03-12', 'Marzo 2026'],
  [periodo('mes_pasado'), '2026-02-01', '2026-02-28', 'Febrero 2026'],
  [periodo('anio'), '2026-01-01', '2026-03-12', 'Año 2026'],
  [periodo('semana', { nombre: ' la buena ' }), '2026-03-06', '2026-03-12', 'La buena'],
  [fechas('2026-02-03', '2026-02-03'), '2026-02-03', '2026-02-03', '3 feb – 3 feb'],
  // Dos años a lo más: se quedan los últimos.
  [fechas('2023-01-01', '2025-12-31'), '2024-01-01', '2025-12-31', '1 ene 2024 – 31 dic 2025'],
])('%j', (uno, desde, hasta, nombre) => {
  expect(resolver(uno)).toEqual([desde, hasta, nombre]);
});

// Reversed dates, a day missing from the calendar, an incomplete pair and an unknown type all give
// null instead of a corrected range.
it.each([
  fechas('2026-02-10', '2026-02-03'),
  fechas('2026-02-10', '2026-02-30'),
  fechas('', '2026-02-03'),
  { ...periodo('mes'), tipo: 'siglo' as never },
])('%j no es un periodo', (uno) => expect(resolver(uno)).toBeNull());

// Month -1 rolls back to December, and day 0 of January is 31 December.
it('en enero, el mes pasado es diciembre del otro año', () => {
  expect(resolver(periodo('mes_pasado'), new Date(2026, 0, 5))).toEqual([
    '2025-12-01',
    '2025-12-31',
    'Diciembre 2025',
  ]);
});

const lapsos = (desde: string, hasta: string, agrupar: Parameters<typeof cortesDelPeriodo>[1]) =>
  cortesDelPeriodo(resolverPeriodoTaller(fechas(desde, hasta), HOY)!, agrupar).map((lapso) =>
    [claveDia(lapso.desde), claveDia(lapso.hasta), lapso.etiqueta].join(' '),
  );

it('una semana termina en domingo, un mes en su último día, y las orillas se quedan en el periodo', () => {
  // The 4th is a Wednesday, so its week closes four days later, on Sunday the 8th; the last one is
  // cut at the 17th.
  expect(lapsos('2026-03-04', '2026-03-17', 'semana')).toEqual([
    '2026-03-04 2026-03-08 Sem. 4 mar',
    '2026-03-09 2026-03-15 Sem. 9 mar',
    '2026-03-16 2026-03-17 Sem. 16 mar',
  ]);
  expect(lapsos('2026-01-20', '2026-02-10', 'mes')).toEqual([
    '2026-01-20 2026-01-31 ene 26',
    '2026-02-01 2026-02-10 feb 26',
  ]);
  // Up to 31 days the label carries the weekday; longer ranges, like the 731 days below, use day
  // and month.
  expect(lapsos('2026-03-07', '2026-03-09', 'dia')).toEqual([
    '2026-03-07 2026-03-07 sáb 7',
    '2026-03-08 2026-03-08 dom 8',
    '2026-03-09 2026-03-09 lun 9',
  ]);
  const dias = lapsos('2024-01-01', '2025-12-31', 'dia');
  expect([dias.length, dias[0]]).toEqual([731, '2024-01-01 2024-01-01 1 ene']);
});

it('la fecha más antigua se busca en todo el árbol', () => {
  const hoja = (...periodos: PeriodoTaller[]) =>
    ({ tipo: 'pieza', lienzo: { elementos: [{ periodos }] } }) as NodoTaller;
  const comun = { tipo: 'comun', periodo: periodo('mes_pasado') } as NodoTaller;
  const carpeta = { tipo: 'carpeta', hijos: [hoja(periodo('hoy'), fechas('2025-05-05', '2025-06-01'))] };
  // The 2020 start does not count because its end is not a date, so the oldest valid one is inside
  // the folder.
  const arbol = [comun, hoja(fechas('2020-01-01', 'ayer')), carpeta as NodoTaller];
  expect(fechaMasAntiguaTaller(arbol, HOY)).toEqual(deClaveDia('2025-05-05'));
  expect(fechaMasAntiguaTaller([hoja()], HOY)).toBeNull();
});

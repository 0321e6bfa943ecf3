/*
 * Checks that each promotion period ends on the last millisecond of its day, starting from a
 * Monday and a Sunday.
 */
import { expect, it } from 'vitest';
import { finDePeriodoPromo } from './periodoPromo.ts';

const fin = (mes: number, dia: number) => new Date(2026, mes, dia, 23, 59, 59, 999).getTime();
const domingo = new Date(2026, 10, 1, 8);
const lunes = new Date(2026, 9, 26, 8);

// Today counts as the first day: '3' from 1 November ends on the 3rd.
it.each([
  ['hoy', undefined, lunes, fin(9, 26)],
  ['finde', undefined, lunes, fin(10, 1)],
  ['semana', undefined, domingo, fin(10, 1)],
  ['dias', '3', domingo, fin(10, 3)],
  ['dias', 0, domingo, fin(10, 1)],
  ['dias', '', domingo, fin(10, 1)],
  ['siempre', undefined, lunes, null],
])('una promoción "%s" (%s) acaba con el día', (vigencia, dias, ahora, termina) => {
  expect(finDePeriodoPromo(vigencia, dias, ahora)).toBe(termina);
});

/*
 * Checks how visit days are cleaned, read from free text, written out and turned into the next
 * visit, with days numbered from 0 for Sunday.
 */
import { expect, it } from 'vitest';
import { diasDeSemanaValidos, leerDiasDeVisita, textoDiasDeVisita, textoProximaVisita } from './visitas.ts';

it('los días se guardan una vez y de lunes a domingo', () => {
  // 7, 2.5 and the text '3' match no day number, the repeated 6 counts once, and Sunday goes last.
  expect(diasDeSemanaValidos([0, 6, 6, 7, 2.5, '3'])).toEqual([6, 0]);
  expect(diasDeSemanaValidos('lunes')).toEqual([]);
});

it('entiende los días como se dicen', () => {
  expect(['martes y viernes', 'los MIÉRCOLES', 'Sábados', 'cuando puede'].map(leerDiasDeVisita)).toEqual([
    [2, 5],
    [3],
    [6],
    [],
  ]);
  expect(leerDiasDeVisita('pasa diario')).toHaveLength(7);
});

it('escribe los días', () => {
  expect([[2], [6, 3, 1], [0, 6], [6, 5, 4, 3, 2, 1, 0], []].map(textoDiasDeVisita)).toEqual([
    'los martes',
    'los lunes, miércoles y sábados',
    'los sábados y domingos',
    'todos los días',
    null,
  ]);
});

it('dice cuándo pasa', () => {
  // Months count from 0, so this is 10 April 2026, a Friday (5). Monday is then (1 - 5 + 7) % 7 =
  // 3 days away and Thursday 6, so Monday wins.
  const viernes = new Date(2026, 3, 10);
  const pasa = (diasVisita: number[]) => textoProximaVisita({ diasVisita }, viernes);
  expect([pasa([1, 4]), pasa([5, 6]), pasa([6]), pasa([])]).toEqual([
    'Pasa el lunes',
    'Pasa hoy',
    'Pasa mañana',
    null,
  ]);
});

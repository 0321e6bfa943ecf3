/*
 * Checks that requests are counted only inside the given range, ranked by count and flagged once
 * they reach three.
 */
import { expect, it } from 'vitest';
import type { Solicitud } from '../../base/tipos/catalogo.ts';
import { rangoDeDias, rangoDeHoy } from '../periodo/periodo.ts';
import { solicitudesDelPeriodo } from './solicitudes.ts';

const dia = (d: number) => new Date(2026, 11, d, 11);
const pedida = (clave: string, dias: number[], descartado = false) =>
  ({ clave, menciones: dias.map(dia), descartado }) as Solicitud;

it('cuenta lo que se pidió en el periodo, no desde siempre', () => {
  // Dates go newest first, because the first one inside the range is taken as the latest. dulce is
  // discarded, so it appears in neither range.
  const solicitudes = [
    pedida('pilas', [24, 16, 15, 14]),
    pedida('velas', [10]),
    pedida('pan', [24, 24]),
    pedida('dulce', [24], true),
  ];
  const contar = (rango: Parameters<typeof solicitudesDelPeriodo>[1]) =>
    solicitudesDelPeriodo(solicitudes, rango).map((s) => [s.solicitud.clave, s.veces, s.alcanza]);
  expect(contar(rangoDeHoy(dia(24)))).toEqual([
    ['pan', 2, false],
    ['pilas', 1, false],
  ]);
  expect(contar(rangoDeDias(dia(14), dia(24)))).toEqual([
    ['pilas', 4, true],
    ['pan', 2, false],
  ]);
});

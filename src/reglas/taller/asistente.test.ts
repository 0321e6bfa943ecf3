/*
 * Checks that seriesDe hands a metric just the filter its catalogue entry names, even when several
 * were chosen together.
 */
import { expect, it } from 'vitest';
import { type DatosElegidos, seriesDe } from './asistente.ts';

const elegidos = (datos: Partial<DatosElegidos>): DatosElegidos => ({
  fuente: 'tienda',
  metricas: ['gastos'],
  ids: [],
  sumados: false,
  filtros: {},
  ...datos,
});

it('cada dato lleva solo el filtro que le sirve', () => {
  const series = seriesDe(
    elegidos({
      metricas: ['gastos', 'neta'],
      filtros: { categorias_gasto: ['Renta'], motivos: ['Caducó'] },
    }),
  );
  // Gastos accepts categorias_gasto; neta declares no filter, so it gets an empty object.
  expect(series.map(({ metrica, filtros }) => [metrica, filtros])).toEqual([
    ['gastos', { categorias_gasto: ['Renta'] }],
    ['neta', {}],
  ]);
});

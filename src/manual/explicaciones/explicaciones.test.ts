import { describe, expect, it } from 'vitest';
import { fallasDeGuion } from '../../tutoriales/pasos/guion.prueba.ts';
import { MANUAL_COMPLETO } from './manualCompleto.ts';

const TODAS = MANUAL_COMPLETO.flatMap(({ tutoriales }) => tutoriales);

describe.each(MANUAL_COMPLETO.filter(({ tutoriales }) => tutoriales.length > 0))('$titulo', (tema) => {
  it.each(tema.tutoriales)('«$titulo» dice lo que hace', ({ pasos }) => {
    expect(fallasDeGuion(pasos)).toEqual([]);
  });
});

it('ninguna explicación se llama como otra', () => {
  for (const nombres of [TODAS.map(({ id }) => id), TODAS.map(({ titulo }) => titulo)])
    expect(nombres.filter((nombre, i) => nombres.indexOf(nombre) !== i)).toEqual([]);
});

/** Los temas a los que ya no les falta ninguna. */
const COMPLETOS: Record<string, number> = {
  ventas: 31,
  fiado: 16,
};

it.each(Object.entries(COMPLETOS))('el tema "%s" tiene sus %i explicaciones', (id, cuantas) => {
  expect(MANUAL_COMPLETO.find((tema) => tema.id === id)?.tutoriales).toHaveLength(cuantas);
});

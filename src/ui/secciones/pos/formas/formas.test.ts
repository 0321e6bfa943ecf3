/*
 * Checks that amounts under one unit read in grams or millilitres and larger ones don't.
 */
import { expect, it } from 'vitest';
import { cantidadBreve } from './formas.datos.ts';

it('lo que no llega a la unidad se lee en la medida chica', () => {
  expect([cantidadBreve(0.25, 'kilo'), cantidadBreve(0.5, 'litro'), cantidadBreve(1.5, 'kilo')]).toEqual([
    '250 g',
    '500 ml',
    '1.5 kg',
  ]);
});

/*
 * Checks the texts around a computer's key: the masked key, the name for the next computer and the
 * ordinals.
 */
import { expect, it } from 'vitest';
import { nombreParaOtra, ocultarLlave, ordinal } from './llave.ts';

it('de la llave tapada solo se lee el final', () => {
  expect(ocultarLlave('AB12-CD34-7KQ2')).toBe('••••-••••-7KQ2');
});

// Two names start the search at 3; that one is taken, ignoring capitals, so it moves to 4.
it.each([
  [['Computadora 1'], 'Computadora 2'],
  [['Caja', 'COMPUTADORA 3'], 'Computadora 4'],
])('con %j la nueva se llama %s', (nombres, esperado) => {
  expect(nombreParaOtra(nombres.map((nombre) => ({ nombre })))).toBe(esperado);
});

it('pasado el décimo ya no se cuentan', () => {
  expect([ordinal(2), ordinal(10), ordinal(11)]).toEqual(['segundo', 'décimo', 'otro']);
});

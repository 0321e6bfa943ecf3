/*
 * Checks the path of a shortcut from the pressed key to its action: reading the combination,
 * showing it, deciding whether it may be used, and completing a saved map so each key belongs to
 * one action.
 */
import { expect, it } from 'vitest';
import { ATAJOS_DE_FABRICA } from './atajos.datos.ts';
import {
  accionDeTecla,
  comboDeTecla,
  esTeclaSola,
  mostrarCombo,
  normalizarAtajos,
  validarAtajo,
} from './atajos.ts';

it('lee la combinación que se pulsó', () => {
  // The second case sets Meta without Ctrl and still reads as Ctrl; the modifiers come out as
  // Ctrl, Alt, Shift.
  const combos = [
    { key: 'k', ctrlKey: true },
    { key: 'r', metaKey: true, shiftKey: true, altKey: true },
    { key: ' ' },
    { key: 'ArrowUp' },
    { key: 'F2' },
    { key: 'Shift', shiftKey: true },
    // El acento de "á" espera a su letra: con él no se puede abrir nada.
    { key: 'Dead' },
    { key: 'CapsLock' },
  ].map(comboDeTecla);
  expect(combos).toEqual(['Ctrl+K', 'Ctrl+Alt+Shift+R', 'Espacio', 'Arriba', 'F2', null, null, null]);
  // In 'Alt++' only the first plus has something after it, so it alone gets spaces and the last
  // one stays as the key.
  expect(['Ctrl+K', 'Alt++', ''].map(mostrarCombo)).toEqual(['Ctrl + K', 'Alt + +', '']);
  expect(['1', 'Espacio', 'F2', 'Ctrl+1', null].map(esTeclaSola)).toEqual([true, true, false, false, false]);
});

// A digit alone is accepted and a letter alone is not. Arriba is refused only by itself: with Ctrl
// it is another combination.
it.each([
  ['1', null],
  ['F2', null],
  ['Ctrl+A', null],
  ['Ctrl+Arriba', null],
  ['', 'No se leyó ninguna tecla.'],
  ['A', 'Una letra sola se confundiría con lo que escribes. Combínala con Ctrl.'],
  ['Arriba', 'Arriba sola mueve la pantalla y el cursor dentro de los campos. Combínala con Ctrl.'],
  ['Ctrl+-', 'Ctrl+0, Ctrl+= y Ctrl+− son el zoom de la ventana.'],
])('%j como atajo: %j', (combo, problema) => {
  expect(validarAtajo(combo)).toBe(problema);
});

it('de fábrica ninguna tecla choca ni está reservada', () => {
  expect(normalizarAtajos(undefined)).toEqual(ATAJOS_DE_FABRICA);
});

it('un choque lo gana la acción que va antes; una reservada se queda sin tecla', () => {
  // 'merma' is saved as "", which counts as a choice and does not bring back F4; 'gasto' is absent
  // and keeps F9.
  const mapa = normalizarAtajos({ buscar: 'Ctrl+R', 'producto-nuevo': 'F2', reabastecer: ' F2 ', merma: '' });
  expect(mapa).toMatchObject({ buscar: '', 'producto-nuevo': 'F2', reabastecer: '', merma: '', gasto: 'F9' });
  expect(accionDeTecla(mapa, 'F2')?.id).toBe('producto-nuevo');
  expect(accionDeTecla(mapa, 'F4')).toBeNull();
  // Without the check for an empty combination, "" would match the first action that has no key.
  expect(accionDeTecla(mapa, '')).toBeNull();
});

/*
 * Checks that pixel measures in spacing properties become scale names, using a two-step sample
 * scale.
 */
import { expect, it } from 'vitest';
import { conEscala, escalaDe } from './revisar-medidas.mjs';

const escala = escalaDe(':root { --e-2: 8px; --e-4: 16px; --alto-barra: 46px; }');

it.each([
  ['.a { padding: 8px 9px 16px; }', '.a { padding: var(--e-2) 9px var(--e-4); }'],
  [
    '.a { margin-top: calc(16px - 1px); gap: 8px }',
    '.a { margin-top: calc(var(--e-4) - 1px); gap: var(--e-2) }',
  ],
  ['.a { margin: -8px 0 18px 1.8px; width: 8px; height: 46px; }', null],
])('%s', (hoja, debida) => {
  // A null expectation means the sheet must come back untouched, as with -8px, 1.8px or a width.
  expect(conEscala(hoja, escala)).toBe(debida ?? hoja);
});

/*
 * Checks that a withdrawal can't exceed the drawer by even one centavo, may empty it exactly, and
 * carries a trimmed note in its reason when there is one.
 */
import { expect, it } from 'vitest';
import { datosDelRetiro, leerRetiro } from './borradorDeRetiro.ts';

it.each([
  ['', 'Escribe cuánto', 300],
  ['300.01', 'En el cajón no hay tanto', -0.01],
  ['300', '', 0],
])('retirar «%s» de $300: falta «%s»', (monto, falta, queda) => {
  expect(leerRetiro({ monto, nota: '' }, 300)).toMatchObject({ falta, queda });
});

it('la nota acompaña al motivo', () => {
  expect(datosDelRetiro({ monto: '50', nota: ' Colegiatura ' }).motivo).toBe(
    'Retiro del dueño · Colegiatura',
  );
  expect(datosDelRetiro({ monto: '50', nota: ' ' }).motivo).toBe('Retiro del dueño');
});

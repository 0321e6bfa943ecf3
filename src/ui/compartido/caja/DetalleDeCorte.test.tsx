/*
 * Checks which name the detail window puts beside each count and in what order the counts are
 * listed. Both tests go through one helper that draws a corte and returns the closing text of each
 * list item.
 */
import { expect, test } from 'vitest';
import type { Corte } from '../../../base/tipos/caja.ts';
import { dibujar, textos } from '../../componentes/pruebas/dibujar.tsx';
import { abrirTienda } from '../pruebas/tiendaDePrueba.tsx';
import { DetalleDeCorte } from './DetalleDeCorte.tsx';

const hasta = new Date(2026, 5, 10, 20);
/**
 * The selector takes only a small directly under the li, so the motivo, nested in a div, is left
 * out.
 */
const deQuien = (conteos: object[], cerroNombre?: string) => {
  const cifras = { esperado: 500, contado: 500, diferencia: 0 };
  const corte = { id: 'k', desde: null, hasta, empleado: 'Beto', cerroNombre, ...cifras, conteos };
  dibujar(abrirTienda().con(<DetalleDeCorte corte={corte as unknown as Corte} onClose={() => {}} />));
  return textos('.lista-corta li > small');
};

test.each([
  ['Luz', / · Luz$/],
  [undefined, /m\.$/],
])(
  'de un corte que guardó el conteo a nombre de quien abrió se dice quién cerró, si se sabe: %s',
  (cerroNombre, dice) => {
    // With no empleadoId the component turns to cerroNombre; when that is undefined too, the text
    // ends at the hour.
    const conteos = [{ monto: 500, hora: hasta, empleado: 'Beto', motivo: 'Conteo al cerrar' }];
    expect(deQuien(conteos, cerroNombre)).toEqual([expect.stringMatching(dice)]);
  },
);

test('el primer conteo es el que se hizo primero, aunque llegara después', () => {
  const conteo = (empleado: string, minuto: number) => ({
    ...{ monto: 500, hora: new Date(2026, 5, 10, 20, minuto), motivo: 'Conteo al cerrar' },
    ...{ empleado, empleadoId: empleado },
  });
  // Beto's 20:09 count is passed before Luz's 20:05 one, yet Luz must come first.
  expect(deQuien([conteo('Beto', 9), conteo('Luz', 5)], 'Beto')).toEqual([
    expect.stringMatching(/ · Luz$/),
    expect.stringMatching(/ · Beto$/),
  ]);
});

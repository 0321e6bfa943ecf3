/*
 * Checks how conAltoParaSusRenglones picks a table's height, in grid squares, from the rows it
 * will hold, what lies beneath it and where its page ends. The first set of cases fixes exact
 * heights; the second passes the resized table through tablaDeSeries and renglonesQueCaben to
 * confirm that its rows fit on paper. AHORA keeps the periods, and so the row counts, the same on
 * every run.
 */
import { expect, it } from 'vitest';
import { AHORA } from '../piezas/ejemplos.prueba.ts';
import { conAltoParaSusRenglones } from './altoDeTabla.ts';
import { cuentas, elemento, fechas, periodo } from './ejemplos.prueba.ts';
import { recuadroEnPapel } from './papel/geometria.ts';
import { renglonesQueCaben, tablaDeSeries } from './papel/tablas.ts';
import { datosDeElemento } from './series.ts';
import type { ElementoLienzo } from './tipos.ts';

const VENTAS = ['tienda ventas'];
const tabla = (mas: Partial<ElementoLienzo> = {}, series = VENTAS) =>
  elemento('tabla', series, { agrupar: 'dia', periodos: [periodo('mes')], ...mas });
/**
 * Half the 72 columns wide: at x 0 it sits under the table's left half, and at x 36 it clears a
 * table 36 wide, because edges that merely touch don't overlap.
 */
const grafica = (y: number, x = 0) => elemento('grafica', VENTAS, { x, y, w: 36 });

// The last number is the expected h, starting from the default 26. With a chart at y 50, 50 - 2 of
// air leaves 48. From y 40 the page ends at 96, leaving 56. From y 80 only 16 would remain, less
// than the current 26, so 26 stays. A height of 12 is neither the default nor altoDado, so it
// counts as stretched by hand.
it.each<[string, ElementoLienzo, ElementoLienzo[], number]>([
  ['crece a sus treinta días', tabla(), [], 66],
  ['hasta lo que tiene debajo', tabla(), [grafica(50)], 48],
  ['sin contar lo que está a un lado', tabla({ w: 36 }), [grafica(30, 36)], 66],
  ['hasta donde termina la hoja', tabla({ y: 40 }), [], 56],
  ['donde no hay lugar se queda como estaba', tabla({ y: 80 }), [grafica(107)], 26],
  [
    'con menos días vuelve a su tamaño',
    tabla({ h: 66, altoDado: 66, periodos: [periodo('semana')] }),
    [],
    26,
  ],
  ['la que se estiró no cambia', tabla({ h: 12, altoDado: 66 }), [], 12],
])('%s', (_, el, otros, alto) => {
  expect(conAltoParaSusRenglones(el, [el, ...otros], AHORA).h).toBe(alto);
});

it.each<[string, Partial<ElementoLienzo>, string[]?]>([
  ['día por día', {}],
  ['dos periodos encimados', { periodos: [periodo('mes'), fechas('2026-03-01', '2026-03-12')] }],
  ['cuarenta productos en un total', { agrupar: 'total' }, Array(40).fill('producto vendido coca')],
  [
    'varios periodos, cada uno en su renglón',
    { agrupar: 'total', periodos: [periodo('mes'), periodo('hoy')] },
  ],
])('en su nuevo alto se ven todos: %s', (_, mas, series) => {
  // No neighbours are passed, so the end of the page is the remaining limit on growth.
  const el = conAltoParaSusRenglones(tabla(mas, series), [], AHORA);
  const entera = tablaDeSeries(datosDeElemento(cuentas(), el));
  expect(renglonesQueCaben(entera, recuadroEnPapel(el).h - 20).nota).toBe('');
});

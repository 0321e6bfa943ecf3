/*
 * Checks that when a 720 px table is shared out among columns with long headings, each amount
 * still fits in its column at the letter size returned, and that the letter shrinks only when the
 * minimum widths exceed the table.
 */
import { expect, it } from 'vitest';
import { acomodarTabla } from './acomodo.ts';

const LARGO = 'Detergente líquido para ropa de color con suavizante aroma brisa 5.2 L';
const tabla = (productos: number, importe: string) => ({
  columnas: ['', ...Array(productos).fill(LARGO)],
  filas: [['dom 29', ...Array(productos).fill('$90.00')]],
  total: ['Total', ...Array(productos).fill(importe)],
});

// With 3 products the minimums add up to 49.6 + 3 × 69.4 = 257.8, so the letter stays at 1. With
// 12 they reach 882.4, and 720 / 882.4 gives 0.81. With 18 shorter amounts they reach 1104.4, and
// the 0.65 that would need is held at the floor of 0.68.
it.each([
  [3, '$374,618.34'],
  [12, '$374,618.34'],
  [18, '$1,234.50'],
])('con %i productos de nombre largo, ningún importe se corta', (productos, importe) => {
  const { anchos, letra } = acomodarTabla(tabla(productos, importe), 720);
  const deUnaLetra = 5.4 * letra;
  // The first column holds the row labels, not amounts, so it is left out. Each percentage is
  // turned back into pixels of the 720.
  for (const ancho of anchos.slice(1))
    expect((Number.parseFloat(ancho) / 100) * 720).toBeGreaterThan(importe.length * deUnaLetra);
  expect(letra < 1).toBe(productos > 3);
});

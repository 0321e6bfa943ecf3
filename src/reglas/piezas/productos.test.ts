/*
 * Checks the two calculations that look at products one by one: whether a deal beats the usual
 * price, and where each product falls on a scatter plot. The first runs on a small catalogue made
 * here, the second on the shared sample shop and on one without products.
 */
import { expect, it } from 'vitest';
import { producto } from '../clientes/ejemplos.prueba.ts';
import { calcularPieza } from './calcularPieza.ts';
import { AHORA, calcular, tienda } from './ejemplos.prueba.ts';

const datos = tienda({
  productos: [producto({ nombre: 'Jugo', costo: 10, precio: 14 }), producto({ nombre: 'Té', costo: 0 })],
});

it('un trato se compara con venderlo al precio de siempre', () => {
  const trato = { tipo: 'escenario', nombre: 'jugo', cantidad: 12 } as const;
  // Twelve pieces cost 120. The deal leaves 150 − 120 = 30, which is 20% of 150; the usual price
  // leaves 168 − 120 = 48, or 28.6%. The difference is 30 − 48 = -18.
  expect(calcular({ ...trato, precio_total: 150 }, datos)).toMatchObject({
    costoTotal: 120,
    escenarios: [
      { nombre: 'Con el trato', cobras: 150, ganas: 30, porPieza: 12.5, margen: 20 },
      { nombre: 'A tu precio', cobras: 168, ganas: 48, porPieza: 14, margen: 28.6 },
    ],
    diferencia: -18,
    bajoCosto: false,
  });
  // At 9 each the charge is 108, a loss of 12, so the difference is -12 − 48 = -60.
  expect(calcular({ ...trato, precio_unitario: 9 }, datos)).toMatchObject({
    bajoCosto: true,
    diferencia: -60,
  });
  // Regalarlo también es un precio.
  expect(calcular({ ...trato, precio_total: 0, precio_unitario: 9 }, datos).escenarios[0].cobras).toBe(0);
  expect(calcularPieza({ ...trato, nombre: 'té' }, datos, AHORA).error).toBe(
    'Té no tiene costo registrado: sin él no se sabe cuánto deja.',
  );
});

it('cada producto con precio tiene su punto, también el que no se vendió', () => {
  const nube = calcular({ tipo: 'dispersion', x: 'unidades', y: 'costo', periodo: 'este_mes' });
  expect(nube.puntos.map(({ nombre, x, y, tam }) => [nombre, x, y, tam])).toEqual([
    ['Coca 600', 5, 6, 50],
    ['Arroz', 2.5, 20, 75],
    ['Jabón', 0, 8, 0],
    ['Aceite', 0, 0, 0],
  ]);
  // Unsold products weigh in the averages too: (5 + 2.5 + 0 + 0) / 4 = 1.875.
  expect(nube).toMatchObject({ mediaX: 1.875, mediaY: 8.5, sensible: true });
  const vacia = calcular(
    { tipo: 'dispersion', x: 'precio', y: 'ventas', periodo: 'hoy' },
    tienda({ productos: [] }),
  );
  expect(vacia).toMatchObject({ mediaX: 0, mediaY: 0, puntos: [], sensible: false });
});

/*
 * Checks how money or typed text becomes a quantity, and which named portions a product offers at
 * what price.
 */
import { expect, it } from 'vitest';
import type { Producto } from '../../base/tipos/catalogo.ts';
import { cantidadPedida, cantidadPorDinero, formasOfrecidas } from './formasDeVenta.ts';

/**
 * A loose product sold by the kilo unless the case says otherwise.
 */
const producto = (datos: Partial<Producto>) =>
  ({ precio: 40, unidad: 'kg', granel: true, ...datos }) as Producto;
const pieza = (precio: number) => producto({ unidad: 'pieza', granel: false, precio });

// By the kilo, 20 / 22 is rounded to thousandths, 0.909. Pieces round down: 20 / 3 buys 6, and 2
// does not reach one.
it.each([
  ['veinte pesos de algo de $22 el kilo', producto({ precio: 22 }), 20, 0.909],
  ['veinte pesos de piezas de $3', pieza(3), 20, 6],
  ['noventa centavos justos de piezas de $0.30', pieza(0.3), 0.9, 3],
  ['dos pesos no compran una pieza de $3', pieza(3), 2, 0],
  ['sin precio el dinero no dice cuánto', producto({ precio: 0 }), 20, 0],
])('%s', (_, suyo, monto, cantidad) => expect(cantidadPorDinero(suyo, monto)).toBe(cantidad));

// "05" and "050" look like a decimal missing its point, so they give 0 rather than 5 or 50; "0.05"
// has its point and passes.
it.each([
  ['0.5', 0.5],
  ['.5', 0.5],
  ['0.05', 0.05],
  ['10', 10],
  ['0', 0],
  ['05', 0],
  ['050', 0],
])('quien escribe "%s" pide %d', (escrita, pide) => expect(cantidadPedida(escrita)).toBe(pide));

it('el medio y el cuarto sin precio propio cuestan su parte; una forma incompleta no se ofrece', () => {
  const formas = [
    { id: 'a', nombre: 'Media tapa', cantidadBase: 1.5, precio: 55 },
    { id: 'b', nombre: 'Sin precio', cantidadBase: 1, precio: 0 },
  ];
  const venta = { unidadBase: 'kilo', modos: ['fraccion_rapida'], opciones: [], formas } as Producto['venta'];
  // The half has its own price, 13. The quarter has none, so it costs 2550 / 4 = 637.5 centavos,
  // rounded to 6.38.
  const ofrecidas = formasOfrecidas(producto({ precio: 25.5, precioMedio: 13, venta }));
  expect(ofrecidas.map((f) => [f.nombre, f.precio])).toEqual([
    ['Medio kilo', 13],
    ['Cuarto de kilo', 6.38],
    ['Media tapa', 55],
  ]);
});

import { expect, it, vi } from 'vitest';
import { conjuntoAlDia, sumasAlDia } from './alDia.ts';

interface Cosa {
  id: string;
  precio: number;
}
const caro = ({ precio }: Cosa) => precio > 10;
const A = { id: 'a', precio: 5 };
const B = { id: 'b', precio: 20 };
const C = { id: 'c', precio: 30 };

it('las sumas solo vuelven a leer lo que cambió, y dan lo mismo que hechas de nuevo', () => {
  const cifras = vi.fn(({ precio }: Cosa) => [precio, Number(precio > 10)]);
  const sumar = sumasAlDia(cifras);
  expect(sumar([A, B, C])).toEqual([55, 2]);
  cifras.mockClear();
  expect(sumar([A, { ...B, precio: 8 }, C])).toEqual([43, 1]);
  expect(cifras).toHaveBeenCalledTimes(2);
  expect(sumar([C, A])).toEqual([35, 1]);
  expect(sumar([])).toEqual([]);
});

it('el conjunto es el mismo mientras nadie entre ni salga de él', () => {
  const caros = conjuntoAlDia(caro);
  const antes = caros([A, B, C]);
  expect([...antes]).toEqual(['b', 'c']);
  expect(caros([A, { ...B, precio: 21 }, C])).toBe(antes);
  expect([...caros([{ ...A, precio: 50 }, { ...B, precio: 1 }, C])]).toEqual(['c', 'a']);
  expect([...antes]).toEqual(['b', 'c']);
});

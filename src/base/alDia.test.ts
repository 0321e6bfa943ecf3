/*
 * Checks that the incremental sums and set match a full recount, reread only what changed and
 * survive an abandoned run. The functions under test return generators that remember the previous
 * list, so each test reuses one instance and the order of its calls matters.
 */
import { expect, it, vi } from 'vitest';
import { conjuntoAlDia, sumasAlDia } from './alDia.ts';

interface Cosa {
  id: string;
  precio: number;
}
const caro = ({ precio }: Cosa) => precio > 10;

/** Hecho de corrido, sin ceder el paso. */
const deCorrido =
  <L, R>(cuenta: (lista: L) => Generator<void, R>) =>
  (lista: L): R => {
    const trabajo = cuenta(lista);
    for (let paso = trabajo.next(); ; paso = trabajo.next()) if (paso.done) return paso.value;
  };

const A = { id: 'a', precio: 5 };
const B = { id: 'b', precio: 20 };
const C = { id: 'c', precio: 30 };

it('las sumas solo vuelven a leer lo que cambió, y dan lo mismo que hechas de nuevo', () => {
  const cifras = vi.fn(({ precio }: Cosa) => [precio, Number(precio > 10)]);
  const sumar = deCorrido(sumasAlDia(cifras));
  expect(sumar([A, B, C])).toEqual([55, 2]);
  cifras.mockClear();
  expect(sumar([A, { ...B, precio: 8 }, C])).toEqual([43, 1]);
  // Only B changed: its old figures are read to subtract them and its new ones to add them, 55 -
  // 20 + 8 = 43.
  expect(cifras).toHaveBeenCalledTimes(2);
  expect(sumar([C, A])).toEqual([35, 1]);
  expect(sumar([])).toEqual([]);
});

it('el conjunto es el mismo mientras nadie entre ni salga de él', () => {
  const caros = deCorrido(conjuntoAlDia(caro));
  const antes = caros([A, B, C]);
  expect([...antes]).toEqual(['b', 'c']);
  expect(caros([A, { ...B, precio: 21 }, C])).toBe(antes);
  // A joins after the ids already there and B leaves, hence c before a.
  expect([...caros([{ ...A, precio: 50 }, { ...B, precio: 1 }, C])]).toEqual(['c', 'a']);
  expect([...antes]).toEqual(['b', 'c']);
});

it('una cuenta que se dejó a medias no estropea la siguiente', () => {
  const muchos = Array.from({ length: 1000 }, (_, i) => ({ id: String(i), precio: 1 }));
  const sumar = sumasAlDia(({ precio }: Cosa) => [precio]);
  const caros = conjuntoAlDia(caro);
  // Stops at the first pause, after 200 of 1000 records, before the new list and totals are
  // remembered.
  sumar(muchos).next();
  caros(muchos.map((uno) => ({ ...uno, precio: 20 }))).next();
  expect(deCorrido(sumar)(muchos)).toEqual([1000]);
  expect(deCorrido(caros)(muchos).size).toBe(0);
});

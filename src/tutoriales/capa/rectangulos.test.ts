import { expect, it } from 'vitest';
import { acercar, unirRectangulos } from './rectangulos.ts';

const recuadro = (x: number, w = 10, y = 0, h = 10) => ({ x, y, w, h });

it.each([
  ['los que se tocan son uno', [recuadro(0), recuadro(10)], [recuadro(0, 20)]],
  ['los separados siguen aparte', [recuadro(0), recuadro(11)], [recuadro(0), recuadro(11)]],
  [
    'el que creció alcanza a otro de antes',
    [recuadro(30), recuadro(0, 5), recuadro(4, 30)],
    [recuadro(0, 40)],
  ],
])('%s', (_caso, sueltos, unidos) => {
  expect(unirRectangulos(sueltos)).toEqual(unidos);
});

it('el nuevo crece desde su centro, y el que sobra se encoge hasta irse', () => {
  const [nuevo] = acercar([], [recuadro(0, 100)], 75);
  expect(nuevo!.x + nuevo!.w / 2).toBeCloseTo(50);
  expect(nuevo!.w).toBeCloseTo(63.2, 1);
  let sobra = [recuadro(0, 100)];
  for (let i = 0; i < 60; i++) sobra = acercar(sobra, [], 16);
  expect(sobra).toEqual([]);
});

// @vitest-environment node
import { expect, it } from 'vitest';
import { codificar, decodificar } from './clonar.ts';

const idaYVuelta = (valor: unknown) => decodificar(codificar(valor));

it('entrega una copia con los mismos tipos', () => {
  // Where `toBase64` is missing, the 20000 bytes take three slices of 8192. `{ $: 'nada' }` has to
  // come back as an object, not as undefined.
  const valor = {
    nada: undefined,
    vacio: null,
    numeros: [1.5, Number.NaN, Number.POSITIVE_INFINITY, -0, 9007199254740993n],
    fecha: new Date(0),
    fechaRota: new Date(Number.NaN),
    mapa: new Map([['a-b', new Set([1, { $: 'nada' }])]]),
    bytes: new Uint8Array(20000).fill(200),
    enteros: new Int32Array([1, -2]),
    buffer: new Uint8Array([7]).buffer,
    texto: 'Jabón "Zote" \u2028 🧼',
  };
  expect(idaYVuelta(valor)).toStrictEqual(valor);
  expect(idaYVuelta(Buffer.from('hola'))).toStrictEqual(new Uint8Array([104, 111, 108, 97]));
  expect(idaYVuelta(new TypeError('mal'))).toMatchObject({ name: 'TypeError', message: 'mal' });
});

it('rechaza lo que Electron rechaza', () => {
  const circulo: { yo?: unknown } = {};
  circulo.yo = circulo;
  // Functions and symbols fail by their type, the promise by its class, and the circle because it
  // meets itself among its own ancestors.
  for (const valor of [() => 1, { f() {} }, Symbol('x'), Promise.resolve(), circulo]) {
    expect(() => codificar(valor)).toThrow('could not be cloned');
  }
  // Repetition is not a cycle: an object leaves the ancestor set once its branch is done.
  const repetido = { a: 1 };
  expect(idaYVuelta([repetido, repetido])).toEqual([repetido, repetido]);
});

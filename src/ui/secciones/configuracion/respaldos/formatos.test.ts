/*
 * Pins down the limits of the size and name formatters.
 */
import { expect, test } from 'vitest';
import { listaDeNombres, pesoDeCopia } from './formatos.ts';

test('el tamaño de una copia se lee en la unidad que toca', () => {
  const KIB = 1024;
  // 100 bytes round to 0 KB and are raised to 1, while exactly one MiB is not above the limit and
  // stays in KB.
  expect([100, 1.5 * KIB * KIB, KIB * KIB].map(pesoDeCopia)).toEqual(['1 KB', '1.5 MB', '1024 KB']);
});

test('las computadoras se nombran como en una frase, hasta seis', () => {
  const con = (...nombres: unknown[]) => nombres.map((nombre) => ({ nombre }));
  expect(listaDeNombres(con(undefined, ' '))).toBe('');
  expect(listaDeNombres(con('Caja 1'))).toBe('Caja 1');
  expect(listaDeNombres(con('1', '2', null, '3', '4', '5', '6', '7'))).toBe('1, 2, 3, 4, 5 y 6');
});

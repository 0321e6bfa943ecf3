/*
 * Follows one deferred field through a copy, a spread and JSON, checking that it opens on first
 * read and just once.
 */
import { expect, test, vi } from 'vitest';
import { aplazar, copiarCon } from './aplazar.ts';

test('un campo aplazado se abre una sola vez y se comporta como cualquiera', () => {
  const abrir = vi.fn(() => [1, 2]);
  const cliente = { id: 'c1' } as { id: string; movimientos: number[] };
  aplazar(cliente, { movimientos: abrir });
  const copia = copiarCon(cliente, { cuantos: () => cliente.movimientos.length });
  expect(Object.keys(copia)).toEqual(['id', 'movimientos', 'cuantos']);
  // Copying and listing the keys must not read the field.
  expect(abrir).not.toHaveBeenCalled();

  expect(copia.cuantos).toBe(2);
  expect(copia.movimientos).toBe(cliente.movimientos);
  expect({ ...cliente }).toEqual({ id: 'c1', movimientos: [1, 2] });
  expect(JSON.stringify(copia)).toBe('{"id":"c1","movimientos":[1,2],"cuantos":2}');
  expect(abrir).toHaveBeenCalledOnce();
  // Assigning replaces the accessor with a plain value on this record.
  cliente.movimientos = [];
  expect(cliente.movimientos).toEqual([]);
});

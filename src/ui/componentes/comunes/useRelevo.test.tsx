/*
 * Follows `useRelevo` batch by batch through three lists. Idle work is replaced by a stub that
 * only stores the task, so each batch enters when the test calls it and every intermediate view
 * can be read.
 */
import { act } from 'react';
import { expect, it, vi } from 'vitest';
import { dibujar, textos } from '../pruebas/dibujar.tsx';
import { useRelevo } from './useRelevo.ts';

let pendiente = () => {};
vi.mock('../../../state/enTiempoLibre.ts', () => ({
  enTiempoLibre(tarea: () => void) {
    pendiente = tarea;
    return () => {};
  },
}));

const Lista = ({ de }: { de: string }) =>
  useRelevo(LISTAS[de]!, 2).map((letra) => <i key={letra}>{letra}</i>);
const LISTAS: Record<string, readonly string[]> = { uno: [...'abcde'], otro: [...'efghi'], x: ['x'] };

it('lo nuevo entra por tandas sobre lo de antes, sin repetir nada, y al final está completo', () => {
  const seVe = () => textos('i').join('');
  const enElTiempoLibre = () => {
    act(() => pendiente());
    return seVe();
  };

  const dibujarOtra = dibujar(<Lista de="uno" />);
  expect([seVe(), enElTiempoLibre(), enElTiempoLibre()]).toEqual(['ab', 'abcd', 'abcde']);
  dibujarOtra(<Lista de="otro" />);
  // With two in, "ef" leads and old places 2 to 4, "cde", follow; "e" is dropped because it is
  // already among the new ones, leaving "efcd".
  expect([seVe(), enElTiempoLibre(), enElTiempoLibre()]).toEqual(['efcd', 'efgh', 'efghi']);
  dibujarOtra(<Lista de="x" />);
  expect(seVe()).toBe('x');
});

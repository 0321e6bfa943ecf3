/*
 * Checks what the opening window shows when another computer's cut arrives while it is open: an
 * untouched field follows the new amount, a touched one does not.
 */
import { act } from 'react';
import { expect, test, vi } from 'vitest';
import type { Corte } from '../../../base/tipos/caja.ts';
import { campo, dibujar, escribir, tocar, uno } from '../../componentes/pruebas/dibujar.tsx';
import { abrirTienda } from '../pruebas/tiendaDePrueba.tsx';
import { AperturaDeCaja } from './AperturaDeCaja.tsx';

const corte = (queda: number) => ({ id: `k${queda}`, hasta: new Date(), contado: 900, queda }) as Corte;

// `null` means nobody types, while an empty string means the field is cleared on purpose.
test.each([
  ['sin tocar, sigue a lo que quedó en el cajón', null, '350'],
  ['lo escrito se queda', '800', '800'],
  ['vaciado, sigue vacío', '', ''],
])('llega el corte de otra computadora con la apertura a la vista: %s', async (_, escrito, queda) => {
  const onOk = vi.fn();
  const tienda = abrirTienda({ cortes: [corte(200)] });
  dibujar(tienda.con(<AperturaDeCaja open onClose={() => {}} onOk={onOk} />));
  expect(campo('Fondo inicial').value).toBe('200');
  if (escrito !== null) escribir(campo('Fondo inicial'), escrito);
  await act(async () => tienda.llega('cortes', () => [corte(350)]));
  expect(campo('Fondo inicial').value).toBe(queda);
  tocar(uno('.modal-f .btn-primary'));
  // An empty string is falsy, so the cleared field expects no call at all; '350' expects a single
  // `onOk(350)`.
  expect(onOk.mock.calls).toEqual(queda ? [[Number(queda)]] : []);
});

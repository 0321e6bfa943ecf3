/*
 * Checks on two capture windows that a failed save keeps the typed amount and leaves the window
 * open, and that a second try can close it.
 */
import { expect, it, vi } from 'vitest';
import type { Corte } from '../../../base/tipos/caja.ts';
import { campo, dibujar, escribir, tocar, uno } from '../../componentes/pruebas/dibujar.tsx';
import { abrirTienda } from '../pruebas/tiendaDePrueba.tsx';
import { AperturaDeCaja } from './AperturaDeCaja.tsx';
import { DialogoCorregirArqueo } from './DialogoCorregirArqueo.tsx';

const onClose = vi.fn();
const onOk = vi.fn();
const CORTE = { id: 'k', hasta: new Date(), contado: 480 } as Corte;

it.each([
  ['Fondo inicial', <AperturaDeCaja key="a" open {...{ onClose, onOk }} />],
  ['Cantidad correcta', <DialogoCorregirArqueo key="c" corte={CORTE} {...{ onClose, onOk }} />],
])('si no se pudo guardar, «%s» se queda escrito para intentarlo otra vez', (cual, ventana) => {
  // Both cases share these mocks, so earlier calls must be cleared for the counts below to hold.
  vi.clearAllMocks();
  // The first save is refused with null and the second accepted.
  onOk.mockReturnValueOnce(null).mockReturnValueOnce(true);
  dibujar(abrirTienda().con(ventana));
  escribir(campo(cual), '500');
  tocar(uno('.modal-f .btn-primary'));
  expect([onClose.mock.calls.length, campo(cual).value]).toEqual([0, '500']);
  // The amount is not typed again: the retry uses what stayed in the field.
  tocar(uno('.modal-f .btn-primary'));
  expect(onClose).toHaveBeenCalledOnce();
});

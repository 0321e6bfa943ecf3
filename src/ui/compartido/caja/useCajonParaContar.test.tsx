/*
 * Checks when the counting hook opens the cash drawer and what it reports afterwards. The device
 * module is replaced by one that is present and ready, so only the hook's own conditions decide. A
 * small component runs the hook, and drawing it again with other props imitates the window
 * changing.
 */
import { act } from 'react';
import { beforeEach, expect, it, vi } from 'vitest';
import { abrirCajonDeDinero } from '../../../state/aparatos/index.ts';
import { ponerEstadoTutorial } from '../../../state/tutorial/tutorial.ts';
import { dibujar } from '../../componentes/pruebas/dibujar.tsx';
import { useCajonParaContar } from './useCajonParaContar.ts';

vi.mock('../../../state/aparatos', () => ({
  hayPuenteAparatos: () => true,
  cajonListo: () => true,
  abrirCajonDeDinero: vi.fn(async () => ({ ok: true })),
  mensajeDeAparato: () => 'No contesta.',
}));

const registrar = vi.fn();
const avisar = vi.fn();

function Arqueo({ activo, cajaAbierta = true }: { activo: boolean; cajaAbierta?: boolean }) {
  useCajonParaContar(activo, { cajaAbierta, registrar, avisar });
  return null;
}

beforeEach(() => {
  // Clears the recorded calls but keeps the mocked drawer's successful answer.
  vi.clearAllMocks();
  // The tutorial state lives outside the component, so one test would otherwise pass it on to the
  // next.
  ponerEstadoTutorial({ activo: false });
});

it('el cajón se abre una vez por arqueo y queda escrito', async () => {
  const otraVez = dibujar(<Arqueo activo />);
  // Only activo restarts the effect, so closing and reopening the caja in the middle of a count
  // opens nothing. Going through false and back to true starts a second count, hence two 'corte'
  // entries.
  otraVez(<Arqueo activo cajaAbierta={false} />);
  otraVez(<Arqueo activo />);
  otraVez(<Arqueo activo={false} />);
  otraVez(<Arqueo activo />);
  // Lets the drawer's promise settle before the calls are checked.
  await act(async () => {});
  expect(registrar.mock.calls).toEqual([['corte'], ['corte']]);
});

it('no se abre mientras un tutorial enseña la ventana, ni con la caja cerrada', () => {
  dibujar(<Arqueo activo cajaAbierta={false} />);
  ponerEstadoTutorial({ activo: true });
  dibujar(<Arqueo activo />);
  expect(abrirCajonDeDinero).not.toHaveBeenCalled();
});

it('si no abrió, se dice y no queda escrito que se abrió', async () => {
  // Replaces the answer for the next opening only.
  vi.mocked(abrirCajonDeDinero).mockResolvedValueOnce({ ok: false, codigo: 'CajonNoAbre' });
  dibujar(<Arqueo activo />);
  await act(async () => {});
  expect(avisar).toHaveBeenCalledWith('El cajón no abrió: ábrelo a mano para contar. No contesta.', 'bad');
  expect(registrar).not.toHaveBeenCalled();
});

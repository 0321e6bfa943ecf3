/*
 * Walks through the access steps with a simulated service: one person must change a temporary
 * password and is refused, goes back, and another person enters. It checks that the refused change
 * opens no session and does not hold up the next person.
 */
import { act } from 'react';
import { expect, it, vi } from 'vitest';
import { llamarAcceso } from '../../../state/accesos/accesosNube.ts';
import { sesionActual } from '../../../state/sesion/sesion.ts';
import { ponerValorNativo } from '../../componentes/comunes/campos.ts';
import { boton, dibujar, tocar, uno } from '../../componentes/pruebas/dibujar.tsx';
import { PasosDeAcceso } from './PasosDeAcceso.tsx';

// Automatic mock: llamarAcceso gives no useful answer until the test queues one.
vi.mock('../../../state/accesos/accesosNube');

const buscar = (nombre: string) => `[aria-label="${nombre}"]`;

/**
 * Polls every 20 ms until all the named fields exist, because the next step is mounted only after
 * the previous one finishes its exit animation.
 */
async function enviar(escrito: Record<string, string>): Promise<void> {
  // El paso anterior se va poco a poco.
  while (Object.keys(escrito).some((nombre) => !document.querySelector(buscar(nombre)))) {
    await act(() => new Promise((listo) => setTimeout(listo, 20)));
  }
  await act(async () => {
    for (const [nombre, texto] of Object.entries(escrito)) ponerValorNativo(uno(buscar(nombre)), texto);
  });
  // Submitting in its own act lets React render the typed values first; otherwise the handler
  // would still read the old ones.
  await act(async () => uno<HTMLFormElement>('form').requestSubmit());
}

it('quien no puede poner su contraseña nueva deja entrar a los demás', async () => {
  const entrada = (id: string, debeCambiar: boolean) => ({
    ok: true as const,
    acceso: { id, nombre: id, rol: 'empleado' as const, correo: '', telefono: '', debeCambiar },
    sesion: 'pase',
  });
  const motivo = 'Ya lo intentaste varias veces.';
  // Answers are used in order, one per enviar: Ana's entry, her rejected new password, Eva's
  // entry.
  vi.mocked(llamarAcceso)
    .mockResolvedValueOnce(entrada('ana', true))
    .mockResolvedValueOnce({ ok: false, codigo: 'Espera', motivo, sinRed: false })
    .mockResolvedValueOnce(entrada('eva', false));
  dibujar(<PasosDeAcceso tiendaId="t1" accesos={[]} negocio="La Luz" />);

  await enviar({ 'Tu contraseña': 'temporal' });
  await enviar({ 'Contraseña nueva': 'ana-1', 'Repite la contraseña nueva': 'ana-1' });
  expect(uno('[role=alert]').textContent).toBe(motivo);
  expect(sesionActual()).toBeNull();
  tocar(boton('Volver'));
  await enviar({ 'Tu contraseña': 'eva-1' });
  expect(sesionActual()).toMatchObject({ acceso: { id: 'eva' } });
});

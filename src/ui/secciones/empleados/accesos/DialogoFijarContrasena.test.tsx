/*
 * Checks that once a password has been emailed, going to the other option and back still shows the
 * confirmation rather than the send button. The server call is replaced by one that always
 * succeeds and returns the address.
 */
import { act } from 'react';
import { expect, it, vi } from 'vitest';
import type { AccesoEnSesion } from '../../../../base/tipos/accesos.ts';
import { iniciarSesion } from '../../../../state/sesion/sesion.ts';
import { abrirTienda } from '../../../compartido/pruebas/tiendaDePrueba.tsx';
import { boton, dibujar, tocar } from '../../../componentes/pruebas/dibujar.tsx';
import { DialogoFijarContrasena } from './DialogoFijarContrasena.tsx';

vi.mock('../../../../state/accesos/accesosNube.ts', () => ({
  llamarAcceso: async () => ({ ok: true, correo: 'beto@correo.mx' }),
}));

const BETO: AccesoEnSesion = {
  id: 'beto',
  nombre: 'Beto',
  rol: 'empleado',
  correo: 'beto@correo.mx',
  telefono: '',
};

it('una contraseña ya mandada no se vuelve a ofrecer: la segunda dejaría sin servir a la primera', async () => {
  // A token is needed, or sending would stop with an error before the call.
  iniciarSesion({ acceso: { ...BETO, id: 'luz', rol: 'dueno' }, token: 'pase', modo: 'en línea' });
  dibujar(abrirTienda().con(<DialogoFijarContrasena acceso={BETO} onListo={() => {}} />));
  tocar(boton('Mandarla a su correo'));
  await act(async () => boton('Enviar contraseña').click());
  // Switching removes the sending panel from the screen, so the confirmation survives only if its
  // state is kept in the parent.
  tocar(boton('Yo le pongo la contraseña'));
  tocar(boton('Mandarla a su correo'));
  expect(document.body.textContent).toContain('va en camino a beto@correo.mx');
});

/*
 * Checks that editing one field does not overwrite a change made elsewhere to another. The dialog
 * is drawn, the name is typed, the same dialog is redrawn with a new email, and the request sent
 * on saving must carry both.
 */
import { act } from 'react';
import { expect, it, vi } from 'vitest';
import type { Acceso } from '../../../../base/tipos/accesos.ts';
import { iniciarSesion } from '../../../../state/sesion/sesion.ts';
import { abrirTienda } from '../../../compartido/pruebas/tiendaDePrueba.tsx';
import { boton, campo, dibujar, escribir } from '../../../componentes/pruebas/dibujar.tsx';
import { DialogoEditarAcceso } from './DialogoEditarAcceso.tsx';

const pedido = vi.fn(async (..._: unknown[]) => ({ ok: true }));
// Vitest hoists this mock above the constants, so the arrow function delays reading pedido until
// the call is made.
vi.mock('../../../../state/accesos/accesosNube.ts', () => ({
  llamarAcceso: (...pedida: unknown[]) => pedido(...pedida),
}));

const BETO = { id: 'beto', nombre: 'Beto', rol: 'empleado', correo: '', telefono: '' } as Acceso;

it('si otro dueño le cambia el correo mientras se corrige su nombre, quedan los dos', async () => {
  // The dialog refuses to save without a session token, so one is needed to reach the request.
  iniciarSesion({ acceso: { ...BETO, id: 'luz', rol: 'dueno' }, token: 'pase', modo: 'en línea' });
  const tienda = abrirTienda();
  const ventana = (acceso: Acceso) =>
    tienda.con(<DialogoEditarAcceso acceso={acceso} open onClose={() => {}} />);
  const otraVez = dibujar(ventana(BETO));
  escribir(campo('Nombre'), 'Beto Ramírez');
  otraVez(ventana({ ...BETO, correo: 'beto@correo.mx' }));
  expect(campo('Nombre').value).toBe('Beto Ramírez');
  await act(async () => boton('Guardar').click());
  // Index 1 is the second argument of the call, the data; the first is the name of the operation.
  expect(pedido.mock.calls[0]?.[1]).toMatchObject({ nombre: 'Beto Ramírez', correo: 'beto@correo.mx' });
});

import { expect, it, vi } from 'vitest';
import type { Acceso, Sesion } from '../../../base/tipos/accesos.ts';
import { dibujar } from '../../piezas/pruebas/dibujar.tsx';
import { abrirTienda } from '../../temas/pruebas/tiendaDePrueba.tsx';
import { FranjasSesion } from './FranjasSesion.tsx';

const LUZ = { id: 'luz', nombre: 'Luz', rol: 'dueno', activo: true, tieneContrasena: true } as Acceso;

it.each([
  ['con contraseñas, la ventana se cierra hasta que se cierra sesión', [LUZ], [false, true, false]],
  ['sin contraseñas, se cierra como cualquier programa', [], [false]],
])('%s', async (_, accesos, avisos) => {
  const estado = vi.fn();
  vi.stubGlobal('app', { sesion: { estado, alIntentarCerrar: () => () => {} } });
  const tienda = abrirTienda({ accesos });
  dibujar(tienda.con(<FranjasSesion />));
  for (const sesion of [{ acceso: LUZ, sesionId: 'ses_1' } as Sesion, null]) {
    tienda.medio.cambiarSesion(sesion);
    await tienda.alDia();
  }
  expect(estado.mock.calls.flat()).toEqual(avisos);
  vi.unstubAllGlobals();
});

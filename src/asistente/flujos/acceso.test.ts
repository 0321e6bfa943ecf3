/*
 * Checks the access flow from first question to final message, with the remote service mocked and
 * an owner session signed in. Creating an access is one call and the password may need a second,
 * so the cases queue replies in call order and look at how both outcomes merge into a single
 * message. The first queued reply belongs to the creation.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { llamarAcceso } from '../../state/accesos/accesosNube.ts';
import { iniciarSesion, terminarSesion } from '../../state/sesion/sesion.ts';
import { FLUJO_ACCESO } from './acceso.ts';
import { pedirFlujo } from './flujo.prueba.ts';

vi.mock('../../state/accesos/accesosNube');

const EVA = {
  id: 'eva',
  nombre: 'Eva Ruiz',
  rol: 'empleado',
  correo: 'eva@correo.mx',
  telefono: '',
} as const;
const FALLO = { ok: false, codigo: 'SinRed', motivo: 'No hay internet.', sinRed: true } as const;

beforeEach(() => {
  // mockReset drops replies left over from the previous case before the creation reply is queued.
  vi.mocked(llamarAcceso).mockReset().mockResolvedValueOnce({ ok: true, acceso: EVA });
  iniciarSesion({ acceso: { ...EVA, id: 'luz', rol: 'dueno' }, modo: 'en línea', token: 'pase' });
});

/**
 * The extra spaces and the capital in the email must be gone by the time the call is made; the
 * payload assertion below depends on it.
 */
const deEva = () =>
  pedirFlujo(FLUJO_ACCESO, { nombre: ' Eva  Ruiz ', rol: 'empleado', correo: 'Eva@correo.mx' });

it('pregunta lo que no se dijo, y no abre con un teléfono que no sirve', () => {
  // 'jefa' is not an accepted role, so it starts as null and the question is asked.
  const flujo = pedirFlujo(FLUJO_ACCESO, { nombre: 'Eva', rol: 'jefa' });
  expect(flujo.preguntas()).toEqual(['rol', 'contacto', 'contrasena']);
  flujo.contestar({ rol: 'empleado', telefono: '555 123 456' });
  expect(flujo.faltan()).toEqual(['contacto', 'contrasena']);
  expect(flujo.objecion()).toBe('El teléfono tiene que tener 10 dígitos.');
  flujo.contestar({ telefono: '', clave: 'enviar' });
  expect(flujo.faltan()).toEqual(['contrasena']);
  flujo.contestar({ clave: 'despues' });
  expect(flujo.faltan()).toEqual([]);
});

it.each([
  ['despues', null, 'Ponle su contraseña desde su ficha en Empleados.'],
  ['fijar', { ok: true, cambiosContrasena: 1 }, 'Ya tiene su contraseña: díctasela en persona.'],
  ['fijar', FALLO, 'Pero la contraseña no se guardó (No hay internet.); pónsela desde su ficha.'],
  ['enviar', { ok: true, correo: EVA.correo }, 'Su contraseña temporal va en camino a eva@correo.mx.'],
  ['enviar', FALLO, 'Pero no se pudo mandar la contraseña (No hay internet.).'],
] as const)(
  'el acceso se crea y, con la contraseña «%s», dice en qué quedó',
  async (clave, contesta, dicho) => {
    const flujo = deEva();
    flujo.contestar({ clave, c1: 'abcd', c2: 'abcd' });
    expect(flujo.faltan()).toEqual([]);
    // The 'despues' row has null here because that choice makes no second call.
    if (contesta) vi.mocked(llamarAcceso).mockResolvedValueOnce(contesta);
    expect(await flujo.hacer()).toMatchObject({
      ok: true,
      mensaje: `Listo: Eva Ruiz ya tiene acceso como Empleado. ${dicho}`,
    });
    expect(vi.mocked(llamarAcceso).mock.calls[0]).toEqual([
      'crear',
      { sesion: 'pase', nombre: 'Eva Ruiz', rol: 'empleado', correo: 'eva@correo.mx', telefono: '' },
    ]);
  },
);

it('sin sesión de dueño no se pide nada, y lo que el servicio rechaza se dice', async () => {
  // Without Once, the failure would answer any number of calls; the count of one at the end shows
  // that the attempt without a session stopped before reaching the service.
  vi.mocked(llamarAcceso).mockReset().mockResolvedValue(FALLO);
  expect(await deEva().hacer()).toMatchObject({
    ok: false,
    mensaje: 'No se creó el acceso: No hay internet.',
  });
  terminarSesion();
  expect((await deEva().hacer()).ok).toBe(false);
  expect(llamarAcceso).toHaveBeenCalledOnce();
});

/*
 * Runs the password flow through pedirFlujo with the remote call mocked, so the answers of the
 * service are set by each test. The cases cover answers that must hold the flow back, a typed
 * password that is accepted and then refused, and a temporary one sent by mail. The mock and the
 * session are shared by the whole module, so both are set up again before each test.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import type { Acceso } from '../../base/tipos/accesos.ts';
import { llamarAcceso } from '../../state/accesos/accesosNube.ts';
import { iniciarSesion, terminarSesion } from '../../state/sesion/sesion.ts';
import { FLUJO_CONTRASENA } from './contrasena.ts';
import { pedirFlujo } from './flujo.prueba.ts';

// Vitest hoists this above the imports, so the flow itself also receives the mocked llamarAcceso.
vi.mock('../../state/accesos/accesosNube');

const EVA: Acceso = { id: 'eva', nombre: 'Eva', rol: 'empleado', correo: '', telefono: '' };
/**
 * Only LUIS has a correo to send to; EVA serves for the cases where mailing must be held back.
 */
const LUIS: Acceso = { ...EVA, id: 'luis', nombre: 'Luis', correo: 'luis@correo.mx' };

/**
 * The person is given from the start, so the step that asks for one does not apply and only
 * 'contrasena' is left.
 */
const para = (persona: Acceso) =>
  pedirFlujo(FLUJO_CONTRASENA, { accesoId: persona.id }, { semillas: { accesos: [persona] } });

beforeEach(() => {
  // Clears recorded calls and queued answers; the call counts asserted below depend on it.
  vi.mocked(llamarAcceso).mockReset();
  iniciarSesion({ acceso: { ...EVA, id: 'luz', rol: 'dueno' }, modo: 'en línea', token: 'pase' });
});

// In the last row mala is null and the step is still unfinished: what stops it is the missing
// correo, not the password.
it.each([
  [EVA, { modo: 'fijar', c1: 'abc', c2: 'abc' }, 'Usa al menos 4 caracteres.'],
  [EVA, { modo: 'fijar', c1: 'abcd', c2: 'abce' }, 'Las dos no son iguales.'],
  [EVA, { modo: 'enviar' }, null],
] as const)('no se sigue sin una contraseña que sirva, o un correo a dónde mandarla', (quien, con, mala) => {
  const flujo = para(quien);
  expect(flujo.preguntas()).toEqual(['contrasena']);
  flujo.contestar(con);
  expect(flujo.faltan()).toEqual(['contrasena']);
  expect(flujo.d().mala).toBe(mala);
});

it('la que se teclea llega solo al servicio, y lo que él rechaza se dice', async () => {
  const flujo = para(EVA);
  flujo.contestar({ modo: 'fijar', c1: 'abcd', c2: 'abcd' });
  expect(flujo.faltan()).toEqual([]);
  expect(flujo.resumen()).toEqual(['Persona: Eva', 'Contraseña: La pones tú']);

  vi.mocked(llamarAcceso).mockResolvedValueOnce({ ok: true, cambiosContrasena: 1 });
  expect(await flujo.hacer()).toMatchObject({
    ok: true,
    mensaje: 'Listo: Eva ya tiene su contraseña nueva. Díctasela en persona.',
  });
  // Only the first hacer has run by now, hence exactly one call. The repeated c2 is not sent.
  expect(llamarAcceso).toHaveBeenCalledExactlyOnceWith('fijarContrasena', {
    sesion: 'pase',
    accesoId: 'eva',
    contrasena: 'abcd',
  });

  // The same answers are run a second time, now refused, to see the service's motivo passed on to
  // the user.
  vi.mocked(llamarAcceso).mockResolvedValueOnce({
    ok: false,
    codigo: 'SinRed',
    motivo: 'No hay internet en este equipo.',
    sinRed: true,
  });
  expect(await flujo.hacer()).toMatchObject({
    ok: false,
    mensaje: 'No se guardó la contraseña: No hay internet en este equipo.',
  });
});

it('la temporal va al correo que contesta el servicio; sin sesión de dueño no se pide nada', async () => {
  const flujo = para(LUIS);
  flujo.contestar({ modo: 'enviar' });
  // The service answers with a correo other than the one LUIS has, which shows that the message
  // prefers the service's.
  vi.mocked(llamarAcceso).mockResolvedValueOnce({ ok: true, correo: 'otro@correo.mx' });
  expect((await flujo.hacer()).mensaje).toBe(
    'Listo: la contraseña temporal de Luis va en camino a otro@correo.mx.',
  );

  terminarSesion();
  expect((await flujo.hacer()).ok).toBe(false);
  // Still the one call made before terminarSesion: the second hacer stopped before reaching the
  // service.
  expect(llamarAcceso).toHaveBeenCalledOnce();
  expect(para({ ...EVA, activo: false }).objecion()).toBe('Eva no tiene acceso. Devuélveselo primero.');
});

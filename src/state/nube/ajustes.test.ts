/*
 * Checks how the cloud settings are resolved from environment variables and the page address, and
 * why App Check declines to start. Environment stubs, the address and App Check's module state are
 * shared between tests, so each is put back afterwards.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ajustesDeAppCheck, estadoFirebase, opcionesDeApp, puertosLocales } from './ajustes.ts';
import { appCheckAhora, comprobarAppCheck, iniciarAppCheck, olvidarAppCheck } from './appCheck.ts';

const NECESARIOS = [
  'API_KEY',
  'AUTH_DOMAIN',
  'PROJECT_ID',
  'STORAGE_BUCKET',
  'MESSAGING_SENDER_ID',
  'APP_ID',
];

beforeEach(() => {
  // The spaces prove that values are trimmed. The text also looks like an example value, yet
  // estadoFirebase only asks that a setting is not empty.
  for (const nombre of NECESARIOS) vi.stubEnv(`FIREBASE_${nombre}`, ' tu-valor ');
});
afterEach(() => {
  vi.unstubAllEnvs();
  history.replaceState(null, '', '/');
  olvidarAppCheck();
});

test('sin un ajuste la nube no está lista y el motivo lo nombra', () => {
  expect(estadoFirebase()).toEqual({ listo: true, faltan: [], motivo: null });
  vi.stubEnv('FIREBASE_APP_ID', '  ');
  expect(estadoFirebase()).toMatchObject({ listo: false, faltan: ['FIREBASE_APP_ID'] });
  expect(estadoFirebase().motivo).toMatch(/^Falta configurar Firebase\. .*FIREBASE_APP_ID\.$/);
});

test('la dirección de la página la lleva a la nube local sin más ajustes', () => {
  vi.unstubAllEnvs();
  expect(estadoFirebase().listo).toBe(false);
  expect(puertosLocales()).toBeNull();
  // The address is honoured only on a local host or a file page. With it, empty settings get a
  // local filler value, which is why nothing is missing.
  history.replaceState(null, '', '/?nube=1-2-3');
  expect(estadoFirebase().listo).toBe(true);
  expect(puertosLocales()).toEqual({ base: 1, identidad: 2, funciones: 3 });
  history.replaceState(null, '', '/?nube=1-2-x');
  expect(puertosLocales()).toBeNull();
});

test('los ajustes de administración valen juntos o no valen', () => {
  vi.stubEnv('ADMIN_FIREBASE_APP_ID', '1:2:web:3');
  // One admin value alone is ignored, and the ordinary application id is used with a warning.
  expect(opcionesDeApp().appId).toBe('tu-valor');
  expect(ajustesDeAppCheck().aviso).toMatch(/incompletos/);
  vi.stubEnv('ADMIN_FIREBASE_APPCHECK_SITE_KEY', 'llave-real');
  expect(opcionesDeApp().appId).toBe('1:2:web:3');
  expect(ajustesDeAppCheck()).toEqual({ llave: 'llave-real', aviso: null });
});

test.each([
  ['', false, /No hay FIREBASE_APPCHECK_SITE_KEY/],
  ['TU_LLAVE', false, /texto de ejemplo/],
  ['llave-real', true, /ventana de escritorio/],
])(
  'App Check con la llave "%s" en la ventana de escritorio no arranca',
  async (llave, enEscritorio, error) => {
    vi.stubEnv('FIREBASE_APPCHECK_SITE_KEY', llave);
    vi.stubGlobal('app', enEscritorio ? {} : undefined);
    // An empty object can stand for the app because in all three cases the start returns before
    // Firebase receives it.
    iniciarAppCheck({} as never);
    expect(appCheckAhora().configurado).toBe(false);
    expect((await comprobarAppCheck()).error).toMatch(error);
    vi.unstubAllGlobals();
  },
);

/*
 * Builds a one-line module that prints import.meta.env, without writing to disk, and searches the
 * output for stubbed values to see which variables got in.
 */
import { build, type Rolldown } from 'vite';
import { expect, it, vi } from 'vitest';

it('de las variables de quien construye, a la página solo entran las de .env.ejemplo', async () => {
  vi.stubEnv('FIREBASE_APP_ID', 'si-entra');
  // FIREBASE_APP_ID_SECRETO starts with the name of the admitted variable, so matching by that
  // prefix would fail here.
  for (const ajena of ['FIREBASE_TOKEN', 'FIREBASE_APP_ID_SECRETO', 'TARVI_CLAVE', 'VITE_CLAVE'])
    vi.stubEnv(ajena, 'no-debe-salir');
  const { output } = (await build({
    logLevel: 'warn',
    build: { write: false, rolldownOptions: { input: 'data:text/javascript,console.log(import.meta.env)' } },
  })) as Rolldown.RolldownOutput;
  expect(output[0].code).toContain('si-entra');
  expect(output[0].code).not.toContain('no-debe-salir');
});

import { resolve } from 'node:path';
import { defineConfig } from 'vitest/config';
import { SECCIONES } from '../src/reglas/configuracion/secciones.ts';

const PANTALLAS = 'pruebas/marco/pantallas.test.ts';

const comun = {
  environment: 'node' as const,
  // Cada prueba abre un navegador entero: en una máquina ocupada tarda.
  testTimeout: 300_000,
  hookTimeout: 60_000,
  expect: { poll: { timeout: 20_000 } },
  // "expected [ Array(1) ]" no dice qué falló.
  chaiConfig: { truncateThreshold: 0 },
  // Con la máquina ahogada una tecla puede llegar tarde; `npm test` dice cuáles hubo que repetir.
  retry: 1,
};

// Con aparatos de verdad, buscarlos tocaría la puerta de las impresoras de los vecinos.
const entorno = { TZ: 'America/Mexico_City', TARVI_APARATOS_SIMULADOS: '1' };

export default defineConfig({
  root: resolve(import.meta.dirname, '..'),
  test: {
    globalSetup: 'pruebas/ayudas/construir.mjs',
    maxWorkers: 4,
    projects: [
      {
        test: {
          ...comun,
          name: 'programa',
          include: ['pruebas/**/*.test.ts'],
          // La simulación no abre el programa: corre con las pruebas de cada parte.
          exclude: ['pruebas/simulacion/**', PANTALLAS],
          env: entorno,
        },
      },
      // Lo que se agregue después también se recorre: nadie tiene que anotarse. El dueño no tiene "Mi cuenta".
      ...SECCIONES.filter(({ id }) => id !== 'cuenta').map(({ id, nombre }) => ({
        test: { ...comun, name: nombre, include: [PANTALLAS], env: { ...entorno, SECCION: id } },
      })),
    ],
  },
});

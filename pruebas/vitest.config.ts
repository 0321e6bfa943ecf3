import { resolve } from 'node:path';
import { defineConfig } from 'vitest/config';

export default defineConfig({
  root: resolve(import.meta.dirname, '..'),
  test: {
    name: 'programa',
    include: ['pruebas/**/*.test.ts'],
    // La simulación no abre el programa: corre con las pruebas de cada parte.
    exclude: ['pruebas/simulacion/**'],
    environment: 'node',
    // Con aparatos de verdad, buscarlos tocaría la puerta de las impresoras de los vecinos.
    env: { TZ: 'America/Mexico_City', TARVI_APARATOS_SIMULADOS: '1' },
    globalSetup: 'pruebas/ayudas/construir.mjs',
    // Cada prueba abre un navegador entero: en una máquina ocupada tarda.
    testTimeout: 300_000,
    hookTimeout: 60_000,
    expect: { poll: { timeout: 20_000 } },
    // Con la máquina ahogada una tecla puede llegar tarde; `npm test` dice cuáles hubo que repetir.
    retry: 1,
    maxWorkers: 4,
  },
});

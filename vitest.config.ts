import { resolve } from 'node:path';
import { defineConfig } from 'vitest/config';
import { aligerarFirestore } from './herramientas/firestore/aligerar.ts';

// En Node el paquete entrega la versión de servidor; las pruebas usan la misma que la página.
const deNavegador = (paquete: string, archivo: string) => ({
  find: new RegExp(`^(@firebase|firebase)/${paquete}$`),
  replacement: resolve(`node_modules/@firebase/${paquete.split('/')[0]}/dist/${archivo}`),
});

// El plazo es para una computadora ocupada: varias pruebas esperan a la nube local.
const comun = {
  pool: 'forks' as const,
  exclude: ['**/node_modules/**'],
  setupFiles: 'pruebas/ayudas/esperas.ts',
  testTimeout: 30_000,
  expect: { poll: { timeout: 20_000 } },
  // `npm test` dice cuáles hubo que repetir.
  retry: 1,
};
const enMexico = { TZ: 'America/Mexico_City' };

export default defineConfig({
  test: {
    projects: [
      {
        test: {
          ...comun,
          name: 'reglas',
          environment: 'node',
          env: enMexico,
          include: ['src/{base,reglas}/**/*.test.ts', 'host/**/*.test.ts', 'herramientas/**/*.test.ts'],
        },
      },
      {
        // Tijuana cambia de horario: las cuentas de días se prueban también allá.
        test: {
          ...comun,
          name: 'fechas en Tijuana',
          environment: 'node',
          env: { TZ: 'America/Tijuana' },
          include: ['src/**/*.fechas.test.ts'],
        },
      },
      {
        plugins: [aligerarFirestore()],
        resolve: {
          alias: [
            deNavegador('firestore', 'index.esm.js'),
            deNavegador('firestore/lite', 'lite/index.browser.esm.js'),
            deNavegador('auth', 'esm/index.js'),
          ],
        },
        test: {
          ...comun,
          name: 'página',
          environment: 'jsdom',
          environmentOptions: { jsdom: { url: 'http://127.0.0.1/' } },
          env: enMexico,
          server: { deps: { inline: [/firebase/] } },
          include: [
            'src/*.test.{ts,tsx}',
            'src/{state,ui,exportar,asistente,tutoriales,manual}/**/*.test.{ts,tsx}',
            'plataforma/**/*.test.ts',
            'pruebas/simulacion/*.test.ts',
          ],
        },
      },
    ],
  },
});

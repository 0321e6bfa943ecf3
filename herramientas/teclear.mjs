/**
 * npm run teclear -- --semilla 7 --tareas 300 --lenta 4: alguien que se sabe las ventanas de memoria teclea sin mirar lo
 * de todos los días, en una computadora así de lenta, y lo guardado tiene que dar lo que dice su libro. Si no, dice la
 * semilla y las teclas.
 *
 * npm run teclear -- --ventanas: lo que se teclea de corrido en cada ventana, con todas las esperas. `npm test` prueba una
 * por ventana.
 */
import { parseArgs } from 'node:util';
import { npm } from './ayudas/npm.mjs';

const { values: pide } = parseArgs({
  options: {
    semilla: { type: 'string', default: String(Date.now() % 1_000_000) },
    tareas: { type: 'string', default: '100' },
    lenta: { type: 'string', default: '1' },
    ventanas: { type: 'boolean', default: false },
  },
});

Object.assign(process.env, {
  SEMILLA: pide.semilla,
  TAREAS: pide.tareas,
  LENTA: pide.lenta,
  TODAS_LAS_ESPERAS: pide.ventanas ? 'si' : '',
});
const cual = pide.ventanas ? 'pruebas/jornada/teclasSeguidas' : 'pruebas/teclear';
const paseo = ['exec', '--', 'vitest', 'run', '--config', 'pruebas/vitest.config.ts', cual];
process.exitCode = npm(paseo) === 'bien' ? 0 : 1;

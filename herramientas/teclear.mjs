/**
 * npm run teclear -- --semilla 7 --tareas 300 --lenta 4: alguien que se sabe las ventanas de memoria teclea sin mirar lo
 * de todos los días, en una computadora así de lenta, y lo guardado tiene que dar lo que dice su libro. Si no, dice la
 * semilla y las teclas.
 */
import { parseArgs } from 'node:util';
import { npm } from './ayudas/npm.mjs';

const { values: pide } = parseArgs({
  options: {
    semilla: { type: 'string', default: String(Date.now() % 1_000_000) },
    tareas: { type: 'string', default: '100' },
    lenta: { type: 'string', default: '1' },
  },
});

Object.assign(process.env, { SEMILLA: pide.semilla, TAREAS: pide.tareas, LENTA: pide.lenta });
const paseo = ['exec', '--', 'vitest', 'run', '--config', 'pruebas/vitest.config.ts', 'pruebas/teclear'];
process.exitCode = npm(paseo) === 'bien' ? 0 : 1;

/**
 * npm run simular -- --semilla 7 --pasos 5000: varias computadoras de una tienda hacen de todo a la vez, y sus
 * cuentas tienen que dar lo que dice el libro donde se apunta aparte lo que pasó. La misma semilla repite lo mismo;
 * `--veces 20` prueba veinte seguidas y `--computadoras 6` pone más cajas.
 */
import { parseArgs } from 'node:util';
import { npm } from './ayudas/npm.mjs';

const { values: pide } = parseArgs({
  options: {
    semilla: { type: 'string', default: String(Date.now() % 1_000_000) },
    pasos: { type: 'string', default: '2000' },
    computadoras: { type: 'string', default: '3' },
    veces: { type: 'string', default: '1' },
    narrar: { type: 'boolean', default: false },
  },
});

Object.assign(process.env, {
  SEMILLA: pide.semilla,
  PASOS: pide.pasos,
  COMPUTADORAS: pide.computadoras,
  VECES: pide.veces,
  NARRAR: pide.narrar ? 'si' : '',
});
const simulacion = ['exec', '--', 'vitest', 'run', '--retry=0', 'pruebas/simulacion/simulacion.test.ts'];
process.exitCode = npm(simulacion) === 'bien' ? 0 : 1;

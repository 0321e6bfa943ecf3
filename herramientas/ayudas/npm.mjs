import { spawnSync } from 'node:child_process';
import { raiz } from './raiz.mjs';

/** Corre npm en el repositorio y dice si salió bien. */
export function npm(...argumentos) {
  const opciones = { cwd: raiz, stdio: ['ignore', 'inherit', 'inherit'] };
  // El mismo npm que llamó a esta orden; en Windows "npm" a secas es un guion y pide intérprete.
  const programa = process.env.npm_execpath;
  const { status } = programa
    ? spawnSync(process.execPath, [programa, ...argumentos], opciones)
    : spawnSync('npm', argumentos, { ...opciones, shell: process.platform === 'win32' });
  return status === 0;
}

import { spawnSync } from 'node:child_process';
import { raiz } from './raiz.mjs';

/** Corre npm en el repositorio. Dice si salió "bien" o "mal", o "colgado" si pasó del tope de minutos. */
export function npm(argumentos, topeMinutos) {
  const opciones = {
    cwd: raiz,
    stdio: ['ignore', 'inherit', 'inherit'],
    timeout: topeMinutos && topeMinutos * 60_000,
    // Colgado, npm no hace caso de una petición amable.
    killSignal: 'SIGKILL',
  };
  // El mismo npm que llamó a esta orden; en Windows "npm" a secas es un guion y pide intérprete.
  const programa = process.env.npm_execpath;
  const { status, error } = programa
    ? spawnSync(process.execPath, [programa, ...argumentos], opciones)
    : spawnSync('npm', argumentos, { ...opciones, shell: process.platform === 'win32' });
  if (error?.code === 'ETIMEDOUT') return 'colgado';
  return status === 0 ? 'bien' : 'mal';
}

import { readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { motivoDe } from './escritorio.ts';

const LUGARES = ['IndexedDB', 'Local Storage', 'WebStorage'];

/**
 * En cada base del navegador, un archivo de un renglón dice por cuál de los otros se empieza. Si no es cierto, él no la
 * abre nunca más, ni la tira para empezar otra. Va antes de que exista la ventana.
 */
export function repararBases(carpeta: string): void {
  for (const lugar of LUGARES) {
    try {
      for (const base of readdirSync(join(carpeta, lugar), { recursive: true, encoding: 'utf8' }))
        if (base.endsWith('leveldb')) reparar(join(carpeta, lugar, base));
    } catch (error) {
      if ((error as NodeJS.ErrnoException).code !== 'ENOENT')
        console.error('[datos]', lugar, motivoDe(error));
    }
  }
}

function reparar(base: string): void {
  const archivos = readdirSync(base);
  const inicios = archivos.filter((archivo) => archivo.startsWith('MANIFEST-')).sort();
  const renglon = join(base, 'CURRENT');
  const dice = archivos.includes('CURRENT') ? readFileSync(renglon, 'utf8') : '';
  if (inicios.some((inicio) => dice === `${inicio}\n`)) return;
  // Sin por dónde empezar ni quien lo diga, el navegador hace una nueva.
  if (inicios.length === 0) rmSync(renglon, { force: true });
  else writeFileSync(renglon, `${inicios.at(-1)}\n`);
  console.warn('[datos] se reparó', base);
}

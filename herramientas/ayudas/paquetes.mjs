import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { raiz } from './raiz.mjs';

const { packages } = JSON.parse(readFileSync(join(raiz, 'package-lock.json'), 'utf8'));

/** Los que no son solo para desarrollar, con su ruta desde la raíz. */
export const paquetesDelPrograma = () => Object.keys(packages).filter((ruta) => ruta && !packages[ruta].dev);

/** Las rutas de los paquetes que carga el anfitrión al correr, y las de los que ellos piden. */
export function paquetesDelAnfitrion(externos) {
  const necesarios = new Set();
  const anotar = (nombre, desde) => {
    const lugares = [`${desde}/node_modules/${nombre}`, `node_modules/${nombre}`];
    const lugar = lugares.find((ruta) => packages[ruta]);
    if (!lugar || necesarios.has(lugar)) return;
    necesarios.add(lugar);
    const { dependencies, optionalDependencies } = packages[lugar];
    for (const hijo of Object.keys({ ...dependencies, ...optionalDependencies })) anotar(hijo, lugar);
  };
  for (const nombre of externos) if (!packages[`node_modules/${nombre}`]?.dev) anotar(nombre, '');
  return necesarios;
}

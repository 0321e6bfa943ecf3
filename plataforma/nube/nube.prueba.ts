import { setLogLevel } from '@firebase/firestore';
import { afterAll, vi } from 'vitest';
import { escribirPuertos } from '../../src/base/puertosNube.ts';
import { abrirNube, type Nube, type OpcionesNube, PUERTOS_LIBRES } from './index.ts';

/** Una nube de verdad para todas las pruebas de un archivo. */
export async function abrirNubeDePrueba(opciones: OpcionesNube = {}): Promise<Nube> {
  setLogLevel('silent');
  vi.spyOn(console, 'info').mockImplementation(() => {});
  const nube = await abrirNube({ puertos: PUERTOS_LIBRES, ...opciones });
  afterAll(() => nube.cerrar());
  return nube;
}

/** Como abrir la página con esa nube en su dirección. */
export const usarNube = ({ puertos }: Nube): void =>
  history.replaceState(null, '', `/?nube=${escribirPuertos(puertos)}`);

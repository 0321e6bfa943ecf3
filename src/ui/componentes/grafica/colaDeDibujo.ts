import { enTiempoLibre } from '../../../state/enTiempoLibre.ts';

export const esperarRespiro = (): Promise<void> => new Promise((seguir) => void enTiempoLibre(seguir));

/** Lo que tarda va de uno en uno, cada vez que la página descansa, para no congelarla. */
export function crearCola() {
  let ultimo: Promise<unknown> = Promise.resolve();
  return <T>(paso: () => T | Promise<T>): Promise<T> => {
    const hecho = ultimo.then(esperarRespiro).then(paso);
    ultimo = hecho.catch(() => {});
    return hecho;
  };
}

export const encolarDibujo = crearCola();

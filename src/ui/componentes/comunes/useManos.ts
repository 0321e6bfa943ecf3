import { useRef, useState } from 'react';

/** Las mismas funciones siempre, que hacen lo de la última vez que se dibujó: cambiar una cosa no dibuja las demás. */
export function useManos<T extends { [K in keyof T]: (...datos: never[]) => unknown }>(ultimas: T): T {
  const actuales = useRef(ultimas);
  actuales.current = ultimas;
  const [fijas] = useState(() => {
    const claves = Object.keys(ultimas) as (keyof T)[];
    return Object.fromEntries(
      claves.map((clave) => [clave, (...datos: never[]) => actuales.current[clave](...datos)]),
    ) as T;
  });
  return fijas;
}

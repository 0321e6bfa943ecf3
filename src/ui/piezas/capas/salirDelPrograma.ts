import { useLayoutEffect, useRef } from 'react';
import { crearValorVivo, useValorVivo } from '../../../state/valorVivo.ts';

type Pregunta = (cerrar: () => void) => void;

/** Donde hay algo a medias, de abajo hacia arriba. */
const aMedias = crearValorVivo<readonly Pregunta[]>(() => []);

/** Hay algo que se perdería al salir ahora. */
export const useAlgoAMedias = (): boolean => useValorVivo(aMedias).length > 0;

/** Cierra la ventana del programa. Si se perdería algo, decide quien lo tiene. */
export function salirDelPrograma(cerrar: () => void): void {
  const deArriba = aMedias.ahora().at(-1);
  if (deArriba) deArriba(cerrar);
  else cerrar();
}

/** Mientras `activo`, la equis del programa pregunta antes: queda junto a la de cada ventana, y se confunden. */
export function useAntesDeSalir(activo: boolean, preguntar: Pregunta): void {
  const ultima = useRef(preguntar);
  ultima.current = preguntar;
  useLayoutEffect(() => {
    if (!activo) return;
    const mia: Pregunta = (cerrar) => ultima.current(cerrar);
    aMedias.poner([...aMedias.ahora(), mia]);
    return () => aMedias.poner(aMedias.ahora().filter((otra) => otra !== mia));
  }, [activo]);
}

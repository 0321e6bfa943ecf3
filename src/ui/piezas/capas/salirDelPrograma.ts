import { useLayoutEffect, useRef } from 'react';

type Pregunta = (cerrar: () => void) => void;

/** Donde hay algo a medias, de abajo hacia arriba. */
const conAlgoAMedias: Pregunta[] = [];

/** Cierra la ventana del programa. Si se perdería algo, decide quien lo tiene. */
export function salirDelPrograma(cerrar: () => void): void {
  const deArriba = conAlgoAMedias.at(-1);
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
    conAlgoAMedias.push(mia);
    return () => {
      conAlgoAMedias.splice(conAlgoAMedias.indexOf(mia), 1);
    };
  }, [activo]);
}

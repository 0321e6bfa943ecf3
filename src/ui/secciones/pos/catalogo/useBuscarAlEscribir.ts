import { useCallback, useEffect, useRef } from 'react';
import { rafagaEnCurso } from '../../../componentes/lector/lector.ts';

/** Lo que se espera a saber si una cifra la tecleó alguien o es la primera de un código. */
const ESPERA_MS = 60;

/**
 * Qué hacer con cada cambio del campo: buscar en ese momento, o un poco después si acaba en cifra. La primera de
 * una lectura alcanza a escribirse, y buscarla dibujaría una lista que nadie pidió mientras el código termina de
 * llegar.
 */
export function useBuscarAlEscribir(buscar: () => void): (escrito: string) => void {
  const ultima = useRef(buscar);
  ultima.current = buscar;
  const reloj = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => () => clearTimeout(reloj.current), []);

  return useCallback((escrito: string) => {
    const esperar = () => {
      reloj.current = setTimeout(() => (rafagaEnCurso() ? esperar() : ultima.current()), ESPERA_MS);
    };
    clearTimeout(reloj.current);
    if (/\d$/.test(escrito)) esperar();
    else ultima.current();
  }, []);
}

import { useEffect, useState } from 'react';
import { rafagaEnCurso } from '../../lector/lector';
import type { Filtro } from './useProductosDelCatalogo';

/** Lo que se espera a saber si una cifra la tecleó alguien o es la primera de un código. */
const ESPERA_MS = 60;

/**
 * El filtro con que se arma la lista. La primera cifra de una lectura alcanza a escribirse en el buscador:
 * buscarla dibujaría una lista que nadie pidió mientras el código termina de llegar.
 */
export function useFiltroSinLecturas(filtro: Filtro): Filtro {
  const [visto, setVisto] = useState(filtro);
  const enDuda = filtro.texto !== visto.texto && /\d$/.test(filtro.texto);
  if (!enDuda && filtro !== visto) setVisto(filtro);

  useEffect(() => {
    if (!enDuda) return;
    const reloj = setInterval(() => rafagaEnCurso() || setVisto(filtro), ESPERA_MS);
    return () => clearInterval(reloj);
  }, [enDuda, filtro]);
  return enDuda ? visto : filtro;
}

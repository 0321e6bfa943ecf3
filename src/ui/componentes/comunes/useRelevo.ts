import { startTransition, useEffect, useState } from 'react';
import { enTiempoLibre } from '../../../state/enTiempoLibre.ts';

interface Relevo<T> {
  lista: readonly T[];
  /** Lo que se veía cuando llegó esta lista. */
  antes: readonly T[];
  /** Cuántos de la nueva ya se ven. */
  van: number;
}

const aLaVista = <T>({ lista, antes, van }: Relevo<T>): readonly T[] => {
  const nuevos = lista.slice(0, van);
  return [...nuevos, ...antes.slice(van, lista.length).filter((viejo) => !nuevos.includes(viejo))];
};

/**
 * Los renglones que se ven de una lista que cambia entera con cada letra. Cambiarlos de golpe no cabe en un cuadro de
 * una computadora lenta: entran por tandas, y los de antes se quedan hasta que les toca.
 */
export function useRelevo<T>(lista: readonly T[], tanda: number): readonly T[] {
  const [relevo, setRelevo] = useState<Relevo<T>>({ lista, antes: [], van: tanda });
  if (relevo.lista !== lista) setRelevo({ lista, antes: aLaVista(relevo), van: tanda });

  useEffect(() => {
    if (relevo.van >= relevo.lista.length) return;
    return enTiempoLibre(() => startTransition(() => setRelevo({ ...relevo, van: relevo.van + tanda })));
  }, [relevo, tanda]);
  return aLaVista(relevo);
}

import { startTransition, useEffect, useState } from 'react';
import { enTiempoLibre } from '../../../state/enTiempoLibre.ts';

/**
 * Si lo que queda detrás del cobro ya no se puede usar. El velo lo tapa desde el primer cuadro y las teclas son del
 * cobro, así que apagarlo espera a que la página descanse: el navegador revisa el mostrador entero, con alguien esperando.
 * Vuelve un cuadro después que el cobro se va.
 */
export function useFondoApagado(cobrando: boolean): boolean {
  const [apagado, setApagado] = useState(false);
  useEffect(() => {
    const poner = () => startTransition(() => setApagado(cobrando));
    if (cobrando) return enTiempoLibre(poner);
    poner();
  }, [cobrando]);
  return apagado;
}

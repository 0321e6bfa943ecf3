import { startTransition, useEffect, useState } from 'react';
import { enTiempoLibre } from '../../../state/enTiempoLibre.ts';

/**
 * Si lo que queda detrás del cobro no se puede usar. Apagarlo y prenderlo obliga al navegador a revisar el mostrador
 * entero, así que espera a que la página descanse: mientras, el velo lo tapa y las teclas son del cobro.
 */
export function useFondoApagado(cobrando: boolean): boolean {
  const [apagado, setApagado] = useState(false);
  useEffect(() => enTiempoLibre(() => startTransition(() => setApagado(cobrando))), [cobrando]);
  return apagado;
}

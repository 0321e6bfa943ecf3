import { startTransition, useEffect, useReducer } from 'react';
import { enTiempoLibre } from '../../../state/enTiempoLibre.ts';
import { trasPintar } from '../../componentes/comunes/trasPintar.ts';
import { useEnCamino } from '../../componentes/teclado/useEnCamino.ts';

/**
 * Si lo que queda detrás del cobro no se puede usar. Apagarlo y prenderlo obliga al navegador a revisar el mostrador
 * entero, así que ninguna de las dos cosas va en el cuadro que alguien espera.
 */
export function useFondoApagado(cobrando: boolean): boolean {
  // Se decide al dibujarlo: si el cobro ya terminó, lo que se iba a apagar se queda prendido.
  const [apagado, ponerAlDia] = useReducer(() => cobrando, false);
  useEffect(() => {
    const poner = () => startTransition(ponerAlDia);
    // Al abrir, el velo lo tapa y las teclas son del cobro. Al cerrar, un toque en lo que sigue apagado se perdería.
    return cobrando ? enTiempoLibre(poner) : trasPintar(poner);
  }, [cobrando]);
  // Tab pasaría de largo.
  useEnCamino(apagado && !cobrando);
  return apagado;
}

import { calcularPieza } from '../../../../reglas/piezas/calcularPieza.ts';
import type { Pieza, PiezaCalculada } from '../../../../reglas/piezas/tipos.ts';
import { useAhora } from '../../../piezas/comunes/useAhora.ts';
import { useCalculoDeTienda } from './useCalculoDeTienda.ts';

export function usePiezaCalculada(pieza: Pieza): PiezaCalculada {
  // En una pantalla que se queda abierta, "hoy" y su última hora también avanzan.
  const ahora = useAhora('hora');
  return useCalculoDeTienda(`${ahora.getTime()} ${JSON.stringify(pieza)}`, (tienda) =>
    calcularPieza(pieza, tienda, ahora),
  );
}

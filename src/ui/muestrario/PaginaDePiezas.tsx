import { useEffect } from 'react';
import { soltarArranque } from '../marco/arranque';
import { BarraTitulo } from '../marco/BarraTitulo';
import { Movimiento } from '../piezas/movimiento/Movimiento';
import { Piezas } from './Piezas';
import '../marco/Marco.css';

/** Las piezas en su propia ventana, sin tienda detrás: se abre con `?piezas`. */
export function PaginaDePiezas() {
  useEffect(() => soltarArranque(true), []);
  return (
    <Movimiento>
      <BarraTitulo />
      <div className="marco">
        <Piezas />
      </div>
    </Movimiento>
  );
}

import { useEffect } from 'react';
import { soltarArranque } from '../marco/arranque.ts';
import { BarraTitulo } from '../marco/BarraTitulo.tsx';
import { Movimiento } from '../piezas/movimiento/Movimiento.tsx';
import { Piezas } from './Piezas.tsx';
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

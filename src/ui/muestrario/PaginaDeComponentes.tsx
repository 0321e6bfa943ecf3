import { useEffect } from 'react';
import { soltarArranque } from '../marco/arranque.ts';
import { BarraTitulo } from '../marco/BarraTitulo.tsx';
import { Movimiento } from '../piezas/movimiento/Movimiento.tsx';
import { Componentes } from './Componentes.tsx';
import '../marco/Marco.css';

/** Los componentes en su propia ventana, sin tienda detrás: se abre con `?piezas`. */
export function PaginaDeComponentes() {
  useEffect(() => soltarArranque(true), []);
  return (
    <Movimiento>
      <BarraTitulo />
      <div className="marco">
        <Componentes />
      </div>
    </Movimiento>
  );
}

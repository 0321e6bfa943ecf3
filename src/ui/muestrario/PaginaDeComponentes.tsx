import { useEffect } from 'react';
import { Movimiento } from '../componentes/movimiento/Movimiento.tsx';
import { soltarArranque } from '../marco/arranque.ts';
import { BarraTitulo } from '../marco/BarraTitulo.tsx';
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

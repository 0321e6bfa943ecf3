import { useMientrasSeVa } from '../../piezas/comunes/useMientrasSeVa.ts';
import { FlujoDevolucion } from './FlujoDevolucion.tsx';

export interface PropiedadesDeDevolucion {
  open: boolean;
  onClose: () => void;
  /** Lo que ya se sabe del ticket: el nombre del cliente, por ejemplo. */
  buscar?: string;
}

/** Un cliente trae algo de vuelta. Cada vez que se abre empieza de cero. */
export function DialogoDevolucion({ open, onClose, buscar = '' }: PropiedadesDeDevolucion) {
  const mostrado = useMientrasSeVa(open ? buscar : null, open ? 'abierto' : null);
  return (
    mostrado && (
      <FlujoDevolucion key={mostrado.vez} abierto={open} onClose={onClose} buscar={mostrado.valor} />
    )
  );
}

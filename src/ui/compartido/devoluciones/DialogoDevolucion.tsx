import { useMientrasSeVa } from '../../componentes/comunes/useMientrasSeVa.ts';
import { FlujoDevolucion } from './FlujoDevolucion.tsx';

export interface PropiedadesDeDevolucion {
  open: boolean;
  onClose: () => void;
  /** Lo que ya se sabe del ticket: el nombre del cliente, por ejemplo. */
  buscar?: string;
  /** Quedó registrada una; con varias, cada vez. */
  alDevolver?: (() => void) | undefined;
}

/** Un cliente trae algo de vuelta. Cada vez que se abre empieza de cero. */
export function DialogoDevolucion({ open, onClose, buscar = '', alDevolver }: PropiedadesDeDevolucion) {
  const mostrado = useMientrasSeVa(open ? buscar : null, open ? 'abierto' : null);
  return (
    mostrado && (
      <FlujoDevolucion
        key={mostrado.vez}
        abierto={open}
        onClose={onClose}
        alDevolver={alDevolver}
        buscar={mostrado.valor}
      />
    )
  );
}

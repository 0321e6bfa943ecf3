/*
 * Asks whether money received from a supplier went into the cash drawer or stayed out of it,
 * leaving the choice itself to the parent.
 */
import type { DestinoDelDinero } from '../../../reglas/proveedores/destinoDelDinero.ts';
import { Opciones } from '../../componentes/controles/Opciones.tsx';

interface Propiedades {
  /**
   * When false, the 'cajon' option is disabled and says why; 'fuera' can still be chosen.
   */
  cajaAbierta: boolean;
  /**
   * Null while nothing has been chosen.
   */
  destino: DestinoDelDinero | null;
  alElegir: (destino: DestinoDelDinero) => void;
}

/** A dónde fue el dinero que dio un proveedor. */
export const EntroElDinero = ({ cajaAbierta, destino, alElegir }: Propiedades) => (
  <Opciones
    nombre="A dónde entró"
    opciones={[
      {
        id: 'cajon',
        disabled: !cajaAbierta,
        label: (
          <span>
            Al cajón
            {!cajaAbierta && <small>caja cerrada</small>}
          </span>
        ),
      },
      { id: 'fuera', label: 'Fuera del cajón' },
    ]}
    elegida={destino}
    alElegir={alElegir}
  />
);

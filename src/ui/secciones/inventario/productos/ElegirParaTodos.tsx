/*
 * Draws the one control whose value applies to the whole batch, chosen by the action in hand:
 * category fields, a supplier selector, or a yes/no choice about the till. It keeps no state:
 * values come in through `comun` and changes go out through `poner` as a partial.
 */
import type { AccionDeLoteId, EleccionDeLote } from '../../../../reglas/productos/edicionDeVarios.ts';
import { CamposDeCategoria } from '../../../compartido/productos/CamposDeCategoria.tsx';
import { SelectorDeProveedor } from '../../../compartido/productos/SelectorDeProveedor.tsx';
import { Opciones } from '../../../componentes/controles/Opciones.tsx';

interface Propiedades {
  accion: AccionDeLoteId;
  comun: EleccionDeLote;
  poner: (cambio: Partial<EleccionDeLote>) => void;
}

/** Lo que se elige una vez y vale para todos los renglones. */
export function ElegirParaTodos({ accion, comun, poner }: Propiedades) {
  if (accion === 'categoria') {
    return (
      <CamposDeCategoria
        label="Categoría nueva"
        obligatoria
        categoria={comun.categoria}
        sub={comun.sub}
        onChange={poner}
      />
    );
  }
  if (accion === 'proveedor') {
    return (
      <SelectorDeProveedor
        label="Proveedor nuevo"
        valor={comun.proveedorId}
        onChange={(proveedorId) => poner({ proveedorId })}
      />
    );
  }
  // Any action other than the two above ends here. A null `acceso` marks neither option, so "not
  // chosen yet" stays apart from false, which marks 'no'.
  return (
    <Opciones
      nombre="Acceso rápido en la caja"
      elegida={comun.acceso === null ? null : comun.acceso ? 'si' : 'no'}
      alElegir={(id) => poner({ acceso: id === 'si' })}
      opciones={[
        { id: 'si', label: 'Ponerlos en la caja' },
        { id: 'no', label: 'Quitarlos de la caja' },
      ]}
    />
  );
}

/*
 * Asks for the details of stock that leaves, for one product in ComoSale and for several in
 * DarDeBajaVarios. The destination in the draft decides whether a reason or a supplier is
 * requested; date and person in charge are asked either way. Both callers draw it only when the
 * destination is not "queda".
 */
import type { ClaveDia } from '../../../../base/fechas.ts';
import type { IdDe } from '../../../../base/tipos/comunes.ts';
import { MOTIVOS_SALIDA } from '../../../../reglas/existencias/bajas.datos.ts';
import type { BorradorDeBaja } from '../../../../reglas/existencias/borradorDeBaja.ts';
import { SelectorDeProveedor } from '../../../compartido/productos/SelectorDeProveedor.tsx';
import { Campo } from '../../../componentes/controles/Campo.tsx';
import { CampoDia } from '../../../componentes/controles/CampoDia.tsx';
import { ElegirMotivo } from '../ElegirMotivo.tsx';

interface Propiedades {
  escrito: BorradorDeBaja;
  /**
   * Takes only the fields that change, so each control can send its own without repeating the rest
   * of the draft. ElegirMotivo receives it whole because it handles two of them, `motivoId` and
   * `otro`.
   */
  poner: (cambios: Partial<BorradorDeBaja>) => void;
  /** El elegido o, si nadie ha elegido, el de los productos. */
  proveedorId: IdDe<'proveedor'>;
  /**
   * Also the latest day the date field accepts, so an exit cannot be picked for a future date.
   */
  hoy: ClaveDia;
}

/** Por qué sale o con quién se va, cuándo y quién responde por ello. */
export const DatosDeSalida = ({ escrito, poner, proveedorId, hoy }: Propiedades) => (
  <>
    {escrito.destino === 'desecho' && (
      <div className="baja-motivo">
        <h5>¿Por qué sale?</h5>
        <ElegirMotivo
          nombre="¿Por qué sale?"
          motivos={MOTIVOS_SALIDA}
          motivoId={escrito.motivoId}
          otro={escrito.otro}
          poner={poner}
        />
      </div>
    )}
    {escrito.destino === 'devolucion' && (
      <SelectorDeProveedor
        label="¿A qué proveedor?"
        valor={proveedorId}
        onChange={(elegido) => poner({ proveedorId: elegido })}
      />
    )}
    <div className="baja-quien">
      <Campo label="Fecha">
        <CampoDia max={hoy} value={escrito.fecha} alElegir={(fecha) => poner({ fecha })} />
      </Campo>
      <Campo label="Responsable">
        <input
          className="input"
          maxLength={60}
          value={escrito.responsable}
          onChange={({ target }) => poner({ responsable: target.value })}
        />
      </Campo>
    </div>
  </>
);

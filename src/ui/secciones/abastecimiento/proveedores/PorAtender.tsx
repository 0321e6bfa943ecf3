/*
 * Gathers what is pending with all suppliers: payments that are due, then exchanges and balances,
 * then returns awaiting an answer. The parent supplies the due deliveries and the overall total,
 * while the other two blocks get no supplier id here, unlike in DetalleProveedor, where they are
 * limited to one. The payment button hands the supplier id to onPagar, and the payment itself is
 * made elsewhere.
 */
import { formatearPesos } from '../../../../base/formatos.ts';
import { contarCon } from '../../../../base/texto.ts';
import type { IdDe } from '../../../../base/tipos/comunes.ts';
import type { Recepcion } from '../../../../base/tipos/proveedores.ts';
import { pagosQueTocan } from '../../../../reglas/proveedores/listaDeProveedores.ts';
import { useStore } from '../../../../state/publicar/useStore.tsx';
import { DevolucionesEnEspera } from '../../../compartido/surtido/DevolucionesEnEspera.tsx';
import { IntercambiosYSaldos } from '../../../compartido/surtido/IntercambiosYSaldos.tsx';
import { Boton } from '../../../componentes/controles/Boton.tsx';
import { Panel } from '../../../componentes/datos/Panel.tsx';
import { Renglon, Renglones } from '../../../componentes/datos/Renglones.tsx';
import { Vacio } from '../../../componentes/datos/Vacio.tsx';
import { Rotulo } from '../../../componentes/dinero/Cifra.tsx';

interface Propiedades {
  /** Las entregas que ya hay que pagar. */
  vencidas: readonly Recepcion[];
  /** Cuántas cosas hay pendientes con todos. */
  total: number;
  /**
   * Takes a supplier and not a delivery, since each row adds up the deliveries due to the same
   * one.
   */
  onPagar: (proveedorId: IdDe<'proveedor'>) => void;
}

/** Todo lo que espera una respuesta, de la tienda o de un proveedor. */
export function PorAtender({ vencidas, total, onPagar }: Propiedades) {
  // Permission hides the payment button but not the amounts, so someone who cannot pay still sees
  // what is due.
  const { proveedores, puedePagar } = useStore((t) => ({
    proveedores: t.proveedores,
    puedePagar: t.puede('proveedores'),
  }));
  // Decided by total alone, before looking at vencidas, so the caller has to count the due
  // payments in it; otherwise they would be hidden behind the empty message.
  if (total === 0)
    return (
      <Panel>
        <Vacio title="Nada pendiente con tus proveedores">
          Aquí llegan los intercambios, las devoluciones, lo que te deben y las entregas por pagar.
        </Vacio>
      </Panel>
    );
  // The payments section appears only with something due. pagosQueTocan turns the deliveries into
  // one row per supplier, with how many there are and what they add up to: two due deliveries of
  // 100 and 50 from pv1 make a single row for 150. The first row gets the main button and the rest
  // a quieter one, so a single action stands out. A supplier that is not in the list is shown as
  // 'Proveedor', so the debt does not vanish with the name.
  return (
    <>
      {vencidas.length > 0 && (
        <section className="prov-pagos">
          <h3 className="abas-titulo">Pagos vencidos o para hoy</h3>
          <Panel alRas>
            <Renglones nombre="Pagos vencidos o para hoy">
              {pagosQueTocan(vencidas).map(({ proveedorId, entregas, debe }, i) => (
                <Renglon
                  key={proveedorId}
                  data-vencida={proveedorId}
                  titulo={proveedores.find(({ id }) => id === proveedorId)?.nombre ?? 'Proveedor'}
                  nota={contarCon(entregas, 'entrega')}
                >
                  <Rotulo tono="warn">{formatearPesos(debe)}</Rotulo>
                  {puedePagar && (
                    <Boton tipo={i === 0 ? 'principal' : 'sereno'} onClick={() => onPagar(proveedorId)}>
                      Registrar pago
                    </Boton>
                  )}
                </Renglon>
              ))}
            </Renglones>
          </Panel>
        </section>
      )}
      <IntercambiosYSaldos />
      <DevolucionesEnEspera />
    </>
  );
}

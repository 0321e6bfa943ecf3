/*
 * Draws the window for paying a supplier part or all of what is owed. The store gives the
 * suppliers, their deliveries and the state of the till, while the typed amount, the origin of the
 * money and the last refusal live together in one state object. The rest is worked out again on
 * each render: the text becomes an amount, the amount is checked against the debt, then split
 * between till and outside money, then spread over the deliveries it covers. Confirming passes the
 * result to the caller's onOk, which makes the payment. An ok reply closes the window, and
 * anything else leaves it open with a reason.
 */
import { useState } from 'react';
import { aCentavos, cifraPositiva } from '../../../base/dinero.ts';
import { formatearFecha, formatearPesos } from '../../../base/formatos.ts';
import type { Pesos } from '../../../base/tipos/comunes.ts';
import {
  ORIGEN_DINERO_INICIAL,
  type RepartoDelPago,
  repartoDelPago,
} from '../../../reglas/caja/repartoDelPago.ts';
import {
  coberturaDelPago,
  type EntregaCubierta,
  entregasPorPagar,
} from '../../../reglas/proveedores/coberturaDelPago.ts';
import { deudaProveedor, saldoRecepcion } from '../../../reglas/proveedores/deudas.ts';
import { useStore } from '../../../state/publicar/useStore.tsx';
import { Boton } from '../../piezas/controles/Boton.tsx';
import { Campo } from '../../piezas/controles/Campo.tsx';
import { Ficha, NotaDeEfecto } from '../../piezas/controles/Ficha.tsx';
import { Opciones } from '../../piezas/controles/Opciones.tsx';
import { CampoDinero } from '../../piezas/dinero/CampoDinero.tsx';
import { useCamposDeDinero } from '../../piezas/dinero/useCamposDeDinero.ts';
import { useDescartarLecturas } from '../../piezas/lector/useLectorDeCodigos.ts';
import { Modal } from '../../piezas/ventanas/Modal.tsx';
import { OrigenDelDinero } from './OrigenDelDinero.tsx';
import './PagarAProveedor.css';

export interface PropiedadesDePagar {
  /** Sin proveedor no hay ventana. */
  proveedorId: string | null | undefined;
  onClose: () => void;
  /** Hace el pago. Quien no tiene permiso recibe null. */
  onOk: (
    proveedorId: string,
    monto: Pesos,
    origen: Pick<RepartoDelPago, 'externo' | 'fuente'>,
  ) => { ok: boolean; motivo?: string } | null;
}

/**
 * Starting state and also the state restored on closing. An empty rechazo means there is no
 * refusal to show.
 */
const VACIO = { monto: '', origen: ORIGEN_DINERO_INICIAL, rechazo: '' };

/** Se le paga a un proveedor todo o parte de lo que se le debe, con dinero del cajón o de otro lado. */
export function PagarAProveedor({ proveedorId, onClose, onOk }: PropiedadesDePagar) {
  const { proveedores, recepciones, abierta, esperado } = useStore((t) => ({
    proveedores: t.proveedores,
    recepciones: t.recepciones,
    abierta: t.caja.abierta,
    esperado: t.resumenCaja.esperado,
  }));
  const [escrito, setEscrito] = useState(VACIO);
  const { monto, origen, rechazo } = escrito;
  // A null id and an id that matches no supplier both leave this undefined, and the modal is then
  // not open.
  const proveedor = proveedores.find(({ id }) => id === proveedorId);
  const campos = useCamposDeDinero();
  useDescartarLecturas(!!proveedor);

  // The component goes on rendering with no supplier, because the hooks above must run on each
  // render. The values below therefore need fallbacks, such as a debt of 0.
  const id = proveedor?.id ?? '';
  const deuda = proveedor ? deudaProveedor(recepciones, id) : 0;
  const pendientes = entregasPorPagar(recepciones, id);
  // Text that yields no figure counts as 0, which disables the confirm button and hides the choice
  // of origin.
  const pago = cifraPositiva(monto) ?? 0;
  // Compared in cents because sums in pesos can carry floating-point residue. A debt added up as
  // 0.7 + 0.1 is 0.7999999999999999, so a raw comparison would reject a payment of 0.8. Paying
  // exactly the debt is allowed.
  const deMas = aCentavos(pago) > aCentavos(deuda);
  // A closed till counts as holding 0, whatever amount the summary expects.
  const enCaja = abierta ? esperado : 0;
  const reparto = repartoDelPago(origen, pago, enCaja);
  // An excessive amount covers nothing here, so the table of deliveries disappears while the
  // warning is on screen.
  const cubiertas = deMas ? [] : coberturaDelPago(recepciones, id, pago);

  // Cancelling, closing the modal and a successful payment all come through here. Without the
  // reset, the next supplier would open with the previous amount and refusal.
  const cerrar = () => {
    setEscrito(VACIO);
    onClose();
  };
  // Both a null reply (no permission) and one that is not ok end in the refusal branch, which
  // keeps the amount and origin so the user can try again. An empty motivo also gets the general
  // message, because of the || operator.
  const pagar = () => {
    const { externo, fuente } = reparto;
    const respuesta = onOk(id, pago, { externo, fuente });
    if (respuesta?.ok) cerrar();
    else setEscrito({ ...escrito, rechazo: respuesta?.motivo || 'No se pudo registrar el pago' });
  };
  // Used by the text field and by the ready amounts, so a picked amount is parsed and checked just
  // like a typed one.
  const escribirMonto = (texto: string) => setEscrito({ ...escrito, monto: texto });

  return (
    <Modal
      open={!!proveedor}
      onClose={cerrar}
      glass
      className="modal-medio"
      title={`Pagarle a ${proveedor?.nombre}`}
      sub={`Le debes ${formatearPesos(deuda)} · ${pendientes.length} ${pendientes.length === 1 ? 'entrega pendiente' : 'entregas pendientes'}`}
      footer={
        <>
          <Boton tipo="discreto" onClick={cerrar}>
            Cancelar
          </Boton>
          <Boton tipo="principal" disabled={pago <= 0 || deMas} onClick={pagar}>
            Registrar pago de {formatearPesos(pago)}
          </Boton>
        </>
      }
    >
      <div className="pagar-proveedor" ref={campos}>
        <MontosListos
          deuda={deuda}
          pendientes={pendientes.map(saldoRecepcion)}
          pago={pago}
          alElegir={escribirMonto}
        />
        <Campo label="Monto a pagar" hint="Puedes pagar una parte o el total.">
          <CampoDinero className="input-lg" value={monto} onChange={(e) => escribirMonto(e.target.value)} />
        </Campo>
        {deMas && (
          <NotaDeEfecto tono="warn">
            Este abono ({formatearPesos(pago)}) es mayor a lo que le debes a este proveedor (
            {formatearPesos(deuda)}). Verifica el monto.
          </NotaDeEfecto>
        )}
        {pago > 0 && !deMas && (
          <OrigenDelDinero
            total={pago}
            enCaja={enCaja}
            origen={origen}
            onChange={(nuevo) => setEscrito({ ...escrito, origen: nuevo })}
          />
        )}
        {rechazo && <NotaDeEfecto tono="bad">{rechazo}</NotaDeEfecto>}
        {cubiertas.length > 0 && <EntregasQueCubre cubiertas={cubiertas} pago={pago} reparto={reparto} />}
      </div>
    </Modal>
  );
}

interface PropiedadesDeMontos {
  deuda: Pesos;
  /** El saldo de cada entrega, de la más vieja a la más nueva. */
  pendientes: readonly Pesos[];
  pago: Pesos;
  /**
   * Takes text, not a number, because the chosen option's id goes straight into the amount field.
   */
  alElegir: (monto: string) => void;
}

/**
 * Each option's id is its amount as text, so comparing it with the parsed payment marks the option
 * even if the amount was typed by hand. With balances of 300 and 200, the options are 500 and 300.
 * With a single delivery the second option would repeat the first, so it is left out.
 */
function MontosListos({ deuda, pendientes, pago, alElegir }: PropiedadesDeMontos) {
  // The default covers an empty list. That 0 is not offered, since demas is empty too.
  const [masVieja = 0, ...demas] = pendientes;
  const todo = { id: String(deuda), label: `Pagar todo · ${formatearPesos(deuda)}` };
  const vieja = { id: String(masVieja), label: `Entrega más antigua · ${formatearPesos(masVieja)}` };
  return (
    <Opciones
      nombre="Montos listos"
      opciones={demas.length > 0 ? [todo, vieja] : [todo]}
      elegida={String(pago)}
      alElegir={alElegir}
    />
  );
}

interface PropiedadesDeCobertura {
  cubiertas: readonly EntregaCubierta[];
  pago: Pesos;
  reparto: RepartoDelPago;
}

/**
 * Picks one of three sentences. For a payment of 500: with nothing external, it all leaves the
 * till; with 200 external and 300 from the till, only 300 lowers the day's count; with desdeCaja
 * at 0, the till is untouched.
 */
function deDondeSale(pago: Pesos, { externo, desdeCaja }: RepartoDelPago): string {
  if (externo === 0) return 'El dinero sale del cajón y queda registrado como salida en el corte.';
  return desdeCaja > 0
    ? `Al proveedor se le abonan ${formatearPesos(pago)} completos, pero del cajón solo salen ${formatearPesos(desdeCaja)}: eso es lo único que baja en el corte.`
    : `Al proveedor se le abonan ${formatearPesos(pago)} completos sin tocar el cajón: el corte de hoy no cambia.`;
}

/**
 * Each row shows the balance before the payment, the part applied and what is left. A balance of
 * 300 with 200 applied leaves 100 and a warning, while a remainder of 0 reads as settled.
 */
const EntregasQueCubre = ({ cubiertas, pago, reparto }: PropiedadesDeCobertura) => (
  <section className="pagar-entregas">
    <h4>Entregas que cubrirá este pago</h4>
    <table>
      <tbody>
        {cubiertas.map(({ recepcion, saldo, aplicado, resta }) => (
          <tr key={recepcion.id}>
            <th scope="row">
              {recepcion.nombre}
              <small>
                Entrega del {formatearFecha(recepcion.fecha)} · debías {formatearPesos(saldo)}
              </small>
            </th>
            <td>{formatearPesos(aplicado)}</td>
            <td>
              {resta > 0 ? (
                <Ficha tono="warn">Le quedarían {formatearPesos(resta)}</Ficha>
              ) : (
                <Ficha tono="ok">Queda saldada</Ficha>
              )}
            </td>
          </tr>
        ))}
      </tbody>
    </table>
    <p>Primero se cubre la entrega más antigua. {deDondeSale(pago, reparto)}</p>
  </section>
);

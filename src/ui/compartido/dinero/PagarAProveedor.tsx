/*
 * Draws the window for paying a supplier. The typed draft, the deliveries and the cash on hand go
 * through leerPago on each render, and the debt, the amount, the warning and the covered
 * deliveries shown all come out of that one reading, so no derived figure is kept in state. The
 * ready-made amounts and the text field write the same monto, which is why they agree. Confirming
 * hands the amount and its split to onOk; the answer either closes the window or comes back into
 * the draft as its error.
 */
import { formatearFecha, formatearPesos } from '../../../base/formatos.ts';
import { contarCon } from '../../../base/texto.ts';
import type { IdDe, Pesos } from '../../../base/tipos/comunes.ts';
import type { RepartoDelPago } from '../../../reglas/caja/repartoDelPago.ts';
import { type LecturaDelPago, leerPago, PAGO_VACIO } from '../../../reglas/proveedores/borradorDePago.ts';
import { useStore } from '../../../state/publicar/useStore.tsx';
import { Campo } from '../../componentes/controles/Campo.tsx';
import { Ficha, NotaDeEfecto } from '../../componentes/controles/Ficha.tsx';
import { Opciones } from '../../componentes/controles/Opciones.tsx';
import { CampoDinero } from '../../componentes/dinero/CampoDinero.tsx';
import { useCaptura } from '../../componentes/ventanas/useCaptura.ts';
import { VentanaDeCaptura } from '../../componentes/ventanas/VentanaDeCaptura.tsx';
import { OrigenDelDinero } from './OrigenDelDinero.tsx';
import './PagarAProveedor.css';

export interface PropiedadesDePagar {
  /** Sin proveedor no hay ventana. */
  proveedorId: IdDe<'proveedor'> | null | undefined;
  onClose: () => void;
  /** Hace el pago. Quien no tiene permiso recibe null. */
  onOk: (
    proveedorId: IdDe<'proveedor'>,
    monto: Pesos,
    origen: Pick<RepartoDelPago, 'externo' | 'fuente'>,
  ) => { ok: boolean; motivo?: string } | null;
}

/**
 * The rejection sits in the draft beside amount and origin, so the window's error is read from the
 * same object as its fields.
 */
const VACIO = { ...PAGO_VACIO, rechazo: '' };

/** Se le paga a un proveedor todo o parte de lo que se le debe, con dinero del cajón o de otro lado. */
export function PagarAProveedor({ proveedorId, onClose, onOk }: PropiedadesDePagar) {
  const { proveedores, recepciones, abierta, esperado } = useStore((t) => ({
    proveedores: t.proveedores,
    recepciones: t.recepciones,
    abierta: t.caja.abierta,
    esperado: t.resumenCaja.esperado,
  }));
  // A null id, an undefined one and one that is not in the list all end as undefined here, and the
  // window then stays closed.
  const proveedor = proveedores.find(({ id }) => id === proveedorId);
  // The capture gets the id of the supplier that was found, not the prop, so an id missing from
  // the list counts as no supplier here too.
  const [escrito, poner, { hayCaptura, proponer }] = useCaptura(proveedor?.id, VACIO);
  const { monto, origen, rechazo } = escrito;

  // There is no early return, so the reading below is computed even with the window closed; the
  // fallback keeps id a string in that case.
  const id = proveedor?.id ?? '';
  // With the register closed its expected cash counts for nothing: esperado 500 gives enCaja 0,
  // both for the reading and for the choice of origin.
  const enCaja = abierta ? esperado : 0;
  const lectura = leerPago(escrito, { proveedorId: id, recepciones, enCaja });
  const { deuda, pendientes, pago, deMas, listo } = lectura;

  // Uses the reading of the render on screen, so the amount sent is the one written on the button.
  const pagar = () => {
    const { externo, fuente } = lectura.reparto;
    const respuesta = onOk(id, pago, { externo, fuente });
    // A null answer (no permission) has no ok, so it takes the other branch: the window stays open
    // with the general message, which also replaces a missing or blank motivo.
    if (respuesta?.ok) onClose();
    else proponer({ rechazo: respuesta?.motivo || 'No se pudo registrar el pago' });
  };
  const escribirMonto = (texto: string) => poner({ monto: texto });

  return (
    <VentanaDeCaptura
      open={!!proveedor}
      onClose={onClose}
      glass
      className="modal-medio"
      title={`Pagarle a ${proveedor?.nombre}`}
      sub={`Le debes ${formatearPesos(deuda)} · ${contarCon(pendientes.length, 'entrega pendiente', 'entregas pendientes')}`}
      verbo={`Registrar pago de ${formatearPesos(pago)}`}
      alGuardar={pagar}
      sePierde={hayCaptura && 'Lo que escribiste de este pago se pierde.'}
      disabled={!listo}
      error={rechazo}
    >
      <MontosListos deuda={deuda} pendientes={pendientes} pago={pago} alElegir={escribirMonto} />
      <Campo label="Monto a pagar" hint="Puedes pagar una parte o el total.">
        <CampoDinero className="input-lg" value={monto} onChange={(e) => escribirMonto(e.target.value)} />
      </Campo>
      {deMas && (
        <NotaDeEfecto tono="warn">
          Este abono ({formatearPesos(pago)}) es mayor a lo que le debes a este proveedor (
          {formatearPesos(deuda)}). Verifica el monto.
        </NotaDeEfecto>
      )}
      {listo && (
        <OrigenDelDinero
          total={pago}
          enCaja={enCaja}
          origen={origen}
          onChange={(nuevo) => poner({ origen: nuevo })}
        />
      )}
      {lectura.cubiertas.length > 0 && <EntregasQueCubre {...lectura} />}
    </VentanaDeCaptura>
  );
}

interface PropiedadesDeMontos {
  deuda: Pesos;
  /** El saldo de cada entrega, de la más vieja a la más nueva. */
  pendientes: readonly Pesos[];
  /**
   * Only marks which ready-made amount is the current one.
   */
  pago: Pesos;
  /**
   * Receives the id of the chosen option, which is the amount as plain text, ready for the money
   * field.
   */
  alElegir: (monto: string) => void;
}

/**
 * With pending balances of 300 and 200 and a debt of 500 it offers 500 and 300. With a single
 * delivery only the full payment is offered, since the oldest delivery would be that same debt
 * again.
 */
function MontosListos({ deuda, pendientes, pago, alElegir }: PropiedadesDeMontos) {
  // The default covers an empty list; demas is empty then too, so the 0 is never offered.
  const [masVieja = 0, ...demas] = pendientes;
  // The amount doubles as the id: choosing writes it into monto, and typing the same amount by
  // hand marks the option as chosen.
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

/**
 * Takes the whole reading by spread. A row with resta 180 warns that 180 would still be owed; at 0
 * it says the delivery is settled.
 */
const EntregasQueCubre = ({ cubiertas, deDondeSale }: LecturaDelPago) => (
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
    <p>Primero se cubre la entrega más antigua. {deDondeSale}</p>
  </section>
);

/*
 * Opens a customer's full account, with its totals, the actions on it and the list of movements.
 * Paying, editing, returning, forgiving and correcting are handed to the parent through callbacks,
 * while saving the PDF, printing and sending by WhatsApp start from here. The sections work from
 * the same customer record, and several buttons depend on it: paying and forgiving need a debt,
 * and sending needs a valid phone.
 */
import { telefonoLegible, telefonoValido } from '../../../base/contacto.ts';
import { formatearPesos } from '../../../base/formatos.ts';
import { contarCon } from '../../../base/texto.ts';
import type { ClienteConAtraso } from '../../../base/tipos/clientes.ts';
import type { IdDe } from '../../../base/tipos/comunes.ts';
import { estadoDeCuentaTexto, fechaDePago } from '../../../reglas/clientes/estadoCuenta.ts';
import { enLaLibretaDesde, nombreCliente } from '../../../reglas/clientes/ficha.ts';
import { totalesDeCuenta } from '../../../reglas/clientes/movimientos.ts';
import { diasParaPagar } from '../../../reglas/clientes/riesgo.ts';
import { saldoDeCuenta } from '../../../reglas/clientes/saldo.ts';
import { TAREAS } from '../../../reglas/configuracion/tareas.datos.ts';
import { useStore } from '../../../state/publicar/useStore.tsx';
import { Boton } from '../../componentes/controles/Boton.tsx';
import { type CifraDeCuenta, CifrasDeCuenta } from '../../componentes/datos/CifrasDeCuenta.tsx';
import { Modal } from '../../componentes/ventanas/Modal.tsx';
import { MovimientosDeCuenta } from './MovimientosDeCuenta.tsx';
import { useCliente } from './useCliente.ts';
import { useGuardarEstadoDeCuenta } from './useGuardarEstadoDeCuenta.ts';
import { useMandarAvisoFiado } from './useMandarAvisoFiado.ts';
import './EstadoDeCuenta.css';

interface Propiedades {
  clienteId: IdDe<'cliente'> | null;
  onClose: () => void;
  onAbonar: (clienteId: IdDe<'cliente'>) => void;
  onEditar: (clienteId: IdDe<'cliente'>) => void;
  onDevolver: (clienteId: IdDe<'cliente'>) => void;
  onPerdonar: (clienteId: IdDe<'cliente'>) => void;
  /**
   * Needs both ids because a payment is looked up among the movements of its customer.
   */
  onCorregir: (clienteId: IdDe<'cliente'>, abonoId: IdDe<'movimiento'>) => void;
}

/** Todo lo que un cliente se ha llevado y ha pagado, y cómo entregárselo. */
export function EstadoDeCuenta({ clienteId, onClose, onAbonar, onCorregir, ...resto }: Propiedades) {
  const mostrado = useCliente(clienteId);
  // Tests the remembered customer and not `clienteId`, so the content can stay in place while the
  // window closes.
  if (!mostrado) return null;
  // `vez` is the `key` of the movement list below: when it changes, React mounts the list again
  // and its inner state starts fresh.
  const { cliente, vez } = mostrado;
  const { id, telefono, deuda } = cliente;
  // An empty text here adds nothing to the subtitle, so the separator before "en la libreta desde"
  // disappears with it.
  const desde = enLaLibretaDesde(cliente);
  // `resto` carries the edit, return and forgive callbacks straight to `Acciones`; paying and
  // correcting are bound here to the customer's id.
  return (
    <Modal
      open={clienteId !== null}
      onClose={onClose}
      wide
      title={nombreCliente(cliente)}
      sub={`${telefonoLegible(telefono) || 'Sin teléfono'}${desde && ` · en la libreta desde ${desde}`}`}
      footer={
        <>
          <Boton tipo="discreto" onClick={onClose}>
            Cerrar
          </Boton>
          {deuda > 0 && (
            <Boton tipo="principal" onClick={() => onAbonar(id)}>
              {TAREAS.abono.nombre}
            </Boton>
          )}
        </>
      }
    >
      <CifrasDeCuenta ancla={`cliente:${id}`} cifras={cifras(cliente)} />
      <Acciones cliente={cliente} {...resto} />
      <h4 className="fiado-tit">Movimientos</h4>
      <MovimientosDeCuenta key={vez} cliente={cliente} onCorregir={(abonoId) => onCorregir(id, abonoId)} />
    </Modal>
  );
}

/**
 * Builds the three header figures: the balance, what was taken and what was paid. The note under
 * the balance shows the limit, unless there is a promised day to count towards, which takes its
 * place.
 */
function cifras(cliente: ClienteConAtraso): CifraDeCuenta[] {
  const { llevado, abonado, devuelto, perdonado, veces, pagos } = totalesDeCuenta(cliente);
  // Brings the heading together with the amount, so the two agree. The warning tone looks at the
  // debt itself and appears above zero.
  const saldo = saldoDeCuenta(cliente);
  // In the last note, amounts of zero become `false` and `filter(Boolean)` drops them: 3 payments,
  // nothing returned and 50 forgiven read "3 pagos · $50.00 perdonados".
  return [
    {
      nombre: saldo.nombre,
      valor: formatearPesos(saldo.monto),
      tono: cliente.deuda > 0 ? 'warn' : undefined,
      nota:
        diasParaPagar(cliente, new Date()) === null
          ? `Límite ${formatearPesos(cliente.limite)}`
          : `Quedó de pagar el ${fechaDePago(cliente.pagaEl)}`,
    },
    {
      nombre: 'Se ha llevado',
      valor: formatearPesos(llevado),
      nota: contarCon(veces, 'vez'),
    },
    {
      nombre: 'Ha abonado',
      valor: formatearPesos(abonado),
      nota: [
        contarCon(pagos, 'pago'),
        devuelto > 0 && `${formatearPesos(devuelto)} devueltos`,
        perdonado > 0 && `${formatearPesos(perdonado)} perdonados`,
      ]
        .filter(Boolean)
        .join(' · '),
    },
  ];
}

/**
 * Takes the callback types from the parent's own props, so a change to their signatures reaches
 * this component too.
 */
type PropiedadesDeAcciones = Pick<Propiedades, 'onEditar' | 'onDevolver' | 'onPerdonar'> & {
  cliente: ClienteConAtraso;
};

function Acciones({ cliente, onEditar, onDevolver, onPerdonar }: PropiedadesDeAcciones) {
  // Forgiving needs this permission as well as a debt above zero; lacking either, the button is
  // not drawn.
  const puedePerdonar = useStore((t) => t.puede('corregirFiado'));
  // Its `guardando` flag switches the PDF button to the busy state and text while the document is
  // being saved.
  const pdf = useGuardarEstadoDeCuenta();
  // `imprimir` can be absent, and then the print button is left out.
  const { datos, imprimir, mandar } = useMandarAvisoFiado();
  const { id, deuda, telefono } = cliente;
  // The WhatsApp text is put together on the click, from the customer in the current render and
  // the `datos` the hook provides.
  return (
    <div className="fiado-acciones">
      <Boton
        tipo="renglon"
        ocupado={pdf.guardando}
        textoOcupado="Guardando…"
        onClick={() => pdf.guardar(cliente)}
      >
        Guardar PDF
      </Boton>
      {imprimir && (
        <Boton tipo="renglon" onClick={() => imprimir(cliente)}>
          Imprimir
        </Boton>
      )}
      {telefonoValido(telefono) && (
        <Boton tipo="renglon" onClick={() => mandar(cliente, estadoDeCuentaTexto(cliente, datos))}>
          Mandar por WhatsApp
        </Boton>
      )}
      <span className="fiado-aparte">
        <Boton tipo="renglon-discreto" onClick={() => onDevolver(id)}>
          Hacer devolución
        </Boton>
        <Boton tipo="renglon-discreto" onClick={() => onEditar(id)}>
          Editar datos
        </Boton>
        {puedePerdonar && deuda > 0 && (
          <Boton tipo="renglon-discreto" onClick={() => onPerdonar(id)}>
            Perdonar deuda
          </Boton>
        )}
      </span>
    </div>
  );
}

/*
 * Draws the form for returning one product and registers the result. useFormularioDevolucion keeps
 * the answers and works out problema and plan; the three columns and the footer read that same
 * object, so an answer in one column is reflected in the others. On registering, datos and plan go
 * to the store, and the return it creates goes up through onRegistrar with the text to announce. A
 * second window chooses the product taken in exchange and gives it back to the form.
 */
import { useState } from 'react';
import { formatearCantidad, formatearHora } from '../../../base/formatos.ts';
import type { DevolucionDeTicket } from '../../../base/tipos/devoluciones.ts';
import { diaYHora } from '../../../reglas/clientes/buscarTickets.ts';
import { useStore } from '../../../state/publicar/useStore.tsx';
import { Boton } from '../../piezas/controles/Boton.tsx';
import { Columnas } from '../../piezas/ventanas/Columnas.tsx';
import { Modal } from '../../piezas/ventanas/Modal.tsx';
import { SelectorDeProductos } from '../productos/SelectorDeProductos.tsx';
import { QuePasaConElProducto } from './QuePasaConElProducto.tsx';
import { QueRecibeElCliente } from './QueRecibeElCliente.tsx';
import { QueTrajo } from './QueTrajo.tsx';
import {
  type CasoDeDevolucion,
  type FormularioLleno,
  useFormularioDevolucion,
} from './useFormularioDevolucion.ts';

/**
 * What is not open or a callback is the case itself, and it passes whole to
 * useFormularioDevolucion.
 */
interface Propiedades extends CasoDeDevolucion {
  open: boolean;
  onVolver: () => void;
  onClose: () => void;
  onRegistrar: (texto: string, devolucion: DevolucionDeTicket) => void;
}

export function FormularioDevolucion({ open, onVolver, onClose, onRegistrar, ...caso }: Propiedades) {
  const devolverDeTicket = useStore((t) => t.devolverDeTicket);
  // Kept apart from the form's answers: it says whether the product picker is showing, not what
  // was chosen.
  const [eligiendo, setEligiendo] = useState(false);
  const formulario = useFormularioDevolucion(caso);
  const { prod, origen, datos, montos, problema, plan } = formulario;

  const registrar = () => {
    // Without a plan the store is not even called, and the result is the same as a refusal:
    // nothing is announced and the form stays as it was.
    const nueva = plan && devolverDeTicket(datos, plan);
    // Si la tienda no quiso, ya dijo por qué: aquí no se pierde nada de lo contestado.
    if (!nueva) return;
    // The announced quantity is that of the return the store created, not the one typed. Closing
    // is left to whoever receives onRegistrar.
    onRegistrar(
      `Devolución registrada: ${formatearCantidad(nueva.cantidad, montos.base)} de ${prod.nombre}.`,
      nueva,
    );
  };

  // The picker is a sibling of the form's window, so the form stays mounted with its answers while
  // a product is chosen. Its open also requires the form to be open, so it cannot be left showing
  // alone.
  return (
    <>
      <Modal
        open={open}
        onClose={onClose}
        amplio
        title={`Devolución de ${prod.nombre}`}
        sub={
          origen
            ? `Del ticket de ${diaYHora(origen.venta, formatearHora).toLowerCase()}`
            : 'Sin ticket: se propone el precio de hoy.'
        }
        className="dv"
        footer={
          <>
            <Efecto formulario={formulario} />
            <Boton tipo="discreto" onClick={onVolver}>
              Volver
            </Boton>
            <Boton tipo="principal" disabled={problema !== null} onClick={registrar}>
              Registrar devolución
            </Boton>
          </>
        }
      >
        <Columnas>
          <QueTrajo formulario={formulario} />
          <QuePasaConElProducto formulario={formulario} />
          <QueRecibeElCliente formulario={formulario} alElegirProducto={() => setEligiendo(true)} />
        </Columnas>
      </Modal>
      <Modal
        open={open && eligiendo}
        onClose={() => setEligiendo(false)}
        wide
        title="¿Qué se lleva a cambio?"
        sub={`En lugar de ${prod.nombre}.`}
      >
        <SelectorDeProductos
          sinBajas
          onSelect={(producto) => {
            // Choosing delivers the product to the form and closes the picker; closing the picker
            // without choosing leaves the form's earlier choice as it was.
            formulario.elegirNuevo(producto);
            setEligiendo(false);
          }}
        />
      </Modal>
    </>
  );
}

/** Lo que va a pasar o, mientras no se pueda, lo que falta. */
function Efecto({ formulario: { plan, problema } }: { formulario: FormularioLleno }) {
  // In discreet mode a line is replaced by its covered version if it has one; lines without it are
  // shown the same in both modes.
  const discreto = useStore((t) => t.discreto);
  return (
    <div className="dv-efecto" role="status">
      {plan?.textos.map(({ t, tapado }) => (
        <p key={t}>{discreto && tapado ? tapado : t}</p>
      ))}
      {problema && <p>{problema}</p>}
    </div>
  );
}

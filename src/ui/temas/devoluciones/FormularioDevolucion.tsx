import { useState } from 'react';
import { formatearCantidad, formatearHora } from '../../../base/formatos';
import type { DevolucionDeTicket } from '../../../base/tipos/devoluciones';
import { diaYHora } from '../../../reglas/clientes/buscarTickets';
import { useStore } from '../../../state/publicar/useStore';
import { Boton } from '../../piezas/controles/Boton';
import { Columnas } from '../../piezas/datos/Columnas';
import { useDescartarLecturas } from '../../piezas/lector/useLectorDeCodigos';
import { Modal } from '../../piezas/ventanas/Modal';
import { SelectorDeProductos } from '../productos/SelectorDeProductos';
import { QuePasaConElProducto } from './QuePasaConElProducto';
import { QueRecibeElCliente } from './QueRecibeElCliente';
import { QueTrajo } from './QueTrajo';
import {
  type CasoDeDevolucion,
  type FormularioLleno,
  useFormularioDevolucion,
} from './useFormularioDevolucion';

interface Propiedades extends CasoDeDevolucion {
  open: boolean;
  onVolver: () => void;
  onClose: () => void;
  onRegistrar: (texto: string, devolucion: DevolucionDeTicket) => void;
}

export function FormularioDevolucion({ open, onVolver, onClose, onRegistrar, ...caso }: Propiedades) {
  const devolverDeTicket = useStore((t) => t.devolverDeTicket);
  const [eligiendo, setEligiendo] = useState(false);
  const formulario = useFormularioDevolucion(caso);
  const { prod, origen, datos, montos, problema, plan } = formulario;
  useDescartarLecturas(open && !eligiendo);

  const registrar = () => {
    const nueva = plan && devolverDeTicket(datos, plan);
    // Si la tienda no quiso, ya dijo por qué: aquí no se pierde nada de lo contestado.
    if (!nueva) return;
    onRegistrar(
      `Devolución registrada: ${formatearCantidad(nueva.cantidad, montos.base)} de ${prod.nombre}.`,
      nueva,
    );
  };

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

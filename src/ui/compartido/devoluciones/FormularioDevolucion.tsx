/*
 * Shows the three columns of questions for one return and registers it. The answers, the problem
 * that prevents saving and the plan of effects come from useFormularioDevolucion, which the
 * columns share through a single object. On saving, the answers and the plan go to the store, and
 * only a return it accepted is passed up to the caller. A second window picks the replacement
 * product and writes it into the same form.
 */
import { useState } from 'react';
import { formatearCantidad, formatearHora } from '../../../base/formatos.ts';
import type { DevolucionDeTicket } from '../../../base/tipos/devoluciones.ts';
import { diaYHora } from '../../../reglas/clientes/buscarTickets.ts';
import { useStore } from '../../../state/publicar/useStore.tsx';
import { Columnas } from '../../componentes/ventanas/Columnas.tsx';
import { VentanaDeCaptura } from '../../componentes/ventanas/VentanaDeCaptura.tsx';
import { ElegirProducto } from '../productos/ElegirProducto.tsx';
import { QuePasaConElProducto } from './QuePasaConElProducto.tsx';
import { QueRecibeElCliente } from './QueRecibeElCliente.tsx';
import { QueTrajo } from './QueTrajo.tsx';
import { type CasoDeDevolucion, useFormularioDevolucion } from './useFormularioDevolucion.ts';

/**
 * onVolver goes back a step and onClose leaves the whole return; the rest of the properties are
 * the case itself and go to the form hook as they are.
 */
interface Propiedades extends CasoDeDevolucion {
  open: boolean;
  onVolver: () => void;
  onClose: () => void;
  onRegistrar: (texto: string, devolucion: DevolucionDeTicket) => void;
}

export function FormularioDevolucion({ open, onVolver, onClose, onRegistrar, ...caso }: Propiedades) {
  const { devolverDeTicket, discreto } = useStore((t) => ({
    devolverDeTicket: t.devolverDeTicket,
    discreto: t.discreto,
  }));
  // Kept apart from the form's answers: opening or closing the picker does not count as something
  // answered.
  const [eligiendo, setEligiendo] = useState(false);
  const formulario = useFormularioDevolucion(open, caso);
  const { prod, origen, datos, montos, problema, plan } = formulario;

  const registrar = () => {
    // Without a plan the store is not even called, and nueva is falsy in both cases.
    const nueva = plan && devolverDeTicket(datos, plan);
    // Si la tienda no quiso, ya dijo por qué: aquí no se pierde nada de lo contestado.
    if (!nueva) return;
    // The quantity comes from the return the store made, not from the typed text.
    onRegistrar(
      `Devolución registrada: ${formatearCantidad(nueva.cantidad, montos.base)} de ${prod.nombre}.`,
      nueva,
    );
  };

  // The discard warning is passed only when something has been answered. In discreet mode an
  // effect that has a covered wording shows it in place of the full text; effects without one are
  // shown as they are.
  return (
    <>
      <VentanaDeCaptura
        open={open}
        onClose={onClose}
        amplio
        title={`Devolución de ${prod.nombre}`}
        sub={
          origen
            ? `Del ticket de ${diaYHora(origen.venta, formatearHora, new Date()).toLowerCase()}`
            : 'Sin ticket: se propone el precio de hoy.'
        }
        className="dv"
        cancelar="Volver"
        alCancelar={onVolver}
        verbo="Registrar devolución"
        alGuardar={registrar}
        falta={problema}
        sePierde={formulario.hayCaptura && 'Lo que contestaste de esta devolución se pierde.'}
        efectos={plan?.textos.map(({ t, tapado }) => (discreto && tapado) || t)}
      >
        <Columnas>
          <QueTrajo formulario={formulario} />
          <QuePasaConElProducto formulario={formulario} />
          <QueRecibeElCliente formulario={formulario} alElegirProducto={() => setEligiendo(true)} />
        </Columnas>
      </VentanaDeCaptura>
      <ElegirProducto
        open={open && eligiendo}
        onClose={() => setEligiendo(false)}
        title="¿Qué se lleva a cambio?"
        sub={`En lugar de ${prod.nombre}.`}
        sinBajas
        onSelect={(producto) => {
          // The form window stays open underneath, so choosing the replacement leaves the other
          // answers in view.
          formulario.elegirNuevo(producto);
          setEligiendo(false);
        }}
      />
    </>
  );
}

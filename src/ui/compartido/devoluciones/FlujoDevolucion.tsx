/*
 * Decides which of the return windows is open: the ticket search, the product picker for a client
 * without a ticket, or the form. There is no explicit step variable: it follows from the chosen
 * sale, the chosen line and the no-ticket state, which together yield a case or null. A case opens
 * the form; without one, the no-ticket state opens the picker, and otherwise the search shows.
 * Registering a return clears the line, so the flow goes back to the same ticket or closes.
 */
import { useMemo, useState } from 'react';
import type { IdDe } from '../../../base/tipos/comunes.ts';
import type { DevolucionDeTicket } from '../../../base/tipos/devoluciones.ts';
import { fiadoDeVenta, renglonesDevolvibles } from '../../../reglas/clientes/revisarDevolucion.ts';
import { useStore } from '../../../state/publicar/useStore.tsx';
import { useMientrasSeVa } from '../../componentes/comunes/useMientrasSeVa.ts';
import { ElegirProducto } from '../productos/ElegirProducto.tsx';
import { BuscarTicketDevolucion } from './BuscarTicketDevolucion.tsx';
import { FormularioDevolucion } from './FormularioDevolucion.tsx';

interface Propiedades {
  abierto: boolean;
  onClose: () => void;
  buscar: string;
  alDevolver: (() => void) | undefined;
}

/** Del ticket al renglón, y de ahí a las tres preguntas de la devolución. */
export function FlujoDevolucion({ abierto, onClose, buscar, alDevolver }: Propiedades) {
  const [ventaId, setVentaId] = useState<string | null>(null);
  const [lugar, setLugar] = useState<number | null>(null);
  // Three states: null is the path with a ticket, an object with a null product means the picker
  // is open, and one with an id leads to the form.
  const [sinTicket, setSinTicket] = useState<{ productoId: IdDe<'producto'> | null } | null>(null);
  const [apuntada, setApuntada] = useState('');

  // Cerrado no sigue a la tienda: el mostrador lo deja montado todo el día.
  const venta = useStore((t) => (abierto && ventaId && t.ventas.find(({ id }) => id === ventaId)) || null);
  const devoluciones = useStore((t) => t.devoluciones);
  const filas = useMemo(
    () => (venta ? renglonesDevolvibles(venta, devoluciones) : []),
    [venta, devoluciones],
  );
  // The position may no longer exist if the lines change, and then it counts as no line chosen.
  const fila = lugar === null ? null : (filas[lugar] ?? null);
  const productoId = fila?.linea.productoId ?? sinTicket?.productoId ?? null;
  const prod = useStore((t) => (productoId && t.getProducto(productoId)) || null);
  const clienteId = fila && venta?.clienteId;
  const cliente = useStore((t) => (clienteId && t.clientes.find(({ id }) => id === clienteId)?.nombre) || '');

  // Null while the product is not found, in which case the form does not open. The origin needs
  // both sale and line, so a return without a ticket has none even if a ticket had been selected
  // before.
  const caso = prod && {
    prod,
    origen: venta && fila && { venta, i: fila.i, ya: fila.ya, queda: fila.queda, fiado: fiadoDeVenta(venta) },
    cliente,
  };
  // Otro renglón u otro producto empiezan sin las respuestas del anterior.
  const clave = caso && (fila ? `${ventaId}|${lugar}` : `sin|${productoId}`);
  // The form is drawn from this held value rather than from the case, so it can remain mounted
  // with open set to false once the case is null.
  const formulario = useMientrasSeVa(caso, clave);

  const elegirTicket = (id: string) => {
    setVentaId(id);
    setApuntada('');
  };
  const registrada = (texto: string, nueva: DevolucionDeTicket) => {
    setApuntada(texto);
    setLugar(null);
    setSinTicket(null);
    alDevolver?.();
    // La lista de la tienda puede no traer todavía la que se acaba de hacer.
    const todas = [nueva, ...devoluciones.filter(({ id }) => id !== nueva.id)];
    // The line and sale are still those of this render, despite the resets above. If 3 were sold
    // and 2 come back, one is left and the flow stays open; with nothing left on any line, or
    // without a ticket, it closes.
    const queda = fila && venta && renglonesDevolvibles(venta, todas).some((f) => f.queda > 0);
    if (!queda) onClose();
  };

  return (
    <>
      <BuscarTicketDevolucion
        open={abierto && !caso && !sinTicket}
        venta={venta}
        filas={filas}
        apuntada={apuntada}
        onElegirTicket={elegirTicket}
        onElegirRenglon={setLugar}
        onSinTicket={() => setSinTicket({ productoId: null })}
        onClose={onClose}
        buscar={buscar}
      />
      <ElegirProducto
        open={abierto && !caso && sinTicket !== null}
        onClose={() => setSinTicket(null)}
        title="No tiene el ticket"
        sub="Busca el producto que trajo. Se propone el precio de hoy."
        onSelect={({ id }) => setSinTicket({ productoId: id })}
      />
      {formulario && (
        <FormularioDevolucion
          key={formulario.vez}
          open={abierto && caso !== null}
          {...formulario.valor}
          onVolver={() => {
            // Goes back one step only: to the ticket's lines, or to the product picker. Setting
            // the no-ticket state to null here would jump to the ticket search instead.
            if (fila) setLugar(null);
            else setSinTicket({ productoId: null });
          }}
          onClose={onClose}
          onRegistrar={registrada}
        />
      )}
    </>
  );
}

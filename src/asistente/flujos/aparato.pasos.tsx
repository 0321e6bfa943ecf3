/*
 * Asks what to do with the printer or drawer and, for a reprint, which past sale. The sale picker
 * is shared: it appears inside the first question when the copy is chosen there, and as its own
 * step when the copy was requested from the start. Both places write the same ventaId and wait for
 * the derived sale.
 */
import { fechaYHora, formatearPesos } from '../../base/formatos.ts';
import type { Venta } from '../../base/tipos/ventas.ts';
import { ElegirUna } from '../../ui/compartido/guiado/campos/Elegir.tsx';
import { PreguntaAparte } from '../../ui/compartido/guiado/campos/PreguntaAparte.tsx';
import type { PasoFlujo, PropiedadesDePaso } from '../../ui/compartido/guiado/tipos.ts';
import { ACCIONES_APARATO } from './aparato.datos.ts';
import type { AparatoDerivado, DatosAparato } from './aparato.ts';

type Paso = PropiedadesDePaso<DatosAparato, AparatoDerivado>;

/** "$85.00 · lun, 21 de diciembre 09:15 a.m." */
export const queVenta = ({ total, hora }: Venta): string => `${formatearPesos(total)} · ${fechaYHora(hora)}`;

const CUAL_TICKET = {
  titulo: '¿Cuál ticket?',
  ayuda: 'Las ventas más recientes. Una más vieja se reimprime desde Reportes, en «Tickets del periodo».',
};

/**
 * Two product names at most: three lines give 'a, b…', two give 'a, b' with no ellipsis.
 */
const loQueLlevo = ({ lineas }: Venta): string =>
  lineas
    .slice(0, 2)
    .map(({ nombre }) => nombre)
    .join(', ') + (lineas.length > 2 ? '…' : '');

const CualTicket = ({ datos, set, d: { ventas } }: Paso) => (
  <ElegirUna
    valor={datos.ventaId}
    onElegir={(ventaId) => set({ ventaId })}
    opciones={ventas.map((venta) => ({
      id: venta.id,
      titulo: queVenta(venta),
      detalle: loQueLlevo(venta),
    }))}
  />
);

const QueHago = (paso: Paso) => (
  <>
    <ElegirUna
      valor={paso.datos.accion}
      onElegir={(accion) => paso.set({ accion })}
      opciones={ACCIONES_APARATO}
    />
    {paso.datos.accion === 'reimprimir_ticket' && (
      <PreguntaAparte {...CUAL_TICKET}>
        <CualTicket {...paso} />
      </PreguntaAparte>
    )}
  </>
);

export const PASOS_APARATO: readonly PasoFlujo<DatosAparato, AparatoDerivado>[] = [
  {
    id: 'accion',
    titulo: '¿Qué hago?',
    ayuda: 'Con los aparatos conectados a esta computadora.',
    // An action given up front skips this question and, for a reprint, leaves the sale to the next
    // step.
    aplica: ({ accion }) => !accion,
    // A reprint also needs its sale, so picking that action alone leaves this step pending; the
    // other three complete at once.
    completo: ({ accion }, { venta }) =>
      accion !== null && (accion !== 'reimprimir_ticket' || venta !== null),
    Campo: QueHago,
  },
  {
    id: 'venta',
    ...CUAL_TICKET,
    aplica: ({ accion }) => accion === 'reimprimir_ticket',
    completo: (_, { venta }) => venta !== null,
    Campo: CualTicket,
  },
];

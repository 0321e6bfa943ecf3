/*
 * Asks for the product and the quantity of a ticket action, each only when that action needs it
 * and it is missing. In both steps the same predicate decides, negated, whether the step applies
 * and whether it is complete, so a step is complete exactly when it stops applying.
 */
import { CampoDecimal } from '../../ui/compartido/guiado/campos/Textos.tsx';
import type { PasoFlujo, PropiedadesDePaso } from '../../ui/compartido/guiado/tipos.ts';
import { AvisoDeCantidad } from './AvisoDeCantidad.tsx';
import type { AccionDeTicket, DatosTicket, TicketDerivado } from './leerTicket.ts';
import { QueProducto } from './QueProducto.tsx';

type Paso = PropiedadesDePaso<DatosTicket, TicketDerivado>;

/**
 * The quantity notice is left out when a sale form is chosen, because the number then counts forms
 * and not base units.
 */
const Cuantos = ({ datos, set, d: { p, forma } }: Paso) => (
  <>
    <CampoDecimal foco clave="cantidad" etiqueta="Cantidad" placeholder="1" propone datos={datos} set={set} />
    {!forma && <AvisoDeCantidad escrito={datos.cantidad} producto={p} />}
  </>
);

const DEL_TICKET_ENTERO: readonly AccionDeTicket[] = ['esperar', 'retomar', 'vaciar'];

/**
 * Only adding and setting an exact quantity need a number above 0; removing or repricing skips the
 * question.
 */
const faltaCuantos = ({ accion, n }: TicketDerivado): boolean =>
  (accion === 'agregar' || accion === 'dejar') && n <= 0;

const faltaProducto = ({ accion, p }: TicketDerivado): boolean => !p && !DEL_TICKET_ENTERO.includes(accion);

export const PASOS_TICKET: readonly PasoFlujo<DatosTicket, TicketDerivado>[] = [
  {
    id: 'producto',
    titulo: '¿Qué producto?',
    ayuda: 'El que va al ticket (o sale de él).',
    aplica: (_, d) => faltaProducto(d),
    completo: (_, d) => !faltaProducto(d),
    Campo: QueProducto,
  },
  {
    id: 'cantidad',
    titulo: '¿Cuántos?',
    ayuda: 'Se descuentan al cobrar, no antes.',
    aplica: (_, d) => faltaCuantos(d),
    completo: (_, d) => !faltaCuantos(d),
    Campo: Cuantos,
  },
];

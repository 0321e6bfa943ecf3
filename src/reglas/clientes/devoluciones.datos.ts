/*
 * Keeps the choices of a customer return as plain data: why it came back, where the goods end up
 * and what the customer gets, plus messages for returns that cannot go ahead. Ids feed the plan
 * and the saved record; the Spanish wording is for people.
 */
import { NOMBRE_METODO_PAGO } from '../../base/metodosPago.ts';
import type { DestinoDevuelto, SolucionDevolucion } from '../../base/tipos/devoluciones.ts';

export interface MotivoDevolucion {
  id: string;
  texto: string;
  /** Viene mal: no debería volver a venderse. */
  noVendible?: true;
}

/**
 * Entries without noVendible leave it undefined, so check it for truth and not against false.
 */
export const MOTIVOS_DEVOLUCION: readonly MotivoDevolucion[] = [
  { id: 'caduco', texto: 'Estaba caducado', noVendible: true },
  { id: 'danado', texto: 'Venía dañado o roto', noVendible: true },
  { id: 'podrido', texto: 'Se echó a perder', noVendible: true },
  { id: 'equivocado', texto: 'No era lo que pidió' },
  { id: 'arrepentido', texto: 'Ya no lo quiso' },
  { id: 'otro', texto: 'Otro' },
];

/**
 * Each id has its own case in planDeLaMercancia; an id without one would yield a plan that moves
 * no goods.
 */
export const DESTINOS_DEVUELTO: readonly { id: DestinoDevuelto; titulo: string; nota: string }[] = [
  { id: 'estante', titulo: 'Vuelve al estante', nota: 'Está bueno y se puede vender otra vez.' },
  {
    id: 'revision',
    titulo: 'Queda en revisión',
    nota: 'Todavía no sabes si sirve: no se vende hasta que decidas.',
  },
  { id: 'proveedor', titulo: 'Para el proveedor', nota: 'Queda apartado y pendiente en Proveedores.' },
  { id: 'merma', titulo: 'Es merma', nota: 'Ya no se puede vender.' },
];

/** Cómo se dice la del dinero depende de lo que deba: `comoSeDevuelve`. */
export const SOLUCIONES_DEVOLUCION: readonly { id: SolucionDevolucion; texto: string | null }[] = [
  { id: 'dinero', texto: null },
  { id: 'cambio', texto: 'Se lo cambio por otro' },
  { id: 'nada', texto: 'No le devuelvo nada' },
];

/**
 * Applies when the plan moves drawer money; money handled outside the drawer does not need it
 * open.
 */
export const FALTA_ABRIR_LA_CAJA =
  'Abre la caja antes de registrar esta devolución: se mueve dinero del cajón.';

export const TICKET_PERDONADO = 'Ese ticket se perdonó: ya no admite devolución.';

export const NOMBRES_METODO_VENTA = NOMBRE_METODO_PAGO;

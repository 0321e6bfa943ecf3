/*
 * Decides whether a ticket change can go ahead, answering with the sentence to show or with null.
 * porQueNoSeMueve goes from the general to the particular: the till, the actions on the whole
 * ticket, then the product. For adding or changing, the checks on form, quantity and price are
 * chained with ??, so the first objection wins and the later ones don't run.
 */
import { redondearCantidad } from '../../base/dinero.ts';
import { escribirCantidad, formatearPesos } from '../../base/formatos.ts';
import { MAX_EN_ESPERA } from '../../base/mostrador.ts';
import type { Producto } from '../../base/tipos/catalogo.ts';
import { faltaPrecio, seEligeCuanto } from '../../reglas/ventas/mostrador.ts';
import type { ContextoFlujo } from '../../ui/compartido/guiado/contexto.ts';
import type { DatosTicket, TicketDerivado } from './leerTicket.ts';

/** Lo que impide mover el ticket entero. */
function delTicket({ accion, renglones, enEspera }: TicketDerivado): string | null {
  if (accion === 'vaciar') return renglones === 0 ? 'El ticket ya está vacío.' : null;
  if (accion === 'retomar') return enEspera === 0 ? 'No hay ningún ticket en espera.' : null;
  if (accion !== 'esperar') return null;
  // Checked before the limit on waiting tickets, so an empty ticket gets this answer even when the
  // waiting list is full.
  if (renglones === 0) return 'El ticket está vacío: no hay nada que poner en espera.';
  return enEspera >= MAX_EN_ESPERA
    ? `Ya hay ${MAX_EN_ESPERA} tickets en espera: retoma o descarta uno en la caja.`
    : null;
}

/**
 * dicha is the form as it was worded and forma the one matched to it. Words without a match mean
 * the product lacks that form, so the answer lists the ones it has; blank words mean no form was
 * asked for.
 */
function deLaForma(p: Producto, { forma: dicha }: DatosTicket, { forma, n }: TicketDerivado) {
  if (!dicha.trim()) return null;
  if (!forma) {
    const suyas = (p.venta?.formas ?? []).map(({ nombre }) => nombre).join(', ');
    return suyas
      ? `${p.nombre} no tiene esa forma de venta. Las que tiene: ${suyas}.`
      : `${p.nombre} no tiene formas de venta: se vende suelto.`;
  }
  return Number.isInteger(n) ? null : 'Las formas van enteras: una, dos, tres…';
}

function deLaCantidad(p: Producto, { forma, pesos, n, libre }: TicketDerivado): string | null {
  // Sin precio, el dinero no dice cuántos: se pregunta.
  if (pesos > 0 && n <= 0 && !faltaPrecio(p))
    return `Con ${formatearPesos(pesos)} no alcanza ni para una pieza de ${p.nombre} (${formatearPesos(p.precio)}).`;
  // n counts forms when there is one, so it is converted before comparing: 2 forms of 6 need 12
  // units, which a libre of 10 refuses. Without a form the factor is 1.
  if (redondearCantidad(n * (forma?.cantidadBase ?? 1)) <= libre) return null;
  return libre > 0
    ? `Solo quedan ${escribirCantidad(libre)} de ${p.nombre} sin apartar.`
    : `Ya no queda ${p.nombre}.`;
}

/**
 * A precio of 0 counts as no agreed price, so neither of the first two objections applies to it.
 */
function delPrecio(p: Producto, { accion, forma, pesos, precio }: TicketDerivado): string | null {
  if (precio && forma) return 'Un precio pactado no se combina con una forma: la forma ya trae su precio.';
  if (precio && pesos > 0) return 'Por dinero ya se cobra lo que se pidió: no lleva otro precio.';
  // True only when adding with no form, no agreed price, no amount of money and no price on the
  // product: nothing would give the line a value.
  const saldriaGratis = accion === 'agregar' && !forma && !precio && pesos === 0 && faltaPrecio(p);
  return saldriaGratis && seEligeCuanto(p)
    ? `${p.nombre} no tiene precio fijo: dime cuánto lleva y cuánto le cobras.`
    : null;
}

/** Por qué la caja no puede hacer eso con el ticket abierto; null si puede. */
export function porQueNoSeMueve(
  datos: DatosTicket,
  d: TicketDerivado,
  { caja, cobroEnCurso }: ContextoFlujo,
): string | null {
  const { accion, p, lineas, linea } = d;
  if (!caja.abierta) return 'Sin caja abierta no se cobra, así que no armo el ticket. Abre la caja primero.';
  if (cobroEnCurso) return 'Hay un cobro a medias en la caja: termínalo primero.';
  // Without a product, delTicket also answers null for the product actions, so nothing is objected
  // before one is chosen.
  if (!p || accion === 'esperar' || accion === 'retomar' || accion === 'vaciar') return delTicket(d);
  if (accion === 'quitar') return lineas.length === 0 ? `${p.nombre} no está en el ticket.` : null;
  // exacta needs a line that is already there; without it, the answer offers to add the product
  // instead.
  if (datos.exacta && !linea) return `${p.nombre} no está en el ticket: dime si lo agrego.`;
  return deLaForma(p, datos, d) ?? deLaCantidad(p, d) ?? delPrecio(p, d);
}

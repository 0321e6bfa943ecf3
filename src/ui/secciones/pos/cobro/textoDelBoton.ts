/*
 * Picks the label of the big button from the payment step and customer, putting whatever blocks
 * the charge before the amounts.
 */
import { formatearCentavos } from '../../../../base/formatos.ts';
import { nombreCliente } from '../../../../reglas/clientes/ficha.ts';
import type { CobroDelTicket } from './useCobro.ts';

/** El botón dice siempre lo que va a pasar, o lo que falta. */
export function textoDelBoton({ aFiado, paso, cliente }: CobroDelTicket): string {
  const { aplicadoC, aDeberC, nC, parcial } = paso;
  if (!aFiado) {
    return parcial ? `Abonar ${formatearCentavos(nC)} y elegir otro método` : 'Finalizar compra';
  }
  // Goes before `bloqueado`, which is also true for a repeated name; reversed, the request for a
  // reference would not appear.
  if (cliente.repetido) return 'Escribe una referencia';
  if (cliente.bloqueado) return cliente.esNuevo ? 'Escribe cómo se llama' : 'Elige a quién se le fía';
  if (aDeberC === 0) return 'Finalizar compra · sin deuda';
  if (aplicadoC > 0) return `Cobrar ${formatearCentavos(aplicadoC)} y fiar ${formatearCentavos(aDeberC)}`;
  const pasa = cliente.cuentaConLimite.pasa ? ' · pasa su límite' : '';
  // Until a new customer is registered there is no `elegido`, so the name comes from the form.
  return `Fiar ${formatearCentavos(aDeberC)} a ${nombreCliente(cliente.elegido ?? cliente.ficha)}${pasa}`;
}

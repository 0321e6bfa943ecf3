/*
 * Defines the guided flow that closes a customer's whole debt, either as a loss or with the
 * owner's own money. derivar reads the balance from the customer, and the summary, the objection
 * and the messages quote that one figure. ejecutar sends the store only the customer's id and the
 * mode, not the amount.
 */
import { redondearPesos } from '../../base/dinero.ts';
import { formatearPesos } from '../../base/formatos.ts';
import type { Cliente } from '../../base/tipos/clientes.ts';
import type { IdDe, Pesos } from '../../base/tipos/comunes.ts';
import { nombreCliente } from '../../reglas/clientes/ficha.ts';
import { idDe, unaDe } from '../../ui/compartido/guiado/lecturas.ts';
import { type FlujoGuiado, noSeHizo, seHizo } from '../../ui/compartido/guiado/tipos.ts';
import { PASOS_PERDONAR } from './perdonar.pasos.tsx';

export type DatosPerdon = {
  clienteId: IdDe<'cliente'> | null;
  /** La tienda la pierde, o el dueño pone el dinero. */
  modo: 'absorber' | 'poner' | null;
};

export interface PerdonDerivado {
  cliente: Cliente | null;
  /**
   * Rounded, and also 0 when there is no customer, so cliente has to be checked before reading 0
   * as "owes nothing".
   */
  deuda: Pesos;
}

/** Un cliente ya no va a pagar lo que debe. */
export const FLUJO_PERDONAR: FlujoGuiado<DatosPerdon, PerdonDerivado> = {
  id: 'perdonar',
  titulo: 'Perdonar una deuda',
  rapido: false,
  exito: 'Deuda perdonada',
  pasos: PASOS_PERDONAR,
  // A mode other than these two is dropped, which leaves the question unanswered.
  inicial: ({ clienteId, modo }) => ({
    clienteId: idDe(clienteId),
    modo: unaDe(modo, ['absorber', 'poner']),
  }),
  derivar({ clienteId }, { clientes }) {
    const cliente = clientes.find(({ id }) => id === clienteId) ?? null;
    return { cliente, deuda: redondearPesos(cliente?.deuda ?? 0) };
  },
  // Until modo is chosen, the second line is labelled as a loss but carries no amount, since its
  // value needs both the customer and the mode.
  resumen: ({ modo }, { cliente, deuda }) => [
    {
      clave: 'cliente',
      etiqueta: 'Cliente',
      valor: cliente && nombreCliente(cliente),
      detalle: `Debe ${formatearPesos(deuda)}`,
      fuerte: true,
    },
    {
      clave: 'modo',
      etiqueta: modo === 'poner' ? 'Tú pones' : 'Pérdida',
      valor: cliente && modo && formatearPesos(deuda),
      tono: modo === 'poner' ? 'ok' : 'warn',
    },
  ],
  // Permission goes first, before anything is said about the customer's balance. Only "poner"
  // needs an open till, because that money enters the drawer; a loss can be absorbed with it
  // closed.
  objecion({ modo }, { cliente, deuda }, { esDueno, caja }) {
    if (!esDueno) return 'Perdonar una deuda lo hace el dueño o quien tenga ese permiso.';
    if (cliente && deuda <= 0) return `${cliente.nombre} no te debe nada ahora mismo.`;
    return modo === 'poner' && !caja.abierta
      ? 'La caja está cerrada y ese dinero entra al cajón. Ábrela en Flujo de caja, o absorbe la pérdida.'
      : null;
  },
  ejecutar(tienda, { modo }, { cliente, deuda }) {
    // The checks short-circuit, so the store is not called without a customer and a mode. Its own
    // refusal ends in the same message.
    if (!cliente || !modo || !tienda.perdonarDeuda(cliente.id, { modo }))
      return noSeHizo('No se pudo perdonar la deuda, así que no se tocó nada.');
    return seHizo(
      modo === 'poner'
        ? `La deuda de ${cliente.nombre} quedó pagada con ${formatearPesos(deuda)} tuyos.`
        : `Perdonaste ${formatearPesos(deuda)} a ${cliente.nombre}. Quedó como pérdida.`,
      { modulo: 'fiado', clienteId: cliente.id, etiqueta: cliente.nombre },
    );
  },
  hecho: (_, { cliente, deuda }) => (cliente ? `${formatearPesos(deuda)} de ${cliente.nombre}` : ''),
};

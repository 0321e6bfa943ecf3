/*
 * Builds the orders the credit book can be sorted by, each with the value it compares and a label
 * for either direction. They are made from the shop's credit settings because urgency is measured
 * against them, so new settings call for a new list.
 */
import type { ClienteConAtraso } from '../../../base/tipos/clientes.ts';
import type { ConfigTienda } from '../../../base/tipos/config.ts';
import { urgenciaDeCliente } from '../../../reglas/clientes/riesgo.ts';
import type { OrdenDeLista } from '../../componentes/listas/useLista.ts';

/** Qué tan urgente es cada cuenta depende de lo que la tienda tolera. */
export const ORDENES_LIBRETA = (fiado: ConfigTienda['fiado']): readonly OrdenDeLista<ClienteConAtraso>[] => [
  {
    id: 'urgencia',
    label: 'Urgencia',
    // The current time is taken at each evaluation, not when the list is built.
    valor: (c) => urgenciaDeCliente(c, fiado, new Date()),
    desc: 'Los más urgentes primero',
    asc: 'Los más tranquilos primero',
  },
  {
    id: 'deuda',
    label: 'Cuánto debe',
    valor: (c) => c.deuda,
    desc: 'De mayor deuda a menor',
    asc: 'De menor deuda a mayor',
  },
  {
    id: 'dias',
    label: 'Días sin pagar',
    // Without a count it is taken as 0, which places the client beside those who paid recently.
    valor: (c) => c.diasSinPagar ?? 0,
    desc: 'Los que llevan más sin pagar',
    asc: 'Los que pagaron hace poco',
  },
  {
    id: 'nombre',
    label: 'Nombre',
    valor: (c) => c.nombre,
    desc: 'De la Z a la A',
    asc: 'De la A a la Z',
  },
];

import { aCentavos, aPesos } from '../../base/dinero.ts';
import type { Cliente } from '../../base/tipos/clientes.ts';
import type { Pesos } from '../../base/tipos/comunes.ts';

type ConDeuda = Pick<Cliente, 'deuda'>;

/** Lo que deben entre todos. Quien pagó lo mismo en dos cajas tiene dinero a favor, y no le baja la deuda a los demás. */
export const loQueDeben = (clientes: readonly ConDeuda[]): Pesos =>
  aPesos(clientes.reduce((suma, { deuda }) => suma + Math.max(0, aCentavos(deuda)), 0));

export const aFavorDe = ({ deuda }: ConDeuda): Pesos => aPesos(Math.max(0, -aCentavos(deuda)));

/** La cifra que encabeza su cuenta. */
export const saldoDeCuenta = (cliente: ConDeuda): { nombre: string; monto: Pesos } => {
  const aFavor = aFavorDe(cliente);
  return aFavor > 0
    ? { nombre: 'A su favor', monto: aFavor }
    : { nombre: 'Debe ahora', monto: cliente.deuda };
};

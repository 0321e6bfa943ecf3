import type { AbonoCliente, Cliente } from '../../../base/tipos/clientes.ts';
import {
  armarComprobanteAbono,
  armarEstadoDeCuentaTicket,
  imprimirEnTicketera,
  mensajeDeAparato,
  useAparatosListos,
} from '../../../state/aparatos/index.ts';

/** Lo que el cliente se lleva impreso: el comprobante de un abono o, sin él, su estado de cuenta. */
export interface PapelDeFiado {
  cliente: Cliente;
  abono?: AbonoCliente;
  negocio: string;
  telefono: string;
}

export type ResultadoDeImprimir = { ok: true } | { ok: false; mensaje: string };

export type Ticketera = (papel: PapelDeFiado) => Promise<ResultadoDeImprimir>;

const imprimirPapel: Ticketera = async ({ cliente, abono, ...datos }) => {
  const resultado = await imprimirEnTicketera(
    abono ? armarComprobanteAbono(cliente, abono, datos) : armarEstadoDeCuentaTicket(cliente, datos),
  );
  return resultado.ok ? { ok: true } : { ok: false, mensaje: mensajeDeAparato(resultado) };
};

/** La ticketera de esta computadora, o null si no hay una lista: entonces la libreta no ofrece imprimir. */
export const useTicketera = (): Ticketera | null => (useAparatosListos().ticketera ? imprimirPapel : null);

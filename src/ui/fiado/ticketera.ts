import type { AbonoCliente, Cliente } from '../../base/tipos/clientes';

/** Lo que el cliente se lleva impreso: el comprobante de un abono o, sin él, su estado de cuenta. */
export interface PapelDeFiado {
  cliente: Cliente;
  abono?: AbonoCliente;
  negocio: string;
  telefono: string;
}

export type ResultadoDeImprimir = { ok: true } | { ok: false; mensaje: string };

export type Ticketera = (papel: PapelDeFiado) => Promise<ResultadoDeImprimir>;

/**
 * La ticketera de esta computadora, o null si no hay una lista: entonces la libreta no ofrece imprimir. Todo lo
 * que la libreta pide a los aparatos pasa por aquí.
 */
export const useTicketera = (): Ticketera | null => null;

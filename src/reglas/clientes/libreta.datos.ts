import { NOMBRE_METODO_PAGO } from '../../base/metodosPago.ts';
import type { AbonoCliente, MetodoAbono } from '../../base/tipos/clientes.ts';

/** Con qué se puede abonar: una deuda no se paga fiando. */
export const METODOS_ABONO: readonly MetodoAbono[] = ['efectivo', 'tarjeta', 'transferencia'];

export const NOMBRES_METODO_ABONO: Readonly<Record<MetodoAbono, string>> = {
  efectivo: NOMBRE_METODO_PAGO.efectivo,
  tarjeta: NOMBRE_METODO_PAGO.tarjeta,
  transferencia: NOMBRE_METODO_PAGO.transferencia,
};

export const NOMBRES_PERDON: Readonly<Record<NonNullable<AbonoCliente['perdon']>, string>> = {
  absorbida: 'Deuda perdonada',
  dueno: 'Deuda pagada por el dueño',
};

/** Con cuántos días de anticipación se avisa que un cliente quedó de pagar. */
export const DIAS_AVISO_PAGO = 3;

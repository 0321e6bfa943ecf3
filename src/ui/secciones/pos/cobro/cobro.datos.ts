/*
 * Fixed data for the payment panel: the key and icon of each method, and the amounts marked as
 * bills.
 */
import type { MetodoPago } from '../../../../base/tipos/ventas.ts';
import {
  IconBanco,
  IconBook,
  IconCash,
  type Icono,
  IconTarjeta,
} from '../../../componentes/iconos/iconos.ts';

export const METODO_EFECTIVO = 'efectivo';

/**
 * Typed by MetodoPago, so a new method fails to compile without an entry. Keys are uppercase
 * because they are compared after toUpperCase.
 */
export const BOTONES_DE_COBRO: Readonly<Record<MetodoPago, { tecla: string; icono: Icono }>> = {
  efectivo: { tecla: 'E', icono: IconCash },
  tarjeta: { tecla: 'T', icono: IconTarjeta },
  transferencia: { tecla: 'R', icono: IconBanco },
  fiado: { tecla: 'F', icono: IconBook },
};

/** Los billetes que llevan su color en el botón. */
export const BILLETES: ReadonlySet<number> = new Set([20, 50, 100, 200, 500, 1000]);

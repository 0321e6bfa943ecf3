import type { MetodoPago } from '../../../../base/tipos/ventas.ts';
import { IconBanco, IconBook, IconCash, type Icono, IconTarjeta } from '../../../piezas/iconos/iconos.ts';

export const METODO_EFECTIVO = 'efectivo';

export interface MetodoDeCobro {
  id: MetodoPago;
  tecla: string;
  icono: Icono;
}

/** El efectivo se ofrece siempre; los demás, según la configuración y los permisos. */
export const EFECTIVO: MetodoDeCobro = { id: METODO_EFECTIVO, tecla: 'E', icono: IconCash };

export const METODOS_COBRO: readonly MetodoDeCobro[] = [
  { id: 'tarjeta', tecla: 'T', icono: IconTarjeta },
  { id: 'transferencia', tecla: 'R', icono: IconBanco },
  { id: 'fiado', tecla: 'F', icono: IconBook },
];

/** Los billetes que llevan su color en el botón. */
export const BILLETES: ReadonlySet<number> = new Set([20, 50, 100, 200, 500, 1000]);

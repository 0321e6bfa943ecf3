import { sumarPesos } from '../../base/dinero.ts';
import type { Pesos } from '../../base/tipos/comunes.ts';
import type { Venta } from '../../base/tipos/ventas.ts';

/** El efectivo que dio el cliente, aunque lo diera en varias partes: `recibido` solo dice la última. */
export function efectivoEntregado({
  pagos,
  recibido,
  cambio,
}: Pick<Venta, 'pagos' | 'recibido' | 'cambio'>): Pesos {
  const enEfectivo = (pagos ?? []).filter(({ metodo }) => metodo === 'efectivo').map(({ monto }) => monto);
  return enEfectivo.length > 0 ? sumarPesos([...enEfectivo, cambio]) : recibido;
}

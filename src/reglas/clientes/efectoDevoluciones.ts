import { aCentavos, aPesos } from '../../base/dinero.ts';
import { formatearPesos } from '../../base/formatos.ts';
import type { Pesos } from '../../base/tipos/comunes.ts';
import type { Devolucion } from '../../base/tipos/devoluciones.ts';

/** Lo que las devoluciones de un periodo le hicieron a la venta y a la ganancia. */
export interface EfectoDevoluciones {
  /** Negativa cuando regresó dinero a los clientes. */
  venta: Pesos;
  ganancia: Pesos;
  veces: number;
}

export function efectoDeDevoluciones(
  devoluciones: readonly Devolucion[],
  desde: Date | number,
  hasta: Date | number,
): EfectoDevoluciones {
  let [ventaC, gananciaC, veces] = [0, 0, 0];
  for (const { hora, ventaExtra, gananciaExtra } of devoluciones) {
    if (hora.valueOf() < desde.valueOf() || hora.valueOf() > hasta.valueOf()) continue;
    if (!ventaExtra && !gananciaExtra) continue;
    ventaC += aCentavos(ventaExtra);
    gananciaC += aCentavos(gananciaExtra);
    veces++;
  }
  return { venta: aPesos(ventaC), ganancia: aPesos(gananciaC), veces };
}

/** Lo que se le dio al cliente, haya salido del cajón o no. */
export const dineroDevuelto = (devolucion: Devolucion): Pesos =>
  aPesos(aCentavos(devolucion.dineroFuera) + aCentavos('plan' in devolucion ? devolucion.plan?.fuera : 0));

/** Su renglón en un documento donde lo vendido ya las trae. */
export const DEVOLUCIONES_INCLUIDAS = 'Devoluciones y cambios, ya incluidos';

type EfectoEnVenta = Pick<EfectoDevoluciones, 'venta'>;

export const ventaSinDevoluciones = (monto: Pesos, { venta }: EfectoEnVenta): Pesos =>
  aPesos(aCentavos(monto) - aCentavos(venta));

export const textoDevolucionesVenta = ({ venta }: EfectoEnVenta): string =>
  venta < 0
    ? `Aparte, devolviste ${formatearPesos(-venta)}.`
    : `Aparte, por cambios entraron ${formatearPesos(venta)}.`;

/** Para una cifra que ya las trae: junto a la que no, parecería que una de las dos está mal. "" si nada cambió. */
export function textoYaConDevoluciones({ venta }: EfectoEnVenta): string {
  if (!venta) return '';
  return venta < 0
    ? `ya sin los ${formatearPesos(-venta)} que devolviste`
    : `con los ${formatearPesos(venta)} que entraron por cambios`;
}

export const textoDevolucionesGanancia = ({ ganancia }: Pick<EfectoDevoluciones, 'ganancia'>): string =>
  ganancia < 0
    ? `Las devoluciones le restaron ${formatearPesos(-ganancia)}.`
    : `Los cambios le sumaron ${formatearPesos(ganancia)}.`;

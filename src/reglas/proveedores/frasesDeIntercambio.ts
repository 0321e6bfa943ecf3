/*
 * Turns the outcome of a swap into closing sentences: debt reduced, balance the supplier still
 * owes, change in the purchase total and goods still set aside. Each sentence is added only when
 * its condition holds, so the list can be empty.
 */
import { aCentavos } from '../../base/dinero.ts';
import { formatearCantidad, formatearCentavos, formatearPesos } from '../../base/formatos.ts';
import type { Centavos } from '../../base/tipos/comunes.ts';
import type { Intercambio, PlanIntercambio, Recepcion } from '../../base/tipos/proveedores.ts';
import { fechaDeCompra } from './apartados.ts';
import { TEXTOS_COBRO_SALDO } from './intercambios.datos.ts';

type Cuentas = Pick<PlanIntercambio, 'compra' | 'aFavor' | 'cobro' | 'resto' | 'diferencia' | 'favor'>;

/** Lo que dice un cambio de la cuenta con el proveedor y de lo que sigue apartado. Van al final de sus textos. */
export function frasesDeLaCuenta(
  { nombre, base, proveedorNombre }: Intercambio,
  recepcion: Recepcion | null,
  { compra, aFavor, cobro, resto, diferencia, favor }: Cuentas,
): string[] {
  const frases: string[] = [];
  // A difference in the store's favor is negative, so negating it gives the whole credit; what
  // remains as `aFavor` is then removed. With -100 and 40, 10000 - 4000 leaves 6000 cents, read as
  // $60.00.
  const bajaC: Centavos = -aCentavos(diferencia) - aCentavos(aFavor);
  // Money already handed over or written off as a loss leaves nothing on account to describe.
  const quedaEnCuenta = favor && favor !== 'dio' && favor !== 'perdida';
  if (quedaEnCuenta && compra && bajaC > 0)
    frases.push(`Te baja ${formatearCentavos(bajaC)} de lo que le debes.`);
  if (quedaEnCuenta && cobro)
    frases.push(
      `${proveedorNombre} te queda debiendo ${formatearPesos(aFavor)}: ${TEXTOS_COBRO_SALDO[cobro]}.`,
    );
  if (recepcion && compra && compra.totalAntes !== compra.totalDespues) {
    const [antes, despues] = [formatearPesos(compra.totalAntes), formatearPesos(compra.totalDespues)];
    frases.push(`La compra del ${fechaDeCompra(recepcion.fecha)} pasa de ${antes} a ${despues}.`);
  }
  if (resto > 0) {
    const siguen = resto === 1 ? 'Sigue pendiente' : 'Siguen pendientes';
    frases.push(`${siguen} ${formatearCantidad(resto, base)} de ${nombre}.`);
  }
  return frases;
}

/*
 * Works out how much of an exchange's credit is still owed and records what reduces it: discounts
 * on purchases, payments and write-offs. Amounts are compared and added in whole centavos and
 * turned back into pesos for storage or display. The pending balance feeds the filters, the totals
 * and the check on a payment, so they agree on what is open. Functions that change a balance
 * return a new record and leave the one they received untouched, so the caller has to keep the
 * result.
 */
import { aCentavos, aPesos, cifraPositiva } from '../../base/dinero.ts';
import { formatearPesos } from '../../base/formatos.ts';
import type { Centavos, Escrito, IdDe, Milisegundos, Pesos } from '../../base/tipos/comunes.ts';
import type { CobroSaldo, FormaDeCobroSaldo, Intercambio } from '../../base/tipos/proveedores.ts';
import { type DestinoDelDinero, problemaDelDestino } from './destinoDelDinero.ts';
import { TEXTOS_COBRO_SALDO } from './intercambios.datos.ts';

/** Lo que un proveedor le debe a la tienda por un cambio o una devolución, hasta que lo paga. */

const aFavorC = ({ plan }: Pick<Intercambio, 'plan'>): Centavos =>
  plan && 'aFavor' in plan ? aCentavos(plan.aFavor) : 0;

/**
 * A missing plan, a plan without credit and a credit with no chosen form all fall back to
 * 'aparte'.
 */
export const formaDeCobro = ({ plan }: Intercambio): FormaDeCobroSaldo =>
  (plan && 'aFavor' in plan && plan.cobro) || 'aparte';

/** "te lo paga aparte". */
export const textoDelCobro = (intercambio: Intercambio): string =>
  TEXTOS_COBRO_SALDO[formaDeCobro(intercambio)];

/**
 * A settled record owes 0 whatever its figures say. Otherwise used and lost amounts are both
 * subtracted and the result stops at 0: with 100 in favour, 70 used and 40 lost, the raw -10
 * becomes 0.
 */
export const saldoPendienteCentavos = (intercambio: Intercambio): Centavos =>
  intercambio.saldado
    ? 0
    : // Lo perdido no vuelve a deberse porque otra caja, sin saberlo, cobrara una parte.
      Math.max(0, aFavorC(intercambio) - aCentavos(intercambio.usado) - aCentavos(intercambio.perdidaSaldo));

/** Lo que varias cajas usaron, o dieron por perdido, y ya no había. */
export const contadoDeMas = (saldo: Pick<Intercambio, 'plan' | 'usado' | 'perdidaSaldo'>): Pesos =>
  aPesos(Math.max(0, aCentavos(saldo.usado) + aCentavos(saldo.perdidaSaldo) - aFavorC(saldo)));

export const saldoPendiente = (intercambio: Intercambio): Pesos =>
  aPesos(saldoPendienteCentavos(intercambio));

/** Los que aún deben algo, del más viejo al más nuevo. */
export const saldosAFavor = (
  intercambios: readonly Intercambio[],
  proveedorId?: IdDe<'proveedor'> | null,
): Intercambio[] =>
  intercambios
    .filter((i) => (!proveedorId || i.proveedorId === proveedorId) && saldoPendienteCentavos(i) > 0)
    .sort((a, b) => (a.hechoEn ?? 0) - (b.hechoEn ?? 0));

/**
 * Adds centavos and converts once at the end, so 50 and 30.10 give exactly 80.10. With no supplier
 * given, the balances of all of them are added.
 */
export const totalSaldosDeProveedor = (
  intercambios: readonly Intercambio[],
  proveedorId?: IdDe<'proveedor'> | null,
): Pesos =>
  aPesos(saldosAFavor(intercambios, proveedorId).reduce((suma, i) => suma + saldoPendienteCentavos(i), 0));

export const totalSaldosAFavor = (intercambios: readonly Intercambio[]): Pesos =>
  totalSaldosDeProveedor(intercambios);

/**
 * Adds one entry to the history and raises the used amount by the same centavos. It sets no upper
 * limit: descontarSaldos caps its share beforehand, while cobrarSaldo passes on the amount it was
 * given, which revisarCobroDeSaldo can check first.
 */
export function abonarSaldo(intercambio: Intercambio, centavos: Centavos, cobro: CobroSaldo): Intercambio {
  const usadoC: Centavos = aCentavos(intercambio.usado) + centavos;
  return {
    ...intercambio,
    usado: aPesos(usadoC),
    cobros: [...(intercambio.cobros ?? []), cobro],
    saldado: usadoC >= aFavorC(intercambio),
  };
}

/** Paga parte de una compra con los saldos del proveedor, del más viejo al más nuevo. */
export function descontarSaldos(
  intercambios: readonly Intercambio[],
  proveedorId: IdDe<'proveedor'>,
  monto: Pesos,
  fecha: Milisegundos,
): Intercambio[] {
  const cambiados = new Map<string, Intercambio>();
  // What is left of the purchase to cover. If the balances run out first, the remainder is dropped
  // and not reported to the caller.
  let restaC = aCentavos(monto);
  for (const saldo of saldosAFavor(intercambios, proveedorId)) {
    if (restaC <= 0) break;
    // Takes no more than this balance still has. A purchase of 40 against 30.10 and 50 takes 3010
    // centavos, then 990.
    const tomaC: Centavos = Math.min(restaC, saldoPendienteCentavos(saldo));
    restaC -= tomaC;
    cambiados.set(saldo.id, abonarSaldo(saldo, tomaC, { tipo: 'descuento', monto: aPesos(tomaC), fecha }));
  }
  // Puts the changed records back in their original positions, since the loop walked a filtered
  // and sorted copy. Untouched ones remain the same objects.
  return intercambios.map((i) => cambiados.get(i.id) ?? i);
}

interface CobroPorRevisar {
  item: Intercambio;
  monto: Escrito<Pesos>;
  destino: DestinoDelDinero | null;
  cajaAbierta: boolean;
}

export function revisarCobroDeSaldo({ item, monto, destino, cajaAbierta }: CobroPorRevisar): string | null {
  const montoC = aCentavos(cifraPositiva(monto));
  if (montoC <= 0) return 'Escribe cuánto te pagó.';
  // The full balance is accepted and one centavo more is not: 10001 against 10000 is refused.
  // Amount problems are reported before destination problems.
  if (montoC > saldoPendienteCentavos(item)) return `Solo te debe ${formatearPesos(saldoPendiente(item))}.`;
  return problemaDelDestino(destino, cajaAbierta);
}

interface PagoDeSaldo {
  monto: Pesos;
  destino: DestinoDelDinero;
  ahora: Milisegundos;
}

/**
 * The amount goes through centavos first, so the history entry and the used total carry the same
 * rounded figure. 'dentro' records whether the money entered the drawer.
 */
export function cobrarSaldo(intercambio: Intercambio, { monto, destino, ahora }: PagoDeSaldo): Intercambio {
  const centavos = aCentavos(monto);
  return abonarSaldo(intercambio, centavos, {
    tipo: 'pago',
    monto: aPesos(centavos),
    dentro: destino === 'cajon',
    fecha: ahora,
  });
}

/** El proveedor ya no va a pagar lo que debía. */
export function perderSaldo(intercambio: Intercambio, fecha: Milisegundos): Intercambio {
  const monto = saldoPendiente(intercambio);
  // The used amount stays as it was, which keeps money received apart from money lost: 100 with 60
  // paid ends as 60 used and 40 lost.
  return {
    ...intercambio,
    saldado: true,
    perdidaSaldo: monto,
    cobros: [...(intercambio.cobros ?? []), { tipo: 'perdida', monto, fecha }],
  };
}

/**
 * An exchange whose plan holds no credit comes back as the same object, because there is no form
 * of payment to change.
 */
export const cambiarFormaDeCobro = (intercambio: Intercambio, cobro: FormaDeCobroSaldo): Intercambio =>
  intercambio.plan && 'aFavor' in intercambio.plan
    ? { ...intercambio, plan: { ...intercambio.plan, cobro } }
    : intercambio;

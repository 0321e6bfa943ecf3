/*
 * Counter-side sale helpers: they decide whether a promotion applies and how to label it, round
 * totals, validate payments and suggest cash. Totals come in as centavos, while payment amounts
 * and bill denominations are in pesos and pass through the money helpers before comparison.
 * Nothing is stored between calls.
 */
import { aCentavos, redondearDecimales, sumarEnCentavos } from './dinero.ts';
import { formatearCentavos } from './formatos.ts';
import type { PromoProducto } from './tipos/catalogo.ts';
import type { Centavos } from './tipos/comunes.ts';

/** Tickets que caben en espera. */
export const MAX_EN_ESPERA = 5;

/** "3x2" → lleva 3, paga 2; null si no es una promoción así. */
export function leerNxM(texto: unknown): { lleva: number; paga: number } | null {
  const partes = /^(\d{1,2})x(\d{1,2})$/.exec(typeof texto === 'string' ? texto.trim() : '');
  if (!partes) return null;
  const lleva = Number(partes[1]);
  const paga = Number(partes[2]);
  // "2x2" or "3x0" matches the pattern but gives null, since a deal must charge for at least one
  // piece and fewer than taken.
  return lleva >= 2 && paga >= 1 && paga < lleva ? { lleva, paga } : null;
}

export function promoActiva(promo: PromoProducto | null | undefined, ahora: number = Date.now()): boolean {
  if (promo?.activa !== true) return false;
  const hasta = promo.hasta;
  // A missing, zero, negative or NaN limit means no expiry; the limit instant itself still counts.
  return typeof hasta !== 'number' || !(hasta > 0) || ahora <= hasta;
}

export function etiquetaPromo(promo: PromoProducto | null | undefined): string {
  if (!promo) return '';
  const nxm = leerNxM(promo.tipo);
  const valor = Number(promo.valor) || 0;
  if (nxm) return `${nxm.lleva}x${nxm.paga}`;
  if (promo.tipo === 'precio') return 'Precio especial';
  if (promo.tipo === 'descuento') return `−${valor}%`;
  if (promo.tipo === 'paquete') {
    return `${redondearDecimales(promo.piezas, 0)} por ${formatearCentavos(aCentavos(valor))}`;
  }
  return promo.etiqueta || 'Promoción';
}

/** Centavos que faltan para el siguiente peso, si los del total llegan al umbral. */
export function centavosRedondeo(totalC: Centavos, umbral?: number): number {
  // A zero or absent threshold becomes 50; the clamp keeps it between 1 and 99.
  const minimo = Math.min(99, Math.max(1, Math.round(umbral || 50)));
  if (!(totalC > 0)) return 0;
  const sueltos = totalC % 100;
  return sueltos === 0 || sueltos < minimo ? 0 : 100 - sueltos;
}

export const pagosCuadran = (totalC: Centavos, pagos: readonly { monto: number }[]): boolean =>
  sumarEnCentavos(pagos.map((p) => p.monto)) === totalC && pagos.every((p) => aCentavos(p.monto) >= 0);

/** Con qué billetes es probable que pague: los redondos que siguen a lo que falta. */
export function sugerenciasEfectivo(
  restanteC: Centavos,
  denominaciones: readonly number[],
  cuantas = 4,
): number[] {
  const falta = Math.round(restanteC);
  if (!(falta > 0) || !Array.isArray(denominaciones)) return [];
  // With 13750 due, the 100 and 200 bills both give 20000, which the Set merges; exact multiples
  // are dropped.
  const montosC = denominaciones
    .map(aCentavos)
    .filter((d) => d >= 2000)
    .map((d) => Math.ceil(falta / d) * d)
    .filter((m) => m > falta);
  return [...new Set(montosC)]
    .sort((a, b) => a - b)
    .slice(0, cuantas)
    .map((m) => m / 100);
}

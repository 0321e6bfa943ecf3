/**
 * Todo el dinero se suma en centavos enteros y toda cantidad en milésimas enteras.
 * Los registros guardan pesos con dos decimales; aquí se pasa de unos a otros.
 * Los nombres que terminan en `C` guardan centavos.
 */

import type { Cantidad, Centavos, Escrito, Pesos } from './tipos/comunes.ts';

const TOPE_NUMERO = 999_999_999;
/** Nadie cuenta, cobra ni paga más en una tienda: es un código que se coló. */
export const MAX_CIFRA = 9_999_999;

const sinMenosCero = (n: number) => (n === 0 ? 0 : n);

/**
 * Entero de `valor` × 10^decimales. Las mitades se deciden sobre la cifra como la escribe una persona
 * (1.005 pesos son 101 centavos, aunque en binario quede por debajo de la mitad) y se alejan del cero.
 */
export function redondearDecimales(valor: unknown, decimales: number): number {
  const n = typeof valor === 'symbol' || typeof valor === 'bigint' ? Number.NaN : Number(valor);
  if (!Number.isFinite(n)) return 0;
  const signo = n < 0 ? -1 : 1;
  const magnitud = Math.abs(n);
  if (magnitud < 1e15) {
    const producto = magnitud * 10 ** decimales;
    const entero = Math.round(producto);
    if (0.5 - Math.abs(producto - entero) > producto * 1e-14) return sinMenosCero(signo * entero);
  }
  return sinMenosCero(signo * Math.round(correrPunto(magnitud, decimales)));
}

function correrPunto(magnitud: number, lugares: number): number {
  if (magnitud >= 1e15) return magnitud * 10 ** lugares;
  const [mantisa, exponente] = magnitud.toExponential(14).split('e') as [string, string];
  return Number(`${mantisa}e${Number(exponente) + lugares}`);
}

export const aCentavos = (pesos: Escrito<Pesos>): Centavos => redondearDecimales(pesos, 2);
export const aMilesimas = (cantidad: Escrito<Cantidad>): number => redondearDecimales(cantidad, 3);

export function aPesos(centavos: Centavos): Pesos {
  const enteros = Math.round(Number(centavos));
  return Number.isFinite(enteros) ? sinMenosCero(enteros / 100) : 0;
}

export const redondearPesos = (pesos: Escrito<Pesos>): Pesos => aPesos(aCentavos(pesos));
export const redondearCantidad = (cantidad: Escrito<Cantidad>): Cantidad => aMilesimas(cantidad) / 1000;

/** Como se lee en una hoja o se cuenta de palabra: 1.255 kilos son 1.26. */
export const cantidadEnCentesimas = (cantidad: Escrito<Cantidad>): Cantidad =>
  redondearDecimales(cantidad, 2) / 100;

const NUMERO_ESCRITO = /^[+-]?(\d+\.?\d*|\.\d+)(e[+-]?\d+)?$/i;

/** El número escrito, o null. "1,5" no es un número: la coma separa miles. */
export function leerNumero(valor: unknown): number | null {
  let n: number;
  if (typeof valor === 'number') n = valor;
  else if (typeof valor === 'string') {
    const texto = valor.trim();
    if (!NUMERO_ESCRITO.test(texto)) return null;
    n = Number(texto);
  } else return null;
  return Number.isFinite(n) && Math.abs(n) <= TOPE_NUMERO ? sinMenosCero(n) : null;
}

/** Cociente entero; las mitades se alejan del cero. */
export function dividirRedondeando(numerador: number, divisor: number): number {
  const signo = numerador < 0 ? -1 : 1;
  return sinMenosCero(signo * Math.floor((2 * Math.abs(numerador) + divisor) / (2 * divisor)));
}

/** Centavos de `precioC` × `cantidad`, con un solo redondeo. */
export const importeDeCantidad = (precioC: Centavos, cantidad: Escrito<Cantidad>): Centavos =>
  dividirRedondeando(precioC * aMilesimas(cantidad), 1000);

/** Lo que vale esa cantidad a tanto cada una. */
export const pesosPorCantidad = (cadaUna: Escrito<Pesos>, cantidad: Escrito<Cantidad>): Pesos =>
  aPesos(importeDeCantidad(aCentavos(cadaUna), cantidad));

export function descontarPorcentaje(centavos: Centavos, porcentaje: number): Centavos {
  const puntosBase = Math.round(porcentaje * 100);
  return dividirRedondeando(centavos * (10_000 - puntosBase), 10_000);
}

export const sumarEnCentavos = (pesos: readonly Escrito<Pesos>[]): Centavos =>
  pesos.reduce((suma: number, monto) => suma + aCentavos(monto), 0);

export const sumarPesos = (pesos: readonly Escrito<Pesos>[]): Pesos => aPesos(sumarEnCentavos(pesos));

/** El número escrito si es mayor que cero, o null. */
export function cifraPositiva(valor: unknown): number | null {
  const n = leerNumero(valor);
  return n !== null && n > 0 ? n : null;
}

/** El dinero escrito, al centavo, desde cero; null si no se entiende o no puede ser. */
export function pesosEscritos(valor: unknown): Pesos | null {
  const n = leerNumero(valor);
  return n === null || n < 0 || n > MAX_CIFRA ? null : redondearPesos(n);
}

/** Lo que se le dice a quien escribió más de lo que puede ser; null si no. */
export const problemaDeCifra = (escrito: unknown): string | null =>
  Number(escrito) > MAX_CIFRA ? 'Es demasiado: revisa la cifra.' : null;

/** El monto escrito, si queda algo; o null: medio centavo es gratis. */
export const pesosPositivos = (valor: Escrito<Pesos>): Pesos | null => pesosEscritos(valor) || null;

/** El número escrito si es entero, o null. */
export function enteroONulo(valor: unknown): number | null {
  const n = leerNumero(valor);
  return Number.isInteger(n) ? n : null;
}

/** La cantidad escrita, a la milésima, si queda algo; o null. */
export function cantidadPositiva(valor: Escrito<Cantidad>): Cantidad | null {
  const cantidad = redondearCantidad(cifraPositiva(valor));
  return cantidad > 0 ? cantidad : null;
}

/** Las piezas van enteras; lo que se pesa o se mide puede llevar fracción. */
export const enterosSiPieza = (base: string, cantidad: number): boolean =>
  base !== 'pieza' || Number.isInteger(cantidad);

const MONTO_ESCRITO = /^(?=.*\d)(?:\d{1,3}(?:,\d{3})+|\d*)(?:\.\d*)?$/;

/** Pesos escritos a mano ("$1,234.50"), o null si no se entienden o son negativos. */
export function leerMonto(valor: unknown): Pesos | null {
  let n: number;
  if (typeof valor === 'number') n = valor;
  else if (typeof valor === 'string') {
    const texto = valor.trim().replace(/^\$\s*/, '');
    if (!MONTO_ESCRITO.test(texto)) return null;
    n = Number(texto.replaceAll(',', ''));
  } else return null;
  if (!Number.isFinite(n) || n < 0) return null;
  const centavos = aCentavos(n);
  return Number.isSafeInteger(centavos) ? centavos / 100 : null;
}

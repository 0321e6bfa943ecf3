import { redondearPesos } from './dinero.ts';
import { claveDia, diasEntre, dosCifras } from './fechas.ts';
import type { Cantidad, Centavos, Escrito, Pesos } from './tipos/comunes.ts';

/** Lo que se lee en lugar de una cifra tapada. */
export const OCULTO = '•••';
/** En el lugar de una cifra que saldría falsa: todavía no llega todo lo que suma. */
export const SUMANDO = 'Sumando…';
export const SUMANDO_LA_LIBRETA = 'Sumando la libreta…';
/** Lo mismo, donde solo cabe la cifra. */
export const CIFRA_PENDIENTE = '…';

/** Hacer uno toma un rato, y al abrir la tienda se iría antes de pedir sus datos: cada uno se hace al usarse. */
function alUsarse<T extends object>(hacer: () => T): () => T {
  let hecho: T | undefined;
  return () => {
    hecho ??= hacer();
    return hecho;
  };
}

const pesos = alUsarse(() => new Intl.NumberFormat('es-MX', { style: 'currency', currency: 'MXN' }));
// Con a.m. y p.m., como se dice en México; también en la pantalla.
const hora = alUsarse(() => new Intl.DateTimeFormat('es-MX', { hour: '2-digit', minute: '2-digit' }));
const fechaCorta = alUsarse(
  () => new Intl.DateTimeFormat('es-MX', { weekday: 'short', day: 'numeric', month: 'long' }),
);
const fechaLarga = alUsarse(
  () => new Intl.DateTimeFormat('es-MX', { weekday: 'long', day: 'numeric', month: 'long' }),
);
const fechaMinima = alUsarse(() => new Intl.DateTimeFormat('es-MX', { day: '2-digit', month: 'short' }));
const diaYMes = alUsarse(() => new Intl.DateTimeFormat('es-MX', { day: 'numeric', month: 'long' }));
const fechaCompleta = alUsarse(() => new Intl.DateTimeFormat('es-MX', { dateStyle: 'long' }));
const fechaConTodo = alUsarse(() => new Intl.DateTimeFormat('es-MX', { dateStyle: 'full' }));

/** "$1,234.50"; lo que no es un número se lee "$0.00". */
export const formatearPesos = (monto: Escrito<Pesos>): string =>
  pesos().format(typeof monto === 'number' && Number.isFinite(monto) ? redondearPesos(monto) : 0);

/** Dinero como se escribe en un campo: "18.50". */
export const escribirPesos = (monto: Pesos): string => redondearPesos(monto).toFixed(2);

/**
 * "+$50.00", "−$50.00"; en una columna de entradas y salidas el signo va separado: "− $50.00". Una salida de cero
 * (`-monto`) también lleva su signo.
 */
export const pesosConSigno = (monto: Pesos, separador = ''): string =>
  `${monto < 0 || Object.is(monto, -0) ? '−' : '+'}${separador}${formatearPesos(Math.abs(monto))}`;

/** "32.5%", "−5.5%". */
export function formatearPorcentaje(porcentaje: number): string {
  const cuanto = Math.abs(porcentaje).toFixed(1);
  return `${porcentaje < 0 && cuanto !== '0.0' ? '−' : ''}${cuanto}%`;
}

/** Centavos (no negativos) como dinero. */
export const formatearCentavos = (centavos: Centavos): string => formatearPesos(centavos / 100);

const CORTAS: Record<string, string> = { kg: 'kg', kilo: 'kg', litro: 'L', metro: 'm' };

/** Cantidad en su forma más corta, sin ceros de más ni separador de miles: 12, 0.75. */
export const escribirCantidad = (cantidad: Cantidad): string => {
  const n = Math.round(cantidad * 1000) / 1000;
  return Number.isFinite(n)
    ? n
        .toFixed(3)
        .replace(/\.?0+$/, '')
        .replace(/^-0$/, '0')
    : '0';
};

/** "1.5 kg", "2 pz". */
export const formatearCantidad = (cantidad: Cantidad, unidad?: string | null): string =>
  `${escribirCantidad(cantidad)} ${CORTAS[unidad ?? ''] ?? 'pz'}`;

export const fechaHoyLarga = (ahora: Date = new Date()): string => fechaLarga().format(ahora);
export const formatearHora = (fecha: Date = new Date()): string => hora().format(fecha);
export const formatearFecha = (fecha: Date = new Date()): string => fechaCorta().format(fecha);
export const fechaYHora = (cuando: Date): string => `${formatearFecha(cuando)} ${formatearHora(cuando)}`;
/** "05-nov". */
export const fechaBreve = (fecha: Date | number): string => fechaMinima().format(fecha);
/** "5 de noviembre". */
export const fechaSinAnio = (fecha: Date | number): string => diaYMes().format(fecha);
/** "5 de noviembre de 2026". */
export const fechaConAnio = (fecha: Date | number): string => fechaCompleta().format(fecha);
/** "jueves, 5 de noviembre de 2026". */
export const fechaConDiaYAnio = (fecha: Date | number): string => fechaConTodo().format(fecha);

/** "07/03". */
export const fechaDiaMes = (fecha: Date): string =>
  `${dosCifras(fecha.getDate())}/${dosCifras(fecha.getMonth() + 1)}`;

/** La hora; si no fue el día del que se habla, también cuál: "07:43 a.m. del 27/12". */
export const horaVistaDesde = (dia: Date, fecha: Date): string =>
  formatearHora(fecha) + (claveDia(dia) === claveDia(fecha) ? '' : ` del ${fechaDiaMes(fecha)}`);

export function haceCuantosDias(fecha?: Date | number | string | null, ahora: Date = new Date()): string {
  if (!fecha) return 'sin fecha';
  const dias = diasEntre(new Date(fecha), ahora);
  if (Number.isNaN(dias)) return 'sin fecha';
  if (dias <= 0) return 'hoy';
  return dias === 1 ? 'ayer' : `hace ${dias} días`;
}

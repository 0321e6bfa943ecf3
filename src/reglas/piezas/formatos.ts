import { escribirCantidad, formatearPesos } from '../../base/formatos.ts';
import { leerCifra } from './leerPieza.ts';
import type { FormatoValor } from './tipos.ts';

const aUnDecimal = (n: number): number => Math.round(n * 10) / 10;

/** "12.0": siempre con su decimal. */
export const unDecimal = (n: number): string => aUnDecimal(n).toFixed(1);

/** Cómo se escribe una cifra en las piezas, en pantalla y en papel. */
export function formatearValor(valor: unknown, formato?: FormatoValor | null): string {
  switch (formato) {
    case 'dinero':
      return formatearPesos(leerCifra(valor));
    case 'porcentaje':
      return `${unDecimal(leerCifra(valor))}%`;
    case 'entero':
      return String(Math.round(leerCifra(valor)));
    case 'cantidad':
      return escribirCantidad(leerCifra(valor));
    default:
      return String(valor ?? '');
  }
}

/** Lo mismo en corto, para los ejes y letreros de una gráfica: "$1.5 mil", "2 M". */
export function formatearEje(valor: unknown, formato?: FormatoValor | null): string {
  const n = leerCifra(valor);
  const signo = n < 0 ? '−' : '';
  const a = Math.abs(n);
  if (formato === 'porcentaje') return `${signo}${Math.round(a)}%`;
  return `${signo}${formato === 'dinero' ? '$' : ''}${enCorto(a)}`;
}

function enCorto(a: number): string {
  if (a >= 1_000_000) return `${aUnDecimal(a / 1_000_000)} M`;
  if (a >= 1000) return `${aUnDecimal(a / 1000)} mil`;
  return String(a < 10 ? aUnDecimal(a) : Math.round(a));
}

import { redondearDecimales, redondearPesos } from '../../base/dinero.ts';
import { sumarDias } from '../../base/fechas.ts';
import { formatearPorcentaje } from '../../base/formatos.ts';
import type { Cantidad, Pesos } from '../../base/tipos/comunes.ts';
import { type RangoFechas, rangoDeDias } from '../../reglas/periodo/periodo.ts';

/** Cómo se le escribe la tienda a un modelo. */

/** Lo más largo que es una lista: el retrato viaja entero con cada pregunta. */
export const TOPE_RENGLONES = 8;

const conCentavos = new Intl.NumberFormat('es-MX', { minimumFractionDigits: 2, maximumFractionDigits: 2 });

/** "$1,234.50", "$-25.00". */
export const dinero = (monto: Pesos): string => `$${conCentavos.format(redondearPesos(monto))}`;

/** "32.5%", "-5.5%": con el signo que un modelo no confunde con un guion. */
export const porcentaje = (valor: number): string => formatearPorcentaje(valor).replace('−', '-');

export const parteDe = (parte: number, entero: number): string =>
  porcentaje(entero > 0 ? (parte / entero) * 100 : 0);

export const existencia = (stock: Cantidad): number => redondearDecimales(stock, 2) / 100;

/** Los últimos `dias` días, con el de hoy. */
export const ultimosDias = (dias: number, ahora: Date): RangoFechas =>
  rangoDeDias(sumarDias(ahora, 1 - dias), ahora);

export const diaDeAyer = (ahora: Date): RangoFechas => {
  const ayer = sumarDias(ahora, -1);
  return rangoDeDias(ayer, ayer);
};

export const estaEn =
  ({ desde, hasta }: RangoFechas) =>
  (fecha: Date): boolean =>
    fecha >= desde && fecha <= hasta;

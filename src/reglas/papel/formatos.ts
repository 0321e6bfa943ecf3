import { cantidadEnCentesimas } from '../../base/dinero.ts';
import { fechaBreve } from '../../base/formatos.ts';
import type { Cantidad } from '../../base/tipos/comunes.ts';
import { unDecimal } from '../piezas/formatos.ts';
import { type ConUnidad, unidadSiSeMide } from '../productos/unidades.ts';

/** Cómo se escriben en el reporte impreso las fechas, los porcentajes y las cantidades. */

const diaYHora = new Intl.DateTimeFormat('es-MX', {
  day: '2-digit',
  month: 'short',
  hour: '2-digit',
  minute: '2-digit',
});
const enCifras = new Intl.DateTimeFormat('es-MX');

/** "05-dic". */
export const fechaDeReporte = fechaBreve;
/** "05-dic, 09:10 a.m.". */
export const fechaYHoraDeReporte = (fecha: Date | number): string => diaYHora.format(fecha);
/** "5/12/2026". */
export const fechaEnCifras = (fecha: Date | number): string => enCifras.format(fecha);

/** "28.4%", "30%". */
export const porcentaje = (n: number): string => `${Number(unDecimal(n))}%`;

/** "2.5", y "2.5 kg" si se dice de qué producto y ese se pesa o se mide. */
export const cantidadDeReporte = (cantidad: Cantidad, producto?: ConUnidad): string =>
  `${cantidadEnCentesimas(cantidad)}${producto ? unidadSiSeMide(producto) : ''}`;

/** Un nombre o un motivo como lo dejó quien lo apuntó; los registros viejos pueden no traerlo. */
export const escritoO = (texto: unknown, sinEl = '—'): string => String(texto ?? '').trim() || sinEl;

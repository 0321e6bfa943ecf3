import type { TipoMovimiento } from '../../../../base/tipos/actividad.ts';
import type { TonoDeFicha } from '../../../componentes/controles/Ficha.tsx';

export interface TipoALaVista {
  label: string;
  tono?: TonoDeFicha;
  /** Su dinero es lo que costó la mercancía, o deja calcularlo. */
  alCosto?: boolean;
}

/** Cómo se lee cada clase de la bitácora. */
export const TIPOS_MOVIMIENTO: Readonly<Record<TipoMovimiento, TipoALaVista>> = {
  reabasto: { label: 'Mercancía nueva', tono: 'ok', alCosto: true },
  merma: { label: 'Merma', tono: 'bad', alCosto: true },
  ajuste: { label: 'Ajuste de existencia', tono: 'warn', alCosto: true },
  alta: { label: 'Alta', tono: 'info', alCosto: true },
  precio: { label: 'Precio', tono: 'warn' },
  promo: { label: 'Promoción' },
  devolucion: { label: 'Devolución', tono: 'warn' },
  pago: { label: 'Pago de mercancía', alCosto: true },
  edicion: { label: 'Cambio de datos', alCosto: true },
  devolucion_proveedor: { label: 'Devolución al proveedor', tono: 'warn', alCosto: true },
  intercambio: { label: 'Intercambio', tono: 'warn', alCosto: true },
  retorno: { label: 'Regresó al estante', tono: 'ok' },
  unidad: { label: 'Cambio de unidad', tono: 'warn' },
  correccion_abono: { label: 'Abono corregido', tono: 'warn' },
  perdon: { label: 'Deuda perdonada', tono: 'bad' },
  restauracion: { label: 'Copia restaurada', tono: 'warn' },
  configuracion: { label: 'Cambio de configuración', tono: 'warn' },
};

const esConocido = (tipo: string): tipo is TipoMovimiento => Object.hasOwn(TIPOS_MOVIMIENTO, tipo);

/** Una versión más nueva puede anotar cosas que esta todavía no conoce: se leen por su clave. */
export const tipoMovimiento = (tipo: string): TipoALaVista =>
  esConocido(tipo) ? TIPOS_MOVIMIENTO[tipo] : { label: tipo, alCosto: true };

export const esTipoDeMovimiento = (tipo: string | undefined): boolean => !!tipo && esConocido(tipo);

import { aCentavos, aPesos } from '../../base/dinero.ts';
import type { Centavos, Pesos } from '../../base/tipos/comunes.ts';

/** Con qué dinero se paga algo: el del cajón, otro, o parte y parte. */
export interface OrigenDinero {
  modo: 'caja' | 'mixto' | 'externo';
  /** Lo escrito para la parte del cajón; vacío es todo lo que se pueda. */
  delCaja: string;
  fuente: string;
}

const VENTAS_GUARDADAS = 'Ventas guardadas de días anteriores';

export const FUENTES_OTRO_DINERO: readonly string[] = [
  VENTAS_GUARDADAS,
  'Aportación de capital del dueño',
  'Prestado por alguien más',
];

export const ORIGEN_DINERO_INICIAL: OrigenDinero = { modo: 'caja', delCaja: '', fuente: VENTAS_GUARDADAS };

export interface RepartoDelPago {
  /** El que de verdad aplica: el cajón no da más de lo que tiene. */
  modo: OrigenDinero['modo'];
  desdeCaja: Pesos;
  externo: Pesos;
  /** Lo más que el cajón puede poner. */
  tope: Pesos;
  fuente: string | null;
}

interface PagoPorPartir {
  totalC: Centavos;
  /** Lo más que el cajón puede poner. */
  topeC: Centavos;
  /** Lo que se quiere tomar de él; sin decirlo, todo lo que pueda. */
  pedidoC?: Centavos;
}

/** Cuánto sale del cajón y cuánto de otro dinero. */
export function partesDelPago(
  modo: OrigenDinero['modo'],
  { totalC, topeC, pedidoC = topeC }: PagoPorPartir,
): { desdeCajaC: Centavos; externoC: Centavos } {
  const desdeCajaC = { caja: totalC, externo: 0, mixto: Math.min(topeC, Math.max(0, pedidoC)) }[modo];
  return { desdeCajaC, externoC: totalC - desdeCajaC };
}

export function repartoDelPago(
  { modo: elegido, delCaja, fuente }: OrigenDinero,
  total: Pesos | null | undefined,
  enCaja: Pesos | null | undefined,
): RepartoDelPago {
  const totalC: Centavos = Math.max(0, aCentavos(total ?? 0));
  const topeC: Centavos = Math.max(0, Math.min(aCentavos(enCaja ?? 0), totalC));
  const modo = topeC === 0 ? 'externo' : elegido === 'caja' && totalC > topeC ? 'mixto' : elegido;
  const pedidoC = delCaja.trim() ? aCentavos(Number.parseFloat(delCaja)) : topeC;
  const { desdeCajaC, externoC } = partesDelPago(modo, { totalC, topeC, pedidoC });
  return {
    modo,
    desdeCaja: aPesos(desdeCajaC),
    externo: aPesos(externoC),
    tope: aPesos(topeC),
    fuente: externoC > 0 ? fuente : null,
  };
}

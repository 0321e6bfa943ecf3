import { aCentavos, aPesos } from '../../base/dinero.ts';
import type { CifrasTurno, Corte, EstadoCaja, MovimientoCaja } from '../../base/tipos/caja.ts';
import type { Centavos, Pesos } from '../../base/tipos/comunes.ts';
import type { Devolucion } from '../../base/tipos/devoluciones.ts';
import type { Venta } from '../../base/tipos/ventas.ts';
import { idDeCorte } from './corte.ts';
import { cifrasDelTurno, delTurno, turnosConocidos, ventasDelTurno } from './turno.ts';

interface LoDeLaTienda {
  ventas: readonly Venta[];
  movsCaja: readonly MovimientoCaja[];
  devoluciones: readonly Devolucion[];
  cortes: readonly Corte[];
  caja: Pick<EstadoCaja, 'desde'>;
}

export interface DespuesDelCorte {
  total: Pesos;
  /** La parte que también debía estar en el cajón. */
  efectivo: Pesos;
}

/**
 * Lo que una caja sin internet hizo en ese turno y trajo cuando ya se había cerrado; null si nada. Las cifras del
 * corte se quedan como se contaron.
 */
export function despuesDelCorte(corte: Corte, tienda: LoDeLaTienda): DespuesDelCorte | null {
  const { desde, hasta } = corte;
  // Los de antes contaban por la hora: no se sabe qué incluyeron.
  if (!desde || corte.id !== idDeCorte(desde)) return null;
  const conocidos = turnosConocidos(tienda.cortes, tienda.caja);
  const ahora = cifrasDelTurno(corte.fondo, {
    ventas: ventasDelTurno(tienda.ventas, { desde, hasta }, conocidos),
    movimientos: delTurno(tienda.movsCaja, { desde, hasta }, conocidos),
    devoluciones: delTurno(tienda.devoluciones, { desde, hasta }, conocidos),
  });
  const mas = (cifra: keyof Omit<CifrasTurno, 'porMetodo'>) =>
    aCentavos(ahora[cifra]) - aCentavos(corte[cifra]);
  const totalC: Centavos = mas('vendido') + mas('abonos') + mas('entradas') - mas('salidas');
  const efectivoC = mas('esperado');
  return totalC === 0 && efectivoC === 0 ? null : { total: aPesos(totalC), efectivo: aPesos(efectivoC) };
}

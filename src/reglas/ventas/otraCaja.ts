import { DIA_MS } from '../../base/fechas.ts';
import type { Corte } from '../../base/tipos/caja.ts';
import type { Venta } from '../../base/tipos/ventas.ts';

const SEMANA_MS = 7 * DIA_MS;

type DeQueCaja = Pick<Venta, 'hora' | 'dispositivoId'>;

/** Otra caja vendió en los siete días antes de `hasta`. Si está sin internet, aquí falta ver lo último que hizo. */
function vendioOtraCaja(ventas: readonly DeQueCaja[], estaCaja: string, hasta: Date): boolean {
  const desde = hasta.getTime() - SEMANA_MS;
  return ventas.some(
    ({ hora, dispositivoId }) =>
      dispositivoId && dispositivoId !== estaCaja && hora.getTime() >= desde && hora <= hasta,
  );
}

/** Lo que no cuadró en un corte puede venir en camino; pasada una semana ya no se espera. */
export const puedeLlegarMas = (
  { hasta }: Pick<Corte, 'hasta'>,
  ventas: readonly DeQueCaja[],
  estaCaja: string,
  ahora: Date,
): boolean => ahora.getTime() - hasta.getTime() < SEMANA_MS && vendioOtraCaja(ventas, estaCaja, hasta);

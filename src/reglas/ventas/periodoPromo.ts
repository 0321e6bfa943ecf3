import { leerNumero } from '../../base/dinero.ts';
import { finDelDia, PLAZO_MAXIMO, sumarDias } from '../../base/fechas.ts';
import type { Milisegundos } from '../../base/tipos/comunes.ts';

/** Hasta cuándo vale una promoción sencilla, o null si no termina. Siempre acaba con el día. */
export function finDePeriodoPromo(
  vigencia: string | null | undefined,
  dias: unknown,
  ahora: Date | Milisegundos,
): Milisegundos | null {
  const enDias = (cuantos: number) => finDelDia(sumarDias(ahora, cuantos)).getTime();
  if (vigencia === 'hoy') return enDias(0);
  if (vigencia === 'finde' || vigencia === 'semana') return enDias((7 - new Date(ahora).getDay()) % 7);
  if (vigencia === 'dias') {
    return enDias(Math.min(PLAZO_MAXIMO, Math.max(1, Math.floor(leerNumero(dias) ?? 1))) - 1);
  }
  return null;
}

import type { Corte, EstadoCaja } from '../../base/tipos/caja.ts';

/** Un reloj que va más atrás que esto no está atrasado: está mal puesto. */
const ATRASO_MAXIMO_MS = 86_400_000;

/**
 * Los relojes de dos computadoras nunca van iguales. Nada se apunta antes de que se abriera la caja ni antes
 * del último corte: quedaría fuera de su turno, o contado en dos.
 */
export function ahoraDelTurno(ahora: Date, caja: EstadoCaja, cortes: readonly Corte[]): Date {
  const inicio = caja.abierta ? caja.desde?.getTime() : (cortes[0]?.hasta.getTime() ?? 0) + 1;
  const atraso = (inicio ?? 0) - ahora.getTime();
  return atraso > 0 && atraso < ATRASO_MAXIMO_MS ? new Date(ahora.getTime() + atraso) : ahora;
}

/** Un corte termina después de todo lo que cuenta, aunque lo apuntara una computadora adelantada. */
export function finDelTurno(ahora: Date, ...listas: readonly (readonly { hora: Date }[])[]): Date {
  let fin = ahora.getTime();
  for (const lista of listas) {
    for (const { hora } of lista) {
      if (hora.getTime() - ahora.getTime() < ATRASO_MAXIMO_MS) fin = Math.max(fin, hora.getTime());
    }
  }
  return new Date(fin);
}

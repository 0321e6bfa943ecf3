import type { Corte, EstadoCaja } from '../../base/tipos/caja.ts';

/** Más que esto no es diferencia entre relojes: uno está mal puesto, y no se sabe cuál. */
const DIFERENCIA_MAXIMA_MS = 86_400_000;
/** Un reloj de antes de que existiera el programa es de una computadora que se quedó sin pila. */
const SIN_PILA = Date.UTC(2026, 0, 1);

/**
 * Los relojes de dos computadoras nunca van iguales. Nada se apunta antes de que se abriera la caja ni antes
 * del último corte: quedaría fuera de su turno, o contado en dos.
 */
export function ahoraDelTurno(ahora: Date, caja: EstadoCaja, cortes: readonly Corte[]): Date {
  const inicio = caja.abierta ? caja.desde?.getTime() : (cortes[0]?.hasta.getTime() ?? 0) + 1;
  if (!inicio || inicio <= ahora.getTime()) return ahora;
  const seCorrige = ahora.getTime() < SIN_PILA || inicio - ahora.getTime() < DIFERENCIA_MAXIMA_MS;
  return seCorrige ? new Date(inicio) : ahora;
}

/** Un corte termina después de todo lo que cuenta, aunque lo apuntara una computadora adelantada. */
export function finDelTurno(ahora: Date, ...listas: readonly (readonly { hora: Date }[])[]): Date {
  let fin = ahora.getTime();
  for (const lista of listas) {
    for (const { hora } of lista) {
      if (hora.getTime() - ahora.getTime() < DIFERENCIA_MAXIMA_MS) fin = Math.max(fin, hora.getTime());
    }
  }
  return new Date(fin);
}

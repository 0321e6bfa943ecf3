import type { Corte, EstadoCaja } from '../../base/tipos/caja.ts';
import type { LoDelTurno } from '../../reglas/caja/turno.ts';

/** Lo más que difieren dos relojes que andan bien. Con más, uno está mal puesto y no dice la hora de los demás. */
const ENTRE_RELOJES_MS = 15 * 60_000;
/** Un reloj de antes de que existiera el programa es de una computadora que se quedó sin pila. */
const SIN_PILA = Date.UTC(2026, 0, 1);

/** La hora de esta computadora. Sin pila diría una de hace años: entonces vale la última que se sabe de la tienda. */
export function horaCreible(ahora: Date, caja: EstadoCaja, cortes: readonly Corte[]): Date {
  if (ahora.getTime() >= SIN_PILA) return ahora;
  return (caja.abierta ? caja.desde : cortes[0]?.hasta) ?? ahora;
}

/** Un turno empieza después del corte anterior, también si lo hizo una computadora un poco adelantada. */
export function inicioDeTurno(ahora: Date, [ultimo]: readonly Corte[]): Date {
  const despues = (ultimo?.hasta.getTime() ?? 0) + 1;
  return despues > ahora.getTime() && despues - ahora.getTime() <= ENTRE_RELOJES_MS
    ? new Date(despues)
    : ahora;
}

/** Un corte termina después de todo lo que cuenta, también si lo apuntó una computadora un poco adelantada. */
export function finDeTurno(
  ahora: Date,
  desde: Date | null,
  { ventas, movimientos, devoluciones }: LoDelTurno,
): Date {
  const tope = ahora.getTime() + ENTRE_RELOJES_MS;
  let fin = Math.max(ahora.getTime(), Number(desde));
  for (const { hora } of [...ventas, ...movimientos, ...devoluciones])
    if (hora.getTime() <= tope) fin = Math.max(fin, hora.getTime());
  return new Date(fin);
}

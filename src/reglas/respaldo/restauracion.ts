import type { Restauracion } from '../../base/tipos/respaldos.ts';

/** Sin avanzar en este rato, la computadora que la empezó ya no está. */
const SE_DETUVO_MS = 10 * 60_000;

/** La que todavía no termina, o null. */
export const restauracionEnCurso = (restauraciones: readonly Restauracion[]): Restauracion | null =>
  restauraciones.find(({ termino }) => termino === null) ?? null;

export const seDetuvo = ({ avance }: Pick<Restauracion, 'avance'>, ahora: Date): boolean =>
  ahora.getTime() - avance.getTime() >= SE_DETUVO_MS;

/** "Ana está restaurando una copia en Caja 2." */
export const estaRestaurando = ({ empleado, dispositivo }: Restauracion): string =>
  `${empleado} está restaurando una copia${dispositivo ? ` en ${dispositivo}` : ''}.`;

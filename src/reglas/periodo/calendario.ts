import { diaLocal, sumarDias } from '../../base/fechas.ts';
import { lunesDeLaSemana, mismoDia } from './periodo.ts';

export const LETRAS_SEMANA = ['L', 'M', 'M', 'J', 'V', 'S', 'D'] as const;

/** Las semanas, de lunes a domingo, con las que se dibuja el mes: de 4 a 6 renglones. */
export function semanasDelMes(mes: Date): Date[][] {
  const primero = diaLocal(mes.getFullYear(), mes.getMonth(), 1);
  const mesSiguiente = diaLocal(mes.getFullYear(), mes.getMonth() + 1, 1);
  const semanas: Date[][] = [];
  for (let lunes = lunesDeLaSemana(primero); semanas.length < 6; lunes = sumarDias(lunes, 7)) {
    semanas.push(Array.from({ length: 7 }, (_, dia) => sumarDias(lunes, dia)));
    if (semanas.length >= 4 && sumarDias(lunes, 6) >= mesSiguiente) break;
  }
  return semanas;
}

/** Los dos extremos de lo que se va eligiendo. */
export type Tramo = readonly [Date, Date];

/** El primer toque elige un día; el segundo, hasta dónde, en cualquier orden; el tercero empieza otra vez. */
export function tocarDia(tramo: Tramo | null, dia: Date): Tramo {
  if (!tramo || !mismoDia(tramo[0], tramo[1])) return [dia, dia];
  return dia < tramo[0] ? [dia, tramo[0]] : [tramo[0], dia];
}

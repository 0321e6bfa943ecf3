/*
 * Words a promotion's calendar as one Spanish sentence. The kind of repetition picks the branch:
 * loose dates are joined into runs and each run is worded, weekdays are listed by name, and dates
 * that repeat monthly count only by their day number. The hours, when set, close the sentence.
 */
import { DIAS_SEMANA, diaDeMes } from '../../base/calendario.ts';
import { type ClaveDia, deClaveDia } from '../../base/fechas.ts';
import { enumerar, mayusculaInicial } from '../../base/texto.ts';
import type { CalendarioPromo } from '../../base/tipos/promociones.ts';
import { sumarDiasAClave } from './calendario.ts';

/** Días seguidos, con el primero y el último. */
export interface Tramo {
  de: ClaveDia;
  a: ClaveDia;
}

export function rangosDeDias(dias: readonly ClaveDia[]): Tramo[] {
  const tramos: Tramo[] = [];
  // Repeats must go and days must be in order, since each day is compared only with the end of the
  // last run. A repeated day would fail the next-day test and open a run of its own.
  for (const dia of [...new Set(dias)].sort()) {
    const ultimo = tramos.at(-1);
    // Changes the run already in the list: the 5th, 6th and 8th give 5 to 6, then 8 to 8.
    if (ultimo && sumarDiasAClave(ultimo.a, 1) === dia) ultimo.a = dia;
    else tramos.push({ de: dia, a: dia });
  }
  return tramos;
}

export function textoDeTramo({ de, a }: Tramo): string {
  const [inicio, fin] = [deClaveDia(de), deClaveDia(a)];
  if (de === a) return `el ${diaDeMes(inicio)}`;
  // Compares year and month, so the month is said once in "del 5 al 8 de marzo" but twice when the
  // run crosses into April.
  const mismoMes = de.slice(0, 7) === a.slice(0, 7);
  return `del ${mismoMes ? inicio.getDate() : diaDeMes(inicio)} al ${diaDeMes(fin)}`;
}

/** Cuándo aplica una promoción, en una frase; `empieza` si es la que se está haciendo. */
export function textoDeCalendario(cuando: CalendarioPromo, empieza = false): string {
  const { on, de, a } = cuando.horario;
  const horas = on && de && a ? ` De ${de} a ${a}.` : '';
  if (cuando.repite === 'siempre') return `${empieza ? 'Desde hoy, hasta' : 'Hasta'} que la quites.${horas}`;
  if (cuando.repite === 'semana') return textoDeSemana(cuando.semana) + horas;
  if (cuando.dias.length === 0) return '';
  if (cuando.repite === 'mes') return textoDeDiasDelMes(cuando.dias) + horas;
  const fechas = mayusculaInicial(enumerar(rangosDeDias(cuando.dias).map(textoDeTramo)));
  return `${fechas}${cuando.repite === 'anio' ? ', cada año.' : '.'}${horas}`;
}

/** "Cada semana: lunes y domingo."; sin días, nada. */
export function textoDeSemana(semana: readonly number[]): string {
  const elegidos = DIAS_SEMANA.filter((d) => semana.includes(d.id));
  if (elegidos.length === DIAS_SEMANA.length) return 'Todos los días.';
  return elegidos.length > 0 ? `Cada semana: ${enumerar(elegidos.map((d) => d.nombre))}.` : '';
}

function textoDeDiasDelMes(dias: readonly ClaveDia[]): string {
  const numeros = [...new Set(dias.map((d) => Number(d.slice(-2))))].sort((a, b) => a - b);
  const [primero = 0, ultimo = 0] = [numeros[0], numeros.at(-1)];
  const nota = ultimo > 28 ? ' Los meses que no tienen ese día, no aplica.' : '';
  if (numeros.length === 1) return `El día ${primero} de cada mes.${nota}`;
  // With no repeats and in order, the span matches the count only if there are no gaps: 3, 4, 5
  // gives 2 = 3 - 1, while 3, 5 gives 2 against 1.
  const deCorrido = ultimo - primero === numeros.length - 1;
  return deCorrido
    ? `Del ${primero} al ${ultimo} de cada mes.${nota}`
    : `Los días ${enumerar(numeros.map(String))} de cada mes.${nota}`;
}

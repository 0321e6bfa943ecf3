/*
 * Takes the simple form's choice of when a promotion applies and either words it or turns it into
 * a full calendar. The wording step also validates, returning a problem in place of a text. The
 * calendar step reports nothing and fills unreadable numbers with defaults, so it must run only
 * after the wording step found no problem.
 */
import { diaDeMes, MESES } from '../../base/calendario.ts';
import { enteroONulo } from '../../base/dinero.ts';
import {
  type ClaveDia,
  claveDia,
  deClaveDia,
  diaLocal,
  fechaDeClaveDia,
  sumarDias,
} from '../../base/fechas.ts';
import type { CalendarioPromo } from '../../base/tipos/promociones.ts';
import { MAX_DIAS_PROMO } from './calendario.ts';
import { diasSeguidos } from './elegirDias.ts';
import { type MODOS_VIGENCIA, ORDINALES_SEMANA } from './formaSimple.datos.ts';
import { textoDeSemana } from './textoDeCalendario.ts';

/** Cuándo aplica una promoción sencilla. Los números van como se teclearon. */
export interface Vigencia {
  modo: (typeof MODOS_VIGENCIA)[number]['id'];
  inicio: ClaveDia;
  dias: string;
  semana: number[];
  diaMes: string;
  /** De 0 a 11. */
  mes: string;
  /** De 0 a 3. */
  semanaMes: string;
}

/**
 * Exactly one of the two comes back, so the key present tells whether the choice can be used.
 */
export type TextoDeVigencia = { texto: string } | { problema: string };

export function textoDeVigencia(vigencia: Vigencia): TextoDeVigencia {
  switch (vigencia.modo) {
    case 'siempre':
      return { texto: 'Hasta que la quites.' };
    case 'dias':
      return textoDeUnosDias(vigencia);
    case 'semana': {
      const texto = textoDeSemana(vigencia.semana);
      return texto ? { texto } : { problema: 'Elige qué días de la semana.' };
    }
    case 'mes': {
      // Unreadable text becomes 0, which the range check below rejects along with real zeros.
      const dia = enteroONulo(vigencia.diaMes) ?? 0;
      if (dia < 1 || dia > 31) return { problema: 'Elige un día del 1 al 31.' };
      const nota = dia > 28 ? '; los meses que no lo tienen, no aplica' : '';
      return { texto: `El día ${dia} de cada mes${nota}.` };
    }
    case 'anio': {
      // Position 0 is a valid choice, so unreadable text falls to -1, which finds nothing in the
      // list and ends in the problem.
      const orden = ORDINALES_SEMANA[enteroONulo(vigencia.semanaMes) ?? -1];
      const mes = MESES[enteroONulo(vigencia.mes) ?? -1];
      return orden && mes
        ? { texto: `La ${orden} semana de ${mes}, cada año.` }
        : { problema: 'Elige la semana y el mes.' };
    }
    default:
      return { problema: 'Elige cuándo aplica.' };
  }
}

function textoDeUnosDias({ inicio, dias }: Vigencia): TextoDeVigencia {
  const desde = fechaDeClaveDia(inicio);
  if (!desde) return { problema: 'Elige cuándo empieza.' };
  const cuantos = enteroONulo(dias) ?? 0;
  if (cuantos < 1 || cuantos > MAX_DIAS_PROMO) return { problema: 'Di cuántos días dura: de 1 a 366.' };
  if (cuantos === 1) return { texto: `Solo el ${diaDeMes(desde)}.` };
  // The first day counts too: 3 days from 5 March end on 7 March.
  const hasta = sumarDias(desde, cuantos - 1);
  return { texto: `Del ${diaDeMes(desde)} al ${diaDeMes(hasta)}, y se acaba.` };
}

/** El calendario que corresponde a una vigencia ya revisada. */
export function cuandoDeVigencia(vigencia: Vigencia, hoy: ClaveDia): CalendarioPromo {
  // Shared base for every mode. The 'dias' mode keeps its 'no', so those dates happen once.
  const cuando: CalendarioPromo = {
    repite: 'no',
    dias: [],
    semana: [],
    desde: hoy,
    horario: { on: false, de: '', a: '' },
  };
  const anio = deClaveDia(hoy).getFullYear();
  switch (vigencia.modo) {
    case 'semana':
      return { ...cuando, repite: 'semana', semana: vigencia.semana };
    case 'dias':
      return { ...cuando, dias: diasSeguidos(vigencia.inicio, enteroONulo(vigencia.dias) ?? 0) };
    case 'mes':
      return { ...cuando, repite: 'mes', dias: primerMesCon(enteroONulo(vigencia.diaMes) ?? 1, hoy) };
    case 'anio': {
      // Weeks are counted from day 1, whatever weekday it is: 0 starts on the 1st and 3 on the
      // 22nd. The last one ends on the 28th, so it fits in every month, February included.
      const primero = 1 + 7 * (enteroONulo(vigencia.semanaMes) ?? 0);
      const inicio = claveDia(diaLocal(anio, enteroONulo(vigencia.mes) ?? 0, primero));
      return { ...cuando, repite: 'anio', dias: diasSeguidos(inicio, 7) };
    }
    default:
      // Also takes 'siempre', which has no case of its own.
      return { ...cuando, repite: 'siempre' };
  }
}

/** Ese día de este mes o, si no lo tiene, del primero que sí. */
function primerMesCon(dia: number, hoy: ClaveDia): ClaveDia[] {
  const desde = deClaveDia(hoy);
  // Starts with the current month, even if the day has already passed. A day the month lacks comes
  // back with another number and is skipped: for the 31st, asked in April, the answer is 31 May.
  for (let mas = 0; mas < 12; mas++) {
    const fecha = diaLocal(desde.getFullYear(), desde.getMonth() + mas, dia);
    if (fecha.getDate() === dia) return [claveDia(fecha)];
  }
  // Reached when no month tried has that day, as with 0 or 32.
  return [];
}

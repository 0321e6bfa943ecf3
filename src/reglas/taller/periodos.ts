import { MESES } from '../../base/calendario.ts';
import { diaLocal, diasEntre, fechaDeClaveDia, finDelDia, sumarDias } from '../../base/fechas.ts';
import { mayusculaInicial } from '../../base/texto.ts';
import { deDiaADia, diaCorto, type RangoFechas, rangoDeDias } from '../periodo/periodo.ts';
import { aplanarArbol } from './arbol.ts';
import type { AgrupacionTaller, NodoTaller, PeriodoTaller, TipoPeriodoTaller } from './tipos.ts';

/** De qué día a qué día va lo que se pide en una hoja, y en qué puntos se parte. */

export interface RangoConNombre extends RangoFechas {
  nombre: string;
}

/** Dos años con su día bisiesto: más puntos no se distinguen ni en papel. */
const DIAS_A_LO_MAS = 731;

type Tramo = [desde: Date, hasta: Date, nombre: string];

const mesYAnio = (dia: Date): string => `${MESES[dia.getMonth()]} ${dia.getFullYear()}`;

const TRAMOS: Readonly<
  Record<Exclude<TipoPeriodoTaller, 'personalizado'>, (hoy: Date, anio: number, mes: number) => Tramo>
> = {
  hoy: (hoy) => [hoy, hoy, 'Hoy'],
  ayer: (hoy) => [sumarDias(hoy, -1), sumarDias(hoy, -1), 'Ayer'],
  semana: (hoy) => [sumarDias(hoy, -6), hoy, 'Últimos 7 días'],
  mes: (hoy) => [sumarDias(hoy, -29), hoy, 'Últimos 30 días'],
  este_mes: (hoy, anio, mes) => [diaLocal(anio, mes, 1), hoy, mesYAnio(hoy)],
  mes_pasado(_, anio, mes) {
    const primero = diaLocal(anio, mes - 1, 1);
    return [primero, diaLocal(anio, mes, 0), mesYAnio(primero)];
  },
  anio: (hoy, anio) => [diaLocal(anio, 0, 1), hoy, `Año ${anio}`],
};

function tramoEscrito(periodo: PeriodoTaller, hoy: Date): Tramo | null {
  const escrito = fechaDeClaveDia(periodo.desde);
  const hasta = fechaDeClaveDia(periodo.hasta);
  if (!escrito || !hasta || escrito > hasta) return null;
  const desde = sinPasarseDeLargo(escrito, hasta);
  return [desde, hasta, deDiaADia({ desde, hasta }, hoy)];
}

/** De uno más largo se queda lo más nuevo. */
const sinPasarseDeLargo = (desde: Date, hasta: Date): Date =>
  diasEntre(desde, hasta) + 1 > DIAS_A_LO_MAS ? sumarDias(hasta, 1 - DIAS_A_LO_MAS) : desde;

/** null si le falta una fecha o no existe. Se queda con lo más nuevo cuando pide más de dos años. */
export function resolverPeriodoTaller(
  periodo: PeriodoTaller | null | undefined,
  ahora: Date,
): RangoConNombre | null {
  if (!periodo) return null;
  const { tipo } = periodo;
  const tramo =
    tipo === 'personalizado'
      ? tramoEscrito(periodo, ahora)
      : Object.hasOwn(TRAMOS, tipo)
        ? TRAMOS[tipo](ahora, ahora.getFullYear(), ahora.getMonth())
        : null;
  if (!tramo) return null;
  const [desde, hasta, automatico] = tramo;
  const nombre = periodo.nombre?.trim() || automatico;
  return { ...rangoDeDias(desde, hasta), nombre: mayusculaInicial(nombre) };
}

/** Un punto de la gráfica, o un renglón de la tabla. */
export interface Lapso extends RangoFechas {
  etiqueta: string;
}

const DIAS_CON_SU_SEMANA = 31;

const diaDeLaSemana = new Intl.DateTimeFormat('es-MX', { weekday: 'short', day: 'numeric' });
const mesCorto = new Intl.DateTimeFormat('es-MX', { month: 'short', year: '2-digit' });

/** El último día del lapso que empieza ese día. */
function ultimoDia(dia: Date, agrupar: AgrupacionTaller): Date {
  if (agrupar === 'mes') return diaLocal(dia.getFullYear(), dia.getMonth() + 1, 0);
  return agrupar === 'semana' ? sumarDias(dia, (7 - dia.getDay()) % 7) : dia;
}

export function cortesDelPeriodo({ desde, hasta }: RangoFechas, agrupar: AgrupacionTaller): Lapso[] {
  if (agrupar === 'total') return [{ desde, hasta, etiqueta: 'Total' }];
  const largo = diasEntre(desde, hasta) + 1;
  const etiquetar = (dia: Date): string => {
    if (agrupar === 'mes') return mesCorto.format(dia);
    if (agrupar === 'semana') return `Sem. ${diaCorto.format(dia)}`;
    return (largo > DIAS_CON_SU_SEMANA ? diaCorto : diaDeLaSemana).format(dia);
  };
  const lapsos: Lapso[] = [];
  for (let dia = sumarDias(desde, 0); dia <= hasta; ) {
    const fin = finDelDia(ultimoDia(dia, agrupar));
    lapsos.push({
      desde: dia < desde ? desde : dia,
      hasta: fin > hasta ? hasta : fin,
      etiqueta: etiquetar(dia),
    });
    dia = sumarDias(fin, 1);
  }
  return lapsos;
}

const periodosDe = (nodo: NodoTaller): PeriodoTaller[] => {
  if (nodo.tipo === 'comun') return [nodo.periodo];
  return nodo.tipo === 'pieza' ? (nodo.lienzo?.elementos ?? []).flatMap((e) => e.periodos ?? []) : [];
};

/** Desde cuándo hay que tener las ventas para componer el PDF; null si nada pide fechas. */
export function fechaMasAntiguaTaller(arbol: readonly NodoTaller[], ahora: Date): Date | null {
  const inicios = aplanarArbol(arbol)
    .flatMap(({ nodo }) => periodosDe(nodo))
    .flatMap((periodo) => resolverPeriodoTaller(periodo, ahora)?.desde ?? []);
  return inicios.reduce<Date | null>((antes, desde) => (antes && antes <= desde ? antes : desde), null);
}

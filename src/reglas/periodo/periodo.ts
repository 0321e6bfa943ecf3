import { MESES } from '../../base/calendario.ts';
import { aMedianoche, claveDia, diaLocal, diasEntre, finDelDia, sumarDias } from '../../base/fechas.ts';
import { fechaConAnio, fechaSinAnio } from '../../base/formatos.ts';

/** Del primer instante de `desde` al último de `hasta`. */
export interface RangoFechas {
  desde: Date;
  hasta: Date;
}

export type TipoDeRango = 'hoy' | 'ayer' | 'ultimos7' | 'semanaPasada' | 'esteMes' | 'personalizado';

export { aMedianoche as inicioDelDia, finDelDia, MESES as MESES_PERIODO };

export const MESES_CORTOS = [
  'ene',
  'feb',
  'mar',
  'abr',
  'may',
  'jun',
  'jul',
  'ago',
  'sep',
  'oct',
  'nov',
  'dic',
] as const;

/** La misma hora, `dias` días después. */
export function sumarDiasAFecha(fecha: Date, dias: number): Date {
  const otra = new Date(fecha);
  otra.setDate(otra.getDate() + dias);
  return otra;
}

export const mismoDia = (a: Date, b: Date): boolean => claveDia(a) === claveDia(b);

/** La semana empieza en lunes en todo el sistema. */
export const lunesDeLaSemana = (fecha: Date): Date => sumarDias(fecha, -((fecha.getDay() + 6) % 7));

export const rangoDeDias = (desde: Date, hasta: Date): RangoFechas => ({
  desde: aMedianoche(desde),
  hasta: finDelDia(hasta),
});

export const rangoDeHoy = (hoy: Date): RangoFechas => rangoDeDias(hoy, hoy);

export const diasDelPeriodo = ({ desde, hasta }: RangoFechas): number => diasEntre(desde, hasta) + 1;

/** Otros tantos días completos, justo antes. */
export const mismosDiasAntes = (rango: RangoFechas): RangoFechas =>
  rangoDeDias(sumarDias(rango.desde, -diasDelPeriodo(rango)), sumarDias(rango.desde, -1));

export function semanaDelAnio(fecha: Date): number {
  const primero = diaLocal(fecha.getFullYear(), 0, 1);
  return Math.ceil((diasEntre(primero, fecha) + primero.getDay() + 1) / 7);
}

/** "3 feb". */
export const fechaDiaMesCorto = (fecha: Date): string =>
  `${fecha.getDate()} ${MESES_CORTOS[fecha.getMonth()]}`;

/** "3 feb", con los meses como los abrevia la computadora. */
export const diaCorto = new Intl.DateTimeFormat('es-MX', { day: 'numeric', month: 'short' });

/** Sin año, un día se entiende como el más reciente con ese nombre: uno de antes tiene que decirlo. */
const necesitaAnio = (dia: Date, hoy: Date): boolean =>
  aMedianoche(dia) <= diaLocal(hoy.getFullYear() - 1, hoy.getMonth(), hoy.getDate());

/** "3 feb – 9 feb", también cuando es un solo día; hace un año o más, "3 feb – 9 feb 2025". */
export function deDiaADia({ desde, hasta }: RangoFechas, hoy: Date): string {
  const [primero, ultimo] = [diaCorto.format(desde), diaCorto.format(hasta)];
  if (!necesitaAnio(desde, hoy)) return `${primero} – ${ultimo}`;
  const [anio, otroAnio] = [desde.getFullYear(), hasta.getFullYear()];
  return `${primero}${anio === otroAnio ? '' : ` ${anio}`} – ${ultimo} ${otroAnio}`;
}

/** "Hoy", "Ayer", "3 de febrero" o "3 feb – 9 feb". */
export function nombreRango(rango: RangoFechas, hoy: Date): string {
  const { desde, hasta } = rango;
  if (!mismoDia(desde, hasta)) return deDiaADia(rango, hoy);
  if (mismoDia(desde, hoy)) return 'Hoy';
  if (mismoDia(desde, sumarDias(hoy, -1))) return 'Ayer';
  return necesitaAnio(desde, hoy) ? fechaConAnio(desde) : fechaSinAnio(desde);
}

/** Los periodos que se piden por su nombre, en el orden en que se ofrecen y se reconocen. */
export const RANGOS_RAPIDOS: readonly {
  id: Exclude<TipoDeRango, 'personalizado'>;
  nombre: string;
  dias: (hoy: Date) => [Date, Date];
}[] = [
  { id: 'hoy', nombre: 'Hoy', dias: (hoy) => [hoy, hoy] },
  { id: 'ayer', nombre: 'Ayer', dias: (hoy) => [sumarDias(hoy, -1), sumarDias(hoy, -1)] },
  { id: 'ultimos7', nombre: 'Últimos 7 días', dias: (hoy) => [sumarDias(hoy, -6), hoy] },
  {
    id: 'semanaPasada',
    nombre: 'Semana pasada',
    dias: (hoy) => [sumarDias(lunesDeLaSemana(hoy), -7), sumarDias(lunesDeLaSemana(hoy), -1)],
  },
  {
    id: 'esteMes',
    nombre: 'Este mes',
    dias: (hoy) => [diaLocal(hoy.getFullYear(), hoy.getMonth(), 1), hoy],
  },
];

export function tipoDeRango({ desde, hasta }: RangoFechas, hoy: Date): TipoDeRango {
  const rapido = RANGOS_RAPIDOS.find(({ dias }) => {
    const [primero, ultimo] = dias(hoy);
    return mismoDia(desde, primero) && mismoDia(hasta, ultimo);
  });
  return rapido?.id ?? 'personalizado';
}

/** El periodo contra el que se compara; `nombre` se lee bien después de "contra". */
export function rangoAnterior(rango: RangoFechas, hoy: Date): RangoFechas & { nombre: string } {
  const primero = aMedianoche(rango.desde);
  const ultimo = aMedianoche(rango.hasta);
  const antes = (desde: number, hasta: number, nombre: string) => ({
    desde: sumarDias(primero, desde),
    hasta: sumarDias(primero, hasta),
    nombre,
  });
  switch (tipoDeRango(rango, hoy)) {
    case 'hoy':
      return antes(-1, -1, 'ayer');
    case 'ayer':
      return antes(-1, -1, 'anteayer');
    case 'ultimos7':
      return antes(-7, -1, 'los 7 días previos');
    case 'semanaPasada':
      return antes(-7, -1, 'la semana antepasada');
    case 'esteMes': {
      const desde = diaLocal(primero.getFullYear(), primero.getMonth() - 1, 1);
      const largo = sumarDias(primero, -1).getDate();
      const hasta = diaLocal(desde.getFullYear(), desde.getMonth(), Math.min(ultimo.getDate(), largo));
      return { desde, hasta, nombre: `mismos días de ${MESES[desde.getMonth()]}` };
    }
    default: {
      const anterior = antes(-diasDelPeriodo(rango), -1, '');
      return {
        ...anterior,
        nombre: `${fechaDiaMesCorto(anterior.desde)}–${fechaDiaMesCorto(anterior.hasta)}`,
      };
    }
  }
}

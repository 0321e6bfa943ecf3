import { enteroONulo } from '../../base/dinero.ts';
import { type ClaveDia, deClaveDia, fechaDeClaveDia } from '../../base/fechas.ts';
import type { CalendarioPromo, Promocion } from '../../base/tipos/promociones.ts';
import { aplicaElDia, esElMismoDia, MAX_DIAS_PROMO, sumarDiasAClave } from './calendario.ts';
import { rangosDeDias } from './textoDeCalendario.ts';

const juntarDias = (dias: readonly ClaveDia[], nuevos: readonly ClaveDia[]): ClaveDia[] =>
  [...new Set([...dias, ...nuevos])].sort();

export const diasSeguidos = (desde: ClaveDia, cuantos: number): ClaveDia[] =>
  Array.from({ length: cuantos }, (_, n) => sumarDiasAClave(desde, n));

/** Un toque en el calendario: pone el día, o quita todos los que hacían que aplicara. */
export function alternarDia(cuando: CalendarioPromo, dia: ClaveDia): CalendarioPromo {
  if (cuando.repite === 'semana') {
    const id = deClaveDia(dia).getDay();
    const semana = cuando.semana.includes(id)
      ? cuando.semana.filter((d) => d !== id)
      : [...cuando.semana, id];
    return { ...cuando, semana };
  }
  const dias = aplicaElDia(cuando, dia)
    ? cuando.dias.filter((d) => !esElMismoDia(cuando, d, dia))
    : juntarDias(cuando.dias, [dia]);
  return { ...cuando, dias };
}

/** Agrega los días entre dos fechas, en cualquier orden; los que ya pasaron, no. */
export function agregarRango(
  cuando: CalendarioPromo,
  unDia: ClaveDia,
  otroDia: ClaveDia,
  hoy: ClaveDia,
): CalendarioPromo {
  if (!fechaDeClaveDia(unDia) || !fechaDeClaveDia(otroDia)) return cuando;
  const [primero, ultimo] = unDia <= otroDia ? [unDia, otroDia] : [otroDia, unDia];
  const nuevos = diasSeguidos(primero > hoy ? primero : hoy, MAX_DIAS_PROMO).filter((d) => d <= ultimo);
  return { ...cuando, dias: juntarDias(cuando.dias, nuevos) };
}

/** Quita las fechas que faltan; las que ya pasaron se quedan. */
export const quitarFechas = (cuando: CalendarioPromo, hoy: ClaveDia): CalendarioPromo => ({
  ...cuando,
  dias: cuando.dias.filter((dia) => dia < hoy),
});

/** Donde empieza el tramo en curso o el que sigue; sin ninguno, hoy. */
export const primerDiaPorVer = ({ dias }: CalendarioPromo, hoy: ClaveDia): ClaveDia =>
  rangosDeDias(dias).find(({ a }) => a >= hoy)?.de ?? hoy;

export const esPorFechas = ({ cuando }: Promocion): boolean =>
  cuando.repite === 'no' && cuando.dias.length > 0;

/** Le suma días después del último, o desde hoy si ya terminó; null si no se puede. */
export function extenderPromocion(promocion: Promocion, dias: unknown, hoy: ClaveDia): Promocion | null {
  const cuantos = enteroONulo(dias);
  const { cuando } = promocion;
  const ultimo = esPorFechas(promocion) ? juntarDias(cuando.dias, []).at(-1) : undefined;
  if (!ultimo || cuantos === null || cuantos < 1 || cuantos > MAX_DIAS_PROMO) return null;
  const nuevos = diasSeguidos(ultimo < hoy ? hoy : sumarDiasAClave(ultimo, 1), cuantos);
  return { ...promocion, cuando: { ...cuando, dias: juntarDias(cuando.dias, nuevos) } };
}

/** La misma promoción como nueva, para elegirle otras fechas. */
export const reusarPromocion = (promocion: Promocion, id: string, hoy: ClaveDia): Promocion => ({
  ...promocion,
  id,
  pausada: false,
  creada: hoy,
  cuando: { ...promocion.cuando, dias: [], desde: hoy },
});

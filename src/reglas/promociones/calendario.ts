import { type ClaveDia, claveDia, deClaveDia, diasEntre, horaDe24, sumarDias } from '../../base/fechas.ts';
import type { Milisegundos } from '../../base/tipos/comunes.ts';
import type { CalendarioPromo, Promocion } from '../../base/tipos/promociones.ts';

/** Cuánto se busca hacia adelante el siguiente día de un calendario. */
export const DIAS_BUSQUEDA_PROMO = 1500;
/** Lo más que se agrega, se extiende o se compara de una vez. */
export const MAX_DIAS_PROMO = 366;

export const sumarDiasAClave = (dia: ClaveDia, dias: number): ClaveDia =>
  claveDia(sumarDias(deClaveDia(dia), dias));

export const diasEntreClaves = (desde: ClaveDia, hasta: ClaveDia): number =>
  diasEntre(deClaveDia(desde), deClaveDia(hasta));

export const textoDeDias = (dias: number): string => {
  if (dias <= 0) return 'hoy';
  return dias === 1 ? 'mañana' : `en ${dias} días`;
};

/** El mes y el día ("03-31"), o solo el día ("31"), según lo que se repite. */
const partePeriodica = (repite: CalendarioPromo['repite'], dia: ClaveDia): string => {
  if (repite === 'anio') return dia.slice(5);
  return repite === 'mes' ? dia.slice(-2) : dia;
};

/** Si dos fechas son la misma para ese calendario: cada mes, el 5 de marzo y el 5 de abril. */
export const esElMismoDia = (cuando: CalendarioPromo, a: ClaveDia, b: ClaveDia): boolean =>
  partePeriodica(cuando.repite, a) === partePeriodica(cuando.repite, b);

export function aplicaElDia(cuando: CalendarioPromo, dia: ClaveDia): boolean {
  if (cuando.repite === 'siempre') return dia >= cuando.desde;
  if (cuando.repite === 'semana') {
    return dia >= cuando.desde && cuando.semana.includes(deClaveDia(dia).getDay());
  }
  // Lo que se repite empieza con el primero de los días elegidos: antes no aplica.
  return cuando.dias.some((d) => d <= dia) && cuando.dias.some((d) => esElMismoDia(cuando, d, dia));
}

/** Un instante como lo leen los calendarios: el día local y la hora "HH:MM". */
export interface Momento {
  dia: ClaveDia;
  hora: string;
}

export function momentoDe(ahora: Milisegundos): Momento {
  const fecha = new Date(ahora);
  return { dia: claveDia(fecha), hora: horaDe24(fecha) };
}

export function promoAplicaEn({ pausada, cuando }: Promocion, { dia, hora }: Momento): boolean {
  if (pausada || !aplicaElDia(cuando, dia)) return false;
  const { on, de, a } = cuando.horario;
  return !on || ((!de || hora >= de) && (!a || hora <= a));
}

export const promoAplicaAhora = (promocion: Promocion, ahora: Milisegundos): boolean =>
  promoAplicaEn(promocion, momentoDe(ahora));

/** El primer día que aplica, contando el de partida; null si no hay en los próximos años. */
export function proximoDiaQueAplica(cuando: CalendarioPromo, desde: ClaveDia): ClaveDia | null {
  if (cuando.repite === 'siempre') return desde > cuando.desde ? desde : cuando.desde;
  if ((cuando.repite === 'semana' ? cuando.semana : cuando.dias).length === 0) return null;
  if (cuando.repite === 'no') {
    // Una promoción terminada no tiene por qué recorrer cuatro años para saberlo.
    const tope = sumarDiasAClave(desde, DIAS_BUSQUEDA_PROMO);
    return cuando.dias.filter((d) => d >= desde && d < tope).sort()[0] ?? null;
  }
  return primerDia(desde, DIAS_BUSQUEDA_PROMO, (dia) => aplicaElDia(cuando, dia));
}

function primerDia(desde: ClaveDia, cuantos: number, cumple: (dia: ClaveDia) => boolean): ClaveDia | null {
  for (let n = 0; n < cuantos; n++) {
    const dia = sumarDiasAClave(desde, n);
    if (cumple(dia)) return dia;
  }
  return null;
}

export type EstadoPromocion =
  | { id: 'pausada'; titulo: 'Pausada' }
  | { id: 'vigente'; titulo: 'Vigente' }
  | { id: 'programada'; titulo: 'Programada'; dia: ClaveDia }
  | { id: 'terminada'; titulo: 'Terminada' };

export function estadoDePromocion({ pausada, cuando }: Promocion, hoy: ClaveDia): EstadoPromocion {
  if (pausada) return { id: 'pausada', titulo: 'Pausada' };
  if (aplicaElDia(cuando, hoy)) return { id: 'vigente', titulo: 'Vigente' };
  const dia = proximoDiaQueAplica(cuando, hoy);
  return dia ? { id: 'programada', titulo: 'Programada', dia } : { id: 'terminada', titulo: 'Terminada' };
}

/** Los días del próximo año, desde hoy: son los mismos para todas las promociones. */
let proximoAnio: { hoy: ClaveDia; dias: readonly ClaveDia[] } = { hoy: '', dias: [] };
function diasDelProximoAnio(hoy: ClaveDia): readonly ClaveDia[] {
  if (proximoAnio.hoy !== hoy) {
    const dias = Array.from({ length: MAX_DIAS_PROMO }, (_, n) => sumarDiasAClave(hoy, n));
    proximoAnio = { hoy, dias };
  }
  return proximoAnio.dias;
}

/** Con muchos productos a la vez, el mismo calendario se compara en cada tecla: sus días se buscan una sola vez. */
const yaBuscados = new WeakMap<CalendarioPromo, { hoy: ClaveDia; dias: ReadonlySet<ClaveDia> }>();
function diasQueAplica(cuando: CalendarioPromo, hoy: ClaveDia): ReadonlySet<ClaveDia> {
  const guardado = yaBuscados.get(cuando);
  if (guardado?.hoy === hoy) return guardado.dias;
  const dias = new Set(diasDelProximoAnio(hoy).filter((dia) => aplicaElDia(cuando, dia)));
  yaBuscados.set(cuando, { hoy, dias });
  return dias;
}

/** La primera promoción que en algún día del próximo año aplica a la vez y comparte un producto comprado. */
export function promocionQueCoincide(
  promocion: Promocion,
  promociones: readonly Promocion[],
  hoy: ClaveDia,
): { promo: Promocion; dia: ClaveDia } | null {
  const comprados = new Set(promocion.compra.map((c) => c.productoId).filter(Boolean));
  for (const promo of promociones) {
    if (promo.id === promocion.id || promo.pausada) continue;
    if (!promo.compra.some((c) => comprados.has(c.productoId))) continue;
    const suyos = diasQueAplica(promo.cuando, hoy);
    for (const dia of diasQueAplica(promocion.cuando, hoy)) if (suyos.has(dia)) return { promo, dia };
  }
  return null;
}

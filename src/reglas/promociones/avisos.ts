/*
 * Builds the reminders for promotions about to start or end. Each promotion yields at most one: an
 * end if it applies today, otherwise a start. avisoDe finds the relevant day through the calendar
 * functions and drops it when it lies further off than the notice requested.
 */
import { enteroONulo } from '../../base/dinero.ts';
import type { ClaveDia } from '../../base/fechas.ts';
import type { IdDe } from '../../base/tipos/comunes.ts';
import type { Promocion, RecordatorioPromo } from '../../base/tipos/promociones.ts';
import {
  aplicaElDia,
  diasEntreClaves,
  MAX_DIAS_PROMO,
  proximoDiaQueAplica,
  sumarDiasAClave,
  textoDeDias,
} from './calendario.ts';
import { nombreDePromocion } from './nombre.ts';
import type { BuscarProducto } from './promocion.ts';

export interface AvisoPromocion {
  id: string;
  promoId: IdDe<'promocion'>;
  tipo: 'inicio' | 'fin';
  dias: number;
  texto: string;
}

/** Las promociones por empezar o por terminar de las que la tienda pidió aviso, la más próxima primero. */
export const avisosDePromociones = (
  promociones: readonly Promocion[],
  buscar: BuscarProducto,
  hoy: ClaveDia,
): AvisoPromocion[] =>
  promociones.flatMap((promo) => avisoDe(promo, buscar, hoy) ?? []).sort((a, b) => a.dias - b.dias);

function avisoDe(promocion: Promocion, buscar: BuscarProducto, hoy: ClaveDia): AvisoPromocion | null {
  const { id: promoId, pausada, cuando, avisos } = promocion;
  // Open-ended and weekly promotions have no start or end reminder here.
  if (pausada || cuando.repite === 'siempre' || cuando.repite === 'semana') return null;
  const tipo = aplicaElDia(cuando, hoy) ? 'fin' : 'inicio';
  const anticipacion = diasDeAviso(avisos[tipo]);
  if (anticipacion === null) return null;
  const dia = tipo === 'fin' ? ultimoDiaSeguido(promocion, hoy) : proximoDiaQueAplica(cuando, hoy);
  if (!dia) return null;
  const dias = diasEntreClaves(hoy, dia);
  // With 2 days of notice, an end 2 days away is included and one 3 days away is not.
  if (dias > anticipacion) return null;
  const que = tipo === 'fin' ? 'termina' : 'empieza';
  const texto = `«${nombreDePromocion(promocion, buscar)}» ${que} ${textoDeDias(dias)}.`;
  return { id: `${promoId}:${tipo}`, promoId, tipo, dias, texto };
}

/**
 * Null means the reminder is off. An unreadable number counts as 0, which still lets an end be
 * announced on its own day.
 */
const diasDeAviso = ({ on, dias }: RecordatorioPromo): number | null =>
  on ? (enteroONulo(dias) ?? 0) : null;

/**
 * Expects hoy to apply already. Stops at the first gap: with dates 10, 11, 12 and 20, starting on
 * the 10th gives the 12th. The step limit bounds the walk.
 */
function ultimoDiaSeguido({ cuando }: Promocion, hoy: ClaveDia): ClaveDia {
  let ultimo = hoy;
  for (let paso = 0; paso < MAX_DIAS_PROMO; paso++) {
    const siguiente = sumarDiasAClave(ultimo, 1);
    if (!aplicaElDia(cuando, siguiente)) break;
    ultimo = siguiente;
  }
  return ultimo;
}

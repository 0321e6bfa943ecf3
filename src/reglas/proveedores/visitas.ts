import { DIAS_SEMANA } from '../../base/calendario.ts';
import { enumerar, sinAcentos } from '../../base/texto.ts';
import type { Proveedor } from '../../base/tipos/proveedores.ts';

/** Qué días pasa cada proveedor. Los días son números: de 0 (domingo) a 6 (sábado). */

/** El índice es el número del día. */
export const NOMBRES_DIA: readonly string[] = [...DIAS_SEMANA]
  .sort((a, b) => a.id - b.id)
  .map((d) => d.nombre);

/** De lunes a domingo: así se guardan y se enseñan siempre. */
export const ORDEN_SEMANA: readonly number[] = DIAS_SEMANA.map((d) => d.id);

export const diasDeSemanaValidos = (dias: unknown): number[] =>
  Array.isArray(dias) ? ORDEN_SEMANA.filter((dia) => dias.includes(dia)) : [];

/** "Martes y viernes", "pasa diario" → los días que se nombran. */
export function leerDiasDeVisita(texto: string): number[] {
  const dicho = sinAcentos(texto);
  if (/todos los dias|diario|diariamente/.test(dicho)) return [...ORDEN_SEMANA];
  return ORDEN_SEMANA.filter((dia) => dicho.includes(sinAcentos(NOMBRES_DIA[dia])));
}

export function textoDiasDeVisita(diasVisita: unknown): string | null {
  const dias = diasDeSemanaValidos(diasVisita);
  if (dias.length === 0) return null;
  if (dias.length === ORDEN_SEMANA.length) return 'todos los días';
  const enPlural = dias.map((dia) =>
    dia === 0 || dia === 6 ? `${NOMBRES_DIA[dia]}s` : `${NOMBRES_DIA[dia]}`,
  );
  return `los ${enumerar(enPlural)}`;
}

type ConVisitas = Partial<Pick<Proveedor, 'diasVisita'>>;

/** 0 si pasa hoy; null si no tiene días de visita. */
export function diasParaVisita(proveedor: ConVisitas, ahora: Date): number | null {
  const faltan = diasDeSemanaValidos(proveedor.diasVisita).map((dia) => (dia - ahora.getDay() + 7) % 7);
  return faltan.length ? Math.min(...faltan) : null;
}

export function textoProximaVisita(proveedor: ConVisitas, ahora: Date): string | null {
  const faltan = diasParaVisita(proveedor, ahora);
  if (faltan === null) return null;
  if (faltan === 0) return 'Pasa hoy';
  return faltan === 1 ? 'Pasa mañana' : `Pasa el ${NOMBRES_DIA[(ahora.getDay() + faltan) % 7]}`;
}

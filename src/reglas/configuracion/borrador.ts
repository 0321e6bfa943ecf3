import type { ConfigTienda } from '../../base/tipos/config.ts';

/**
 * Lo que se está cambiando en la configuración y todavía no se guarda. Un valor puede ser lo tecleado tal cual
 * ("050", vacío): quien lo vuelve número es la tienda, al guardar.
 */
export type Escrito<T> = { [K in keyof T]: T[K] | string };
export type BorradorConfig = { [S in SeccionDeAjustes]: Escrito<ConfigTienda[S]> };

/** Qué secciones del borrador edita cada apartado de la pantalla. */
export const GRUPOS_DE_AJUSTES = {
  cobro: ['pos', 'ui'],
  inventario: ['precios', 'inventario'],
  fiado: ['fiado'],
  caja: ['caja'],
} as const;

export type GrupoDelBorrador = keyof typeof GRUPOS_DE_AJUSTES;
export type SeccionDeAjustes = (typeof GRUPOS_DE_AJUSTES)[GrupoDelBorrador][number];

export const SECCIONES_DE_AJUSTES: readonly SeccionDeAjustes[] = Object.values(GRUPOS_DE_AJUSTES).flat();

/** Como se compara lo escrito con lo guardado: "50" es 50, "050" no. */
const iguales = (uno: object, otro: object): boolean =>
  Object.entries(otro).every(([clave, valor]) => String(uno[clave as never]) === String(valor));

export const borradorDe = (config: ConfigTienda): BorradorConfig =>
  Object.fromEntries(SECCIONES_DE_AJUSTES.map((s) => [s, config[s]])) as BorradorConfig;

export const seccionesSucias = (borrador: BorradorConfig, guardado: ConfigTienda): SeccionDeAjustes[] =>
  SECCIONES_DE_AJUSTES.filter((s) => !iguales(borrador[s], guardado[s]));

/**
 * Lo que acaba de llegar guardado manda en las secciones que cambió; en las demás sigue lo que se estaba
 * escribiendo. Desde la nube llegan objetos nuevos aunque digan lo mismo: se compara lo que dicen.
 */
export function ponerAlDia(
  borrador: BorradorConfig,
  antes: ConfigTienda,
  ahora: ConfigTienda,
): BorradorConfig {
  const cambiaron = SECCIONES_DE_AJUSTES.filter(
    (s) => !iguales(antes[s], ahora[s]) || !iguales(ahora[s], antes[s]),
  );
  if (cambiaron.length === 0) return borrador;
  return { ...borrador, ...Object.fromEntries(cambiaron.map((s) => [s, ahora[s]])) };
}

/** Lo escrito, si se lee como número; si no, lo de respaldo. */
export function numeroO(escrito: unknown, respaldo: number): number {
  const texto = String(escrito ?? '').trim();
  const numero = texto ? Number(texto) : Number.NaN;
  return Number.isFinite(numero) ? numero : respaldo;
}

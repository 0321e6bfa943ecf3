import type { CodigoAparato, ResultadoAparato } from '../../base/tipos/aparatos.ts';
import type { PuenteAparatos } from '../../base/tipos/puente.ts';
import { MENSAJES_APARATO } from './mensajes.datos.ts';

export type FallaDeAparato = Extract<ResultadoAparato, { ok: false }>;

export const SOLO_EN_LA_APP: FallaDeAparato = Object.freeze({ ok: false, codigo: 'SoloEnLaApp' });

const LARGO_DETALLE = 200;

export const puenteAparatos = (): PuenteAparatos | null => window.app?.aparatos ?? null;
export const hayPuenteAparatos = (): boolean => puenteAparatos() !== null;

/** Contesta siempre: un canal roto es una falla más, no un error que haya que atrapar. */
export async function llamarPuenteAparatos<R extends ResultadoAparato>(
  llamada: () => Promise<R>,
): Promise<R | FallaDeAparato> {
  try {
    const respuesta: unknown = await llamada();
    if (typeof respuesta === 'object' && respuesta !== null) return respuesta as R;
    return { ok: false, codigo: 'NoSePudo' };
  } catch (error) {
    const detalle = String(error instanceof Error ? error.message : error).slice(0, LARGO_DETALLE);
    return { ok: false, codigo: 'NoSePudo', detalle };
  }
}

/** Las peticiones del puente que contestan con un resultado de aparato. */
type Peticion = {
  [M in keyof PuenteAparatos]: PuenteAparatos[M] extends (carga: never) => Promise<ResultadoAparato>
    ? M
    : never;
}[keyof PuenteAparatos];

type Respuesta<M extends Peticion> = Awaited<ReturnType<PuenteAparatos[M]>>;

/** Le pide algo a la computadora; donde no hay con qué, contesta que solo se puede en el programa. */
export async function pedirAAparatos<M extends Peticion>(
  peticion: M,
  ...carga: Parameters<PuenteAparatos[M]>
): Promise<Respuesta<M> | FallaDeAparato> {
  const pedir = puenteAparatos()?.[peticion] as
    | ((...carga: unknown[]) => Promise<ResultadoAparato>)
    | undefined;
  return pedir ? (llamarPuenteAparatos(() => pedir(...carga)) as Promise<Respuesta<M>>) : SOLO_EN_LA_APP;
}

/** Lo que se le dice a la persona; vacío si salió bien. */
export function mensajeDeAparato(
  resultado: ResultadoAparato | { codigo: CodigoAparato } | null | undefined,
): string {
  if (!resultado || !('codigo' in resultado)) return '';
  const { codigo } = resultado;
  if (codigo === 'FaltaConfigurar' && 'detalle' in resultado && resultado.detalle) return resultado.detalle;
  return Object.hasOwn(MENSAJES_APARATO, codigo) ? MENSAJES_APARATO[codigo] : MENSAJES_APARATO.NoSePudo;
}

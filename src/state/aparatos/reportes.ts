import type { Aparato, CodigoAparato, ResultadoAparato, SucesoBitacora } from '../../base/tipos/aparatos.ts';
import { reportarIncidencia } from '../incidencias/subirIncidencias.ts';
import { guardarLocal, leerRegistroLocal } from '../memoriaLocal.ts';
import { crearValorVivo, useValorVivo } from '../valorVivo.ts';
import { leerAjustesAparatos } from './ajustes.ts';
import { pedirBitacora } from './bitacora.ts';
import { CODIGOS_PARA_SOPORTE, CODIGOS_SIN_REPORTE } from './mensajes.datos.ts';
import { mensajeDeAparato } from './puente.ts';
import type { AjustesAparatos } from './sanearAjustes.ts';

/** Soporte se entera solo de lo que falla: quien atiende la tienda no tiene que explicar nada. */

const CLAVE = 'tarvi.aparatos.reportados.v1';
const DOCE_HORAS_MS = 12 * 60 * 60 * 1000;
const SUCESOS = 60;
const AVISOS = 10;

export interface ReporteEnviado {
  ts: number;
  aparato: Aparato;
  codigo: CodigoAparato;
  /** El de la ficha, si soporte recibió una. */
  folio?: string;
}

const enviados = crearValorVivo<readonly ReporteEnviado[]>(() => []);

/** Los avisos que salieron desde que se abrió la página, el más nuevo primero. */
export const useReportesEnviados = (): readonly ReporteEnviado[] => useValorVivo(enviados);

export const anotarReporteEnviado = (entrada: Omit<ReporteEnviado, 'ts'>): void =>
  enviados.poner([{ ts: Date.now(), ...entrada }, ...enviados.ahora()].slice(0, AVISOS));

/** Si ya se reportó en las últimas doce horas; si no, queda anotado. */
export function yaSeReporto(clave: string, ahora = Date.now()): boolean {
  const hace = (ts: unknown) => ahora - (typeof ts === 'number' ? ts : 0);
  const reportados = leerRegistroLocal(CLAVE) ?? {};
  if (hace(reportados[clave]) < DOCE_HORAS_MS) return true;
  const vigentes = Object.entries({ ...reportados, [clave]: ahora }).filter(
    ([, ts]) => hace(ts) <= DOCE_HORAS_MS,
  );
  guardarLocal(CLAVE, JSON.stringify(Object.fromEntries(vigentes)));
  return false;
}

/** Contesta si quedó un reporte nuevo. Nunca lanza un error. */
export async function reportarFalloAparato(
  aparato: Aparato,
  resultado: ResultadoAparato | null | undefined,
  ajustes = leerAjustesAparatos(),
): Promise<boolean> {
  if (!resultado || resultado.ok) return false;
  const codigo = resultado.codigo ?? 'NoSePudo';
  if (CODIGOS_SIN_REPORTE.includes(codigo) || CODIGOS_PARA_SOPORTE.includes(codigo)) return false;
  if (yaSeReporto(`${aparato}|${codigo}`)) return false;
  try {
    const { sucesos } = await pedirBitacora(SUCESOS);
    const suyos = sucesos.filter(
      (suceso) =>
        suceso.aparato === aparato ||
        suceso.aparato === 'puertos' ||
        (aparato === 'cajon' && suceso.aparato === 'ticketera'),
    );
    const reporte = reportarIncidencia({
      gravedad: 'leve',
      tipo: 'aparato',
      donde: `Aparatos › ${aparato}`,
      mensaje: `${aparato}: ${codigo} — ${mensajeDeAparato({ codigo })}`,
      pila: trazaDeAparato(aparato, resultado, suyos, ajustes),
    });
    if (!reporte) return false;
    anotarReporteEnviado({ aparato, codigo });
    return true;
  } catch {
    return false;
  }
}

/** Al final de cualquier petición: la respuesta sigue su camino sin esperar al reporte. */
export const reportarSiFalla =
  (aparato: Aparato) =>
  <R extends ResultadoAparato>(resultado: R): R => {
    if (!resultado.ok) void reportarFalloAparato(aparato, resultado);
    return resultado;
  };

/** Los ajustes de un aparato como los ve soporte: sin el mensaje que la tienda imprime a sus clientes. */
export function ajustesParaSoporte(aparato: Aparato, ajustes: AjustesAparatos): Record<string, unknown> {
  const { pie: _, ...resto } = { pie: null, ...ajustes[aparato] };
  return resto;
}

const TRAZA = { total: 2900, detalle: 160, intentos: 900, sucesos: 25, suceso: 220 } as const;

export function trazaDeAparato(
  aparato: Aparato,
  resultado: { codigo?: string; detalle?: string; intentos?: unknown },
  sucesos: readonly SucesoBitacora[],
  ajustes: AjustesAparatos,
): string {
  const { codigo = '?', detalle, intentos } = resultado;
  return [
    `aparato: ${aparato}`,
    `resultado: ${codigo}${detalle ? ` — ${detalle.slice(0, TRAZA.detalle)}` : ''}`,
    `configuracion: ${JSON.stringify(ajustesParaSoporte(aparato, ajustes))}`,
    ...(Array.isArray(intentos) ? [`intentos: ${JSON.stringify(intentos).slice(0, TRAZA.intentos)}`] : []),
    'bitacora:',
    ...sucesos.slice(-TRAZA.sucesos).map(({ ts, aparato: de, accion, ...datos }) => {
      const hora = new Date(ts).toISOString().slice(11, 19);
      return `${hora} ${de}/${accion} ${JSON.stringify(datos).slice(0, TRAZA.suceso)}`;
    }),
  ]
    .join('\n')
    .slice(0, TRAZA.total);
}

/*
 * Turns printer settings and status answers into the Spanish sentences shown in the settings.
 * fraseDeReconocimiento is the main path: it settles the Windows route first, then a printer that
 * doesn't answer, and last builds a full sentence with the help of aQueVelocidad and comoEsta. The
 * functions keep no state and work from their arguments.
 */
import { formatearHora } from '../../../../base/formatos.ts';
import { contarCon } from '../../../../base/texto.ts';
import type { ReconocimientoTicketera } from '../../../../base/tipos/aparatos.ts';
import type { AjustesTicketera } from '../../../../state/aparatos/index.ts';

export const describirConexion = ({ conexion, impresora, host, com }: AjustesTicketera): string => {
  if (conexion === 'red') return `En tu red, ${host}`;
  return conexion === 'serie' ? `En ${com}` : impresora;
};

/**
 * Anything that isn't a finite number becomes 0, so the formatter gets the epoch instant and not
 * an invalid date.
 */
export const horaDeSuceso = (ts: unknown): string =>
  formatearHora(new Date(typeof ts === 'number' && Number.isFinite(ts) ? ts : 0));

/** Las horas ya acaban en punto: "p.m.". */
export const conPunto = (texto: string): string => (texto.endsWith('.') ? texto : `${texto}.`);

/** "0.385 kg", con los gramos siempre a la vista, como en la báscula. */
export const pesoExacto = (kg: number): string => `${kg.toFixed(3)} kg`;

/** Lo que dijo la ticketera al preguntarle cómo está. `antes` son sus ajustes de antes de preguntar. */
export function fraseDeReconocimiento(
  respuesta: ReconocimientoTicketera,
  antes: Pick<AjustesTicketera, 'baudios'>,
): string {
  if (respuesta.via === 'windows') {
    const { fueraDeLinea, sinPapel, trabajos } = respuesta.windows;
    // This goes before the flags: when Windows doesn't know the state, they say nothing worth
    // showing.
    if (!respuesta.sabe)
      return 'Windows no da su estado para esta impresora. Imprime la prueba para comprobarla.';
    if (fueraDeLinea) return 'Windows la marca desconectada. Revisa el cable USB y que esté encendida.';
    if (sinPapel) return 'Windows dice que no tiene papel.';
    // Zero jobs adds no text, so the sentence closes right after "lista".
    const cola = trabajos ? `, con ${contarCon(trabajos, 'trabajo')} en la cola` : '';
    return `Windows la ve lista${cola}.`;
  }
  if (!respuesta.contesta)
    return 'Se conectó, pero no contesta su estado. Muchas genéricas solo imprimen: imprime la prueba para comprobarla.';
  const nombres = respuesta.nombres.length ? `: ${respuesta.nombres.join(' ')}` : '';
  // Names A and B at 19200, with 9600 set before, give "Contestó: A B a 19200 baudios (ya quedó
  // puesta)." followed by the state of the paper.
  return `Contestó${nombres}${aQueVelocidad(respuesta, antes)}. ${comoEsta(respuesta.estado)}`;
}

function aQueVelocidad(respuesta: ReconocimientoTicketera, antes: Pick<AjustesTicketera, 'baudios'>): string {
  if (respuesta.via !== 'serie') return '';
  const { baudios } = respuesta;
  return ` a ${baudios} baudios${baudios === antes.baudios ? '' : ' (ya quedó puesta)'}`;
}

/**
 * Reports one condition, the most pressing first: with no paper and the cover open, only the paper
 * is mentioned.
 */
function comoEsta(estado: Extract<ReconocimientoTicketera, { via: 'red' }>['estado']): string {
  if (estado?.sinPapel) return 'No tiene papel.';
  if (estado?.tapaAbierta) return 'Tiene la tapa abierta.';
  return estado?.papelPorAcabarse ? 'El papel se está acabando.' : 'Tiene papel y está lista.';
}

/*
 * Sums up the raw bytes recorded from an unrecognized device so that someone can tell how it
 * talks. analizarBytes discards entries without a hex string, joins the rest into one buffer and
 * takes percentages, separator counts, frame lengths, numbers and escaped text from it. The rhythm
 * comes from the times of the chunks instead, through cadencia. meritaPreguntas then reads the
 * finished summary to decide whether questions are worthwhile.
 */
import type { AnalisisDeBytes, TrozoGrabado } from '../../src/base/tipos/aparatos.ts';
import { enCaracteres, FIN_DE_TRAMA } from './bytes.ts';

const SEPARADORES = { cr: 0x0d, lf: 0x0a, stx: 0x02, etx: 0x03, eot: 0x04, ack: 0x06 } as const;
const TOPE_TRAMAS = 12;
const TOPE_NUMEROS = 6;
const TOPE_TEXTO = 240;
/** Los trozos más juntos que esto son de una misma trama. */
const MISMA_TRAMA_MS = 20;

const NADA: AnalisisDeBytes = {
  bytes: 0,
  legibles: 0,
  altos: 0,
  controles: 0,
  separadores: {},
  tramas: [],
  numeros: [],
  texto: '',
  cadenciaMs: null,
  velocidadEquivocada: false,
};

/** Lo primero que soporte mira de un aparato que no se reconoce. */
export function analizarBytes(grabados: readonly unknown[]): AnalisisDeBytes {
  const trozos = grabados.filter(esTrozo);
  // Hex of odd length or with a foreign character counts as empty, because Buffer.from would
  // quietly keep the part before the bad pair. The chunk itself stays in the list, so its time
  // still counts in cadencia.
  const bytes = Buffer.concat(
    trozos.map(({ hex }) => Buffer.from(/^([0-9a-f]{2})*$/i.test(hex) ? hex : '', 'hex')),
  );
  // Leaving here keeps porCiento from dividing by zero. Callers share this one NADA object, so
  // they must not modify it.
  if (bytes.length === 0) return NADA;

  const cuantos = (cumple: (byte: number) => boolean) => bytes.filter(cumple).length;
  const porCiento = (parte: number) => Math.round((parte * 100) / bytes.length);
  const legibles = cuantos((b) => b >= 0x20 && b <= 0x7e);
  const altos = cuantos((b) => b >= 0x80);
  // CR and LF are subtracted from the control percentage, so plain text with line ends shows 0
  // controls; STX or ETX do count there.
  const enters = cuantos((b) => b === SEPARADORES.cr || b === SEPARADORES.lf);

  const texto = enCaracteres(bytes);
  // The cut to 12 comes before duplicates are removed, so a value first seen in thirteenth place
  // is not listed.
  const numeros = texto.match(/[+-]?\d+(?:[.,]\d+)?/g)?.slice(0, 12) ?? [];
  return {
    bytes: bytes.length,
    legibles: porCiento(legibles),
    altos: porCiento(altos),
    controles: porCiento(bytes.length - legibles - altos - enters),
    separadores: Object.fromEntries(
      Object.entries(SEPARADORES).map(([nombre, separador]) => [nombre, cuantos((b) => b === separador)]),
    ),
    tramas: texto
      .split(FIN_DE_TRAMA)
      .filter(Boolean)
      .slice(0, TOPE_TRAMAS)
      .map((trama) => trama.length),
    numeros: [...new Set(numeros)].slice(0, TOPE_NUMEROS),
    texto: texto
      .replace(/[^ -~]/g, (c) => `\\x${c.charCodeAt(0).toString(16).padStart(2, '0')}`)
      .slice(0, TOPE_TEXTO),
    cadenciaMs: cadencia(trozos),
    velocidadEquivocada: porCiento(altos) >= 30 && porCiento(legibles) < 60,
  };
}

/** Vale la pena preguntarle: habló en texto, o espera a que le pregunten. */
export const meritaPreguntas = ({ bytes, legibles, velocidadEquivocada }: AnalisisDeBytes): boolean =>
  bytes === 0 || (legibles >= 50 && !velocidadEquivocada);

/**
 * Object() turns null and undefined into an empty object, so reading hex cannot throw. The time is
 * not checked here; cadencia filters it.
 */
const esTrozo = (trozo: unknown): trozo is TrozoGrabado => typeof Object(trozo).hex === 'string';

function cadencia(trozos: TrozoGrabado[]): number | null {
  const tiempos = trozos.map(({ t }) => t).filter((t) => Number.isFinite(t));
  if (tiempos.length < 3) return null;
  // After slice(1), index i points to the previous time. Times 0, 5, 100, 105 give pauses 5, 95,
  // 5; only 95 exceeds MISMA_TRAMA_MS and becomes the cadence.
  const pausas = tiempos
    .slice(1)
    .map((t, i) => t - tiempos[i]!)
    .filter((pausa) => pausa > MISMA_TRAMA_MS)
    .sort((a, b) => a - b);
  const mediana = pausas[Math.floor(pausas.length / 2)];
  return mediana === undefined ? null : Math.round(mediana);
}

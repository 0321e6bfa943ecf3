import { redondearCantidad } from '../../src/base/dinero.ts';
import type { UnidadBascula } from '../../src/base/tipos/aparatos.ts';
import {
  type AvisoDeBascula,
  ETX,
  type FormatoDeTrama,
  leerEstadoNci,
  leerSma,
  leerToledo,
  type PesoCrudo,
  STX,
  soloAviso,
} from '../aparatos-protocolos/index.ts';

/** Un peso ya en kilos. `estable` es null cuando la trama no dice si la báscula está quieta. */
export interface PesoLeido {
  kg: number;
  estable: boolean | null;
  aviso: null;
  crudo: string;
}

export type Leido = PesoLeido | AvisoDeBascula;

export interface OpcionesDeLectura {
  formato?: FormatoDeTrama;
  unidad?: UnidadBascula;
}

const A_KILOS: Readonly<Record<string, number>> = {
  kg: 1,
  kgs: 1,
  k: 1,
  g: 0.001,
  gr: 0.001,
  grs: 0.001,
  lb: 0.45359237,
  lbs: 0.45359237,
  oz: 0.028349523125,
};

/** Ninguna báscula de mostrador pesa más: es basura que parecía número. */
const TOPE_KG = 600;
const MAX_LETRAS = 80;

/** Pasa a kilos. La unidad de los ajustes solo cuenta cuando la trama no trae la suya. */
export function enKilos(
  peso: Omit<PesoCrudo, 'estable'> & { estable: boolean | null },
  unidad: UnidadBascula = 'auto',
): Leido | null {
  const suya = peso.unidad.toLowerCase() || (unidad === 'auto' ? 'kg' : unidad);
  const kilos = Math.abs(peso.valor) * (A_KILOS[suya] ?? 1);
  if (!Number.isFinite(kilos)) return null;
  const kg = redondearCantidad(kilos);
  if (kg > TOPE_KG) return null;
  if (peso.valor < 0 && kg > 0) return soloAviso('negativo', peso.crudo);
  return { kg, estable: peso.estable, aviso: null, crudo: peso.crudo };
}

/** Una trama completa, un carácter por byte. Null si no trae un peso en el que se pueda confiar. */
export function leerTrama(trama: string, { formato = 'auto', unidad }: OpcionesDeLectura = {}): Leido | null {
  if (formato === 'toledo' || (formato === 'auto' && esEstadoToledo(trama))) {
    const leido = leerToledo(trama);
    return leido?.kg == null ? leido : enKilos({ ...leido, valor: leido.kg, unidad: '' }, unidad);
  }
  if (formato === 'auto' && esBinaria(trama)) return null;

  const texto = trama.replace(/[^ -~]/g, ' ').trim();
  if (!texto || texto.length > MAX_LETRAS) return null;
  const estado = leerEstadoNci(texto);
  if (estado) return estado;
  if (!/\d|-{4}/.test(texto)) return null;

  const sma = leerSma(texto);
  if (sma || formato === 'sma') return sma && 'valor' in sma ? enKilos(sma, unidad) : sma;
  return leerRenglon(texto, unidad);
}

const esEstadoToledo = (trama: string) => {
  const sinInicio = trama.startsWith(STX) ? trama.slice(1) : trama;
  return sinInicio.startsWith('?') && sinInicio.length <= 3;
};

/** Un protocolo de bytes no se adivina: uno de sus bytes puede parecer el dígito de un peso. */
const esBinaria = (trama: string) =>
  /[\x80-\xff]/.test(trama) || (trama.match(CONTROL_AJENO)?.length ?? 0) > 1;
const CONTROL_AJENO = new RegExp(`(?![\t\r\n${STX}${ETX}\x7f-\x9f])\\p{Cc}`, 'gu');

const QUIETA = /(?<![A-Za-z])ST(?![A-Za-z])/;
const EN_MOVIMIENTO = /(?<![a-z])(?:US|UN|MO)(?![a-z])|motion|inest/i;
const SOBRECARGA = /(?<![a-z])(?:OL|OVER)(?![a-z])|-{4}/i;
/** Signo, número y unidad. Algunas básculas escriben ".385" en vez de "0.385". */
const NUMERO = /([+-]?) *(\d+(?:[.,]\d+)?|(?<![\w.])\.\d+(?!\.\d))(?: *(kgs?|grs?|lbs?|oz|g|k)(?![a-z]))?/gi;

/** El renglón de las básculas que no siguen ningún estándar: "ST,GS,+  1.234kg", "W:  0.385". */
function leerRenglon(texto: string, unidad?: UnidadBascula): Leido | null {
  if (SOBRECARGA.test(texto)) return soloAviso('sobrecarga', texto);
  const candidatos = [...texto.matchAll(NUMERO)].map(([, signo, cifras = '', suya = '']) => ({
    valor: Number(cifras.replace(',', '.')) * (signo === '-' ? -1 : 1),
    unidad: suya,
    cifras,
    vale: suya ? 2 : /[.,]/.test(cifras) ? 1 : 0,
  }));
  const mejor = candidatos.reduce<(typeof candidatos)[number] | null>(
    (antes, este) => (antes && antes.vale > este.vale ? antes : este),
    null,
  );
  // Los gramos sin punto vienen con ceros a la izquierda; una o dos cifras sueltas son un byte perdido.
  if (!mejor || (mejor.vale === 0 && mejor.cifras.length < 3)) return null;
  const estable = QUIETA.test(texto) ? true : EN_MOVIMIENTO.test(texto) ? false : null;
  return enKilos({ ...mejor, estable, aviso: null, crudo: texto }, unidad);
}

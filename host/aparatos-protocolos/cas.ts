import { enCaracteres } from './bytes.ts';
import { type AvisoDeBascula, type PesoCrudo, soloAviso } from './lecturas.ts';

export interface TramaCas {
  /** Los diez caracteres de datos. */
  datos: string;
  /** El byte de comprobación cuadra: la trama llegó entera. */
  bccOk: boolean;
}

const INICIO = 0x02;
const FIN = 0x03;
const DATOS = 10;
const LARGO = DATOS + 3;

/**
 * CAS y básculas de caja: inicio, diez datos, comprobación y fin. La comprobación puede ser cualquier
 * byte, también un fin de línea, así que las tramas se cortan por su forma.
 */
export function cortarCas(bytes: Uint8Array): { tramas: TramaCas[]; resto: Uint8Array } {
  const tramas: TramaCas[] = [];
  for (let desde = bytes.indexOf(INICIO); desde >= 0; desde = bytes.indexOf(INICIO, desde + LARGO)) {
    const trama = bytes.subarray(desde, desde + LARGO);
    if (trama.length < LARGO) return { tramas, resto: trama };
    const datos = trama.subarray(1, 1 + DATOS);
    const bcc = datos.reduce((suma, byte) => suma ^ byte, 0);
    tramas.push({
      datos: enCaracteres(datos),
      bccOk: bcc === trama[1 + DATOS] && trama[LARGO - 1] === FIN,
    });
  }
  return { tramas, resto: new Uint8Array() };
}

/** "S  1.250kg": quieta o no, signo, seis lugares de peso y la unidad. */
export function leerCas(datos: string, bccOk: boolean): PesoCrudo | AvisoDeBascula | null {
  const partes = /^([SU])([ \-F])([ \dF.]{6})([Kk][Gg]|[Ll][Bb])$/.exec(datos);
  if (!partes) return null;
  const [, quieta, signo, peso = '', unidad = ''] = partes;
  if (!bccOk) return soloAviso('ilegible', datos);
  if (signo === 'F' || peso.includes('F')) return soloAviso('sobrecarga', datos);
  const valor = Number(peso.trim() || Number.NaN);
  if (!Number.isFinite(valor)) return null;
  if (signo === '-' && valor > 0) return soloAviso('negativo', datos);
  return { valor, unidad: unidad.toLowerCase(), estable: quieta === 'S', aviso: null, crudo: datos };
}

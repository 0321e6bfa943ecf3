import { sinAcentos } from '../../base/texto.ts';
import { leerCifraEscrita } from '../../ui/componentes/dinero/leerTecleado.ts';
import type { LectorDeNumeros } from './tipos.ts';

/** Cómo se entiende lo que alguien dice o teclea para cambiar un dato. */

export const normalizarDicho = (texto: string): string => sinAcentos(texto).trim();

const PALABRAS_PARA_VACIAR = ['ningun', 'ninguna', 'nada', 'sin', 'quit', 'borr', 'elimin', 'vaci'];

/** "Ninguno", "quítaselo": que se quede sin ese dato. */
export const pideVaciar = (texto: string): boolean =>
  PALABRAS_PARA_VACIAR.some((palabra) => normalizarDicho(texto).startsWith(palabra));

const NUMERO = /(?:(?<!\d)-)?(?:\d{1,3}(?:,\d{3})+(?!\d)|\d+)(?:[.,]\d+)?/g;

/** "1,500 y 12,50" son 1500 y 12.5: la coma con tres cifras detrás es de miles, y cualquier otra es el punto. */
export const cifrasEscritas = (texto: string): number[] =>
  [...texto.matchAll(NUMERO)].map(([escrito]) => Number(leerCifraEscrita(escrito)));

export const leerCifra = (valor: unknown): number | null =>
  (typeof valor === 'number' ? [valor].filter(Number.isFinite) : cifrasEscritas(String(valor ?? '')))[0] ??
  null;

/** Todo número del valor se dijo, aunque fuera en centavos o con palabras. */
export function cifrasDelValorDichas(valor: string, dicho: string, numeros: LectorDeNumeros): boolean {
  const dichas = new Set([...cifrasEscritas(dicho), ...numeros(dicho)]);
  return cifrasEscritas(valor).every((cifra) => dichas.has(cifra) || dichas.has(Math.round(cifra * 100)));
}

const NO = ['no', 'nel', 'apag', 'desactiv', 'quit', 'deten', 'false', '0', 'off'];
const SI = ['si', 'sip', 'ok', 'activ', 'encend', 'prend', 'pon', 'true', '1', 'on'];

export function leerSiNo(valor: unknown): boolean | null {
  if (typeof valor === 'boolean') return valor;
  const dicho = normalizarDicho(String(valor ?? ''));
  const empieza = (palabras: readonly string[]) => palabras.some((palabra) => dicho.startsWith(palabra));
  if (empieza(NO)) return false;
  return empieza(SI) ? true : null;
}

type Palabras<V extends string> = readonly (readonly [opcion: V, palabras: readonly string[]])[];

/** La primera opción que se reconozca entre lo dicho. */
export const opcionDicha =
  <V extends string>(opciones: Palabras<V>) =>
  (dicho: string): V | undefined =>
    opciones.find(([, palabras]) => palabras.some((palabra) => dicho.includes(palabra)))?.[0];

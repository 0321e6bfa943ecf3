import { sinAcentos } from '../../base/texto.ts';

const comoTexto = (valor: unknown): string => (valor === null || valor === undefined ? '' : String(valor));

/** La forma en que se comparan los nombres: minúsculas sin acentos, solo letras, cifras y espacios. */
export const textoParaBuscar = (valor: unknown): string =>
  sinAcentos(comoTexto(valor))
    .replace(/[^a-z0-9\s]/g, ' ')
    .replace(/\s+/g, ' ')
    .trim();

const palabrasDeUnidad: [RegExp, string][] = (
  [
    ['mililitros?|mls?', 'ml'],
    ['litros?|lts?', 'l'],
    ['kilogramos?|kilos?|kgs?', 'kg'],
    ['gramos?|grs?', 'g'],
    ['piezas?|pzas?', 'pz'],
  ] as const
).map(([palabras, corta]) => [new RegExp(`\\b(\\d+(?:[.,]\\d+)?)\\s*(?:${palabras})\\b`, 'g'), corta]);

/** Pega la cantidad a su unidad, para que "600 mililitros" y "600ml" sean la misma palabra. */
export const unirCantidadYUnidad = (valor: unknown): string =>
  palabrasDeUnidad.reduce(
    (texto, [palabras, corta]) =>
      texto.replace(palabras, (_, cantidad: string) => cantidad.replace(',', '.') + corta),
    comoTexto(valor),
  );

/**
 * El orden importa. "C" y "Y" marcan los sonidos de "ch" y "ll": como los pasos siguientes
 * solo miran minúsculas, llegan intactas al final.
 */
const SONIDOS: readonly [RegExp, string][] = [
  [/x/g, 'ks'],
  [/ch/g, 'C'],
  [/ll/g, 'Y'],
  [/qu/g, 'k'],
  [/gu(?=[ei])/g, 'g'],
  [/g(?=[ei])/g, 'x'],
  [/j/g, 'x'],
  [/c(?=[ei])/g, 's'],
  [/c/g, 'k'],
  [/z/g, 's'],
  [/[vw]/g, 'b'],
  [/h/g, ''],
  [/rr/g, 'r'],
  [/y/g, 'i'],
  [/(.)\1+/g, '$1'],
];

/** Cómo suena una palabra: la misma clave para "cebolla" y "sevolla". */
export const claveFonetica = (valor: unknown): string =>
  SONIDOS.reduce(
    (clave, [escrito, suena]) => clave.replace(escrito, suena),
    textoParaBuscar(valor).replaceAll(' ', ''),
  );

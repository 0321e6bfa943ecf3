import { numerosEnPalabras } from './numerosEnPalabras.ts';
import { textoParaBuscar } from './textoBusqueda.ts';

/** También ".50", que son centavos y no cincuenta pesos. */
const ESCRITO = /(?:(?<=^|[\s$])\.)?\d+(?:[.,]\d+)*/g;
const DE_MILES = /^[1-9]\d{0,2}(?:,\d{3})+$|^[1-9]\d{0,2}(?:\.\d{3})+$/;

const sinSeparar = (escrito: string): number => Number(escrito.replace(/[.,]/g, ''));

/**
 * Lo que puede valer un número escrito. La coma con tres cifras detrás es de miles; el punto no se sabe
 * ("1.250" son 1250 pesos o 1.25 kilos). De "12.50" también valen el 12 y el 50; de "0.50", solo el medio.
 */
function valoresDe(escrito: string): number[] {
  if (escrito.startsWith('.')) return [Number(escrito)];
  const deMiles = DE_MILES.test(escrito);
  const [, antes = '', separador = '', decimales = ''] = /^(.+)([.,])(\d+)$/.exec(escrito) ?? [];
  if (deMiles && (separador === ',' || antes.includes('.'))) return [sinSeparar(escrito)];

  const seEntiende = /^\d+$/.test(antes) || (DE_MILES.test(antes) && !antes.includes(separador));
  if (!seEntiende) return escrito.split(/[.,]/).map(Number);
  const entero = sinSeparar(antes);
  const valor = Number(`${entero}.${decimales}`);
  if (deMiles) return [sinSeparar(escrito), valor];
  return entero === 0 ? [valor] : [valor, entero, Number(decimales)];
}

const FRACCIONES: ReadonlyMap<string, number> = new Map([
  ['medio', 0.5],
  ['media', 0.5],
  ['cuarto', 0.25],
  ['cuartos', 0.25],
]);
const MEDIDA = /^(?:(?:kilo|litro|metro|peso)s?|kg)$/;

/** "Medio", "tres cuartos", "dos kilos y medio". */
function fraccionesDichas(palabras: readonly string[]): number[] {
  const enteros = new Map(numerosEnPalabras(palabras).map(({ hasta, total }) => [hasta, total]));
  const enteroEn = (i: number): number | undefined => {
    const cifras = /^\d+/.exec(palabras[i] ?? '');
    return cifras ? Number(cifras[0]) : enteros.get(i);
  };
  return palabras.flatMap((palabra, i) => {
    const fraccion = FRACCIONES.get(palabra);
    if (fraccion === undefined) return [];
    if (fraccion === 0.25 && palabras[i - 1] === 'tres') return [fraccion, 0.75];
    if (palabras[i - 1] !== 'y') return [fraccion];
    const entero = MEDIDA.test(palabras[i - 2] ?? '') ? (enteroEn(i - 3) ?? 1) : enteroEn(i - 2);
    return entero === undefined ? [fraccion] : [fraccion, entero + fraccion];
  });
}

/** "250 gramos" son 0.25 de kilo. */
function gramosDichos(palabras: readonly string[]): number[] {
  const enteros = new Map(numerosEnPalabras(palabras).map(({ hasta, total }) => [hasta, total]));
  return palabras.flatMap((palabra, i) => {
    if (!/^(?:g|grs?|gramos?)$/.test(palabra)) return [];
    const cuantos = enteros.get(i - 1) ?? Number(palabras[i - 1]);
    return cuantos > 0 ? [cuantos / 1000] : [];
  });
}

/** "Doce cincuenta" son 12 pesos con 50 centavos. */
const conCentavosDichos = (palabras: readonly string[]): number[] =>
  numerosEnPalabras(palabras).flatMap(({ total, desde }, i, todos) => {
    const pesos = todos[i - 1];
    const seguidos = pesos?.hasta === desde - 1 && pesos.total < 1000;
    return seguidos && total >= 10 && total < 100 ? [pesos.total + total / 100] : [];
  });

/**
 * Todo número que alguien pudo querer decir, con cifras o con palabras. Se aceptan las partes: de "dos mil
 * quinientos" valen también el 2 y el 500. Donde eso sea demasiado está `cifraDicha`.
 */
export function numerosDichos(texto: string): Set<number> {
  const palabras = textoParaBuscar(texto).split(' ');
  return new Set([
    ...(texto.match(ESCRITO) ?? []).flatMap(valoresDe),
    ...numerosEnPalabras(palabras).flatMap(({ parciales }) => parciales),
    ...fraccionesDichas(palabras),
    ...gramosDichos(palabras),
    ...conCentavosDichos(palabras),
  ]);
}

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

type EnteroEn = (lugar: number) => number | undefined;

/** El número que termina en esa palabra, escrito con cifras o con letras. */
function leerEnteros(palabras: readonly string[]): EnteroEn {
  const enLetras = new Map(numerosEnPalabras(palabras).map(({ hasta, total }) => [hasta, total]));
  return (lugar) => {
    const cifras = /^\d+/.exec(palabras[lugar] ?? '');
    return cifras ? Number(cifras[0]) : enLetras.get(lugar);
  };
}

/** "Medio", "tres cuartos", "dos kilos y medio". */
function fraccionesDichas(palabras: readonly string[]): number[] {
  const enteroEn = leerEnteros(palabras);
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
  const enteroEn = leerEnteros(palabras);
  return palabras.flatMap((palabra, i) => {
    const cuantos = /^(?:g|grs?|gramos?)$/.test(palabra) && enteroEn(i - 1);
    return cuantos ? [cuantos / 1000] : [];
  });
}

const JUNTOS: ReadonlyMap<string, number> = new Map([
  ['docena', 12],
  ['docenas', 12],
  ['par', 2],
  ['pares', 2],
]);

/** "Docena y media" son 18; "media docena", 6; "un par", 2. */
export function docenasDichas(texto: string): number[] {
  const palabras = textoParaBuscar(texto).split(' ');
  const enteroEn = leerEnteros(palabras);
  return palabras.flatMap((palabra, i) => {
    const cadaUna = JUNTOS.get(palabra);
    if (cadaUna === undefined) return [];
    const cuantas = palabras[i - 1] === 'media' ? 0.5 : (enteroEn(i - 1) ?? 1);
    const yMedia = palabras[i + 1] === 'y' && palabras[i + 2] === 'media' ? 0.5 : 0;
    return [(cuantas + yMedia) * cadaUna];
  });
}

/** "Doce cincuenta" son 12 pesos con 50 centavos, y "dos cincuenta", según de qué se hable, 2.50 o 250. */
const conCentavosDichos = (palabras: readonly string[]): number[] =>
  numerosEnPalabras(palabras).flatMap(({ total, desde }, i, todos) => {
    const antes = todos[i - 1];
    const seguidos = antes?.hasta === desde - 1 && antes.total < 1000 && total >= 10 && total < 100;
    if (!seguidos) return [];
    const conCentavos = antes.total + total / 100;
    return antes.total < 10 ? [conCentavos, antes.total * 100 + total] : [conCentavos];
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
    ...docenasDichas(texto),
    ...conCentavosDichos(palabras),
  ]);
}

import { numerosEnPalabras } from './numerosEnPalabras.ts';
import { textoParaBuscar } from './textoBusqueda.ts';

/** También ".50", que son centavos y no cincuenta pesos. */
const ESCRITO = /(?:(?<=^|[\s$])\.)?\d+(?:[.,]\d+)*/g;
const DE_MILES = /^[1-9]\d{0,2}(?:,\d{3})+$|^[1-9]\d{0,2}(?:\.\d{3})+$/;

const sinSeparar = (escrito: string): number => Number(escrito.replace(/[.,]/g, ''));

/**
 * Lo que puede valer un número escrito. La coma con tres cifras detrás es de miles; el punto no se sabe
 * ("1.250" son 1250 pesos o 1.25 kilos). Los centavos no se separan: de "12.50" no valen ni el 12 ni el 50.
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
  return deMiles ? [sinSeparar(escrito), valor] : [valor];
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

const EN_MEDIO = /^(?:pesos?)?(?: ?con)?$/;

/**
 * "Doce cincuenta", "un peso cincuenta" y "23 con 50" llevan centavos. "Dos cincuenta" son, según de qué se hable, 2.50 o
 * 250.
 */
function conCentavosDichos(palabras: readonly string[]): number[] {
  const enCifras = palabras.flatMap((palabra, i) =>
    /^\d+$/.test(palabra) ? [{ total: Number(palabra), desde: i, hasta: i, enCifras: true }] : [],
  );
  const enLetras = numerosEnPalabras(palabras).map((numero) => ({ ...numero, enCifras: false }));
  const todos = [...enCifras, ...enLetras].sort((a, b) => a.desde - b.desde);
  return todos.flatMap((numero, i) => {
    const antes = todos[i - 1];
    if (!antes || antes.total >= 1000 || numero.total < 10 || numero.total >= 100) return [];
    const enMedio = palabras.slice(antes.hasta + 1, numero.desde).join(' ');
    // Dos cifras pegadas eran una sola: "23.50".
    if (!EN_MEDIO.test(enMedio) || (!enMedio && (antes.enCifras || numero.enCifras))) return [];
    const conCentavos = antes.total + numero.total / 100;
    return antes.total < 10 && !enMedio ? [conCentavos, antes.total * 100 + numero.total] : [conCentavos];
  });
}

/** "50 centavos" es medio peso. */
function centavosDichos(palabras: readonly string[]): number[] {
  const enteroEn = leerEnteros(palabras);
  return palabras.flatMap((palabra, i) => {
    const cuantos = /^centavos?$/.test(palabra) && enteroEn(i - 1);
    return cuantos ? [cuantos / 100] : [];
  });
}

/**
 * Todo número que alguien pudo querer decir, con cifras o con palabras. Se aceptan las partes: de "dos mil
 * quinientos" valen también el 2 y el 500. Donde eso sea demasiado está `cifraDicha`.
 */
export function numerosDichos(texto: string): Set<number> {
  const palabras = textoParaBuscar(texto).split(' ');
  return new Set([
    ...(texto.replace(/\d+ ?centavos?\b/gi, ' ').match(ESCRITO) ?? []).flatMap(valoresDe),
    ...numerosEnPalabras(palabras)
      .filter(({ hasta }) => !/^centavos?$/.test(palabras[hasta + 1] ?? ''))
      .flatMap(({ parciales }) => parciales),
    ...fraccionesDichas(palabras),
    ...gramosDichos(palabras),
    ...docenasDichas(texto),
    ...conCentavosDichos(palabras),
    ...centavosDichos(palabras),
  ]);
}

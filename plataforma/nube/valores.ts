/** Un valor como viaja entre la página y la base de datos. */
export type Valor =
  | { nullValue: null }
  | { booleanValue: boolean }
  | { integerValue: string }
  | { doubleValue: number | 'NaN' | 'Infinity' | '-Infinity' }
  | { timestampValue: string }
  | { stringValue: string }
  | { bytesValue: string }
  | { referenceValue: string }
  | { geoPointValue: { latitude?: number; longitude?: number } }
  | { arrayValue: { values?: Valor[] } }
  | { mapValue: { fields?: Campos } };

export type Campos = Record<string, Valor>;
export type RutaDeCampo = string[];

export const NULO: Valor = { nullValue: null };

/** "m.`2026-12-21`.t" → ["m", "2026-12-21", "t"]; entre acentos graves todo vale. */
export function partirRuta(texto: string): RutaDeCampo {
  const partes: string[] = [];
  // Two alternatives: a piece between grave accents, where a backslash protects the next
  // character, or a run without dots or accents. The dots between pieces match neither and are
  // skipped.
  const trozo = /`((?:[^`\\]|\\.)*)`|([^.`]+)/g;
  for (const [, citado, simple] of texto.matchAll(trozo)) {
    partes.push(citado === undefined ? (simple ?? '') : citado.replace(/\\(.)/g, '$1'));
  }
  return partes;
}

/**
 * Goes down one map per step. Gives undefined when a step is missing or when something that is not
 * a map stands in the way. Asking for own properties keeps a field called "constructor" from
 * finding the inherited one.
 */
export function leerCampo(campos: Campos, ruta: RutaDeCampo): Valor | undefined {
  const [primero = '', ...resto] = ruta;
  const valor = Object.hasOwn(campos, primero) ? campos[primero] : undefined;
  if (resto.length === 0 || valor === undefined) return valor;
  return 'mapValue' in valor ? leerCampo(valor.mapValue.fields ?? {}, resto) : undefined;
}

/** Copia de los campos con uno cambiado; sin valor, el campo se quita. */
export function conCampo(campos: Campos, ruta: RutaDeCampo, valor: Valor | undefined): Campos {
  const [primero = '', ...resto] = ruta;
  if (resto.length > 0) {
    const dentro = leerCampo(campos, [primero]);
    const esMapa = dentro !== undefined && 'mapValue' in dentro;
    // Removing something below a field that is not a map changes nothing; without this, the
    // removal would leave an empty map there.
    if (!esMapa && valor === undefined) return campos;
    // Siblings survive: setting m.a to 3 in {a: 1, b: 2} gives {a: 3, b: 2}. If m was a text, a
    // new map with only the written field takes its place.
    const hijos = conCampo(esMapa ? (dentro.mapValue.fields ?? {}) : {}, resto, valor);
    return { ...campos, [primero]: { mapValue: { fields: hijos } } };
  }
  if (valor !== undefined) return { ...campos, [primero]: valor };
  const { [primero]: _, ...quedan } = campos;
  return quedan;
}

/**
 * The order of the rows is the sort order between kinds. Integers and doubles share a row so that
 * they compare by amount. Their position, 2, is written by hand in comparar and deValor: moving
 * that row means changing both.
 */
const CLASES = [
  ['nullValue'],
  ['booleanValue'],
  ['integerValue', 'doubleValue'],
  ['timestampValue'],
  ['stringValue'],
  ['bytesValue'],
  ['referenceValue'],
  ['geoPointValue'],
  ['arrayValue'],
  ['mapValue'],
];

/** El lugar de su clase en el orden de los valores: los números van antes que los textos, etc. */
export const claseDe = (valor: Valor): number =>
  CLASES.findIndex((nombres) => nombres.some((nombre) => nombre in valor));

/**
 * Number also understands the texts "NaN", "Infinity" and "-Infinity". Whatever is not a number
 * counts as 0, so callers check the kind first.
 */
export const numeroDe = (valor: Valor): number =>
  'integerValue' in valor
    ? Number(valor.integerValue)
    : 'doubleValue' in valor
      ? Number(valor.doubleValue)
      : 0;

const ordenar = <T extends string | number | boolean>(a: T, b: T) => (a < b ? -1 : a > b ? 1 : 0);

/** Las horas llegan con distinto número de decimales: se comparan como texto del mismo largo. */
export function horaComparable(hora: string): string {
  // "10:00:05Z" becomes "10:00:05.000000000" and "10:00:05.5Z" becomes "10:00:05.500000000".
  // Compared untouched, the first would sort after the second, because "Z" comes after the dot.
  const [segundos = '', decimales = ''] = hora.replace(/Z$/, '').split('.');
  return `${segundos}.${decimales.padEnd(9, '0')}`;
}

/**
 * Negative, zero or positive, as sort expects. The kind decides first, and only values of the same
 * kind are compared by content. iguales rests on the zero, so a change here also changes what
 * counts as equal.
 */
export function comparar(a: Valor, b: Valor): number {
  const clase = ordenar(claseDe(a), claseDe(b));
  if (clase !== 0) return clase;
  if ('booleanValue' in a && 'booleanValue' in b) return ordenar(a.booleanValue, b.booleanValue);
  if ('timestampValue' in a && 'timestampValue' in b) {
    return ordenar(horaComparable(a.timestampValue), horaComparable(b.timestampValue));
  }
  if ('stringValue' in a && 'stringValue' in b) return ordenar(a.stringValue, b.stringValue);
  if ('arrayValue' in a && 'arrayValue' in b) {
    return compararListas(a.arrayValue.values ?? [], b.arrayValue.values ?? []);
  }
  if ('mapValue' in a && 'mapValue' in b) {
    return compararMapas(a.mapValue.fields ?? {}, b.mapValue.fields ?? {});
  }
  // An integer "2" and a double 2 come out equal here.
  if (claseDe(a) === 2) return ordenar(numeroDe(a), numeroDe(b));
  return ordenar(JSON.stringify(a), JSON.stringify(b));
}

function compararListas(a: Valor[], b: Valor[]): number {
  for (const [i, valor] of a.entries()) {
    const otro = b[i];
    // b ran out while a still has elements: with an equal beginning, the longer list goes after.
    if (!otro) return 1;
    const orden = comparar(valor, otro);
    if (orden !== 0) return orden;
  }
  return ordenar(a.length, b.length);
}

/**
 * A map becomes a list of key, value, key, value with its keys sorted: {b: 1, a: 2} gives "a", 2,
 * "b", 1. The order in which fields were written therefore does not affect the comparison, and a
 * different key decides before its value does.
 */
const enPares = (campos: Campos): Valor[] =>
  Object.keys(campos)
    .sort()
    .flatMap((clave) => [{ stringValue: clave }, campos[clave]!]);

const compararMapas = (a: Campos, b: Campos) => compararListas(enPares(a), enPares(b));

/**
 * A missing value equals only another missing one; it is not the same as a stored null.
 */
export const iguales = (a: Valor | undefined, b: Valor | undefined): boolean =>
  a === b || (a !== undefined && b !== undefined && comparar(a, b) === 0);

/**
 * Counts UTF-8 bytes, not letters, plus one: "año" takes 4 bytes and counts 5.
 */
const bytesDe = (texto: string): number => Buffer.byteLength(texto) + 1;

/** Lo que ocupa un valor, contado como lo cuenta la base de datos. */
function tamanoDe(valor: Valor): number {
  if ('stringValue' in valor) return bytesDe(valor.stringValue);
  if ('mapValue' in valor) return tamanoDeCampos(valor.mapValue.fields ?? {});
  if ('arrayValue' in valor)
    return (valor.arrayValue.values ?? []).reduce((suma, v) => suma + tamanoDe(v), 0);
  return 'nullValue' in valor || 'booleanValue' in valor ? 1 : 8;
}

/**
 * Names weigh too: {a: "hola"} is 2 for the name and 5 for the text, 7 in all.
 */
export const tamanoDeCampos = (campos: Campos): number =>
  Object.entries(campos).reduce((suma, [clave, valor]) => suma + bytesDe(clave) + tamanoDe(valor), 0);

/** JSON no tiene cómo escribir NaN ni infinito: viajan como texto. */
export const aDoble = (numero: number): Valor => ({
  doubleValue: Number.isFinite(numero) ? numero : (String(numero) as 'NaN'),
});

/** De un dato del programa a un valor de la base; lo que falta no se escribe. */
function aValor(dato: unknown): Valor {
  // undefined gets here from inside a list, where it becomes null so that the others keep their
  // position; as a property, aCampos has already removed it.
  if (dato === null || dato === undefined) return NULO;
  if (typeof dato === 'boolean') return { booleanValue: dato };
  if (typeof dato === 'string') return { stringValue: dato };
  if (typeof dato === 'number') {
    // 3 travels as the integer "3" and 0.5 as a double. A whole number outside the safe range also
    // goes as a double.
    return Number.isSafeInteger(dato) ? { integerValue: String(dato) } : aDoble(dato);
  }
  // Must come before the last case: a Date has no enumerable properties of its own and would be
  // saved as an empty map.
  if (dato instanceof Date) return { timestampValue: dato.toISOString() };
  if (Array.isArray(dato)) return { arrayValue: { values: dato.map(aValor) } };
  return { mapValue: { fields: aCampos(dato as Record<string, unknown>) } };
}

export const aCampos = (datos: Record<string, unknown>): Campos =>
  Object.fromEntries(
    Object.entries(datos)
      .filter(([, dato]) => dato !== undefined)
      .map(([clave, dato]) => [clave, aValor(dato)]),
  );

function deValor(valor: Valor): unknown {
  if ('nullValue' in valor) return null;
  if ('timestampValue' in valor) return new Date(valor.timestampValue);
  if ('arrayValue' in valor) return (valor.arrayValue.values ?? []).map(deValor);
  if ('mapValue' in valor) return deCampos(valor.mapValue.fields ?? {});
  // Integers travel as text, so numbers pass through numeroDe: "3" comes back as 3. The kinds that
  // remain are returned as they are, from their single property.
  return claseDe(valor) === 2 ? numeroDe(valor) : Object.values(valor)[0];
}

export const deCampos = (campos: Campos): Record<string, unknown> =>
  Object.fromEntries(Object.entries(campos).map(([clave, valor]) => [clave, deValor(valor)]));

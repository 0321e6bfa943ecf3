/*
 * Refuses writes that exceed the database's limits or are malformed, by throwing a `Falla` with
 * INVALID_ARGUMENT. The exported checks look at different things: the batch as sent, the names
 * along a path, and a whole document with its size, depth and index entries. Shape checks call
 * each other through maps and lists, so nested values obey the same rules as top-level ones.
 * Nothing is stored between calls.
 */
import { Falla } from './comun.ts';
import type { EscrituraDePagina } from './escritura.ts';
import type { Transformacion } from './transformaciones.ts';
import { type Campos, tamanoDeCampos, type Valor } from './valores.ts';

/** Los topes de la base de internet: lo que ella no acepta tampoco lo acepta esta. */
const LIMITES = {
  escriturasPorLote: 500,
  bytesPorLote: 10 * 1_048_576,
  bytesPorDocumento: 1_048_576,
  bytesPorNombre: 1500,
  calculosPorDocumento: 500,
  profundidad: 20,
  /** Cada dato suelto se apunta dos veces en los índices, y cada elemento de una lista una. */
  apuntesEnIndices: 40_000,
};

const invalido = (motivo: string) => new Falla('INVALID_ARGUMENT', motivo);

export function exigirLote(escrituras: readonly EscrituraDePagina[]): void {
  if (escrituras.length > LIMITES.escriturasPorLote) {
    throw invalido(`Un lote lleva hasta ${LIMITES.escriturasPorLote} escrituras.`);
  }
  let bytes = 0;
  const calculos = new Map<string, number>();
  for (const { update, updateMask, updateTransforms = [] } of escrituras) {
    // Writes without `update`, such as deletes, count towards the 500 but have no fields to check.
    if (!update) continue;
    // Shapes are checked before `tamanoDeCampos` measures the same fields further down.
    exigirCampos(update.fields ?? {});
    for (const campo of updateMask?.fieldPaths ?? []) exigirRutaDeCampo(campo);
    for (const uno of updateTransforms) exigirCalculo(uno);
    // Calculations add up per document across the batch: two writes with 300 each on the same name
    // make 600 and are refused.
    const van = (calculos.get(update.name) ?? 0) + updateTransforms.length;
    calculos.set(update.name, van);
    if (van > LIMITES.calculosPorDocumento) {
      throw invalido(`Un lote calcula hasta ${LIMITES.calculosPorDocumento} campos de un documento.`);
    }
    bytes += tamanoDeCampos(update.fields ?? {});
  }
  if (bytes > LIMITES.bytesPorLote) throw invalido('El lote pasa de 10 MiB.');
}

/** `ruta` ya tiene la forma de un documento: aquí se miran sus nombres. */
export function exigirNombres(ruta: string): void {
  for (const nombre of ruta.split('/')) {
    if (nombre === '.' || nombre === '..' || !esNombre(nombre)) {
      throw invalido(`"${nombre}" no puede ser el nombre de un documento.`);
    }
  }
}

/** El documento como quedaría. */
export function exigirDocumento(ruta: string, campos: Campos): void {
  // Su ruta también ocupa, y cada documento trae 49 bytes de la base.
  if (tamanoDeCampos(campos) + Buffer.byteLength(ruta) + 49 > LIMITES.bytesPorDocumento)
    throw invalido(`${ruta} pasa de 1 MiB.`);
  // A plain value has depth 0 and each map or list around it adds 1, so a field with 20 nested
  // maps still fits.
  if (Object.values(campos).some((valor) => profundidadDe(valor) > LIMITES.profundidad)) {
    throw invalido(`${ruta} tiene más de ${LIMITES.profundidad} niveles.`);
  }
  if (apuntesDe({ mapValue: { fields: campos } }) > LIMITES.apuntesEnIndices) {
    throw invalido(`${ruta} tiene demasiados datos para los índices.`);
  }
}

/**
 * The limit is in bytes, not letters: 750 "ñ" fill it. The `s` flag lets the dot match line
 * breaks, so a reserved `__…__` name containing one is caught too.
 */
const esNombre = (nombre: string) =>
  nombre !== '' && !/^__.*__$/s.test(nombre) && Buffer.byteLength(nombre) <= LIMITES.bytesPorNombre;

const hijosDe = (valor: Valor): Valor[] =>
  'mapValue' in valor
    ? Object.values(valor.mapValue.fields ?? {})
    : 'arrayValue' in valor
      ? (valor.arrayValue.values ?? [])
      : [];

const profundidadDe = (valor: Valor): number =>
  'mapValue' in valor || 'arrayValue' in valor
    ? hijosDe(valor).reduce((mayor, hijo) => Math.max(mayor, profundidadDe(hijo)), 0) + 1
    : 0;

/**
 * Maps add nothing of their own, and lists are not descended into. A number, a list of three and a
 * map with one text give 2 + 3 + 2 = 7.
 */
function apuntesDe(valor: Valor): number {
  if ('arrayValue' in valor) return hijosDe(valor).length;
  return 'mapValue' in valor ? hijosDe(valor).reduce((suma, hijo) => suma + apuntesDe(hijo), 0) : 2;
}

// Lo que no sea una palabra simple va entre acentos graves.
const PARTE = '(?:[A-Za-z_][A-Za-z_0-9]*|`(?:[^`\\\\]|\\\\.)+`)';
/**
 * The anchors make the whole text match: a.`b-c` passes, while a.b-c fails because a dash needs
 * the backticks.
 */
const RUTA_DE_CAMPO = new RegExp(`^${PARTE}(?:\\.${PARTE})*$`, 's');

function exigirRutaDeCampo(texto: string): void {
  if (!RUTA_DE_CAMPO.test(texto)) throw invalido(`${texto} no es la ruta de un campo.`);
}

function exigirCalculo({ fieldPath, ...calculo }: Transformacion): void {
  exigirRutaDeCampo(fieldPath);
  const { setToServerValue, increment, appendMissingElements, removeAllFromArray } = calculo;
  const valores = appendMissingElements?.values ?? removeAllFromArray?.values ?? [];
  valores.forEach(exigirElemento);
  const seEntiende = increment
    ? 'integerValue' in increment || 'doubleValue' in increment
    : setToServerValue === 'REQUEST_TIME' || appendMissingElements || removeAllFromArray;
  // Exactly one operation is allowed beside `fieldPath`; two together, or one not listed above,
  // are refused.
  if (!seEntiende || Object.keys(calculo).length !== 1) throw invalido(`No se sabe calcular ${fieldPath}.`);
  if (increment) exigirValor(increment);
}

function exigirCampos(campos: Campos): void {
  for (const [nombre, valor] of Object.entries(campos)) {
    if (!esNombre(nombre)) throw invalido(`"${nombre}" no puede ser el nombre de un campo.`);
    exigirValor(valor);
  }
}

function exigirElemento(valor: Valor): void {
  // This goes first because it rejects null, on which the `in` below would throw a TypeError.
  exigirValor(valor);
  if ('arrayValue' in valor) throw invalido('Una lista no puede tener listas adentro.');
}

function exigirValor(valor: Valor): void {
  // `Object(valor)` turns null into an empty object, so it ends up with the class '' and is
  // refused like any unknown one.
  const [clase = '', ...otras] = Object.keys(Object(valor));
  const sirve = Object.hasOwn(SIRVE, clase) && SIRVE[clase];
  if (!sirve || otras.length > 0 || !sirve(Object.values(valor)[0])) {
    throw invalido(`Este valor no se entiende: ${JSON.stringify(valor).slice(0, 100)}`);
  }
  if ('mapValue' in valor) exigirCampos(valor.mapValue.fields ?? {});
  if ('arrayValue' in valor) valor.arrayValue.values?.forEach(exigirElemento);
}

const casa = (forma: RegExp) => (dato: unknown) => typeof dato === 'string' && forma.test(dato);
const esObjeto = (dato: unknown) => typeof dato === 'object' && dato !== null;
/**
 * A missing coordinate passes. Text that is not a number becomes NaN, whose comparison is false,
 * so it is refused.
 */
const entre = (tope: number, dato: unknown) => dato === undefined || Math.abs(Number(dato)) <= tope;

const SIRVE: Record<string, (dato: unknown) => boolean> = {
  nullValue: (dato) => dato === null || dato === 'NULL_VALUE',
  booleanValue: (dato) => typeof dato === 'boolean',
  // Wrapping to 64 bits must leave the number unchanged: 9223372036854775808 would turn into
  // -9223372036854775808, so it is refused.
  integerValue: (dato) =>
    /^-?\d{1,19}$/.test(String(dato)) && BigInt.asIntN(64, BigInt(String(dato))) === BigInt(String(dato)),
  doubleValue: (dato) => typeof dato === 'number' || casa(/^(NaN|-?Infinity|-?\d+(\.\d+)?)$/)(dato),
  // The pattern alone would let month 13 through; `Date.parse` gives NaN for it.
  timestampValue: (dato) =>
    casa(/^\d{4}-\d\d-\d\dT\d\d:\d\d:\d\d(\.\d{1,9})?Z$/)(dato) && !Number.isNaN(Date.parse(String(dato))),
  stringValue: (dato) => typeof dato === 'string',
  bytesValue: casa(/^[\w+/-]*={0,2}$/),
  referenceValue: casa(/^projects\/[^/]+\/databases\/[^/]+\/documents(\/[^/]+\/[^/]+)+$/),
  geoPointValue: (dato) => {
    const { latitude, longitude } = Object(dato);
    return esObjeto(dato) && entre(90, latitude) && entre(180, longitude);
  },
  arrayValue: (dato) => esObjeto(dato) && Array.isArray(Object(dato).values ?? []),
  mapValue: (dato) => esObjeto(dato) && esObjeto(Object(dato).fields ?? {}),
};

/**
 * Cómo guarda Firestore un documento en su copia local: en un texto, con los valores tal cual y una marca en los
 * que JSON no distingue. El navegador lee ese texto mucho más rápido que el objeto original, donde hasta un número
 * es otro objeto: `{ mapValue: { fields: { stock: { integerValue: '5' } } } }` queda en `{"stock":5}`.
 */
type Valor = Record<string, unknown>;
type Campos = Record<string, Valor>;

/** Ningún texto escrito con un teclado empieza así; si alguno lo hiciera, lleva la marca doble. */
const MARCA = '\u007f';
const TEXTO = MARCA;
const HORA = 't';
const DECIMAL = 'd';

/** Valores que una tienda no usa (archivos, lugares, referencias): ese documento se guarda como venía. */
class SinTexto extends Error {}

/** Lo más largo va aparte, cada campo en su texto: quien no lo necesita no lo abre. */
export interface Guardado {
  texto: string;
  aparte: Record<string, string>;
}

const LARGO = 200;

/** Los campos en texto, o null si no se pueden guardar así. */
export function aTexto(campos: Campos): Guardado | null {
  try {
    const partes: Record<string, unknown> = {};
    const aparte: Record<string, string> = {};
    for (const campo in campos) {
      const parte = plano(campos[campo]!);
      const texto = typeof parte === 'object' && parte !== null ? JSON.stringify(parte) : '';
      if (texto.length < LARGO) partes[campo] = parte;
      else aparte[campo] = texto;
    }
    return { texto: JSON.stringify(partes), aparte };
  } catch (error) {
    if (error instanceof SinTexto) return null;
    throw error;
  }
}

function plano(valor: Valor): unknown {
  if ('stringValue' in valor) {
    const texto = valor.stringValue as string;
    return texto.startsWith(MARCA) ? MARCA + TEXTO + texto : texto;
  }
  if ('mapValue' in valor) {
    const campos = (valor.mapValue as { fields?: Campos }).fields ?? {};
    const partes: Record<string, unknown> = {};
    for (const campo in campos) {
      // Un vector o una hora por confirmar: parecen un objeto más, pero no lo son.
      if (campo === '__type__') throw new SinTexto();
      partes[campo] = plano(campos[campo]!);
    }
    return partes;
  }
  if ('arrayValue' in valor) return ((valor.arrayValue as { values?: Valor[] }).values ?? []).map(plano);
  if ('integerValue' in valor) {
    const entero = Number(valor.integerValue);
    if (!Number.isSafeInteger(entero)) throw new SinTexto();
    return entero;
  }
  if ('doubleValue' in valor) {
    const numero = valor.doubleValue as number | string;
    return typeof numero === 'number' && !Number.isInteger(numero) && Number.isFinite(numero)
      ? numero
      : MARCA + DECIMAL + (Object.is(numero, -0) ? '-0' : numero);
  }
  if ('booleanValue' in valor) return valor.booleanValue;
  if ('nullValue' in valor) return null;
  if ('timestampValue' in valor) return MARCA + HORA + enSegundos(valor.timestampValue);
  throw new SinTexto();
}

/** "1798170985.624000000", de una hora que puede venir escrita ("2026-12-25T03:56:25.624Z") o en partes. */
function enSegundos(hora: unknown): string {
  if (typeof hora === 'string') {
    const [, entera, decimales = ''] = /^([^.]*?)(?:\.(\d+))?Z$/.exec(hora) ?? [];
    const segundos = Date.parse(`${entera}Z`) / 1000;
    if (Number.isNaN(segundos)) throw new SinTexto();
    return `${segundos}.${decimales.padEnd(9, '0')}`;
  }
  const { seconds = 0, nanos = 0 } = hora as { seconds?: number | string; nanos?: number };
  return `${seconds}.${String(nanos).padStart(9, '0')}`;
}

const segundosDe = (texto: string) => Number(texto.slice(2, texto.indexOf('.')));
const nanosDe = (texto: string) => Number(texto.slice(texto.indexOf('.') + 1));

/** Los campos como estaban antes de guardarse. */
export function aCampos({ texto, aparte }: Guardado): Campos {
  const campos: Campos = {};
  const partes = JSON.parse(texto);
  for (const campo in partes) campos[campo] = conTipo(partes[campo]);
  for (const campo in aparte) campos[campo] = conTipo(JSON.parse(aparte[campo]!));
  return campos;
}

/** Si dicen lo mismo letra por letra. */
export function sonElMismo(a: Guardado, b: Guardado): boolean {
  const largos = Object.keys(a.aparte);
  return (
    a.texto === b.texto &&
    largos.length === Object.keys(b.aparte).length &&
    largos.every((campo) => a.aparte[campo] === b.aparte[campo])
  );
}

/** Un solo campo, o null si no lo tiene. `partes`: el texto, ya leído. */
export function aCampo({ aparte }: Guardado, partes: Record<string, unknown>, campo: string): Valor | null {
  if (Object.hasOwn(partes, campo)) return conTipo(partes[campo]);
  return Object.hasOwn(aparte, campo) ? conTipo(JSON.parse(aparte[campo]!)) : null;
}

function conTipo(parte: unknown): Valor {
  if (typeof parte === 'string') {
    if (!parte.startsWith(MARCA)) return { stringValue: parte };
    if (parte[1] === HORA) return { timestampValue: { seconds: segundosDe(parte), nanos: nanosDe(parte) } };
    if (parte[1] === DECIMAL) return { doubleValue: Number(parte.slice(2)) };
    return { stringValue: parte.slice(2) };
  }
  if (typeof parte === 'number') {
    return Number.isInteger(parte) ? { integerValue: String(parte) } : { doubleValue: parte };
  }
  if (typeof parte === 'boolean') return { booleanValue: parte };
  if (parte === null) return { nullValue: null };
  if (Array.isArray(parte)) return { arrayValue: { values: parte.map(conTipo) } };
  const partes = parte as Record<string, unknown>;
  const fields: Campos = {};
  for (const campo in partes) fields[campo] = conTipo(partes[campo]);
  return { mapValue: { fields } };
}

/**
 * Los valores como los usa la página: sin envolturas y con fechas. Los de `aparte` se abren al pedirlos.
 * `partes`: el texto, si ya se había leído.
 */
export function aValores({ texto, aparte }: Guardado, partes?: Record<string, unknown> | null) {
  const porAbrir: Record<string, () => unknown> = {};
  for (const campo in aparte) porAbrir[campo] = () => abrir(aparte[campo]!);
  return { valores: abrir(texto, partes) as Record<string, unknown>, aparte: porAbrir };
}

function abrir(texto: string, partes?: unknown): unknown {
  const valor = partes ?? JSON.parse(texto);
  return texto.includes(MARCA) ? sinMarcas(valor) : valor;
}

function sinMarcas(parte: unknown): unknown {
  if (typeof parte === 'string') {
    if (!parte.startsWith(MARCA)) return parte;
    if (parte[1] === HORA) return new Date(segundosDe(parte) * 1000 + nanosDe(parte) / 1e6);
    return parte[1] === DECIMAL ? Number(parte.slice(2)) : parte.slice(2);
  }
  if (typeof parte !== 'object' || parte === null) return parte;
  const partes = parte as Record<string, unknown>;
  for (const campo in partes) {
    const valor = partes[campo];
    // Casi todo queda como está: se escribe solo lo que cambia.
    if (typeof valor === 'object' ? valor !== null : typeof valor === 'string' && valor.startsWith(MARCA)) {
      partes[campo] = sinMarcas(valor);
    }
  }
  return parte;
}

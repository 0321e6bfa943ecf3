/*
 * Splits an answer into its first table and the prose around it, and names that table. The
 * extractor looks for a run of lines with pipes, cuts them into cells, drops the separator rows
 * and passes the rest on to be read as header and data within the size limits. The title is worked
 * out from the finished table, so it counts the rows kept, not the rows written.
 */
import { mayusculaInicial, plural } from '../../base/texto.ts';

/** Una tabla que venía escrita en una respuesta. */
export interface TablaChat {
  columnas: readonly string[];
  /** Cada una con una celda por columna. */
  filas: readonly (readonly string[])[];
  /** Su primer renglón ya eran datos. */
  sinCabecera?: true;
}

const MAX_COLUMNAS_TABLA = 8;
const MAX_FILAS_TABLA = 60;

/**
 * One outer pipe goes from each end before the split, so `| a | b |` gives two cells and not four.
 */
function celdasDe(renglon: string): string[] {
  if (!renglon.includes('|')) return [];
  return renglon
    .trim()
    .replace(/^\||\|$/g, '')
    .split('|')
    .map((celda) => celda.trim());
}

/**
 * Accepts undefined because the searches below also look one line past the end of the text.
 */
const esDeTabla = (renglon: string | undefined): boolean =>
  renglon !== undefined && celdasDe(renglon).length >= 2;
const esSeparador = (celdas: readonly string[]): boolean =>
  celdas.every((celda) => /^:?-{2,}:?$/.test(celda.replace(/\s/g, '')));
const pareceCifra = (celda: string): boolean => /[$%\d]/.test(celda);

/** Separa la primera tabla de un texto; lo que no alcanza a ser una tabla se queda fuera, si hay algo más que leer. */
export function extraerTabla(texto: string): { texto: string; tabla: TablaChat | null } {
  const renglones = texto.split(/\r?\n/);
  const desde = renglones.findIndex((renglon, i) => esDeTabla(renglon) && esDeTabla(renglones[i + 1]));
  if (desde < 0) return { texto: texto.trim(), tabla: null };
  let hasta = desde;
  while (esDeTabla(renglones[hasta])) hasta += 1;

  const loDemas = [...renglones.slice(0, desde), ...renglones.slice(hasta)]
    .join('\n')
    .replace(/\n{3,}/g, '\n\n')
    .trim();
  const tabla = leerTabla(
    renglones
      .slice(desde, hasta)
      .map(celdasDe)
      .filter((celdas) => !esSeparador(celdas)),
  );
  return { texto: tabla ? loDemas : loDemas || texto.trim(), tabla };
}

function leerTabla(todas: readonly string[][]): TablaChat | null {
  const [primera, ...siguientes] = todas;
  if (!primera || siguientes.length === 0) return null;
  const columnas = primera.slice(0, MAX_COLUMNAS_TABLA);
  // Short rows are padded with empty cells and long ones cut, to keep one cell per column.
  const aLaMedida = (filas: readonly string[][]) =>
    filas.slice(0, MAX_FILAS_TABLA).map((fila) => columnas.map((_, i) => fila[i] ?? ''));

  // `$10 | 20%` as a first line is data, so it serves as column names and also stays as the first
  // row.
  if (columnas.every(pareceCifra)) return { columnas, filas: aLaMedida(todas), sinCabecera: true };
  const filas = aLaMedida(siguientes.filter((fila) => fila.some(Boolean)));
  return filas.length > 0 ? { columnas, filas } : null;
}

/** "Productos · 5". */
export function tituloTabla({ columnas, filas }: TablaChat): string {
  const titulo = columnas[0]?.trim();
  if (!titulo) return 'Datos';
  return `${/s$/i.test(titulo) ? titulo : mayusculaInicial(plural(titulo))} · ${filas.length}`;
}

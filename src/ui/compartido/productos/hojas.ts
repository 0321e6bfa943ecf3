import { type BookType, read, utils, type WorkBook, write } from '@e965/xlsx';

/** Lo que se hace con hojas de cálculo. Tarda: corre fuera de la página, ver `cargarHojas`. */

export type Celda = string | number | boolean | null | undefined;

export interface HojaLeida {
  nombre: string;
  /** Los renglones con algo escrito; una celda vacía es "". */
  matriz: Celda[][];
  /** En qué renglón de la hoja está cada uno, como los numera Excel. */
  renglones: number[];
}

export interface HojaPorGuardar {
  nombre: string;
  filas: readonly (readonly Celda[])[];
  /** En letras, por columna; donde falta, lo que pida su texto. */
  anchos?: Readonly<Record<number, number>>;
}

const FIRMAS_DE_LIBRO = [
  [0x50, 0x4b],
  [0xd0, 0xcf, 0x11, 0xe0],
];

/** Lo que dice un archivo de texto, o null si es un libro de Excel. */
export function textoDeArchivo(bytes: Uint8Array): string | null {
  if (FIRMAS_DE_LIBRO.some((firma) => firma.every((byte, i) => bytes[i] === byte))) return null;
  // El «Texto Unicode» de Excel.
  if (bytes[0] === 0xff && bytes[1] === 0xfe) return new TextDecoder('utf-16le').decode(bytes);
  // Una foto o un PDF no son una lista.
  if (bytes.includes(0)) throw new Error('El archivo no es de texto.');
  try {
    return new TextDecoder('utf-8', { fatal: true }).decode(bytes);
  } catch {
    return new TextDecoder('windows-1252').decode(bytes);
  }
}

/** Las hojas con datos; primero la que tiene más. */
export function leerHojas(bytes: Uint8Array): HojaLeida[] {
  const texto = textoDeArchivo(bytes);
  const libro =
    texto === null
      ? read(bytes, { type: 'array', dense: true, nodim: true })
      : // Sin `raw`, "12,50" se vuelve 1250 y los códigos pierden sus ceros.
        read(texto, { type: 'string', dense: true, raw: true });
  const hojas = libro.SheetNames.map((nombre) => leerHoja(libro, nombre));
  // Un archivo de texto no le pone nombre a su hoja.
  if (texto !== null) for (const hoja of hojas) hoja.nombre = 'Hoja1';
  return hojas.filter(({ matriz }) => matriz.length > 0).sort((a, b) => b.matriz.length - a.matriz.length);
}

function leerHoja(libro: WorkBook, nombre: string): HojaLeida {
  const hoja = libro.Sheets[nombre];
  const leida: HojaLeida = { nombre, matriz: [], renglones: [] };
  if (!hoja?.['!ref']) return leida;
  const filas = utils.sheet_to_json<Celda[]>(hoja, {
    header: 1,
    defval: '',
    blankrows: true,
    // Desde A1 aunque lo escrito empiece más allá: así cada dato está en su columna y en su renglón.
    range: { s: { r: 0, c: 0 }, e: utils.decode_range(hoja['!ref']).e },
  });
  for (const [i, fila] of filas.entries()) {
    if (!fila.some((celda) => celda !== '')) continue;
    leida.matriz.push(fila);
    leida.renglones.push(i + 1);
  }
  return leida;
}

const FILAS_PARA_ANCHO = 200;
const ANCHO_MINIMO = 10;
const ANCHO_MAXIMO = 48;
const LARGO_DE_NOMBRE = 31;

export function escribirHojas(hojas: readonly HojaPorGuardar[], tipo: string): Uint8Array<ArrayBuffer> {
  const libro = utils.book_new();
  for (const { nombre, filas, anchos = {} } of hojas) {
    const hoja = utils.aoa_to_sheet(filas as Celda[][]);
    const columnas = filas.reduce((mayor, fila) => Math.max(mayor, fila.length), 0);
    hoja['!cols'] = Array.from({ length: columnas }, (_, i) => ({ wch: anchos[i] ?? anchoDe(filas, i) }));
    utils.book_append_sheet(libro, hoja, nombreLibre(nombre, libro.SheetNames));
  }
  return new Uint8Array(write(libro, { type: 'array', bookType: tipo as BookType, compression: true }));
}

function anchoDe(filas: HojaPorGuardar['filas'], columna: number): number {
  const largos = filas.slice(0, FILAS_PARA_ANCHO).map((fila) => String(fila[columna] ?? '').length + 2);
  return Math.min(ANCHO_MAXIMO, Math.max(ANCHO_MINIMO, ...largos));
}

/** Excel no acepta cualquier nombre, ni dos hojas con el mismo. */
function nombreLibre(nombre: string, puestos: readonly string[]): string {
  const limpio = String(nombre).replace(/[\\/?*[\]:]/g, ' ') || 'Hoja';
  const tomados = new Set(puestos.map((otro) => otro.toLowerCase()));
  for (let vez = 1; ; vez++) {
    const fin = vez === 1 ? '' : ` ${vez}`;
    const propuesto = limpio.slice(0, LARGO_DE_NOMBRE - fin.length) + fin;
    if (!tomados.has(propuesto.toLowerCase())) return propuesto;
  }
}

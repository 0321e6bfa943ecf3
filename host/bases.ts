import { readdirSync, readFileSync, renameSync, rmSync, truncateSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { motivoDe } from './escritorio.ts';

const LUGARES = ['IndexedDB', 'Local Storage', 'WebStorage'];

/** Deja las bases del navegador como él las sabe abrir después de un apagón. Va antes de que exista la ventana. */
export function repararBases(carpeta: string): void {
  for (const lugar of LUGARES) {
    try {
      for (const base of readdirSync(join(carpeta, lugar), { recursive: true, encoding: 'utf8' }))
        if (base.endsWith('leveldb')) {
          repararInicio(join(carpeta, lugar, base));
          repararFinal(join(carpeta, lugar, base));
          // Lo de las otras está también en otra parte.
          if (lugar === 'IndexedDB') repararLista(join(carpeta, lugar, base));
        }
    } catch (error) {
      if ((error as NodeJS.ErrnoException).code !== 'ENOENT')
        console.error('[datos]', lugar, motivoDe(error));
    }
  }
}

/**
 * Un archivo de un renglón dice por cuál de los otros se empieza. Si no es cierto, el navegador no abre la base nunca
 * más, ni la tira para empezar otra.
 */
function repararInicio(base: string): void {
  const archivos = readdirSync(base);
  const inicios = archivos.filter((archivo) => archivo.startsWith('MANIFEST-')).sort();
  const renglon = join(base, 'CURRENT');
  const dice = archivos.includes('CURRENT') ? readFileSync(renglon, 'utf8') : '';
  if (inicios.some((inicio) => dice === `${inicio}\n`)) return;
  // Sin por dónde empezar ni quien lo diga, el navegador hace una nueva.
  if (inicios.length === 0) rmSync(renglon, { force: true });
  else empezarPor(base, inicios.at(-1)!);
  console.warn('[datos] se reparó', base);
}

function empezarPor(base: string, inicio: string): void {
  const renglon = join(base, 'CURRENT');
  writeFileSync(`${renglon}.tmp`, `${inicio}\n`, { flush: true });
  renameSync(`${renglon}.tmp`, renglon);
}

/**
 * Windows a veces deja en ceros lo último que se escribía. Si falta, el navegador entiende que no se terminó; en ceros lo
 * toma por un daño, y tira la base entera.
 */
function repararFinal(base: string): void {
  for (const archivo of readdirSync(base)) {
    if (!archivo.endsWith('.log')) continue;
    const fin = dondeQuedoAMedias(readFileSync(join(base, archivo)));
    if (fin < 0) continue;
    truncateSync(join(base, archivo), fin);
    console.warn('[datos] se reparó', join(base, archivo));
  }
}

/** Con lo que termina una tabla completa. */
const FIN_DE_TABLA = Buffer.from('57fb808b247547db', 'hex');
/** Una llave que va antes que todas y otra que va después, en el orden de IndexedDB. */
const PRIMERA = Buffer.alloc(13);
const ULTIMA = Buffer.from('e0ffffffffffffff7f0000000000000000000000', 'hex');

/**
 * El archivo por el que se empieza es la lista de las tablas de la base, y se escribe como los registros de cambios. En ceros
 * también hace que el navegador tire todo, pero cortarla no basta: las tablas que decía antes ya se juntaron en otra y no
 * están. Se hace una nueva con las que hay; encima de ellas el navegador pone lo que digan los registros.
 */
function repararLista(base: string): void {
  const archivos = readdirSync(base);
  if (!archivos.includes('CURRENT')) return;
  const anterior = readFileSync(join(base, 'CURRENT'), 'utf8').trim();
  if (dondeQuedoAMedias(readFileSync(join(base, anterior))) < 0) return;

  const tablas = archivos
    .filter((archivo) => archivo.endsWith('.ldb'))
    .map((archivo) => ({ numero: Number.parseInt(archivo, 10), datos: readFileSync(join(base, archivo)) }))
    .filter(({ datos }) => datos.subarray(-FIN_DE_TABLA.length).equals(FIN_DE_TABLA));
  const numero = 1 + Math.max(...archivos.map((archivo) => Number(/\d+/.exec(archivo)?.[0] ?? 0)));
  const lista = Buffer.from([
    ...[1, ...conMedida(Buffer.from('idb_cmp1'))], // el orden de las llaves
    ...[2, 0], // desde qué registro se lee
    ...[3, ...entero(numero + 1)], // el archivo que sigue
    ...[4, ...entero(numero * 2 ** 24)], // cuántos cambios van: más de los que cupieron en tantos archivos
    ...tablas.flatMap(({ numero, datos }) => [
      ...[7, 0, ...entero(numero), ...entero(datos.length)],
      ...[...conMedida(PRIMERA), ...conMedida(ULTIMA)],
    ]),
  ]);
  const registro = Buffer.concat([Buffer.alloc(ENCABEZADO), lista]);
  registro.writeUInt16LE(lista.length, 4);
  registro.writeUInt8(1, 6);
  registro.writeUInt32LE(sumar(registro.subarray(6)));
  const inicio = `MANIFEST-${String(numero).padStart(6, '0')}`;
  // Va al disco antes de que algo la nombre: la luz puede irse otra vez.
  writeFileSync(join(base, inicio), registro, { flush: true });
  empezarPor(base, inicio);
  console.warn('[datos] se reparó', join(base, inicio));
}

/** De siete en siete bits; el octavo dice que sigue otro. */
const entero = (n: number): number[] => (n < 128 ? [n] : [(n % 128) + 128, ...entero(Math.floor(n / 128))]);
const conMedida = (datos: Buffer): number[] => [...entero(datos.length), ...datos];

const BLOQUE = 32_768;
/** Antes de sus datos, cada registro lleva su suma (4 bytes), cuánto miden (2) y de qué clase es (1). */
const ENCABEZADO = 7;

/** El primer registro que no da su suma, si está completo y detrás solo hay ceros; si no, -1. */
function dondeQuedoAMedias(datos: Buffer): number {
  if (datos.at(-1) !== 0) return -1;
  let aqui = 0;
  while (aqui + ENCABEZADO <= datos.length) {
    const quedan = BLOQUE - (aqui % BLOQUE);
    if (quedan < ENCABEZADO) {
      aqui += quedan; // relleno: ningún registro pasa de un bloque a otro
      continue;
    }
    const sigue = aqui + ENCABEZADO + datos.readUInt16LE(aqui + 4);
    if (sigue > datos.length) return -1;
    if (datos.readUInt32LE(aqui) !== sumar(datos.subarray(aqui + 6, sigue)))
      return datos.subarray(sigue).every((byte) => byte === 0) ? aqui : -1;
    aqui = sigue;
  }
  return -1;
}

const RESIDUOS = Uint32Array.from({ length: 256 }, (_, byte) => {
  for (let bit = 0; bit < 8; bit++) byte = (byte >>> 1) ^ (byte & 1 ? 0x82f63b78 : 0);
  return byte;
});

/** CRC-32C, girado y recorrido como lo guarda la base. */
function sumar(datos: Buffer): number {
  let crc = ~0;
  for (const byte of datos) crc = (crc >>> 8) ^ RESIDUOS[(crc ^ byte) & 0xff]!;
  crc = ~crc;
  return (((crc >>> 15) | (crc << 17)) + 0xa282ead8) >>> 0;
}

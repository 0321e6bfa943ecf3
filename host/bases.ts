import { readdirSync, readFileSync, rmSync, truncateSync, writeFileSync } from 'node:fs';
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
  else writeFileSync(renglon, `${inicios.at(-1)}\n`);
  console.warn('[datos] se reparó', base);
}

/**
 * Windows a veces deja en ceros lo último que se escribía. Si falta, el navegador entiende que no se terminó; en ceros lo
 * toma por un daño, y tira la base entera.
 */
function repararFinal(base: string): void {
  for (const archivo of readdirSync(base)) {
    if (!archivo.endsWith('.log')) continue;
    const datos = readFileSync(join(base, archivo));
    const fin = datos.at(-1) === 0 ? dondeQuedoAMedias(datos) : -1;
    if (fin < 0) continue;
    truncateSync(join(base, archivo), fin);
    console.warn('[datos] se reparó', join(base, archivo));
  }
}

const BLOQUE = 32_768;
/** Antes de sus datos, cada registro lleva su suma (4 bytes), cuánto miden (2) y de qué clase es (1). */
const ENCABEZADO = 7;

/** El primer registro que no da su suma, si está completo y detrás solo hay ceros; si no, -1. */
function dondeQuedoAMedias(datos: Buffer): number {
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

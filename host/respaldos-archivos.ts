import { existsSync, mkdirSync, readdirSync, renameSync, rmSync } from 'node:fs';
import { readdir, readFile, rm, stat } from 'node:fs/promises';
import { basename, join } from 'node:path';
import { promisify } from 'node:util';
import { createGunzip, gunzip, gzip } from 'node:zlib';
import { claveDia, dosCifras } from '../src/base/fechas.ts';
import type { ContenidoDeCopia, CopiaGuardada, CopiaLeida } from '../src/base/tipos/puente.ts';
import { TOPE_DE_COPIA } from '../src/base/topeDeCopia.ts';
import { escribirArchivo } from './escribir.ts';

const comprimir = promisify(gzip);

/** Copias que se conservan por tienda. */
export const CUANTOS = 10;

const ETIQUETAS: readonly unknown[] = ['antes-de-restaurar'];
/** La fecha va pegada a la tienda: así la tienda "abc" no toma por suyas las copias de "abc-2". */
const COLA_DE_COPIA = /^\d{4}-\d{2}-\d{2}(-antes-de-restaurar-\d{6})?\.json\.gz$/;

/** La tienda como parte de un nombre de archivo, sin nada con qué salirse de la carpeta. */
export const limpio = (tiendaId: unknown): string =>
  String(tiendaId ?? '')
    .replace(/[^\w-]/g, '')
    .slice(0, 48) || 'tienda';

const prefijoDe = (tiendaId: unknown): string => `tarvi-${limpio(tiendaId)}-`;

const ahorita = (ahora: Date): string =>
  [ahora.getHours(), ahora.getMinutes(), ahora.getSeconds()].map(dosCifras).join('');

function nombreDeCopia(tiendaId: unknown, etiqueta: unknown): string {
  const ahora = new Date();
  const marca = ETIQUETAS.includes(etiqueta) ? `-${etiqueta}-${ahorita(ahora)}` : '';
  return `${prefijoDe(tiendaId)}${claveDia(ahora)}${marca}.json.gz`;
}

const esGzip = (bytes: Uint8Array): boolean => bytes.length > 2 && bytes[0] === 0x1f && bytes[1] === 0x8b;

const descomprimir = (bytes: Uint8Array) => promisify(gunzip)(bytes, { maxOutputLength: TOPE_DE_COPIA });

/** Falla si no se podría volver a leer. De una tienda grande salen más de cien MB: se revisa sin juntarlos. */
async function comprobar(bytes: Uint8Array): Promise<void> {
  const salida = createGunzip();
  salida.end(bytes);
  let cuantos = 0;
  for await (const trozo of salida) {
    cuantos += trozo.length;
    if (cuantos > TOPE_DE_COPIA) throw new RangeError('La copia es más grande de lo que se puede leer.');
  }
}

/** Un contenido que después se pueda volver a leer: el tope también cuenta en bytes. */
export const esContenido = (contenido: unknown): contenido is ContenidoDeCopia =>
  contenido instanceof Uint8Array
    ? esGzip(contenido) && contenido.length <= TOPE_DE_COPIA
    : typeof contenido === 'string' &&
      contenido.length > 2 &&
      contenido.length <= TOPE_DE_COPIA &&
      Buffer.byteLength(contenido) <= TOPE_DE_COPIA;

/** Contesta cuánto ocupó, ya comprimida. */
export const escribir = (ruta: string, contenido: ContenidoDeCopia): Promise<number> =>
  escribirArchivo(ruta, async () => {
    if (typeof contenido === 'string') return comprimir(contenido);
    // La que llega dañada no toma el lugar de una buena.
    await comprobar(contenido);
    return contenido;
  });

/** Las copias de la tienda, de la más nueva a la más vieja. */
export async function listar(carpeta: string, tiendaId: unknown): Promise<CopiaGuardada[]> {
  const prefijo = prefijoDe(tiendaId);
  const nombres = await readdir(carpeta).catch(() => []);
  const suyas = nombres.filter((n) => n.startsWith(prefijo) && COLA_DE_COPIA.test(n.slice(prefijo.length)));
  const copias = await Promise.all(
    suyas.map(async (nombre) => {
      const datos = await stat(join(carpeta, nombre)).catch(() => null);
      return datos && { nombre, bytes: datos.size, fecha: datos.mtimeMs };
    }),
  );
  return copias.filter((copia) => copia !== null).sort((a, b) => b.fecha - a.fecha);
}

/** Las copias que un corte de luz dejó a medio escribir: nadie las lee y pesan como una entera. */
export function quitarAMedias(carpeta: string): void {
  try {
    for (const nombre of readdirSync(carpeta)) {
      if (/^tarvi-.+\.json\.gz\.tmp$/.test(nombre)) rmSync(join(carpeta, nombre));
    }
  } catch {
    // Sin carpeta no hay nada que quitar; lo que no se deja quitar espera a otro día.
  }
}

/** Guarda la copia del día (o la de antes de restaurar) y quita las más viejas. */
export async function guardar(
  carpeta: string,
  tiendaId: unknown,
  contenido: ContenidoDeCopia,
  etiqueta: unknown,
  reemplaza: unknown,
) {
  // Sin esperar: así dos copias del mismo día quedan en el orden en que se pidieron.
  mkdirSync(carpeta, { recursive: true });
  const nombre = nombreDeCopia(tiendaId, etiqueta);
  const ruta = join(carpeta, nombre);
  if (etiqueta === 'automatica' && nombre !== reemplaza && existsSync(ruta))
    renameSync(ruta, join(carpeta, nombreDeCopia(tiendaId, 'antes-de-restaurar')));
  const bytes = await escribir(ruta, contenido);
  // Con el reloj atrasado la recién guardada parece la más vieja: esa nunca se quita.
  const otras = (await listar(carpeta, tiendaId)).filter((copia) => copia.nombre !== nombre);
  await Promise.all(
    otras.slice(CUANTOS - 1).map((copia) => rm(join(carpeta, copia.nombre), { force: true })),
  );
  return { bytes, carpeta, nombre };
}

export async function leerCopia(ruta: string): Promise<CopiaLeida> {
  const datos = await stat(ruta);
  if (!datos.isFile()) return { ok: false, codigo: 'NoExiste' };
  if (datos.size > TOPE_DE_COPIA) return { ok: false, codigo: 'MuyGrande' };
  const bytes = await readFile(ruta);
  // Una copia que alguien descomprimió y guardó como JSON también sirve.
  const texto = esGzip(bytes) ? await descomprimir(bytes) : bytes;
  // Sin la marca que el Bloc de notas deja al principio, con la que el JSON no se puede leer.
  const contenido = new TextDecoder().decode(texto);
  return { ok: true, contenido, nombre: basename(ruta), fecha: datos.mtimeMs };
}

import { open, rename, rm } from 'node:fs/promises';
import { motivoDe } from './escritorio.ts';

/** El último trabajo pendiente de cada archivo. */
const enCola = new Map<string, Promise<unknown>>();

/**
 * Deja el archivo entero o como estaba: primero se escribe a un lado, se asegura en el disco y hasta
 * entonces toma su lugar. Un corte de luz a media escritura no se lleva el archivo anterior. Dos
 * escrituras del mismo archivo van en el orden en que se pidieron. Contesta cuántos bytes ocupó.
 */
export function escribirArchivo(ruta: string, preparar: () => Promise<Uint8Array>): Promise<number> {
  const previo = enCola.get(ruta) ?? Promise.resolve();
  const trabajo = previo.then(() => reemplazar(ruta, preparar));
  // El que sigue espera a que este termine, salga como salga.
  const turno = trabajo.then(
    () => {},
    () => {},
  );
  enCola.set(ruta, turno);
  turno.then(() => {
    if (enCola.get(ruta) === turno) enCola.delete(ruta);
  });
  return trabajo;
}

async function reemplazar(ruta: string, preparar: () => Promise<Uint8Array>): Promise<number> {
  const bytes = await preparar();
  const temporal = `${ruta}.tmp`;
  try {
    const archivo = await open(temporal, 'w');
    try {
      await archivo.writeFile(bytes);
      await archivo.sync();
    } finally {
      await archivo.close();
    }
    await rename(temporal, ruta);
  } catch (error) {
    await rm(temporal, { force: true }).catch(() => {});
    throw error;
  }
  return bytes.length;
}

const SIN_PERMISO = 'no hay permiso para escribir ahí. Elige otra carpeta.';
const ABIERTO = 'el archivo está abierto en otro programa. Ciérralo y vuelve a guardar.';
const LLENO = 'el disco está lleno.';
const SIN_CARPETA = 'la carpeta ya no está. Elige otra.';

const MOTIVOS = new Map([
  ['ENOENT', SIN_CARPETA],
  ['ENOTDIR', SIN_CARPETA],
  ['EBUSY', ABIERTO],
  ['ENOSPC', LLENO],
  ['EDQUOT', LLENO],
  ['EACCES', SIN_PERMISO],
  ['EPERM', SIN_PERMISO],
  ['EROFS', SIN_PERMISO],
]);

/** Por qué no se pudo escribir, para ponerlo después de "No pude guardar:". Lo que no se conoce va como llegó. */
export function porQueNoSeEscribio(error: unknown): string {
  const { code, syscall }: NodeJS.ErrnoException = Object(error);
  const motivo = MOTIVOS.get(code ?? '');
  // Si ya se escribió a un lado, permiso hay: Windows contesta lo mismo cuando alguien tiene abierto el de antes.
  if (motivo === SIN_PERMISO && syscall === 'rename') return ABIERTO;
  return motivo ?? motivoDe(error);
}

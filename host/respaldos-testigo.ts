import { mkdir, readdir, readFile } from 'node:fs/promises';
import { join } from 'node:path';
import { escribirArchivo } from './escribir.ts';
import { limpio } from './respaldos-archivos.ts';

/*
 * Lo que cada tienda tenía por mandar a la nube, contado fuera de donde guarda el navegador: hay programas de limpieza que
 * borran eso de un golpe, y sin quien lo recuerde nadie sabría que falta.
 */

const LARGO = 1000;

const rutaDe = (carpeta: string, tiendaId: unknown) => join(carpeta, `tarvi-${limpio(tiendaId)}.json`);

export const esNota = (nota: unknown): nota is string => typeof nota === 'string' && nota.length <= LARGO;

export async function anotarPorSubir(carpeta: string, tiendaId: unknown, nota: string): Promise<void> {
  await mkdir(carpeta, { recursive: true });
  await escribirArchivo(rutaDe(carpeta, tiendaId), async () => Buffer.from(nota));
}

export const leerPorSubir = (carpeta: string, tiendaId: unknown): Promise<string | null> =>
  readFile(rutaDe(carpeta, tiendaId), 'utf8').catch(() => null);

/** Si en alguna de esas carpetas hay algo de una tienda, sea cual sea. */
export async function hayDeAlgunaTienda(...carpetas: string[]): Promise<boolean> {
  const nombres = await Promise.all(carpetas.map((carpeta) => readdir(carpeta).catch(() => [])));
  return nombres.flat().some((nombre) => /^tarvi-.+\.json(\.gz)?$/.test(nombre));
}

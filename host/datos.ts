import { accessSync, constants, mkdirSync } from 'node:fs';
import { join, resolve } from 'node:path';
import type { App } from 'electron';
import { PAQUETE } from './identidad.ts';

/**
 * Fija la carpeta de datos antes de que alguien la pida. `TARVI_DATOS_DIR` sirve para probar una
 * versión sin tocar los datos de una tienda. Falla cuando ahí no se puede escribir.
 */
export function fijarCarpetaDeDatos(app: App): string {
  const elegida = process.env.TARVI_DATOS_DIR;
  const carpeta = elegida ? resolve(elegida) : join(app.getPath('appData'), PAQUETE);
  mkdirSync(carpeta, { recursive: true });
  accessSync(carpeta, constants.W_OK);
  app.setPath('userData', carpeta);
  return carpeta;
}

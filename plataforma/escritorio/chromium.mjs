import { accessSync, constants } from 'node:fs';
import { delimiter, join } from 'node:path';

/** Variable con la que cada quien señala su propio Chromium. */
export const VARIABLE = 'TARVI_CHROMIUM';

// Los programas mismos van primero: los guiones que Debian pone en /usr/bin agregan extensiones y banderas.
const LUGARES = [
  '/usr/lib/chromium/chromium',
  '/usr/lib/chromium-browser/chromium-browser',
  '/opt/google/chrome/chrome',
];
const NOMBRES = ['chromium', 'chromium-browser', 'google-chrome'];

const seEjecuta = (archivo) => {
  try {
    accessSync(archivo, constants.X_OK);
    return true;
  } catch {
    return false;
  }
};

/** Ruta del Chromium de esta computadora, o null si no hay. */
export function hallarChromium() {
  const elegido = process.env[VARIABLE];
  if (elegido) return seEjecuta(elegido) ? elegido : null;
  const carpetas = (process.env.PATH ?? '').split(delimiter).filter(Boolean);
  const enElCamino = NOMBRES.flatMap((nombre) => carpetas.map((carpeta) => join(carpeta, nombre)));
  return [...LUGARES, ...enElCamino].find(seEjecuta) ?? null;
}

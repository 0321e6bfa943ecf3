import { mkdirSync, readFileSync, readlinkSync, rmSync, writeFileSync } from 'node:fs';
import { hostname } from 'node:os';
import { join } from 'node:path';
import { setTimeout as esperar } from 'node:timers/promises';
import { procesoVivo } from '../procesoVivo.ts';

const CANDADOS = ['SingletonLock', 'SingletonSocket', 'SingletonCookie'];

type Preferencias = Record<string, Record<string, unknown> | undefined>;

/** Deja la carpeta de datos lista para que un Chromium nuevo la abra con el tamaño de letra pedido. */
export async function prepararPerfil(carpeta: string, zoom: number): Promise<void> {
  mkdirSync(join(carpeta, 'Default'), { recursive: true });
  // Un arranque que murió deja escrito aquí su puerto viejo.
  rmSync(join(carpeta, 'DevToolsActivePort'), { force: true });
  await soltarCandado(carpeta);

  const archivo = join(carpeta, 'Default', 'Preferences');
  const preferencias = leerPreferencias(archivo);
  preferencias.partition = {
    ...preferencias.partition,
    default_zoom_level: { x: Math.log(zoom) / Math.log(1.2) },
    per_host_zoom_levels: undefined,
  };
  preferencias.browser = {
    ...preferencias.browser,
    custom_chrome_frame: false,
    app_window_placement: undefined,
  };
  // El color de la ventana sale del tema del sistema (ver `marco.ts`), no del gris de Chromium.
  preferencias.extensions = { ...preferencias.extensions, theme: { system_theme: 1 } };
  // Sin esto, después de un cierre a la mala ofrece "restaurar páginas".
  preferencias.profile = { ...preferencias.profile, exit_type: 'Normal' };
  writeFileSync(archivo, JSON.stringify(preferencias));
}

function leerPreferencias(archivo: string): Preferencias {
  try {
    return JSON.parse(readFileSync(archivo, 'utf8')) as Preferencias;
  } catch {
    return {};
  }
}

/** El Chromium de un anfitrión que acaban de matar tarda un momento en irse: se le espera. */
async function soltarCandado(carpeta: string): Promise<void> {
  for (let intento = 0; intento < 50 && duenoVivo(carpeta); intento++) await esperar(100);
  if (duenoVivo(carpeta)) throw new Error(`Otro Chromium tiene abierta la carpeta de datos ${carpeta}.`);
  for (const candado of CANDADOS) rmSync(join(carpeta, candado), { force: true });
}

function duenoVivo(carpeta: string): boolean {
  let dueno: string;
  try {
    dueno = readlinkSync(join(carpeta, 'SingletonLock'));
  } catch {
    return false;
  }
  const corte = dueno.lastIndexOf('-');
  return dueno.slice(0, corte) === hostname() && procesoVivo(Number(dueno.slice(corte + 1)));
}

import { spawn } from 'node:child_process';
import { EventEmitter } from 'node:events';
import type { FileFilter, OpenDialogOptions, SaveDialogOptions } from 'electron';
import { enPrueba } from './navegador.ts';
import { avisar, respuestaDePrueba } from './pruebas.ts';

/** Los diálogos reciben la ventana delante, o no la reciben. */
type ConVentana<T> = [opciones: T] | [ventana: unknown, opciones: T];

const opcionesDe = <T>(argumentos: ConVentana<T>) => argumentos.at(-1) as T;

export const dialog = {
  async showSaveDialog(...argumentos: ConVentana<SaveDialogOptions>) {
    const opciones = opcionesDe(argumentos);
    const filePath = await elegir('guardar', opciones, ['--save', '--confirm-overwrite']);
    return { canceled: filePath === '', filePath };
  },
  async showOpenDialog(...argumentos: ConVentana<OpenDialogOptions>) {
    const opciones = opcionesDe(argumentos);
    const carpeta = opciones.properties?.includes('openDirectory');
    const ruta = await elegir('abrir', opciones, carpeta ? ['--directory'] : []);
    return { canceled: ruta === '', filePaths: ruta === '' ? [] : [ruta] };
  },
  showErrorBox(titulo: string, contenido: string): void {
    console.error(`${titulo}\n${contenido}`);
  },
};

async function elegir(
  tipo: string,
  opciones: { title?: string; defaultPath?: string; filters?: FileFilter[] },
  modo: string[],
): Promise<string> {
  if (enPrueba) return respuestaDePrueba(tipo, opciones);
  const banderas = ['--file-selection', ...modo];
  if (opciones.title) banderas.push(`--title=${opciones.title}`);
  if (opciones.defaultPath) banderas.push(`--filename=${opciones.defaultPath}`);
  for (const { name, extensions } of opciones.filters ?? []) {
    banderas.push(`--file-filter=${name} | ${extensions.map((extension) => `*.${extension}`).join(' ')}`);
  }
  return correr('zenity', banderas);
}

export const clipboard = {
  async writeText(texto: string): Promise<void> {
    if (enPrueba) return avisar({ aviso: 'portapapeles', texto });
    if (process.env.WAYLAND_DISPLAY) await correr('wl-copy', [], texto);
    else await correr('xclip', ['-selection', 'clipboard'], texto);
  },
};

export const shell = {
  async openExternal(destino: string): Promise<void> {
    if (enPrueba) return avisar({ aviso: 'abrir', destino });
    await correr('xdg-open', [destino]);
  },
  /** Como en Electron, la falla es el texto que devuelve. */
  async openPath(ruta: string): Promise<string> {
    return shell.openExternal(ruta).then(
      () => '',
      (error: Error) => error.message,
    );
  },
};

/**
 * Chromium niega todos los permisos sin preguntar, así que los manejadores se guardan
 * pero nunca hay a quién contestarle.
 */
class SesionWeb extends EventEmitter {
  setPermissionRequestHandler(): void {}
  setPermissionCheckHandler(): void {}
}

export const sesionWeb = new SesionWeb();
export const session = { defaultSession: sesionWeb };

/** Corre un programa del escritorio y entrega lo que escribió; cancelar un diálogo es no escribir nada. */
function correr(programa: string, argumentos: string[], entrada?: string): Promise<string> {
  return new Promise((cumplir, fallar) => {
    const proceso = spawn(programa, argumentos, { stdio: ['pipe', 'pipe', 'ignore'] });
    let escrito = '';
    proceso.stdout.setEncoding('utf8').on('data', (texto: string) => {
      escrito += texto;
    });
    proceso.once('error', () => fallar(new Error(`Falta el programa "${programa}" en esta computadora.`)));
    // Se espera "exit" y no "close": xclip deja un hijo con la salida abierta.
    proceso.once('exit', (codigo) => {
      if (programa === 'zenity' || codigo === 0) setImmediate(() => cumplir(escrito.replace(/\n$/, '')));
      else fallar(new Error(`${programa} terminó con el código ${codigo}.`));
    });
    proceso.stdin.on('error', () => {});
    proceso.stdin.end(entrada);
  });
}

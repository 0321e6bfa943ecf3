/*
 * Plays the part of Electron's `app` on top of plain Node: readiness, names and paths, the
 * single-instance lock and the way out. Windows report here when they open and close. Leaving goes
 * through `quit`, which asks listeners and windows and can be stopped, and then `exit`, which
 * cannot: it runs the registered shutdown tasks and ends the process. One shared instance is
 * created when the module loads, and `#saliendo` keeps the two routes from starting over each
 * other.
 */
import { EventEmitter } from 'node:events';
import { existsSync, readFileSync } from 'node:fs';
import { homedir, tmpdir } from 'node:os';
import { dirname, join, resolve } from 'node:path';
import { cancelable } from './eventos.ts';
import { tomarCandado } from './instancia.ts';

/** Lo que la aplicación necesita saber de una ventana para salir. */
export interface Cerrable {
  close(): void;
  isDestroyed(): boolean;
}

const raiz = raizDelPrograma();
const manifiesto = JSON.parse(readFileSync(join(raiz, 'package.json'), 'utf8')) as Record<string, string>;

class Aplicacion extends EventEmitter {
  readonly isPackaged = false;
  readonly #rutas = new Map<string, string>();
  readonly #ventanas = new Set<Cerrable>();
  readonly #alSalir: (() => Promise<void>)[] = [];
  #saliendo = false;
  #soltarCandado: (() => void) | null = null;

  constructor() {
    super();
    // Deferred so that modules loading in this same turn can attach their 'ready' listeners first.
    setImmediate(() => this.emit('ready'));
    // Quien lo arrancó ya no está, o pide que termine: no hay a quién preguntarle.
    for (const senal of ['SIGINT', 'SIGTERM', 'SIGHUP'] as const) process.on(senal, () => this.exit(0));
    // Node does not wait for asynchronous work in an 'exit' listener, so the lock has to be
    // released synchronously.
    process.on('exit', () => this.#soltarCandado?.());
  }

  /**
   * A promise, unlike the event, also serves those who ask after startup. Fields are initialised
   * before the constructor body runs, so this immediate is queued ahead of the one that emits
   * 'ready'.
   */
  readonly #lista = new Promise<void>((listo) => setImmediate(listo));
  whenReady = () => this.#lista;
  getVersion = () => manifiesto.version;
  getName = () => manifiesto.productName ?? manifiesto.name;
  getAppPath = () => raiz;
  setAppUserModelId = () => {};
  /** El idioma de Chromium aquí es el de la computadora. */
  commandLine = { appendSwitch: () => {} };

  setPath(nombre: string, ruta: string): void {
    this.#rutas.set(nombre, resolve(ruta));
  }

  getPath(nombre: string): string {
    // Lo que guarda la página; Chromium le dice perfil.
    if (nombre === 'sessionData') return join(this.getPath('userData'), 'Default');
    // A path set with `setPath` wins over the system's. `sessionData` above is derived from
    // `userData`, so it moves along with it.
    return this.#rutas.get(nombre) ?? rutaDelSistema(nombre, this.getName());
  }

  requestSingleInstanceLock(): boolean {
    // A lock already held is kept: asking again does not take it twice.
    this.#soltarCandado ??= tomarCandado(this.getPath('userData'), ({ argumentos, carpeta }) =>
      this.emit('second-instance', cancelable(), argumentos, carpeta, undefined),
    );
    if (!this.#soltarCandado)
      console.log(`${this.getName()} ya está abierto con estos datos: se trae al frente.`);
    return this.#soltarCandado !== null;
  }

  quit(): void {
    if (this.#saliendo) return;
    const evento = cancelable();
    this.emit('before-quit', evento);
    if (evento.defaultPrevented) return;
    // Set before closing the windows: otherwise the last one to close would emit
    // 'window-all-closed' in the middle of the exit.
    this.#saliendo = true;
    for (const ventana of this.#ventanas) {
      ventana.close();
      // Una sola ventana que se niega detiene la salida, como en Electron.
      if (!ventana.isDestroyed()) {
        // Back to normal, so that a later `quit` starts from the beginning and is not ignored.
        this.#saliendo = false;
        return;
      }
    }
    const ultimo = cancelable();
    this.emit('will-quit', ultimo);
    if (ultimo.defaultPrevented) this.#saliendo = false;
    else this.exit(0);
  }

  exit(codigo = 0): void {
    this.#saliendo = true;
    this.emit('quit', cancelable(), codigo);
    // `allSettled` lets the process end even if a shutdown task rejects; `Promise.all` would skip
    // the exit at the first failure.
    void Promise.allSettled(this.#alSalir.map((cerrar) => cerrar())).then(() => process.exit(codigo));
  }

  /** Lo que hay que apagar antes de que el proceso termine. */
  antesDeTerminar(cerrar: () => Promise<void>): void {
    this.#alSalir.push(cerrar);
  }

  ventanaAbierta(ventana: Cerrable): void {
    this.#ventanas.add(ventana);
  }

  ventanaCerrada(ventana: Cerrable): void {
    this.#ventanas.delete(ventana);
    if (this.#ventanas.size > 0 || this.#saliendo) return;
    // `emit` returns false when nobody listens, and then closing the last window quits. A listener
    // takes over that decision.
    if (!this.emit('window-all-closed')) this.quit();
  }
}

/**
 * The constructor runs here, before `CARPETAS_DE_PERSONA` below has its value, so it must not ask
 * for a path that is looked up there.
 */
export const aplicacion = new Aplicacion();

function raizDelPrograma(): string {
  // Climbs from the folder of the started script until it finds a `package.json`: from
  // /a/b/main.js it tries /a/b, /a and /. At the root `dirname` returns the same folder, which
  // ends the loop.
  let carpeta = dirname(resolve(process.argv[1] ?? '.'));
  while (!existsSync(join(carpeta, 'package.json')) && carpeta !== dirname(carpeta))
    carpeta = dirname(carpeta);
  return carpeta;
}

const CARPETAS_DE_PERSONA: Record<string, [variable: string, nombre: string]> = {
  desktop: ['XDG_DESKTOP_DIR', 'Desktop'],
  documents: ['XDG_DOCUMENTS_DIR', 'Documents'],
  downloads: ['XDG_DOWNLOAD_DIR', 'Downloads'],
};

function rutaDelSistema(nombre: string, programa: string | undefined): string {
  // With `||`, an empty variable also falls back to `.config`; `??` would accept it and give a
  // relative path.
  const appData = process.env.XDG_CONFIG_HOME || join(homedir(), '.config');
  if (nombre === 'home') return homedir();
  if (nombre === 'temp') return tmpdir();
  if (nombre === 'appData') return appData;
  if (nombre === 'userData') return join(appData, programa ?? '');
  const persona = CARPETAS_DE_PERSONA[nombre];
  if (!persona) throw new Error(`Failed to get '${nombre}' path`);
  return carpetaDePersona(appData, ...persona);
}

/** "Documentos" o "Documents": el escritorio de cada quien lo tiene escrito en un archivo. */
function carpetaDePersona(appData: string, variable: string, nombre: string): string {
  try {
    const texto = readFileSync(join(appData, 'user-dirs.dirs'), 'utf8');
    // The `m` flag anchors the name at the start of any line, so commented-out entries do not
    // match. With `XDG_DOCUMENTS_DIR="$HOME/Documentos"` the group holds `$HOME/Documentos`, and
    // the home folder then takes the place of `$HOME`.
    const escrita = new RegExp(`^${variable}="(.+)"`, 'm').exec(texto)?.[1];
    if (escrita) return escrita.replace('$HOME', homedir());
  } catch {
    // Sin escritorio instalado no hay archivo.
  }
  // Reached when the file cannot be read, and also when it has no entry for this variable.
  return join(homedir(), nombre);
}

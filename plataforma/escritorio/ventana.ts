/*
 * Implements the program's windows on top of Chromium tabs, with the events and methods of an
 * Electron window. The constructor starts opening a tab and returns at once; later operations wait
 * on that same promise, so they can be called before the tab exists. State flows back by asking
 * the browser for its window bounds and emitting the differences. Closing by request, by the
 * page's tab going away or by the browser ending all leads to one destruction path that runs once.
 */
import { EventEmitter } from 'node:events';
import { readFileSync } from 'node:fs';
import { resolve } from 'node:path';
import { pathToFileURL } from 'node:url';
import type { BrowserWindowConstructorOptions, LoadFileOptions } from 'electron';
import { aplicacion } from './aplicacion.ts';
import { Contenidos } from './contenidos.ts';
import { cancelable, ignorar } from './eventos.ts';
import { avisarCarga, type Pestana, pestanaEscondida, pestanaVisible } from './pestanas.ts';

type Estado = 'normal' | 'minimized' | 'maximized' | 'fullscreen';

/** Una ventana del programa (`BrowserWindow`). Se ve una a la vez; las que se abren encima viven escondidas. */
export class Ventana extends EventEmitter {
  static readonly #abiertas = new Set<Ventana>();
  static getAllWindows = () => [...Ventana.#abiertas];
  static fromWebContents = (contenidos: Contenidos) =>
    Ventana.getAllWindows().find(({ webContents }) => webContents === contenidos) ?? null;

  readonly webContents: Contenidos;
  readonly #pestana: Promise<Pestana>;
  /**
   * Evaluated before this window joins `#abiertas`, so it only looks at the others. The first
   * window is visible, one opened while that lives is hidden, and once the visible one is
   * destroyed the next to be created is visible again.
   */
  readonly #visible: boolean = !Ventana.getAllWindows().some((otra): boolean => otra.#visible);
  #estado: Estado = 'normal';
  #conFoco = false;
  #destruida = false;

  constructor(opciones: BrowserWindowConstructorOptions = {}) {
    super();
    const { width = 800, height = 600, backgroundColor: fondo = '#ffffff', webPreferences = {} } = opciones;
    const medidas = { width, height, fondo, zoom: webPreferences.zoomFactor ?? 1 };
    this.#pestana = this.#visible ? pestanaVisible(medidas) : pestanaEscondida(medidas);
    this.webContents = new Contenidos(this.#pestana, {
      precarga: webPreferences.preload ? readFileSync(webPreferences.preload, 'utf8') : null,
      puedeCerrar: () => this.#pedirCierre(),
      alMoverse: (conFoco) => this.#medir(conFoco).catch(ignorar),
    });
    this.webContents.once('did-finish-load', () => this.emit('ready-to-show'));
    // Unlike `ready-to-show`, which is emitted once, this runs on every finished load.
    if (this.#visible) this.webContents.on('did-finish-load', avisarCarga);
    this.#pestana.then((pestana) => this.#seguir(pestana)).catch((error) => this.#noAbrio(error));
    Ventana.#abiertas.add(this);
    aplicacion.ventanaAbierta(this);
  }

  isDestroyed = () => this.#destruida;
  isMaximized = () => this.#estado === 'maximized';
  isMinimized = () => this.#estado === 'minimized';
  isFocused = () => this.#conFoco;
  isVisible = () => this.#visible && !this.isMinimized();

  loadURL = (direccion: string) => this.webContents.loadURL(direccion);

  /**
   * A relative path is resolved against the application folder. `search` wins over `query` when
   * both are given; a query of `{ a: '1' }` alone ends up as `?a=1`.
   */
  loadFile(archivo: string, { query, search, hash }: LoadFileOptions = {}): Promise<void> {
    const url = pathToFileURL(resolve(aplicacion.getAppPath(), archivo));
    url.search = search ?? new URLSearchParams(query).toString();
    url.hash = hash ?? '';
    return this.loadURL(url.href);
  }

  show(): void {
    this.focus();
  }

  focus(): void {
    this.#pestana.then(({ sesion }) => sesion.enviar('Page.bringToFront')).catch(ignorar);
  }

  maximize = () => this.#acomodar({ windowState: 'maximized' });
  minimize = () => this.#acomodar({ windowState: 'minimized' });
  unmaximize = () => this.#acomodar({ windowState: 'normal' });
  restore = () => this.#acomodar({ windowState: 'normal' });
  setSize = (width: number, height: number) => this.#acomodar({ width, height });

  /** Pide cerrar; el anfitrión puede negarse en el evento "close". */
  close(): void {
    // Listeners of `close` run synchronously inside `#pedirCierre`, so their refusal is known
    // before anything is destroyed. `destroy` itself doesn't ask.
    if (!this.#destruida && this.#pedirCierre()) this.destroy();
  }

  destroy(): void {
    if (this.#destruida) return;
    // Set before anything else because closing the tab makes `#seguir` call back here, and
    // listeners of `closed` may do so too. The window also leaves `#abiertas` before `closed` is
    // emitted, so a listener that opens a new one no longer counts this one.
    this.#destruida = true;
    Ventana.#abiertas.delete(this);
    // If the tab is still opening, it is closed as soon as it's ready.
    this.#pestana.then(({ cerrar }) => cerrar()).catch(ignorar);
    this.webContents.destruir();
    this.emit('closed');
    aplicacion.ventanaCerrada(this);
  }

  #pedirCierre = (): boolean => {
    const evento = cancelable();
    this.emit('close', evento);
    return !evento.defaultPrevented;
  };

  /**
   * Two signals are needed: hidden windows share a browser, so one tab can vanish while that
   * browser goes on, and the browser's end takes all of them with it.
   */
  #seguir({ navegador, id, terminada }: Pestana): void {
    void terminada.then(() => this.destroy());
    navegador.al('Target.targetDestroyed', ({ targetId }) => {
      if (targetId === id) this.destroy();
    });
  }

  #noAbrio(error: Error): void {
    // A una escondida la espera quien la pidió, y a él le llega la falla.
    if (this.#destruida || !this.#visible) return;
    console.error(`No se pudo abrir la ventana. ${error.message}`);
    aplicacion.exit(1);
  }

  /** Chromium no avisa de sus cambios de estado: se le pregunta cuando la página nota algo. */
  async #medir(conFoco = this.#conFoco): Promise<void> {
    if (conFoco !== this.#conFoco) {
      this.#conFoco = conFoco;
      this.emit(conFoco ? 'focus' : 'blur');
    }
    const { navegador, id } = await this.#pestana;
    const { bounds } = await navegador.enviar('Browser.getWindowForTarget', { targetId: id });
    // Read after the wait, not before: from here to the assignment nothing else can run, so two
    // overlapping measurements don't announce the same change twice.
    const antes = this.#estado;
    const ahora = bounds.windowState ?? 'normal';
    if (ahora === antes || this.#destruida) return;
    this.#estado = ahora;
    // Leaving a state is announced before entering the next. Going from minimized to maximized
    // emits `restore` and then `maximize`; fullscreen has no event of its own here.
    if (antes === 'maximized') this.emit('unmaximize');
    if (antes === 'minimized') this.emit('restore');
    if (ahora === 'maximized') this.emit('maximize');
    if (ahora === 'minimized') this.emit('minimize');
  }

  /**
   * Callers pass either a state or a size, since Chromium doesn't accept a size together with a
   * maximized or minimized state. `#estado` isn't touched directly: the measurement afterwards
   * updates it and emits the events, so `isMaximized` changes only once Chromium has answered.
   */
  #acomodar(bounds: { windowState?: Estado; width?: number; height?: number }): void {
    this.#pestana
      .then(async ({ navegador, id }) => {
        const { windowId } = await navegador.enviar('Browser.getWindowForTarget', { targetId: id });
        await navegador.enviar('Browser.setWindowBounds', { windowId, bounds });
        await this.#medir();
      })
      .catch(ignorar);
  }
}

import type { Sesion } from './conexion.ts';
import { cancelable, ignorar } from './eventos.ts';
import type { Pestana } from './pestanas.ts';

export interface Reglas {
  emitir(evento: string, ...datos: unknown[]): unknown;
  /** La página quiere irse a otra dirección. */
  puedeIrA(direccion: string): boolean;
  /** La persona quiere cerrar la ventana. */
  puedeCerrar(): boolean;
}

/** Sigue las cargas de la página y decide a dónde puede irse. */
export class Navegacion {
  direccion = '';
  cargando = false;
  readonly #reglas: Reglas;
  #inicial = true;
  /** La navegación en curso la pidió el anfitrión. */
  #propia = false;
  /** A dónde se está yendo la página, '' si no se sabe, null si no se está yendo. */
  #destino: string | null = null;

  constructor(reglas: Reglas) {
    this.#reglas = reglas;
  }

  async ir({ sesion }: Pestana, url: string): Promise<void> {
    this.#propia = true;
    const { errorText } = await sesion.enviar('Page.navigate', { url });
    if (!errorText) return;
    this.#propia = false;
    const falla = errorText.replace('net::', '');
    this.#reglas.emitir('did-fail-load', cancelable(), -2, falla, url, true);
    throw new Error(`${falla} (-2) loading '${url}'`);
  }

  recargar({ sesion }: Pestana): void {
    this.#propia = true;
    sesion.enviar('Page.reload').catch(ignorar);
  }

  seguir({ sesion, id, inicio }: Pestana): void {
    const { emitir } = this.#reglas;
    sesion.al('Page.frameStartedLoading', ({ frameId }) => {
      if (frameId !== id) return;
      this.#destino ??= '';
      if (this.#inicial && !this.#propia) return;
      this.cargando = true;
      emitir('did-start-loading');
    });
    sesion.al('Page.frameRequestedNavigation', ({ frameId, url }) => {
      if (frameId === id) this.#destino = url;
    });
    sesion.al('Page.frameStartedNavigating', ({ frameId, url, navigationType }) => {
      if (frameId !== id || (this.#inicial && !this.#propia)) return;
      const isSameDocument = /sameDocument/i.test(navigationType);
      const detalles = cancelable({ url, isSameDocument, isMainFrame: true });
      emitir('did-start-navigation', detalles, url, isSameDocument, true);
    });
    sesion.al('Page.frameNavigated', ({ frame }) => {
      if (frame.id !== id || (this.#inicial && frame.url === inicio)) return;
      this.#inicial = false;
      this.#propia = false;
      this.direccion = frame.url + (frame.urlFragment ?? '');
    });
    sesion.al('Page.loadEventFired', () => {
      if (this.#inicial || this.direccion.startsWith('chrome-error:')) return;
      // Chromium solo pregunta antes de cerrar en las páginas que alguien ya tocó.
      sesion.enviar('Runtime.evaluate', { expression: '0', userGesture: true }).catch(ignorar);
      emitir('did-finish-load');
    });
    sesion.al('Page.frameStoppedLoading', ({ frameId }) => {
      if (frameId !== id) return;
      this.#destino = null;
      if (!this.cargando) return;
      this.cargando = false;
      emitir('did-stop-loading');
    });
    this.#cuidarSalida(sesion, id);
  }

  /** Dos puertas: la petición del documento nuevo, y la pregunta de Chromium antes de soltar el actual. */
  #cuidarSalida(sesion: Sesion, id: string): void {
    sesion.al('Fetch.requestPaused', ({ requestId, request, frameId, resourceType, redirectedRequestId }) => {
      if (resourceType !== 'Document') return;
      const libre = frameId !== id || this.#propia || redirectedRequestId !== undefined;
      const orden =
        libre || this.#reglas.puedeIrA(request.url)
          ? sesion.enviar('Fetch.continueRequest', { requestId })
          : sesion.enviar('Fetch.failRequest', { requestId, errorReason: 'Aborted' });
      orden.catch(ignorar);
    });
    sesion.al('Page.javascriptDialogOpening', ({ type }) => {
      if (type !== 'beforeunload') return;
      const accept = this.#puedeSoltar();
      if (!accept) this.#destino = null;
      sesion.enviar('Page.handleJavaScriptDialog', { accept }).catch(ignorar);
    });
  }

  #puedeSoltar(): boolean {
    if (this.#propia) return true;
    if (this.#destino === null) return this.#reglas.puedeCerrar();
    // De estas direcciones decide la otra puerta; las demás (about:, mailto:…) nunca llegan a ella.
    return /^($|https?:|file:)/.test(this.#destino) || this.#reglas.puedeIrA(this.#destino);
  }
}

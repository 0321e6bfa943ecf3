/*
 * Runs the host's side of one page: commands go out over the tab's debugging session, and messages
 * come back through a binding and through paused requests. The constructor waits for the tab,
 * attaches listeners, installs the page script and then publishes the session, so methods that
 * await the tab find it prepared. Incoming text is joined if it came in pieces, decoded and handed
 * to `canales`; answers and events return through one encoder that slices long text. Navegacion
 * keeps the address and loading state, and asks back through callbacks whether the page may leave.
 */
import { randomUUID } from 'node:crypto';
import { EventEmitter } from 'node:events';
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import type { PrintToPDFOptions, WebContentsPrintOptions } from 'electron';
import { canales, type EventoDeCanal } from './canales.ts';
import { codificar, decodificar } from './clonar.ts';
import type { Sesion } from './conexion.ts';
import { cancelable, ignorar } from './eventos.ts';
import { Navegacion } from './navegacion.ts';
import { hacerPDF, imprimir, listarImpresoras } from './papel.ts';
import type { Pestana } from './pestanas.ts';
import { sesionWeb } from './sistema.ts';

/**
 * `puedeCerrar` is passed on as a bare function, so an implementation cannot count on `this` being
 * the owner.
 */
export interface Dueno {
  /** El guion de precarga, si la ventana lleva uno. */
  precarga: string | null;
  /** La persona quiere cerrar la ventana; responde si se puede. */
  puedeCerrar(): boolean;
  /** La página cambió de tamaño, de foco o de visibilidad. */
  alMoverse(conFoco: boolean): void;
}

// Nadie atiende esta dirección: la petición se contesta antes de salir a la red.
const SINCRONO = 'https://anfitrion.invalid/sincrono';

/** El navegador corta la conversación con quien le manda un mensaje de cien megas. */
const PEDAZO = 1_000_000;

const MOTIVOS: Record<string, string> = {
  normal: 'clean-exit',
  abnormal: 'abnormal-exit',
  'launch failed': 'launch-failed',
};

let ultimoId = 0;

/** La página de una ventana, como la ve el anfitrión (`webContents`). */
export class Contenidos extends EventEmitter {
  readonly id = ++ultimoId;
  readonly session = sesionWeb;
  readonly #clave = `__tarvi_${randomUUID()}`;
  readonly #dueno: Dueno;
  /**
   * Resolves after `#preparar` has finished, so whoever awaits it sends commands to a page with
   * its bridge and interception in place.
   */
  readonly #pestana: Promise<Pestana>;
  readonly #navegacion: Navegacion;
  readonly #inspectores = new Set<string>();
  /** Lo que va llegando de los mensajes largos. */
  readonly #pedazos = new Map<number, string>();
  /**
   * Null until setup ends; before then `#decir` and `forcefullyCrashRenderer` do nothing instead
   * of queueing.
   */
  #sesion: Sesion | null = null;
  #destruida = false;
  #alAbrirVentana: (detalles: { url: string }) => unknown = ignorar;

  constructor(pestana: Promise<Pestana>, dueno: Dueno) {
    super();
    this.#dueno = dueno;
    this.#navegacion = new Navegacion({
      emitir: this.emit.bind(this),
      puedeCerrar: dueno.puedeCerrar,
      puedeIrA: (url) => {
        const evento = cancelable({ url, isMainFrame: true, isSameDocument: false });
        // Listeners must call `preventDefault` before returning, since the flag is read right
        // after the emit.
        this.emit('will-navigate', evento, url);
        return !evento.defaultPrevented;
      },
    });
    this.#pestana = pestana.then(async (nueva) => {
      await this.#preparar(nueva);
      this.#sesion = nueva.sesion;
      return nueva;
    });
    // De la falla se entera quien espere la pestaña; aquí no hay a quién contarle.
    this.#pestana.catch(ignorar);
  }

  getURL = () => this.#navegacion.direccion;
  isLoading = () => this.#navegacion.cargando;
  isDestroyed = () => this.#destruida;
  isDevToolsOpened = () => this.#inspectores.size > 0;
  getPrintersAsync = listarImpresoras;

  setWindowOpenHandler(manejador: (detalles: { url: string }) => unknown): void {
    this.#alAbrirVentana = manejador;
  }

  async loadURL(direccion: string): Promise<void> {
    const pestana = await this.#pestana;
    // Both listeners are attached before navigating, so a load that finishes while `ir` is still
    // waiting is not missed.
    const carga = new Promise<void>((listo, fallar) => {
      this.once('did-finish-load', () => listo());
      this.once('destroyed', () => fallar(new Error('Object has been destroyed')));
    });
    // If `ir` throws, nobody awaits `carga`; without this catch a later `destroyed` would become
    // an unhandled rejection.
    carga.catch(ignorar);
    await this.#navegacion.ir(pestana, direccion);
    await carga;
  }

  reload(): void {
    this.#pestana.then((pestana) => this.#navegacion.recargar(pestana)).catch(ignorar);
  }

  forcefullyCrashRenderer(): void {
    // Una página colgada no contesta nunca esta orden, pero se cae.
    this.#sesion?.enviar('Page.crash').catch(ignorar);
  }

  send(canal: string, ...datos: unknown[]): void {
    if (this.#destruida) throw new Error('Object has been destroyed');
    this.#decir(['evento', canal, datos]);
  }

  /**
   * Waits for a promise result and brings the value back by copy; an exception in the page rejects
   * with its description, or with the general text when it has none.
   */
  async executeJavaScript(codigo: string, userGesture = false): Promise<unknown> {
    const { sesion } = await this.#pestana;
    const { result, exceptionDetails } = await sesion.enviar('Runtime.evaluate', {
      expression: codigo,
      awaitPromise: true,
      returnByValue: true,
      userGesture,
    });
    if (exceptionDetails) throw new Error(exceptionDetails.exception?.description ?? exceptionDetails.text);
    return result.value;
  }

  async printToPDF(opciones: PrintToPDFOptions = {}): Promise<Buffer> {
    return hacerPDF((await this.#pestana).sesion, opciones);
  }

  print(
    opciones: WebContentsPrintOptions = {},
    listo: (bien: boolean, falla: string) => void = ignorar,
  ): void {
    this.#pestana
      .then(({ sesion }) => imprimir(sesion, opciones))
      .then(
        () => listo(true, ''),
        (error: Error) => listo(false, error.message),
      );
  }

  /** La ventana se fue: nada más llega a la página. */
  destruir(): void {
    // Set before emitting, so listeners already see `isDestroyed()` as true; the event also
    // rejects a pending `loadURL`.
    this.#destruida = true;
    this.emit('destroyed');
  }

  /**
   * Evaluates one call per slice, flagged as first and last: 2,500,000 characters give three calls
   * with `true, false`, `false, false` and `false, true`. Each slice is stringified again to
   * become a JavaScript literal, and `?.` skips a document that has not installed the receiver.
   */
  #decir(mensaje: unknown[]): void {
    const texto = codificar(mensaje);
    for (let i = 0; i < texto.length; i += PEDAZO) {
      const pedazo = JSON.stringify(texto.slice(i, i + PEDAZO));
      const orillas = `${i === 0}, ${i + PEDAZO >= texto.length}`;
      const expression = `window[${JSON.stringify(this.#clave)}]?.(${pedazo}, ${orillas})`;
      this.#sesion?.enviar('Runtime.evaluate', { expression }).catch(ignorar);
    }
  }

  /** El mensaje entero; null mientras falten pedazos. */
  #juntar(texto: string): string | null {
    // A whole message is an encoded array and starts with `[`, so `{` marks a piece.
    if (!texto.startsWith('{')) return texto;
    const { id, pedazo, empieza, termina } = JSON.parse(texto) as Pedazo;
    // Una página que se recargó a medio mensaje vuelve a contar desde uno.
    const junto = (empieza ? '' : (this.#pedazos.get(id) ?? '')) + pedazo;
    // Pieces `ab` and `cd` with the same id give null and then `abcd`; the entry is removed at the
    // end so finished text does not pile up.
    if (termina) this.#pedazos.delete(id);
    else this.#pedazos.set(id, junto);
    return termina ? junto : null;
  }

  async #preparar(pestana: Pestana): Promise<void> {
    const { sesion } = pestana;
    // Listeners go in before the domains are enabled below, so no early event is lost.
    this.#navegacion.seguir(pestana);
    this.#seguirAlNavegador(pestana);
    sesion.al('Page.windowOpen', ({ url }) => this.#alAbrirVentana({ url }));
    sesion.al('Runtime.bindingCalled', ({ name, payload }) => {
      const texto = name === '__puente' ? this.#juntar(payload) : null;
      if (texto !== null) this.#recibir(decodificar(texto) as Mensaje);
    });
    sesion.al('Fetch.requestPaused', ({ requestId, request }) => {
      // Paused documents are answered in Navegacion, which listens to the same event; a paused
      // request with no reply would hang.
      if (request.url === SINCRONO) this.#contestar(sesion, requestId, request.postData ?? '');
    });
    // Para medir como en una computadora barata: 4 es cuatro veces más lenta.
    const rate = Number(process.env.ESCRITORIO_LENTITUD) || 1;
    await Promise.all([
      sesion.enviar('Emulation.setCPUThrottlingRate', { rate }),
      sesion.enviar('Page.enable'),
      sesion.enviar('Runtime.enable'),
      sesion.enviar('Inspector.enable'),
      sesion.enviar('Runtime.addBinding', { name: '__puente' }),
      sesion.enviar('Page.addScriptToEvaluateOnNewDocument', { source: this.#guion() }),
      sesion.enviar('Fetch.enable', {
        patterns: [
          { urlPattern: 'http*', resourceType: 'Document' },
          { urlPattern: 'file:*', resourceType: 'Document' },
          { urlPattern: SINCRONO },
        ],
      }),
    ]);
  }

  /** Lo que solo el navegador sabe: que el proceso de la página murió y qué otras pestañas nacen. */
  #seguirAlNavegador({ navegador, id }: Pestana): void {
    navegador.al('Target.targetCrashed', ({ targetId, status, errorCode }) => {
      // The browser session reports crashes of other tabs as well, hence the comparison of ids.
      if (targetId !== id || this.#destruida) return;
      const detalles = { reason: MOTIVOS[status] ?? status, exitCode: errorCode };
      this.emit('render-process-gone', cancelable(), detalles);
    });
    navegador.al('Target.targetCreated', ({ targetInfo: { targetId, type, url } }) => {
      if (type === 'page' && url.startsWith('devtools:')) this.#inspectores.add(targetId);
    });
    navegador.al('Target.targetDestroyed', ({ targetId }) => this.#inspectores.delete(targetId));
  }

  #guion(): string {
    const configuracion = {
      clave: this.#clave,
      sincrono: SINCRONO,
      versiones: process.versions,
      plataforma: process.platform,
    };
    const { precarga } = this.#dueno;
    // The closure keeps these constants out of the page's globals, and the newline before the
    // preload's closing brace stops a final line comment from swallowing it.
    return [
      `(() => { const CONFIGURACION = ${JSON.stringify(configuracion)};`,
      `const PRECARGA = ${precarga ? `function (require, module, exports, process) {${precarga}\n}` : 'null'};`,
      readFileSync(join(__dirname, 'pagina.js'), 'utf8'),
      '})()',
    ].join('\n');
  }

  #recibir(mensaje: Mensaje): void {
    if (this.#destruida) return;
    switch (mensaje[0]) {
      case 'enviar':
        canales.emit(mensaje[1], this.#evento(), ...mensaje[2]);
        break;
      case 'pedir': {
        const [, canal, datos, id] = mensaje;
        // `responder` turns handler failures into an `error` answer, and the id goes back with it
        // so the page can match it to its request.
        void canales
          .responder(this.#evento(), canal, datos)
          .then((respuesta) => this.#decir(['respuesta', id, respuesta]));
        break;
      }
      case 'ventana':
        this.#dueno.alMoverse(mensaje[1]);
        break;
      case 'precarga':
        console.error(`[escritorio] Falló el guion de precarga: ${mensaje[1]}`);
    }
  }

  /**
   * The request stays paused until this reply, so the answer is taken as soon as the listeners
   * return. With no `returnValue` the body still carries `{"$":"nada"}`, which decodes to
   * undefined.
   */
  #contestar(sesion: Sesion, requestId: string, texto: string): void {
    const [canal, datos] = decodificar(texto) as [string, unknown[]];
    const respuesta = codificar(canales.responderDeInmediato(this.#evento(), canal, datos));
    sesion
      .enviar('Fetch.fulfillRequest', {
        requestId,
        responseCode: 200,
        responseHeaders: [{ name: 'Access-Control-Allow-Origin', value: '*' }],
        body: Buffer.from(respuesta).toString('base64'),
      })
      .catch(ignorar);
  }

  /**
   * A fresh object for each message keeps one `returnValue` from reaching the next, and the
   * address is read at dispatch time.
   */
  #evento = (): EventoDeCanal => ({ sender: this, senderFrame: { url: this.getURL() } });
}

/** Lo que dice la página; los nombres están en `pagina.ts`. */
type Pedazo = { id: number; pedazo: string; empieza: boolean; termina: boolean };

type Mensaje =
  | ['enviar', canal: string, datos: unknown[]]
  | ['pedir', canal: string, datos: unknown[], id: number]
  | ['ventana', conFoco: boolean]
  | ['precarga', falla: string];

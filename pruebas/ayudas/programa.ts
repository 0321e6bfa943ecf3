import { type ChildProcess, fork } from 'node:child_process';
import { once } from 'node:events';
import { mkdirSync, mkdtempSync, writeFileSync } from 'node:fs';
import { rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { dirname, join, resolve } from 'node:path';
import { setTimeout as esperar } from 'node:timers/promises';
import { type Browser, chromium, type Page } from 'playwright-core';
import { servir } from '../../herramientas/ayudas/servir.mjs';
import { construir } from '../../herramientas/construir.mjs';
import type { Aviso, Orden } from '../../plataforma/escritorio/pruebas.ts';
import type { Nube } from '../../plataforma/nube/index.ts';
import { escribirPuertos } from '../../src/base/puertosNube.ts';
import { ENTRE_ENTERS_MS, ENTRE_TECLAS_MS, mandarTecla } from './teclas.ts';

const raiz = resolve(import.meta.dirname, '../..');
const ENGANCHE = join(raiz, 'construido/escritorio/enganche.cjs');
const PROGRAMA = join(raiz, 'construido/host/main.cjs');

const ENTRE_TECLAS_DE_LECTOR_MS = 4;

/** En una máquina ocupada hasta abrir tarda; solo importa que sea menos que el plazo de la prueba. */
const PLAZO_AVISO_MS = 90_000;

/** El de la ventana de Tarvi. */
const ZOOM = 0.9;

export interface Opciones {
  /** Otra carpeta es otra computadora. Sin ella se usa una nueva, que se borra al cerrar. */
  datos?: string;
  /** La nube local que usa; sin ella abre la tienda de demostración. */
  nube?: Pick<Nube, 'puertos'>;
  /** Abre la página con su banco de pruebas; la búsqueda dice cómo empieza la demostración: "vacia&abierta". */
  banco?: string;
  entorno?: NodeJS.ProcessEnv;
  argumentos?: string[];
  /** Otro anfitrión en vez de Tarvi. */
  anfitrion?: string;
}

/** El programa abierto como lo abre una tienda, con su ventana, su carpeta de datos y su página. */
export class Programa {
  /** La página de la ventana; después de una caída es otra. */
  pagina!: Page;
  readonly datos: string;
  readonly avisos: Aviso[] = [];
  /** Lo que el programa escribió en la terminal. */
  bitacora = '';
  readonly #proceso: ChildProcess;
  readonly #datosPasajeros: boolean;
  #navegador: Browser | null = null;

  private constructor({ datos, nube, entorno, argumentos = [], anfitrion = PROGRAMA }: Opciones) {
    this.#datosPasajeros = datos === undefined;
    this.datos = datos ?? mkdtempSync(join(tmpdir(), 'tarvi-prueba-'));
    const descargas = join(this.datos, 'descargas');
    mkdirSync(descargas, { recursive: true });
    this.#proceso = fork(anfitrion, argumentos, {
      execArgv: ['--require', ENGANCHE],
      env: {
        ...process.env,
        TARVI_DATOS_DIR: this.datos,
        ESCRITORIO_SIN_VENTANA: '1',
        ...(nube && { TARVI_NUBE: escribirPuertos(nube.puertos) }),
        ...entorno,
      },
      silent: true,
    });
    for (const salida of [this.#proceso.stdout, this.#proceso.stderr]) {
      salida?.on('data', (texto) => {
        this.bitacora += texto;
      });
    }
    this.#proceso.on('message', (aviso: Aviso) => this.avisos.push(aviso));
  }

  static async abrir(opciones: Opciones = {}): Promise<Programa> {
    const programa = new Programa(opciones.banco === undefined ? opciones : await conBanco(opciones));
    try {
      await programa.#conectar((await programa.aviso('cargada')).puerto);
      return programa;
    } catch (error) {
      await programa.cerrar();
      throw error;
    }
  }

  /** El siguiente aviso de ese tipo que nadie haya recogido: un diálogo, algo copiado, un enlace abierto… */
  async aviso<T extends Aviso['aviso']>(tipo: T): Promise<Extract<Aviso, { aviso: T }>> {
    const limite = performance.now() + PLAZO_AVISO_MS;
    while (performance.now() < limite) {
      const aviso = this.#recoger(tipo);
      if (aviso) return aviso;
      if (this.terminado) break;
      await esperar(20);
    }
    const estado = this.terminado ? 'terminó' : 'sigue abierto';
    throw new Error(`No llegó el aviso "${tipo}"; el programa ${estado}. Escribió:\n${this.bitacora}`);
  }

  /**
   * Como un lector de verdad: todas las teclas ya van en camino cuando la página atiende la primera, y cada una lleva la
   * hora en que el lector la mandó, por más ocupada que esté la máquina.
   */
  async escanear(codigo: string): Promise<void> {
    const sesion = await this.pagina.context().newCDPSession(this.pagina);
    const empieza = Date.now();
    await Promise.all(
      [...codigo, 'Enter'].flatMap((tecla, i) =>
        // Cada una se suelta antes de la siguiente: si no, una cifra doble parecería una tecla que se quedó apretada.
        (['keyDown', 'keyUp'] as const).map((type) =>
          mandarTecla(sesion, type, tecla, empieza + i * ENTRE_TECLAS_DE_LECTOR_MS),
        ),
      ),
    );
    await sesion.detach();
    // La tecla que siga ya es de una persona: pegada a la última, todavía sería de esta lectura.
    await esperar(empieza + codigo.length * ENTRE_TECLAS_DE_LECTOR_MS + ENTRE_TECLAS_MS - Date.now());
  }

  /** Como una persona: cada renglón termina con Enter. */
  async teclear(...renglones: string[]): Promise<void> {
    for (const renglon of renglones) {
      await this.pagina.keyboard.type(renglon, { delay: ENTRE_TECLAS_MS });
      // Sin nada que escribir, antes se ve a dónde llegó el otro Enter.
      if (!renglon) await esperar(ENTRE_ENTERS_MS);
      await this.pagina.keyboard.press('Enter');
    }
  }

  /** Elige ese archivo en el siguiente diálogo del sistema; '' es cancelar. */
  responderDialogo(respuesta: string): void {
    this.#ordenar({ orden: 'dialogo', respuesta });
  }

  /** La ventana recibe un evento del sistema que aquí nadie más puede producir, como "session-end". */
  async evento(nombre: string): Promise<void> {
    this.#ordenar({ orden: 'evento', nombre });
    // Lo que pide la página va por otro camino y podría adelantársele.
    await this.aviso('evento');
  }

  /** La página queda de esas medidas, en sus propios pixeles (1222 × 800 al abrir, 1000 × 667 lo menos). */
  async medir(ancho: number, alto: number): Promise<void> {
    this.#ordenar({ orden: 'medida', ancho: Math.round(ancho * ZOOM), alto: Math.round(alto * ZOOM) });
    await this.pagina.waitForFunction(
      ([a, b]) => Math.abs(innerWidth - a!) < 2 && Math.abs(innerHeight - b!) < 2,
      [ancho, alto],
    );
  }

  /** Guarda lo que se ve, al tamaño de las pantallas de referencia: un pixel por cada pixel de la página. */
  async foto(archivo: string): Promise<void> {
    const { ancho, alto } = await this.pagina.evaluate(() => ({ ancho: innerWidth, alto: innerHeight }));
    const sesion = await this.pagina.context().newCDPSession(this.pagina);
    const clip = {
      x: 0,
      y: 0,
      width: Math.ceil(ancho * ZOOM),
      height: Math.ceil(alto * ZOOM),
      scale: 1 / ZOOM,
    };
    const { data } = await sesion.send('Page.captureScreenshot', { clip });
    await sesion.detach();
    mkdirSync(dirname(archivo), { recursive: true });
    writeFileSync(archivo, data, 'base64');
  }

  /**
   * El navegador le avisa a la página antes de cortarle al hilo que escucha a la nube, que alcanza a conectarse otra vez:
   * ya sin internet, se le vuelve a avisar.
   */
  async cortarInternet(): Promise<void> {
    await this.pagina.context().setOffline(true);
    await this.pagina.evaluate(() => window.dispatchEvent(new Event('offline')));
    const atender = () => new Promise((seguir) => setTimeout(seguir, 0));
    await Promise.all(this.pagina.workers().map((hilo) => hilo.evaluate(atender)));
  }

  async volverInternet(): Promise<void> {
    await this.pagina.context().setOffline(false);
  }

  /** Mata el proceso de la página y espera a que el programa la levante. */
  async tumbarPagina(): Promise<void> {
    const sesion = await this.pagina.context().newCDPSession(this.pagina);
    await this.#otraVida(() => sesion.send('Page.crash'));
  }

  /** Congela la página en un ciclo sin fin y espera a que el programa se dé cuenta y la levante. */
  async colgarPagina(): Promise<void> {
    await this.#otraVida(() =>
      this.pagina.evaluate(() => {
        for (;;);
      }),
    );
  }

  /** Playwright da por muerta para siempre a una página que se cayó: hay que tomar la que vuelve. */
  async #otraVida(matar: () => Promise<unknown>): Promise<void> {
    while (this.#recoger('cargada'));
    matar().catch(() => {});
    const { puerto } = await this.aviso('cargada');
    await this.#navegador?.close();
    await this.#conectar(puerto);
  }

  /** El programa no alcanza a guardar ni a despedirse. El navegador, al quedarse solo, termina lo que escribía. */
  async matar(): Promise<void> {
    this.#proceso.kill('SIGKILL');
    await this.finalizar();
  }

  /** Ni el navegador alcanza a escribir lo que tenía pendiente. */
  async cortarLaLuz(): Promise<void> {
    const sesion = await this.#navegador?.newBrowserCDPSession();
    sesion?.send('Browser.crash').catch(() => {});
    await this.matar();
  }

  /**
   * Espera a que el programa termine por su cuenta y devuelve su código de salida. La `accion` es lo que lo
   * cierra: la página puede irse antes de contestarla, y eso no es una falla.
   */
  async finalizar(accion?: () => Promise<unknown>): Promise<number | null> {
    accion?.().catch(() => {});
    if (!this.terminado) await once(this.#proceso, 'exit');
    return this.#proceso.exitCode;
  }

  /** El del anfitrión; los de Chromium son otros. */
  get pid(): number {
    return this.#proceso.pid!;
  }

  get terminado(): boolean {
    return this.#proceso.exitCode !== null || this.#proceso.signalCode !== null;
  }

  /** Cierra sin preguntar. Los datos se borran solo si eran de esta prueba. */
  async cerrar(): Promise<void> {
    await this.#navegador?.close().catch(() => {});
    if (this.#proceso.connected) this.#proceso.disconnect();
    await this.finalizar();
    // Después de un apagón Chromium tarda un momento en soltar sus archivos.
    if (this.#datosPasajeros) await rm(this.datos, { recursive: true, force: true, maxRetries: 10 });
  }

  #ordenar(orden: Orden): void {
    this.#proceso.send(orden);
  }

  #recoger<T extends Aviso['aviso']>(tipo: T): Extract<Aviso, { aviso: T }> | undefined {
    const lugar = this.avisos.findIndex(({ aviso }) => aviso === tipo);
    return lugar < 0 ? undefined : (this.avisos.splice(lugar, 1)[0] as Extract<Aviso, { aviso: T }>);
  }

  async #conectar(puerto: number): Promise<void> {
    this.#navegador = await chromium.connectOverCDP(`http://127.0.0.1:${puerto}`);
    const pagina = this.#navegador.contexts()[0]?.pages()[0];
    if (!pagina) throw new Error('El programa no tiene ventana.');
    // Un tutorial que empieza solo se quedaría con las teclas de la prueba.
    await pagina.addInitScript(callarTours);
    await pagina.evaluate(callarTours);
    // Sin quien escuche, Playwright contesta la pregunta de cierre antes que el anfitrión.
    pagina.on('dialog', () => {});
    this.pagina = pagina;
  }
}

const callarTours = () => {
  globalThis.__TARVI_SIN_TOURS = true;
};

let paginaDelBanco: Promise<string> | undefined;

/** El anfitrión la abre como página de desarrollo; el puerto dura lo que este proceso, y con él sus datos. */
async function conBanco(opciones: Opciones): Promise<Opciones> {
  const { banco, nube, argumentos = [], entorno } = opciones;
  paginaDelBanco ??= construir(['banco']).then(() => servir(join(raiz, 'construido/banco'), 0));
  const direccion = new URL(`?${banco}`, await paginaDelBanco);
  if (nube) direccion.searchParams.set('nube', escribirPuertos(nube.puertos));
  return {
    ...opciones,
    argumentos: ['--dev', ...argumentos],
    entorno: { TARVI_SERVIDOR_PAGINA: direccion.href, ...entorno },
  };
}

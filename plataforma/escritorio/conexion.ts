import { EventEmitter } from 'node:events';
import type { Readable, Writable } from 'node:stream';
import type { CDPSession } from 'playwright-core';

/** Una conversación con el navegador o con una de sus páginas. Los tipos del protocolo vienen de playwright. */
export interface Sesion {
  enviar: CDPSession['send'];
  al: CDPSession['on'];
  /** Nadie vuelve a oír por aquí. */
  soltar(): void;
}

interface Recado {
  id?: number;
  method?: string;
  params?: unknown;
  sessionId?: string;
  result?: unknown;
  error?: { message: string };
}

const FIN = 0;

/** El protocolo de depuración por tubería: mensajes JSON, cada uno terminado en un byte cero. */
export class Conexion {
  readonly #salida: Writable;
  readonly #espera = new Map<number, { cumplir: (valor: never) => void; fallar: (error: Error) => void }>();
  readonly #oyentes = new Map<string, Set<EventEmitter>>();
  #ultimo = 0;
  #cerrada = false;

  constructor(salida: Writable, entrada: Readable) {
    this.#salida = salida;
    let pedazos: Buffer[] = [];
    entrada.on('data', (datos: Buffer) => {
      let desde = 0;
      for (let fin = datos.indexOf(FIN); fin >= 0; fin = datos.indexOf(FIN, desde)) {
        pedazos.push(datos.subarray(desde, fin));
        const texto = Buffer.concat(pedazos).toString('utf8');
        pedazos = [];
        desde = fin + 1;
        this.#recibir(JSON.parse(texto) as Recado);
      }
      if (desde < datos.length) pedazos.push(datos.subarray(desde));
    });
    entrada.on('close', () => this.#cerrar());
    // Al morir el navegador la tubería falla de los dos lados; lo que importa ya lo dice "close".
    entrada.on('error', () => this.#cerrar());
    salida.on('error', () => this.#cerrar());
  }

  /** Sin id, la conversación es con el navegador entero. */
  sesion(id = ''): Sesion {
    const eventos = new EventEmitter();
    const todos = this.#oyentes.get(id) ?? new Set();
    this.#oyentes.set(id, todos.add(eventos));
    return {
      enviar: ((metodo: string, parametros?: object) =>
        this.#enviar(id, metodo, parametros)) as CDPSession['send'],
      al: eventos.on.bind(eventos) as unknown as CDPSession['on'],
      soltar: () => {
        todos.delete(eventos);
        if (todos.size === 0) this.#oyentes.delete(id);
      },
    };
  }

  #enviar(sesion: string, metodo: string, parametros: object = {}): Promise<never> {
    return new Promise((cumplir, fallar) => {
      if (this.#cerrada) return fallar(new Error(`${metodo}: el navegador ya se cerró`));
      const id = ++this.#ultimo;
      this.#espera.set(id, { cumplir, fallar });
      const recado = { id, method: metodo, params: parametros, ...(sesion && { sessionId: sesion }) };
      this.#salida.write(`${JSON.stringify(recado)}\0`);
    });
  }

  #recibir(recado: Recado): void {
    if (recado.id === undefined) {
      for (const eventos of this.#oyentes.get(recado.sessionId ?? '') ?? []) {
        eventos.emit(recado.method ?? '', recado.params);
      }
      return;
    }
    const pendiente = this.#espera.get(recado.id);
    this.#espera.delete(recado.id);
    if (recado.error) pendiente?.fallar(new Error(recado.error.message));
    else pendiente?.cumplir(recado.result as never);
  }

  #cerrar(): void {
    if (this.#cerrada) return;
    this.#cerrada = true;
    for (const { fallar } of this.#espera.values()) fallar(new Error('El navegador se cerró'));
    this.#espera.clear();
  }
}

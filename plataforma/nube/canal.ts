import { randomUUID } from 'node:crypto';
import { clearInterval, clearTimeout, setImmediate, setInterval, setTimeout } from 'node:timers';
import { leerCuerpo, type Pedido, type Respuesta } from './comun.ts';

const VIVO_MS = 24_000;
const VIVO_PROMETIDO_MS = 30_000;
const OLVIDO_MS = 60_000;
const LETRAS_POR_ENTREGA = 256_000;
/** La página guarda en memoria todo lo que recibe por una respuesta: se corta y pide otra. */
const LETRAS_POR_RESPUESTA = 8_000_000;

/** Lo que atiende a un canal: recibe los mensajes de la página y se entera de que se acabó. */
export interface Atencion {
  recibir(mensaje: unknown): void;
  terminar?(): void;
}

export type AlAbrir = (canal: Canal, autorizacion: string | undefined) => Atencion;

// Cada entrega lleva antes su largo, contado como lo cuenta la página.
const conLargo = (texto: string) => `${texto.length}\n${texto}`;

/**
 * Una conversación con la página sobre peticiones sueltas: ella habla con POST y escucha en un GET
 * que se deja colgado. Los mensajes van numerados para que un corte no pierda ni repita ninguno.
 */
export class Canal {
  readonly id = randomUUID();
  #atencion: Atencion | null = null;
  #numero = 0;
  #sinConfirmar: { numero: number; texto: string }[] = [];
  #entregado = 0;
  #colgada: Respuesta | null = null;
  #deUnaVez = false;
  #letras = 0;
  #avisado = false;
  #recibidos = 0;
  /** Lo que llegó antes de poder contestar; después, null. */
  #enEspera: unknown[] | null = [];
  #empezado = false;
  #olvido: NodeJS.Timeout | undefined;
  readonly #latido: NodeJS.Timeout;
  readonly #alTerminar: () => void;

  constructor(alTerminar: () => void) {
    this.#alTerminar = alTerminar;
    this.#latido = setInterval(() => this.#colgada && this.#encolar('["noop"]'), VIVO_MS).unref();
    this.#contarOlvido();
  }

  atender(atencion: Atencion): void {
    this.#atencion = atencion;
  }

  enviar(mensaje: unknown): void {
    this.#encolar(`[${JSON.stringify(mensaje)}]`);
  }

  /** Recibe los mensajes de un POST; los que ya se habían visto vienen de un reintento. */
  recibir(formulario: URLSearchParams): void {
    const primero = Number(formulario.get('ofs') ?? 0);
    const cuantos = Number(formulario.get('count') ?? 0);
    for (let i = 0; i < cuantos; i++) {
      const texto = formulario.get(`req${i}___data__`);
      if (primero + i < this.#recibidos || texto === null) continue;
      this.#recibidos = primero + i + 1;
      const mensaje: unknown = JSON.parse(texto);
      if (this.#enEspera) this.#enEspera.push(mensaje);
      else this.#pasar(mensaje);
    }
  }

  // Un mensaje que nadie entiende acaba con su canal, no con la nube.
  #pasar(mensaje: unknown): void {
    try {
      this.#atencion?.recibir(mensaje);
    } catch (error) {
      console.error('[nube]', error);
      this.terminar();
    }
  }

  confirmar(hasta: number): void {
    const primero = this.#sinConfirmar.findIndex(({ numero }) => numero > hasta);
    this.#sinConfirmar = primero < 0 ? [] : this.#sinConfirmar.slice(primero);
  }

  estado(): string {
    return conLargo(JSON.stringify([this.#colgada ? 1 : 0, this.#numero, 0]));
  }

  colgar(respuesta: Respuesta, confirmado: number, deUnaVez: boolean): void {
    this.#colgada?.end();
    clearTimeout(this.#olvido);
    this.confirmar(confirmado);
    this.#entregado = confirmado;
    this.#colgada = respuesta;
    this.#deUnaVez = deUnaVez;
    this.#letras = 0;
    respuesta.writeHead(200, { 'Content-Type': 'text/plain; charset=utf-8', 'Cache-Control': 'no-store' });
    respuesta.on('close', () => {
      if (this.#colgada === respuesta) this.#soltar();
    });
    this.#atenderLoQueEsperaba();
    this.#entregar();
  }

  // La página mide cuánto tarda el primer byte para saber si algo en medio retiene las respuestas:
  // primero se le contesta y solo después se trabaja en lo que pidió.
  #atenderLoQueEsperaba(): void {
    if (this.#empezado) return;
    this.#empezado = true;
    this.#encolar('["noop"]');
    this.#entregar();
    setImmediate(() => {
      const mensajes = this.#enEspera ?? [];
      this.#enEspera = null;
      for (const mensaje of mensajes) this.#pasar(mensaje);
    });
  }

  #soltar(): void {
    this.#colgada = null;
    this.#contarOlvido();
  }

  #contarOlvido(): void {
    clearTimeout(this.#olvido);
    this.#olvido = setTimeout(() => this.terminar(), OLVIDO_MS).unref();
  }

  #encolar(texto: string): void {
    this.#numero += 1;
    this.#sinConfirmar.push({ numero: this.#numero, texto: `[${this.#numero},${texto}]` });
    if (this.#avisado) return;
    this.#avisado = true;
    setImmediate(() => {
      this.#avisado = false;
      this.#entregar();
    });
  }

  #entregar(): void {
    const respuesta = this.#colgada;
    const pendientes = this.#sinConfirmar.filter(({ numero }) => numero > this.#entregado);
    if (!respuesta || pendientes.length === 0) return;
    let entrega: string[] = [];
    let letras = 0;
    const escribir = () => {
      respuesta.write(conLargo(`[${entrega.join(',')}]`));
      this.#letras += letras;
      entrega = [];
      letras = 0;
    };
    for (const { numero, texto } of pendientes) {
      entrega.push(texto);
      letras += texto.length;
      this.#entregado = numero;
      if (letras >= LETRAS_POR_ENTREGA) escribir();
      if (this.#letras >= LETRAS_POR_RESPUESTA) break;
    }
    if (entrega.length > 0) escribir();
    if (!this.#deUnaVez && this.#letras < LETRAS_POR_RESPUESTA) return;
    this.#soltar();
    respuesta.end();
  }

  terminar(): void {
    clearInterval(this.#latido);
    clearTimeout(this.#olvido);
    this.#colgada?.end();
    this.#colgada = null;
    this.#atencion?.terminar?.();
    this.#atencion = null;
    this.#alTerminar();
  }
}

/** Los canales abiertos con las páginas, por su número de sesión. */
export class Canales {
  readonly #abiertos = new Map<string, Canal>();
  abiertosEnTotal = 0;

  async atender(
    pedido: Pedido,
    respuesta: Respuesta,
    pide: URLSearchParams,
    alAbrir: AlAbrir,
  ): Promise<void> {
    const id = pide.get('SID');
    if (!id) {
      const formulario = new URLSearchParams(await leerCuerpo(pedido));
      respuesta.end(this.#abrir(formulario, alAbrir));
      return;
    }
    const canal = this.#abiertos.get(id);
    if (!canal) {
      respuesta.writeHead(400).end('Unknown SID');
    } else if (pide.get('TYPE') === 'terminate') {
      canal.terminar();
      respuesta.end();
    } else if (pedido.method === 'GET') {
      canal.colgar(respuesta, Number(pide.get('AID') ?? 0), pide.get('CI') === '1');
    } else {
      const formulario = new URLSearchParams(await leerCuerpo(pedido));
      canal.confirmar(Number(pide.get('AID') ?? 0));
      canal.recibir(formulario);
      respuesta.end(canal.estado());
    }
  }

  #abrir(formulario: URLSearchParams, alAbrir: AlAbrir): string {
    const canal = new Canal(() => this.#abiertos.delete(canal.id));
    this.#abiertos.set(canal.id, canal);
    this.abiertosEnTotal += 1;
    const autorizacion = /^Authorization:(.*)$/im.exec(formulario.get('headers') ?? '')?.[1]?.trim();
    canal.atender(alAbrir(canal, autorizacion));
    canal.recibir(formulario);
    return conLargo(JSON.stringify([[0, ['c', canal.id, '', 8, 12, VIVO_PROMETIDO_MS]]]));
  }

  terminar(): void {
    for (const canal of [...this.#abiertos.values()]) canal.terminar();
  }
}

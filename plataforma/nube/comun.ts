import { randomInt } from 'node:crypto';
import { once } from 'node:events';
import { createServer, type IncomingMessage, type Server, type ServerResponse } from 'node:http';

export type Pedido = IncomingMessage;
export type Respuesta = ServerResponse;
export type Atender = (pedido: Pedido, respuesta: Respuesta, direccion: URL) => void | Promise<void>;

/** Un servicio que se puede cortar y volver a abrir en el mismo puerto, como cuando se va el internet. */
export class ServicioHttp {
  #servidor: Server | null = null;
  readonly #atender: Atender;
  puerto: number;

  /** Con el puerto 0 toma uno libre y lo conserva. */
  constructor(puerto: number, atender: Atender) {
    this.puerto = puerto;
    this.#atender = atender;
  }

  async abrir(): Promise<void> {
    if (this.#servidor) return;
    const servidor = createServer((pedido, respuesta) => void this.#recibir(pedido, respuesta));
    this.puerto = await escucharEn(servidor, this.puerto);
    this.#servidor = servidor;
  }

  /** No espera a que terminen las conexiones abiertas: las corta. */
  async cerrar(): Promise<void> {
    const servidor = this.#servidor;
    this.#servidor = null;
    if (!servidor) return;
    await new Promise<void>((listo) => {
      servidor.close(() => listo());
      servidor.closeAllConnections();
    });
  }

  async #recibir(pedido: Pedido, respuesta: Respuesta): Promise<void> {
    permitirOrigen(pedido, respuesta);
    if (pedido.method === 'OPTIONS') {
      respuesta.writeHead(204).end();
      return;
    }
    try {
      await this.#atender(pedido, respuesta, new URL(pedido.url ?? '/', 'http://127.0.0.1'));
    } catch (error) {
      if (pedido.destroyed && !pedido.complete) return; // la página colgó a medio envío
      const falla = error instanceof Falla ? error : new Falla('INTERNAL', String(error));
      if (!(error instanceof Falla)) console.error('[nube]', error);
      responderJson(respuesta, { error: falla.comoJson() }, falla.http);
    }
  }
}

/**
 * Uno que el sistema no presta a las conexiones de paso: mientras está cortado, otra se lo quedaría y ya no podría volver.
 * Empieza después del 10080, al que ningún navegador deja hablar.
 */
const PROPIOS = { desde: 10_081, hasta: 32_000 };

async function escucharEn(servidor: Server, puerto: number): Promise<number> {
  const cual = puerto || randomInt(PROPIOS.desde, PROPIOS.hasta);
  servidor.listen(cual, '127.0.0.1');
  try {
    await once(servidor, 'listening');
    return cual;
  } catch (falla) {
    if (puerto || (falla as NodeJS.ErrnoException).code !== 'EADDRINUSE') throw falla;
    return escucharEn(servidor, 0);
  }
}

// La página manda credenciales, así que el origen se repite tal cual: "*" no le sirve.
function permitirOrigen(pedido: Pedido, respuesta: Respuesta): void {
  const { origin, 'access-control-request-headers': encabezados } = pedido.headers;
  if (!origin) return;
  respuesta.setHeader('Access-Control-Allow-Origin', origin);
  respuesta.setHeader('Access-Control-Allow-Credentials', 'true');
  respuesta.setHeader('Vary', 'Origin');
  respuesta.setHeader('Access-Control-Expose-Headers', 'X-HTTP-Session-Id, X-Client-Wire-Protocol');
  respuesta.setHeader('Access-Control-Allow-Methods', 'GET, POST, PATCH, DELETE, OPTIONS');
  if (encabezados) respuesta.setHeader('Access-Control-Allow-Headers', encabezados);
}

/** Cada falla con su número de protocolo y su estado HTTP. */
const FALLAS = {
  INVALID_ARGUMENT: [3, 400],
  DEADLINE_EXCEEDED: [4, 504],
  NOT_FOUND: [5, 404],
  ALREADY_EXISTS: [6, 409],
  PERMISSION_DENIED: [7, 403],
  RESOURCE_EXHAUSTED: [8, 429],
  FAILED_PRECONDITION: [9, 400],
  ABORTED: [10, 409],
  INTERNAL: [13, 500],
  UNAVAILABLE: [14, 503],
  UNAUTHENTICATED: [16, 401],
} as const;

export type EstadoDeFalla = keyof typeof FALLAS;

export class Falla extends Error {
  readonly estado: EstadoDeFalla;
  /** Lo que una función del servicio cuenta además de la frase. */
  readonly detalles: Record<string, unknown> | undefined;

  constructor(estado: EstadoDeFalla, mensaje: string, detalles?: Record<string, unknown>) {
    super(mensaje);
    this.estado = estado;
    this.detalles = detalles;
  }

  get codigo(): number {
    return FALLAS[this.estado][0];
  }

  get http(): number {
    return FALLAS[this.estado][1];
  }

  comoJson() {
    return { code: this.codigo, status: this.estado, message: this.message, details: this.detalles };
  }
}

export async function leerCuerpo(pedido: Pedido): Promise<string> {
  const trozos: Buffer[] = [];
  for await (const trozo of pedido) trozos.push(trozo as Buffer);
  return Buffer.concat(trozos).toString('utf8');
}

export async function leerJson(pedido: Pedido): Promise<Record<string, unknown>> {
  try {
    const datos: unknown = JSON.parse((await leerCuerpo(pedido)) || '{}');
    if (typeof datos === 'object' && datos !== null) return datos as Record<string, unknown>;
  } catch (error) {
    if (!(error instanceof SyntaxError)) throw error;
  }
  throw new Falla('INVALID_ARGUMENT', 'El cuerpo no es JSON.');
}

export function responderJson(respuesta: Respuesta, datos: unknown, estado = 200): void {
  if (respuesta.headersSent) return void respuesta.end();
  respuesta.writeHead(estado, { 'Content-Type': 'application/json; charset=utf-8' });
  respuesta.end(JSON.stringify(datos));
}

/** La identidad con la que un equipo pide algo. La tienda sale siempre de aquí, nunca de un argumento. */
export interface Quien {
  uid: string | null;
  tiendaId: string | null;
}

const base64url = (datos: unknown) => Buffer.from(JSON.stringify(datos)).toString('base64url');

/** Un pase sin firma, como los que la página acepta de los emuladores. */
export const hacerPase = (datos: Record<string, unknown>): string =>
  `${base64url({ alg: 'none', typ: 'JWT' })}.${base64url(datos)}.`;

export function leerPase(pase: unknown): Quien & { vence: number } {
  try {
    const datos = JSON.parse(Buffer.from(String(pase).split('.')[1] ?? '', 'base64url').toString());
    return {
      uid: typeof datos.sub === 'string' && datos.sub ? datos.sub : null,
      tiendaId: typeof datos.tiendaId === 'string' ? datos.tiendaId : null,
      vence: datos.exp * 1000,
    };
  } catch {
    return { uid: null, tiendaId: null, vence: Number.POSITIVE_INFINITY };
  }
}

export function quienPide(autorizacion: string | undefined, ahora: number): Quien {
  const { vence, ...quien } = leerPase(autorizacion?.replace(/^Bearer /i, ''));
  if (vence <= ahora) throw new Falla('UNAUTHENTICATED', 'El pase de este equipo ya venció.');
  return quien;
}

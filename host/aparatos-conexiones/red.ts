import { connect, type Socket } from 'node:net';
import { comoError, type Enlace, ErrorDeAparato } from '../aparatos-nucleo/index.ts';

export interface DestinoDeRed {
  host: string;
  puerto: number;
}

export interface PlazosDeRed {
  /** Para conectar. */
  plazo?: number;
  /** Para que reciba todo. */
  plazoEnvio?: number;
}

export interface OpcionesDeConversacion extends PlazosDeRed {
  /** Cuánto se espera la respuesta. */
  esperar?: number;
  /** Con esto ya no hace falta esperar más. */
  basta?(respuesta: Buffer): boolean;
  /** Qué mandar en la misma conexión según lo que contestó; si lanza un error, no se manda nada. */
  despues?(respuesta: Buffer): Uint8Array | undefined;
}

const PLAZO_MS = 5000;
const PLAZO_ENVIO_MS = 10_000;
const PLAZO_PRUEBA_MS = 4000;
/** Lo que se le da a la impresora para terminar de leer antes de soltarla. */
const RESPIRO_MS = 200;
const ULTIMOS = 512;
const VIVA_CADA_MS = 5000;

/** La falla de las que cortan en cuanto se les pregunta algo. Todavía no había salido nada del ticket. */
export const COLGO_AL_PREGUNTAR = 'se cerró antes de contestar';

export const agregar = (respuesta: Buffer, trozo: Uint8Array): Buffer =>
  Buffer.concat([respuesta, trozo]).subarray(-ULTIMOS);

/** Lo pequeño (un pulso del cajón, una pregunta) sale al momento, sin esperar a juntarse. */
const llamar = ({ host, puerto }: DestinoDeRed) => connect({ host, port: puerto, noDelay: true });

interface Visita<T> {
  socket: Socket;
  cumplir(valor: T): void;
  fallar(error: unknown): void;
  /** Un solo reloj a la vez: el nuevo quita al anterior. */
  esperar(ms: number, alVencer: () => void): void;
}

/** Una conexión para un solo encargo. Lo primero que lo termine decide, y la conexión siempre se suelta. */
function visitar<T>(destino: DestinoDeRed, plazo: number, hacer: (visita: Visita<T>) => void): Promise<T> {
  const socket = llamar(destino);
  let reloj: NodeJS.Timeout | undefined;
  return new Promise<T>((cumplir, fallar) => {
    const esperar = (ms: number, alVencer: () => void) => {
      clearTimeout(reloj);
      reloj = setTimeout(alVencer, ms);
    };
    esperar(plazo, () => fallar(new ErrorDeAparato('SinRespuesta', 'no contestó')));
    hacer({ socket, cumplir, fallar: (error) => fallar(comoError(error)), esperar });
  }).finally(() => {
    clearTimeout(reloj);
    socket.destroy();
  });
}

/**
 * Pregunta y entrega en la misma conexión: una impresora de red atiende una sola a la vez, y a las demás
 * cajas de la tienda también les toca.
 */
export function conversarPorRed(
  destino: DestinoDeRed,
  pregunta: Uint8Array,
  opciones: OpcionesDeConversacion = {},
): Promise<{ respuesta: Buffer; enviado: boolean }> {
  const { esperar = 600, basta, despues, plazo = PLAZO_MS, plazoEnvio = PLAZO_ENVIO_MS } = opciones;
  return visitar(destino, plazo, (visita) => {
    const { socket, cumplir, fallar } = visita;
    let respuesta = Buffer.alloc(0) as Buffer;
    let decidido = false;
    let enviado = false;
    const terminar = () => cumplir({ respuesta, enviado });

    const decidir = () => {
      if (decidido) return;
      decidido = true;
      try {
        const bytes = despues?.(respuesta);
        if (bytes?.length) entregar(bytes);
        else terminar();
      } catch (error) {
        fallar(error);
      }
    };

    const entregar = (bytes: Uint8Array) => {
      visita.esperar(plazoEnvio, () => fallar(new ErrorDeAparato('SinRespuesta', 'no terminó de recibir')));
      socket.once('finish', () => {
        enviado = true;
        visita.esperar(RESPIRO_MS, terminar);
      });
      socket.end(bytes);
    };

    socket.on('connect', () => {
      if (pregunta.length > 0) socket.write(pregunta);
      if (esperar > 0) visita.esperar(esperar, decidir);
      else decidir();
    });
    socket.on('data', (trozo) => {
      respuesta = agregar(respuesta, trozo);
      if (basta?.(respuesta)) decidir();
    });
    socket.on('error', (error) => {
      const falla = comoError(error);
      // Unas impresoras cuelgan cerrando y otras cortando de golpe; para el ticket es lo mismo.
      if (!decidido && falla.codigo === 'SeCorto') fallar(new ErrorDeAparato('SeCorto', COLGO_AL_PREGUNTAR));
      else if (enviado) terminar();
      else fallar(falla);
    });
    socket.on('close', () => {
      if (enviado) terminar();
      else fallar(new ErrorDeAparato('SeCorto', decidido ? 'se cerró antes de recibir' : COLGO_AL_PREGUNTAR));
    });
  });
}

export async function enviarPorRed(
  destino: DestinoDeRed,
  bytes: Uint8Array,
  plazos: PlazosDeRed = {},
): Promise<void> {
  await conversarPorRed(destino, Buffer.alloc(0), { ...plazos, esperar: 0, despues: () => bytes });
}

/** ¿Hay alguien en esa dirección? No manda nada. Da los milisegundos que tardó en contestar. */
export function probarRed(destino: DestinoDeRed, { plazo = PLAZO_PRUEBA_MS } = {}): Promise<number> {
  const inicio = Date.now();
  return visitar(destino, plazo, ({ socket, cumplir, fallar }) => {
    socket.on('connect', () => cumplir(Date.now() - inicio));
    socket.on('error', fallar);
  });
}

/** Una conexión que se queda abierta, para una báscula de red. */
export function abrirRed(destino: DestinoDeRed, { plazo = PLAZO_MS } = {}): Promise<Enlace> {
  return new Promise((cumplir, fallar) => {
    const socket = llamar(destino);
    const reloj = setTimeout(() => {
      socket.destroy();
      fallar(new ErrorDeAparato('SinRespuesta', 'no contestó'));
    }, plazo);
    // Se queda puesto: una falla que nadie escucha tiraría el programa entero.
    socket.on('error', (error) => {
      clearTimeout(reloj);
      fallar(comoError(error));
    });
    socket.on('connect', () => {
      clearTimeout(reloj);
      cumplir(enlaceDe(socket));
    });
  });
}

function enlaceDe(socket: Socket): Enlace {
  let cerrado = false;
  // A la que se le fue la luz no le dio tiempo de colgar: sin esto, nadie volvería a llamarla.
  socket.setKeepAlive(true, VIVA_CADA_MS);
  return {
    // Lo que falle al escribir llega por `alCaer`.
    escribir: (bytes) => new Promise((listo) => socket.write(bytes, () => listo())),
    alDato: (oir) => void socket.on('data', oir),
    alCaer(oir) {
      const avisar = (falla: ErrorDeAparato) => !cerrado && oir(falla);
      socket.on('error', (error) => avisar(comoError(error)));
      socket.on('close', () => avisar(new ErrorDeAparato('SeCorto', 'la báscula cerró la conexión')));
    },
    async cerrar() {
      cerrado = true;
      socket.destroy();
    },
  };
}

import {
  comoError,
  ErrorDeAparato,
  type FabricaDePuertos,
  type PorSerie,
  type PuertoSerie,
} from '../aparatos-nucleo/index.ts';
import { motivoDe } from '../escritorio.ts';
import { agregar } from './red.ts';

/** Un puerto Bluetooth tarda en enlazar. */
const PLAZO_ABRIR_MS = 12_000;
const PLAZO_ESCRIBIR_MS = 15_000;
const PLAZO_CERRAR_MS = 10_000;

/**
 * Los puertos COM de la computadora. Son código nativo y se cargan hasta que alguien los usa: si no se
 * puede, la red y las impresoras de Windows siguen funcionando.
 */
export function serieReal(): FabricaDePuertos {
  let carga: Promise<typeof import('serialport')> | undefined;
  const cargar = () => {
    carga ??= import('serialport').catch((error) => {
      carga = undefined;
      throw new ErrorDeAparato('SinSoporteSerie', motivoDe(error));
    });
    return carga;
  };
  return {
    listar: async () => (await cargar()).SerialPort.list(),
    crear: async (opciones) => new (await cargar()).SerialPort({ ...opciones, autoOpen: false }),
  };
}

type Abrible = Pick<PorSerie, 'com' | 'baudios'> & Partial<PorSerie>;

export async function abrirSerie(
  fabrica: FabricaDePuertos,
  { com, baudios, bitsDatos = 8, paridad = 'none', bitsParada = 1 }: Abrible,
  { plazo = PLAZO_ABRIR_MS } = {},
): Promise<PuertoSerie> {
  const opciones = {
    path: com,
    baudRate: baudios,
    dataBits: bitsDatos,
    parity: paridad,
    stopBits: bitsParada,
  };
  const puerto = await fabrica.crear(opciones).catch((error) => Promise.reject(comoError(error)));
  // Una escritura que falla se avisa dos veces: a quien escribió y aquí. Sin oyente, tiraría el programa.
  puerto.on('error', () => {});
  return new Promise((cumplir, fallar) => {
    let vencido = false;
    const reloj = setTimeout(() => {
      vencido = true;
      void cerrarSerie(puerto);
      fallar(new ErrorDeAparato('SinRespuesta', 'el puerto no abrió'));
    }, plazo);
    puerto.open((error) => {
      clearTimeout(reloj);
      if (vencido) void cerrarSerie(puerto);
      else if (error) fallar(comoError(error));
      else cumplir(puerto);
    });
  });
}

/** Termina cuando el último byte salió del puerto. */
export function escribirSerie(
  puerto: PuertoSerie,
  bytes: Uint8Array,
  { plazo = PLAZO_ESCRIBIR_MS } = {},
): Promise<void> {
  return new Promise((cumplir, fallar) => {
    const reloj = setTimeout(
      () => fallar(new ErrorDeAparato('SinRespuesta', 'el aparato no terminó de recibir')),
      plazo,
    );
    const terminar = (error?: Error | null) => {
      clearTimeout(reloj);
      if (error) fallar(comoError(error));
      else cumplir();
    };
    puerto.write(bytes, (error) => (error ? terminar(error) : puerto.drain(terminar)));
  });
}

/** Pregunta y junta lo que conteste. El silencio no es falla: muchas ticketeras solo imprimen. */
export function conversarSerie(
  puerto: PuertoSerie,
  pregunta: Uint8Array,
  { esperar = 500, basta }: { esperar?: number; basta?(respuesta: Buffer): boolean } = {},
): Promise<Buffer> {
  let respuesta = Buffer.alloc(0) as Buffer;
  let reloj: NodeJS.Timeout | undefined;
  let oir = (_trozo: Uint8Array) => {};
  return new Promise<Buffer>((cumplir, fallar) => {
    const terminar = () => cumplir(respuesta);
    oir = (trozo) => {
      respuesta = agregar(respuesta, trozo);
      if (basta?.(respuesta)) terminar();
    };
    puerto.on('data', oir);
    reloj = setTimeout(terminar, esperar);
    if (pregunta.length > 0) puerto.write(pregunta, (error) => error && fallar(comoError(error)));
  }).finally(() => {
    clearTimeout(reloj);
    puerto.off('data', oir);
  });
}

/** Nunca falla: cuando se cierra, ya se sabe cómo terminó el trabajo. */
export function cerrarSerie(puerto?: PuertoSerie | null): Promise<void> {
  return new Promise((listo) => {
    if (!puerto?.isOpen) return listo();
    const reloj = setTimeout(listo, PLAZO_CERRAR_MS);
    const terminar = () => {
      clearTimeout(reloj);
      listo();
    };
    try {
      puerto.close(terminar);
    } catch {
      terminar();
    }
  });
}

import {
  crearTicketeraSimulada,
  type EstadoSimulado,
  servirEnRed,
} from '../../host/aparatos-simulados/index.ts';
import { fotografiarPapel } from './papel.ts';

/**
 * Una ticketera de red encendida en esta computadora. Contesta cómo está, guarda los bytes y enseña el
 * rollo, en texto o en imagen. Se conecta con `conexion`, igual que una de verdad.
 */
export async function encenderTicketera({
  columnas = 32,
  estado,
}: {
  /** Letras que caben en su papel: 32, 42 o 48. */
  columnas?: number;
  estado?: Partial<EstadoSimulado>;
} = {}) {
  const ticketera = crearTicketeraSimulada({ estado });
  const recibidos: Uint8Array[] = [];
  const { puerto, cerrar } = await servirEnRed({
    recibir(bytes, responder) {
      recibidos.push(bytes);
      ticketera.recibir(bytes, responder);
    },
  });
  const rollo = async () => {
    await ticketera.reposar();
    return ticketera.trabajos;
  };

  return {
    conexion: { tipo: 'red' as const, host: '127.0.0.1', puerto },
    /** Se le puede quitar el papel o abrir la tapa en cualquier momento. */
    estado: ticketera.estado,
    /** Todo lo que le llegó, preguntas incluidas. */
    bytes: () => Buffer.concat(recibidos),
    /** Lo impreso, con las señales del cajón y los cortes; espera a que termine de salir. */
    rollo,
    texto: async () => (await rollo()).flatMap(({ lineas }) => lineas.map(({ texto }) => texto)).join('\n'),
    fotografiar: async (archivo: string) => fotografiarPapel(await rollo(), columnas, archivo),
    apagar: cerrar,
  };
}

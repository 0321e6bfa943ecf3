import {
  COLGO_AL_PREGUNTAR,
  conversarPorRed,
  conversarSerie,
  enviarPorRed,
  escribirSerie,
} from '../aparatos-conexiones/index.ts';
import {
  type ConexionLimpia,
  canalDe,
  ErrorDeAparato,
  hex,
  impideImprimir,
  type PorRed,
  resumenDe,
} from '../aparatos-nucleo/index.ts';
import type { Anotar } from './bitacora.ts';
import { estadoDeRespuesta, PREGUNTA_ESTADO, yaContesto } from './estado.ts';
import type { EnFila } from './filas.ts';
import type { Puertos } from './puertos.ts';
import type { crearEntregaPorWindows } from './windows.ts';

export const ESPERA_ESTADO = 450;
/** A la que nunca ha contestado se le deja de preguntar: cada ticket perdería ese rato. */
export const SILENCIOS_MAX = 2;

interface MemoriaDeEstado {
  /** Null mientras no se sepa; false cuando ya no se le pregunta. */
  responde: boolean | null;
  silencios: number;
}

export interface Entrega {
  /** Los bytes tal cual, sin preguntar nada: el cajón tiene que abrir ya. */
  entregar(conexion: ConexionLimpia, bytes: Uint8Array): Promise<void>;
  /** Un ticket: antes se le pregunta a la impresora si puede, para que la venta sepa que no salió. */
  entregarTicket(
    conexion: ConexionLimpia,
    bytes: Uint8Array,
    opciones?: { preguntar?: boolean },
  ): Promise<void>;
}

export function crearEntrega({
  enFila,
  puertos,
  porWindows,
  anotar,
}: {
  enFila: EnFila;
  puertos: Puertos;
  porWindows: ReturnType<typeof crearEntregaPorWindows>;
  anotar: Anotar;
}): Entrega {
  const memorias = new Map<string, MemoriaDeEstado>();

  const memoriaDe = (canal: string): MemoriaDeEstado => {
    const memoria = memorias.get(canal) ?? { responde: null, silencios: 0 };
    memorias.set(canal, memoria);
    return memoria;
  };

  function juzgar(conexion: ConexionLimpia, respuesta: Uint8Array): void {
    const memoria = memoriaDe(canalDe(conexion));
    const estado = estadoDeRespuesta(respuesta);
    if (estado) {
      memoria.responde = true;
      memoria.silencios = 0;
    } else if (++memoria.silencios >= SILENCIOS_MAX && memoria.responde === null) memoria.responde = false;
    anotar('ticketera', 'estado', { conexion: resumenDe(conexion), rx: hex(respuesta, 16), estado });
    const impide = impideImprimir(estado);
    if (impide) throw new ErrorDeAparato(impide, 'la ticketera lo dijo al preguntarle');
  }

  async function preguntarYEntregar(conexion: PorRed, bytes: Uint8Array): Promise<void> {
    try {
      await conversarPorRed(conexion, PREGUNTA_ESTADO, {
        esperar: ESPERA_ESTADO,
        basta: yaContesto,
        despues(respuesta) {
          juzgar(conexion, respuesta);
          return bytes;
        },
      });
    } catch (error) {
      if (!(error instanceof ErrorDeAparato) || error.detalle !== COLGO_AL_PREGUNTAR) throw error;
      // Hay ticketeras que cuelgan a quien les pregunta, e imprimen bien: se les manda sin preguntar.
      // A la que ya contestó solo se le cortó la red.
      memoriaDe(canalDe(conexion)).responde ??= false;
      anotar('ticketera', 'estado', { conexion: resumenDe(conexion), cuelga: true });
      await enviarPorRed(conexion, bytes);
    }
  }

  return {
    entregar: (conexion, bytes) =>
      enFila(canalDe(conexion), () => {
        if (conexion.tipo === 'windows') return porWindows(conexion, bytes, { revisar: false });
        if (conexion.tipo === 'red') return enviarPorRed(conexion, bytes);
        return puertos.conSerie(conexion, (puerto) => escribirSerie(puerto, bytes));
      }),

    entregarTicket: (conexion, bytes, { preguntar = true } = {}) =>
      enFila(canalDe(conexion), () => {
        if (conexion.tipo === 'windows') return porWindows(conexion, bytes, { revisar: preguntar });
        const pregunta = preguntar && memoriaDe(canalDe(conexion)).responde !== false;
        if (conexion.tipo === 'red')
          return pregunta ? preguntarYEntregar(conexion, bytes) : enviarPorRed(conexion, bytes);
        return puertos.conSerie(conexion, async (puerto) => {
          if (pregunta) {
            const opciones = { esperar: ESPERA_ESTADO, basta: yaContesto };
            juzgar(conexion, await conversarSerie(puerto, PREGUNTA_ESTADO, opciones));
          }
          await escribirSerie(puerto, bytes);
        });
      }),
  };
}

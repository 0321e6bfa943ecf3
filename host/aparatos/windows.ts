import { setTimeout as esperar } from 'node:timers/promises';
import type { EstadoDeCola } from '../../src/base/tipos/aparatos.ts';
import {
  type ColaDeImpresion,
  ErrorDeAparato,
  type PorWindows,
  resumenDe,
} from '../aparatos-nucleo/index.ts';
import type { Anotar } from './bitacora.ts';

/** Un trabajo que sigue en la cola después de esto está atorado. */
export const ESPERA_COLA = 8000;
const CADA_MS = 250;

/** Una cola de pruebas no tiene por qué saber instalar impresoras. */
export type ColaDelGestor = Pick<ColaDeImpresion, 'enviar'> & Partial<ColaDeImpresion>;

export const estadoDeCola = async (cola: ColaDelGestor, impresora: string): Promise<EstadoDeCola> => {
  try {
    return (await cola.estado?.(impresora)) ?? {};
  } catch {
    return {};
  }
};

/**
 * Windows acepta sin quejarse los trabajos de una impresora apagada y los suelta cuando vuelve, también las
 * señales del cajón. Por eso se mira la cola antes de mandar, y después se sigue el trabajo hasta que sale.
 */
export function crearEntregaPorWindows({
  cola,
  anotar,
  esperaCola,
}: {
  cola: ColaDelGestor;
  anotar: Anotar;
  esperaCola: number;
}) {
  const sigue = async (impresora: string, trabajo: number) => {
    try {
      return (await cola.sigue?.(impresora, trabajo)) === true;
    } catch {
      return false;
    }
  };

  return async (conexion: PorWindows, bytes: Uint8Array, { revisar = true } = {}): Promise<void> => {
    const { impresora } = conexion;
    const estado = await estadoDeCola(cola, impresora);
    anotar('ticketera', 'cola:estado', { conexion: resumenDe(conexion), windows: estado });
    if (revisar) negarseSiNoPuede(estado);

    const trabajo = await cola.enviar(impresora, bytes);
    if (trabajo == null || !cola.sigue) return;
    for (const limite = performance.now() + esperaCola; performance.now() < limite; ) {
      await esperar(CADA_MS);
      if (!(await sigue(impresora, trabajo))) return;
    }
    // Se cancela para que no salga solo cuando vuelva la impresora, con la venta ya olvidada.
    await cola.cancelar?.(impresora, trabajo).catch(() => {});
    throw new ErrorDeAparato(
      'SeQuedoEnCola',
      estado.fueraDeLinea ? 'Windows la marca desconectada' : 'el trabajo no salió de la cola',
    );
  };
}

function negarseSiNoPuede({
  sinPapel,
  tapaAbierta,
  atorado,
  fueraDeLinea,
  trabajos = 0,
}: EstadoDeCola): void {
  if (sinPapel) throw new ErrorDeAparato('SinPapel', 'Windows dice que no tiene papel');
  if (tapaAbierta) throw new ErrorDeAparato('TapaAbierta', 'Windows dice que la tapa está abierta');
  if (atorado) throw new ErrorDeAparato('PapelAtorado', 'Windows dice que el papel se atoró');
  if (fueraDeLinea && trabajos > 0) {
    const detalle = `${trabajos} trabajo(s) esperando y la impresora desconectada`;
    throw new ErrorDeAparato('ColaAtorada', detalle);
  }
}

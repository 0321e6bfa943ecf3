import type { CodigoAparato, ResultadoAparato } from '../../base/tipos/aparatos';
import type { Corte } from '../../base/tipos/caja';

/**
 * El cajón y la ticketera, como los usa la caja. Lo que se pide a los aparatos de esta computadora pasa por
 * aquí; mientras no haya ninguno conectado, nadie ofrece sus botones.
 */

export const cajonListo = (): boolean => false;
export const useTicketeraLista = (): boolean => false;

const SIN_APARATOS = { ok: false, codigo: 'SoloEnLaApp' } as const;

export const abrirCajonDeDinero = async (): Promise<ResultadoAparato> => SIN_APARATOS;

export const imprimirCorte = async (_corte: Corte, _datos: { negocio: string }): Promise<ResultadoAparato> =>
  SIN_APARATOS;

export const mensajeDeAparato = ({ codigo }: { codigo: CodigoAparato }): string =>
  codigo === 'SoloEnLaApp'
    ? 'Los aparatos solo se conectan desde la aplicación de escritorio.'
    : 'Revisa que el aparato esté encendido y conectado.';

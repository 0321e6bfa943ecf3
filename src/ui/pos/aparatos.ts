import type { CodigoAparato, LecturaPeso, ResultadoAparato } from '../../base/tipos/aparatos';
import type { Venta } from '../../base/tipos/ventas';

/**
 * Los aparatos, como los usa el mostrador: todo lo que pide a la ticketera, al cajón y a la báscula pasa por
 * aquí. Sin nada conectado no ofrece sus botones y una venta no espera a nadie.
 */

const MENSAJES: Partial<Record<CodigoAparato, string>> = {
  SoloEnLaApp: 'Los aparatos solo se conectan desde la aplicación de escritorio.',
  SinTicket: 'Todavía no hay una venta de esta sesión que imprimir.',
  PesoNegativo: 'La báscula marca bajo cero. Quítale el peso y ponla en ceros.',
  Sobrecarga: 'La báscula marca sobrecarga.',
  BasculaIlegible: 'La báscula manda datos, pero en un formato que Tarvi todavía no reconoce.',
};

const NO_SE_PUDO = 'No se pudo. Revisa que el aparato esté encendido y conectado.';

export const mensajeDeAparato = ({ codigo }: { codigo: CodigoAparato }): string =>
  MENSAJES[codigo] ?? NO_SE_PUDO;

export interface AparatosListos {
  ticketera: boolean;
  cajon: boolean;
  bascula: boolean;
}

const NINGUNO: AparatosListos = { ticketera: false, cajon: false, bascula: false };

export const useAparatosListos = (): AparatosListos => NINGUNO;

export const abrirCajonDeDinero = async (): Promise<ResultadoAparato> => ({
  ok: false,
  codigo: 'SoloEnLaApp',
});

/** Si hay una venta que volver a imprimir. */
export const useHayUltimoTicket = (): boolean => false;

export const reimprimirUltimoTicket = async (): Promise<ResultadoAparato> => ({
  ok: false,
  codigo: 'SinTicket',
});

export interface DatosDelTicket {
  negocio: string;
  telefono: string;
  cliente: string;
}

export interface FallaAlCobrar {
  aparato: 'cajon' | 'ticketera';
  codigo: CodigoAparato;
  /** La orden de abrir el cajón iba con el ticket que no salió. */
  conCajon?: boolean;
}

/** Imprime el ticket y abre el cajón de una venta cobrada. Da lo que falló; la venta ya está hecha. */
export const aparatosAlCobrar = async (_venta: Venta, _datos: DatosDelTicket): Promise<FallaAlCobrar[]> => [];

export type PesoEnVivo = Pick<LecturaPeso, 'kg' | 'estable' | 'aviso'> & { error?: CodigoAparato };

/** Sigue el peso que hay en el plato; da cómo dejar de hacerlo. */
export const escucharBascula =
  (_alPeso: (lectura: PesoEnVivo) => void): (() => void) =>
  () => {};

import type { EventEmitter } from 'node:events';
import type {
  AparatoConProblema,
  CodigoAparato,
  EstadoDeCola,
  Paridad,
} from '../../src/base/tipos/aparatos.ts';

import type { ErrorDeAparato } from './errores.ts';

/** Lo que ofrecen los puertos y la cola de Windows, sean de verdad o simulados. */

export interface InfoPuerto {
  path: string;
  friendlyName?: string;
  manufacturer?: string;
  pnpId?: string;
  vendorId?: string;
  productId?: string;
  simulado?: true;
}

export interface OpcionesDePuerto {
  path: string;
  baudRate: number;
  dataBits: 7 | 8;
  parity: Paridad;
  stopBits: 1 | 2;
}

type AlTerminar = (error?: Error | null) => void;

/** Un puerto COM. Avisa con "data", "error" y "close". */
export interface PuertoSerie extends EventEmitter {
  readonly isOpen: boolean;
  open(listo: AlTerminar): void;
  write(bytes: Uint8Array, listo: AlTerminar): unknown;
  drain(listo: AlTerminar): void;
  close(listo: AlTerminar): void;
}

export interface FabricaDePuertos {
  listar(): Promise<InfoPuerto[]>;
  /** El puerto todavía cerrado. */
  crear(opciones: OpcionesDePuerto): Promise<PuertoSerie>;
  /** Los puertos que no son de verdad. */
  simulados?: readonly string[];
}

export interface ImpresoraDeWindows {
  nombre: string;
  controlador: string;
  puerto: string;
  predeterminada: boolean;
  host?: string;
  puertoTcp?: number;
  estado: string;
}

export interface Inventario {
  impresoras: ImpresoraDeWindows[];
  /** Puertos USB de impresora que ninguna usa. */
  usbLibres: string[];
  dispositivos: { nombre: string; id: string; servicio: string }[];
}

export type Instalacion =
  { ok: true; impresora: string } | { ok: false; codigo: CodigoAparato; detalle?: string };

/** La cola de impresión de Windows. */
export interface ColaDeImpresion {
  /** El número que Windows le dio al trabajo, si le dio uno. */
  enviar(impresora: string, bytes: Uint8Array): Promise<number | null>;
  estado(impresora: string): Promise<EstadoDeCola>;
  /** Si el trabajo sigue en la cola; null cuando Windows no lo sabe. */
  sigue(impresora: string, trabajo: number): Promise<boolean | null>;
  cancelar(impresora: string, trabajo: number): Promise<string>;
  problemas(): Promise<AparatoConProblema[]>;
  identidad(nombre: string): Promise<Record<string, string>>;
  inventario(): Promise<Inventario>;
  instalar(puertoUsb: string): Promise<Instalacion>;
  cerrar(): void;
}

/** Una conexión que se queda abierta, por red o por un puerto COM. */
export interface Enlace {
  escribir(bytes: Uint8Array): Promise<void>;
  alDato(oir: (bytes: Uint8Array) => void): void;
  alCaer(oir: (falla: ErrorDeAparato) => void): void;
  /** Nunca falla, y lo que pase después ya no se avisa. */
  cerrar(): Promise<void>;
}

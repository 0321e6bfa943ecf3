import type { Paridad } from '../../src/base/tipos/aparatos.ts';

/** Con qué reglas se lee lo que contesta una báscula. */
export type FormatoDeTrama = 'auto' | 'toledo' | 'sma' | 'nci' | 'cas';

/** Velocidad, bits y paridad: con otros, una báscula solo manda basura. */
export interface FormaSerie {
  baudios: number;
  bitsDatos: 7 | 8;
  paridad: Paridad;
}

export interface ProtocoloBascula {
  /** Se guarda en los ajustes de cada computadora: no cambia. */
  id: string;
  nombre: string;
  /** La pregunta, en hexadecimal; vacía si la báscula manda el peso sola. */
  hex: string;
  formato: FormatoDeTrama;
  /** Como sale de fábrica. */
  sugerido?: FormaSerie;
  /** Primero contesta `ack`, y hasta que se le manda `luego` da el peso. */
  saludo?: { ack: number; luego: string };
}

const forma = (baudios: number, bitsDatos: 7 | 8 = 8, paridad: Paridad = 'none'): FormaSerie => ({
  baudios,
  bitsDatos,
  paridad,
});

export const PROTOCOLOS: readonly [ProtocoloBascula, ...ProtocoloBascula[]] = [
  { id: 'continuo', nombre: 'La báscula manda el peso sola', hex: '', formato: 'auto' },
  {
    id: 'P',
    nombre: 'Se le pide con la letra P (Torrey y parecidas)',
    hex: '50',
    formato: 'auto',
    sugerido: forma(9600),
  },
  { id: 'W', nombre: 'Se le pide con W y Enter', hex: '570d', formato: 'auto' },
  { id: 'ENQ', nombre: 'Se le pide con ENQ (05)', hex: '05', formato: 'auto' },
  { id: 'S', nombre: 'Se le pide con S y Enter', hex: '530d0a', formato: 'auto' },
  {
    id: 'P_CRLF',
    nombre: 'P y Enter (Torrey nuevas, Adam)',
    hex: '500d0a',
    formato: 'auto',
    sugerido: forma(115200),
  },
  {
    id: 'TOLEDO',
    nombre: 'Toledo 8217 (W, 7 bits, paridad par)',
    hex: '57',
    formato: 'toledo',
    sugerido: forma(9600, 7, 'even'),
  },
  {
    id: 'SMA',
    nombre: 'Estándar SMA (LF W CR)',
    hex: '0a570d',
    formato: 'sma',
    sugerido: forma(9600),
  },
  {
    id: 'NCI',
    nombre: 'NCI / Weigh-Tronix / Avery (W y Enter, 7 bits)',
    hex: '570d',
    formato: 'nci',
    sugerido: forma(9600, 7, 'even'),
  },
  {
    id: 'CAS',
    nombre: 'CAS y básculas de caja (ENQ y DC1)',
    hex: '05',
    formato: 'cas',
    sugerido: forma(9600),
    saludo: { ack: 0x06, luego: '11' },
  },
  {
    id: 'ADAM',
    nombre: 'Adam Equipment (P y Enter, 4800)',
    hex: '500d0a',
    formato: 'auto',
    sugerido: forma(4800),
  },
  {
    id: 'AND',
    nombre: 'A&D (Q y Enter, 2400, 7 bits)',
    hex: '510d0a',
    formato: 'auto',
    sugerido: forma(2400, 7, 'even'),
  },
];

export const protocoloDe = (id: unknown): ProtocoloBascula =>
  PROTOCOLOS.find((protocolo) => protocolo.id === id) ?? PROTOCOLOS[0];

export interface CandidatoBascula extends FormaSerie {
  protocolo: string;
}

const candidato = (protocolo: string, baudios: number, bitsDatos: 7 | 8 = 8, paridad: Paridad = 'none') => ({
  protocolo,
  ...forma(baudios, bitsDatos, paridad),
});

/** En qué orden se busca una báscula en un puerto: primero las que más se venden en México. */
export const CANDIDATOS_BASCULA: readonly CandidatoBascula[] = [
  candidato('continuo', 9600),
  candidato('P', 9600),
  candidato('P_CRLF', 115200),
  candidato('CAS', 9600),
  candidato('TOLEDO', 9600, 7, 'even'),
  candidato('SMA', 9600),
  candidato('NCI', 9600, 7, 'even'),
  candidato('W', 9600),
  candidato('ADAM', 4800),
  candidato('AND', 2400, 7, 'even'),
  candidato('continuo', 2400),
  candidato('continuo', 4800),
  candidato('continuo', 19200),
  candidato('continuo', 115200),
  candidato('continuo', 9600, 7, 'even'),
  candidato('P', 4800),
  candidato('P', 19200),
];

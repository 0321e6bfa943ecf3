import { STX } from './bytes.ts';
import type { AvisoDeBascula } from './lecturas.ts';

/** Lo que dice cada bit del byte de estado. */
export const TOLEDO = {
  movimiento: 0x01,
  sobrecarga: 0x02,
  bajoCero: 0x04,
  cero: 0x10,
  neto: 0x20,
  malComando: 0x40,
} as const;

export interface PesoToledo {
  kg: number;
  estable: true;
  aviso: null;
  crudo: string;
}

/**
 * Toledo 8217: "01.250", o "?" y un byte de estado cuando no hay peso que dar. Ese byte puede ser
 * cualquiera, hasta uno de control, así que a la trama no se le quita nada antes de leerla.
 */
export function leerToledo(crudo: string): PesoToledo | AvisoDeBascula | null {
  const texto = crudo.startsWith(STX) ? crudo.slice(1) : crudo;
  if (texto.startsWith('?')) return leerEstado(texto);
  const peso = /^ *(\d{1,4}\.\d{1,4})N? *$/.exec(texto)?.[1];
  return peso ? { kg: Number(peso), estable: true, aviso: null, crudo: texto.trim() } : null;
}

function leerEstado(texto: string): AvisoDeBascula {
  const bits = texto.length > 1 ? texto.charCodeAt(1) : null;
  const tiene = (bit: number) => bits !== null && (bits & bit) !== 0;
  return {
    kg: null,
    estable: false,
    estado: true,
    aviso: tiene(TOLEDO.sobrecarga)
      ? 'sobrecarga'
      : tiene(TOLEDO.bajoCero)
        ? 'negativo'
        : tiene(TOLEDO.movimiento)
          ? 'movimiento'
          : null,
    crudo: bits === null ? '?' : `?${bits.toString(16).padStart(2, '0')}`,
  };
}

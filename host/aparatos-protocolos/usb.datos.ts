/*
 * Two lookup tables that turn USB identifiers into something a person can read. chipDe tries the
 * exact vendor:product pair in the first and falls back to the vendor alone in the second, so a
 * known chip wins over its maker's name.
 */
import type { ChipUsb } from '../../src/base/tipos/aparatos.ts';

/** Por vendedor y producto, del registro público de identificadores USB. */
export const CHIPS: Readonly<Record<string, Pick<ChipUsb, 'nombre' | 'clase' | 'nota'>>> = {
  '1a86:7523': { nombre: 'Adaptador USB-serie CH340', clase: 'adaptador' },
  '1a86:7522': { nombre: 'Adaptador USB-serie CH340', clase: 'adaptador' },
  '1a86:5523': { nombre: 'Adaptador USB-serie CH341', clase: 'adaptador' },
  '067b:2303': {
    nombre: 'Adaptador USB-serie Prolific PL2303',
    clase: 'adaptador',
    nota: 'Los PL2303 viejos o no originales fallan en Windows 10/11 (Código 10)',
  },
  '10c4:ea60': { nombre: 'Adaptador USB-serie CP210x', clase: 'adaptador' },
  '0403:6001': { nombre: 'Adaptador USB-serie FTDI', clase: 'adaptador' },
  '0403:6015': { nombre: 'Adaptador USB-serie FTDI', clase: 'adaptador' },
  '0416:5011': { nombre: 'Ticketera USB genérica (puerto COM virtual)', clase: 'ticketera' },
  '0483:5740': { nombre: 'Puerto COM virtual (STM32)', clase: 'adaptador' },
};

/**
 * Keys are four lowercase hex digits with leading zeros, the shape chipDe gives an identifier
 * before looking it up; a key written '4B8' would never match.
 */
export const FABRICANTES: Readonly<Record<string, string>> = {
  '04b8': 'Epson',
  '0519': 'Star Micronics',
  '1504': 'Bixolon',
  '1d90': 'Citizen',
  '154f': 'SNBC',
  '0dd4': 'Custom',
  '2d37': 'Poskey',
  '0922': 'Dymo',
  '0eb8': 'Mettler Toledo',
};

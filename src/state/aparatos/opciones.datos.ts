/*
 * Holds the choices offered for paper, serial format, weight request, code page, unit and
 * connection. `as const` keeps the ids as literals, so the id types are derived from the lists and
 * a new entry widens them by itself. The ids are also what the settings store and other modules
 * compare, so renaming one affects more than the screen.
 */
import type { Paridad, UnidadBascula } from '../../base/tipos/aparatos.ts';

/** Lo que se puede elegir en los ajustes de cada aparato. El orden es el de la pantalla. */

export const OPCIONES_PAPEL = [
  { id: '58', nombre: '58 mm (angosto)', columnas: 32 },
  { id: '80', nombre: '80 mm (ancho)', columnas: 48 },
  { id: '80b', nombre: '80 mm, letra ancha', columnas: 42 },
] as const;
export type IdPapel = (typeof OPCIONES_PAPEL)[number]['id'];

/**
 * An unknown id falls back to the first entry, so the narrowest paper must stay at the top: `80b`
 * gives 42 columns and an unlisted id gives 32, which also fits on wider rolls.
 */
export const columnasDePapel = (papel: string): number =>
  (OPCIONES_PAPEL.find(({ id }) => id === papel) ?? OPCIONES_PAPEL[0]).columnas;

export const OPCIONES_BAUDIOS = [1200, 2400, 4800, 9600, 19200, 38400, 57600, 115200] as const;

export interface FormaSerie {
  baudios: number;
  bitsDatos: 7 | 8;
  paridad: Paridad;
}

/**
 * Keeps the table below to one line per entry: `con(9600, 7, 'even')` means 9600 baud, 7 data bits
 * and even parity.
 */
const con = (baudios: number, bitsDatos: 7 | 8, paridad: Paridad): FormaSerie => ({
  baudios,
  bitsDatos,
  paridad,
});

/** Cómo da el peso una báscula; `sugerido` es la forma de hablar con la que sale de fábrica. */
export const OPCIONES_PETICION = [
  { id: 'continuo', nombre: 'Manda el peso sola', sugerido: null },
  { id: 'P', nombre: 'Se le pide con P (Torrey y parecidas)', sugerido: con(9600, 8, 'none') },
  { id: 'W', nombre: 'Se le pide con W', sugerido: null },
  { id: 'ENQ', nombre: 'Se le pide con ENQ', sugerido: null },
  { id: 'S', nombre: 'Se le pide con S', sugerido: null },
  { id: 'P_CRLF', nombre: 'P y Enter (Torrey nuevas)', sugerido: con(115200, 8, 'none') },
  { id: 'TOLEDO', nombre: 'Toledo 8217', sugerido: con(9600, 7, 'even') },
  { id: 'SMA', nombre: 'Estándar SMA', sugerido: con(9600, 8, 'none') },
  { id: 'NCI', nombre: 'NCI / Weigh-Tronix / Avery', sugerido: con(9600, 7, 'even') },
  { id: 'CAS', nombre: 'CAS y básculas de caja (ENQ y DC1)', sugerido: con(9600, 8, 'none') },
  { id: 'ADAM', nombre: 'Adam Equipment', sugerido: con(4800, 8, 'none') },
  { id: 'AND', nombre: 'A&D', sugerido: con(2400, 7, 'even') },
] as const;
export type IdPeticion = (typeof OPCIONES_PETICION)[number]['id'];

/**
 * Choosing `ascii` also switches accents off in `imprimirDocumento`, even if they are enabled in
 * the settings.
 */
export const OPCIONES_PAGINA = [
  { id: 'pc850', nombre: 'PC850 (la de casi todas)' },
  { id: 'pc858', nombre: 'PC858 (con €)' },
  { id: 'wpc1252', nombre: 'Windows 1252' },
  { id: 'ascii', nombre: 'Sin acentos' },
] as const;
export type IdPagina = (typeof OPCIONES_PAGINA)[number]['id'];

/**
 * `satisfies` checks each id against `UnidadBascula` without widening the literal types.
 */
export const OPCIONES_UNIDAD = [
  { id: 'auto', nombre: 'La que diga la báscula' },
  { id: 'kg', nombre: 'Kilos' },
  { id: 'g', nombre: 'Gramos' },
  { id: 'lb', nombre: 'Libras' },
] as const satisfies readonly { id: UnidadBascula; nombre: string }[];

/** En el que escuchan las ticketeras de red. */
export const PUERTO_DE_RED = 9100;

/**
 * `conexionTicketera` tests for `red` and `serie` and treats anything else as `windows`, so a new
 * id here needs its own branch there.
 */
export const CONEXIONES_TICKETERA = [
  { id: 'windows', nombre: 'USB', desc: 'Instalada en Windows como impresora' },
  { id: 'red', nombre: 'Red', desc: 'Cable de red (Ethernet) o WiFi' },
  { id: 'serie', nombre: 'Bluetooth o COM', desc: 'Bluetooth emparejado o puerto serie' },
] as const;

/**
 * `pedidoBascula` tests only for `red`; any other id is handled as serial.
 */
export const CONEXIONES_BASCULA = [
  { id: 'serie', nombre: 'USB, Bluetooth o COM', desc: 'Aparece en Windows como un puerto COM' },
  { id: 'red', nombre: 'Red', desc: 'Cable de red (Ethernet) o WiFi' },
] as const;

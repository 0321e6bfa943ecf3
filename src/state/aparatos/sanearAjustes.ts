/*
 * Defines the device settings kept for this computer, their factory values, and the cleaning that
 * turns an unknown stored value into a complete AjustesAparatos. sanearAjustesAparatos splits the
 * value into its three sections, and each section is rebuilt field by field through small checkers
 * that either accept a value or fall back. Nothing is thrown for a bad field, and one bad field
 * doesn't affect its neighbours, except that the ticket printer's pagina may depend on acentos.
 * Fields that aren't listed in a section are dropped.
 */
import { comoRegistro } from '../../base/registro.ts';
import type { Paridad, PinCajon, UnidadBascula } from '../../base/tipos/aparatos.ts';
import {
  CONEXIONES_BASCULA,
  CONEXIONES_TICKETERA,
  type IdPagina,
  type IdPapel,
  type IdPeticion,
  OPCIONES_BAUDIOS,
  OPCIONES_PAGINA,
  OPCIONES_PAPEL,
  OPCIONES_PETICION,
  OPCIONES_UNIDAD,
  PUERTO_DE_RED,
} from './opciones.datos.ts';

/**
 * The fields of every kind of connection live side by side, and conexion tells which ones count:
 * usarTicketeraEnRed sets 'red' with host and puerto, while instalarTicketeraUSB sets 'windows'
 * with impresora. Values of the unused kinds may stay filled in.
 */
export interface AjustesTicketera {
  activa: boolean;
  conexion: (typeof CONEXIONES_TICKETERA)[number]['id'];
  impresora: string;
  /** Windows dibuja el ticket; si no, Tarvi le habla directo a la ticketera. */
  grafico: boolean;
  host: string;
  puerto: number;
  com: string;
  baudios: number;
  papel: IdPapel;
  acentos: boolean;
  pagina: IdPagina;
  /** Preguntarle si tiene papel antes de cada ticket. */
  estado: boolean;
  cortar: boolean;
  alCobrar: boolean;
  /**
   * Text for the shop's customers; ajustesParaSoporte removes it before the settings go into a
   * report.
   */
  pie: string;
}

export interface AjustesCajon {
  activo: boolean;
  /** De dónde cuelga: casi siempre lo abre la ticketera. */
  via: 'ticketera' | 'serie';
  com: string;
  baudios: number;
  pin: PinCajon;
  /**
   * Also governs movements of money without a sale: tocaPulsoCajon answers false while this is
   * off.
   */
  alCobrar: boolean;
}

export interface AjustesBascula {
  activa: boolean;
  conexion: (typeof CONEXIONES_BASCULA)[number]['id'];
  /**
   * Empty means no port chosen, which buscarBasculaConectada answers with FaltaPuerto unless the
   * connection is by network.
   */
  com: string;
  baudios: number;
  bitsDatos: 7 | 8;
  paridad: Paridad;
  host: string;
  puerto: number;
  peticion: IdPeticion;
  unidad: UnidadBascula;
}

/** Los aparatos de esta computadora, no los de la tienda ni los de quien la usa. */
export interface AjustesAparatos {
  ticketera: AjustesTicketera;
  cajon: AjustesCajon;
  bascula: AjustesBascula;
}

/**
 * Source of the fallbacks below. The cleaners copy single values out of it into new objects, so a
 * cleaned result can be changed without touching these defaults.
 */
export const AJUSTES_APARATOS_INICIALES: AjustesAparatos = {
  ticketera: {
    activa: false,
    conexion: 'windows',
    impresora: '',
    grafico: false,
    host: '',
    puerto: PUERTO_DE_RED,
    com: '',
    baudios: 9600,
    papel: '58',
    acentos: true,
    pagina: 'pc850',
    estado: true,
    cortar: true,
    alCobrar: false,
    pie: '¡Gracias por su compra!',
  },
  cajon: { activo: false, via: 'ticketera', com: '', baudios: 9600, pin: 0, alCobrar: true },
  bascula: {
    activa: false,
    conexion: 'serie',
    com: '',
    baudios: 9600,
    bitsDatos: 8,
    paridad: 'none',
    host: '',
    puerto: 4001,
    peticion: 'continuo',
    unidad: 'auto',
  },
};

const LARGO = 220;
const LARGO_HOST = 253;
const LARGO_PIE = 120;

// biome-ignore lint/suspicious/noControlCharactersInRegex: son justo los que se quitan
const CONTROLES = /[\x00-\x1f]/g;

/**
 * Control characters go first and the cut comes after, so they don't use up the length. An empty
 * string is a valid value and is kept; only a non-string gets the fallback.
 */
const texto = (valor: unknown, siFalta: string, largo = LARGO): string =>
  typeof valor === 'string' ? valor.replace(CONTROLES, '').slice(0, largo) : siFalta;

/**
 * Strict on purpose of type: a stored false survives, while 0, 1 or "true" give the fallback.
 */
const siNo = (valor: unknown, siFalta: boolean): boolean => (typeof valor === 'boolean' ? valor : siFalta);

/**
 * Compares without converting, so the text "1" doesn't match the number 1.
 */
const uno = <T>(lista: readonly T[], valor: unknown, siFalta: T): T =>
  lista.includes(valor as T) ? (valor as T) : siFalta;

/**
 * Returns the id of the matching option, so a value that is no longer among the options falls
 * back.
 */
const id = <T extends string>(opciones: readonly { id: T }[], valor: unknown, siFalta: T): T =>
  opciones.find((opcion) => opcion.id === valor)?.id ?? siFalta;

/**
 * Accepts whole port numbers from 1 to 65535; 0, 80.5 and the text "80" all give the fallback.
 */
const deRed = (valor: unknown, siFalta: number): number =>
  typeof valor === 'number' && Number.isInteger(valor) && valor >= 1 && valor <= 65_535 ? valor : siFalta;

const com = (valor: unknown): string => {
  // Trims and raises the case before checking, so " com3 " becomes "COM3". COM1 to COM999 pass;
  // "COM0", "COM03" and "COM1000" become empty, that is, no port.
  const puerto = typeof valor === 'string' ? valor.trim().toUpperCase() : '';
  return /^COM[1-9]\d{0,2}$/.test(puerto) ? puerto : '';
};

/**
 * Unlike the other numbers, this one is converted first, so "9600" stored as text ends up as the
 * number 9600 if the list offers it. Text that isn't a number becomes NaN and falls back.
 */
const baudios = (valor: unknown, siFalta: number): number =>
  uno<number>(OPCIONES_BAUDIOS, Number(valor), siFalta);

/** Deja cada ajuste con un valor que sirve; lo que no se entiende vuelve al de fábrica. */
export function sanearAjustesAparatos(valor: unknown): AjustesAparatos {
  const guardado = comoRegistro(valor);
  return {
    ticketera: sanearTicketera(comoRegistro(guardado.ticketera)),
    cajon: sanearCajon(comoRegistro(guardado.cajon)),
    bascula: sanearBascula(comoRegistro(guardado.bascula)),
  };
}

type Crudo = Record<string, unknown>;

/**
 * host is trimmed after the cut, so spaces at the start count towards its 253 characters. For
 * pagina, a valid stored id wins; without one, acentos false gives 'ascii' and anything else gives
 * 'pc850'.
 */
function sanearTicketera(t: Crudo): AjustesTicketera {
  const inicial = AJUSTES_APARATOS_INICIALES.ticketera;
  return {
    activa: siNo(t.activa, inicial.activa),
    conexion: id(CONEXIONES_TICKETERA, t.conexion, inicial.conexion),
    impresora: texto(t.impresora, inicial.impresora),
    grafico: siNo(t.grafico, inicial.grafico),
    host: texto(t.host, inicial.host, LARGO_HOST).trim(),
    puerto: deRed(t.puerto, inicial.puerto),
    com: com(t.com),
    baudios: baudios(t.baudios, inicial.baudios),
    papel: id(OPCIONES_PAPEL, t.papel, inicial.papel),
    acentos: siNo(t.acentos, inicial.acentos),
    // Antes solo se guardaba si llevaba acentos.
    pagina: id(OPCIONES_PAGINA, t.pagina, t.acentos === false ? 'ascii' : inicial.pagina),
    estado: siNo(t.estado, inicial.estado),
    cortar: siNo(t.cortar, inicial.cortar),
    alCobrar: siNo(t.alCobrar, inicial.alCobrar),
    pie: texto(t.pie, inicial.pie, LARGO_PIE),
  };
}

/**
 * pin must be the number 0, 1 or 2; the text "2" would give 0, the factory value.
 */
function sanearCajon(c: Crudo): AjustesCajon {
  const inicial = AJUSTES_APARATOS_INICIALES.cajon;
  return {
    activo: siNo(c.activo, inicial.activo),
    via: uno(['ticketera', 'serie'], c.via, inicial.via),
    com: com(c.com),
    baudios: baudios(c.baudios, inicial.baudios),
    pin: uno<PinCajon>([0, 1, 2], c.pin, inicial.pin),
    alCobrar: siNo(c.alCobrar, inicial.alCobrar),
  };
}

/**
 * bitsDatos is 7 only when exactly the number 7 was stored; everything else, including "7", gives
 * 8.
 */
function sanearBascula(b: Crudo): AjustesBascula {
  const inicial = AJUSTES_APARATOS_INICIALES.bascula;
  return {
    activa: siNo(b.activa, inicial.activa),
    conexion: id(CONEXIONES_BASCULA, b.conexion, inicial.conexion),
    com: com(b.com),
    baudios: baudios(b.baudios, inicial.baudios),
    bitsDatos: b.bitsDatos === 7 ? 7 : 8,
    paridad: uno<Paridad>(['none', 'even', 'odd'], b.paridad, inicial.paridad),
    host: texto(b.host, inicial.host, LARGO_HOST).trim(),
    puerto: deRed(b.puerto, inicial.puerto),
    peticion: id(OPCIONES_PETICION, b.peticion, inicial.peticion),
    unidad: id(OPCIONES_UNIDAD, b.unidad, inicial.unidad),
  };
}

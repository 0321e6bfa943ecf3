/*
 * Turns unknown data into a connection with every field filled in, or into a refusal that names
 * the field at fault. sanearConexion picks the cleaner by type, and the rest of the module takes
 * only its result: canalDe derives the queue key and resumenDe the short form for logs. Both rely
 * on the defaults and the uppercase COM name having been settled already.
 */
import type {
  CodigoAparato,
  ConexionAparato,
  ConexionRed,
  ConexionSerie,
  ConexionWindows,
} from '../../src/base/tipos/aparatos.ts';
import { BAUDIOS, PARIDADES, PUERTO_DE_RED } from './catalogos.datos.ts';
import { numero, objeto, texto, tieneControles, unoDe } from './limpieza.ts';

/** Una conexión ya revisada, con todos sus datos. */
export type PorWindows = Required<ConexionWindows>;
export type PorRed = Required<ConexionRed>;
export type PorSerie = Required<ConexionSerie>;
export type ConexionLimpia = PorWindows | PorRed | PorSerie;

type Tipo = ConexionAparato['tipo'];

export type Rechazo = { ok: false; codigo: CodigoAparato; campo: string };

const TODAS: readonly Tipo[] = ['windows', 'red', 'serie'];
const MAX_IMPRESORA = 220;
/**
 * Starts and ends with a letter or digit, 253 characters at most (1 + 251 + 1). Colons do not fit,
 * so neither 'a:1' nor an IPv6 address passes.
 */
const HOST = /^[a-z0-9](?:[a-z0-9.-]{0,251}[a-z0-9])?$/i;
/**
 * COM1 to COM999, with no leading zero.
 */
const COM = /^COM[1-9]\d{0,2}$/i;

const rechazar = (codigo: CodigoAparato, campo: string): Rechazo => ({ ok: false, codigo, campo });

/** Deja pasar solo una conexión con la que se puede tocar un puerto; si no, dice qué dato le falta. */
export function sanearConexion<T extends Tipo = Tipo>(
  cruda: unknown,
  permitidos: readonly T[] = TODAS as readonly T[],
): { ok: true; conexion: Extract<ConexionLimpia, { tipo: T }> } | Rechazo {
  const datos = objeto(cruda);
  // Has to come before the lookup in SANEAR: a type outside the list would give undefined, or an
  // inherited method for 'toString', and the call would go wrong.
  if (!permitidos.includes(datos.tipo as T)) return rechazar('ConexionInvalida', 'tipo');
  const conexion = SANEAR[datos.tipo as Tipo](datos);
  // Only a refusal has codigo, so its presence tells the two results apart.
  if ('codigo' in conexion) return conexion;
  return { ok: true, conexion: conexion as Extract<ConexionLimpia, { tipo: T }> };
}

const SANEAR: Record<Tipo, (datos: Record<string, unknown>) => ConexionLimpia | Rechazo> = {
  windows(datos) {
    const impresora = texto(datos.impresora);
    if (!impresora || impresora.length > MAX_IMPRESORA || tieneControles(impresora))
      return rechazar('FaltaImpresora', 'impresora');
    return { tipo: 'windows', impresora, grafico: datos.grafico === true };
  },

  red(datos) {
    const host = texto(datos.host);
    if (!HOST.test(host)) return rechazar('FaltaDireccion', 'host');
    // An empty box in a form counts as no port and gets 9100. A written 0 is not missing: it goes
    // on and is refused by the range.
    const sinPuerto = datos.puerto == null || datos.puerto === '';
    const puerto = sinPuerto ? PUERTO_DE_RED : numero(datos.puerto);
    if (!Number.isInteger(puerto) || puerto < 1 || puerto > 65535)
      return rechazar('PuertoDeRedInvalido', 'puerto');
    return { tipo: 'red', host, puerto };
  },

  serie(datos) {
    const com = texto(datos.com);
    if (!COM.test(com)) return rechazar('FaltaPuerto', 'com');
    // Only null or undefined takes 9600; any other value must be in BAUDIOS, so 9601 is refused,
    // not rounded.
    const baudios = datos.baudios == null ? 9600 : numero(datos.baudios);
    if (!BAUDIOS.includes(baudios)) return rechazar('VelocidadInvalida', 'baudios');
    // The name is uppercased here because canalDe uses it as it is: 'com9' and 'COM9' must share a
    // queue. Data bits and parity outside the known values fall back to 8 and 'none' instead of
    // refusing.
    return {
      tipo: 'serie',
      com: com.toUpperCase(),
      baudios,
      bitsDatos: numero(datos.bitsDatos) === 7 ? 7 : 8,
      paridad: unoDe(PARIDADES, datos.paridad, 'none'),
      bitsParada: datos.bitsParada === 2 ? 2 : 1,
    };
  },
};

/** Dos trabajos con la misma clave van al mismo aparato y esperan en la misma fila. */
export function canalDe(conexion: ConexionLimpia): string {
  // Case is ignored, so 'CAJA' and 'Caja' both give 'windows:caja'. The type in front keeps keys
  // of different kinds apart.
  if (conexion.tipo === 'windows') return `windows:${conexion.impresora.toLowerCase()}`;
  if (conexion.tipo === 'red') return `red:${conexion.host.toLowerCase()}:${conexion.puerto}`;
  return `serie:${conexion.com}`;
}

/** La conexión sin lo que sobra, para la bitácora y los reportes. */
export function resumenDe(conexion: ConexionLimpia): Record<string, unknown> {
  if (conexion.tipo === 'windows') {
    const { tipo, impresora, grafico } = conexion;
    return { tipo, impresora: impresora.slice(0, 80), grafico };
  }
  if (conexion.tipo === 'red') return { tipo: 'red', host: conexion.host, puerto: conexion.puerto };
  const { tipo, com, baudios, bitsDatos, paridad } = conexion;
  return { tipo, com, baudios, bitsDatos, paridad };
}

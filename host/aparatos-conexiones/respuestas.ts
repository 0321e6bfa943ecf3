/*
 * Turns the text answers of the Windows script into typed values, with sizes and counts capped.
 * The readers for state, problems, identity and inventory go through leer, which checks the mark,
 * runs the reader and falls back to an empty value if anything throws. Queue errors and
 * installation results have their own functions because there a failure must become a code instead
 * of an empty value.
 */
import type { AparatoConProblema, CodigoAparato, EstadoDeCola } from '../../src/base/tipos/aparatos.ts';
import {
  enBlanco,
  type Instalacion,
  type Inventario,
  numero,
  objeto,
  taparDirecciones,
} from '../aparatos-nucleo/index.ts';

/** Lo que contesta el guion de Windows, leído con desconfianza: ahí escriben los controladores. */

const MAX_IMPRESORAS = 40;
const MAX_USB = 8;
const MAX_DISPOSITIVOS = 12;
const MAX_DATOS = 20;
const PUERTO_TCP = 9100;

/**
 * Node skips characters that are not base64 instead of throwing, so damaged content usually shows
 * up later, when JSON.parse rejects it.
 */
const deBase64 = (b64: string): string => Buffer.from(b64, 'base64').toString();
const leerJson = (b64: string): unknown => JSON.parse(deBase64(b64));

/**
 * Anything but a string becomes '', so numbers and objects never reach a text field. Trimming
 * comes before the cut, so outer spaces do not use up the length.
 */
const corto = (crudo: unknown, largo: number): string =>
  typeof crudo === 'string' ? enBlanco(crudo).trim().slice(0, largo) : '';

/** PowerShell escribe una lista de uno como si fuera solo ese. */
const registros = (crudo: unknown): Record<string, unknown>[] =>
  (Array.isArray(crudo) ? crudo : [crudo]).filter((uno) => typeof uno === 'object' && uno !== null);

/** Por qué Windows no imprimió: el paso que falló y su número de error. */
export function codigoDeLaCola(respuesta: string): CodigoAparato {
  // 'DOC:1804' gives 'DOC' and '1804', both as text. Without a colon the number is undefined and
  // the result ends up as NoSePudo.
  const [paso, numeroDeError] = respuesta.split(':');
  if (paso === 'ABRIR' && (numeroDeError === '1801' || numeroDeError === '2')) return 'ImpresoraNoExiste';
  // Refused access means the same in whichever step it happens, so the step is not looked at here,
  // unlike in the checks around it.
  if (numeroDeError === '5') return 'SinPermiso';
  if (paso === 'DOC' && numeroDeError === '1804') return 'ImpresoraNoAceptaDirecto';
  return ['1722', '1905', '3012'].includes(numeroDeError ?? '') ? 'SinRespuesta' : 'NoSePudo';
}

/** El texto que sigue a esa marca; null si la respuesta es otra. */
const trasLaMarca = (respuesta: string, marca: string): string | null =>
  respuesta.startsWith(marca) ? respuesta.slice(marca.length) : null;

/** Lo que Windows no puede contestar queda vacío: una pregunta nunca detiene una impresión. */
function leer<T>(respuesta: string, marca: string, siFalta: T, leerla: (contenido: string) => T): T {
  const contenido = trasLaMarca(respuesta, marca);
  // Covers both null, for another mark, and '', for a mark with nothing behind it.
  if (!contenido) return siFalta;
  try {
    return leerla(contenido);
  } catch {
    return siFalta;
  }
}

/**
 * The state comes as bare JSON after its mark, not in base64 like the problems, the identity and
 * the inventory.
 */
export const leerEstado = (respuesta: string): EstadoDeCola =>
  leer(respuesta, 'EST:', {}, (json) => {
    const estado: unknown = JSON.parse(json);
    return Array.isArray(estado) ? {} : objeto(estado);
  });

export const leerProblemas = (respuesta: string): AparatoConProblema[] =>
  leer(respuesta, 'DIS:', [], (b64) =>
    registros(leerJson(b64)).map((uno) => ({
      nombre: corto(uno.Name, 120),
      id: corto(uno.PNPDeviceID, 200),
      codigo: numero(uno.ConfigManagerErrorCode) || 0,
    })),
  );

export const leerIdentidad = (respuesta: string): Record<string, string> =>
  leer(respuesta, 'IDN:', {}, (b64) => {
    const datos: unknown = leerJson(b64);
    if (Array.isArray(datos)) return {};
    // Null and nested values go out before the count, so they do not take any of the 20 places.
    // Addresses are covered on the whole text and the cut to 200 comes after; the other way round,
    // an address split by the cut might no longer be recognized.
    return Object.fromEntries(
      Object.entries(objeto(datos))
        .filter(([, valor]) => valor !== null && typeof valor !== 'object')
        .slice(0, MAX_DATOS)
        .map(([clave, valor]) => [clave.slice(0, 30), taparDirecciones(String(valor)).slice(0, 200)]),
    );
  });

export const leerInventario = (respuesta: string): Inventario =>
  leer(respuesta, 'INV:', { impresoras: [], usbLibres: [], dispositivos: [] }, (b64) => {
    const datos = objeto(leerJson(b64));
    // Nameless printers are dropped before the cap, so they do not push out usable ones. For
    // usbLibres, wrapping and flattening accepts a lone 'USB001' as well as a list; a missing
    // value becomes [undefined] and the filter removes it.
    return {
      impresoras: registros(datos.impresoras)
        .map(leerImpresora)
        .filter(({ nombre }) => nombre)
        .slice(0, MAX_IMPRESORAS),
      usbLibres: [datos.usbLibres]
        .flat()
        .filter((puerto): puerto is string => typeof puerto === 'string' && esPuertoUsb(puerto))
        .slice(0, MAX_USB),
      dispositivos: registros(datos.dispositivos)
        .slice(0, MAX_DISPOSITIVOS)
        .map((uno) => ({
          nombre: corto(uno.nombre, 160),
          id: taparDirecciones(corto(uno.id, 200)),
          servicio: corto(uno.servicio, 40),
        })),
    };
  });

function leerImpresora(una: Record<string, unknown>) {
  const host = corto(una.host, 80);
  const puertoTcp = numero(una.puertoTcp);
  // Zero, fractions and NaN fail here, and the printer then gets 9100. The port is only written
  // next to a host: an empty host spreads nothing, so both fields are absent.
  const esValido = Number.isInteger(puertoTcp) && puertoTcp >= 1 && puertoTcp <= 65535;
  return {
    nombre: corto(una.nombre, 160),
    controlador: corto(una.controlador, 160),
    puerto: corto(una.puerto, 80),
    predeterminada: una.predeterminada === true,
    ...(host && { host, puertoTcp: esValido ? puertoTcp : PUERTO_TCP }),
    estado: corto(una.estado, 40),
  };
}

/** Un puerto de impresora USB de Windows, como USB001. */
export const esPuertoUsb = (puerto: unknown): puerto is string =>
  typeof puerto === 'string' && /^USB\d{1,3}$/.test(puerto);

export function leerInstalacion(respuesta: string): Instalacion {
  const nombre = trasLaMarca(respuesta, 'INS:OK:');
  // Compared with null on purpose: 'INS:OK:' with no name gives '', which must enter here and come
  // out as NoSePudo, not fall through to the checks below.
  if (nombre !== null) {
    const impresora = corto(deBase64(nombre), 120);
    return impresora ? { ok: true, impresora } : { ok: false, codigo: 'NoSePudo' };
  }
  if (respuesta === 'INS:PERMISO') return { ok: false, codigo: 'SinPermisoInstalar' };
  if (respuesta === 'INS:PUERTO') return { ok: false, codigo: 'ConexionInvalida' };
  // An answer with no known mark is kept whole as the detail, up to 200 characters, so the reason
  // is not lost.
  const detalle = (trasLaMarca(respuesta, 'INS:ERROR:') ?? respuesta).slice(0, 200);
  return { ok: false, codigo: 'NoSePudo', detalle };
}

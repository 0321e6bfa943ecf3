/*
 * Turns print queue operations into text requests for one PowerShell process and its replies into
 * values or errors. Names and ticket bytes travel in base64, so they cannot break the line format.
 * Slower operations carry longer time limits than the default.
 */
import { type ColaDeImpresion, ErrorDeAparato } from '../aparatos-nucleo/index.ts';
import { crearProceso, type OpcionesDeCola } from './proceso.ts';
import {
  codigoDeLaCola,
  leerEstado,
  leerIdentidad,
  leerInstalacion,
  leerInventario,
  leerProblemas,
} from './respuestas.ts';

/** Así un nombre con "ñ" o con una barra llega entero y en un solo renglón. */
const enBase64 = (datos: string | Uint8Array): string => Buffer.from(datos as Uint8Array).toString('base64');

/**
 * Keeps separators out of the request: 7.9 gives '7', and text that is not a number gives '0'.
 */
const enteroDe = (trabajo: unknown) => String(Math.trunc(Number(trabajo)) || 0);

/** La cola de impresión de Windows, que es como se llega a casi todas las ticketeras USB. */
export function crearColaDeWindows(opciones: OpcionesDeCola = {}): ColaDeImpresion {
  const { pedir, cerrar } = crearProceso(opciones);
  return {
    async enviar(impresora, bytes) {
      const respuesta = await pedir([enBase64(impresora), enBase64(bytes)]);
      // 'OK:12' gives job 12 and a bare 'OK' gives null; other replies become errors.
      const leida = /^OK(?::(\d+))?$/.exec(respuesta);
      if (!leida) throw new ErrorDeAparato(codigoDeLaCola(respuesta), respuesta);
      return leida[1] ? Number(leida[1]) : null;
    },
    estado: async (impresora) => leerEstado(await pedir(['E', enBase64(impresora)], 8000)),
    async sigue(impresora, trabajo) {
      const respuesta = await pedir(['T', enBase64(impresora), enteroDe(trabajo)], 8000);
      // null means the reply settled neither case.
      return respuesta === 'SIGUE' ? true : respuesta === 'SALIO' ? false : null;
    },
    cancelar: (impresora, trabajo) => pedir(['X', enBase64(impresora), enteroDe(trabajo)], 8000),
    problemas: async () => leerProblemas(await pedir(['D'], 20_000)),
    identidad: async (nombre) => leerIdentidad(await pedir(['I', enBase64(nombre)], 25_000)),
    inventario: async () => leerInventario(await pedir(['L'], 25_000)),
    // Only letters and digits pass, so 'USB001:' is sent as 'USB001'.
    instalar: async (puerto) =>
      leerInstalacion(await pedir(['A', String(puerto).replace(/[^a-z0-9]/gi, '')], 45_000)),
    cerrar,
  };
}

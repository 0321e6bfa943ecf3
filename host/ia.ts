/*
 * Answers the assistant's channels in this process with the functions under `functions/ia`.
 * Availability is answered from the list of missing keys without touching the engine; chat and
 * analysis share one engine, loaded by the first request. A failure in loading or in answering
 * goes through `fallo` and returns as an ordinary reply.
 */
import { createRequire } from 'node:module';
import { join } from 'node:path';
import { pathToFileURL } from 'node:url';
import type { PuenteIA, RespuestaA } from '../src/base/tipos/puente.ts';
import type { EntornoIA } from './entorno.ts';
import { type Con, motivoDe } from './escritorio.ts';

type Funcion = (peticion: unknown) => unknown;
export interface MotorIA {
  turnoDeTexto: Funcion;
  analizarFinanzas: Funcion;
}

/** El asistente corriendo en esta computadora, para desarrollo: las mismas funciones que la nube. */
export function registrarIA(
  { ipcMain }: Con<'ipcMain'>,
  raiz: string,
  { faltan }: EntornoIA,
  cargar: (raiz: string) => Promise<MotorIA> = cargarMotor,
): void {
  // Keeps the promise and not the finished engine, so two requests arriving together share a
  // single load.
  let motor: Promise<MotorIA> | undefined;
  const atender = (canal: string, funcion: keyof MotorIA) =>
    ipcMain.handle(canal, async (_evento, peticion: unknown) => {
      try {
        motor ??= cargar(raiz);
        const respuesta = await (await motor)[funcion](peticion ?? {});
        // The order matters: an `ok: false` in the answer overrides the default, and an undefined
        // answer spreads to nothing, leaving `{ ok: true }`.
        return { ok: true, ...(respuesta as object) };
      } catch (error) {
        return fallo(error);
      }
    });

  ipcMain.handle(
    'ia:disponible',
    (): RespuestaA<PuenteIA['disponible']> => ({
      ok: true,
      disponible: faltan.length === 0,
      faltan,
      modo: 'local',
    }),
  );
  atender('ia:chatear', 'turnoDeTexto');
  atender('ia:analizar', 'analizarFinanzas');
}

async function cargarMotor(raiz: string): Promise<MotorIA> {
  // `resolve` follows CommonJS rules and finds 'asistente.js' from 'asistente', which `import()`
  // would not. The result becomes a file URL because a Windows drive letter would be read as a
  // protocol.
  const { resolve } = createRequire(join(raiz, 'package.json'));
  const traer = async (modulo: string) => {
    const cargado = await import(pathToFileURL(resolve(join(raiz, 'functions/ia', modulo))).href);
    // CommonJS exports arrive under `default`; spreading both lets either module style supply the
    // functions.
    return { ...cargado.default, ...cargado };
  };
  const [{ turnoDeTexto }, { analizarFinanzas }] = await Promise.all([traer('asistente'), traer('analisis')]);
  return { turnoDeTexto, analizarFinanzas };
}

/** El error en forma de respuesta: si cruzara el puente como excepción perdería su código. */
function fallo(error: unknown) {
  const { codigo, name, causa } = (error ?? {}) as { codigo?: string; name?: string; causa?: unknown };
  // An empty `codigo` also falls through to the error's name.
  const clave = codigo || name || 'ErrorDesconocido';
  console.error(`[ia] ${clave}: ${motivoDe(error)}`);
  if (causa) console.error(`     causa: ${motivoDe(causa)}`);
  return {
    ok: false,
    codigo: clave,
    error: codigo ? motivoDe(error) : 'No se pudo hablar con el asistente. Revisa la conexión.',
  };
}

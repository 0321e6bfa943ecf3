import { httpsCallable } from 'firebase/functions';
import { estadoFirebase } from '../nube/ajustes.ts';
import { funcionesNube } from '../nube/conexion.ts';
import type { ErrorDeNube } from '../nube/errores.ts';
import { identificarEquipo } from '../nube/identidad.ts';
import { FALLO_DESCONOCIDO, FALLOS, RESPUESTA_INVALIDA } from './fallos.datos.ts';
import type { FalloIA } from './tipos.ts';

/** Poco más que el plazo de la función, para que sea ella quien diga que no le alcanzó. */
const ESPERA_MS = 185_000;

const fallo = (cual: { codigo: string; error: string }): FalloIA => ({ ok: false, ...cual });

/** Llama a una función del asistente. Nunca lanza un error: todo fallo es una respuesta. */
export async function llamarIA<Respuesta extends { ok: true }>(
  funcion: 'iaChat' | 'iaAnalizar',
  peticion: object,
): Promise<Respuesta | FalloIA> {
  const { motivo } = estadoFirebase();
  if (motivo) return fallo({ codigo: 'SinConfigurar', error: motivo });
  // Sin internet, renovar el pase tarda medio minuto en fallar.
  if (!navigator.onLine) return fallo(FALLOS.unavailable);
  const equipo = await identificarEquipo();
  if (!equipo.ok) return fallo({ codigo: equipo.codigo, error: equipo.motivo });
  try {
    const { data } = await httpsCallable(funcionesNube(), funcion, { timeout: ESPERA_MS })(peticion);
    return seEntiende(data) ? (data as Respuesta | FalloIA) : fallo(RESPUESTA_INVALIDA);
  } catch (error) {
    return traducirFalloIA(error);
  }
}

const seEntiende = (data: unknown): boolean =>
  typeof (data as { ok?: unknown } | null | undefined)?.ok === 'boolean';

export function traducirFalloIA(error: unknown): FalloIA {
  const { code, message = '' } = (error ?? {}) as ErrorDeNube;
  // A quien nadie le contestó, la librería le dice "internal [0]", como si el servidor se hubiera caído.
  const codigo = !code || message.endsWith('[0]') ? 'unavailable' : code.replace(/^functions\//, '');
  return fallo(Object.hasOwn(FALLOS, codigo) ? FALLOS[codigo as keyof typeof FALLOS] : FALLO_DESCONOCIDO);
}

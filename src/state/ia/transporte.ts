import type { ErrorDeNube } from '../errorDeNube.ts';
import { llamarFuncion } from '../nube/llamarFuncion.ts';
import { FALLO_DESCONOCIDO, FALLOS, RESPUESTA_INVALIDA } from './fallos.datos.ts';
import { recortarPalabras } from './recortarPalabras.ts';
import type { FalloIA } from './tipos.ts';

/** Poco más que el plazo de la función, para que sea ella quien diga que no le alcanzó. */
const ESPERA_MS = 185_000;

const fallo = (cual: { codigo: string; error: string }): FalloIA => ({ ok: false, ...cual });

/** Llama a una función del asistente. Nunca lanza un error: todo fallo es una respuesta. */
export async function llamarIA<Respuesta extends { ok: true }>(
  funcion: 'iaChat' | 'iaAnalizar',
  peticion: object,
): Promise<Respuesta | FalloIA> {
  const llamada = await llamarFuncion(funcion, peticion, ESPERA_MS);
  if (llamada.ok) {
    const { datos } = llamada;
    return seEntiende(datos) ? (recibir(datos) as Respuesta | FalloIA) : fallo(RESPUESTA_INVALIDA);
  }
  if (llamada.codigo === null) return traducirFalloIA(llamada.error);
  if (llamada.codigo === 'SinRed') return fallo(FALLOS.unavailable);
  return fallo({ codigo: llamada.codigo, error: llamada.motivo });
}

const seEntiende = (datos: unknown): datos is { ok: boolean; error?: unknown } =>
  typeof (datos as { ok?: unknown } | null | undefined)?.ok === 'boolean';

/** Un error que no es texto, o una palabra que no termina, tiraría la ventana entera, con el mostrador adentro. */
function recibir(datos: { ok: boolean; error?: unknown }): object {
  const recibidos = JSON.parse(JSON.stringify(datos), (_, valor) =>
    typeof valor === 'string' ? recortarPalabras(valor) : valor,
  );
  return datos.ok || typeof datos.error === 'string' ? recibidos : { ...recibidos, error: '' };
}

export function traducirFalloIA(error: unknown): FalloIA {
  const { code, message = '' } = (error ?? {}) as ErrorDeNube;
  // A quien nadie le contestó, la librería le dice "internal [0]", como si el servidor se hubiera caído.
  const codigo = !code || message.endsWith('[0]') ? 'unavailable' : code.replace(/^functions\//, '');
  return fallo(Object.hasOwn(FALLOS, codigo) ? FALLOS[codigo as keyof typeof FALLOS] : FALLO_DESCONOCIDO);
}

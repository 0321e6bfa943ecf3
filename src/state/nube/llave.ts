import { codigoDelServicio, type ErrorDeNube, sinNumeroDeEstado } from '../errorDeNube.ts';
import { obtenerAuth } from './conexion.ts';
import { llamarFuncion } from './llamarFuncion.ts';
import { guardarTienda } from './recordada.ts';

const ESPERA_MS = 20_000;
const REINTENTO_MS = 2000;
const NO_SE_PUDO = 'No se pudo en este momento. Revisa tu internet e inténtalo otra vez.';

export interface LlaveDeTienda {
  /** Vacía cuando la tienda todavía no tiene. */
  llave: string;
  /** Milisegundos. */
  creada: number | null;
}

interface RespuestasDeLlave {
  ver: LlaveDeTienda;
  crear: LlaveDeTienda;
  entrar: { tiendaId: string; nombre: string };
}

type Fallo = { ok: false; codigo: string; motivo: string };
export type ResultadoLlave<A extends keyof RespuestasDeLlave> = ({ ok: true } & RespuestasDeLlave[A]) | Fallo;

export async function llamarLlaveTienda<A extends keyof RespuestasDeLlave>(
  accion: A,
  datos: { sesion?: string | null; renovar?: boolean; llave?: string } = {},
): Promise<ResultadoLlave<A>> {
  const llamada = await llamarFuncion('llaveTienda', { accion, datos }, ESPERA_MS);
  if (llamada.ok) return { ok: true, ...(llamada.datos as RespuestasDeLlave[A]) };
  if (llamada.codigo === 'SinRed') return { ...llamada, motivo: 'Para ver la llave hace falta internet.' };
  if (llamada.codigo !== null) return llamada;
  const { code, message } = llamada.error as ErrorDeNube;
  const codigo = codigoDelServicio(llamada.error);
  if (codigo && message) return { ok: false, codigo, motivo: sinNumeroDeEstado(message) };
  return { ok: false, codigo: codigo ?? code ?? 'ErrorDesconocido', motivo: NO_SE_PUDO };
}

/**
 * Vincula esta computadora a la tienda de la llave; la página pasa a ella sin recargarse. `despedirse` hace lo que
 * falte en la tienda de antes: con el pase nuevo ya no se puede escribir en ella.
 */
export async function entrarConLlave(
  llave: string,
  despedirse?: () => Promise<void>,
): Promise<ResultadoLlave<'entrar'>> {
  const respuesta = await llamarLlaveTienda('entrar', { llave });
  if (!respuesta.ok) return respuesta;
  await despedirse?.();
  guardarTienda(respuesta.tiendaId);
  await pedirPaseNuevo();
  return respuesta;
}

/** El pase nuevo trae la tienda; el de antes dura una hora. Si justo aquí no se puede, se vuelve a pedir. */
async function pedirPaseNuevo(): Promise<void> {
  try {
    await obtenerAuth().currentUser?.getIdToken(true);
  } catch {
    setTimeout(pedirPaseNuevo, REINTENTO_MS);
  }
}

import { estadoFirebase } from '../nube/ajustes.ts';
import type { FalloIA, PeticionAnalisis, PeticionChat, RespuestaIA } from './tipos.ts';
import { llamarIA } from './transporte.ts';

/**
 * El asistente. El modelo y sus llaves están del otro lado, en las funciones de la nube de la tienda: la página solo
 * sabe llamarlas.
 */
export const asistenteIA = {
  /** Dice si hay a quién preguntarle; todavía puede no haber internet. */
  disponible: (): boolean => estadoFirebase().listo,
  /** Lo que sigue en la conversación. */
  chatear: (peticion: PeticionChat): Promise<RespuestaIA | FalloIA> => llamarIA('iaChat', peticion),
  /** La lectura de un periodo. `texto` lo escribió un modelo: hay que revisarlo. */
  analizar: (peticion: PeticionAnalisis): Promise<{ ok: true; texto?: unknown } | FalloIA> =>
    llamarIA('iaAnalizar', peticion),
};

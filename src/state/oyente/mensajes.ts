import type { DocumentoLeido } from '../documento/lectura.ts';

/*
 * Firestore escucha a la nube en otro hilo: acomodar miles de documentos le toma segundos, y mientras tanto en el de
 * la pantalla se cobra. Esto es lo que se dicen los dos.
 */

/** Los documentos de una colección, o uno solo. */
export interface Pregunta {
  /** "tiendas/x/ventas"; con un documento al final, nada más ese. */
  ruta: string;
  donde?: readonly (readonly [campo: string, como: '>' | '>=' | '<', valor: number | Date])[];
  /** Nadie más pregunta lo mismo: lo que ya se entregó no se guarda para otro. */
  unica?: boolean;
}

export interface DocumentoEscuchado extends DocumentoLeido {
  id: string;
  /** Ya no está, o ya no es de los que se preguntó. */
  seFue: boolean;
}

export interface Respuesta {
  documentos: readonly DocumentoEscuchado[];
  /** No es solo lo que había en la copia local. */
  deLaNube: boolean;
}

/** Una respuesta de miles de documentos llega en varias partes. */
export interface Parte extends Respuesta {
  id: number;
  esLaUltima: boolean;
}

/** Los errores de Firestore no pasan enteros de un hilo a otro. */
export interface Falla {
  code: string;
  message: string;
}

export type Pedido =
  | { tipo: 'escuchar'; id: number; pregunta: Pregunta }
  | { tipo: 'dejar'; id: number }
  | { tipo: 'leer'; id: number; pregunta: Pregunta; soloCopia: boolean };

export type Aviso =
  /** De qué copia local sale todo lo que sigue. */
  | { tipo: 'copia'; copia: string }
  /** `sigue`: en el siguiente aviso viene más de lo que la nube mandó junto. */
  | { tipo: 'llego'; partes: readonly Parte[]; sigue: boolean }
  | { tipo: 'leido'; id: number; respuesta: Respuesta }
  | { tipo: 'fallo'; id: number; error: Falla };

import type { FormaSerie } from '../aparatos-nucleo/index.ts';

export type Emitir = (bytes: Uint8Array) => void;

/** Un aparato que no existe, visto desde su cable: recibe bytes y contesta bytes. */
export interface AparatoSimulado {
  recibir(bytes: Uint8Array, responder?: Emitir): void;
  /** Alguien se conectó; devuelve cómo desconectarlo. */
  conectar?(emitir: Emitir): () => void;
  alAbrir?(forma: FormaSerie): void;
  /** Con qué velocidad y bits entiende; lo que no diga le da igual. */
  ajuste?: Partial<FormaSerie>;
}

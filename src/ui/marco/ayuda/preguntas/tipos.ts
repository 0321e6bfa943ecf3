/** La tecla que la tienda tiene para un atajo, como se lee; "" si no tiene. */
export type TeclaDe = (atajo: string) => string;

export interface Pregunta {
  q: string;
  a: string | ((teclaDe: TeclaDe) => string);
}

export interface PreguntasDeSeccion {
  titulo: string;
  tips: readonly Pregunta[];
}

export interface Pregunta {
  q: string;
  a: string;
}

export interface PreguntasDeSeccion {
  titulo: string;
  tips: readonly Pregunta[];
}

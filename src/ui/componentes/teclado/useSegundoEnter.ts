import { useState } from 'react';
import { pitidoDeError } from '../lector/pitido.ts';

export interface SegundoEnter<Id extends string> {
  /** Por quién preguntó el último Enter, o hasta quién llegaron las flechas. */
  preguntado: Id | null;
  /** Sin sonar, para las flechas; `null` lo olvida, como al teclear. */
  preguntar: (id: Id | null) => void;
  /** Si ya se había preguntado por ese. Si no, suena y pregunta: el siguiente Enter lo toma. */
  yaEsEse: (id: Id) => boolean;
}

/**
 * Un Enter toma a quien dice lo escrito. Si no lo dice, suena y pregunta por el que está marcado, y el siguiente toma a
 * ese y a nadie más: mientras tanto la lista se pudo acomodar de otro modo, o el ratón marcar a otro.
 */
export function useSegundoEnter<Id extends string>(): SegundoEnter<Id> {
  const [preguntado, preguntar] = useState<Id | null>(null);
  const yaEsEse = (id: Id): boolean => {
    if (id === preguntado) return true;
    pitidoDeError();
    preguntar(id);
    return false;
  };
  return { preguntado, preguntar, yaEsEse };
}

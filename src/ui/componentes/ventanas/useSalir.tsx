import { createContext, type ReactNode, useState } from 'react';
import { tutorialCorriendo } from '../../../state/recuperacion/registro.ts';
import { useAntesDeSalir } from '../capas/salirDelPrograma.ts';
import { Confirmar } from './Confirmar.tsx';

/** Se va por ahí, o lo pregunta antes. */
export type Salir = (por: () => void) => void;

/** Cómo se deja la ventana en la que algo se dibuja. */
export const SalirDeAqui = createContext<Salir>((por) => por());

/**
 * Cómo se deja lo que alguien llena. Si algo se perdería ("Lo que escribiste…"), lo pregunta antes: también a la equis del
 * programa, que queda junto a la de cada ventana. Lo que escribe un tutorial es de ejemplo, y se va sin preguntar.
 *
 * La pregunta se dibuja junto a la ventana y no adentro: esa pudo dejarle su lugar a otra.
 */
export function useSalir(sePierde: string | false): [salir: Salir, pregunta: ReactNode] {
  const pierde = !tutorialCorriendo() && sePierde;
  const [salida, preguntar] = useState<{ por: () => void } | null>(null);
  // Se guardó, o la ventana se cerró sola: ya no hay qué preguntar.
  if (salida && !pierde) preguntar(null);
  const salir: Salir = (por) => (pierde ? preguntar({ por }) : por());
  useAntesDeSalir(Boolean(pierde), salir);
  return [
    salir,
    <Confirmar
      key="salir"
      open={salida !== null}
      onClose={() => preguntar(null)}
      title="¿Salir sin guardar?"
      verbo="Salir"
      alConfirmar={() => {
        preguntar(null);
        salida?.por();
      }}
      cancelar="Seguir aquí"
      peligro
    >
      {pierde || ''}
    </Confirmar>,
  ];
}

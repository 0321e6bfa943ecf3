import { type DragEvent, useState } from 'react';
import type { Lugar } from '../../../reglas/taller/arbol.ts';

/** Qué tan arriba o abajo de una carpeta se apunta para dejar algo dentro de ella. */
const DENTRO = [0.28, 0.72] as const;

function zonaDeArrastre(altura: number, esCarpeta: boolean): Lugar {
  if (esCarpeta && altura > DENTRO[0] && altura < DENTRO[1]) return 'dentro';
  return altura < 0.5 ? 'antes' : 'despues';
}

export type Arrastre = ReturnType<typeof useArrastre>;

/** Lo que se lleva con el ratón y dónde caería. */
export function useArrastre(alSoltar: (id: string, destino: string | null, zona: Lugar) => void) {
  const [llevado, setLlevado] = useState<string | null>(null);
  const [sobre, setSobre] = useState<{ id: string; zona: Lugar } | null>(null);
  const terminar = () => {
    setLlevado(null);
    setSobre(null);
  };
  const soltar = (destino: string | null, zona: Lugar = 'despues') => {
    if (llevado && llevado !== destino) alSoltar(llevado, destino, zona);
    terminar();
  };
  const zonaDe = ({ currentTarget, clientY }: DragEvent<HTMLElement>, esCarpeta: boolean) => {
    const { top, height } = currentTarget.getBoundingClientRect();
    return zonaDeArrastre((clientY - top) / height, esCarpeta);
  };
  return {
    llevado,
    sobre,
    soltar,
    /** Para el renglón de un nodo. */
    de: (id: string, esCarpeta: boolean, sePuede: boolean) => ({
      draggable: sePuede,
      'data-sobre': sobre?.id === id ? sobre.zona : undefined,
      onDragStart: (evento: DragEvent) => {
        evento.dataTransfer.setData('text/plain', id);
        evento.dataTransfer.effectAllowed = 'move';
        setLlevado(id);
      },
      onDragEnd: terminar,
      onDragOver: (evento: DragEvent<HTMLElement>) => {
        if (!llevado || llevado === id) return;
        evento.preventDefault();
        const zona = zonaDe(evento, esCarpeta);
        if (sobre?.id !== id || sobre.zona !== zona) setSobre({ id, zona });
      },
      onDragLeave: ({ currentTarget, relatedTarget }: DragEvent<HTMLElement>) => {
        // Pasar por encima de su casilla o su menú no es salir del renglón.
        if (!currentTarget.contains(relatedTarget as Node | null))
          setSobre((antes) => (antes?.id === id ? null : antes));
      },
      onDrop: (evento: DragEvent<HTMLElement>) => {
        evento.preventDefault();
        soltar(id, zonaDe(evento, esCarpeta));
      },
    }),
  };
}

import { type DragEvent, useState } from 'react';
import type { Lugar } from '../../../reglas/taller/arbol.ts';

/** Qué tan arriba o abajo de una carpeta se apunta para dejar algo dentro de ella. */
const DENTRO = [0.28, 0.72] as const;

export function zonaDeArrastre(altura: number, esCarpeta: boolean): Lugar {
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
    if (llevado) alSoltar(llevado, destino, zona);
    terminar();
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
        const { top, height } = evento.currentTarget.getBoundingClientRect();
        const zona = zonaDeArrastre((evento.clientY - top) / height, esCarpeta);
        if (sobre?.id !== id || sobre.zona !== zona) setSobre({ id, zona });
      },
      onDragLeave: () => setSobre((antes) => (antes?.id === id ? null : antes)),
      onDrop: (evento: DragEvent) => {
        evento.preventDefault();
        if (sobre?.id === id) soltar(id, sobre.zona);
      },
    }),
  };
}

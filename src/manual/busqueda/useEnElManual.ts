import { useEffect, useState } from 'react';
import { useStore } from '../../state/publicar/useStore.tsx';
import type { ResultadoDeBusqueda } from './tipos.ts';

const NADA: readonly ResultadoDeBusqueda[] = [];

/** Lo que el Manual explica de ese texto: para cuando nada se llama así. Se carga hasta que hace falta. */
export function useEnElManual(texto: string, haceFalta: boolean): readonly ResultadoDeBusqueda[] {
  const { esDueno, puede } = useStore((t) => ({ esDueno: t.esDueno, puede: t.puede }));
  const [hallado, setHallado] = useState({ texto: '', resultados: NADA });
  useEffect(() => {
    if (!haceFalta) return;
    let vigente = true;
    void (async () => {
      const { buscarEnElManual } = await import('../pantalla/buscarEnElManual.ts');
      const resultados = await buscarEnElManual(texto, esDueno, puede);
      if (vigente) setHallado({ texto, resultados });
    })();
    return () => {
      vigente = false;
    };
  }, [texto, haceFalta, esDueno, puede]);
  return haceFalta && hallado.texto === texto ? hallado.resultados : NADA;
}

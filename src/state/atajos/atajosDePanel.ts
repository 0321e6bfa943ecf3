import { useEffect, useLayoutEffect, useRef } from 'react';

/** Lo que cada panel abierto sabe hacer: el buscador, el asistente, la exportación. */
const manejadores = new Map<string, Set<() => void>>();

export function useAtajo(id: string, manejador: () => void): void {
  const ultimo = useRef(manejador);
  useEffect(() => {
    ultimo.current = manejador;
  });

  // En cuanto se ve: con la computadora ocupada, lo demás tarda y la tecla se perdería.
  useLayoutEffect(() => {
    const correr = () => ultimo.current();
    const suyos = manejadores.get(id) ?? new Set();
    manejadores.set(id, suyos.add(correr));
    return () => {
      suyos.delete(correr);
      if (suyos.size === 0) manejadores.delete(id);
    };
  }, [id]);
}

/** Contesta si había alguien para atenderlo. */
export function dispararAtajo(id: string): boolean {
  const suyos = manejadores.get(id);
  for (const correr of [...(suyos ?? [])]) correr();
  return suyos !== undefined;
}

import { type PointerEvent, useEffect, useRef, useState } from 'react';
import { type Asa, moverCaja } from '../../../../reglas/taller/moverCaja.ts';
import type { Caja } from '../../../../reglas/taller/papel/geometria.ts';
import type { ElementoLienzo } from '../../../../reglas/taller/tipos.ts';

interface CajaEnElAire extends Caja {
  id: string;
}

/** Mueve o estira un elemento con el ratón; se escribe una vez, al soltarlo. */
export function useArrastreDeCaja(cuadro: number, alSoltar: (id: string, caja: Caja) => void) {
  const [enElAire, setEnElAire] = useState<CajaEnElAire | null>(null);
  const terminar = useRef<() => void>(() => {});
  useEffect(() => () => terminar.current(), []);

  const empezar = (evento: PointerEvent, { id, x, y, w, h }: ElementoLienzo, asa?: Asa) => {
    const origen = { x: evento.clientX, y: evento.clientY };
    let ultima: Caja | null = null;
    const mover = (movido: globalThis.PointerEvent) => {
      const dx = Math.round((movido.clientX - origen.x) / cuadro);
      const dy = Math.round((movido.clientY - origen.y) / cuadro);
      // Un clic con el pulso no mueve nada.
      if (!ultima && dx === 0 && dy === 0) return;
      ultima = moverCaja({ x, y, w, h }, dx, dy, asa);
      setEnElAire({ id, ...ultima });
    };
    const soltar = () => {
      terminar.current();
      if (ultima) alSoltar(id, ultima);
    };
    terminar.current = () => {
      window.removeEventListener('pointermove', mover);
      window.removeEventListener('pointerup', soltar);
      terminar.current = () => {};
      setEnElAire(null);
    };
    window.addEventListener('pointermove', mover);
    window.addEventListener('pointerup', soltar);
  };
  return { enElAire, empezar };
}

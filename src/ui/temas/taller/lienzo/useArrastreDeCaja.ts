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
  const ultimoAlSoltar = useRef(alSoltar);
  ultimoAlSoltar.current = alSoltar;
  const terminar = useRef<() => void>(() => {});
  useEffect(() => () => terminar.current(), []);

  const empezar = (evento: PointerEvent, { id, x, y, w, h }: ElementoLienzo, asa?: Asa) => {
    terminar.current();
    const origen = { x: evento.clientX, y: evento.clientY };
    const escuchas = new AbortController();
    let ultima: Caja | null = null;
    const mover = (movido: globalThis.PointerEvent) => {
      const dx = Math.round((movido.clientX - origen.x) / cuadro);
      const dy = Math.round((movido.clientY - origen.y) / cuadro);
      // Un clic con el pulso no mueve nada.
      if (!ultima && dx === 0 && dy === 0) return;
      const nueva = moverCaja({ x, y, w, h }, dx, dy, asa);
      if (ultima && mismaCaja(nueva, ultima)) return;
      ultima = nueva;
      setEnElAire({ id, ...nueva });
    };
    terminar.current = () => {
      escuchas.abort();
      terminar.current = () => {};
      setEnElAire(null);
    };
    const soltar = () => {
      terminar.current();
      if (ultima) ultimoAlSoltar.current(id, ultima);
    };
    const { signal } = escuchas;
    window.addEventListener('pointermove', mover, { signal });
    window.addEventListener('pointerup', soltar, { signal });
    window.addEventListener('pointercancel', () => terminar.current(), { signal });
  };
  return { enElAire, empezar };
}

const mismaCaja = (una: Caja, otra: Caja): boolean =>
  una.x === otra.x && una.y === otra.y && una.w === otra.w && una.h === otra.h;

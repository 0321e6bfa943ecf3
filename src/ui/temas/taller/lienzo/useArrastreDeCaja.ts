import { type PointerEvent, useEffect, useRef } from 'react';
import { LIENZO } from '../../../../reglas/taller/catalogos.datos.ts';
import { type Asa, moverCaja } from '../../../../reglas/taller/moverCaja.ts';
import type { Caja } from '../../../../reglas/taller/papel/geometria.ts';
import type { ElementoLienzo } from '../../../../reglas/taller/tipos.ts';

interface Arrastre {
  /** Lo que mide en la pantalla un cuadro de la hoja. */
  cuadro: number;
  /** Por dónde va; null es que ya no se lleva. */
  alLlevar: (id: string, caja: Caja | null) => void;
  alSoltar: (id: string, caja: Caja) => void;
}

/**
 * Mueve o estira un elemento con el ratón; se escribe una vez, al soltarlo. Mientras, solo cambia de lugar su caja:
 * dibujar la hoja con cada movimiento la traba.
 */
export function useArrastreDeCaja(arrastre: Arrastre) {
  const ultimo = useRef(arrastre);
  ultimo.current = arrastre;
  const terminar = useRef<() => void>(() => {});
  useEffect(() => () => terminar.current(), []);

  return (evento: PointerEvent, { id, x, y, w, h }: ElementoLienzo, asa?: Asa) => {
    terminar.current();
    const { clientX, clientY, pointerId, currentTarget } = evento;
    const caja = currentTarget.closest<HTMLElement>('.lz-el')!;
    const { cuadro } = ultimo.current;
    const escuchas = new AbortController();
    let ultima: Caja | null = null;
    // Las gráficas por las que pasa harían cuentas para iluminarse.
    const noAvisarAOtros = () => currentTarget.setPointerCapture(pointerId);
    if (asa) noAvisarAOtros();
    const mover = (movido: globalThis.PointerEvent) => {
      const dx = Math.round((movido.clientX - clientX) / cuadro);
      const dy = Math.round((movido.clientY - clientY) / cuadro);
      // Un clic con el pulso no mueve nada.
      if (!ultima && dx === 0 && dy === 0) return;
      const nueva = moverCaja({ x, y, w, h }, dx, dy, asa);
      if (ultima && mismaCaja(nueva, ultima)) return;
      if (!ultima) noAvisarAOtros();
      ultima = nueva;
      llevar(caja, { x, y, w, h }, nueva);
      ultimo.current.alLlevar(id, nueva);
    };
    terminar.current = () => {
      escuchas.abort();
      terminar.current = () => {};
      if (!ultima) return;
      devolver(caja, { x, y, w, h });
      ultimo.current.alLlevar(id, null);
    };
    const soltar = () => {
      terminar.current();
      if (ultima) ultimo.current.alSoltar(id, ultima);
    };
    const { signal } = escuchas;
    window.addEventListener('pointermove', mover, { signal });
    window.addEventListener('pointerup', soltar, { signal });
    window.addEventListener('pointercancel', () => terminar.current(), { signal });
  };
}

const px = (cuadros: number): string => `${cuadros * LIENZO.unidad}px`;

/** Una gráfica se estira como está y se dibuja otra vez al soltarla; lo demás se acomoda mientras. */
function llevar(marco: HTMLElement, antes: Caja, { x, y, w, h }: Caja): void {
  marco.dataset.enElAire = '';
  marco.style.translate = `${px(x - antes.x)} ${px(y - antes.y)}`;
  medir(marco, { w, h });
  const caja = marco.querySelector<HTMLElement>('.lz-caja');
  if (!caja?.querySelector('.mesa-grafica')) return;
  medir(caja, antes);
  caja.style.scale = `${w / antes.w} ${h / antes.h}`;
}

function devolver(marco: HTMLElement, antes: Caja): void {
  delete marco.dataset.enElAire;
  marco.style.translate = '';
  medir(marco, antes);
  marco.querySelector('.lz-caja')?.removeAttribute('style');
}

function medir({ style }: HTMLElement, { w, h }: Pick<Caja, 'w' | 'h'>): void {
  style.width = px(w);
  style.height = px(h);
}

const mismaCaja = (una: Caja, otra: Caja): boolean =>
  una.x === otra.x && una.y === otra.y && una.w === otra.w && una.h === otra.h;

import { type PointerEvent, useEffect, useRef } from 'react';
import { LIENZO } from '../../../../reglas/taller/catalogos.datos.ts';
import { type Asa, moverRecuadro } from '../../../../reglas/taller/moverRecuadro.ts';
import type { Recuadro } from '../../../../reglas/taller/papel/geometria.ts';
import type { ElementoLienzo } from '../../../../reglas/taller/tipos.ts';

interface Arrastre {
  /** Lo que mide en la pantalla un cuadro de la hoja. */
  cuadro: number;
  /** Por dónde va; null es que ya no se lleva. */
  alLlevar: (id: string, recuadro: Recuadro | null) => void;
  alSoltar: (id: string, recuadro: Recuadro) => void;
}

/**
 * Mueve o estira un elemento con el ratón; se escribe una vez, al soltarlo. Mientras, solo cambia de lugar su recuadro:
 * dibujar la hoja con cada movimiento la traba.
 */
export function useArrastreDeRecuadro(arrastre: Arrastre) {
  const ultimo = useRef(arrastre);
  ultimo.current = arrastre;
  const terminar = useRef<() => void>(() => {});
  useEffect(() => () => terminar.current(), []);

  return (evento: PointerEvent, { id, x, y, w, h }: ElementoLienzo, asa?: Asa) => {
    terminar.current();
    const { clientX, clientY, pointerId, currentTarget } = evento;
    const recuadro = currentTarget.closest<HTMLElement>('.lz-el')!;
    const { cuadro } = ultimo.current;
    const escuchas = new AbortController();
    let ultima: Recuadro | null = null;
    // Las gráficas por las que pasa harían cuentas para iluminarse.
    const noAvisarAOtros = () => currentTarget.setPointerCapture(pointerId);
    if (asa) noAvisarAOtros();
    const mover = (movido: globalThis.PointerEvent) => {
      const dx = Math.round((movido.clientX - clientX) / cuadro);
      const dy = Math.round((movido.clientY - clientY) / cuadro);
      // Un clic con el pulso no mueve nada.
      if (!ultima && dx === 0 && dy === 0) return;
      const nueva = moverRecuadro({ x, y, w, h }, dx, dy, asa);
      if (ultima && mismoRecuadro(nueva, ultima)) return;
      if (!ultima) noAvisarAOtros();
      ultima = nueva;
      llevar(recuadro, { x, y, w, h }, nueva);
      ultimo.current.alLlevar(id, nueva);
    };
    terminar.current = () => {
      escuchas.abort();
      terminar.current = () => {};
      if (!ultima) return;
      devolver(recuadro, { x, y, w, h });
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
function llevar(marco: HTMLElement, antes: Recuadro, { x, y, w, h }: Recuadro): void {
  marco.dataset.enElAire = '';
  marco.style.translate = `${px(x - antes.x)} ${px(y - antes.y)}`;
  medir(marco, { w, h });
  const recuadro = marco.querySelector<HTMLElement>('.lz-caja');
  if (!recuadro?.querySelector('.mesa-grafica')) return;
  medir(recuadro, antes);
  recuadro.style.scale = `${w / antes.w} ${h / antes.h}`;
}

function devolver(marco: HTMLElement, antes: Recuadro): void {
  delete marco.dataset.enElAire;
  marco.style.translate = '';
  medir(marco, antes);
  marco.querySelector('.lz-caja')?.removeAttribute('style');
}

function medir({ style }: HTMLElement, { w, h }: Pick<Recuadro, 'w' | 'h'>): void {
  style.width = px(w);
  style.height = px(h);
}

const mismoRecuadro = (una: Recuadro, otra: Recuadro): boolean =>
  una.x === otra.x && una.y === otra.y && una.w === otra.w && una.h === otra.h;

import { spring, type Transition } from 'motion/react';
import { type RefObject, useLayoutEffect, useRef } from 'react';
import { movimientoReducido } from '../../../state/apariencia/rendimientoVivo.ts';

/**
 * La marca de lo elegido viaja del botón anterior al nuevo. Se dibuja dentro del botón elegido (`ref` va en
 * ella): sin animaciones, o si la medida fallara, ya está en su sitio.
 */
export function usePastilla<E extends HTMLElement>(
  elegido: string,
  resorte: Transition,
): RefObject<E | null> {
  const ref = useRef<E>(null);
  const botonAnterior = useRef<HTMLElement | null>(null);

  // biome-ignore lint/correctness/useExhaustiveDependencies: solo se mueve al cambiar lo elegido
  useLayoutEffect(() => {
    const pastilla = ref.current;
    const boton = pastilla?.parentElement ?? null;
    const anterior = botonAnterior.current;
    botonAnterior.current = boton;
    if (!pastilla?.animate || !boton || !anterior?.isConnected || anterior === boton) return;
    if (movimientoReducido()) return;

    // En el cuadro que viene: medir ahora acomodaría la página dos veces, con alguien esperando otra sección.
    const cuadro = requestAnimationFrame(() => viajar(pastilla, anterior, boton, resorte));
    return () => cancelAnimationFrame(cuadro);
  }, [elegido]);

  return ref;
}

function viajar(pastilla: HTMLElement, anterior: HTMLElement, boton: HTMLElement, resorte: Transition): void {
  const desde = anterior.getBoundingClientRect();
  const hasta = boton.getBoundingClientRect();
  if (!desde.width || !hasta.width) return;
  const [duracion = '', ...curva] = spring({ keyframes: [0, 1], ...resorte })
    .toString()
    .split(' ');
  const traslado = `translate(${desde.x - hasta.x}px, ${desde.y - hasta.y}px)`;
  const escala = `scale(${desde.width / hasta.width}, ${desde.height / hasta.height})`;
  pastilla.animate(
    [
      { transform: `${traslado} ${escala}`, transformOrigin: '0 0' },
      { transform: 'none', transformOrigin: '0 0' },
    ],
    { duration: Number.parseFloat(duracion), easing: curva.join(' ') },
  );
}

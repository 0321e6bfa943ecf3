import { useLayoutEffect } from 'react';

/** Lo más que tarda el segundo toque de un doble clic. */
const DOBLE_CLIC_MS = 500;
/** Si el ratón se movió tantito, el navegador ya no lo cuenta como segundo: para ese basta menos. */
const TOQUE_TEMBLOROSO_MS = 300;
const TEMBLOR_PX = 24;

/** Cuándo se abrió o se cerró algo. */
let cambio = Number.NEGATIVE_INFINITY;
let anterior: MouseEvent | undefined;
/** El botón del primer toque. */
let primero: Element | null = null;

const botonDe = ({ target }: MouseEvent) => (target instanceof Element ? target.closest('button') : null);

function esSegundoToque(evento: MouseEvent): boolean {
  const { detail, clientX, clientY, timeStamp } = evento;
  // Se quitó un renglón y subió el de abajo: el otro toque lo quitaría también.
  if (detail > 1 && primero && botonDe(evento) !== primero) return true;
  const desdeElCambio = performance.now() - cambio;
  // El teclado también manda clics; no cuentan ninguno.
  if (detail === 0 || desdeElCambio > DOBLE_CLIC_MS) return false;
  if (detail > 1) return true;
  if (!anterior || desdeElCambio > TOQUE_TEMBLOROSO_MS || timeStamp - anterior.timeStamp > DOBLE_CLIC_MS)
    return false;
  return Math.hypot(clientX - anterior.clientX, clientY - anterior.clientY) <= TEMBLOR_PX;
}

window.addEventListener(
  'click',
  (evento) => {
    if (evento.detail === 1) primero = botonDe(evento);
    if (esSegundoToque(evento)) {
      evento.preventDefault();
      evento.stopPropagation();
    }
    if (evento.detail > 0) anterior = evento;
  },
  true,
);

// Al apretar ya se mueve el cursor: se saldría del campo que la ventana nueva dejó listo para escribir.
window.addEventListener(
  'mousedown',
  (evento) => {
    if (evento.detail > 1 && performance.now() - cambio <= DOBLE_CLIC_MS) evento.preventDefault();
  },
  true,
);

/**
 * Algo se abrió, se cerró o es otra lista. Hay quien a todo le da doble clic, y su segundo toque caería en lo que acaba de quedar bajo el
 * puntero: guardar un pedido abriría el producto que estaba detrás.
 */
export function callarDobleClic(): void {
  cambio = performance.now();
}

/** Lo mismo, cuando una ventana pasa a otra pregunta. */
export function useCallarAlCambiar(paso: unknown): void {
  // biome-ignore lint/correctness/useExhaustiveDependencies: se calla cada vez que el paso es otro
  useLayoutEffect(callarDobleClic, [paso]);
}

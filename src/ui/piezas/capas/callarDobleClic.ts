/** Lo más que tarda el segundo toque de un doble clic. */
const DOBLE_CLIC_MS = 500;

let reloj: ReturnType<typeof setTimeout> | undefined;

function callar(evento: MouseEvent): void {
  if (evento.detail < 2) return;
  evento.preventDefault();
  evento.stopPropagation();
}

/**
 * Algo se abrió o se cerró. Hay quien a todo le da doble clic, y su segundo toque caería en lo que acaba de quedar bajo el
 * puntero: guardar un pedido abriría el producto que estaba detrás.
 */
export function callarDobleClic(): void {
  clearTimeout(reloj);
  window.addEventListener('click', callar, true);
  reloj = setTimeout(() => window.removeEventListener('click', callar, true), DOBLE_CLIC_MS);
}

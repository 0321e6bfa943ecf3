import { useLayoutEffect } from 'react';

/** Lo más que tarda el segundo toque de un doble clic. */
const DOBLE_CLIC_MS = 500;
/** Si el ratón se movió tantito, el navegador ya no lo cuenta como segundo: para ese basta menos. */
const TOQUE_TEMBLOROSO_MS = 300;
const TEMBLOR_PX = 24;
/** Nadie lee lo que se acaba de abrir y le contesta en menos. */
const DOBLE_ENTER_MS = 150;

let cambio = Number.NEGATIVE_INFINITY;
let anterior: MouseEvent | undefined;
/** El botón del primer toque. */
let primero: Element | null = null;
/** El botón que tiene el foco no lo tenía cuando se apretó Enter. */
let enterDeAntes = false;
/** Cuándo se apretó el último, y el botón que una ventana dejó listo al abrirse con él. */
let ultimoEnter = Number.NEGATIVE_INFINITY;
let botonListo: Element | null = null;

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

window.addEventListener(
  'keydown',
  (evento) => {
    if (evento.key !== 'Enter') return;
    const desdeElUltimo = evento.timeStamp - ultimoEnter;
    ultimoEnter = evento.timeStamp;
    // Quien da doble Enter cerraría sin leerlo el cambio que hay que dar, o diría que sí a una pregunta que no vio.
    const esDoble = desdeElUltimo >= 0 && desdeElUltimo < DOBLE_ENTER_MS;
    if (esDoble && !evento.repeat && evento.target === botonListo) evento.preventDefault();
    if (!evento.repeat) enterDeAntes = false;
    else if (enterDeAntes && evento.target instanceof HTMLButtonElement) evento.preventDefault();
  },
  true,
);

/** El foco pasa a un botón: el Enter que lo llevó ahí, si no se suelta, no lo aprieta. */
export function callarEnterSostenido(): void {
  enterDeAntes = true;
}

/** Una ventana se abrió con el foco en uno de sus botones: el segundo de un Enter doble no lo aprieta. */
export function callarDobleEnter(): void {
  botonListo = document.activeElement instanceof HTMLButtonElement ? document.activeElement : null;
}

/**
 * Algo se abrió, se cerró o es otra lista. Hay quien a todo le da doble clic, y su segundo toque caería en lo que acaba de quedar bajo el
 * puntero: guardar un pedido abriría el producto que estaba detrás.
 */
export function callarDobleClic(): void {
  cambio = performance.now();
  callarEnterSostenido();
}

/** Lo mismo, cuando una ventana pasa a otra pregunta. */
export function useCallarAlCambiar(paso: unknown): void {
  // biome-ignore lint/correctness/useExhaustiveDependencies: se calla cada vez que el paso es otro
  useLayoutEffect(callarDobleClic, [paso]);
}

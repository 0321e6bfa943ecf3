import { movimientoReducido } from '../apariencia/rendimientoVivo.ts';

const BUSCAR_MS = 3000;
const ACOMODARSE_MS = 1200;
const LECTURAS_IGUALES = 3;
const CLASE = 'es-alumbrado';

const buscar = (ancla: string) => document.querySelector<HTMLElement>(`[data-ancla="${CSS.escape(ancla)}"]`);

/** Espera a que el elemento aparezca en la página y lo enseña. Si no aparece, no pasa nada. */
export function alumbrarAncla(ancla: string, espera: number = BUSCAR_MS): void {
  const limite = performance.now() + espera;
  const mirar = () => {
    const encontrado = buscar(ancla);
    // La lista pudo volver a dibujarse entre un cuadro y otro.
    if (encontrado) requestAnimationFrame(() => llevarAlAncla(buscar(ancla) ?? encontrado));
    else if (performance.now() < limite) requestAnimationFrame(mirar);
  };
  mirar();
}

/** Lleva la pantalla hasta el elemento y lo alumbra cuando ya se quedó quieta. */
export function llevarAlAncla(elemento: HTMLElement | null): void {
  if (!elemento) return;
  if (estaALaVista(elemento)) {
    alumbrar(elemento);
    return;
  }
  const quieto = movimientoReducido();
  elemento.scrollIntoView({ block: 'center', inline: 'nearest', behavior: quieto ? 'instant' : 'smooth' });
  if (quieto) alumbrar(elemento);
  else alDetenerse(elemento, () => alumbrar(elemento));
}

function alDetenerse(elemento: Element, seguir: () => void): void {
  const inicio = performance.now();
  let anterior: number | null = null;
  let iguales = 0;
  const medir = () => {
    const arriba = Math.round(elemento.getBoundingClientRect().top);
    iguales = arriba === anterior ? iguales + 1 : 0;
    anterior = arriba;
    if (iguales >= LECTURAS_IGUALES || performance.now() - inicio > ACOMODARSE_MS) seguir();
    else requestAnimationFrame(medir);
  };
  requestAnimationFrame(medir);
}

/** Entero, bajo la barra de título y a la izquierda del chat. */
function estaALaVista(elemento: Element): boolean {
  const recuadro = elemento.getBoundingClientRect();
  if (recuadro.width === 0 && recuadro.height === 0) return false;
  const orilla = (selector: string) => document.querySelector(selector)?.getBoundingClientRect();
  return (
    recuadro.top >= (orilla('.titlebar')?.bottom ?? 0) &&
    recuadro.bottom <= innerHeight &&
    recuadro.left >= 0 &&
    recuadro.left < (orilla('.chat-panel')?.left ?? innerWidth)
  );
}

function alumbrar(elemento: HTMLElement): void {
  elemento.classList.remove(CLASE);
  // Sin medir en medio, quitar y poner la clase no vuelve a empezar la animación.
  void elemento.offsetWidth;
  elemento.classList.add(CLASE);
  const terminar = ({ target }: AnimationEvent) => {
    if (target !== elemento) return;
    elemento.classList.remove(CLASE);
    elemento.removeEventListener('animationend', terminar);
  };
  elemento.addEventListener('animationend', terminar);
}

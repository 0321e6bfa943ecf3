import { campoEnfocado, reescribirTeclas, repetirTecla, seEscribeEn } from '../lector/campoDeRafaga.ts';
import { cuandoLlegue } from './enCamino.ts';

/** Algo que se pidió y que nadie abre no se queda con el teclado. */
const NADIE_LO_ABRE_MS = 2000;
/** La sección ya llegó, y su ventana apenas se va a dibujar. */
const ASOMARSE_MS = 300;

let adelantadas: KeyboardEvent[] = [];
let quienes = 0;
let puedenMandar = true;
/** La que se tenía abierta al pedirlo: lo que se teclee ya no es de ella. */
let deAntes: Element | null = null;

const ventanaConElCursor = (): Element | null => document.activeElement?.closest('[role="dialog"]') ?? null;

const yaLlegoElCursor = (): boolean => ![null, deAntes].includes(ventanaConElCursor());

export const olvidarTeclas = (): void => {
  adelantadas = [];
};

interface QueSeEspera {
  /** Después de la sección falta una ventana. */
  abreVentana?: boolean;
  /** Si no se abre dónde escribir, la tecla era una orden, como la de otra sección. */
  puedeMandar?: boolean;
}

/**
 * Quien ya sabe qué va a abrirse empieza a teclearlo: se guarda y se escribe entero en el campo que llegue. Si no, de un
 * gasto de 120 el uno cambiaría de sección. Contesta cómo decir que ya se pidió todo; hasta que se vea, sigue esperando.
 */
export function cuidarTeclas({ abreVentana = true, puedeMandar = true }: QueSeEspera = {}): () => void {
  if (quienes++ === 0) {
    deAntes = ventanaConElCursor();
    puedenMandar = puedeMandar;
    window.addEventListener('keydown', cuidar, true);
    window.addEventListener('focusin', alLlegarElCursor);
  }
  let falta = true;
  const soltar = () => {
    if (!falta) return;
    falta = false;
    quienes--;
    if (!abreVentana || yaLlegoElCursor() || campoEnfocado()) terminar();
    else setTimeout(terminar, ASOMARSE_MS);
  };
  return () => {
    setTimeout(soltar, NADIE_LO_ABRE_MS);
    cuandoLlegue(soltar);
  };
}

function terminar(): void {
  if (quienes > 0) return;
  window.removeEventListener('keydown', cuidar, true);
  window.removeEventListener('focusin', alLlegarElCursor);
  const [orden] = adelantadas;
  // La primera letra lleva el cursor al buscador de la sección, y las demás la siguen.
  const manda = puedenMandar && adelantadas.length === 1;
  if (orden && (manda || /^\p{L}$/u.test(orden.key)) && !campoEnfocado()) {
    adelantadas.shift();
    repetirTecla(orden);
  }
  escribir();
}

/** Antes que la tecla que sigue, y cuando la ventana ya terminó de acomodar su cursor. */
const alLlegarElCursor = () => queueMicrotask(() => yaLlegoElCursor() && escribir());

function escribir(): void {
  const foto = campoEnfocado();
  const teclas = adelantadas.map(({ key }) => key);
  const cabe = foto && teclas.filter((tecla) => seEscribeEn(foto.campo, tecla)).join('');
  olvidarTeclas();
  if (cabe) reescribirTeclas(foto, cabe);
}

function cuidar(evento: KeyboardEvent): void {
  const { key } = evento;
  if (key === 'Escape') olvidarTeclas();
  // Las que el lector se quedó son de un código.
  if (evento.defaultPrevented || evento.ctrlKey || evento.altKey || evento.metaKey || yaLlegoElCursor())
    return;
  if (key === 'Backspace') adelantadas.pop();
  else if (key.length === 1) adelantadas.push(evento);
  // Un Enter de impaciencia cobraría el ticket que se dejó.
  else if (key !== 'Enter') return;
  evento.preventDefault();
  evento.stopPropagation();
}

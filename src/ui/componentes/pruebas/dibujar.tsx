import { act, type ReactNode } from 'react';
import { createRoot } from 'react-dom/client';
import { onTestFinished } from 'vitest';
import { ponerValorNativo } from '../comunes/campos.ts';
import { rafagaEnCurso } from '../lector/lector.ts';
import { Movimiento } from '../movimiento/Movimiento.tsx';
import { hayQueEsperar } from '../teclado/porLlegar.ts';

(globalThis as { IS_REACT_ACT_ENVIRONMENT?: boolean }).IS_REACT_ACT_ENVIRONMENT = true;

/** Dibuja en el documento y lo quita al terminar la prueba; devuelve cómo volver a dibujar. */
export function dibujar(contenido: ReactNode): (otro: ReactNode) => void {
  const lugar = document.body.appendChild(document.createElement('div'));
  const raiz = createRoot(lugar);
  const poner = (que: ReactNode) => act(() => raiz.render(<Movimiento>{que}</Movimiento>));
  poner(contenido);
  onTestFinished(() => {
    act(() => raiz.unmount());
    lugar.remove();
  });
  return poner;
}

export const uno = <E extends Element = HTMLElement>(selector: string): E => {
  const elemento = document.querySelector<E>(selector);
  if (!elemento) throw new Error(`No está ${selector}`);
  return elemento;
};

/** El botón que dice eso, o que lo dice entre otras cosas. */
export function boton(texto: string): HTMLButtonElement {
  const botones = [...document.querySelectorAll('button')];
  const encontrado =
    botones.find(({ textContent }) => textContent === texto) ??
    botones.find(({ textContent }) => textContent?.includes(texto));
  if (!encontrado) throw new Error(`No hay un botón "${texto}"`);
  return encontrado;
}

/** El campo que tiene esa etiqueta. */
export function campo(etiqueta: string): HTMLInputElement {
  const suya = [...document.querySelectorAll('label')].find((l) => l.textContent.startsWith(etiqueta));
  const encontrado = suya?.control ?? document.querySelector(`[aria-label="${etiqueta}"]`);
  if (!(encontrado instanceof HTMLInputElement)) throw new Error(`No hay un campo "${etiqueta}"`);
  return encontrado;
}

/** Lo que dice cada uno, en orden. */
export const textos = (selector: string): (string | null)[] =>
  [...document.querySelectorAll(selector)].map(({ textContent }) => textContent);

export interface Teclazo extends KeyboardEventInit {
  /** Milisegundos del reloj de la página en que se apretó. */
  t?: number;
}

let hora = 0;
/** La hora, para una tecla que se aprieta tantos milisegundos después de la anterior. */
export const alRato = (ms: number): number => {
  hora = Math.max(hora, performance.now()) + ms;
  return hora;
};
/** Entre dos teclas de quien ve lo que hace. */
const SIN_PRISA_MS = 200;

/** Aprieta una tecla donde esté el foco; devuelve el evento para ver qué fue de él. */
export function teclear(key: string, { t = alRato(SIN_PRISA_MS), ...mas }: Teclazo = {}): KeyboardEvent {
  const evento = new KeyboardEvent('keydown', { key, bubbles: true, cancelable: true, ...mas });
  Object.defineProperty(evento, 'timeStamp', { value: t });
  act(() => (document.activeElement ?? document.body).dispatchEvent(evento));
  return evento;
}

/** Una tecla que manda espera a saber si la sigue un código, y la siguiente, a que se vea lo que hizo. */
export async function alObedecer(): Promise<void> {
  // Lo que falta por dibujarse se dibuja al final de cada vuelta.
  do await act(() => new Promise<void>((seguir) => setTimeout(seguir, 20)));
  while (rafagaEnCurso() || hayQueEsperar());
}

export const tocar = (elemento: HTMLElement): void => act(() => elemento.click());

/** Escribe en un campo como lo haría una persona, de una vez. */
export function escribir(campo: HTMLInputElement | HTMLTextAreaElement, texto: string): void {
  act(() => ponerValorNativo(campo, texto));
}

/** Pasa un código por el lector: las teclas muy juntas y Enter al final. */
export function escanear(codigo: string): void {
  alRato(1_000);
  for (const letra of codigo)
    teclear(letra, { code: `${/\d/.test(letra) ? 'Digit' : 'Key'}${letra}`, t: alRato(5) });
  teclear('Enter', { code: 'Enter', t: alRato(5) });
}

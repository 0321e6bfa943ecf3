import {
  estadoTutorial,
  mandosDelTutorial,
  ponerEstadoTutorial,
  tutorialActivo,
} from '../state/tutorial/tutorial.ts';
import type { TeclaDeRafaga } from '../ui/componentes/lector/rafaga.ts';
import { perderLectura } from '../ui/componentes/lector/reparto.ts';
import { delLector } from '../ui/componentes/lector/ritmo.ts';

/**
 * Mientras corre un tutorial la pantalla solo se mira: tiene escritos ejemplos que un Enter guardaría. Lo que hace la mano
 * del tutorial sí pasa; lo que hace una persona, no. Va antes que cualquier otro oyente, y por eso aquí están también las
 * teclas que lo manejan: a nadie más le llegan.
 */

const MANDOS = {
  Escape: 'detener',
  ' ': 'pausarOContinuar',
  ArrowRight: 'adelantar',
  ArrowLeft: 'retroceder',
} as const;

/** Volver a cargar y cambiar el tamaño de la letra son de la ventana, no de la tienda. */
const deLaVentana = ({ key, ctrlKey, metaKey }: KeyboardEvent): boolean =>
  key === 'F5' || ((ctrlKey || metaKey) && ['r', 'R', '+', '-', '=', '0'].includes(key));

const enLaBarra = ({ target }: Event): boolean => target instanceof Element && !!target.closest('.tut-barra');

const DE_TECLADO = ['keydown', 'keypress', 'keyup'] as const;
const QUE_CAMBIAN = ['paste', 'drop', 'dragover', 'beforeinput'] as const;
/** Apretar en cualquier lado cierra la lista abierta y se lleva el cursor. Los botones de la barra obedecen al clic. */
const DE_APRETAR = ['pointerdown', 'mousedown'] as const;

/** Quien quiere usar la pantalla tiene que ver con qué se termina. */
const ensenarMandos = (): void => ponerEstadoTutorial({ tocado: true });

const SIN_MAS_TECLAS_MS = 250;
let rafaga: TeclaDeRafaga[] = [];
let reloj: ReturnType<typeof setTimeout> | undefined;

/** Un código que se pasa por el lector se pierde, como cualquiera que nadie espera; pero no en silencio. */
function oirLector({ key, code, shiftKey: shift, timeStamp: t }: KeyboardEvent): void {
  if (key.length !== 1) return;
  rafaga.push({ key, code, t, shift });
  clearTimeout(reloj);
  reloj = setTimeout(() => {
    const codigo = delLector(rafaga);
    rafaga = [];
    if (codigo.length > 0) perderLectura(estadoTutorial().titulo);
  }, SIN_MAS_TECLAS_MS);
}

function atenderTecla(evento: KeyboardEvent): void {
  if (!evento.isTrusted || !tutorialActivo() || deLaVentana(evento)) return;
  evento.stopImmediatePropagation();
  const mando = MANDOS[evento.key as keyof typeof MANDOS];
  // En la barra, Tab y Enter siguen siendo de sus botones.
  if (mando || !enLaBarra(evento)) evento.preventDefault();
  if (evento.type !== 'keydown') return;
  oirLector(evento);
  if (!mando) ensenarMandos();
  else if (!evento.repeat) mandosDelTutorial()?.[mando]();
}

function tragar(evento: Event): void {
  if (!evento.isTrusted || !tutorialActivo()) return;
  ensenarMandos();
  evento.stopImmediatePropagation();
  // Sin esto, el cursor se iría de donde la mano está escribiendo.
  if (evento.type !== 'pointerdown') evento.preventDefault();
}

export function mirarSinTocar(): void {
  for (const tipo of DE_TECLADO) window.addEventListener(tipo, atenderTecla, true);
  for (const tipo of [...QUE_CAMBIAN, ...DE_APRETAR]) window.addEventListener(tipo, tragar, true);
}

import { tutorialActivo } from '../../state/tutorial/tutorial.ts';
import type { ObjetivoDeTutorial } from '../pasos/tipos.ts';
import {
  describirObjetivo,
  ESPERA_MS,
  esBuscado,
  esperarObjetivo,
  esVisible,
  resolverObjetivo,
} from './objetivos.ts';
import { anotarFalla, modoRapido } from './ritmo.ts';

/** Lo que está alumbrado, y dónde va quedando mientras la pantalla se mueve debajo. */

export interface Rectangulo {
  x: number;
  y: number;
  w: number;
  h: number;
}

export interface Luz extends Rectangulo {
  /** Es de la barra del tutorial. */
  propio: boolean;
}

type Escucha = (luces: readonly Luz[]) => void;

const BARRA = '.tut-barra';
const escuchas = new Set<Escucha>();

interface Alumbrado {
  elemento: HTMLElement;
  /** Lo que lo recorta: nada se alumbra fuera de la lista en la que se desplaza. */
  marcos: readonly HTMLElement[];
}

let alumbrados: readonly Alumbrado[] = [];
/** De dónde salieron, para volver a encontrarlos si la pantalla los dibuja otra vez. */
let objetivos: readonly ObjetivoDeTutorial[] = [];
let generacion = 0;
/** En qué momento se alumbró lo que está alumbrado. */
let desde = 0;
export const alumbradoDesde = (): number => desde;
let publicado = '';
let cuadro = 0;

export function suscribirLuces(escucha: Escucha): () => void {
  escuchas.add(escucha);
  return () => escuchas.delete(escucha);
}

/** Un campo se alumbra entero, con su icono o su "$"; una pregunta, con sus respuestas. */
const conSuRecuadro = (elemento: HTMLElement): HTMLElement =>
  (elemento.matches('input') && elemento.closest<HTMLElement>('.entrada, .bg-caja')) ||
  (elemento.matches('.ap-titulo') && elemento.closest<HTMLElement>('.pregunta')) ||
  elemento;

/** Un encabezado se alumbra con toda su columna. */
function recuadroDe(elemento: HTMLElement): DOMRect {
  const recuadro = elemento.getBoundingClientRect();
  const tabla = elemento.matches('thead th') && elemento.closest('table');
  if (!tabla) return recuadro;
  return new DOMRect(
    recuadro.x,
    recuadro.y,
    recuadro.width,
    tabla.getBoundingClientRect().bottom - recuadro.y,
  );
}

function marcosDe(elemento: HTMLElement): HTMLElement[] {
  const marcos: HTMLElement[] = [];
  let actual: HTMLElement | null = elemento;
  // Una lista desplegada flota encima de todo: nadie la recorta.
  while (actual && !actual.hasAttribute('popover')) {
    actual = actual.parentElement;
    if (actual && actual !== document.body && getComputedStyle(actual).overflowY !== 'visible')
      marcos.push(actual);
  }
  return marcos;
}

/** Alumbra esto, sin esperar nada. */
export function alumbrar(elementos: readonly HTMLElement[], de: readonly ObjetivoDeTutorial[] = []): void {
  const nuevos = [...new Set(elementos.map(conSuRecuadro))];
  const losMismos =
    nuevos.length === alumbrados.length && nuevos.every((uno, i) => uno === alumbrados[i]!.elemento);
  if (!losMismos) desde = performance.now();
  alumbrados = nuevos.map((elemento) => ({ elemento, marcos: marcosDe(elemento) }));
  objetivos = de;
  generacion++;
}

const esLista = (foco: ObjetivoDeTutorial): foco is readonly ObjetivoDeTutorial[] => Array.isArray(foco);

/** `aMediaFrase`, si lo que se nombra no está, sigue alumbrado lo de antes. */
export async function ponerLuz(
  foco: ObjetivoDeTutorial | null | undefined,
  vivo: () => boolean = () => true,
  { aMediaFrase = false } = {},
): Promise<void> {
  const partes = !foco ? [] : esLista(foco) ? foco : [foco];
  const encontrados: HTMLElement[] = [];
  for (const parte of partes) {
    const opcional = esBuscado(parte) && parte.opcional;
    const suyos = opcional ? resolverObjetivo(parte) : await esperarObjetivo(parte, ESPERA_MS, vivo);
    if (!vivo()) return;
    if (suyos.length === 0 && !opcional) anotarFalla(`no encontré la pieza ${describirObjetivo(parte)}`);
    encontrados.push(...suyos);
  }
  if (aMediaFrase && foco && encontrados.length === 0) return;
  alumbrar(encontrados, partes);
  traerALaVista(encontrados);
}

export const apagarLuces = (): void => alumbrar([]);

export function seguirLuces(): void {
  cancelAnimationFrame(cuadro);
  const seguir = () => {
    if (!tutorialActivo()) return;
    // Antes que la lámpara: si ella ya se movió en este cuadro, medir obligaría a acomodar la página dos veces.
    cuadro = requestAnimationFrame(seguir);
    if (objetivos.length > 0 && alumbrados.some(({ elemento }) => !elemento.isConnected))
      alumbrar(objetivos.flatMap(resolverObjetivo), objetivos);
    publicar();
  };
  cuadro = requestAnimationFrame(seguir);
}

export function dejarDeSeguir(): void {
  cancelAnimationFrame(cuadro);
  apagarLuces();
  publicado = '';
}

/** Dónde está cada cosa alumbrada; la lámpara puede ir todavía en camino. */
export const medirLuces = (): Luz[] =>
  alumbrados.flatMap(({ elemento, marcos }) => {
    const luz = esVisible(elemento) && recortar(recuadroDe(elemento), marcos);
    return luz ? [{ ...luz, propio: elemento.closest(BARRA) !== null }] : [];
  });

function publicar(): void {
  const luces = medirLuces();
  marcarMandos();
  const clave = `${generacion}#${luces.map(({ x, y, w, h }) => [x, y, w, h].map(Math.round).join()).join('|')}`;
  if (clave === publicado) return;
  publicado = clave;
  for (const escucha of [...escuchas]) escucha(luces);
}

function recortar(recuadro: DOMRect, marcos: readonly HTMLElement[]): Rectangulo | null {
  let { left, top, right, bottom } = recuadro;
  for (const marco of marcos) {
    const orilla = marco.getBoundingClientRect();
    left = Math.max(left, orilla.left);
    top = Math.max(top, orilla.top);
    right = Math.min(right, orilla.right);
    bottom = Math.min(bottom, orilla.bottom);
  }
  return right > left && bottom > top ? { x: left, y: top, w: right - left, h: bottom - top } : null;
}

/** Los mandos de la barra no llevan hueco, sino un aro. */
function marcarMandos(): void {
  const barra = document.querySelector(BARRA);
  if (!barra) return;
  const suyos = new Set<Element>(
    alumbrados.map(({ elemento }) => elemento).filter((elemento) => barra.contains(elemento)),
  );
  for (const marcado of [barra, ...barra.querySelectorAll('[data-tut-luz]')])
    if (!suyos.has(marcado)) marcado.removeAttribute('data-tut-luz');
  for (const elemento of suyos) elemento.setAttribute('data-tut-luz', '');
}

const ARRIBA_LO_MENOS = 60;
const ABAJO_LO_MENOS = 90;
/** La esquina que ocupa la barra completa. */
const ESQUINA = { ancho: 470, alto: 230 };

/** Lo que llega hasta ahí hace que la barra se quite, y se vaya arriba. */
const llegaALaEsquina = ({ x, y, w, h }: Rectangulo): boolean =>
  x + w > innerWidth - ESQUINA.ancho && y + h > innerHeight - ESQUINA.alto;

/** De la barra a la orilla de la ventana. */
const ORILLA = { arriba: 12, abajo: 18 };
const altoDeLaBarra = (): number => document.querySelector<HTMLElement>(BARRA)?.offsetHeight ?? 0;

/** Donde termina la barra cuando está arriba. */
const debajoDeLaBarra = (): number =>
  (document.querySelector('.titlebar')?.getBoundingClientRect().bottom ?? 0) +
  ORILLA.arriba +
  altoDeLaBarra();

/**
 * La barra se quita de encima de lo alumbrado. Lo que llega a las dos esquinas, como una ventana muy alta, lo taparía igual
 * arriba que abajo: si no gana nada con moverse, se queda donde estaba.
 */
export function convieneArriba(luces: readonly Luz[], estaba: boolean): boolean {
  const debajo = luces.filter((luz) => !luz.propio && llegaALaEsquina(luz));
  if (debajo.length === 0) return false;
  const tapaArriba = debajoDeLaBarra() - Math.min(...debajo.map(({ y }) => y));
  const tapaAbajo =
    Math.max(...debajo.map(({ y, h }) => y + h)) - (innerHeight - ORILLA.abajo - altoDeLaBarra());
  return tapaArriba <= 0 || tapaArriba < tapaAbajo / 2 || (estaba && tapaAbajo >= tapaArriba / 2);
}

/** Deja el primero entre la barra de título y la esquina donde habla el tutorial. */
export function traerALaVista([elemento]: readonly HTMLElement[], bloque?: ScrollLogicalPosition): void {
  if (!elemento) return;
  const behavior = modoRapido() ? 'instant' : 'smooth';
  if (bloque) {
    elemento.scrollIntoView({ block: bloque, behavior });
    return;
  }
  const cabecera = elemento.closest('.scrim') ? null : document.querySelector('.topbar');
  const arriba = Math.max(ARRIBA_LO_MENOS, (cabecera?.getBoundingClientRect().bottom ?? 0) + 8);
  const recuadro = recuadroDe(elemento);
  const { top, bottom, height } = recuadro;
  const entero = (recortar(recuadro, marcosDe(elemento))?.h ?? 0) > height - 1;
  if (entero && top >= arriba && bottom <= innerHeight - ABAJO_LO_MENOS) return;
  const marco = contenedorConScroll(elemento);
  const alTope = height > innerHeight - arriba - 120 || top < arriba;
  const lugar = alTope ? arriba + 12 : (innerHeight - height) / 2;
  const libre = debajoDeLaBarra() + 16;
  // Tan alto que la barra se va a ir arriba: que no le tape el encabezado.
  if (
    marco &&
    cabecera &&
    lugar < libre &&
    llegaALaEsquina({ x: recuadro.x, y: lugar, w: recuadro.width, h: height })
  )
    marco.scrollBy({ top: top - libre, behavior });
  else if (marco && alTope) marco.scrollBy({ top: top - lugar, behavior });
  else elemento.scrollIntoView({ block: height > innerHeight - 160 ? 'start' : 'center', behavior });
}

export function contenedorConScroll(elemento: HTMLElement): HTMLElement | null {
  for (let padre = elemento.parentElement; padre && padre !== document.body; padre = padre.parentElement) {
    const seDesplaza = ['auto', 'scroll'].includes(getComputedStyle(padre).overflowY);
    if (seDesplaza && padre.scrollHeight > padre.clientHeight) return padre;
  }
  return null;
}

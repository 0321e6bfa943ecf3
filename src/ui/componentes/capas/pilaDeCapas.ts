import { createContext, type RefObject, useLayoutEffect, useRef } from 'react';
import { crearValorVivo } from '../../../state/valorVivo.ts';

/** Una ventana, el cobro, la entrada: lo que se atiende antes que lo de abajo. */
export type Capa = RefObject<HTMLElement | null>;

/** Lo que se le pide a quien está encima de la página. */
export interface EnLaPila {
  /** Es una capa: el lector y las teclas son suyos. */
  capa?: Capa;
  /** Escape es suyo y de nadie más. Quien no se puede cerrar pasa una función vacía: así tampoco se cierra lo de abajo. */
  alEscapar?: () => void;
  /** Un código que se lee es de lo de abajo: esto se quita. */
  alLeer?: () => void;
  /** Ahora se perdería algo: decide cuándo se sale. */
  alSalir?: (salir: () => void) => void;
}

/** De abajo hacia arriba. */
const pila = crearValorVivo<readonly RefObject<EnLaPila>[]>(() => []);
export const suscribirPila = pila.suscribir;

/** Lo de quien está más arriba, de los que lo tienen. */
export const deArriba = <Q extends keyof EnLaPila>(que: Q): EnLaPila[Q] =>
  pila.ahora().findLast(({ current }) => current[que])?.current[que];

export const capaDeArriba = (): Capa | null => deArriba('capa') ?? null;

let llegada = Number.NEGATIVE_INFINITY;
/** Cuándo llegó la última capa. */
export const ultimaCapa = (): number => llegada;

export function ponerEnLaPila(nuevo: RefObject<EnLaPila>): () => void {
  pila.poner([...pila.ahora(), nuevo]);
  if (nuevo.current.capa) llegada = performance.now();
  return () => pila.poner(pila.ahora().filter((otro) => otro !== nuevo));
}

/** Mientras `activo`, está encima de lo que ya estaba. */
export function useEnLaPila(activo: boolean, que: EnLaPila): void {
  const ultimo = useRef(que);
  ultimo.current = que;
  useLayoutEffect(() => {
    if (activo) return ponerEnLaPila(ultimo);
  }, [activo]);
}

/** La capa en la que se dibuja algo; null en una sección. */
export const CapaPropia = createContext<Capa | null>(null);

/** Su título, como lo lee quien no ve la pantalla. */
export function nombreDeCapa({ current }: Capa): string {
  const titulo = current?.getAttribute('aria-labelledby');
  return (titulo ? document.getElementById(titulo)?.textContent : current?.getAttribute('aria-label')) ?? '';
}

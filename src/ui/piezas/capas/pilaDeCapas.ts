import { createContext, type RefObject } from 'react';

/** Una ventana, el cobro, la entrada: lo que se atiende antes que lo de abajo. */
export type Capa = RefObject<HTMLElement | null>;

/** De abajo hacia arriba. */
const abiertas: Capa[] = [];

export const capaDeArriba = (): Capa | null => abiertas.at(-1) ?? null;

export function ponerCapa(capa: Capa): () => void {
  abiertas.push(capa);
  return () => {
    abiertas.splice(abiertas.indexOf(capa), 1);
  };
}

/** La capa en la que se dibuja algo; null en una sección. */
export const CapaPropia = createContext<Capa | null>(null);

/** Su título, como lo lee quien no ve la pantalla. */
export function nombreDeCapa({ current }: Capa): string {
  const titulo = current?.getAttribute('aria-labelledby');
  return (titulo ? document.getElementById(titulo)?.textContent : current?.getAttribute('aria-label')) ?? '';
}

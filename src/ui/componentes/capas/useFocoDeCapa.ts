import { type RefObject, useLayoutEffect, useState } from 'react';
import { alguienLoPidio, cambiarEnter } from '../teclado/enter.ts';
import { callarDobleClic } from './callarDobleClic.ts';
import { enfocables, llegarConTab, PARA_ESCRIBIR, regresarCursor, siguienteConTab } from './enfocables.ts';
import { hayFocoEnCamino } from './focoEnCamino.ts';
import { capaDeArriba, ponerEnLaPila } from './pilaDeCapas.ts';

/** De dónde vino el foco de cada capa, para devolverlo aunque la capa de en medio ya no exista. */
const origenes = new WeakMap<Element, Element | null>();

/** Donde empezó cada una: si se pide otra vez mientras se va, sus campos con `autoFocus` ya no toman el cursor. */
const inicios = new WeakMap<Element, HTMLElement>();

/** Las que ya se quitaron: si se van varias juntas, sus botones siguen un instante en el documento. */
const quitadas = new WeakSet<Element>();

const dondeEmpieza = (capa: HTMLElement): HTMLElement => enfocables(capa, PARA_ESCRIBIR)[0] ?? capa;

/** Lo primero que falta escribir: en un campo lleno, lo que se teclee se pegaría a lo que ya dice. */
const dondeSigue = (capa: HTMLElement): HTMLElement =>
  enfocables(capa, PARA_ESCRIBIR).find(
    (campo) => !(campo as HTMLInputElement).value && !campo.matches('[data-puede-faltar]'),
  ) ?? dondeEmpieza(capa);

/** La ventana entera, con su velo: lo que queda junto aunque ya no esté en el documento. */
const capaDe = (elemento: Element): Element => elemento.closest('[data-capa]') ?? elemento;

const tituloDe = (elemento: Element): string | null | undefined =>
  elemento.closest('[role="dialog"]')?.getAttribute('aria-labelledby');

/** El botón con que esta misma ventana le dejó su lugar a la que ahora se lo regresa. */
function botonDeIda(capa: HTMLElement, origen: Element | null): Element | null {
  const titulo = tituloDe(capa);
  let desde = titulo ? origen : null;
  while (desde && tituloDe(desde) !== titulo) desde = origenes.get(capaDe(desde)) ?? null;
  return desde;
}

/**
 * A qué se entra al abrirse. La ventana que regresa sigue en el botón de donde se fue o, si ya dice otra cosa porque
 * se eligió, en lo que falta escribir.
 */
function dondeEntra(capa: HTMLElement, origen: Element | null): HTMLElement | null {
  const enfocado = capa.contains(document.activeElement) ? document.activeElement : null;
  if (enfocado?.matches(PARA_ESCRIBIR)) return null;
  const boton = botonDeIda(capa, origen);
  const decia = boton?.textContent;
  const elMismo = decia && enfocables(capa, 'button').find(({ textContent }) => textContent === decia);
  if (elMismo || enfocado) return elMismo || null;
  return boton ? dondeSigue(capa) : dondeEmpieza(capa);
}

function devolverFoco(capa: Element): void {
  if (hayFocoEnCamino()) return;
  const actual = document.activeElement;
  if (actual && actual !== document.body && !capa.contains(actual)) return;
  let origen = origenes.get(capaDe(capa)) ?? null;
  while (origen && (!origen.isConnected || origen.closest('[inert]') || quitadas.has(capaDe(origen))))
    origen = origenes.get(capaDe(origen)) ?? null;
  // El botón que abrió la pregunta se apagó con la respuesta: se sigue en su ventana.
  if (origen?.matches(':disabled')) origen = origen.closest('[role="dialog"]');
  const conCursor = origen !== null && origen !== document.body;
  const abajo = capaDeArriba()?.current;
  // Quien la abrió ya no está ("Abrir caja", con la caja abierta): se sigue en la ventana de abajo o en la sección.
  if (!conCursor)
    origen = abajo ? dondeSigue(abajo) : document.querySelector('.page [role="tab"][aria-selected="true"]');
  if (!(origen instanceof HTMLElement)) return;
  regresarCursor(origen);
  // Tab sigue desde la pestaña, pero Enter es de la sección: "Enter edita" lo que se escaneó.
  if (!conCursor && !abajo) origen.blur();
}

/**
 * Tab no se sale de la capa. En una ventana que se llena tampoco regresa: por lo que solo la cierra, o se lleva todo, se
 * pasa nada más con Shift, y del último botón vuelve al primer campo.
 */
function encerrarTab(evento: KeyboardEvent): void {
  if (evento.key !== 'Tab' || evento.defaultPrevented) return;
  const capa = evento.currentTarget as HTMLElement;
  const { shiftKey: atras } = evento;
  const seLlena = capa.querySelector('.mv-captura') !== null;
  // El navegador sigue llevando el cursor: una fecha tiene varios lugares adentro.
  for (const boton of capa.querySelectorAll<HTMLElement>('.modal-h button,[data-sin-tab]'))
    if (seLlena) boton.tabIndex = atras ? 0 : -1;
  if (siguienteConTab(capa, atras)) return;
  evento.preventDefault();
  const lista = enfocables(capa);
  const deUnBoton = document.activeElement instanceof HTMLButtonElement;
  llegarConTab(atras ? lista.at(-1) : seLlena && deUnBoton ? dondeEmpieza(capa) : lista[0]);
}

/** El botón que se apaga o se quita suelta el foco: se queda en su ventana, o el teclado ya no llegaría a ella. */
function conservarFoco({ relatedTarget, currentTarget }: FocusEvent): void {
  if (!relatedTarget && document.activeElement === document.body && !hayFocoEnCamino())
    (currentTarget as HTMLElement).focus({ preventScroll: true });
}

/**
 * El teclado entra a la capa al abrirse, no se sale con Tab y vuelve a donde estaba al cerrarse. Empieza en el
 * primer campo que se escribe; si no hay, en la capa misma, para que Enter no apriete nada por accidente. Mientras está
 * hasta arriba, lo que pase por el lector es para ella.
 */
export function useFocoDeCapa(ref: RefObject<HTMLElement | null>, activa: boolean): void {
  // Se anota al dibujar: un campo con `autoFocus` toma el foco antes de que corra el efecto.
  const [origen] = useState(() => document.activeElement);

  useLayoutEffect(() => {
    const capa = ref.current;
    if (!capa) return;
    if (!activa) {
      // React devuelve el foco a donde estaba antes del cambio; hasta aquí no se le puede ganar.
      devolverFoco(capa);
      return;
    }
    callarDobleClic();
    quitadas.delete(capaDe(capa));
    origenes.set(capaDe(capa), origen);
    const inicio = inicios.get(capa);
    regresarCursor(inicio?.isConnected ? inicio : dondeEntra(capa, origen));
    inicios.set(capa, document.activeElement as HTMLElement);
    cambiarEnter(alguienLoPidio());
    capa.addEventListener('keydown', encerrarTab);
    capa.addEventListener('focusout', conservarFoco);
    const quitar = ponerEnLaPila({ current: { capa: ref } });
    return () => {
      callarDobleClic();
      // Quien la cerró ya había visto lo que queda abajo.
      if (!alguienLoPidio()) cambiarEnter();
      quitar();
      capa.removeEventListener('keydown', encerrarTab);
      capa.removeEventListener('focusout', conservarFoco);
      quitadas.add(capaDe(capa));
      devolverFoco(capa);
    };
  }, [activa, origen, ref]);
}

import type { KeyboardEvent } from 'react';
import { ponerValorNativo } from '../../componentes/comunes/campos.ts';

const FLECHAS: Record<string, (columnas: number) => number> = {
  ArrowRight: () => 1,
  ArrowLeft: () => -1,
  ArrowDown: (columnas) => columnas,
  ArrowUp: (columnas) => -columnas,
};

const LUGARES = [':is(input, textarea, select):enabled', '.ag-opcion.es-elegida', '.ag-opcion'] as const;

/** Donde empieza el foco de una pregunta: si ya tiene respuesta, en ella, para que Enter no la cambie. */
export const dondeSeContesta = (pregunta: Element | null | undefined): HTMLElement | null | undefined =>
  LUGARES.map((cual) => pregunta?.querySelector<HTMLElement>(cual)).find(Boolean);

interface AlTeclear {
  completo: boolean;
  seguir: () => void;
  /** Se eligió con Enter: se sigue en cuanto lo contestado ya cuente. */
  seguirAlCambiar: () => void;
}

/** Un paso se contesta sin ratón: número o flechas para elegir y Enter para seguir. */
export function teclearEnPaso(
  evento: KeyboardEvent<HTMLElement>,
  { completo, seguir, seguirAlCambiar }: AlTeclear,
): void {
  const { key, repeat, shiftKey } = evento;
  if (evento.defaultPrevented || evento.ctrlKey || evento.altKey || evento.metaKey) return;
  const destino = evento.target as HTMLElement;
  const escribe = destino.matches('input, textarea, [contenteditable="true"]');
  const opciones = [...evento.currentTarget.querySelectorAll<HTMLButtonElement>('.ag-cuerpo .ag-opcion')];
  const lugar = opciones.indexOf(destino as HTMLButtonElement);

  if (/^[1-9]$/.test(key) && !escribe && !repeat) {
    const opcion = opciones[Number(key) - 1];
    opcion?.focus();
    opcion?.click();
  } else if (FLECHAS[key] && lugar >= 0) {
    const columnas = Number(destino.closest<HTMLElement>('.ag-opciones')?.dataset.cols) || 1;
    const otro = lugar + FLECHAS[key](columnas);
    opciones[Math.min(opciones.length - 1, Math.max(0, otro))]?.focus();
  } else if (key === 'Enter' && !shiftKey) {
    if (lugar < 0 && destino.matches('textarea, button')) return;
    // Donde se marcan varias, Enter es "Siguiente"; se marca con espacio o con su número.
    const porElegir = lugar >= 0 && !destino.matches('[aria-pressed], .es-elegida');
    if (porElegir) {
      seguirAlCambiar();
      destino.click();
    } else if (destino.matches('[type="date"]')) {
      // Sin fecha, abre el calendario. Con ella también lo abriría, y lo que se teclee después la cambiaría.
      if (!(destino as HTMLInputElement).value) return;
      campoQueSigue(destino)?.focus();
    } else if (destino.matches('[data-busca]') && (destino as HTMLInputElement).value) {
      // Lo que se busca todavía no es lo elegido. Si solo salió una, es esa; entre varias, se llega a ellas.
      const [una, otra] = loQueSalio(destino);
      if (una && !otra) {
        seguirAlCambiar();
        una.click();
      } else una?.focus();
    } else if (completo && escribe && campoVacioDespuesDe(destino)) {
      // Aunque se pueda dejar así, lo que se teclee enseguida es de ahí: las piezas sueltas no son el total que se pagó.
      campoVacioDespuesDe(destino)?.focus();
    } else if (completo) seguir();
    else if (destino.matches('[data-propone]') && !(destino as HTMLInputElement).value) {
      seguirAlCambiar();
      ponerValorNativo(destino as HTMLInputElement, (destino as HTMLInputElement).placeholder);
    } else if (destino.matches('[aria-pressed]') && !destino.parentElement?.querySelector('.es-elegida'))
      // De varias falta marcar una: es en la que se está.
      destino.click();
    // Lo que no se entendió se escribe de nuevo ahí mismo.
    else if (destino.closest('[data-error]')) (destino as HTMLInputElement).select();
    else loQueSigue(destino)?.focus();
  } else return;
  evento.preventDefault();
}

const loQueSalio = (buscador: HTMLElement) =>
  buscador.closest('.ag-campo')?.nextElementSibling?.querySelectorAll<HTMLElement>('.ag-opcion') ?? [];

const lugaresDespuesDe = (campo: HTMLElement, cuales: string): HTMLInputElement[] =>
  [...(campo.closest('.ag-cuerpo')?.querySelectorAll<HTMLInputElement>(cuales) ?? [])].filter(
    (otro) => !otro.readOnly && campo.compareDocumentPosition(otro) & Node.DOCUMENT_POSITION_FOLLOWING,
  );

const campoQueSigue = (campo: HTMLElement) => lugaresDespuesDe(campo, 'input:enabled')[0];

const campoVacioDespuesDe = (campo: HTMLElement) =>
  lugaresDespuesDe(campo, 'input:enabled').find(({ value }) => !value);

/** Lo que falta después de ese campo o de esa opción: otro campo vacío, o una pregunta sin elegir. */
const loQueSigue = (desde: HTMLElement) =>
  lugaresDespuesDe(desde, 'input:enabled, .ag-opcion').find((otro) => {
    const suyas = otro.closest('.ag-opciones');
    return suyas ? !suyas.contains(desde) && !suyas.querySelector('.es-elegida') : !otro.value;
  });

import { type RefCallback, useCallback, useRef } from 'react';
import { flushSync } from 'react-dom';
import { normalizarTexto } from '../../../base/texto.ts';
import { pitidoDeError } from '../lector/pitido.ts';
import { yaSiguio } from '../teclado/enter.ts';

const esNumero = (elemento: unknown): elemento is HTMLInputElement =>
  elemento instanceof HTMLInputElement && elemento.type === 'number';

/** Un buscador o una lista tienen su propio Enter; una casilla no se llena. */
const SE_LLENAN = 'input:enabled:not([type="checkbox"],[type="radio"],[type="search"],[role="combobox"])';

/** Una pregunta que se contesta eligiendo; sin contestar, Enter también se detiene en ella. */
const PREGUNTA = '[data-pregunta]';
const OPCION = ':is(button,input[type="checkbox"]):enabled';
const SUGERIDA = `${OPCION}[data-sugerida]`;
const ELEGIDA = ':is([aria-pressed="true"],:checked)';
/** Una opción que se acaba de tocar: Enter sigue adelante y no la quita; para eso está la barra. */
const YA_TOCADA = 'button[aria-pressed="true"]:not([data-enter-quita])';

/** Una cuadrícula de respuestas, y la que todavía no tiene ninguna: su Enter la abre, y ya elegida se sigue adelante. */
const CUADRICULA = '.cu-boton';
const POR_ELEGIR = `${CUADRICULA}[data-vacio]:enabled`;

const SIN_CONTESTAR = `:is(${PREGUNTA} *,${POR_ELEGIR})`;

/** Lo que ya tiene su cifra sin que nadie la teclee: el código que se escaneó, el total que salió de una cuenta. */
const SE_LLENA_SOLO = ':is([data-se-escanea],[data-calculado])';
const sinParada = (lugar: HTMLElement): boolean =>
  lugar.matches('[data-sin-parada]') ||
  (lugar instanceof HTMLInputElement && lugar.matches(SE_LLENA_SOLO) && lugar.value !== '');

const FLECHAS: Readonly<Record<string, number>> = { ArrowDown: 1, ArrowUp: -1 };

/** La flecha lleva a la opción de junto; una letra, a la que sigue de las que empiezan con ella. */
function opcionDeTecla(
  opciones: readonly HTMLElement[],
  desde: HTMLElement,
  tecla: string,
): HTMLElement | undefined {
  const lugar = opciones.indexOf(desde);
  const paso = FLECHAS[tecla];
  if (paso) return opciones[lugar + paso];
  if (!/^\p{L}$/u.test(tecla)) return undefined;
  const inicial = normalizarTexto(tecla);
  return [...opciones.slice(lugar + 1), ...opciones.slice(0, lugar)].find(({ textContent }) =>
    normalizarTexto(textContent).startsWith(inicial),
  );
}

const YA_SE_LLENO = 'ya-se-lleno';
/** Lo que se llenó sin teclear pasa al siguiente, como con Enter. */
export const seguirAdelante = (campo: Element | null): void =>
  void campo?.dispatchEvent(new Event(YA_SE_LLENO, { bubbles: true }));

/** Donde se detiene Enter, en orden. */
const lugaresDe = (grupo: Element): HTMLElement[] =>
  [...grupo.querySelectorAll<HTMLElement>(`:is(${SE_LLENAN},${PREGUNTA},${POR_ELEGIR})`)].flatMap((lugar) => {
    if (!lugar.matches(PREGUNTA)) return lugar;
    if (lugar.querySelector(ELEGIDA)) return [];
    return lugar.querySelector<HTMLElement>(SUGERIDA) ?? lugar.querySelector<HTMLElement>(OPCION) ?? [];
  });

/**
 * Un grupo de campos que se llena solo con el teclado de números: Enter pasa al siguiente y, en el último, hace
 * `alTerminar` o deja el foco en el botón que guarda. Las flechas pasan de campo y la rueda no hace nada: un
 * campo numérico cambiaría el monto sin que nadie lo note.
 */
export function useCamposDeDinero(
  alTerminar?: () => void,
  { desdeCualquiera = false } = {},
): RefCallback<HTMLElement> {
  const ultimo = useRef({ alTerminar, desdeCualquiera });
  ultimo.current = { alTerminar, desdeCualquiera };

  return useCallback((grupo: HTMLElement | null) => {
    if (!grupo) return;
    const pasar = (desde: Element, pasos: number): boolean => {
      const lugares = lugaresDe(grupo);
      const hacia = pasos > 0 ? Node.DOCUMENT_POSITION_FOLLOWING : Node.DOCUMENT_POSITION_PRECEDING;
      const sigue = (lugar: Element) => (desde.compareDocumentPosition(lugar) & hacia) !== 0;
      // Hacia atrás se llega a todo: así se corrige lo que se llenó solo.
      const siguiente =
        pasos > 0 ? lugares.find((lugar) => sigue(lugar) && !sinParada(lugar)) : lugares.findLast(sigue);
      siguiente?.focus();
      // Lo que no lleva nada se salta tan de prisa como se quiera; una pregunta se tiene que ver.
      if (siguiente?.matches(SE_LLENAN)) yaSiguio();
      return siguiente !== undefined;
    };
    /** Lo que faltaba contestar cuando ya se iba a guardar: contestado, se guarda. */
    let pendiente: Element | null = null;
    const terminar = (desde: HTMLElement) => {
      pendiente = irAGuardar(grupo, desde);
    };
    const seguir = (desde: HTMLElement) => {
      // Un Enter de más aquí escribiría cada cifra en el campo que sigue.
      if (esNumero(desde) && desde.required && desde.value === '') return pitidoDeError();
      const { alTerminar = () => terminar(desde), desdeCualquiera: yaBasta } = ultimo.current;
      const yaEra = pendiente === desde.closest(PREGUNTA) && pendiente !== null;
      pendiente = null;
      if (yaBasta || yaEra || !pasar(desde, 1)) alTerminar();
    };
    /**
     * Enter elige la opción que tiene el foco y sigue adelante. Una casilla solo se marca con la barra: de varias que
     * pueden ir juntas, la primera no es la respuesta de quien nada más iba pasando.
     */
    const contestar = (pregunta: Element, opcion: HTMLElement, evento: KeyboardEvent) => {
      const { key } = evento;
      const otra = opcionDeTecla([...pregunta.querySelectorAll<HTMLElement>(OPCION)], opcion, key);
      if (!otra && key !== 'Enter' && !(key in FLECHAS)) return;
      evento.preventDefault();
      evento.stopPropagation();
      otra?.focus();
      if (key !== 'Enter') return;
      if (opcion.matches('input')) {
        if (pregunta.querySelector(ELEGIDA)) seguir(opcion);
        return;
      }
      // La tecla que venga detrás ya es de lo que sigue.
      if (!opcion.matches(ELEGIDA)) flushSync(() => opcion.click());
      // Lo elegido puede preguntar algo más, aquí o en otra ventana, y eso ya tomó el foco.
      const actual = document.activeElement;
      if (actual === opcion || actual?.contains(grupo)) seguir(opcion);
    };
    const alTeclear = (evento: KeyboardEvent) => {
      const { key, target } = evento;
      if (evento.ctrlKey || evento.altKey || evento.metaKey) return;
      if (!(target instanceof HTMLElement)) return;
      const pregunta = target.closest(PREGUNTA);
      if (pregunta && target.matches(OPCION)) return contestar(pregunta, target, evento);
      const seSigue = target.matches(SE_LLENAN) || (key === 'Enter' && target.matches(YA_TOCADA));
      if (!seSigue) return;
      const flecha = esNumero(target) ? FLECHAS[key] : undefined;
      if (flecha) pasar(target, flecha);
      else if (key === 'Enter') seguir(target);
      else if (esNumero(target) && key === '-') pitidoDeError();
      else return;
      evento.preventDefault();
      evento.stopPropagation();
    };
    // La respuesta se elige fuera del grupo: aquí solo se ve que el foco regresó y que ya no está vacía.
    let porElegir: EventTarget | null = null;
    const alSoltar = ({ key, target }: KeyboardEvent) => {
      if (!(target instanceof HTMLElement && target.matches(CUADRICULA))) return;
      if (target.matches(POR_ELEGIR)) porElegir = target;
      else if (target === porElegir && key === 'Enter') {
        porElegir = null;
        seguir(target);
      }
    };
    const alRodar = (evento: WheelEvent) => {
      if (esNumero(evento.target) && evento.target === document.activeElement) evento.preventDefault();
    };
    const alLlenarse = ({ target }: Event) => seguir(target as HTMLElement);
    grupo.addEventListener(YA_SE_LLENO, alLlenarse);
    grupo.addEventListener('keydown', alTeclear);
    grupo.addEventListener('keyup', alSoltar);
    grupo.addEventListener('wheel', alRodar, { passive: false });
    return () => {
      grupo.removeEventListener(YA_SE_LLENO, alLlenarse);
      grupo.removeEventListener('keydown', alTeclear);
      grupo.removeEventListener('keyup', alSoltar);
      grupo.removeEventListener('wheel', alRodar);
    };
  }, []);
}

/** Una pregunta sin contestar, o una cifra o un `required` sin escribir: lo demás suele poder faltar. */
const estaVacio = (lugar: HTMLElement): boolean =>
  lugar.matches(SIN_CONTESTAR) ||
  (lugar instanceof HTMLInputElement &&
    lugar.value.trim() === '' &&
    (lugar.required || (esNumero(lugar) && !lugar.matches('[data-puede-faltar]'))));

/** Al botón que guarda o, si todavía no se puede, a lo primero que falta; si es una pregunta, la devuelve. */
function irAGuardar(grupo: HTMLElement, campo: Element): Element | null {
  const guardar = (grupo.closest('[role="dialog"]') ?? grupo).querySelector<HTMLElement>(
    ':is(.btn-primary,.btn-peligro):enabled',
  );
  const falta = guardar ? undefined : lugaresDe(grupo).find(estaVacio);
  // Los de un renglón ("Todo") hacen algo con él: un Enter de más no los aprieta.
  const botones = [...grupo.querySelectorAll<HTMLElement>('button:enabled:not(td *)')];
  const despues = (boton: Element) =>
    (campo.compareDocumentPosition(boton) & Node.DOCUMENT_POSITION_FOLLOWING) !== 0;
  (guardar ?? falta ?? botones.find(despues))?.focus();
  return falta?.closest(PREGUNTA) ?? null;
}

import { type RefCallback, useCallback, useRef } from 'react';

const LETRAS_DE_NUMERO = ['e', 'E', '+', '-'];

const esNumero = (elemento: unknown): elemento is HTMLInputElement =>
  elemento instanceof HTMLInputElement && elemento.type === 'number';

/** Un buscador o una lista tienen su propio Enter; una casilla no se llena. */
const SE_LLENAN = 'input:enabled:not([type="checkbox"],[type="radio"],[type="search"],[role="combobox"])';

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
    const pasar = (campo: Element, pasos: number): boolean => {
      const campos = [...grupo.querySelectorAll<HTMLInputElement>(SE_LLENAN)];
      const siguiente = campos[campos.indexOf(campo as HTMLInputElement) + pasos];
      siguiente?.focus();
      return siguiente !== undefined;
    };
    const alTeclear = (evento: KeyboardEvent) => {
      const { key, target } = evento;
      if (evento.ctrlKey || evento.altKey || evento.metaKey) return;
      if (!(target instanceof HTMLInputElement && target.matches(SE_LLENAN))) return;
      const flecha = esNumero(target) ? { ArrowDown: 1, ArrowUp: -1 }[key] : undefined;
      if (flecha) pasar(target, flecha);
      else if (key === 'Enter') {
        const { alTerminar: terminar = () => irAGuardar(grupo, target), desdeCualquiera: yaBasta } =
          ultimo.current;
        if (!evento.repeat && (yaBasta || !pasar(target, 1))) terminar();
      } else if (!esNumero(target) || !LETRAS_DE_NUMERO.includes(key)) return;
      evento.preventDefault();
      evento.stopPropagation();
    };
    const alRodar = (evento: WheelEvent) => {
      if (esNumero(evento.target) && evento.target === document.activeElement) evento.preventDefault();
    };
    grupo.addEventListener('keydown', alTeclear);
    grupo.addEventListener('wheel', alRodar, { passive: false });
    return () => {
      grupo.removeEventListener('keydown', alTeclear);
      grupo.removeEventListener('wheel', alRodar);
    };
  }, []);
}

/** Al botón que guarda o, si todavía no se puede, a lo que falta por elegir. */
function irAGuardar(grupo: HTMLElement, campo: Element): void {
  const guardar = (grupo.closest('.modal') ?? grupo).querySelector<HTMLElement>(
    ':is(.btn-primary,.btn-peligro):enabled',
  );
  const botones = [...grupo.querySelectorAll<HTMLElement>('button:enabled')];
  const despues = (boton: Element) =>
    (campo.compareDocumentPosition(boton) & Node.DOCUMENT_POSITION_FOLLOWING) !== 0;
  (guardar ?? botones.find(despues))?.focus();

  // El mismo Enter, si se deja apretado, no lo aprieta.
  const frenar = (evento: KeyboardEvent) => evento.repeat && evento.preventDefault();
  window.addEventListener('keydown', frenar, true);
  const soltar = () => window.removeEventListener('keydown', frenar, true);
  window.addEventListener('keyup', soltar, { once: true, capture: true });
}

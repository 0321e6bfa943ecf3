import { type FocusEvent, type InputEventHandler, useLayoutEffect, useRef } from 'react';

interface Propiedades {
  value?: unknown;
  onFocus?: ((evento: FocusEvent<HTMLInputElement>) => void) | undefined;
  onInput?: InputEventHandler<HTMLInputElement> | undefined;
}

/** Lo escrito se marca al entrar al campo, o al llegar si llega después: teclear otra cifra la reemplaza. */
export function useMarcarAlEntrar({ value, onFocus, onInput }: Propiedades): Omit<Propiedades, 'value'> {
  /** El campo donde se entró, mientras no se teclee en él. */
  const sinTeclear = useRef<HTMLInputElement | null>(null);
  const marcar = () => {
    const campo = sinTeclear.current;
    if (campo?.value && document.activeElement === campo) campo.select();
  };
  // biome-ignore lint/correctness/useExhaustiveDependencies: cuando cambia lo escrito
  useLayoutEffect(marcar, [value]);
  return {
    onFocus(evento) {
      sinTeclear.current = evento.currentTarget;
      marcar();
      // El clic que trajo el foco todavía va a poner el cursor: se marca otra vez después de él.
      if (evento.currentTarget.matches(':active')) requestAnimationFrame(marcar);
      onFocus?.(evento);
    },
    onInput(evento) {
      sinTeclear.current = null;
      onInput?.(evento);
    },
  };
}

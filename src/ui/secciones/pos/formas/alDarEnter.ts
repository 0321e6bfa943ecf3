import type { KeyboardEvent } from 'react';

/** Enter hace esto y ahí termina: las teclas del mostrador no lo vuelven a ver. */
export const alDarEnter = (hacer: () => void) => (evento: KeyboardEvent) => {
  if (evento.key !== 'Enter') return;
  evento.preventDefault();
  evento.stopPropagation();
  if (!evento.repeat) hacer();
};

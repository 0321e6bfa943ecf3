import type { KeyboardEvent } from 'react';

/** Con lo suyo escrito, Enter lleva al campo que siga vacío: mandarlo a medias solo diría qué falta. */
export function pasarAlQueFalta(evento: KeyboardEvent<HTMLInputElement>): void {
  if (evento.key !== 'Enter' || !evento.currentTarget.value) return;
  const campos = [...(evento.currentTarget.form?.querySelectorAll('input') ?? [])];
  const vacio = campos.slice(campos.indexOf(evento.currentTarget) + 1).find(({ value }) => !value);
  if (!vacio) return;
  evento.preventDefault();
  vacio.focus();
}

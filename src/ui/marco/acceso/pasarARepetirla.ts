import type { KeyboardEvent } from 'react';

/** Con la contraseña recién escrita, Enter lleva a repetirla: mandarla a medias solo diría que no son iguales. */
export function pasarARepetirla(evento: KeyboardEvent<HTMLInputElement>): void {
  const campos = [...(evento.currentTarget.form?.querySelectorAll('input') ?? [])];
  const repetida = campos[campos.indexOf(evento.currentTarget) + 1];
  if (evento.key !== 'Enter' || !evento.currentTarget.value || !repetida || repetida.value) return;
  evento.preventDefault();
  repetida.focus();
}

import type { KeyboardEvent } from 'react';

/** Con las flechas, de un botón a otro: hacia abajo siguen en la otra columna, y de lado se va al que quedó enfrente. */
export function moverseEntre(cuales: string, evento: KeyboardEvent<HTMLElement>): void {
  const { key, currentTarget, target } = evento;
  if (!key.startsWith('Arrow')) return;
  evento.preventDefault();
  const botones = [...currentTarget.querySelectorAll<HTMLElement>(cuales)];
  const lugar = botones.indexOf(target as HTMLElement);
  if (lugar < 0) botones[0]?.focus();
  else if (key === 'ArrowDown') botones[(lugar + 1) % botones.length]?.focus();
  else if (key === 'ArrowUp') botones.at(lugar - 1)?.focus();
  else deEnfrente(botones, botones[lugar]!, key === 'ArrowRight' ? 1 : -1)?.focus();
}

function deEnfrente(
  botones: readonly HTMLElement[],
  desde: HTMLElement,
  lado: 1 | -1,
): HTMLElement | undefined {
  const { left, top } = desde.getBoundingClientRect();
  return botones
    .map((boton) => {
      const recuadro = boton.getBoundingClientRect();
      return { boton, aUnLado: (recuadro.left - left) * lado, aOtraAltura: Math.abs(recuadro.top - top) };
    })
    .filter(({ aUnLado }) => aUnLado > 1)
    .sort((una, otra) => una.aUnLado - otra.aUnLado || una.aOtraAltura - otra.aOtraAltura)[0]?.boton;
}

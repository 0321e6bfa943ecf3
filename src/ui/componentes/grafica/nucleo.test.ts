import { format } from 'echarts/core';
import { expect, it, vi } from 'vitest';

it('un texto mide lo que ocupa en su letra, y su renglón lo que mide ella', async () => {
  const lienzo = {
    font: '',
    // Una letra en la que todo es la mitad de ancho que de alto.
    measureText: (texto: string) => ({ width: (texto.length * Number.parseFloat(lienzo.font)) / 2 }),
  };
  vi.spyOn(HTMLCanvasElement.prototype, 'getContext').mockReturnValue(lienzo as never);
  await import('./nucleo.ts');
  for (const [letra, width, height] of [
    ['10.5px Inter', 21, 10.5],
    ['20px Inter', 40, 20],
  ] as const)
    expect(format.getTextRect('$100', letra)).toMatchObject({ width, height });
});

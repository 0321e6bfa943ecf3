/*
 * Types digits and a final Enter into a controlled amount field that already holds "2", then
 * checks who keeps them. Each case sets the rhythm of the keys, and its last text selects the
 * expected result.
 */
import { useState } from 'react';
import { expect, it, vi } from 'vitest';
import { dibujar, teclear, uno } from '../pruebas/dibujar.tsx';
import { useDescartarLecturas } from './useLectorDeCodigos.ts';

const descartado = vi.fn();

const Cobro = () => {
  const [monto, setMonto] = useState('2');
  useDescartarLecturas(true, descartado);
  return <input value={monto} onChange={(e) => setMonto(e.target.value)} />;
};

it.each([
  ['un código de barras', '7501055310241', 8, 'se pierde con su Enter'],
  ['un lector lento', '7501055310241', 55, 'se pierde con su Enter'],
  ['unas cifras de máquina que no llegan a código', '1043', 8, 'se queda sin su Enter'],
  ['un monto tecleado de prisa', '500', 70, 'vale'],
  ['un cero doble', '100', [90, 35], 'vale'],
  ['un monto largo', '12500', 120, 'vale'],
])('%s', (_, cifras, pausa, final) => {
  const esLectura = final === 'se pierde con su Enter';
  descartado.mockClear();
  dibujar(<Cobro />);
  const campo = uno<HTMLInputElement>('input');
  campo.focus();
  let t = performance.now();
  [...cifras].forEach((cifra, i) => {
    // Time only advances in the timestamps: [90, 35] places the keys of "100" at 0, 90 and 125 ms.
    if (i > 0) t += typeof pausa === 'number' ? pausa : pausa[i - 1]!;
    // En el navegador, la tecla que nadie detuvo se escribe.
    if (!teclear(cifra, { code: `Digit${cifra}`, t }).defaultPrevented) {
      campo.setRangeText(cifra, campo.value.length, campo.value.length, 'end');
    }
  });
  const enter = teclear('Enter', { code: 'Enter', t: t + 40 });
  // The middle outcome differs in both directions: Enter is stopped, yet the digits stay and the
  // callback is not called.
  expect(enter.defaultPrevented).toBe(final !== 'vale');
  expect(descartado).toHaveBeenCalledTimes(esLectura ? 1 : 0);
  expect(campo.value).toBe(esLectura ? '2' : `2${cifras}`);
});

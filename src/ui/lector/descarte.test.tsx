/*
 * Replays keystrokes with invented times against a field that already holds 2, to check which
 * sequences count as a scan and which as a typed amount. For a scan the field must still read 2
 * and Enter must be stopped; typed digits must remain, so 500 leaves 2500.
 */
import { useState } from 'react';
import { expect, it, vi } from 'vitest';
import { dibujar, teclear, uno } from '../comunes/pruebas/dibujar';
import { useDescartarLecturas } from './useLectorDeCodigos';

const descartado = vi.fn();

const Cobro = () => {
  const [monto, setMonto] = useState('2');
  useDescartarLecturas(true, descartado);
  return <input value={monto} onChange={(e) => setMonto(e.target.value)} />;
};

it.each([
  ['un código de barras', '7501055310241', 8, true],
  ['un código corto, de los que imprime la tienda', '1043', 8, true],
  ['un lector lento', '7501055310241', 55, true],
  ['un monto tecleado de prisa', '500', 70, false],
  ['un cero doble', '100', [90, 35], false],
  ['un monto largo', '12500', 120, false],
])('%s', (_, cifras, pausa, esLectura) => {
  descartado.mockClear();
  dibujar(<Cobro />);
  const campo = uno<HTMLInputElement>('input');
  campo.focus();
  let t = performance.now();
  [...cifras].forEach((cifra, i) => {
    // A list gives each gap separately: '100' with [90, 35] puts its digits at 0, 90 and 125 ms.
    if (i > 0) t += typeof pausa === 'number' ? pausa : pausa[i - 1]!;
    // En el navegador, la tecla que nadie detuvo se escribe.
    if (!teclear(cifra, { code: `Digit${cifra}`, t }).defaultPrevented) {
      // setRangeText fires no input event, so monto stays '2' and the checks read the value from
      // the DOM.
      campo.setRangeText(cifra, campo.value.length, campo.value.length, 'end');
    }
  });
  const enter = teclear('Enter', { code: 'Enter', t: t + 40 });
  expect(enter.defaultPrevented).toBe(esLectura);
  expect(descartado).toHaveBeenCalledTimes(esLectura ? 1 : 0);
  expect(campo.value).toBe(esLectura ? '2' : `2${cifras}`);
});

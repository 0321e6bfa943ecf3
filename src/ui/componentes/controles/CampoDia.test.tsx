/*
 * Types a date the way a browser reports it, digit by digit, and checks two things at each step:
 * the text in the field and the day the parent received.
 */
import { act, useState } from 'react';
import { expect, it } from 'vitest';
import { campo, dibujar, escribir, textos } from '../pruebas/dibujar.tsx';
import { Campo } from './Campo.tsx';
import { CampoDia } from './CampoDia.tsx';

function Prueba() {
  const [dia, setDia] = useState('2026-12-20');
  return (
    <>
      <Campo label="Fecha">
        <CampoDia value={dia} alElegir={setDia} />
      </Campo>
      <output>{dia}</output>
    </>
  );
}

it('un año de dos cifras es de este siglo, y lo que se teclea no cambia bajo los dedos', () => {
  dibujar(<Prueba />);
  const fecha = campo('Fecha');
  // Así llega "25/12/2026", cifra por cifra.
  for (const [tecleado, vale] of [
    ['0002-12-25', '2002-12-25'],
    ['0020-12-25', '2020-12-25'],
    ['0202-12-25', ''],
    ['2026-12-25', '2026-12-25'],
    ['0026-12-25', '2026-12-25'],
  ] as const) {
    escribir(fecha, tecleado);
    expect([fecha.value, ...textos('output')]).toEqual([tecleado, vale]);
  }
  // Focus comes first so that `blur` really fires; leaving drops the typed "0026-12-25" and the
  // field shows the parent's "2026-12-25".
  act(() => fecha.focus());
  act(() => fecha.blur());
  expect(fecha.value).toBe('2026-12-25');
});

/*
 * Checks that the scale can't be read again while its report is being prepared, by holding the
 * interrogation open and counting the calls to pesar.
 */
import { act } from 'react';
import { expect, test } from 'vitest';
import { ajustarAparato } from '../../../../state/aparatos/index.ts';
import { ponerPuente } from '../../../../state/aparatos/puente.prueba.ts';
import { boton, dibujar, escribir, tocar, uno } from '../../../componentes/pruebas/dibujar.tsx';
import { ProbarBascula } from './ProbarBascula.tsx';

/** Y espera a que la computadora conteste. */
const apretar = (texto: string) => act(async () => boton(texto).click());

test('mientras se prepara el reporte, la báscula no se vuelve a leer', async () => {
  let terminar = (_: object) => {};
  const { pesar } = ponerPuente({
    pesar: async () => ({ ok: true, kg: 0.385, estable: true, crudo: '' }),
    // This promise stays pending until the test calls terminar, which keeps the report in its
    // preparing stage.
    interrogar: () =>
      new Promise((listo) => {
        terminar = listo;
      }),
  });
  ajustarAparato('bascula', { activa: true, com: 'COM3' });
  dibujar(<ProbarBascula />);
  await apretar('Leer el peso');
  tocar(boton('No, marca otro'));
  // 0.5 against 0.385 is a ratio of about 1.3, far from pounds (2.2) or grams (1000), so it leads
  // to a report.
  escribir(uno<HTMLInputElement>('input'), '0.5');
  await apretar('Corregir');
  await apretar('Leer el peso');
  expect(pesar).toHaveBeenCalledTimes(1);

  // A failed report must free the button too.
  await act(async () => terminar({ ok: false, codigo: 'SinRespuesta' }));
  await apretar('Leer el peso');
  expect(pesar).toHaveBeenCalledTimes(2);
});

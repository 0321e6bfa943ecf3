/*
 * Draws the period selector and the month grid with today fixed at 16 December 2026, and checks
 * which dates they report after taps and keys.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { claveDia } from '../../../base/fechas.ts';
import { type RangoFechas, rangoDeHoy } from '../../../reglas/periodo/periodo.ts';
import { dibujar, teclear, textos, tocar, uno } from '../../componentes/pruebas/dibujar.tsx';
import { Mes } from './Mes.tsx';
import { SelectorPeriodo } from './SelectorPeriodo.tsx';

const HOY = new Date(2026, 11, 16, 14, 35);
beforeEach(() => {
  // Faking just Date pins today while the timers keep running for real.
  vi.useFakeTimers({ now: HOY, toFake: ['Date'] });
});
afterEach(() => {
  vi.useRealTimers();
});

/**
 * Callers include the comma because "3 de diciembre" alone would also match the 13th.
 */
const dia = (cual: string) => uno<HTMLButtonElement>(`[aria-label$="${cual} de 2026"]`);

it('un periodo se elige tocando sus extremos en cualquier orden, o la semana con sus días por venir', () => {
  const elegidos: string[] = [];
  const anotar = ({ desde, hasta }: RangoFechas) => elegidos.push(`${claveDia(desde)} a ${claveDia(hasta)}`);
  dibujar(<SelectorPeriodo rango={rangoDeHoy(HOY)} onChange={anotar} />);
  // The buttons come as functions because the calendar does not exist until the first tap opens
  // it.
  const elegir = (...botones: (() => HTMLElement)[]) => {
    tocar(uno('.rango-btn'));
    for (const boton of botones) tocar(boton());
    tocar(uno('.rango-pie button'));
  };

  elegir(
    () => dia(', 14 de diciembre'),
    () => dia(', 3 de diciembre'),
  );
  // The third week button covers 14 to 20 December. Its days after the 16th are disabled one by
  // one, yet the week may include them.
  elegir(() => [...document.querySelectorAll<HTMLElement>('.mes-semana')][2]!);
  expect(elegidos).toEqual(['2026-12-03 a 2026-12-14', '2026-12-14 a 2026-12-20']);
});

it('el mes marca lo que le digan, se recorre con flechas y no pasa del último', () => {
  const elegir = vi.fn();
  dibujar(
    <Mes
      mes={HOY}
      ultimo={HOY}
      alCambiarMes={elegir}
      estadoDe={(_, clave) => ({ elegido: clave === '2026-12-24', disabled: clave < '2026-12-16' })}
      alElegir={(_, clave) => elegir(clave)}
    />,
  );
  // Without alElegirSemana the neighbouring days are blank, which leaves the 31 of December.
  expect(textos('.ag-dia')).toHaveLength(31);
  expect(textos('.ag-dia[aria-pressed="true"]')).toEqual(['24']);
  expect(textos('.ag-dia:disabled')).toHaveLength(15);
  expect(uno<HTMLButtonElement>('[aria-label="Mes siguiente"]').disabled).toBe(true);

  // ArrowDown adds seven days, 17 to 24. The single call also shows that the month did not change.
  dia(', 17 de diciembre').focus();
  teclear('ArrowDown');
  tocar(document.activeElement as HTMLElement);
  expect(elegir).toHaveBeenCalledExactlyOnceWith('2026-12-24');
});

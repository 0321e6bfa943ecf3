/*
 * Checks the past-day flow in two ways: through `pedirFlujo`, which answers it without a screen,
 * and through the drawn dialog, where typing and focus matter. The clock is pinned for each test,
 * because which days count as past depends on the current date.
 */
import { createElement, type FunctionComponent } from 'react';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { DialogoGuiado } from '../../ui/compartido/guiado/DialogoGuiado.tsx';
import { abrirTienda } from '../../ui/compartido/pruebas/tiendaDePrueba.tsx';
import { campo, dibujar, escribir, teclear } from '../../ui/componentes/pruebas/dibujar.tsx';
import { PASOS_DIA_ANTERIOR } from './diaAnterior.pasos.tsx';
import { FLUJO_DIA_ANTERIOR } from './diaAnterior.ts';
import { pedirFlujo } from './flujo.prueba.ts';
import { FLUJOS } from './indice.ts';

// Month 11 is December, so today is 21 December 2026 at 10:00 local time. Only `Date` is faked;
// timers keep running for real.
beforeEach(() => void vi.useFakeTimers({ now: new Date(2026, 11, 21, 10), toFake: ['Date'] }));
afterEach(() => void vi.useRealTimers());

const AYER = { fecha: '2026-12-20', vendido: '1,500.50', ganancia: 400 };

it('el mismo día apuntado otra vez reemplaza al anterior', async () => {
  const flujo = pedirFlujo(FLUJO_DIA_ANTERIOR, AYER);
  expect(flujo.preguntas()).toEqual([]);
  expect(flujo.propuesta()).toBe(
    'apuntar el domingo, 20 de diciembre de 2026: $1,500.50 vendidos y $400.00 de ganancia',
  );
  // The first run stores 1,500.50 and 400. The second, for the same date, must find them as the
  // earlier figure and overwrite them.
  await flujo.hacer();
  flujo.contestar({ vendido: '900', ganancia: '0' });
  expect(flujo.resumen()).toContain('Se reemplazará: $1,500.50 vendidos y $400.00 de ganancia');
  expect((await flujo.hacer()).mensaje).toContain('Reemplazó la cifra anterior.');
  // A list with one entry proves replacement; a second entry for the day would fail the match. It
  // also shows that a profit of 0 is stored.
  expect(flujo.t().cifrasPrevias).toMatchObject([{ vendido: 900, ganancia: 0 }]);
});

it('el día se puede teclear con el año de dos cifras', () => {
  const set = vi.fn();
  const Campo = PASOS_DIA_ANTERIOR[0]!.Campo as unknown as FunctionComponent<{ datos: object; set: unknown }>;
  dibujar(createElement(Campo, { datos: { fecha: '' }, set }));
  // A year typed as 26 reaches the field as 0026, and `set` must receive 2026.
  escribir(campo('El día'), '0026-12-20');
  expect(set).toHaveBeenLastCalledWith({ fecha: '2026-12-20' });
});

it('con la fecha completa, Enter pasa a lo vendido del mismo paso; sin ella abre el calendario', () => {
  const alTerminar = { onTerminar: vi.fn(), onCancelar: vi.fn() };
  dibujar(
    abrirTienda().con(
      createElement(DialogoGuiado, {
        flujo: FLUJOS.get('dia_anterior')!,
        previo: { vendido: 900 },
        ...alTerminar,
      }),
    ),
  );
  const enterEn = (etiqueta: string) => {
    campo(etiqueta).focus();
    return teclear('Enter');
  };
  // With no date, Enter keeps its default action, which is what lets the browser open the
  // calendar.
  expect(enterEn('El día').defaultPrevented).toBe(false);
  escribir(campo('El día'), '2026-12-20');
  escribir(campo('Ganancia'), '400');
  // With the date complete the key is intercepted and focus moves to the sales field, even though
  // that one already holds 900.
  expect(enterEn('El día').defaultPrevented).toBe(true);
  expect(document.activeElement).toBe(campo('Vendido'));
});

it.each([
  [{ fecha: '2026-12-21' }, [], 'Solo se pueden apuntar días que ya pasaron.'],
  [{ ganancia: 2000 }, [], 'La ganancia no puede ser mayor que lo vendido.'],
  [{ fecha: '2026-11-31' }, ['fecha'], null],
  // El año a medio teclear.
  [{ fecha: '0026-12-20' }, ['fecha'], null],
  [{ vendido: '12,50' }, ['vendido'], null],
])('%o no se apunta', async (cambio, preguntas, motivo) => {
  const flujo = pedirFlujo(FLUJO_DIA_ANTERIOR, { ...AYER, ...cambio });
  expect(flujo.preguntas()).toEqual(preguntas);
  // The reason is compared only when nothing is left to ask; in the other rows null just fills the
  // column.
  if (preguntas.length === 0) expect(flujo.objecion()).toBe(motivo);
  expect(await flujo.hacer()).toMatchObject({ ok: false });
});

/*
 * Pins down how recurring and one-off records fall on dates and add up over a period. The first
 * block checks the days of each repetition and the effect of pauses. The later tests cover period
 * totals by category, the monthly equivalent of fixed expenses, and net profit after losses.
 * Ranges are given by day, and their last day counts in full.
 */
import { describe, expect, it } from 'vitest';
import { claveDia, deClaveDia } from '../../base/fechas.ts';
import type { Gasto } from '../../base/tipos/caja.ts';
import type { Merma } from '../../base/tipos/existencias.ts';
import {
  categoriaMayor,
  gananciaNeta,
  montoMensual,
  ocurrenciasEnRango,
  perdidaEnRango,
  porCategoria,
  totalEnRango,
  totalMensualFijo,
} from './recurrentes.ts';

/**
 * Defaults to an active monthly expense of 100, so each test states only what differs.
 */
const gasto = (datos: Partial<Gasto>) =>
  ({
    categoria: 'Renta',
    monto: 100,
    tipo: 'recurrente',
    frecuencia: 'mensual',
    activo: true,
    pausas: [],
    ...datos,
  }) as Gasto;
const entre = (desde: string, hasta: string): [Date, Date] => [deClaveDia(desde), deClaveDia(hasta)];
const dias = (registro: Gasto, desde: string, hasta: string) =>
  ocurrenciasEnRango(registro, ...entre(desde, hasta)).map(claveDia);

describe('en qué días cae un gasto que se repite', () => {
  // A monthly expense begun on the 31st falls on the last day of shorter months and returns to the
  // 31st afterwards. The fortnightly one counts 15 days each time: March 1, 16, 31. A range that
  // ends before the start gives no days.
  it.each([
    ['mensual', '2026-01-31', '2026-02-01', '2026-04-30', ['2026-02-28', '2026-03-31', '2026-04-30']],
    ['mensual', '2027-12-31', '2028-02-01', '2028-02-29', ['2028-02-29']],
    ['semanal', '2020-01-06', '2026-03-02', '2026-03-15', ['2026-03-02', '2026-03-09']],
    ['semanal', '2026-10-26', '2026-11-02', '2026-11-08', ['2026-11-02']],
    ['quincenal', '2026-03-01', '2026-03-05', '2026-04-01', ['2026-03-16', '2026-03-31']],
    ['semanal', '2026-05-01', '2026-04-01', '2026-04-30', []],
  ] as const)('%s desde %s, del %s al %s', (frecuencia, inicio, desde, hasta, esperados) => {
    // Adds 15 hours to the start, so the cases also show that its time of day doesn't shift the
    // result.
    const registro = gasto({
      frecuencia,
      fechaInicio: new Date(deClaveDia(inicio).getTime() + 15 * 3_600_000),
    });
    expect(dias(registro, desde, hasta)).toEqual(esperados);
  });

  it('una pausa quita los días hasta que se reactiva', () => {
    // The weekly days are June 1, 8, 15, 22 and 29. The pause begins on the 8th at 18:00 and still
    // removes that whole day; reactivating on the 22nd at 9:00 keeps the 22nd.
    const pausado = (hasta: Date | null) =>
      gasto({
        frecuencia: 'semanal',
        fechaInicio: deClaveDia('2026-06-01'),
        pausas: [{ desde: new Date(2026, 5, 8, 18), hasta }],
      });
    expect(dias(pausado(null), '2026-06-01', '2026-06-30')).toEqual(['2026-06-01']);
    expect(dias(pausado(new Date(2026, 5, 22, 9)), '2026-06-01', '2026-06-30')).toEqual([
      '2026-06-01',
      '2026-06-22',
      '2026-06-29',
    ]);
  });
});

it('suma un periodo por categoría, con el último minuto del último día', () => {
  const unico = (hora: Date, datos: Partial<Gasto>) =>
    gasto({ tipo: 'unico', fechaRegistro: hora, ...datos });
  // June takes 50.1 and 70.2 for Luz plus one monthly 33.33 on the 15th, 153.63 in all. The 999
  // falls on the first instant of July and stays out.
  const registros = [
    unico(new Date(2026, 5, 30, 23, 59), { categoria: 'Luz', monto: 50.1 }),
    unico(new Date(2026, 6, 1), { categoria: 'Luz', monto: 999 }),
    gasto({ fechaInicio: deClaveDia('2026-05-15'), monto: 33.33 }),
    unico(new Date(2026, 5, 1), { categoria: 'Luz', monto: 70.2 }),
  ];
  const junio = entre('2026-06-01', '2026-06-30');
  expect(totalEnRango(registros, ...junio)).toMatchObject({
    total: 153.63,
    unicos: 120.3,
    recurrentes: 33.33,
  });
  // Renta comes before Luz despite its smaller total, so the groups aren't sorted by amount.
  expect(
    porCategoria(registros, ...junio).map((c) => [c.categoria, c.total, c.items.map((i) => i.monto)]),
  ).toEqual([
    ['Renta', 33.33, [33.33]],
    ['Luz', 120.3, [70.2, 50.1]],
  ]);
  expect(categoriaMayor(registros, ...junio)).toEqual({ categoria: 'Luz', monto: 120.3 });
  expect(categoriaMayor([], ...junio)).toBeNull();
});

it('dice a cuánto sale al mes lo que sigue activo', () => {
  const registros = [
    gasto({ frecuencia: 'quincenal', monto: 1000 }),
    gasto({ frecuencia: 'semanal', monto: 100 }),
    gasto({ activo: false }),
    gasto({ tipo: 'unico' }),
  ];
  // A fortnight counts twice and a week 4.33 times. The inactive record still gives its 100 here;
  // it is totalMensualFijo that leaves it out, 2000 + 433.
  expect(registros.map(montoMensual)).toEqual([2000, 433, 100, 0]);
  expect(totalMensualFijo(registros)).toBe(2433);
});

it('la merma baja la ganancia, salvo la que vino de una devolución', () => {
  const hora = new Date(2026, 5, 10, 12);
  const mermas = [
    { hora: new Date(2026, 4, 1), perdida: 7 },
    { hora, perdida: 10.1 },
    { hora, perdida: 99, deDevolucion: true },
    { hora, perdida: 0.2 },
  ] as Merma[];
  // Both losses at the exact end of the range count, 10.1 + 0.2; the one from May and the one from
  // a return don't.
  const perdida = perdidaEnRango(mermas, new Date(2026, 5, 10), hora);
  expect(perdida).toBe(10.3);
  // 100 - 30.2 - 10.3 = 59.5, with the undefined argument taking nothing away.
  expect(gananciaNeta(100, 30.2, undefined, perdida)).toBe(59.5);
});

/*
 * Checks the views that spread sales over time: series by hour and by day, the heat map of hours
 * and the calendar. The cases fix where each axis starts and ends, how two periods line up, and
 * how ties and empty data are resolved. The last one covers requests that are refused, for being
 * too long or for lacking the sales they need.
 */
import { expect, it } from 'vitest';
import { calcularPieza } from './calcularPieza.ts';
import { AHORA, calcular, marzo, tienda, VENTAS, vender } from './ejemplos.prueba.ts';

it('por hora se ve de una antes de la primera venta a una después de la última, con ayer al lado', () => {
  // Yesterday's sale at 18:40 is later than today's sales, so it is the one that stretches the
  // axis to 19:00: the margin of one hour covers both periods.
  const ayer = vender('ayer', marzo(30, 18, 40), VENTAS[0]!.lineas);
  const serie = calcular(
    { tipo: 'serie', metrica: 'ventas', por: 'hora', periodo: 'hoy', comparar: 'ayer' },
    tienda({ ventas: [...VENTAS.slice(0, 2), ayer] }),
  );
  expect([serie.puntos[0]!.etiqueta, serie.puntos.at(-1)!.etiqueta]).toEqual(['8:00', '19:00']);
  expect(serie.puntos.filter((p) => p.valor || p.referencia)).toEqual([
    { etiqueta: '9:00', valor: 50, referencia: 0 },
    { etiqueta: '13:00', valor: 10, referencia: 0 },
    { etiqueta: '18:00', valor: 0, referencia: 10 },
  ]);
});

// Without sales the axis runs from 8:00 to 20:00, and the extra hour on each side never leaves the
// day. At eight, hour 20 still counts as to come while it has no sales, giving 20 to 23 = 4; once
// it has one, 21 to 23 = 3 remain.
it.each([
  [[], '8:00', '20:00', 1],
  [[marzo(31, 0, 30), marzo(31, 23, 10)], '0:00', '23:00', 4],
  [[marzo(31, 20), marzo(31, 23, 10)], '19:00', '23:00', 3],
])('un día con ventas a las %s', (horas, primera, ultima, porVenir) => {
  const ventas = horas.map((hora, i) => vender(`v${i}`, hora, VENTAS[0]!.lineas));
  const pieza = { tipo: 'serie', metrica: 'ventas', por: 'hora' } as const;
  const { puntos, ...hoy } = calcular({ ...pieza, periodo: 'hoy' }, tienda({ ventas }));
  expect([puntos[0]!.etiqueta, puntos.at(-1)!.etiqueta]).toEqual([primera, ultima]);
  // Son las ocho de la noche.
  expect(hoy.porVenir).toBe(porVenir);
  expect(calcular({ ...pieza, periodo: 'ayer' }, tienda({ ventas })).porVenir).toBe(0);
});

it('por día, cada uno se compara con el que ocupa su lugar en el otro periodo', () => {
  const pieza = { tipo: 'serie', metrica: 'ganancia', periodo: 'ultimos_30', comparar: 'hoy' } as const;
  const { puntos } = calcular(pieza);
  expect(puntos).toHaveLength(30);
  // The 30 days run from March 2 to 31, so index 8 is March 10 and index 29 is today.
  expect(puntos.flatMap((p, i) => (p.valor ? [[i, p.valor]] : []))).toEqual([
    [0, 12],
    [8, 15],
    [29, 18],
  ]);
  // Days are paired by position, not by date: today's 18 sits beside the first day, and the other
  // 29 have null because the compared period is over, which is not the same as 0.
  expect(puntos.map((p) => p.referencia)).toEqual([18, ...Array(29).fill(null)]);

  const acumulada = calcular({ ...pieza, vista: 'acumulada' }).puntos;
  // Days without sales carry the running sum along: 12 + 15 = 27, then 27 + 18 = 45.
  expect([0, 7, 8, 29].map((i) => acumulada[i]!.valor)).toEqual([12, 12, 27, 45]);
  expect(acumulada[1]!.referencia).toBeNull();
});

it('el mapa de horas dice cuándo se vende más; si empatan, el primer día de la semana', () => {
  const [lunes, martes] = [marzo(30, 12), marzo(31, 12)];
  // Tuesday is passed first, so Monday can win the tie by its place in the week and not by order
  // of arrival.
  const ventas = [martes, lunes].map((hora, i) => vender(`v${i}`, hora, VENTAS[0]!.lineas));
  const pieza = { tipo: 'calor', periodo: 'ultimos_7' } as const;
  const calor = calcular({ ...pieza, metrica: 'ventas' }, tienda({ ventas }));
  expect(calor).toMatchObject({ horas: ['11:00', '12:00', '13:00'], max: 10, mejor: 'Lun a las 12:00' });
  // Each cell holds the hour's index, the day's index and the value: hour 1 is 12:00 and day 0 is
  // Monday.
  expect(calor.celdas.filter(([, , valor]) => valor > 0)).toEqual([
    [1, 0, 10],
    [1, 1, 10],
  ]);
  expect(calcular({ ...pieza, metrica: 'tickets' }, tienda({ ventas })).max).toBe(1);
  expect(calcular({ ...pieza, metrica: 'ventas' }, tienda({ ventas: [] }))).toMatchObject({
    mejor: null,
    max: 0,
    vacio: true,
  });
});

it('el calendario tiene cada día del mes y recuerda el mejor', () => {
  const mes = calcular({ tipo: 'calendario', metrica: 'ventas', periodo: 'este_mes' });
  expect(mes.dias).toHaveLength(31);
  // The best day adds its two sales, 50 + 10 = 60.
  expect(mes).toMatchObject({
    desde: '2026-03-01',
    hasta: '2026-03-31',
    max: 60,
    mejor: { fecha: '2026-03-31', valor: 60 },
    conVenta: 3,
  });
});

it('lo que no cabe o no se tiene se dice', () => {
  const { ventasEnRango: _, ...sinVentas } = tienda();
  const error = (pieza: Parameters<typeof calcularPieza>[0], datos = tienda()) =>
    calcularPieza(pieza, datos, AHORA).error;
  // From January 1, 2025 to the same date in 2026 there are 366 days counting both ends, and that
  // still fits; one more day does not.
  const anio = { tipo: 'calendario', periodo: 'rango', desde: '2025-01-01' } as const;
  expect(error({ ...anio, hasta: '2026-01-02' })).toMatch(/^El calendario enseña hasta un año/);
  expect(error({ ...anio, hasta: '2026-01-01' })).toBeUndefined();
  const porHora = { tipo: 'serie', por: 'hora', periodo: 'hoy' } as const;
  expect(error(porHora, sinVentas as ReturnType<typeof tienda>)).toMatch(/^Las ventas por hora/);
});

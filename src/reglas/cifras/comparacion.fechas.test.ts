/*
 * Pins down the comparison of two periods: which dates each B option yields, how a difference is
 * worded, what one period's figures contain and who wins. The first two tests are tables with one
 * edge case per row. The last two build small inputs whose totals can be added up by hand.
 */
import { expect, it } from 'vitest';
import { claveDia, deClaveDia } from '../../base/fechas.ts';
import { linea } from '../clientes/ejemplos.prueba.ts';
import { rangoDeDias } from '../periodo/periodo.ts';
import { AHORA, marzo, tienda, vender } from '../piezas/ejemplos.prueba.ts';
import { type CifraAB, cifrasDelPeriodo, diferenciaAB, RANGOS_B, veredicto } from './comparacion.ts';

// The end of March has no match in February 2026, so 29 to 31 March all fall on the 28th and B
// shrinks to one day. A year back is 364 days, which takes Monday 9 March 2026 to Monday 10 March
// 2025.
it.each([
  ['El anterior del mismo tamaño', '2026-03-01', '2026-03-07', '2026-02-22', '2026-02-28'],
  ['El anterior del mismo tamaño', '2026-03-08', '2026-03-09', '2026-03-06', '2026-03-07'],
  ['Las mismas fechas del mes pasado', '2026-03-29', '2026-03-31', '2026-02-28', '2026-02-28'],
  ['Las mismas fechas del mes pasado', '2026-01-05', '2026-01-20', '2025-12-05', '2025-12-20'],
  ['Hace un año', '2026-03-09', '2026-03-09', '2025-03-10', '2025-03-10'],
])('%s, del %s al %s', (nombre, desde, hasta, antesDesde, antesHasta) => {
  const b = RANGOS_B.find((r) => r.nombre === nombre)!.rango(
    rangoDeDias(deClaveDia(desde), deClaveDia(hasta)),
  );
  expect([claveDia(b.desde), claveDia(b.hasta)]).toEqual([antesDesde, antesHasta]);
  // Passing B through rangoDeDias again must change nothing, so each option has to return limits
  // that already cover whole days.
  expect(b).toEqual(rangoDeDias(b.desde, b.hasta));
});

// With B at 0 there is no percentage. Against −100, a rise of 150 is divided by 100 and stays
// positive, and 10.004 against 10 is under half a cent, so it is a tie.
it.each<[CifraAB, boolean | null, string]>([
  [{ a: 50, b: 0 }, true, '▲ +$50.00 A contra B'],
  [{ a: 80, b: 100 }, false, '▼ −$20.00 (−20.0%) A contra B'],
  [{ a: 80, b: 100, menosEsMejor: true }, true, '▼ −$20.00 (−20.0%) A contra B'],
  [{ a: 50, b: -100 }, true, '▲ +$150.00 (+150.0%) A contra B'],
  [{ a: 10.004, b: 10 }, null, 'Igual en los dos'],
  [{ a: 10, b: 10, formato: 'entero' }, null, 'Igual en los dos'],
  [{ a: 12, b: 10, formato: 'entero' }, true, '▲ +2 (+20.0%) A contra B'],
  [{ a: 32.5, b: 30, formato: 'porcentaje' }, true, '▲ 2.5 puntos A contra B'],
])('%o', (cifra, mejor, texto) => {
  expect(diferenciaAB(cifra)).toEqual({ mejor, texto });
});

it('las cifras de un periodo llevan restado lo devuelto, y sus categorías, los cinco mejores', () => {
  const dulces = Array.from({ length: 7 }, (_, i) =>
    linea({ productoId: `d${i}`, nombre: `Dulce ${i}`, categoria: 'dulces', total: i + 1, costo: 0 }),
  );
  const categorias = ['bebidas', 'dulces', 'pan'].map((id) => ({
    id,
    nombre: id,
    subs: null,
    oculta: false,
  }));
  const mes = rangoDeDias(marzo(1), marzo(31));
  // Here the average is taken over sales net of returns: 125 / 4 = 31.25.
  expect(cifrasDelPeriodo({ ...tienda(), categorias }, mes, AHORA)).toMatchObject({
    etiqueta: '1 mar – 31 mar',
    dias: 31,
    vendido: 125,
    dev: { veces: 1 },
    ticketPromedio: 31.25,
    neta: 22,
  });
  const conDulces = tienda({ ventas: [vender('v', marzo(31), dulces)], devoluciones: [] });
  const [bebidas, dulce, pan] = cifrasDelPeriodo({ ...conDulces, categorias }, mes, AHORA).categorias;
  expect([bebidas!.total, pan!.cuantos]).toEqual([0, 0]);
  // The total adds up the seven rows, 1 + 2 + … + 7 = 28, although top keeps only five of them.
  expect(dulce).toMatchObject({ total: 28, cuantos: 7 });
  expect(dulce!.top.map((fila) => fila.ingreso)).toEqual([7, 6, 5, 4, 3]);
});

it('gana el periodo que dejó más ganancia', () => {
  const de = (gananciaGenerada: number) => ({ gananciaGenerada });
  // In floating point 0.3 − 0.1 is 0.19999999999999998, so the exact 0.2 depends on rounding to
  // cents.
  expect(veredicto(de(0.3), de(0.1))).toEqual({ gana: 'A', pierde: 'B', porCuanto: 0.2 });
  expect(veredicto(de(-5), de(10))).toEqual({ gana: 'B', pierde: 'A', porCuanto: 15 });
  expect(veredicto(de(7), de(7))).toBeNull();
});

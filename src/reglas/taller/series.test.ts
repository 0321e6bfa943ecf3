/*
 * Checks the numbers and names that `datosDeElemento` gives for charts, tables and figures. Small
 * helpers turn short texts such as 'producto vendido coca' into elements over a shared sample
 * store, so each case shows little more than what it varies. The cases cover naming, several
 * periods at once, totals, missing periods and estimated stock.
 */
import { describe, expect, it } from 'vitest';
import { marzo, VENTAS, vender } from '../piezas/ejemplos.prueba.ts';
import { abrirCuentas } from './cuentas.ts';
import { cuentas, elemento, fechas, periodo } from './ejemplos.prueba.ts';
import { datosDeElemento } from './series.ts';
import type { ElementoLienzo } from './tipos.ts';

/**
 * Opens fresh accounts on each call, so no case depends on what another one calculated.
 */
const calcular = (series: string[], mas: Partial<ElementoLienzo> = {}) =>
  datosDeElemento(cuentas(), elemento('grafica', series, mas));
const nombres = (series: string[], mas?: Partial<ElementoLienzo>) =>
  calcular(series, mas).series.map((serie) => serie.nombre);

/**
 * The lengths differ on purpose, 7 days against 2, to show what happens when one period runs out
 * first. The fixed ids appear in the keys under which custom names are stored.
 */
const SEMANAS = [
  { ...fechas('2026-03-02', '2026-03-08', 'una'), id: 'p1' },
  { ...fechas('2026-03-30', '2026-03-31', 'otra'), id: 'p2' },
];

// A name keeps what tells the series apart: the metric if all share the same subject, the subject
// if all share the metric, and both otherwise.
describe('cómo se llama cada serie', () => {
  it.each([
    [['producto vendido coca'], ['Dinero vendido']],
    [['producto vendido coca,arroz'], ['Coca 600', 'Arroz']],
    [
      ['producto vendido coca', 'producto unidades coca'],
      ['Dinero vendido', 'Unidades vendidas'],
    ],
    [
      ['producto vendido coca', 'producto unidades arroz'],
      ['Coca 600 · Dinero vendido', 'Arroz · Unidades vendidas'],
    ],
    [
      ['producto vendido coca+arroz', 'producto vendido jabon'],
      ['2 juntos', 'Jabón'],
    ],
    [
      ['producto vendido otro', 'categoria vendido sub:bebidas:Agua: sin gas'],
      ['Producto borrado', 'Bebidas › Agua: sin gas'],
    ],
    // Lo que no existe no deja serie.
    [['producto margen coca', 'producto vendido ', 'tienda tickets'], ['Tickets cobrados']],
  ])('%j: %j', (series, esperados) => expect(nombres(series)).toEqual(esperados));

  it('con varios periodos dice cuál, y el nombre que puso la persona gana', () => {
    // The key joins series, record and period, so the custom name reaches the second week and
    // leaves the first alone. Its outer spaces are trimmed.
    const datos = { periodos: SEMANAS, nombres: { 's0:coca:p2': ' La buena ' } };
    expect(nombres(['producto vendido coca'], datos)).toEqual(['Dinero vendido · Una', 'La buena']);
  });
});

it('los periodos se enciman por su lugar; el más corto se acaba antes, no vale cero', () => {
  const { etiquetas, series } = calcular(['tienda ventas'], { periodos: SEMANAS });
  expect(etiquetas).toEqual(['Día 1', 'Día 2', 'Día 3', 'Día 4', 'Día 5', 'Día 6', 'Día 7']);
  // The second week has 2 values and 5 nulls to fill the 7 labels. A zero there would read as a
  // day without sales.
  expect(series.map((serie) => serie.valores)).toEqual([
    [30, 0, 0, 0, 0, 0, 0],
    [0, 60, null, null, null, null, null],
  ]);
});

it('al comparar totales, cada periodo es un punto', () => {
  // When periods are compared as totals, one series spans all of them, so the key for its name
  // carries no period id.
  const datos = { periodos: SEMANAS, agrupar: 'total' as const, nombres: { 's0:arroz': 'Arrocito' } };
  expect(calcular(['producto vendido coca,arroz'], datos)).toMatchObject({
    etiquetas: ['Una', 'Otra'],
    series: [
      { clave: 's0:coca', nombre: 'Coca 600', valores: [30, 20] },
      { clave: 's0:arroz', nombre: 'Arrocito', valores: [0, 30] },
    ],
  });
  // With a single series there is nothing to tell it apart from, so it gets its full name, subject
  // and metric.
  expect(nombres(['tienda ventas'], datos)).toEqual(['Toda la tienda · Vendido']);
});

it('una dona y unas cifras llevan un total por serie, aunque pidan días', () => {
  const series = ['pago cobrado efectivo,tarjeta'];
  // Two payment methods give two series with one value each, under a single label.
  const totales = { etiquetas: ['Total'], series: [{ valores: [40] }, { valores: [45] }] };
  expect(calcular(series, { forma: 'dona' })).toMatchObject(totales);
  expect(datosDeElemento(cuentas(), elemento('cifras', series))).toMatchObject(totales);
  // Una tabla que antes fue dona sí lleva sus días.
  expect(datosDeElemento(cuentas(), elemento('tabla', series, { forma: 'dona' })).etiquetas).toHaveLength(31);
});

it('sin un periodo que exista no hay datos', () => {
  const nada = { etiquetas: [], periodos: [], series: [] };
  // A range that ends before it starts is dropped, and with no period left the result is empty
  // instead of an error.
  expect(calcular(['tienda ventas'], { periodos: [fechas('2026-03-09', '2026-03-01')] })).toEqual(nada);
  expect(calcular(['tienda ventas'], { periodos: undefined as never })).toEqual(nada);
});

it('la existencia de cada día sale de lo que pasó después', () => {
  // One sale on the 29th and another on the 30th; waste and returns are emptied so that nothing
  // else moves the stock.
  const ventas = [30, 29].map((dia) => vender(`v${dia}`, marzo(dia), VENTAS[0]!.lineas));
  const tienda = cuentas({ ventas, mermas: [], devoluciones: [] });
  const semana = elemento('grafica', ['producto existencia coca'], { periodos: [periodo('semana')] });
  const [existencia] = datosDeElemento(tienda, semana).series;
  // Read from the end: the stock is 8 now, the sale on the 30th is added back to give 9 at the
  // close of the 29th, and the one on the 29th gives 10 for the days before.
  expect(existencia).toMatchObject({ estimada: true, valores: [10, 10, 10, 10, 9, 8, 8] });
});

it('una existencia no trae más ventas que las de sus días: preguntar por ellas las baja todas de la nube', () => {
  const pedidas: Date[] = [];
  const { datos, ahora } = cuentas();
  // Replaces the query with one that notes each start date it is asked for and returns no sales.
  const ventasEnRango = (desde: Date) => {
    pedidas.push(desde);
    return [];
  };
  const dias = elemento('grafica', ['producto existencia coca'], { periodos: SEMANAS });
  datosDeElemento(abrirCuentas({ ...datos, ventasEnRango }, ahora), dias);
  // A single request, from the start of the older period, serves all 9 points of both weeks. A
  // second query, or an earlier start, would fail here.
  expect(pedidas).toEqual([marzo(2, 0)]);
});

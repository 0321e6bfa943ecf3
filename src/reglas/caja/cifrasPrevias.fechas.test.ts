/*
 * Tests hand-entered sales for past days: which days accept them, which amounts are valid, and how
 * they blend with recorded days in a period total. One shared set of summaries, cortes and sales,
 * all in June 2026, feeds both the day checks and the totals. Amounts such as 0.1 and 0.2 are
 * chosen because adding them as plain floats leaves a residue.
 */
import { describe, expect, it } from 'vitest';
import type { Corte } from '../../base/tipos/caja.ts';
import type { CifraPrevia } from '../../base/tipos/catalogo.ts';
import type { Resumenes } from '../../base/tipos/ventas.ts';
import { resumenVacio } from '../ventas/resumen.ts';
import {
  armarCifraPrevia,
  cifrasPreviasPorDia,
  contextoCifrasPrevias,
  revisarDiaPrevio,
  totalesDelPeriodo,
} from './cifrasPrevias.ts';

/**
 * The cast allows a partial corte: these are the fields that the code under test needs to place it
 * on a day and see that it sold something.
 */
const corte = (desde: Date, hasta: Date, vendido = 10) => ({ desde, hasta, vendido }) as Corte;
const fila = {
  productoId: 'a',
  nombre: 'Pan',
  categoria: null,
  unidad: 'pieza',
  cantidad: 0.1,
  ingreso: 0.1,
  ganancia: 0.05,
};
/**
 * The 7th has a summary with nothing in it, so the day stays open to hand-entered figures.
 */
const resumenes: Resumenes = {
  '2026-06-05': {
    ...resumenVacio('2026-06-05'),
    vendido: 100.1,
    costo: 60,
    gananciaGenerada: 40.1,
    tickets: 3,
    productos: { a: fila },
  },
  '2026-06-06': {
    ...resumenVacio('2026-06-06'),
    vendido: 0.2,
    tickets: 1,
    productos: { a: { ...fila, cantidad: 0.2, ingreso: 0.2 } },
  },
  '2026-06-07': resumenVacio('2026-06-07'),
};
/**
 * The cortes cover a shift within one day, one that crosses midnight from the 3rd to the 4th and
 * so claims neither day, and one with no sales. The sales include two on the same day and one
 * exactly at midnight. The clock reads five minutes into the 10th, so the 9th is already past and
 * the 10th is not.
 */
const contexto = {
  ...contextoCifrasPrevias({
    resumenes,
    cortes: [
      corte(new Date(2026, 5, 2, 8), new Date(2026, 5, 2, 20)),
      corte(new Date(2026, 5, 3, 22), new Date(2026, 5, 4, 2)),
      corte(new Date(2026, 5, 1, 8), new Date(2026, 5, 1, 20), 0),
    ],
    ventas: [
      { hora: new Date(2026, 5, 9, 23, 59) },
      { hora: new Date(2026, 5, 9, 10) },
      { hora: new Date(2026, 5, 8) },
    ],
  }),
  ahora: new Date(2026, 5, 10, 0, 5),
};

describe('apuntar un día de antes', () => {
  it.each([
    ['2026-06-31', 'Esa fecha no existe.'],
    ['2026-06-10', 'Solo se pueden apuntar días que ya pasaron.'],
    ['2026-06-09', 'Ese día ya tiene ventas registradas en Tarvi: sus cifras salen de los tickets.'],
    ['2026-06-08', 'Ese día ya tiene ventas registradas en Tarvi: sus cifras salen de los tickets.'],
    ['2026-06-05', 'Ese día ya tiene ventas registradas en Tarvi: sus cifras salen de los tickets.'],
    ['2026-06-02', 'Ese día ya tiene ventas en un corte de caja: sus cifras salen de ahí.'],
    ['2026-06-03', null],
    ['2026-06-01', null],
    ['2026-06-07', null],
  ])('%s: %j', (dia, problema) => {
    expect(revisarDiaPrevio(dia, contexto)).toBe(problema);
  });

  // The 1st is a free day, so each error here comes from the amounts. Exactly ten million passes
  // and one centavo more fails, before ganancia is looked at.
  it.each([
    ['10,000,000.00', '10,000,000', undefined],
    ['10,000,000.01', 0, 'Esa cifra es demasiado grande para un día.'],
    ['0', 0, 'Escribe cuánto vendiste ese día.'],
    ['500', '', 'Escribe cuánto te quedó de ganancia ese día.'],
    ['500', 500.01, 'La ganancia no puede ser mayor que lo vendido.'],
  ])('vendido %j y ganancia %j: %j', (vendido, ganancia, error) => {
    const apuntado = armarCifraPrevia({ fecha: '2026-06-01', vendido, ganancia }, contexto);
    expect(apuntado.error).toBe(error);
  });
});

it('un periodo usa lo escrito a mano solo donde el sistema no tiene nada', () => {
  const cifra = (fecha: string, vendido: number, ganancia: number): CifraPrevia => ({
    id: fecha,
    fecha,
    vendido,
    ganancia,
  });
  // The 4th is usable. The 5th is valid but loses to its recorded summary, and the 6th is
  // discarded because its profit of 9 exceeds its sales of 5.
  const previas = cifrasPreviasPorDia([
    cifra('2026-06-04', 50.5, 20.2),
    cifra('2026-06-05', 999, 1),
    cifra('2026-06-06', 5, 9),
  ]);
  // Starting at 15:00 still includes the whole 4th. Sales are 50.5 + 100.1 + 0.2 + 0 = 150.8, and
  // cost is 30.3 from the typed day plus 60 from the 5th, giving 90.3.
  const total = totalesDelPeriodo({ ...contexto, previas }, new Date(2026, 5, 4, 15), new Date(2026, 5, 7));
  expect(total).toMatchObject({
    vendido: 150.8,
    costo: 90.3,
    gananciaGenerada: 60.3,
    vendidoTickets: 100.3,
    vendidoPrevio: 50.5,
    costoPrevio: 30.3,
    gananciaPrevia: 20.2,
    tickets: 4,
    diasApuntados: 1,
    dias: 4,
    productos: [{ productoId: 'a', cantidad: 0.3, ingreso: 0.3, ganancia: 0.1 }],
  });
  expect(total.porDia.map((d) => [d.clave, d.total, d.apuntado])).toEqual([
    ['2026-06-04', 50.5, true],
    ['2026-06-05', 100.1, false],
    ['2026-06-06', 0.2, false],
    ['2026-06-07', 0, false],
  ]);
  // A range that ends before it starts yields no days rather than an error.
  expect(totalesDelPeriodo({ ...contexto, previas }, new Date(2026, 5, 8), new Date(2026, 5, 7)).dias).toBe(
    0,
  );
});

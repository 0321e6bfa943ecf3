/*
 * Checks the path from a stored sheet element to what is printed: its box, its page, its table or
 * figures, its colors and its ready-made piece. Layout cases pass plain numbers, while table cases
 * run sample accounts through datosDeElemento first, so they also depend on how the series are
 * calculated. Expected values are written out by hand, so changing a layout constant means working
 * them out again.
 */
import { describe, expect, it } from 'vitest';
import type { PaletaGrafica } from '../../../base/tipos/grafica.ts';
import { nuevoElemento } from '../crear.ts';
import { cuentas, elemento, fechas, periodo } from '../ejemplos.prueba.ts';
import { datosDeElemento } from '../series.ts';
import { paletaDeSeries } from './colores.ts';
import { lugarEnPagina } from './encoger.ts';
import { altoLeyenda, geometriaElemento, huecosDeTexto, partirLienzo, type Recuadro } from './geometria.ts';
import { piezaDeElemento } from './piezaDeElemento.ts';
import { cifrasDeSeries, renglonesQueCaben, tablaDeSeries } from './tablas.ts';

describe('dónde va cada cosa', () => {
  // Stored values may not be numbers. Anything that rounds to 0 or is not numeric takes the
  // default size 10 by 6, while a real but small size is raised to the minimum of 4 by 3. Position
  // and width are limited separately, so x 71 with w 4 may still pass the right edge.
  it.each<[Partial<Record<keyof Recuadro, unknown>>, Recuadro]>([
    [
      { x: -3, y: 2.6, w: 500, h: 1 },
      { x: 0, y: 3, w: 72, h: 3 },
    ],
    [
      { x: 'a', y: -1, w: 0, h: null },
      { x: 0, y: 0, w: 10, h: 6 },
    ],
    [
      { x: 90, y: 200, w: 2, h: 300 },
      { x: 71, y: 200, w: 4, h: 300 },
    ],
  ])('%j queda en %j', (guardado, recuadro) =>
    expect(geometriaElemento(guardado as unknown as Recuadro)).toEqual(recuadro),
  );

  it('una hoja larga se parte donde algo no cabe, sin partirlo', () => {
    const recuadro = (y: number, h: number) => ({ x: 0, y, w: 720, h });
    const trozos = (...recuadros: Recuadro[]) =>
      partirLienzo(recuadros).map(({ elementos, alto }) => [elementos.map((e) => e.y), alto]);
    // Given in reverse to show that pieces are sorted by y first. Three boxes of 300 reach 900 and
    // fit; the fourth would reach 1200, so it opens another piece and its y starts again from 0.
    expect(trozos(...[6, 5, 4, 3, 2, 1, 0].map((i) => recuadro(i * 300, 300)))).toEqual([
      [[0, 300, 600], 900],
      [[0, 300, 600], 900],
      [[0], 300],
    ]);
    // The second box would end at 990, over the limit, so it opens a piece at 890. The last is
    // taller than any piece but is kept whole, alone in its own.
    expect(trozos(recuadro(0, 90), recuadro(890, 100), recuadro(990, 2000))).toEqual([
      [[0], 90],
      [[0], 100],
      [[0], 2000],
    ]);
    // With no elements there is still one piece, at the minimum height of 40.
    expect(trozos()).toEqual([[[], 40]]);
  });

  // At 720 px four entries of 170 fit in a row. Five need two rows: 2 × 16 + 6 = 38.
  it.each([
    [0, 0],
    [1, 0],
    [3, 22],
    [5, 38],
  ])('la leyenda de %i series mide %i', (series, alto) => expect(altoLeyenda(series, 720)).toBe(alto));

  it('un texto rodea lo que se encima con su orilla de arriba', () => {
    const texto = nuevoElemento('texto', 0, { x: 10, w: 40, h: 20, rodear: true });
    const huecos = (recuadro: Partial<Recuadro>, mas = {}) =>
      huecosDeTexto({ ...texto, ...mas }, [texto, nuevoElemento('grafica', 0, recuadro)]);
    // The text spans columns 10 to 50. A chart ending at 30 takes 30 - 10 = 20 from its left.
    expect(huecos({ x: 0, w: 30, h: 12 })).toEqual([{ lado: 'left', w: 20, h: 12 }]);
    // Starting at 40 it takes 50 - 40 = 10 from the right, and its height is cut to the 20 rows of
    // the text.
    expect(huecos({ x: 40, w: 30, h: 90 })).toEqual([{ lado: 'right', w: 10, h: 20 }]);
    // Adentro, a todo lo ancho, más abajo o aparte no hay qué rodear.
    for (const recuadro of [
      { x: 20, w: 10 },
      { x: 0, w: 72 },
      { x: 0, w: 30, y: 2 },
      { x: 51, w: 9 },
    ])
      expect(huecos(recuadro)).toEqual([]);
    expect(huecos({ x: 0, w: 30 }, { rodear: false })).toEqual([]);
  });

  // The scale is rounded down to hundredths and must reach 0.75. If sharing the page falls short,
  // the sheet is tried alone on another; if that also fails, as with 3000, it stays at full size
  // and does not move.
  it.each([
    ['casi cabe', 850, 78, 1, false],
    ['llena', 930, 78, 0.91, false],
    ['con mucho arriba mejor empieza en otra página', 930, 400, 1, true],
    ['sin nada arriba cabe entera', 930, 0, 1, false],
    ['llega hasta donde termina la carta también cabe', 960, 400, 0.97, true],
    ['sigue en varias páginas no espera a otra', 3000, 400, 1, false],
  ])('una hoja que %s', (_, alto, arriba, escala, enOtraPagina) =>
    expect(lugarEnPagina(alto, arriba, 'Mi hoja')).toEqual({ escala, enOtraPagina }),
  );
});

describe('las series como tabla', () => {
  const tabla = (series: string[], mas = {}) =>
    tablaDeSeries(datosDeElemento(cuentas(), elemento('tabla', series, { agrupar: 'mes', ...mas })));
  const dosMeses = { periodos: [fechas('2026-02-20', '2026-03-31')] };

  it('un solo total va un renglón por serie', () => {
    // With a single label the table is turned around: series become rows and the label heads the
    // only value column.
    expect(tabla(['tienda ventas', 'tienda tickets'])).toEqual({
      columnas: ['', 'mar 26'],
      filas: [
        ['Vendido', '$135.00'],
        ['Tickets cobrados', '4'],
      ],
    });
    expect(tabla([])).toEqual({ columnas: [], filas: [] });
  });

  it('lleva total solo si sumar dice algo', () => {
    // Grouped by month, the range from 20 February gives two labels, so each series is a column
    // and a total can appear.
    expect(tabla(['tienda ventas', 'tienda tickets'], dosMeses)).toEqual({
      columnas: ['', 'Vendido', 'Tickets cobrados'],
      filas: [
        ['feb 26', '$0.00', '0'],
        ['mar 26', '$135.00', '4'],
      ],
      total: ['Total', '$135.00', '4'],
    });
    // Diez piezas durante treinta días no son trescientas.
    expect(tabla(['producto existencia coca', 'producto unidades coca'], dosMeses).total).toEqual([
      'Total',
      '',
      '5',
    ]);
    // One percentage or average series removes the whole total row, even though the sales beside
    // it could be added.
    for (const otra of ['tienda margen', 'tienda ticket_promedio'])
      expect(tabla(['tienda ventas', otra], dosMeses)).not.toHaveProperty('total');
    // A total also needs at least one series that can be summed.
    expect(tabla(['producto existencia coca'], dosMeses)).not.toHaveProperty('total');
  });

  it('donde un periodo ya se acabó hay una raya', () => {
    const periodos = [fechas('2026-03-02', '2026-03-03'), fechas('2026-03-31', '2026-03-31')];
    // The second period lasts one day, so its day 2 has no value and gets a dash; a day that
    // exists without sales is a real zero.
    expect(tabla(['tienda ventas'], { agrupar: 'dia', periodos }).filas).toEqual([
      ['Día 1', '$30.00', '$60.00'],
      ['Día 2', '$0.00', '—'],
    ]);
  });

  it('las cifras suman lo suyo', () => {
    const datos = datosDeElemento(cuentas(), elemento('cifras', ['producto unidades arroz,coca']));
    expect(cifrasDeSeries(datos).map(({ etiqueta, valor }) => [etiqueta, valor])).toEqual([
      ['Arroz', '2.5'],
      ['Coca 600', '5'],
    ]);
  });
});

// The heading takes one row and the total another. When something is left out, the note takes
// height too, which is why six rows drop to four and not five. With 250 in all, the note appears
// even if the 4 received would fit. At least one row is shown, even in 5 px.
it.each([
  // renglones, cuántas hay, con total, alto, los que se ven y la nota
  [5, 5, false, 120, 5, ''],
  [6, 6, false, 120, 4, 'Van 4 de 6.'],
  [5, 5, true, 120, 3, 'Van 3 de 5.'],
  [4, 250, false, 900, 4, 'Van 4 de 250.'],
  [9, 9, true, 5, 1, 'Van 1 de 9.'],
])('de %i renglones de %i (total: %s), en %i px se ven %i', (filas, cuantas, total, alto, seVen, nota) => {
  // An empty array is enough to reserve the total's row, since only its presence is checked.
  const tabla = { filas: Array.from({ length: filas }, (_, i) => i), cuantas, total: total ? [] : null };
  expect(renglonesQueCaben(tabla, alto)).toEqual({ filas: tabla.filas.slice(0, seVen), nota });
});

it('los colores de las series salen del acento y no se repiten', () => {
  const paleta = {
    acento: 'rgb(20, 115, 71)',
    tintas: ['rojo', ''],
    texto: 'negro',
  } as unknown as PaletaGrafica;
  const colores = paletaDeSeries(paleta, 8);
  // The accent gives hue 152, and the second series adds 150 to reach 302. Saturation and
  // lightness are shared, so only the hue tells series apart.
  expect(colores.slice(0, 2)).toEqual(['hsl(152, 70%, 26%)', 'hsl(302, 70%, 26%)']);
  expect(new Set(colores).size).toBe(8);
  // Without three numbers in the accent no hue can be worked out, so the usable loose colors
  // repeat in turn.
  expect(paletaDeSeries({ ...paleta, acento: '' }, 2)).toEqual(['rojo', 'rojo']);
});

it('un cuadro hecho se calcula en el primer periodo del elemento', () => {
  const de = (pieza: object, periodos = [periodo('ayer')]) =>
    piezaDeElemento(nuevoElemento('pieza', 0, { pieza: pieza as never, periodos }), new Date(2026, 2, 31));
  // Yesterday counted from 31 March 2026, the date passed in above as now.
  const ayer = { periodo: 'rango', desde: '2026-03-30', hasta: '2026-03-30' };
  expect(de({ tipo: 'flujo' })).toEqual({ tipo: 'flujo', ...ayer });
  expect(de({ tipo: 'medidor', metrica: 'ventas' })).toMatchObject({ ...ayer, comparar: 'ayer' });
  // Margin is the one gauge metric that gets no default comparison.
  expect(de({ tipo: 'medidor', metrica: 'margen' })).not.toHaveProperty('comparar');
  // A period that does not resolve adds nothing, so the piece keeps its own.
  expect(de({ tipo: 'flujo', periodo: 'hoy' }, [fechas('', '')])).toEqual({ tipo: 'flujo', periodo: 'hoy' });
});

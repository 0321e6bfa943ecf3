/*
 * Checks how a calculated piece turns into the sections of a printed sheet: which ones come out
 * and in what order, and which notice replaces a chart that has no data or could not be made.
 * Sample pieces get the fields under test laid over them and are converted with a fake drawing
 * function, so no chart library is involved. The last tables cover changes against a reference and
 * heights on paper.
 */
import { describe, expect, it, vi } from 'vitest';
import type { PiezaCalculada, PiezaDe, TipoPieza } from '../../../../reglas/piezas/tipos.ts';
import { paletaGris } from '../../../componentes/grafica/paleta.ts';
import { datosDeMuestra } from '../../pruebas/piezasCalculadas.datos.ts';
import { alturaEnPapel } from './medidas.ts';
import { cambioContra, type OpcionesDePapel, piezaAPapel } from './piezaAPapel.ts';

/**
 * Spread order matters: cambios overrides the sample data, which in turn overrides the null vista
 * and tamano.
 */
const pieza = <T extends TipoPieza>(tipo: T, cambios: object = {}): PiezaDe<T> =>
  ({ tipo, vista: null, tamano: null, ...datosDeMuestra('varios')[tipo], ...cambios }) as PiezaDe<T>;

const enPapel = (calculada: unknown, opciones: Partial<OpcionesDePapel> = {}) =>
  piezaAPapel(calculada as PiezaCalculada, {
    titulo: 'Ventas',
    P: paletaGris(),
    // Returning the requested size as the drawing lets a test read both measures from svg, as in
    // 330×230.
    dibujar: (_, ancho, alto) => `${ancho}×${alto}`,
    ...opciones,
  });

describe('qué sección le toca a cada pieza', () => {
  it.each([
    ['reparto', { vista: 'dona' }, ['svg', 'tabla']],
    ['reparto', { vista: 'mosaico' }, ['svg']],
    ['reparto', { vista: 'franja' }, ['tabla']],
    ['ranking', { vista: 'lista' }, ['tabla']],
    ['medidor', { vista: 'aguja' }, ['svg']],
    ['medidor', { vista: 'barra' }, ['cifras']],
    ['cifras', {}, ['cifras']],
    ['ficha', {}, ['cifras']],
    ['linea_tiempo', {}, ['tabla']],
    ['progreso', {}, ['tabla']],
    ['nota', {}, ['texto']],
  ] as const)('%s %j: %j', (tipo, cambios, tipos) => {
    // Order is part of the check: a dona must give its chart first and its table after.
    expect(enPapel(pieza(tipo, cambios)).map((seccion) => seccion.tipo)).toEqual(tipos);
  });
});

it('una gráfica angosta lleva su detalle a todo lo ancho, en el mismo capítulo', () => {
  const [grafica, detalle] = enPapel(pieza('reparto', { vista: 'dona' }), { medio: true, grupo: 'Ventas' });
  expect(grafica).toMatchObject({ svg: '330×230', ancho: 'medio', grupo: 'Ventas' });
  expect(detalle).toMatchObject({ titulo: 'Ventas · el detalle', grupo: 'Ventas' });
  // Only the chart is half width; the detail must not carry ancho at all.
  expect(detalle).not.toHaveProperty('ancho');
});

it('lo que no se pudo calcular, dibujar o no tiene datos se dice en su lugar', () => {
  const queja = vi.spyOn(console, 'error').mockImplementation(() => {});
  const vacios = [
    enPapel(null),
    enPapel({ tipo: 'serie', error: 'No hay ventas.' }),
    enPapel(pieza('ranking', { filas: [] })),
    enPapel(pieza('serie'), {
      dibujar: () => {
        throw new Error('sin librería');
      },
    }),
  ];
  expect(vacios.map(([seccion]) => seccion)).toMatchObject([
    { svg: '', vacio: 'No pude calcular esta parte.' },
    { svg: '', vacio: 'No hay ventas.' },
    { svg: '', vacio: 'No se vendió nada en este periodo.' },
    { svg: '', vacio: 'No pude dibujar esta parte.' },
  ]);
  // Four pieces end in a notice, but only one error may reach the console among them all.
  expect(queja).toHaveBeenCalledOnce();
});

it('una lista dice cuántas no caben y lleva sus totales', () => {
  // Ten in total with four hidden leaves the six named in the note.
  const [tabla] = enPapel(pieza('tabla', { cuantas: 10, ocultas: 4 }));
  expect(tabla).toMatchObject({
    nota: '10 en total; aquí van 6',
    alinear: [null, null, 'der', 'der'],
    total: ['Total', '', '$29,355.00', '$7,013.20'],
  });
});

// The sign moves into dir, so 80 against 100 is "menos" with a plain 20.0%. A gap of 0.4% counts
// as equal, and a reference of 0 or null gives no comparison.
it.each([
  [110, 100, { dir: 'mas', cuanto: '10.0%' }],
  [80, 100, { dir: 'menos', cuanto: '20.0%' }],
  [100.4, 100, { dir: 'igual', cuanto: 'casi igual' }],
  [5, 0, null],
  [5, null, null],
])('%d contra %d', (valor, referencia, cambio) => {
  expect(cambioContra(valor, referencia)).toEqual(cambio);
});

// Calendar heights follow 7 * cell + 44: 198 means cells of 22, and 121 means cells of 11, so more
// days come out shorter.
it.each([
  ['ranking', { vista: 'barras', filas: Array(12).fill({}) }, 376],
  ['ranking', { vista: 'barras', filas: Array(40).fill({}) }, 916],
  ['calendario', { dias: Array(31).fill([]) }, 198],
  ['calendario', { dias: Array(90).fill([]) }, 121],
] as const)('%s mide de alto %j', (tipo, cambios, alto) => {
  expect(alturaEnPapel(pieza(tipo, cambios))).toBe(alto);
});

/*
 * Runs the extractor on whole answers and compares both halves of its result, the table and the
 * text left over. Size limits and titles are checked apart, the titles with tables built by hand.
 */
import { expect, it } from 'vitest';
import { extraerTabla, tituloTabla } from './tabla.ts';

it.each<[string, string, ReturnType<typeof extraerTabla>]>([
  [
    'con encabezado, entre dos párrafos',
    'Mira:\n\n| Producto | Vendido |\n| --- | ---: |\n| Coca | $12.00 |\n|  | |\n\nEso es todo.',
    {
      texto: 'Mira:\n\nEso es todo.',
      tabla: {
        columnas: ['Producto', 'Vendido'],
        filas: [['Coca', '$12.00']],
      },
    },
  ],
  [
    'que empieza con cifras',
    '$10 | 20%\n$11 | 21%',
    {
      texto: '',
      tabla: {
        columnas: ['$10', '20%'],
        filas: [
          ['$10', '20%'],
          ['$11', '21%'],
        ],
        sinCabecera: true,
      },
    },
  ],
  ['con solo el encabezado', 'Nada:\n| a | b |\n|---|---|', { texto: 'Nada:', tabla: null }],
  ['que no es tabla', ' Coca | Pepsi \ny ya', { texto: 'Coca | Pepsi \ny ya', tabla: null }],
])('una respuesta %s', (_, texto, esperado) => expect(extraerTabla(texto)).toEqual(esperado));

it('una tabla enorme se recorta', () => {
  // Twelve cells per line and a hundred lines: the first line becomes the header, so 60 of the
  // other 99 are kept, each cut to 8 cells.
  const ancha = `|${'a|'.repeat(12)}`;
  const { tabla } = extraerTabla(Array(100).fill(ancha).join('\n'));
  expect([tabla?.columnas.length, tabla?.filas.length]).toEqual([8, 60]);
});

// The two empty rows supply the count of 2; a blank column name gives a title with no count.
it.each([
  ['Producto', 'Productos · 2'],
  ['Proveedor', 'Proveedores · 2'],
  ['Total', 'Totales · 2'],
  ['Clientes', 'Clientes · 2'],
  [' ', 'Datos'],
])('la tabla de «%s» se titula «%s»', (columna, titulo) =>
  expect(tituloTabla({ columnas: [columna, 'x'], filas: [[], []] })).toBe(titulo),
);

/*
 * Tests reading and writing spreadsheets with real bytes: text in three encodings, an image header
 * that must be refused, and workbooks written and read back. The library's own `read` is used only
 * to see column widths, which `leerHojas` does not return.
 */
import { read } from '@e965/xlsx';
import { expect, test } from 'vitest';
import { escribirHojas, leerHojas } from './hojas.ts';
import { letraDeColumna } from './libros.ts';

/**
 * Accents, leading zeros, a comma inside quotes and a blank third line, which is why Sal is row 4.
 */
const CSV = 'Producto,Código,Precio\nAzúcar,007501,"12,50"\n\nSal,12,8';

test.each([
  ['UTF-8', new TextEncoder().encode(CSV)],
  ['windows-1252', Uint8Array.from(CSV, (letra) => letra.charCodeAt(0))],
  ['UTF-16', new Uint8Array(Uint16Array.from(`\ufeff${CSV}`, (letra) => letra.charCodeAt(0)).buffer)],
])('un archivo de texto en %s conserva acentos, ceros, comas y su número de renglón', (_, bytes) => {
  expect(leerHojas(bytes)).toMatchObject([
    {
      matriz: [
        ['Producto', 'Código', 'Precio'],
        ['Azúcar', '007501', '12,50'],
        ['Sal', '12', '8'],
      ],
      renglones: [1, 2, 4],
    },
  ]);
});

test('una foto no se lee como si fuera una lista', () => {
  expect(() =>
    leerHojas(Uint8Array.of(0x89, 0x50, 0x4e, 0x47, 0x0d, 0x0a, 0x1a, 0x0a, 0, 0, 0, 13)),
  ).toThrow();
});

test('lo guardado se vuelve a leer: números como números, cada dato en su columna y primero la hoja más larga', () => {
  const bytes = escribirHojas(
    [
      { nombre: 'Vacía', filas: [] },
      { nombre: 'Corta', filas: [['uno']] },
      { nombre: 'Larga', filas: [[], [null, 'Sal', 8.5], [], [null, 'Té', 0]] },
    ],
    'xlsx',
  );
  // Vacía drops out, and Larga goes first with two rows against one. The 0 survives because only
  // '' counts as empty.
  expect(leerHojas(bytes)).toEqual([
    {
      nombre: 'Larga',
      matriz: [
        ['', 'Sal', 8.5],
        ['', 'Té', 0],
      ],
      renglones: [2, 4],
    },
    { nombre: 'Corta', matriz: [['uno']], renglones: [1] },
  ]);
});

test('Excel acepta los nombres de las hojas, aunque se repitan, y las columnas miden lo que su texto', () => {
  const nombre = 'Ventas 1/12: [todas] y además las devoluciones';
  const filas = [['abc', 'x'.repeat(60), 'doce letras.']];
  const libro = read(
    escribirHojas(
      [
        { nombre, filas },
        { nombre, filas },
      ],
      'xlsx',
    ),
    { cellStyles: true },
  );
  // Forbidden characters become spaces and the name is cut to 31; the second gives up two
  // characters to fit ' 2'.
  expect(libro.SheetNames).toEqual(['Ventas 1 12   todas  y además l', 'Ventas 1 12   todas  y además 2']);
  const anchos = Object.values(libro.Sheets)[0]?.['!cols']?.map(({ width }) => Math.floor(width ?? 0));
  // Length plus two, between 10 and 48: 5 rises to 10, 62 drops to 48, and 12 gives 14.
  expect(anchos).toEqual([10, 48, 14]);
});

test('las columnas se llaman como en Excel', () => {
  expect([0, 25, 26, 52, 701].map(letraDeColumna)).toEqual(['A', 'Z', 'AA', 'BA', 'ZZ']);
});

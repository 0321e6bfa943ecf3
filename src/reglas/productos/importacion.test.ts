/*
 * Runs the import of a product sheet from loose cells up to finished products. The early cases
 * check how numbers, units and headings are read. The middle ones send rows through `revisar`,
 * which sets them under a fixed heading row and against a small catalogue, so states, warnings and
 * totals can be compared. The last two turn reviewed rows into products, one of them starting from
 * the downloadable template.
 */
import { describe, expect, it } from 'vitest';
import { deCorrido } from '../../base/deCorrido.ts';
import {
  detectarEncabezados,
  ejemplosDeColumnas,
  type Hoja,
  leerNumeroDeHoja,
  unidadDeCelda,
} from './hojaDeCalculo.ts';
import { PLANTILLA_IMPORTACION } from './importacion.datos.ts';
import { avisosParaLeer, productoDeFila, revisarFilasImportacion } from './importacion.ts';

// A lone comma followed by three digits groups thousands, so "1,234" is 1234, but with one or two
// digits it marks decimals, so "12,5" is 12.5. A lone dot is decimal even before three digits.
// When both appear, the last one marks the decimals. Whatever is not clearly a number gives null,
// not zero.
it.each([
  ['$1,234.50', 1234.5],
  ['1.234,50', 1234.5],
  ['12,5', 12.5],
  ['12,50', 12.5],
  ['1,234', 1234],
  ['1.234', 1.234],
  ['1.234.567', null],
  ['-3', -3],
  ['1.5E+03', 1500],
  ['N/A', null],
  [' ', null],
  [18.5, 18.5],
  [Number.NaN, null],
  [true, null],
])('la celda %j vale %s', (celda, numero) => {
  expect(leerNumeroDeHoja(celda)).toBe(numero);
});

it('entiende en qué se vende', () => {
  // An empty cell, an unknown unit and a longer phrase such as "kilo y medio" all fall back to
  // pieza.
  const unidades = ['KGS.', 'a granel', 'Lt', 'mts', '', 'caja', 'kilo y medio'].map(unidadDeCelda);
  expect(unidades).toEqual(['kilo', 'kilo', 'litro', 'metro', 'pieza', 'pieza', 'pieza']);
});

describe('títulos de la hoja', () => {
  it('los encuentra aunque haya un rótulo arriba', () => {
    // The label and the blank row push the headings to index 2, counted from zero. "Precio" comes
    // twice: the first column keeps the field, and the second still counts among the four columns.
    const hoja = [['Abarrotes Lupita'], [], ['Producto', 'PRECIO', 'Cantidad', 'Precio'], ['Atún', 25, 3]];
    expect(detectarEncabezados(hoja)).toEqual({
      filaTitulos: 2,
      mapa: { nombre: 0, precio: 1, existencia: 2 },
      columnas: 4,
      titulos: ['Producto', 'PRECIO', 'Cantidad', 'Precio'],
    });
  });

  it('los reconoce abreviados: sin el código nada se podría escanear, y sin la existencia, vender', () => {
    const titulos = ['No.', 'Cód. Barras', 'ARTÍCULO', 'Precio Público', 'Costo s/IVA', 'U/M', 'Cant.'];
    const mapa = { codigo: 1, nombre: 2, precio: 3, costo: 4, unidad: 5, existencia: 6 };
    expect(detectarEncabezados([titulos]).mapa).toEqual(mapa);
    // `with` returns a copy, so only this check sees "P. COSTO" and the map must come out the
    // same.
    expect(detectarEncabezados([titulos.with(4, 'P. COSTO')]).mapa).toEqual(mapa);
  });

  // A name alone, a price without a name, or a row of data is not enough. The -1 matters because
  // the review starts at `filaTitulos + 1`, which is then the very first row.
  it.each([[['Nombre']], [['Precio', 'Costo']], [['Atún', 25]]])('%j no son títulos', (fila) => {
    expect(detectarEncabezados([fila])).toMatchObject({ filaTitulos: -1, mapa: {}, titulos: [] });
  });

  it('sin títulos conocidos, cada columna se reconoce por lo que trae', () => {
    // The label on top stays out of the examples, and blank cells are skipped: the third column,
    // with no heading, is known only by its 180.
    const hoja = [['Lista de Chuy'], [], ['Cosa', 'A cómo la doy'], ['Arroz', 28.5], ['Huevo', '', 180]];
    expect(ejemplosDeColumnas(hoja, detectarEncabezados(hoja))).toEqual([
      'Cosa, Arroz',
      'A cómo la doy, 28.5',
      '180',
    ]);
  });
});

/**
 * The headings take index 0, so without `renglones` the first row given is number 2. The spaces
 * around p1's code check that catalogue codes are trimmed, and p2 is the one withdrawn from sale.
 */
const revisar = (filas: Hoja, renglones?: number[]) => {
  const revision = revisarFilasImportacion(
    {
      matriz: [['Nombre', 'Código', 'Precio', 'Costo', 'Existencia', 'Categoría', 'Unidad'], ...filas],
      renglones,
      filaTitulos: 0,
      mapa: { nombre: 0, codigo: 1, precio: 2, costo: 3, existencia: 4, categoria: 5, unidad: 6 },
    },
    {
      productos: [
        { id: 'p1', nombre: 'Café Soluble', codigo: ' 0123 ' },
        { id: 'p2', nombre: 'Vela', codigo: null },
      ],
      categorias: [{ id: 'lacteos', nombre: 'Lácteos' }],
      deBaja: new Set(['p2']),
    },
  );
  // The review is a generator that pauses before each row; this runs it to the end and hands back
  // its summary.
  return deCorrido(revision);
};

describe('revisar las filas', () => {
  it('los códigos que Excel recortó no hacen repetidos a productos distintos', () => {
    // Both cut codes read the same, so keeping them would make Sal a repeat of Atún. They are
    // emptied before the comparison, with a warning. "3E5" has no plus sign and stays as a real
    // code.
    const { filas, nuevos } = revisar([
      ['Atún', '7.50106E+12', 25, 17],
      ['Sal', '7.50106E+12', 12, 8],
      ['Pila', '3E5', 12, 8],
    ]);
    expect(nuevos).toBe(3);
    expect(filas.map(({ codigo }) => codigo)).toEqual(['', '', '3E5']);
    expect(filas.map((fila) => avisosParaLeer(fila).length)).toEqual([1, 1, 0]);
  });

  it('un código es el mismo guardado como número o marcado como texto', () => {
    const { filas } = revisar([
      ['Atún', '7501055300075.0', 25, 17],
      ['Sal', "'0012345", 12, 8],
    ]);
    expect(filas.map(({ codigo }) => codigo)).toEqual(['7501055300075', '0012345']);
  });

  it('dice el renglón de la hoja, aunque haya otros en blanco', () => {
    // `renglones` runs parallel to the whole matrix, headings included: 1 is theirs, 4 is Atún's
    // and 9 is Sal's.
    expect(revisar([['Atún'], ['Sal']], [1, 4, 9]).filas.map(({ renglon }) => renglon)).toEqual([4, 9]);
  });

  // Rows with errors do not get the cost warnings, which is why the nameless row has none. "CAFE
  // soluble" matches p1 by name despite accent, case and double space; "01 23" matches it by code
  // once its space is removed. The order of the messages counts, since the arrays are compared
  // item by item.
  it.each([
    [['Atún', '', 25, 17, 3], 'nuevo', [], []],
    [
      ['', '', '', '', -1],
      'error',
      ['no tiene nombre', 'no tiene precio de venta', 'la existencia es negativa'],
      [],
    ],
    [['Atún', '', 10_000_000, 17], 'error', ['el precio no es una cifra razonable'], []],
    [['Atún', '', 9_999_999, 17], 'nuevo', [], []],
    [['Atún', '', 0, -2], 'error', ['el precio de venta no es mayor que cero', 'el costo es negativo'], []],
    [['CAFE  soluble', '', 25, 17], 'repetido', [], []],
    [['Otro', '01 23', 25, 17], 'repetido', [], []],
    [
      ['vela', '', 5, 3],
      'repetido',
      [],
      ['Está dado de baja: ponlo en venta desde Dar de baja › Aún en almacén.'],
    ],
    [['Atún', '', 25, 30], 'nuevo', [], ['el costo es mayor que el precio de venta']],
    [
      ['Atún', '', 25, '', 3.7],
      'nuevo',
      [],
      [
        'la existencia trae decimales y se vende por pieza: se redondea hacia abajo',
        'no trae costo: su ganancia no se podrá calcular hasta que se lo pongas',
      ],
    ],
  ])('%j es %s', (fila, estado, errores, avisos) => {
    expect(revisar([fila]).filas).toMatchObject([{ renglon: 2, estado, errores, avisos }]);
  });

  // A total is dropped only in the last written row, so the blank row after the first one does not
  // protect it. Code and name are tested joined together: "Total:" is caught in either column,
  // while a barcode in front makes it a product.
  it.each([
    ['el total no es un producto', [['TOTAL', '', 37, 25, 8], [' ']], ['Atún']],
    ['tampoco si su letrero quedó en la columna del código', [['', 'Total:', 37, 25, 8]], ['Atún']],
    ['con código sí lo es', [['Total', '7501055300075', 62, 50, 8]], ['Atún', 'Total']],
    [
      'solo el último renglón suma la hoja',
      [
        ['Total', '', 62],
        ['Sal', '', 12],
      ],
      ['Atún', 'Total', 'Sal'],
    ],
  ])('%s', (_, ultimas, nombres) => {
    const { filas } = revisar([['Atún', '', 25, 17, 3], ...ultimas]);
    expect(filas.map(({ nombre }) => nombre)).toEqual(nombres);
  });

  it('salta las vacías, cuenta las demás y junta las categorías nuevas', () => {
    // The second Crema repeats by name and Queso by code A1. Concha is new but has no cost, hence
    // the one warning. Bolillo takes the spelling "Panadería" from Concha, and "Fantasma" is not
    // collected because its row has an error. The blank row still uses up number 3.
    const resumen = revisar([
      ['Crema', 'A1', 38, 28, 23.9999999, 'LACTEOS'],
      [null, ' '],
      ['Crema', '', 38, 28],
      ['Queso', 'A1', 150, 110],
      ['Concha', '', 8, '', 5, 'Panadería'],
      ['Bolillo', '', 3, 2, 5, 'panaderia'],
      ['Sin precio', '', '', '', '', 'Fantasma'],
    ]);
    expect(resumen).toMatchObject({ nuevos: 3, repetidos: 2, conError: 1, conAviso: 1 });
    expect(resumen.categoriasNuevas).toEqual(['Panadería']);
    expect(resumen.filas[4]!.categoriaNueva).toBe('Panadería');
    expect(resumen.filas[0]).toMatchObject({ existencia: 24, categoriaId: 'lacteos', categoriaNueva: null });
    expect(resumen.filas.map((f) => f.renglon)).toEqual([2, 4, 5, 6, 7, 8]);
  });
});

it('la plantilla se importa tal como se descarga', () => {
  const encabezados = detectarEncabezados(PLANTILLA_IMPORTACION);
  const hoja = { matriz: PLANTILLA_IMPORTACION, ...encabezados };
  const { filas } = deCorrido(revisarFilasImportacion(hoja, { productos: [], categorias: [] }));
  // The category is passed by hand for every row; `productoDeFila` does not look at the one found
  // in the review.
  const [refresco, queso] = filas.map((fila) => productoDeFila(fila, 'bebidas'));
  expect(refresco).toMatchObject({
    nombre: 'Coca-Cola 600ml',
    codigo: '7501055300075',
    categoria: 'bebidas',
    precio: 18,
    costo: 13.5,
    stock: 24,
    minimo: 0,
    unidad: 'pieza',
    empaque: null,
    compra: { unidad: 'pieza', precioUnidad: 13.5 },
  });
  // Sold by the kilo, the 3.5 is kept; by the piece it would have been rounded down to 3.
  expect(queso).toMatchObject({ unidadMedida: 'kilo', stock: 3.5, venta: { modos: ['peso_exacto'] } });
});

it('sin costo el producto entra en cero, no en un costo inventado', () => {
  // The form receives 1 as the amount paid because it does not take a free purchase, and the real
  // cost, 0, is put back afterwards in all three places. The minimum is added by hand since this
  // sheet maps no such column.
  const [fila] = revisar([['Atún', '', 25]]).filas;
  const producto = productoDeFila({ ...fila!, minimo: 4 }, null);
  expect(producto).toMatchObject({ costo: 0, costoProveedor: 0, compra: { precioUnidad: 0 }, minimo: 4 });
});

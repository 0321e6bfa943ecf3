/*
 * Checks the full product form from typed text to final figures. formularioCompletoVacio fills in
 * the fields a test leaves out, calcularProductoCompleto derives stock, cost, price, minimum and
 * selling options, and productoDeFormularioCompleto turns form and result into the product to
 * save. That last step needs the same form the calculation was made from. The second group covers
 * named selling forms, including when one of them keeps the product from being valid.
 */
import { describe, expect, it } from 'vitest';
import type { FormaPorEditar } from './formasDeVenta.ts';
import {
  calcularProductoCompleto,
  type FormularioProducto,
  formularioCompletoVacio,
  productoDeFormularioCompleto,
} from './formularioCompleto.ts';

const config = {
  precios: { margenObjetivo: 30 },
  inventario: { rojo: 5, amarillo: 15, diasCobertura: 7 },
};
const calcular = (campos: Partial<FormularioProducto>) =>
  calcularProductoCompleto(formularioCompletoVacio(campos), config);

/**
 * A purchase of 2 × 24 + 3 = 51 pieces for 612, that is, 12 per piece.
 */
const caja: Partial<FormularioProducto> = {
  nombre: 'Refresco',
  contiene: '24',
  bultos: '2',
  sueltas: '3',
  pagado: '612',
};
const costal: Partial<FormularioProducto> = {
  nombre: 'Papa',
  unidadCompra: 'costal',
  unidadContenido: 'kilo',
  contiene: '50',
  base: 'kilo',
  modos: ['peso_exacto', 'fraccion_rapida'],
  bultos: '1',
  pagado: '970',
};

describe('formulario completo', () => {
  it('de dos cajas y tres sueltas salen existencia, costo, precio y mínimo', () => {
    // The price aims at a 30 % margin: 12 / 0.7 = 17.14, and the suggestion ends at 17.5. It
    // becomes the price because nobody has touched that box.
    expect(calcular(caja)).toMatchObject({
      unidades: 51,
      costoUnitario: 12,
      precioSugerido: 17.5,
      precio: 17.5,
      bajoObjetivo: false,
      minimoFinal: 24,
      razonMinimo: 'lo que trae una caja',
      valido: true,
    });
    // At 17 the margin is 5 / 17, about 29.4 %, just short of the target of 30.
    expect(calcular({ ...caja, precio: '17', precioTocado: true }).bajoObjetivo).toBe(true);
  });

  it('sin saber qué trae la caja solo cuentan las sueltas', () => {
    const f = formularioCompletoVacio({ ...caja, contiene: '', pagado: '36' });
    const c = calcularProductoCompleto(f, config);
    // With unknown contents the two boxes add nothing, so the 36 paid is divided among the 3 loose
    // pieces. The product is still valid.
    expect(c).toMatchObject({ factor: 0, unidades: 3, costoUnitario: 12, hayAuto: false, valido: true });
    expect(productoDeFormularioCompleto(f, c)).toMatchObject({
      compra: { unidad: 'caja', contiene: null, precioUnidad: 36 },
      empaque: null,
    });
  });

  it('un costal vale por lo que pesó, no por lo que dicen que trae', () => {
    const f = formularioCompletoVacio({ ...costal, pesoReal: '48.5' });
    const c = calcularProductoCompleto(f, config);
    // The 970 paid is divided by the 48.5 kilos weighed, which gives 20 per kilo; dividing by the
    // declared 50 would give 19.4. The difference is -1.5 kilos, or -3 % of what was declared.
    expect(c).toMatchObject({ unidades: 48.5, diferenciaPeso: -1.5, diferenciaPct: -3, costoUnitario: 20 });
    // Stock takes the real weight, while empaque keeps the declared 50. The half price is saved as
    // null even though its option below is charged at 14.5.
    expect(productoDeFormularioCompleto(f, c)).toMatchObject({
      unidad: 'kg',
      stock: 48.5,
      pesaje: { declarado: 50, pesado: 48.5 },
      empaque: { nombre: 'costal', contiene: 50 },
      precioMedio: null,
      modosVenta: ['kg', 'medio'],
    });
    expect(c.opciones.map((o) => [o.etiqueta, o.precio])).toEqual([
      ['1 kilo a 29', 29],
      ['Medio kilo', 14.5],
      ['Cuarto kilo', 7.25],
      ['Tres cuartos kilo', 21.75],
    ]);
  });

  // Daily sales times days of cover, rounded up: 0.3 × 7 = 2.1 becomes 3 pieces, and 0.01 × 7 =
  // 0.07 becomes 0.1 kilos. With the automatic minimum off and its box blank the result is 0,
  // though the reason is still reported.
  it.each([
    [{ ...caja, ventaDiaria: '0.3' }, 3, '0.3 pz al día por 7 días de cobertura'],
    [{ ...costal, ventaDiaria: '0.01' }, 0.1, '0.01 kg al día por 7 días de cobertura'],
    [{ ...caja, unidadCompra: 'pieza', minimo: '4' }, 4, null],
    [{ ...caja, minimoAuto: false, minimo: '' }, 0, 'lo que trae una caja'],
  ])('mínimo de %j: %s', (campos, minimoFinal, razonMinimo) => {
    expect(calcular(campos)).toMatchObject({ minimoFinal, razonMinimo });
  });

  it('1.1 piezas al día por 10 días son 11, no 12', () => {
    const diez = { inventario: { ...config.inventario, diasCobertura: 10 } };
    const f = formularioCompletoVacio({ ...caja, ventaDiaria: '1.1' });
    // A product that is already whole must not gain a piece when rounding up: 1.1 × 10 stays at
    // 11.
    expect(calcularProductoCompleto(f, diez).minimoAuto).toBe(11);
  });

  it('lo suelto que se vende por dinero puede ir sin precio; lo demás no', () => {
    // Marking the price as touched is what makes the blank count; otherwise the suggested price
    // would take its place.
    const sinPrecio = { precio: '', precioTocado: true };
    expect(calcular({ ...costal, ...sinPrecio }).valido).toBe(false);
    expect(calcular({ ...costal, ...sinPrecio, modos: ['peso_exacto', 'monto_pesos'] }).valido).toBe(true);
    // Selling by money does not excuse a missing price when the base unit is the piece.
    expect(calcular({ ...caja, ...sinPrecio, modos: ['monto_pesos'] }).valido).toBe(false);
  });
});

describe('formas de venta con nombre', () => {
  const huevo: Partial<FormularioProducto> = {
    ...caja,
    unidadCompra: 'tapa',
    contiene: 30,
    precio: 3,
    precioTocado: true,
    modos: ['monto_pesos'],
  };
  const forma = (campos: Partial<FormaPorEditar>): FormaPorEditar => ({
    id: 'f1',
    nombre: 'Media tapa',
    cantidad: '',
    deCompra: null,
    precio: '',
    ...campos,
  });

  it('media tapa lleva 15 y cuesta 15 veces la pieza', () => {
    // Half of a tapa of 30 is 15 pieces, and at 3 each the form costs 45.
    const c = calcular({ ...huevo, formas: [forma({ deCompra: 0.5 })] });
    expect(c.formas[0]).toMatchObject({ cantidadBase: 15, precio: 45, problema: null });
    // The form brings in unidad_entera, which was not among the chosen modes, because named forms
    // are saved under the unit's own mode.
    expect(c.modos).toEqual(['unidad_entera', 'monto_pesos']);
    expect(c.opciones.at(-1)).toMatchObject({ modo: 'unidad_entera', forma: 'f1', precio: 45 });
  });

  // The first row has nothing but a blank name, so it counts as untouched and is no problem. In
  // the last one, the typed 0 is not replaced by the automatic 2 × 3 = 6.
  it.each([
    [{ nombre: ' ' }, null],
    [{ nombre: '', precio: '5' }, 'Ponle un nombre.'],
    [{}, 'Di cuánto lleva.'],
    [{ cantidad: '1.5' }, 'En piezas enteras.'],
    [{ cantidad: '2', precio: '0' }, 'Ponle precio.'],
  ])('%j: %s', (campos, problema) => {
    const c = calcular({ ...huevo, formas: [forma(campos)] });
    expect(c.formas[0]?.problema).toBe(problema);
    expect(c.valido).toBe(problema === null);
    // An untouched form leaves the product valid, but it is not among the valid forms either.
    expect(c.formasValidas).toEqual([]);
  });
});

/*
 * Checks the short form from its typed fields to the money it ends up discounting. The first
 * tables compare the sentence or problem shown for piece and bulk sales, and the middle block
 * compares validity texts with the days they produce. The last block converts a form into a
 * promotion and runs it through the engine, so the wording and the charge cannot drift apart
 * unnoticed. The cases start from the empty form and change a few fields, which means its default
 * values take part in the expected results.
 */
import { describe, expect, it } from 'vitest';
import { preciosPorParte, preciosPorParteVacios } from '../productos/preciosPorParte.ts';
import { aplicaElDia } from './calendario.ts';
import { buscar } from './ejemplos.prueba.ts';
import {
  type PromoSimple,
  promocionDeFormaSimple,
  promoSimpleVacia,
  revisarPromoSimple,
  tiposPromoPara,
} from './formaSimple.ts';
import { aplicarPromociones } from './motor.ts';
import { cuandoDeVigencia, textoDeVigencia, type Vigencia } from './vigencia.ts';

const HOY = '2026-04-10';
/**
 * The whole kilo carries the typed price and the other parts derive from it: at 30, half a kilo
 * normally costs $15.00. `mas` is spread last so that a case can override parts, even `entero`.
 */
const porKilo = (valor: string | null, mas: object = {}) =>
  preciosPorParte('kilo', { ...preciosPorParteVacios(), entero: { valor, fuera: false }, ...mas });
const precios = porKilo('30');

const pieza = { venta: 'pieza', medida: null, precio: '18', precios } as const;
const suelto = { venta: 'suelto', medida: 'kilo', precio: '', precios } as const;
/**
 * Flattens the result to one string so a table can expect a sentence or a problem alike. A null
 * passes through untouched, and `cuando` is dropped because validity has its own tests.
 */
const revisar = (cambios: Partial<PromoSimple>, venta: Parameters<typeof revisarPromoSimple>[1]) => {
  const revision = revisarPromoSimple({ ...promoSimpleVacia(HOY), ...cambios }, venta);
  return revision && ('problema' in revision ? revision.problema : revision.texto);
};

// Some rows lean on the defaults: 'paquete' has 3 pieces, so $45.00 is set against 3 × $18.00 =
// $54.00. With '100' the default pay of 3 is lower, yet leerNxM refuses the pair and the same
// message comes out. 'regalo' gives null because it is a bulk type, not an invalid piece
// promotion.
it.each<[Partial<PromoSimple>, string | null]>([
  [{ tipo: '2x1' }, 'El cliente paga $18.00 por 2 piezas; normalmente, $36.00.'],
  [{ tipo: 'nxm', lleva: '4', paga: '4' }, 'Tiene que pagar menos piezas de las que se lleva.'],
  [{ tipo: 'nxm', lleva: '100' }, 'Tiene que pagar menos piezas de las que se lleva.'],
  [{ tipo: 'paquete', piezas: '1', valor: '5' }, 'El paquete lleva 2 piezas o más.'],
  [{ tipo: 'paquete', valor: '45' }, 'El cliente paga $45.00 por 3 piezas; normalmente, $54.00.'],
  [{ tipo: 'precio' }, 'Escribe el precio de la promoción.'],
  [{ tipo: 'precio', valor: '18' }, 'Esa promoción no le baja el precio al cliente.'],
  [{ tipo: 'descuento', pct: '100' }, 'El descuento va de 1 a 99 %.'],
  [{ tipo: 'descuento', pct: '10' }, 'El cliente paga $16.20 por cada pieza; normalmente, $18.00.'],
  [{ tipo: 'regalo' }, null],
  [{}, null],
])('por pieza %j: %s', (cambios, texto) => {
  expect(revisar(cambios, pieza)).toBe(texto);
});

it('sin precio al público no se puede dar el ejemplo', () => {
  expect(revisar({ tipo: '2x1' }, { ...pieza, precio: '' })).toBe('Escribe primero el precio al público.');
});

// Without `parte` the first active measure is used, here the whole kilo. Half a kilo at 15 is
// rejected because it equals half of 30, while 12.5 really lowers it.
it.each<[Partial<PromoSimple>, string]>([
  [{ tipo: 'regalo' }, 'Elige cuánto se lleva gratis.'],
  [{ tipo: 'regalo', parte: 'medio', regalo: 'entero' }, 'Lo que se regala no puede ser más de lo que paga.'],
  [{ tipo: 'regalo', regalo: 'medio' }, 'Lleva 1 kilo y se lleva medio kilo gratis.'],
  [{ tipo: 'precio', parte: 'medio', valor: '15' }, 'Esa promoción no le baja el precio al cliente.'],
  [{ tipo: 'precio', parte: 'medio', valor: '12.5' }, 'Medio kilo a $12.50; normalmente, $15.00.'],
  [{ tipo: 'volumen', desde: '3' }, 'Escribe desde cuántos kg y a cómo.'],
  [{ tipo: 'volumen', desde: '3', valor: '26' }, 'Desde 3 kg, el kilo a $26.00.'],
  [{ tipo: 'descuento', pct: '10' }, '10 % menos en todo lo que se lleve de este producto.'],
])('suelto %j: %s', (cambios, texto) => {
  expect(revisar(cambios, suelto)).toBe(texto);
});

it('lo que no tiene precio fijo no tiene promociones', () => {
  const fuera = { valor: null, fuera: true };
  // With the three parts left out of fixed pricing the product counts as `libre`, so even a
  // well-formed 10 % discount has nothing to review.
  const libre = porKilo(null, { entero: fuera, medio: fuera, cuarto: fuera });
  expect(revisar({ tipo: 'descuento', pct: '10' }, { ...suelto, precios: libre })).toBeNull();
  expect(tiposPromoPara('suelto', 'litro').map((t) => t.nota)).toEqual([
    '1 litro y otro gratis',
    'en una medida',
    'en %',
    'desde tantos L',
  ]);
});

/**
 * Starts from the 'siempre' mode beginning on HOY, so each case states just the fields its mode
 * needs.
 */
const vigencia = (cambios: Partial<Vigencia>): Vigencia => ({
  ...promoSimpleVacia(HOY).vigencia,
  ...cambios,
});

describe('cuándo aplica', () => {
  // The third column holds the concrete days computed from HOY. Day 31 skips April, which has 30
  // days, and lands on May 31; day 5 stays on April 5 even though HOY is already the 10th.
  it.each<[Partial<Vigencia>, string, string[]]>([
    [{ modo: 'dias', dias: '1' }, 'Solo el 10 de abril.', [HOY]],
    [
      { modo: 'dias', inicio: '2026-10-31', dias: '3' },
      'Del 31 de octubre al 2 de noviembre, y se acaba.',
      ['2026-10-31', '2026-11-01', '2026-11-02'],
    ],
    [
      { modo: 'mes', diaMes: '31' },
      'El día 31 de cada mes; los meses que no lo tienen, no aplica.',
      ['2026-05-31'],
    ],
    [{ modo: 'mes', diaMes: '5' }, 'El día 5 de cada mes.', ['2026-04-05']],
  ])('%j', (cambios, texto, dias) => {
    expect(textoDeVigencia(vigencia(cambios))).toEqual({ texto });
    expect(cuandoDeVigencia(vigencia(cambios), HOY).dias).toEqual(dias);
  });

  it('una semana al año son siete días que se repiten', () => {
    // Both values are zero-based text: month '11' is December and week '0' is the first. That week
    // covers days 1 to 7, so December 8 falls outside it.
    const primera = vigencia({ modo: 'anio', mes: '11', semanaMes: '0' });
    expect(textoDeVigencia(primera)).toEqual({ texto: 'La primera semana de diciembre, cada año.' });
    const cuando = cuandoDeVigencia(primera, HOY);
    expect(['2026-12-01', '2027-12-07', '2027-12-08'].map((dia) => aplicaElDia(cuando, dia))).toEqual([
      true,
      true,
      false,
    ]);
  });

  // Several problems come from blanks in the default form: `semana` is an empty list, and
  // `semanaMes` is empty when only the month is given.
  it.each<[Partial<Vigencia>, string]>([
    [{ modo: 'dias', inicio: '' }, 'Elige cuándo empieza.'],
    [{ modo: 'dias', dias: '367' }, 'Di cuántos días dura: de 1 a 366.'],
    [{ modo: 'semana' }, 'Elige qué días de la semana.'],
    [{ modo: 'mes', diaMes: '32' }, 'Elige un día del 1 al 31.'],
    [{ modo: 'anio', mes: '3' }, 'Elige la semana y el mes.'],
  ])('%j: %s', (cambios, problema) => {
    expect(textoDeVigencia(vigencia(cambios))).toEqual({ problema });
  });
});

describe('la promoción que se guarda cobra lo que la forma anunció', () => {
  // The last two columns are the quantity sold and the expected saving in cents. Six pieces at 3
  // for $45.00 save 10800 − 9000 = 1800; one kilo of jamon lists at 2555 and two halves at $10.00
  // cost 2000, leaving 555.
  it.each<['pieza' | 'suelto', Partial<PromoSimple>, string, number, number]>([
    ['pieza', { tipo: '3x2' }, 'sprite', 3, 1800],
    ['pieza', { tipo: 'nxm', lleva: '5', paga: '3' }, 'sprite', 5, 3600],
    ['pieza', { tipo: 'paquete', piezas: '3', valor: '45' }, 'sprite', 6, 1800],
    ['pieza', { tipo: 'precio', valor: '15' }, 'sprite', 2, 600],
    ['suelto', { tipo: 'regalo', parte: 'medio', regalo: 'cuarto' }, 'jamon', 0.75, 639],
    ['suelto', { tipo: 'precio', parte: 'medio', valor: '10' }, 'jamon', 1, 555],
    ['suelto', { tipo: 'volumen', desde: '2', valor: '20' }, 'jamon', 2.5, 1388],
    ['suelto', { tipo: 'descuento', pct: '10' }, 'jamon', 0.25, 64],
  ])('%s %j', (venta, cambios, productoId, cantidad, ahorroC) => {
    const p = { ...promoSimpleVacia(HOY), ...cambios };
    const promocion = promocionDeFormaSimple({ p, id: 'pm', productoId, venta, precios, hoy: HOY });
    // The list amount comes from the catalogue price of the example product, not from `precios`,
    // which only serves to pick the measure while the form is converted.
    const listaC = Math.round((buscar(productoId)?.precio ?? 0) * cantidad * 100);
    const lineas = [{ uid: 'l', productoId, cantidad, listaC, ahorroC: 0 }];
    // Date counts months from zero, so this is noon on June 1, local time.
    const ahora = new Date(2026, 5, 1, 12).getTime();
    expect(aplicarPromociones(lineas, buscar, [promocion], ahora).porLinea.get('l')?.ahorroC).toBe(ahorroC);
  });
});

/*
 * Covers the unit catalogue together with the functions that convert, name and count with it.
 * Tables of cases check conversion factors, the purchase breakdown and its refusal messages, so
 * changing a label or an equivalence in the data can break them. The last tests cover older
 * product records and the reading of typed numbers.
 */
import { describe, expect, it } from 'vitest';
import { plural } from '../../base/texto.ts';
import {
  factorEntreUnidades,
  modosParaUnidad,
  numeroNoNegativo,
  piramideDeCompra,
  redondearMilesimas,
  suenaFemenino,
  UNIDADES_MEDIDA,
  unidadBaseDeUnidad,
  unidadBaseProducto,
  unidadDe,
} from './unidades.ts';

describe('unidades de medida', () => {
  it('son 35 y la de respaldo es la pieza', () => {
    expect(UNIDADES_MEDIDA).toHaveLength(35);
    // gruesa is not in the catalogue, so it falls back to pieza.
    expect(unidadDe('gruesa').id).toBe('pieza');
  });

  it('por su puro nombre se sabe si son cuántas o cuántos, y cómo se dicen varias', () => {
    // suelto is left out because its label is not a plural.
    const seCuentan = UNIDADES_MEDIDA.filter(({ suelto }) => !suelto);
    expect(['Cajas', 'Cartones', 'Bolsa de medio'].map(suenaFemenino)).toEqual([true, false, true]);
    expect(seCuentan.map(({ singular }) => [suenaFemenino(singular), plural(singular)])).toEqual(
      seCuentan.map(({ genero, label }) => [genero === 'f', label.toLowerCase()]),
    );
  });

  // caja to caja is 1 because identical units return before any root is sought; caja to pieza is
  // null because a container has no root.
  it.each([
    ['taco', 'pieza', 200],
    ['libra', 'kilo', 0.453592],
    ['pieza', 'docena', 1 / 12],
    ['kilo', 'litro', null],
    ['caja', 'caja', 1],
    ['caja', 'pieza', null],
    ['gruesa', 'pieza', null],
  ])('una unidad de %s en %s: %s', (a, b, factor) => {
    expect(factorEntreUnidades(a, b)).toBe(factor);
  });

  it('cada unidad se cuenta en una de las cuatro bases', () => {
    const bases = ['docena', 'gramo', 'galon', 'rollo', 'costal', 'suelto', 'nada'].map(unidadBaseDeUnidad);
    expect(bases).toEqual(['pieza', 'kilo', 'litro', 'metro', 'kilo', 'pieza', 'pieza']);
    expect(modosParaUnidad('kilo').map((m) => m.id)).toEqual([
      'peso_exacto',
      'monto_pesos',
      'fraccion_rapida',
    ]);
  });

  // The factor is rounded to thousandths but the steps are not: a libra gives 0.454 next to
  // 0.453592 kilo. suelto ignores the 9 piezas and yields a single step in the stock unit.
  it.each([
    ['caja', 2, 'docena', 'pieza', 24, '1 caja, 2 docena, 24 pieza'],
    ['taco', '', null, 'pieza', 200, '1 taco, 10 cajetilla, 200 pieza'],
    ['libra', '', null, 'kilo', 0.454, '1 libra, 453.592 gramo, 0.453592 kilo'],
    ['costal', '50', 'kilo', 'kilo', 50, '1 costal, 50 kilo'],
    ['suelto', 9, 'pieza', 'litro', 1, '1 litro'],
  ])(
    'comprar en %s (%s %s) contando en %s',
    (unidadCompra, contiene, unidadContenido, unidadBase, factor, desglose) => {
      const piramide = piramideDeCompra({ unidadCompra, contiene, unidadContenido, unidadBase });
      if (!piramide.ok) throw new Error(piramide.porque);
      expect(piramide.factor).toBe(factor);
      expect(piramide.pasos.map((p) => `${p.cantidad} ${p.unidad}`).join(', ')).toBe(desglose);
    },
  );

  // The stock unit is checked before the contents, so docena is refused although 2 piezas is a
  // valid content.
  it.each([
    ['caja', 0, 'pieza', 'pieza', 'Falta cuántas piezas trae una caja.'],
    ['porron', 20, 'litro', 'kilo', 'Litros y kilos no son la misma clase de medida.'],
    ['litro', '', null, 'kilo', 'No se puede pasar de litros a kilos.'],
    ['caja', 2, 'pieza', 'docena', 'El inventario no se puede llevar en docenas.'],
    ['', 2, 'pieza', 'pieza', 'Falta decir en qué llega o en qué se cuenta.'],
  ])(
    'no se puede comprar en «%s» (%s %s) contando en %s',
    (unidadCompra, contiene, unidadContenido, unidadBase, porque) => {
      // A partial match, since the missing-contents refusal also carries `pide`.
      expect(piramideDeCompra({ unidadCompra, contiene, unidadContenido, unidadBase })).toMatchObject({
        ok: false,
        porque,
      });
    },
  );

  it('sabe en qué se cuenta un producto guardado con los campos de antes', () => {
    // `inventario` wins over `unidadMedida`, which wins over `granel` and `unidad`. A value that
    // is not a base unit, such as docena, is skipped.
    const bases = [
      { unidad: 'kg' },
      { unidad: 'kg', granel: true, unidadMedida: 'litro' },
      { unidadMedida: 'kilo', inventario: { unidadBase: 'metro' } },
      { inventario: { unidadBase: 'docena' } },
      null,
    ].map(unidadBaseProducto);
    expect(bases).toEqual(['kilo', 'litro', 'metro', 'pieza', 'pieza']);
  });

  it('lee lo tecleado y redondea a la milésima', () => {
    expect(['12.5 kg', ' 1e3', '-3', 'abc', null, Infinity].map(numeroNoNegativo)).toEqual([
      12.5, 1000, 0, 0, 0, 0,
    ]);
    // Halves go up, so 62.5 thousandths become 63 and -62.5 become -62. NaN gives 0, and so does
    // -0.0001, without a negative zero.
    expect([0.0625, -0.0625, -0.0001, Number.NaN].map(redondearMilesimas)).toEqual([0.063, -0.062, 0, 0]);
  });
});

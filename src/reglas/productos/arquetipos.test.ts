/*
 * Checks each factory product archetype against the unit and category rules, so that one added
 * with an impossible purchase, mode or category fails under its own name.
 */
import { expect, it } from 'vitest';
import { CATEGORIAS_DE_FABRICA } from '../configuracion/categorias.ts';
import { ARQUETIPOS_PRODUCTO } from './arquetipos.datos.ts';
import { modosParaUnidad, piramideDeCompra } from './unidades.ts';

it.each(ARQUETIPOS_PRODUCTO)('$que se puede comprar, contar, vender y acomodar', (arquetipo) => {
  const { unidad, unidadContenido, contieneTipico } = arquetipo.compra;
  const compra = { unidadCompra: unidad, unidadContenido, contiene: contieneTipico };
  expect(piramideDeCompra({ ...compra, unidadBase: arquetipo.base }).ok).toBe(true);
  // The unit may offer more modes than the archetype lists, but none of those listed may be
  // missing.
  expect(modosParaUnidad(arquetipo.base).map((m) => m.id)).toEqual(
    expect.arrayContaining([...arquetipo.modos]),
  );
  const categoria = CATEGORIAS_DE_FABRICA.find((c) => c.id === arquetipo.categoria);
  expect(categoria).toBeDefined();
  if (arquetipo.sub) expect(categoria?.subs).toContain(arquetipo.sub);
});

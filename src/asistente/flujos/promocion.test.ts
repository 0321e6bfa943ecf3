/*
 * Checks that a promotion's wording, price and outcome agree with what the till charges, and that
 * removing one clears all that applies to the product. The cases open the flow through `poner` on
 * a small fixed catalogue, optionally with promotions from the separate Promociones list. Several
 * also carry the flow out and then inspect the shop's state.
 */
import { expect, it } from 'vitest';
import type { Promocion } from '../../base/tipos/promociones.ts';
import { promo } from '../../reglas/promociones/ejemplos.prueba.ts';
import { producto } from '../../reglas/proveedores/ejemplos.prueba.ts';
import { pedirFlujo } from './flujo.prueba.ts';
import { FLUJO_PROMOCION } from './promocion.ts';

/**
 * The first entry relies on the helper's defaults, which the tests below use as 'refresco' at
 * $15.00, and it already has a 2x1. Papas cost 10 and sell at 15; Queso is sold by weight.
 */
const PRODUCTOS = [
  producto({ promo: { tipo: '2x1', activa: true } }),
  producto({ id: 'papas', nombre: 'Papas', precio: 15, costo: 10 }),
  producto({ id: 'queso', nombre: 'Queso', unidad: 'kg', granel: true, precio: 160, costo: 100 }),
];
const poner = (productoId: string, previo: Record<string, unknown>, promociones: Promocion[] = []) =>
  pedirFlujo(FLUJO_PROMOCION, { productoId, ...previo }, { semillas: { productos: PRODUCTOS, promociones } });

// From $15: half is 7.50, two thirds is 10, 15% off is 12.75, and $40 over 3 pieces rounds to
// 13.33.
it.each([
  ['papas', { tipo: '2x1' }, '2x1', 7.5],
  ['papas', { tipo: '3x2' }, '3x2', 10],
  ['papas', { tipo: 'descuento', valor: 15 }, '−15%', 12.75],
  ['papas', { tipo: 'paquete', valor: 40, piezas: 3 }, '3 × $40.00', 13.33],
  ['queso', { tipo: 'precio', valor: 150 }, 'A $150.00', 150],
])('en %s, %o se lee %s y le sale a %s', (id, previo, etiqueta, efectivo) => {
  const flujo = poner(id, previo);
  expect(flujo.d()).toMatchObject({ etiqueta, efectivo, valido: true });
  expect(flujo.faltan()).toEqual([]);
});

// In order: 25 is above the normal 15; 45 / 3 equals it, which is no reduction; 2.5 is not a whole
// number of pieces; Papas has nothing to remove; Queso isn't sold by the piece. 'constructor' is a
// name every plain object inherits, so it must not pass for a deal.
it.each([
  ['papas', { tipo: 'precio', valor: 25 }],
  ['papas', { tipo: 'paquete', valor: 45, piezas: 3 }],
  ['papas', { tipo: 'paquete', valor: 20, piezas: 2.5 }],
  ['papas', { tipo: 'quitar' }],
  ['queso', { tipo: '2x1' }],
  ['queso', { tipo: 'constructor' }],
])('la caja no aplicaría en %s %o: no se sigue', (id, previo) => {
  expect(poner(id, previo).faltan()).toEqual(['tipo']);
});

/** De la lista de Promociones. */
const conPapas = promo('1 refresco, 1 papas', { productoId: 'refresco' }, { id: 'juntos' });
/**
 * A 40% cut that brings Papas from $15 to $9.
 */
const deVerano = promo('1 papas', { forma: 'rebaja', pct: '40' }, { id: 'verano', nombre: 'Verano' });

it('quitar la promoción quita también la que se puso en Promociones, y dice a quién más', async () => {
  // The paused promotion isn't counted among those the product has, so it must survive the
  // removal. The other one also involves Refresco, which loses it too.
  const flujo = poner('papas', { tipo: 'quitar' }, [conPapas, { ...deVerano, pausada: true }]);
  expect(flujo.d().tiene).toBe('«Compra 1 Refresco y 1 Papas y lleva 1 Refresco gratis»');
  expect(flujo.resumen()).toContain('También se quita en: Refresco');
  expect((await flujo.hacer()).mensaje).toBe(
    'Quité la promoción de Papas: vuelve a $15.00. También se quitó en Refresco.',
  );
  expect(flujo.t().promociones.map(({ id }) => id)).toEqual(['verano']);
});

// The till charges the lower of the two: 9 beats a special price of 12, while 8 and the 7.50 of a
// 2x1 beat 9.
it.each([
  // De $15.00, la de la lista cobra $9.00.
  [{ tipo: 'precio', valor: 12 }, 9],
  [{ tipo: 'precio', valor: 8 }, 8],
  [{ tipo: '2x1' }, 7.5],
])('con otra en Promociones, %o deja cada pieza en lo que cobra la caja: %s', async (previo, efectivo) => {
  const flujo = poner('papas', previo, [deVerano]);
  expect(flujo.d().efectivo).toBe(efectivo);
  expect((await flujo.hacer()).mensaje).toContain('Ya tiene «Verano»: la caja no las suma');
  const { t } = flujo;
  t().abrirCaja(100);
  // A 2x1 takes effect with two pieces, so the sale needs both before its subtotal can match.
  const cuantas = previo.tipo === '2x1' ? 2 : 1;
  t().agregar(t().getProducto('papas')!, cuantas);
  expect(t().totales.subtotal).toBe(efectivo * cuantas);
});

it('se dice lo que quedó: con su plazo, bajo el costo, o que no se pudo', async () => {
  const flujo = poner('papas', { tipo: '2x1' });
  flujo.contestar({ vigencia: 'hoy' });
  expect((await flujo.hacer()).mensaje).toBe(
    'Activé 2x1 en Papas solo hoy: al cliente le sale cada pieza en $7.50. Ojo, queda por debajo de tu costo ($10.00).',
  );
  expect(flujo.t().getProducto('papas')?.promo).toMatchObject({ etiqueta: '2x1 solo hoy', activa: true });
  // A 100% discount must come back as not done instead of being reported as a success.
  expect(await poner('papas', { tipo: 'descuento', valor: 100 }).hacer()).toMatchObject({ ok: false });

  const quitar = poner('refresco', { tipo: 'quitar' });
  // With the product known and a removal chosen, the deal is the one question left to ask.
  expect(quitar.preguntas()).toEqual(['tipo']);
  expect(quitar.resumen()).toEqual(['Producto: Refresco', 'Se quita: Vuelve al precio normal']);
  expect([flujo.exito(), quitar.exito()]).toEqual(['Promoción activada', 'Promoción quitada']);
  expect((await quitar.hacer()).mensaje).toBe('Quité la promoción de Refresco: vuelve a $15.00.');
  expect(quitar.t().getProducto('refresco')?.promo).toBeNull();
});

/*
 * Runs the restocking flow from answers to the stored result. llego builds a flow over three
 * sample products with the cash drawer open; the tests feed it answers with contestar, then check
 * the derived values, the pending steps and, after hacer, the store. The products differ on
 * purpose: one comes in boxes, one is weighed and has no earlier cost, and one is sold without a
 * fixed price.
 */
import { expect, it } from 'vitest';
import { producto, proveedor } from '../../reglas/proveedores/ejemplos.prueba.ts';
import { pedirFlujo } from './flujo.prueba.ts';
import { FLUJO_REABASTECER } from './reabastecer.ts';

/**
 * Boxes of 24, a previous cost of 12, and a wholesale price of 16 below the normal 18; the figures
 * in the tests below come from these.
 */
const REFRESCO = producto({
  ...{ stock: 12, costo: 12, precio: 18, proveedorId: 'norte' },
  empaque: { nombre: 'Caja', contiene: 24 },
  mayoreo: { desde: 12, precio: 16 },
});
/**
 * Sold by weight, so fractions are valid, and with zero stock and cost there is nothing to compare
 * or average against.
 */
const QUESO = producto({ id: 'queso', nombre: 'Queso', unidad: 'kg', granel: true, stock: 0, costo: 0 });
/**
 * Its price of 0 is legitimate because its sale modes are by weight or by amount of money.
 */
const A_GRANEL = producto({
  ...{ id: 'chile', nombre: 'Chile', unidad: 'kg', precio: 0 },
  venta: { unidadBase: 'kilo', modos: ['peso_exacto', 'monto_pesos'], opciones: [], formas: [] },
});

/**
 * Defaults to one supplier and 500 in the drawer; a test passes an empty list to remove the
 * supplier.
 */
const llego = (productoId: string | null, proveedores = [proveedor()], efectivo = 500) =>
  pedirFlujo(
    FLUJO_REABASTECER,
    { productoId },
    {
      semillas: { productos: [REFRESCO, QUESO, A_GRANEL], proveedores },
      antes: (t) => t.abrirCaja(efectivo),
    },
  );

// 2 × 24 + 3 is 51, and half a box is 12 whole pieces, so it counts. 4.5 loose pieces and the text
// "3 pz" give 0. Weight accepts a decimal comma and is rounded to hundredths, 1.255 to 1.26.
it.each([
  ['refresco', { empaques: '2', sueltas: '3' }, 51],
  ['refresco', { empaques: '0.5' }, 12],
  ['refresco', { sueltas: '4.5' }, 0],
  ['refresco', { empaques: '2', sueltas: '3 pz' }, 0],
  ['queso', { sueltas: '1,255' }, 1.26],
])('de %s, %o son %s; lo que no se entiende se vuelve a preguntar', (id, escrito, unidades) => {
  const flujo = llego(id);
  flujo.contestar(escrito);
  expect(flujo.d().unidades).toBe(unidades);
  expect(flujo.faltan().includes('cantidad')).toBe(unidades === 0);
});

it('el precio nuevo no puede ser menor que el de mayoreo', () => {
  const flujo = llego('refresco');
  for (const [precio, faltan] of [
    ['15', true],
    ['17', false],
  ] as const) {
    // 15 falls under the wholesale price of 16 and is held back; 17 sits between 16 and 18 and
    // passes.
    flujo.contestar({ precio });
    expect(flujo.faltan().includes('precio')).toBe(faltan);
  }
});

it('se va armando el resumen, y el pago pregunta solo lo que falta', async () => {
  const flujo = llego('refresco');
  // The product step is absent because the id was given at the start.
  expect(flujo.preguntas()).toEqual(['cantidad', 'total', 'precio', 'proveedor', 'pago']);
  flujo.contestar({ empaques: '2', sueltas: '6', total: '675', yaPagado: true, fuente: 'caja' });
  // 675 / 54 is 12.50 per unit, 0.50 over the earlier 12; 675 less the 500 in the drawer leaves
  // 175 short.
  expect(flujo.d()).toMatchObject({ faltante: 175, difUnidad: 0.5, bajoObjetivo: false });
  expect(flujo.faltan()).toEqual(['pago']);
  flujo.contestar({ fuente: 'mixto' });
  expect(flujo.faltan()).toEqual([]);
  expect(flujo.resumen()).toEqual([
    'Producto: Refresco',
    'Entraron: 54 pz',
    'Pagaste: $675.00',
    'Te subió: $27.00',
    'Lo vendes a: $18.00',
    'Proveedor: Refrescos del Norte',
    'Pagado: Parte del cajón, parte de lo guardado',
  ]);
  expect(await flujo.hacer()).toMatchObject({
    ok: true,
    mensaje: 'Se reabastecieron 54 pz de Refresco.',
    destino: { modulo: 'inventario', productoId: 'refresco' },
  });
  // The split payment empties the drawer, and the other 175 is recorded as external in the same
  // movement.
  expect(flujo.t().resumenCaja.esperado).toBe(0);
  expect(flujo.t().movsCaja).toMatchObject([{ monto: 500, externo: 175 }]);
});

it('de lo que nunca se había comprado no se dice que subió; sin proveedor no se queda a deber', async () => {
  const flujo = llego('queso', []);
  expect(flujo.preguntas()).not.toContain('proveedor');
  flujo.contestar({ sueltas: '5', total: '500', yaPagado: false });
  // With no stock beforehand, the average equals the new cost, 500 / 5 = 100, and difUnidad stays
  // 0 because there is no earlier cost.
  expect(flujo.d()).toMatchObject({ difUnidad: 0, costoAhora: 100, calc: { promedio: 100 } });
  expect(flujo.faltan()).toEqual(['pago']);
  // Otra caja se llevó el efectivo mientras se revisaba.
  flujo.contestar({ yaPagado: true, fuente: 'caja' });
  // Leaves 400 in the drawer for a payment of 500.
  flujo.t().salidaDeCaja({ monto: 100, motivo: 'Cambio' });
  const antes = flujo.t().productos;
  expect(await flujo.hacer()).toMatchObject({ ok: false });
  // Compares by identity: a failed restock must not even replace the product list.
  expect(flujo.t().productos).toBe(antes);
});

it('lo que se vende por dinero sigue sin precio', async () => {
  const flujo = llego('chile');
  flujo.contestar({ sueltas: '2', total: '80', yaPagado: false });
  // The debt is acceptable once a supplier is named, and the price step passes with no price
  // typed.
  flujo.contestar({ proveedorId: 'norte' });
  expect(flujo.faltan()).toEqual([]);
  await flujo.hacer();
  expect(flujo.t().getProducto('chile')).toMatchObject({ stock: 12, precio: 0 });
});

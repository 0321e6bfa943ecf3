/*
 * Exercises the new product flow from its opening data to the saved record, and checks the cases
 * that must stop it. Every case goes through `alta`, so they all start from a catalogue that
 * already holds Café and a pending customer request.
 */
import { expect, it } from 'vitest';
import { producto } from '../../reglas/proveedores/ejemplos.prueba.ts';
import { pedirFlujo } from './flujo.prueba.ts';
import { FLUJO_PRODUCTO } from './producto.ts';

const alta = (previo: Record<string, unknown>) =>
  pedirFlujo(FLUJO_PRODUCTO, previo, {
    semillas: { productos: [producto({ nombre: 'Café' })] },
    // The request is written without the accent and with two spaces, so it matches 'Jabón rosa'
    // through the normalised key and not by equal text.
    antes: (t) => t.registrarSolicitud('jabon  rosa'),
  });

it('el precio y el aviso salen de lo que costó y de lo que se vende, hasta que alguien los escribe', async () => {
  const flujo = alta({ nombre: 'Jabón rosa', stock: 12, total: 100 });
  expect(flujo.faltan()).toEqual(['categoria']);
  // 100 / 12 rounds to a cost of 8.33. No price was given, so `precio` takes the suggested 12.
  expect(flujo.d()).toMatchObject({ costo: 8.33, sugerido: 12, precio: 12, bajoObjetivo: false, minimo: 0 });
  flujo.contestar({ ventaDiaria: '2.5', categoria: 'limpieza' });
  expect(flujo.d().minimo).toBe(2.5 * flujo.t().config.inventario.diasCobertura);
  // A typed minimum replaces the one worked out from daily sales.
  flujo.contestar({ minimo: '4' });
  expect(flujo.resumen()).toEqual([
    'Producto: Jabón rosa',
    'Categoría: Limpieza',
    'Se vende: Por pieza',
    'Entran: 12 pz',
    'Lo vendes a: $12.00',
    'Te aviso al quedar: 4 pz',
    'Lo que te pidieron: Se marca surtido',
  ]);
  expect(await flujo.hacer()).toMatchObject({
    ok: true,
    mensaje:
      'Di de alta Jabón rosa: 12 pz a $12.00. Ya no está en lo que te pidieron. El código de barras, el proveedor o el mayoreo me los puedes decir cuando quieras.',
  });
  const [nuevo] = flujo.t().productos;
  expect(nuevo).toMatchObject({ nombre: 'Jabón rosa', stock: 12, costo: 8.33, minimo: 4, ventaDiaria: 2.5 });
  expect(flujo.t().solicitudes).toMatchObject([{ resuelto: true, productoId: nuevo!.id }]);
});

it.each([
  [{ nombre: 'cafe' }, 'nombre', 'Ya tienes "Café" en el catálogo.'],
  [
    { nombre: 'Sal', stock: 10, total: 100, precio: 9.99 },
    'precio',
    'No lo di de alta: $9.99 está por debajo de lo que te cuesta ($10.00)',
  ],
  [{ nombre: 'Sal', stock: 2.5, total: 100 }, 'compra', null],
])('%o no se da de alta', (previo, falta, motivo) => {
  // In the table, 'cafe' collides with 'Café', and 9.99 is under the cost of 100 / 10. The row
  // with 2.5 pieces leaves the purchase unanswered, yet its objection is null: missing data and a
  // refusal are separate things.
  const flujo = alta(previo);
  expect(flujo.faltan()).toContain(falta);
  expect(flujo.objecion()).toEqual(motivo && expect.stringContaining(motivo));
});

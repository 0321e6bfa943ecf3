/*
 * Checks that units in an open ticket cannot be written off, and that reasons and quantities which
 * do not fit are asked for again.
 */
import { expect, it } from 'vitest';
import { producto } from '../../reglas/proveedores/ejemplos.prueba.ts';
import { pedirFlujo } from './flujo.prueba.ts';
import { FLUJO_MERMA } from './merma.ts';

it('lo que va en un ticket no se puede dar por perdido', async () => {
  const flujo = pedirFlujo(
    FLUJO_MERMA,
    { productoId: 'refresco', cantidad: 8, motivo: 'Se cayó del camión' },
    { semillas: { productos: [producto()] } },
  );
  // A reason that is not among the known ones is dropped, not kept as free text.
  expect(flujo.faltan()).toEqual(['motivo']);
  flujo.contestar({ motivo: 'Caducado' });
  // Comes after the 8 was entered: with 3 of 10 in the ticket only 7 are free, so hacer() must
  // check again.
  flujo.t().agregar(flujo.t().getProducto('refresco')!, 3);
  expect(flujo.d()).toMatchObject({ libre: 7, apartado: 3, pasada: true });
  expect((await flujo.hacer()).mensaje).toBe(
    'No pude registrar la merma de Refresco: la existencia cambió mientras la capturabas.',
  );
  // The product is counted in whole pieces, so 6.5 is no answer; 7 at a cost of 10 each gives the
  // $70.00.
  flujo.contestar({ cantidad: '6.5' });
  expect(flujo.faltan()).toEqual(['cantidad']);
  flujo.contestar({ cantidad: '7' });
  expect((await flujo.hacer()).mensaje).toBe(
    'Apunté la merma de 7 pz de Refresco (caducado): $70.00 de pérdida.',
  );
});

import { expect, it } from 'vitest';
import { producto } from '../../reglas/proveedores/ejemplos.prueba.ts';
import { FLUJO_CONTEO } from './conteo.ts';
import { pedirFlujo } from './flujo.prueba.ts';

const contar = (productoId: string | null, hay: unknown) =>
  pedirFlujo(
    FLUJO_CONTEO,
    { productoId, hay },
    {
      semillas: {
        productos: [
          producto(),
          producto({ id: 'queso', nombre: 'Queso', unidad: 'kg', stock: 6, costo: 100 }),
        ],
      },
    },
  );

it.each([
  ['refresco', 7, 'Listo: Refresco queda en 7 pz. Los 3 que faltaban se apuntaron como merma ($30.00).', 7],
  ['refresco', 9, 'Listo: Refresco queda en 9 pz. El que faltaba se apuntó como merma ($10.00).', 9],
  ['refresco', 12, 'Listo: Refresco queda en 12 pz.', 12],
  ['queso', 5.5, 'Listo: Queso queda en 5.5 kg. Los 0.5 que faltaban se apuntaron como merma ($50.00).', 5.5],
])('de %s hay %s: se autoriza y se corrige', async (id, hay, mensaje, queda) => {
  const flujo = contar(id, hay);
  expect(flujo.preguntas()).toEqual([]);
  expect(flujo.propuesta()).toContain(`quedaría en ${hay}`);
  expect(await flujo.hacer()).toMatchObject({ ok: true, mensaje });
  expect(flujo.t().getProducto(id)?.stock).toBe(queda);
});

it.each([
  ['refresco', '45 pz', ['hay'], null],
  ['refresco', 4.5, ['hay'], null],
  [null, 4.5, ['producto', 'hay'], null],
  ['refresco', 10, [], 'Refresco ya tiene 10 en el sistema. No hay nada que corregir.'],
  ['refresco', -1, [], 'Lo que hay no puede ser menos de cero.'],
])('de %s, «%s» no corrige nada todavía', (id, hay, preguntas, motivo) => {
  const flujo = contar(id, hay);
  expect(flujo.preguntas()).toEqual(preguntas);
  expect(flujo.objecion()).toBe(motivo);
});

it('no puede haber menos de lo que va en un ticket', async () => {
  const flujo = contar('refresco', 1);
  flujo.t().agregar(flujo.t().getProducto('refresco')!, 3);
  expect(await flujo.hacer()).toMatchObject({ ok: false, mensaje: 'No pude corregir Refresco.' });
  expect(flujo.t().getProducto('refresco')?.stock).toBe(10);
});

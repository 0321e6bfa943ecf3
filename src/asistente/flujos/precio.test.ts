/*
 * Runs the price change flow on four products, each with the prices its cases need. One group
 * checks that accepted changes are saved, worded and recorded; the other checks which objection
 * each rejected figure gets. In both, a figure given up front asks no further questions.
 */
import { expect, it } from 'vitest';
import { producto } from '../../reglas/proveedores/ejemplos.prueba.ts';
import { pedirFlujo } from './flujo.prueba.ts';
import { FLUJO_PRECIO } from './precio.ts';

/**
 * Agua and Jamón cost far less than the prices tried on them (5 against 10, 50 against 80), so the
 * cost check passes and the clash with the wholesale or half-kilo price is what gets tested.
 */
const PRODUCTOS = [
  producto({ precio: 20, costo: 10 }),
  producto({ id: 'queso', nombre: 'Queso', unidad: 'kg', precio: 160, costo: 100 }),
  producto({ id: 'agua', nombre: 'Agua', precio: 12, costo: 5, mayoreo: { desde: 12, precio: 10 } }),
  producto({ id: 'jamon', nombre: 'Jamón', unidad: 'kg', precio: 160, costo: 50, precioMedio: 85 }),
];
const cambiar = (previo: Record<string, unknown>) =>
  pedirFlujo(FLUJO_PRECIO, { productoId: 'refresco', ...previo }, { semillas: { productos: PRODUCTOS } });

// The margin is taken over the price: at 10.50 with a cost of 10 it is 0.50 / 10.50, about 4.8%,
// under the 30% target. At 15 it is 5 / 15, about 33%, so no notice is added.
it.each([
  [{ ajuste: -5 }, 15, 'Listo: Refresco pasó de $20.00 a $15.00.'],
  [{ precioNuevo: 22.5 }, 22.5, 'Listo: Refresco pasó de $20.00 a $22.50.'],
  [
    { precioNuevo: 10.5 },
    10.5,
    'Listo: Refresco pasó de $20.00 a $10.50. Te queda un margen del 4.8%, por debajo de tu objetivo del 30%.',
  ],
])('con %o solo se autoriza, y queda en el historial', async (previo, precio, mensaje) => {
  const flujo = cambiar(previo);
  expect(flujo.preguntas()).toEqual([]);
  expect(await flujo.hacer()).toMatchObject({ ok: true, mensaje });
  const { getProducto, historialCambios, movimientos } = flujo.t();
  expect(getProducto('refresco')?.precio).toBe(precio);
  // The history keeps plain text with two decimals and no currency sign, unlike the message.
  expect(historialCambios[0]?.renglones).toMatchObject([
    { campo: 'Precio', antes: '20.00', despues: precio.toFixed(2) },
  ]);
  expect(movimientos[0]).toMatchObject({ tipo: 'precio', productoId: 'refresco' });
});

// Two zeros that must not be confused: an adjustment of -20 leaves the price at 0 and is refused,
// while an adjustment of 0 counts as no figure, so there is no objection and the price is asked
// for.
it.each([
  [
    { productoId: 'queso', precioNuevo: 95 },
    'No le puse ese precio a Queso: $95.00 está por debajo de lo que te cuesta ($100.00). Perderías $5.00 en cada kilo.',
  ],
  [
    { productoId: 'agua', precioNuevo: 10 },
    'No le puse ese precio a Agua: el mayoreo está en $10.00 y tiene que ser más barato que el precio normal. Cámbialo primero.',
  ],
  [
    { productoId: 'jamon', precioNuevo: 80 },
    'No le puse ese precio a Jamón: el medio kilo está en $85.00 y tiene que ser más barato que el kilo entero. Cámbialo primero.',
  ],
  [{ precioNuevo: 20 }, 'Refresco ya está en $20.00. No cambié nada.'],
  [{ ajuste: -20 }, 'Ese cambio dejaría Refresco en $0.00. Un precio tiene que ser mayor que cero.'],
  [{ ajuste: 0 }, null],
])('%o no se guarda', (previo, motivo) => {
  const flujo = cambiar(previo);
  expect(flujo.objecion()).toBe(motivo);
  expect(flujo.preguntas()).toEqual(motivo ? [] : ['cifra']);
});

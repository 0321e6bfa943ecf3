/*
 * Exercises the return flow against a test store with three products and an open caja. It covers
 * both ways of asking, with the follow-ups inside the destination step or as separate steps, and
 * then the refund limit, abandoned answers and the stock of the replacement. The expected amounts
 * come from the prices and quantities set here, so changing one means redoing the sums.
 */
import { expect, it } from 'vitest';
import { producto } from '../../reglas/proveedores/ejemplos.prueba.ts';
import type { ValorTienda } from '../../state/tienda/tienda.ts';
import { type DatosDevolucionGuiada, FLUJO_DEVOLUCION } from './devolucion.ts';
import { pedirFlujo } from './flujo.prueba.ts';

/**
 * Cilantro has precio 0 to stand for a product without a price, where there is no value to compare
 * a refund with. Papas has a stock of 4, the limit used in the last test.
 */
const PRODUCTOS = [
  producto({ precio: 18 }),
  producto({ id: 'papas', nombre: 'Papas', precio: 15, stock: 4 }),
  producto({ id: 'cilantro', nombre: 'Cilantro', unidad: 'kg', granel: true, precio: 0 }),
];
/**
 * The caja is opened because the flow objects when it is closed. previo is spread last so that a
 * case can replace the product or the quantity.
 */
const devolver = (previo: Record<string, unknown> = {}) =>
  pedirFlujo(
    FLUJO_DEVOLUCION,
    { productoId: 'refresco', cantidad: 2, ...previo },
    { semillas: { productos: PRODUCTOS }, antes: (t: ValorTienda) => void t.abrirCaja(500) },
  );

/** Lo que se contesta, una respuesta a la vez; hasta la última falta algo. */
it.each<[string, Partial<DatosDevolucionGuiada>[], string]>([
  [
    'se tira',
    [{ destino: 'merma' }, { motivo: 'Estaba caducado' }, { devolvioDinero: false }],
    'Listo: devolución de 2 de Refresco registrada.',
  ],
  [
    'regresa al estante',
    [{ destino: 'stock' }, { devolvioDinero: true }],
    'Listo: devolución de 2 de Refresco registrada; salieron $36.00 del cajón.',
  ],
  [
    'se cambia por uno igual',
    [{ destino: 'cambio' }, { tipoCambio: 'igual' }],
    'Listo: devolución de 2 de Refresco registrada.',
  ],
  [
    'se cambia por otro',
    [{ destino: 'cambio' }, { tipoCambio: 'otro' }, { cambioProductoId: 'papas' }, { cambioCantidad: '3' }],
    'Listo: devolución de 2 de Refresco registrada; entraron $9.00 de diferencia.',
  ],
])('si %s, el mismo paso pregunta lo que sigue', async (_, respuestas, mensaje) => {
  const flujo = devolver();
  expect(flujo.preguntas()).toEqual(['destino']);
  for (const respuesta of respuestas) {
    // Checked before each answer: the flow must stay on 'destino' until the last one, without
    // passing to a separate step.
    expect(flujo.faltan()).toEqual(['destino']);
    flujo.contestar(respuesta);
  }
  expect(flujo.faltan()).toEqual([]);
  // The refund is 2 × 18 = 36. In the exchange, 3 Papas cost 45 against those 36, so 9 come in.
  expect(await flujo.hacer()).toMatchObject({ ok: true, mensaje });
});

// The sixth row carries a leftover tipoCambio 'otro' that must not bring up the exchange question
// under 'merma'. The fifth shows that half a piece of Refresco is not accepted as a quantity.
it.each([
  [{ destino: 'merma', motivo: 'Olía mal', devolvioDinero: false }, []],
  [{ destino: 'merma' }, ['motivo', 'dinero']],
  [{ destino: 'cambio' }, ['cambio']],
  [{ destino: 'cambio', tipoCambio: 'otro', cambioProductoId: 'papas' }, ['nuevo']],
  [{ destino: 'stock', devolvioDinero: true, cantidad: 1.5 }, ['cantidad']],
  [{ destino: 'merma', motivo: 'Olía mal', devolvioDinero: false, tipoCambio: 'otro' }, []],
  [{ productoId: 'cilantro', destino: 'stock', devolvioDinero: true }, ['dinero']],
])('con %o pregunta %o', (previo, preguntas) => {
  expect(devolver(previo).preguntas()).toEqual(preguntas);
});

it.each([
  ['refresco', '500', 'A precio de hoy son $36.00: no le puedes devolver más.'],
  ['refresco', '36', null],
  ['cilantro', '500', null],
])('de %s se devuelven %s pesos, y se objeta: %s', async (productoId, monto, deMas) => {
  // The value is 36 for 2 Refresco, so 500 is refused and exactly 36 is allowed. Cilantro has no
  // price to set a limit, so 500 goes through.
  const flujo = devolver({ productoId, destino: 'stock', devolvioDinero: true, monto });
  expect(flujo.d().deMas).toBe(deMas);
  expect(flujo.faltan()).toEqual(deMas ? ['dinero'] : []);
  // Tampoco la tienda lo acepta, si el precio cambió mientras se revisaba.
  expect(await flujo.hacer()).toMatchObject({ ok: !deMas });
  // A null deMas becomes the text 'null', which no notice is expected to equal, so both sides are
  // false in those rows.
  expect(flujo.avisos().includes(`${deMas}`)).toBe(deMas !== null);
});

it('lo contestado antes de cambiar de respuesta ya no cuenta', async () => {
  const flujo = devolver();
  flujo.contestar({ destino: 'stock', devolvioDinero: true });
  flujo.contestar({ destino: 'cambio', tipoCambio: 'igual' });
  expect(flujo.resumen()).toEqual(['Devolvieron: 2 de Refresco', 'Qué pasa: Se lo cambia por otro']);
  await flujo.hacer();
  // devolvioDinero is still true in the answers, yet the exchange must leave no cash movement.
  expect(flujo.t().movsCaja).toEqual([]);
});

it('no se entrega más de lo que hay, ni con la caja cerrada', () => {
  // Asks for 5 Papas when there are 4.
  const otro = { destino: 'cambio', tipoCambio: 'otro', cambioProductoId: 'papas', cambioCantidad: 5 };
  const flujo = devolver(otro);
  expect(flujo.objecion()).toBe('Solo puedes entregar 4 pz de Papas.');
  flujo.t().cerrarCaja(500);
  // The stock problem is still there, but the closed caja is reported first.
  expect(flujo.objecion()).toMatch(/^Sin caja abierta/);
});

/*
 * Tests stock counts from the written figure to the corrected stock. Simple cases cover the
 * messages and the loss, and the later ones cover sales that happen or become known around the
 * moment of counting. Those depend on order: the snapshot is taken when the flow starts, and the
 * sale comes afterwards.
 */
import { expect, it } from 'vitest';
import { producto } from '../../reglas/proveedores/ejemplos.prueba.ts';
import { contextoFlujo } from '../../ui/compartido/guiado/contexto.ts';
import { abrirTienda } from '../../ui/compartido/pruebas/tiendaDePrueba.tsx';
import { FLUJO_CONTEO } from './conteo.ts';
import { pedirFlujo } from './flujo.prueba.ts';

/**
 * The expected results rest on the sample soda having 10 pieces at $10 each; the cheese is 6 kg at
 * $100.
 */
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

// Soda counted at 7 is 3 short, $30; at 9 it is 1 short and the message turns singular; at 12
// there is a surplus and no loss. Cheese at 5.5 is 0.5 short, which costs $50.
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

// Text with a unit and a fraction of a piece are not understood and are asked again; without a
// product not even 4.5 can be read, so both questions remain. A count of 10 or of -1 is
// understood, and the objection stops it.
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

it('lo que otra caja vende mientras se revisa no se vuelve a sumar', async () => {
  const flujo = contar('refresco', 8);
  flujo.t().abrirCaja(100);
  // Three are sold after counting 8 against 10. The shortage is still 2, and the final stock is
  // the 7 left minus those 2, that is 5; setting it to 8 would bring sold pieces back.
  flujo.t().agregar(flujo.t().getProducto('refresco')!, 3);
  flujo.t().cobrar({ pagos: [{ metodo: 'efectivo', monto: flujo.t().totales.subtotal }] });
  // The summary keeps comparing with the 10 of the moment of counting, although the stock is
  // already 7.
  expect(flujo.resumen()).toEqual([
    ...['Producto: Refresco', 'El sistema dice: 10 pz', 'Hay de verdad: 8 pz', 'Merma: $20.00'],
  ]);
  expect((await flujo.hacer()).mensaje).toBe(
    'Listo: Refresco queda en 5 pz. Los 2 que faltaban se apuntaron como merma ($20.00).',
  );
  expect(flujo.t().getProducto('refresco')?.stock).toBe(5);
  expect(flujo.t().conteos[0]).toMatchObject({ sistema: 10, real: 8, dif: -2, final: 5 });
});

// The count of 6 looks 4 short until the other till's sale of 4 arrives; since that sale was
// earlier, the system's figure at counting time becomes 6 and there is nothing to correct.
it('lo que otra caja ya había vendido no es un faltante, aunque se sepa después de contar', async () => {
  let llego = 1;
  const { t, llega, computadora } = abrirTienda(
    { productos: [producto()] },
    { horas: () => ({ llego, seVe: llego }) },
  );
  // The sale takes its time before the clock advances, which places it ahead of the count.
  const vendida = { id: 'v', hora: computadora.ahora(), dispositivoId: 'otra' };
  computadora.pasar(60_000);
  const datos = FLUJO_CONTEO.inicial({ productoId: 'refresco', hay: 6 }, contextoFlujo(t()));
  // Derives again with the current context but with the same data, so the snapshot taken at the
  // start does not change.
  const objecion = () => {
    const ctx = contextoFlujo(t());
    return FLUJO_CONTEO.objecion?.(datos, FLUJO_CONTEO.derivar(datos, ctx), ctx);
  };
  expect(objecion()).toBeNull();
  // `horas` reads this variable when called, so what comes next is marked as arriving after the
  // snapshot.
  llego = 2;
  llega('productos', ([p]) => [{ ...p!, stock: 6 }]);
  llega('ventas', () => [{ ...vendida, lineas: [{ productoId: 'refresco', cantidad: 4 }] } as never]);
  expect(objecion()).toBe('Refresco ya tiene 6 en el sistema. No hay nada que corregir.');
});

// The warning informs but does not block: the summary shows it and the correction is still saved.
it('una cifra que parece dedazo se advierte y se puede guardar', async () => {
  const flujo = contar('refresco', 1000);
  expect(flujo.resumen()).toContain(
    'Ojo: Es mucho más de lo que dice el sistema: revisa que no sea un dedazo.',
  );
  expect(await flujo.hacer()).toMatchObject({ ok: true });
});

// With 3 in the open ticket, lowering the stock to 1 is refused and the product keeps its 10.
it('no puede haber menos de lo que va en un ticket', async () => {
  const flujo = contar('refresco', 1);
  flujo.t().agregar(flujo.t().getProducto('refresco')!, 3);
  expect(await flujo.hacer()).toMatchObject({ ok: false, mensaje: 'No pude corregir Refresco.' });
  expect(flujo.t().getProducto('refresco')?.stock).toBe(10);
});

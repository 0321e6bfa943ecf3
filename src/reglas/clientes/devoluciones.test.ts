/*
 * Follows a return from the filled form to its effect on the day's figures. Form data goes through
 * the check, then becomes a plan, then a record that may wait in review until it is resolved. The
 * cases share one sample sale, three Coca at $10.00 that cost $6.00 each, and change just the
 * field under test. Returns without a ticket take a separate path and have their own block, and
 * the last test sums records over a period.
 */
import { describe, expect, it } from 'vitest';
import {
  armarDevolucion,
  planDevolucion,
  problemaAlDevolver,
  resolverDevolucionRegistro,
} from './devoluciones.ts';
import { type DevolucionPedida, revisarDevolucionSencilla } from './devolucionSencilla.ts';
import { efectoDeDevoluciones, textoDevolucionesVenta, ventaSinDevoluciones } from './efectoDevoluciones.ts';
import { devolucion, HOY, hace, linea, producto, venta } from './ejemplos.prueba.ts';
import { type DatosDevolucion, montosDevolucion, prorrateoDeRenglon } from './montosDevolucion.ts';
import {
  cajaSugerida,
  comoSeDevuelve,
  renglonesDevolvibles,
  revisarDevolucion,
} from './revisarDevolucion.ts';

/**
 * Stands for the first line of the sample sale: 3 pieces, none returned yet, nothing owed. The ya
 * and queda values are set by hand, so a case that changes one must change the other too.
 */
const origen = (datos: Partial<NonNullable<DatosDevolucion['origen']>> = {}) => ({
  venta: venta(),
  i: 0,
  ya: 0,
  queda: 3,
  fiado: 0,
  ...datos,
});

/**
 * Overrides come after the default origin, so passing origen: null really gives a return without a
 * ticket.
 */
const caso = (datos: Partial<DatosDevolucion> = {}) => devolucion({ origen: origen(), ...datos });

// 1000 centavos over 3 pieces do not divide evenly. The running totals round to 333, 667 and 1000,
// and the steps between them are 333, 334 and 333, so returning piece by piece never gives back
// more or less than the line.
it('las partes de un renglón suman el renglón exacto', () => {
  const partes = [0, 1, 2].map((ya) => prorrateoDeRenglon(1000, 3, ya, ya + 1));
  expect(partes).toEqual([333, 334, 333]);
});

/**
 * Costs more than a Coca in price (35 against 10) and in cost (20 against 6), so an exchange
 * leaves a difference to collect.
 */
const agua = producto({ id: 'agua', nombre: 'Agua', precio: 35, costo: 20 });

// Some rows break two rules to pin the order: the forgiven ticket also has an empty amount, and
// the ticket message must win. The row without stock omits libreNuevo although agua inherits stock
// 8, so that stock alone does not let the exchange through. In the last row the piece coming back
// covers the same product going out, and an even swap needs no place for money.
it.each<[string, Partial<DatosDevolucion>, string | null]>([
  ['todo bien', {}, null],
  [
    'perdonado',
    { cantidad: '', origen: origen({ venta: venta({ perdonado: 5 }) }) },
    'Ese ticket se perdonó: ya no admite devolución.',
  ],
  ['cifra imposible', { cantidad: '9999999999' }, 'Eso es mucho más de lo que se llevó.'],
  ['sin cantidad', { cantidad: '' }, 'Escribe cuánto trajo de vuelta.'],
  ['media pieza', { cantidad: '0.5' }, 'Lo que se vende por pieza va en enteros.'],
  ['de más', { cantidad: '4' }, 'Solo se puede devolver 3 pz.'],
  [
    'ya devolvió parte',
    { cantidad: '3', origen: origen({ ya: 1, queda: 2 }) },
    'Solo se puede devolver 2 pz: lo demás ya se devolvió.',
  ],
  ['otro motivo sin escribir', { motivoId: 'otro', otro: ' ' }, 'Escribe qué pasó.'],
  ['sin proveedor', { destino: 'proveedor' }, 'Elige qué proveedor lo recibe.'],
  ['más de lo que pagó', { monto: '10.01' }, 'Por esto pagó $10.00: no le puedes devolver más.'],
  [
    'a precio de hoy',
    { monto: '11', origen: null },
    'A precio de hoy son $10.00: no le puedes devolver más.',
  ],
  [
    'más de lo que se le fió',
    { monto: '10.01', origen: origen({ fiado: 5 }) },
    'En su ticket son $10.00: no puede ser más.',
  ],
  [
    'fue regalo',
    { origen: origen({ venta: venta({ lineas: [linea({ total: 0 })] }) }) },
    'No pagó nada por esto: no hay dinero que devolverle.',
  ],
  ['sin lugar', { caja: null }, 'Di de dónde sale el dinero.'],
  ['caja cerrada', { cajaAbierta: false }, 'La caja está cerrada: ábrela o elige «Sin tocar el cajón».'],
  ['cambio sin producto', { solucion: 'cambio' }, 'Elige qué se lleva a cambio.'],
  [
    'cambio sin existencia',
    { solucion: 'cambio', nuevo: agua, cantidadNueva: '1' },
    'No hay Agua para entregarle.',
  ],
  [
    'cambio caro sin lugar',
    { solucion: 'cambio', nuevo: agua, cantidadNueva: '1', libreNuevo: 1, caja: null },
    'Di a dónde entra la diferencia.',
  ],
  [
    'el mismo: cuenta también el que regresa',
    { solucion: 'cambio', nuevo: producto(), cantidadNueva: '1', caja: null },
    null,
  ],
])('revisa el formulario: %s', (_, datos, problema) => {
  expect(revisarDevolucion(caso(datos))).toBe(problema);
});

// The value is 2000 centavos while fiado is in pesos. Owing 0 gives cash, owing 15 splits it into
// 15 off the debt and 5 in hand, and owing 20 leaves no cash.
it.each([
  [0, 'Le devuelvo el dinero', 'Pagó $20.00 por esto.'],
  [15, 'Le bajo lo que debe y le devuelvo el resto', 'En su ticket son $20.00, y debe $15.00.'],
  [20, 'Le bajo lo que debe', 'En su ticket son $20.00, y debe $20.00.'],
])('de lo que vale $20, a quien debe $%s se le dice: %s', (fiado, opcion, nota) => {
  expect(comoSeDevuelve(origen({ fiado }), 2000)).toMatchObject({ opcion, nota });
});

describe('el plan', () => {
  // Flattens the texts to their visible wording so they compare as plain strings; the tapado
  // variant is lost here, so the merma test calls planDevolucion directly for it.
  const planear = (datos: Partial<DatosDevolucion>) => {
    const { textos, ...plan } = planDevolucion(caso(datos));
    return { ...plan, textos: textos.map((t) => t.t) };
  };

  it('dinero por algo que vuelve al estante: se pierde solo lo que se ganó', () => {
    // Two pieces give back 20 in sales, but 12 of cost returns to the shelf, so profit falls by 8.
    // Stock goes from 8 to 10.
    expect(planear({ cantidad: '2' })).toMatchObject({
      entra: { productoId: 'coca', cantidad: 2 },
      caja: { tipo: 'salida', monto: 20 },
      ventaExtra: -20,
      gananciaExtra: -8,
      textos: ['Vuelven 2 pz al estante: quedarán 10 pz.', 'Salen $20.00 del cajón.'],
    });
  });

  it('la merma no recupera lo que costó', () => {
    const { textos } = planDevolucion(caso({ destino: 'merma' }));
    // No cost is recovered, so profit falls by the full 10. The loss of 6 is reported apart and is
    // not subtracted a second time.
    expect(planear({ destino: 'merma' })).toMatchObject({
      merma: { perdida: 6, motivo: 'Devolución del cliente: Ya no lo quiso' },
      ventaExtra: -10,
      gananciaExtra: -10,
      perdida: 6,
    });
    expect(textos[0]).toEqual({
      t: 'No regresa al estante: pierdes $6.00, lo que te costó.',
      tapado: 'No regresa al estante.',
    });
  });

  it('lo que aún debe del ticket baja antes de darle dinero', () => {
    // The debt is given on the sale and on the origin, and the plan also needs clienteId to know
    // whose debt to lower.
    const deudor = origen({ venta: venta({ clienteId: 'mora', fiado: 15 }), fiado: 15 });
    const datos = { cantidad: '2', origen: deudor, cliente: 'Luis Mora', caja: 'fuera' as const };
    expect(montosDevolucion(caso(datos))).toMatchObject({ favorC: 2000, deudaC: 1500, dineroC: 500 });
    expect(planear(datos)).toMatchObject({
      deuda: { clienteId: 'mora', ventaId: 'v', monto: 15 },
      caja: null,
      fuera: 5,
      textos: [
        'Vuelven 2 pz al estante: quedarán 10 pz.',
        'Le bajas $15.00 de lo que debe Luis Mora.',
        'Le das $5.00 sin tocar el cajón.',
      ],
    });
  });

  it('un cambio por algo más caro cobra la diferencia; uno parejo no mueve dinero', () => {
    // 35 minus 10 leaves 25 to collect. Profit is 25 plus the 6 recovered minus the 20 that agua
    // cost, which is 11.
    expect(planear({ solucion: 'cambio', nuevo: agua, cantidadNueva: '1' })).toMatchObject({
      sale: { productoId: 'agua', cantidad: 1 },
      caja: { tipo: 'entrada', monto: 25 },
      ventaExtra: 25,
      gananciaExtra: 11,
    });
    // Today's price is 99 and the ticket says 10, yet swapping a product for itself must stay even
    // instead of charging 89.
    const subioDePrecio = producto({ precio: 99 });
    expect(
      planear({ solucion: 'cambio', prod: subioDePrecio, nuevo: subioDePrecio, cantidadNueva: '1' }),
    ).toMatchObject({ caja: null, ventaExtra: 0, gananciaExtra: 0 });
  });
});

it('queda en revisión hasta que se decide, y cuenta contra su renglón', () => {
  const e = caso({ destino: 'revision', cantidad: '2' });
  const registro = armarDevolucion({ id: 'dv', e, plan: planDevolucion(e), quien: 'Ana', ahora: HOY });
  // The extra cost is -20 minus -8, so -12. Stock is untouched because goods in review neither
  // enter nor leave.
  expect(registro).toMatchObject({
    estado: 'revision',
    dineroFuera: 20,
    costo: 12,
    costoExtra: -12,
    afectaStock: false,
    efecto: [{ productoId: 'coca', cantidad: -2, ingreso: -20, ganancia: -8 }],
  });
  // The record counts against its line while still in review: 2 of 3 are taken and 1 remains.
  expect(renglonesDevolvibles(venta(), [registro])).toMatchObject([{ ya: 2, queda: 1 }]);
  expect(resolverDevolucionRegistro(registro, 'merma', 5).resuelta).toEqual({
    como: 'merma',
    fecha: 5,
    merma: { productoId: 'coca', cantidad: 2, perdida: 12, motivo: 'Devolución del cliente: Ya no lo quiso' },
  });
});

it('vuelve a revisar al guardar: otra computadora pudo devolver o vender', () => {
  const cambio = caso({ solucion: 'cambio', nuevo: agua, cantidadNueva: '2', libreNuevo: 2 });
  // The baseline passes with exactly the 2 agua it needs, so each override breaks one condition
  // and shows its own message.
  const alGuardar = (datos: Partial<Parameters<typeof problemaAlDevolver>[0]>) =>
    problemaAlDevolver({
      datos: cambio,
      prod: producto(),
      plan: planDevolucion(cambio),
      queda: 3,
      ventaPerdonada: false,
      fiado: 0,
      cajaAbierta: true,
      disponible: 2,
      ...datos,
    });
  expect([
    alGuardar({}),
    alGuardar({ queda: 0 }),
    alGuardar({ ventaPerdonada: true }),
    alGuardar({ disponible: 1 }),
  ]).toEqual([
    null,
    'De ese renglón ya no queda eso por devolver.',
    'Ese ticket se perdonó: ya no admite devolución.',
    'Solo quedan 1 pz de Agua.',
  ]);
});

it.each([
  [['efectivo', 'fiado'], 'cajon', null],
  [['efectivo', 'tarjeta'], null, null],
  [['tarjeta'], 'fuera', 'fuera'],
  [['fiado'], null, null],
] as const)('pagó con %s: el dinero sale de %s', (metodos, abierta, cerrada) => {
  // The amounts are all 1, so what varies between rows is the mix of methods. Cash suggests the
  // drawer if it is open, card alone suggests outside it, and cash with card suggests nothing.
  const pagos = metodos.map((metodo) => ({ metodo, monto: 1 }));
  expect([cajaSugerida({ pagos }, true), cajaSugerida({ pagos }, false)]).toEqual([abierta, cerrada]);
});

describe('sin ticket', () => {
  // Gives the record's fields with the plan alongside when accepted, or the bare message when
  // refused, so one helper serves both kinds of expectation.
  const devolver = (datos: Partial<DevolucionPedida>) => {
    const revision = revisarDevolucionSencilla({
      producto: producto({ precio: 15 }),
      cantidad: 2,
      destino: 'stock',
      cajaAbierta: true,
      ...datos,
    });
    return revision.ok ? { ...revision.plan.registro, plan: revision.plan } : revision.motivo;
  };

  it('el dinero devuelto baja la venta del día, y el estante recupera el costo', () => {
    // Two pieces sold at 15 and costing 6: refunding 30 and recovering 12 gives -18, keeping the
    // money gives +12, and merma gives -30 with stock left at 8.
    const dinero = { devolvioDinero: true, montoDevuelto: 30 };
    expect(devolver(dinero)).toMatchObject({ ventaExtra: -30, gananciaExtra: -18, stockFinal: 10 });
    expect(devolver({})).toMatchObject({ ventaExtra: 0, gananciaExtra: 12, stockFinal: 10 });
    expect(devolver({ ...dinero, destino: 'merma' })).toMatchObject({
      gananciaExtra: -30,
      perdida: 12,
      stockFinal: 8,
      plan: { merma: { motivo: 'Devolución del cliente: sin motivo' } },
    });
    expect(devolver({ ...dinero, cajaAbierta: false })).toMatch(/^Abre la caja/);
  });

  it('por otro producto se cobra o se regresa la diferencia', () => {
    const cambio = {
      destino: 'cambio',
      tipoCambio: 'otro',
      nuevo: agua,
      cantidadNueva: 1,
      disponible: 1,
    } as const;
    // One Coca at 15 against agua at 35 brings in 20; profit is 20 plus 6 minus 20. Three Coca are
    // worth 45, so the next case pays out 10.
    expect(devolver({ ...cambio, cantidad: 1 })).toMatchObject({
      dineroDentro: 20,
      gananciaExtra: 6,
      plan: { caja: { tipo: 'entrada', motivo: 'Diferencia por cambio: Coca 600 → Agua' } },
    });
    expect(devolver({ ...cambio, cantidad: 3 })).toMatchObject({ dineroFuera: 10, ventaExtra: -10 });
    expect(devolver({ ...cambio, disponible: 0 })).toBe('Solo quedan 0 pz de Agua');
    // Without tipoCambio the exchange counts as the same product, and stock ends as it began.
    expect(devolver({ destino: 'cambio' })).toMatchObject({ cambio: { igual: true }, afectaStock: false });
  });
});

it('suma lo que las devoluciones le hicieron al periodo', () => {
  const e = caso();
  const devuelta = (dias: number) =>
    armarDevolucion({ id: `${dias}`, e, plan: planDevolucion(e), quien: 'Ana', ahora: hace(dias) });
  // Both ends of the period are included: the returns of one and two days ago fall exactly on the
  // limits, and the third stays out. Each takes 10 from sales and 4 from profit.
  const efecto = efectoDeDevoluciones([devuelta(1), devuelta(2), devuelta(3)], hace(2), hace(1));
  expect(efecto).toEqual({ venta: -20, ganancia: -8, veces: 2 });
  expect(ventaSinDevoluciones(100.1, efecto)).toBe(120.1);
  expect(textoDevolucionesVenta(efecto)).toBe('Aparte, devolviste $20.00.');
});

/*
 * Exercises a supplier return from its opening to its closing, with one shared return worth 100
 * pesos made of three lines. The cerrar helper feeds that return and an answer into the closing.
 * The resulting cierre then goes to saldoDeDevolucion to see whether a balance remains. Validation
 * of the answer and removal of a line are checked separately.
 */
import { expect, it } from 'vitest';
import type { SalidaBaja } from '../../base/tipos/existencias.ts';
import { producto, proveedor } from '../proveedores/ejemplos.prueba.ts';
import {
  armarDevolucionProveedor,
  cierreDevolucionProveedor,
  quitarDeDevolucionProveedor,
  type RespuestaDeProveedor,
  renglonDevolucionProveedor,
  revisarCierreDevolucion,
  saldoDeDevolucion,
} from './devolucionesProveedor.ts';

/**
 * The cast is enough here because the line builder reads just cantidad and valor from the
 * write-off.
 */
const renglon = (id: string, valor: number) =>
  renglonDevolucionProveedor(producto({ id, nombre: id }), { cantidad: 2, valor } as SalidaBaja);
/**
 * The three values add up to exactly 100, the cost that the refunds below are compared with.
 */
const devolucion = armarDevolucionProveedor({
  id: 'dp',
  proveedor: proveedor({ nombre: 'Norte' }),
  renglones: [renglon('a', 33.35), renglon('b', 33.35), renglon('c', 33.3)],
  ahora: 1000,
});
const cerrar = (respuesta: Omit<RespuestaDeProveedor, 'favor'> & { favor: 'dio' | 'acredita' | 'nada' }) =>
  cierreDevolucionProveedor({ devolucion, ...respuesta });

it('lo acreditado baja primero la deuda y el resto queda a favor', () => {
  expect(devolucion).toMatchObject({ estado: 'pendiente', valor: 100, quien: '' });
  // Of the 150 credited, 60 cancels the debt and 90 stays in favour; the gain is 150 - 100 = 50,
  // whatever the debt.
  const { cierre, textos } = cerrar({ favor: 'acredita', devuelve: '150', deuda: 60, cobro: 'aparte' });
  expect(cierre).toEqual({
    favor: 'acredita',
    reembolso: 150,
    perdida: 0,
    ganancia: 50,
    bajaDeuda: 60,
    aFavor: 90,
    cobro: 'aparte',
  });
  expect(textos).toEqual([
    'Te baja $60.00 de lo que le debes.',
    'Norte te queda debiendo $90.00: te lo paga aparte.',
    'Ganas $50.00: te costó $100.00 y te devolvió $150.00.',
  ]);
  expect(saldoDeDevolucion({ id: 'ic', devolucion, cierre, ahora: 2000 })).toMatchObject({
    nombre: '3 productos',
    estado: 'hecho',
    plan: { aFavor: 90, cobro: 'aparte' },
  });
});

it('sin saldo a favor no hay nada que cobrar después', () => {
  const { cierre } = cerrar({ favor: 'acredita', devuelve: 40, deuda: 60 });
  expect(cierre).toMatchObject({ bajaDeuda: 40, aFavor: 0, perdida: 60 });
  expect(saldoDeDevolucion({ id: 'ic', devolucion, cierre, ahora: 2000 })).toBeNull();
  // With 'nada' the typed 80 is ignored, so the whole cost of 100 is lost.
  expect(cerrar({ favor: 'nada', devuelve: '80', deuda: 0 }).cierre).toMatchObject({
    reembolso: 0,
    perdida: 100,
  });
  expect(cerrar({ favor: 'dio', devuelve: '100', entra: 'fuera', deuda: 0 }).textos).toEqual([
    'Te da $100.00 y no pasan por el cajón.',
    'Sin pérdida: te devolvió lo que te costó.',
  ]);
});

// Each row changes a base answer of 100 pesos given in cash with no debt. In the last row a debt
// of 500 absorbs the whole credit, so no way of collecting is asked for.
it.each<[string | null, Partial<RespuestaDeProveedor> & { cajaAbierta?: boolean }]>([
  ['Di qué te devolvió el proveedor.', { favor: null }],
  [null, { favor: 'nada' }],
  ['Escribe cuánto te devolvió.', { devuelve: '0' }],
  ['Di a dónde entró ese dinero.', {}],
  ['La caja está cerrada: elige «Fuera del cajón» o ábrela primero.', { entra: 'cajon', cajaAbierta: false }],
  [null, { entra: 'fuera', cajaAbierta: false }],
  ['Di cómo te va a pagar lo que te queda a favor.', { favor: 'acredita' }],
  [null, { favor: 'acredita', deuda: 500 }],
])('%s %j', (problema, cambios) => {
  expect(revisarCierreDevolucion({ favor: 'dio', devuelve: '100', deuda: 0, ...cambios })).toBe(problema);
});

it('deshacer una salida quita su renglón, y la devolución con el último', () => {
  const queda = quitarDeDevolucionProveedor(devolucion, 'a');
  expect([queda?.renglones.length, queda?.valor]).toEqual([2, 66.65]);
  expect(quitarDeDevolucionProveedor({ ...devolucion, renglones: [renglon('a', 1)] }, 'a')).toBeNull();
});

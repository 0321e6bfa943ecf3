/*
 * Exercises an open ticket from the first product added to its final valuation. The helpers build
 * products, ticket rows and a catalog lookup with round defaults: price 10, cost 6 and stock 10.
 * Cases add and edit rows against a given free quantity, then compute that quantity from stock,
 * carts and holds, refit a ticket after stock drops, and apply a promotion. Most expectations look
 * at both the resulting rows and the notice for the cashier, since a request can be trimmed,
 * refused aloud or ignored silently.
 */
import { describe, expect, it } from 'vitest';
import type { FormaVenta, Producto, VentaDeProducto } from '../../base/tipos/catalogo.ts';
import type { Cantidad, Escrito } from '../../base/tipos/comunes.ts';
import type { Baja } from '../../base/tipos/existencias.ts';
import type { LineaTicket } from '../../base/tipos/ventas.ts';
import { promocionVacia } from '../promociones/promocion.ts';
import { ajustarTicket } from './ajustarTicket.ts';
import { libreParaRegalar, valuarTicket } from './carrito.ts';
import { disponible } from './existenciaLibre.ts';
import { formasOfrecidas } from './formasDeVenta.ts';
import {
  agregarAlTicket,
  cambiarCantidad,
  type OpcionesDeAgregar,
  pactarTotal,
  ponerPrecioManual,
} from './ticket.ts';

const producto = (id: string, datos: Partial<Producto> = {}) =>
  ({ id, nombre: id, unidad: 'pieza', precio: 10, costo: 6, stock: 10, ...datos }) as Producto;
const linea = (uid: string, datos: Partial<LineaTicket> = {}): LineaTicket => ({
  uid,
  productoId: 'Pan',
  cantidad: 1,
  precioManual: null,
  montoFijo: null,
  ...datos,
});
const buscarEn =
  (...productos: Producto[]) =>
  (id: string) =>
    productos.find((p) => p.id === id);

const six = { id: 'six', nombre: 'Six', cantidadBase: 6, precio: 50 };
const conFormas = (...formas: FormaVenta[]) => ({ formas }) as VentaDeProducto;
const pan = producto('Pan', { venta: conFormas(six) });

/**
 * The new row's uid comes from the current row count, so it is predictable: the first one is `n0`.
 * `libre` is passed by hand and doesn't shrink as rows are added.
 */
const agregar = (
  lineas: LineaTicket[],
  cantidad: Escrito<Cantidad>,
  opciones: OpcionesDeAgregar = {},
  libre = 10,
  prod = pan,
) => agregarAlTicket(lineas, prod, cantidad, opciones, { libre, deBaja: false, uid: `n${lineas.length}` });

describe('agregar al ticket', () => {
  it('lo mismo se junta en un renglón; con precio propio va aparte', () => {
    let { lineas } = agregar([], 1);
    lineas = agregar(lineas, 2).lineas;
    lineas = agregar(lineas, 1, { precioManual: 9 }).lineas;
    // The quantity 0 is ignored when a sale form is given; the form sets it to 6. The next call
    // has exactly 6 free, which still fits, and the row reaches 12.
    lineas = agregar(lineas, 0, { forma: six }).lineas;
    lineas = agregar(lineas, 0, { forma: six }, 6).lineas;
    expect(lineas.map((l) => [l.cantidad, l.precioManual, l.forma?.id])).toEqual([
      [3, null, undefined],
      [1, 9, undefined],
      [12, null, 'six'],
    ]);
  });

  it('una forma de venta que cambió con el ticket abierto va en otro renglón', () => {
    const { lineas } = agregar([], 0, { forma: six });
    const doce = { ...six, cantidadBase: 12, precio: 90 };
    const cambiado = producto('Pan', { venta: conFormas(doce) });
    // The request carries the old form, but the product is searched by id and its current data
    // wins. Base quantity and price no longer match the open row, so the two can't be joined.
    expect(agregar(lineas, 0, { forma: six }, 20, cambiado).lineas).toMatchObject([
      { forma: six },
      { forma: doce },
    ]);
  });

  // Loose quantities are trimmed to what is left, while a form that doesn't fit whole is refused:
  // 6 against 5. A form without id is looked up by name. Unreadable quantities and amounts too
  // small to charge change nothing and give no notice.
  it.each([
    [{}, 3, 2, 'Solo quedan 2 de Pan', 2],
    [{}, 1, 0, 'Ya no queda Pan en el inventario', undefined],
    [{ forma: six }, 1, 5, 'No alcanza para Six: quedan 5 de Pan', undefined],
    [{ forma: { nombre: 'Docena' } }, 1, 15, 'Pan no se vende por Docena.', undefined],
    [{}, 'x', 5, null, undefined],
    [{ montoFijo: 0.001 }, 1, 5, null, undefined],
  ])('con %j y %s pedidos habiendo %s', (opciones, pedidos, libre, aviso, cantidad) => {
    const cambio = agregar([], pedidos, opciones, libre);
    expect([cambio.aviso, cambio.lineas[0]?.cantidad]).toEqual([aviso, cantidad]);
  });

  it('un pedido de $20 que no alcanza se cobra por lo que sí hay', () => {
    // Keeping the 20 would charge two units' worth for 1.2, so the fixed amount is dropped and the
    // row goes back to its unit price.
    expect(agregar([], 2, { montoFijo: 20 }, 1.2).lineas).toEqual([linea('n0', { cantidad: 1.2 })]);
  });

  it('el medio kilo de lo suelto se vende aunque nadie lo haya escrito entre sus formas', () => {
    // No forms are listed on this product; the half kilo comes from being sold loose with a
    // `precioMedio`.
    const queso = producto('Queso', { unidad: 'kg', granel: true, precio: 148.5, precioMedio: 75 });
    const [medio] = formasOfrecidas(queso);
    expect(agregar([], 0, { forma: medio }, 2, queso).lineas).toMatchObject([
      { cantidad: 0.5, forma: { nombre: 'Medio kilo', precio: 75 } },
    ]);
  });

  it('lo dado de baja no se vende', () => {
    // There are 5 free, so the refusal comes from the withdrawal and not from the stock.
    const cambio = agregarAlTicket([], pan, 1, {}, { libre: 5, deBaja: true, uid: 'a' });
    expect(cambio).toEqual({ lineas: [], aviso: 'Pan está dado de baja: ya no se vende.' });
  });
});

describe('cambiar un renglón', () => {
  const cambiar = (l: LineaTicket, cantidad: Escrito<Cantidad>, libre = 10) =>
    cambiarCantidad([l], l.uid, cantidad, { libre, nombre: 'Pan' });

  it('se recorta a lo que hay, en formas enteras si las lleva', () => {
    expect(cambiar(linea('a'), 12).aviso).toBe('No hay más Pan: el máximo es 10');
    // A request for 18 is three forms of 6, but 17 holds only two whole ones, so the row ends at
    // 12.
    const conForma = cambiar(linea('a', { cantidad: 6, forma: six }), 18, 17);
    expect(conForma.lineas[0]?.cantidad).toBe(12);
    expect(conForma.aviso).toBe('No hay para más Six: quedan 17 de Pan');
    expect(cambiar(linea('a'), 0).lineas).toEqual([]);
  });

  it('un total pactado se vuelve precio por unidad solo si cambia la cantidad', () => {
    const pactada = linea('a', { cantidad: 3, montoFijo: 20, pactado: true });
    // Setting the same quantity must keep the agreed total; converting it would lose a cent, as 3
    // × 6.67 is 20.01.
    expect(cambiar(pactada, 3).lineas).toEqual([pactada]);
    // The unit price comes from the old quantity: 20 / 3 = 6.67, now applied to 6.
    expect(cambiar(pactada, 6).lineas[0]).toMatchObject({ cantidad: 6, precioManual: 6.67, montoFijo: null });
  });

  it('precio a mano y total pactado se sustituyen uno al otro', () => {
    const pactada = pactarTotal([linea('a', { precioManual: 9 })], 'a', '15');
    expect(pactada[0]).toMatchObject({ montoFijo: 15, pactado: true, precioManual: null });
    const aMano = ponerPrecioManual(pactada, 'a', 8.005);
    expect(aMano[0]).toMatchObject({ montoFijo: null, pactado: false, precioManual: 8.01 });
    // Zero is not a valid price and returns the very same array, whereas null is a valid request
    // that clears the manual price.
    expect(ponerPrecioManual(aMano, 'a', 0)).toBe(aMano);
    expect(ponerPrecioManual(aMano, 'a', null)[0]?.precioManual).toBeNull();
  });
});

it('lo disponible descuenta los tickets y lo que una baja guardó', () => {
  const baja = {
    productoId: 'Pan',
    activa: true,
    hastaAgotar: true,
    reserva: 4,
    salidas: [] as Baja['salidas'],
  } as Baja;
  const mostrador = {
    carrito: [linea('a', { cantidad: 1 }), linea('regalo:x', { cantidad: 1, regaloDe: 'x' })],
    enEspera: new Map([['Pan', 2.5]]),
    fueraDeVenta: new Set<string>(),
    bajas: [] as Baja[],
  };
  // 10 in stock, less 1 in the row, 1 as a gift and 2.5 on hold, leaves 5.5.
  expect(disponible(pan, mostrador)).toBe(5.5);
  // Naming a row leaves its own quantity out of the discount, which gives the limit that row could
  // grow to.
  expect(disponible(pan, mostrador, 'a')).toBe(6.5);
  // With no exits recorded, the withdrawal holds its full reserve of 4: 5.5 − 4 = 1.5.
  expect(disponible(pan, { ...mostrador, bajas: [baja] })).toBe(1.5);
  expect(disponible(pan, { ...mostrador, fueraDeVenta: new Set(['Pan']) })).toBe(0);
  expect(disponible(undefined, mostrador)).toBe(0);
});

describe('el ticket cuando la existencia cambia por debajo', () => {
  const sinNada = { enEspera: new Map<string, number>(), fueraDeVenta: new Set<string>() };

  it('se queda igual si todo cabe', () => {
    const lineas = [linea('a', { cantidad: 10 })];
    expect(ajustarTicket(lineas, { ...sinNada, buscar: buscarEn(pan) })).toEqual({ lineas, aviso: null });
  });

  it('recorta, quita lo que ya no está y lo dice', () => {
    const lineas = [
      linea('a', { cantidad: 4, montoFijo: 30, pactado: true }),
      linea('b', { cantidad: 2 }),
      linea('c', { productoId: 'Agua', cantidad: 12, forma: six }),
      linea('d', { productoId: 'Nada' }),
    ];
    // Pan has 5 less 2 on hold, so 3 are free. Row `a` takes them all and `b` finds none. Agua has
    // 11, enough for one form of 6.
    const buscar = buscarEn(producto('Pan', { stock: 5 }), producto('Agua', { stock: 11 }));
    const cambio = ajustarTicket(lineas, { ...sinNada, enEspera: new Map([['Pan', 2]]), buscar });
    // The row whose product can't be found is removed without being named in the notice.
    expect(cambio.aviso).toBe(
      'El ticket se ajustó a lo que hay: Pan (quedan 3), Pan (ya no queda), Agua (quedan 11).',
    );
    // Trimming ends the agreed total of 30 for 4, which becomes 7.5 per unit.
    expect(cambio.lineas).toMatchObject([
      { uid: 'a', cantidad: 3, precioManual: 7.5 },
      { uid: 'c', cantidad: 6 },
    ]);
  });
});

it('las promociones se ponen sobre los renglones de precio normal y agregan su regalo', () => {
  const dosPorUno = promocionVacia('pm', '2026-06-10');
  dosPorUno.cuando.repite = 'siempre';
  dosPorUno.compra = [{ productoId: 'Pan', cantidad: '2' }];
  dosPorUno.premio.productoId = 'Agua';
  const agua = producto('Agua', { precio: 8, stock: 3 });
  const buscar = buscarEn(pan, agua);
  const lineas = [linea('a', { cantidad: 2 }), linea('b', { cantidad: 2, precioManual: 9 })];
  // Of 3 Agua, 2 are on hold, so exactly one is free to give away.
  const enEspera = new Map([['Agua', 2]]);
  // A fixed noon keeps the result independent of when the tests run.
  const ahora = new Date(2026, 5, 10, 12).getTime();
  const { carrito, avisos, totales } = valuarTicket(lineas, {
    promociones: [dosPorUno],
    buscar,
    ahora,
    libre: libreParaRegalar(lineas, enEspera, buscar),
    fueraDeVenta: new Set(),
  });
  expect(carrito).toHaveLength(3);
  // The saving is in cents: one Agua at its price of 8.
  expect(carrito[2]).toMatchObject({
    productoId: 'Agua',
    cantidad: 1,
    regaloDe: 'pm',
    promoTicket: { ahorroC: 800 },
  });
  expect(avisos).toEqual([]);
  // The subtotal is 2 × 10 + 2 × 9 = 38. The saving adds the gift's 8 to the 2 pesos lost to the
  // manual price, and the cost is five pieces at 6. `articulos` is 3, although there are five
  // pieces.
  expect(totales).toMatchObject({
    subtotal: 38,
    ahorro: 10,
    lista: 48,
    costo: 30,
    ganancia: 8,
    articulos: 3,
  });
});

/*
 * Checks what happens to a product's stock when it is withdrawn from sale. The first group follows
 * the split between what is kept and what is still sold through exits, reactivation and returns.
 * The rest covers the form: which problem is reported, which exit and phrases come out, and how
 * one product differs from several at once. Nearly all the figures come from one sample product,
 * and today is a fixed date, so results do not depend on the clock.
 */
import { describe, expect, it } from 'vitest';
import type { Baja, SalidaBaja } from '../../base/tipos/existencias.ts';
import type { Intercambio } from '../../base/tipos/proveedores.ts';
import { promo } from '../promociones/ejemplos.prueba.ts';
import { producto } from '../proveedores/ejemplos.prueba.ts';
import {
  armarBaja,
  bajasAgotadasSinAviso,
  idsFueraDeVenta,
  marcarAvisoDeBaja,
  quitarSalidasDeDevolucion,
  reactivarBaja,
  repartoDeBaja,
} from './bajas.ts';
import {
  type BorradorDeBaja,
  bajaVacia,
  leerBaja,
  previaRenglonBaja,
  problemaDeBajaDeVarios,
} from './borradorDeBaja.ts';
import { avisosDeBaja, type BajaPorRevisar, revisarBaja, salidaDeBaja, textosDeBaja } from './revisarBaja.ts';

/**
 * Ten in stock at a cost of 12 explains the amounts below: 3 are worth 36, 4 are worth 48 and all
 * of them 120.
 */
const prod = producto({ stock: 10, costo: 12 });
const HOY = '2026-03-10';
const salida = (cantidad: number, resto: Partial<SalidaBaja> = {}): SalidaBaja => ({
  tipo: 'desecho',
  cantidad,
  fecha: HOY,
  responsable: 'Ana',
  valor: 0,
  perdida: 0,
  motivo: 'Caducado',
  ...resto,
});
/**
 * Leaving reserva out is not the same as passing 0, so the helper adds no default for it.
 */
const armar = (previa: Baja | null, resto: { salida?: SalidaBaja; reserva?: number } = {}) =>
  armarBaja(previa, { prod, quien: 'Ana', ahora: 1000, ...resto });

describe('lo que se guarda y lo que se vende', () => {
  it('cada salida baja la reserva; al agotarse lo demás, toca avisar una vez', () => {
    // Four were reserved and one leaves, so 3 stay kept; with 10 in stock, the other 7 are on
    // sale.
    const baja = armar(armar(null, { reserva: 4 }), { salida: salida(1) });
    expect(repartoDeBaja(10, baja)).toEqual({ hay: 10, guardado: 3, enVenta: 7 });
    // With less stock than reserve, what is kept stops at what there is: 2 and not 3, and nothing
    // is left to sell.
    expect(repartoDeBaja(2, baja)).toEqual({ hay: 2, guardado: 2, enVenta: 0 });
    const pendientes = (b: Baja, stock: number) => bajasAgotadasSinAviso([b], () => stock).length;
    // In order: 7 still on sale, so no notice; nothing on sale, so one is due; the same stock once
    // the notice is marked, so none.
    expect([pendientes(baja, 10), pendientes(baja, 2), pendientes(marcarAvisoDeBaja(baja, 1), 2)]).toEqual([
      0, 1, 0,
    ]);
    // An unknown stock (null) does not take the product off sale. It drops out when the stock
    // equals the 3 kept, as the next check shows.
    expect([...idsFueraDeVenta([baja], () => 10), ...idsFueraDeVenta([baja], () => null)]).toEqual([]);
    expect([...idsFueraDeVenta([baja], () => 3)]).toEqual([prod.id]);
  });

  it('guardar 0 es venderlo todo; no decir cuánto es no vender nada', () => {
    // Zero and absent must stay distinct: treating 0 as "not given" would keep all 10 instead of
    // selling them.
    expect(repartoDeBaja(10, armar(null, { reserva: 0 })).enVenta).toBe(10);
    expect(repartoDeBaja(10, armar(null)).enVenta).toBe(0);
  });

  it('lo que salió en una baja anterior no se descuenta de la reserva nueva', () => {
    // The first withdrawal let 10 out and was then undone. If that exit still counted, it would
    // use up the new reserve of 8; marked as earlier, it stays in the record and 8 of the 20 are
    // kept.
    const primera = reactivarBaja(armar(null, { salida: salida(10) }), 2000);
    const segunda = armarBaja(primera, { prod, quien: 'Luis', ahora: 3000, reserva: 8 });
    expect(segunda).toMatchObject({
      activa: true,
      desde: 3000,
      quien: 'Luis',
      salidas: [{ anterior: true }],
    });
    expect(repartoDeBaja(20, segunda)).toEqual({ hay: 20, guardado: 8, enVenta: 12 });
  });

  it('lo que el proveedor no aceptó vuelve a contar como guardado', () => {
    // The exit of 3 lowers the reserve from 4 to 1. Removing it by its return id brings it back to
    // 4.
    const baja = armar(armar(null, { reserva: 4 }), { salida: salida(3, { devolucionId: 'dp' }) });
    expect(repartoDeBaja(10, quitarSalidasDeDevolucion(baja, 'dp')).guardado).toBe(4);
  });
});

/**
 * A valid starting point: each row below changes only what it needs to cause its message, and the
 * empty row proves that the base passes.
 */
const baja: BajaPorRevisar = {
  base: 'pieza',
  hay: 10,
  hoy: HOY,
  destino: 'desecho',
  cantidad: '3',
  motivoId: 'caduco',
  fecha: HOY,
  responsable: 'Ana',
};
const parte = { destino: 'queda', modoQueda: 'parte' } as const;
// The near pairs mark the boundaries: keeping 10 of 10 asks for the other mode, while 11 is more
// than there is. With no stock, a missing destination is accepted unless enSalida is set. Dates
// must exist in the calendar, so 30 February fails.
it.each<[string | null, Partial<BajaPorRevisar>]>([
  [null, {}],
  ['Está en un ticket abierto: cóbralo o quítalo primero.', { apartado: 1 }],
  ['Ya no queda nada de este producto.', { hay: 0 }],
  ['Ya no queda nada de este producto.', { hay: 0, destino: null, enSalida: true }],
  [null, { hay: 0, destino: null }],
  ['Di qué pasa con lo que queda.', { destino: null }],
  [null, { destino: 'queda' }],
  ['Escribe cuántas piezas dejas en almacén. Si no dejas nada, escribe 0.', { ...parte, guarda: '' }],
  ['Si guardas todo, elige «Deja de venderse ya».', { ...parte, guarda: '10' }],
  ['Solo hay 10 pz.', { ...parte, guarda: '11' }],
  [null, { ...parte, guarda: '0' }],
  ['Escribe cuántos kilos salen.', { base: 'kilo', cantidad: '0' }],
  ['Por pieza van enteros.', { cantidad: '0.5' }],
  ['Solo hay 10 pz.', { cantidad: '11' }],
  ['Di por qué sale.', { motivoId: 'robo' }],
  ['Escribe qué pasó.', { motivoId: 'otro', otro: ' ' }],
  ['Elige a qué proveedor se lo devuelves.', { destino: 'devolucion' }],
  ['Elige la fecha en que sale.', { fecha: '2026-02-30' }],
  ['La fecha no puede ser futura: se registra cuando de verdad sale.', { fecha: '2026-03-11' }],
  ['Di quién es el responsable.', { responsable: ' ' }],
])('%s %j', (problema, cambios) => {
  expect(revisarBaja({ ...baja, ...cambios })).toBe(problema);
});

it('explica qué pasa con la mercancía', () => {
  // The spaces around the reason and the name are there on purpose: the expected exit has both
  // trimmed, and the written text takes the place of the "otro" reason.
  const datos = {
    prod,
    cantidad: '3',
    motivoId: 'otro',
    otro: ' Se mojó ',
    fecha: HOY,
    responsable: ' Ana ',
  };
  expect(salidaDeBaja({ ...datos, destino: 'desecho' })).toEqual({
    salida: salida(3, { valor: 36, perdida: 36, motivo: 'Se mojó' }),
    textos: ['Salen 3 pz como merma. Pierdes $36.00, a lo que te costó y no a lo que lo vendías.'],
  });
  const proveedor = { id: 'norte', nombre: 'Norte' };
  const devuelta = salidaDeBaja({ ...datos, destino: 'devolucion', proveedor });
  // A return keeps its value of 36 but records no loss, unlike the discard above, where both are
  // 36.
  expect(devuelta.salida).toMatchObject({ valor: 36, perdida: 0, proveedorId: 'norte' });
  expect(devuelta.textos[0]).toBe('Salen 3 pz con Norte, a su precio original de $36.00.');
  // null means everything is kept, '4' leaves 6 on sale and '0' leaves all 10, each with its own
  // phrase.
  const queda = (guarda: string | null) => textosDeBaja({ hay: 10, base: 'pieza', valor: 120, guarda })[0];
  expect([queda(null), queda('4'), queda('0')]).toEqual([
    'Lo que queda (10 pz) sigue en tu bodega y conserva su valor ($120.00). No hay pérdida.',
    'Se quedan 4 pz en tu bodega y se siguen vendiendo 6 pz hasta agotarse.',
    'No dejas nada en tu bodega: se siguen vendiendo 10 pz hasta agotarse.',
  ]);
});

it('advierte de lo apartado y de las promociones', () => {
  // The two amounts add up to the 3.5 in the notice. The cast allows objects with just the fields
  // this check needs.
  const pendientes = [1.5, 2].map((cantidad) => ({ productoId: prod.id, cantidad })) as Intercambio[];
  // Two of the three count: one names the product in its condition and another gives it away. The
  // third still carries its id but is a discount.
  const promociones = [
    promo(`1 ${prod.id}`, {}),
    promo('1 sprite', { productoId: prod.id }),
    // Ya no regala nada: el producto quedó de cuando sí.
    promo('1 sprite', { forma: 'rebaja', pct: '10', productoId: prod.id }),
  ];
  expect(avisosDeBaja({ prod, pendientes, promociones })).toEqual([
    'Tienes 3.5 pz apartadas para intercambio: siguen pendientes en Proveedores.',
    'Está en 2 promociones: dejan de aplicar cuando deje de venderse.',
  ]);
  expect(avisosDeBaja({ prod })).toEqual([]);
});

const NORTE = { id: 'norte', nombre: 'Norte' };
const lugar = { prod, libre: 10, hoy: HOY, proveedor: NORTE };

it('al dar de baja uno, las frases y lo que se guarda salen de lo mismo', () => {
  // Starts from the empty form and a product in stock, so each case states just what the person
  // wrote or what changed around it.
  const leer = (escrito: Partial<ReturnType<typeof bajaVacia>>, resto = {}) =>
    leerBaja({ ...bajaVacia(HOY, 'Ana'), ...escrito }, { ...lugar, enSalida: false, ...resto });
  expect(leer({ destino: 'devolucion', cantidad: '4' })).toMatchObject({
    problema: null,
    salida: { tipo: 'devolucion', cantidad: 4, valor: 48, proveedorId: 'norte' },
    textos: [expect.stringContaining('Salen 4 pz con Norte'), expect.any(String)],
  });
  // Sin decir cuánto, sale todo.
  expect(leer({ destino: 'desecho', motivoId: 'caduco' }).salida?.cantidad).toBe(10);
  expect(leer({ destino: 'queda', modoQueda: 'parte', guarda: '3' })).toMatchObject({
    reserva: 3,
    salida: null,
  });
  expect(leer({ destino: 'queda', modoQueda: 'parte', guarda: '' }).textos).toEqual([]);
  // What is held in open tickets is the difference: 10 in stock minus 8 free gives 2, enough to
  // stop the withdrawal.
  expect(leer({}, { libre: 8 })).toMatchObject({ apartado: 2, problema: expect.stringContaining('ticket') });
  const agotado = { prod: { ...prod, stock: 0 }, libre: 0 };
  // With no stock the chosen destination is dropped, so the product can be withdrawn without any
  // exit. On the exit path the same lack of stock is a problem.
  expect(leer({ destino: 'desecho' }, agotado)).toMatchObject({
    destino: null,
    problema: null,
    salida: null,
  });
  expect(leer({}, { ...agotado, enSalida: true }).problema).toBe('Ya no queda nada de este producto.');
});

const desecho: BorradorDeBaja = { ...bajaVacia(HOY, 'Ana'), destino: 'desecho', motivoId: 'caduco' };
// Here an empty date and a future one give the same message, and a blank person in charge is
// accepted when the goods stay.
it.each<[string | null, Partial<BorradorDeBaja>]>([
  [null, {}],
  ['Di qué pasa con lo que queda.', { destino: null }],
  ['Di por qué sale.', { motivoId: null }],
  ['Escribe qué pasó.', { motivoId: 'otro' }],
  ['Elige una fecha que no sea futura.', { fecha: '2026-03-11' }],
  ['Elige una fecha que no sea futura.', { fecha: '' }],
  ['Di quién es el responsable.', { responsable: ' ' }],
  [null, { destino: 'queda', responsable: '' }],
])('de varios: %s %j', (problema, cambios) => {
  expect(problemaDeBajaDeVarios({ ...desecho, ...cambios }, { hoy: HOY, proveedor: null })).toBe(problema);
});

it('de varios, de cada uno sale todo lo que hay, o nada si ya no hay', () => {
  // The draft gives no quantity, so the exit takes the 10 free units, and the loss is 10 × 12 =
  // 120.
  expect(previaRenglonBaja(desecho, lugar)).toMatchObject({
    hecho: true,
    perdida: 120,
    salida: { cantidad: 10 },
  });
  const agotado = { ...lugar, prod: { ...prod, stock: 0 }, libre: 0 };
  // A sold-out product still counts as done, with no exit and no loss, so it does not hold up the
  // rest of the group.
  expect(previaRenglonBaja(desecho, agotado)).toMatchObject({ hecho: true, perdida: 0, salida: null });
});

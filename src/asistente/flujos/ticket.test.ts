/*
 * Runs the ticket flow against a prepared store and checks its messages, its objections and the
 * resulting cart. Each case combines a setup, which opens the drawer and may fill the ticket, with
 * the data of a request. The tables cover single requests that succeed or are refused; the later
 * tests change the store after the flow is built, restrict permissions, or fill the waiting list
 * to its limit.
 */
import { expect, it } from 'vitest';
import { producto } from '../../reglas/proveedores/ejemplos.prueba.ts';
import type { ValorTienda } from '../../state/tienda/tienda.ts';
import { pedirFlujo } from './flujo.prueba.ts';
import { FLUJO_TICKET } from './ticket.ts';

const SIX = { id: 'six', nombre: 'Six', cantidadBase: 6, precio: 84, aprox: false };
/**
 * Twelve in stock is exactly two Six forms, so a third one, or 11 more on top of 2 already in the
 * ticket, goes over.
 */
const REFRESCO = producto({
  stock: 12,
  venta: { unidadBase: 'pieza', modos: [], formas: [SIX] } as never,
});
/**
 * Sold by weight, so fractions are valid: 50 pesos at 160 per kilo is 0.3125, which the cases
 * below expect as 0.313.
 */
const QUESO = producto({ id: 'queso', nombre: 'Queso', unidad: 'kg', granel: true, precio: 160, stock: 5 });
/** Se vende por dinero. */
const CILANTRO = producto({ ...QUESO, id: 'cilantro', nombre: 'Cilantro', precio: 0 });
const semillas = { productos: [REFRESCO, QUESO, CILANTRO] };

/**
 * Opens the drawer before running the extra setup, since adding to a ticket is refused while it is
 * closed. The first refusal case uses the bare seeds to get that closed state.
 */
const abierta = (antes: (t: ValorTienda) => void = () => {}) => ({
  semillas,
  antes(t: ValorTienda) {
    t.abrirCaja(500);
    antes(t);
  },
});
const VACIO = abierta();
const CON_DOS = abierta((t) => t.agregar(REFRESCO, 2));
/**
 * Holds the same product on two lines, 2 loose and 6 as a Six, to show that removing the product
 * clears both.
 */
const CON_DOS_Y_UN_SIX = abierta((t) => {
  t.agregar(REFRESCO, 2);
  t.agregar(REFRESCO, 6, { forma: SIX });
});

/**
 * Describes each cart line in one text and drops the empty parts, so a plain line of 3 reads '3'
 * and a fixed-amount line reads '3 por $50'. The quantity is in base units: two Six forms read '12
 * Six'.
 */
const comoQueda = ({ carrito }: ValorTienda) =>
  carrito.map(({ cantidad, precioManual, montoFijo, forma }) =>
    [cantidad, forma?.nombre, montoFijo && `por $${montoFijo}`, precioManual && `a $${precioManual}`]
      .filter(Boolean)
      .join(' '),
  );

// Note the two cases with a price of 12 on a ticket that already holds 2: with a quantity, a
// separate line is added at that price; without one, the existing line is repriced.
it.each([
  [VACIO, { cantidad: 3 }, '3 de Refresco en el ticket. Cóbralo en la caja.', ['3']],
  [VACIO, { cantidad: 2, forma: 'six' }, '2 × Six de Refresco en el ticket. Cóbralo en la caja.', ['12 Six']],
  [VACIO, { pesos: 50 }, '$50.00 (3) de Refresco en el ticket. Cóbralo en la caja.', ['3 por $50']],
  [
    VACIO,
    { productoId: 'queso', pesos: 50 },
    '$50.00 (0.313) de Queso en el ticket. Cóbralo en la caja.',
    ['0.313 por $50'],
  ],
  [
    VACIO,
    { productoId: 'cilantro', cantidad: 0.1, pesos: 10 },
    '$10.00 (0.1) de Cilantro en el ticket. Cóbralo en la caja.',
    ['0.1 por $10'],
  ],
  [CON_DOS, { cantidad: 1, precio: 12 }, '1 de Refresco en el ticket. Cóbralo en la caja.', ['2', '1 a $12']],
  [CON_DOS, { precio: 12 }, 'Refresco quedó a $12.00 c/u en este ticket.', ['2 a $12']],
  // Los dos que ya lleva también son suyos.
  [CON_DOS, { cantidad: 12, exacta: true }, 'Refresco quedó en 12 en el ticket.', ['12']],
  [CON_DOS_Y_UN_SIX, { quitar: true }, 'Refresco salió del ticket.', []],
  [CON_DOS, { vaciar: true }, 'el ticket quedó vacío.', []],
  [CON_DOS, { espera: 'poner' }, 'el ticket quedó en espera. Lo retomas en la caja.', []],
])('%o: %o', async (tienda, previo, mensaje, queda) => {
  // The row is spread after the default product, so a row that names its own product replaces it.
  const flujo = pedirFlujo(FLUJO_TICKET, { productoId: 'refresco', ...previo }, tienda);
  expect([flujo.preguntas(), flujo.objecion()]).toEqual([[], null]);
  expect(await flujo.hacer()).toMatchObject({ ok: true, mensaje: `Listo: ${mensaje}` });
  expect(comoQueda(flujo.t())).toEqual(queda);
});

// The patterns also fix which objection wins when several apply. Three Six at a special price
// break both the stock limit (18 against 12) and the price rule, and stock must be the one
// reported.
it.each([
  [{ semillas }, { cantidad: 1 }, /^Sin caja abierta/],
  [abierta((t) => t.setCobroEnCurso(true)), { cantidad: 1 }, /^Hay un cobro a medias/],
  [VACIO, { espera: 'poner' }, /^El ticket está vacío/],
  [VACIO, { espera: 'retomar' }, /^No hay ningún ticket en espera/],
  [VACIO, { vaciar: true }, /ya está vacío/],
  [VACIO, { quitar: true }, /no está en el ticket\.$/],
  [
    abierta((t) => t.agregar(REFRESCO, 6, { forma: SIX })),
    { exacta: true, cantidad: 3 },
    /dime si lo agrego/,
  ],
  [VACIO, { forma: 'Caja', cantidad: 1 }, /Las que tiene: Six\.$/],
  [VACIO, { productoId: 'queso', forma: 'Caja', cantidad: 1 }, /se vende suelto/],
  [VACIO, { forma: 'Six', cantidad: 1.5 }, /van enteras/],
  // Que no alcance se dice antes que el precio: corregirlo no serviría.
  [VACIO, { forma: 'Six', cantidad: 3, precio: 80 }, /^Solo quedan 12 de Refresco/],
  [CON_DOS, { cantidad: 11 }, /^Solo quedan 10 de Refresco/],
  [VACIO, { pesos: 14 }, /^Con \$14\.00 no alcanza ni para una pieza/],
  [VACIO, { forma: 'Six', cantidad: 1, precio: 80 }, /la forma ya trae su precio/],
  [VACIO, { pesos: 30, precio: 10 }, /no lleva otro precio/],
  [VACIO, { productoId: 'cilantro', cantidad: 1 }, /^Cilantro no tiene precio fijo/],
])('%o: %o no se puede', (tienda, previo, motivo) => {
  expect(pedirFlujo(FLUJO_TICKET, { productoId: 'refresco', ...previo }, tienda).objecion()).toMatch(motivo);
});

it('se pregunta cuántos con media pieza, con dinero para una forma o para lo que no tiene precio', () => {
  // A fraction of a piece isn't refused: it leaves the quantity unanswered so that the step asks
  // for it. The same 1.5 is accepted for the cheese because that is sold by weight.
  const flujo = pedirFlujo(FLUJO_TICKET, { productoId: 'refresco', cantidad: 1.5 }, VACIO);
  expect([flujo.objecion(), flujo.faltan()]).toEqual([null, ['cantidad']]);
  expect(pedirFlujo(FLUJO_TICKET, { productoId: 'queso', cantidad: 1.5 }, VACIO).faltan()).toEqual([]);
  const porDinero = pedirFlujo(FLUJO_TICKET, { productoId: 'refresco', forma: 'six', pesos: 90 }, VACIO);
  expect(porDinero.faltan()).toEqual(['cantidad']);
  // Without a fixed price, money alone can't be turned into a quantity, so it has to be asked.
  const sinPrecio = pedirFlujo(FLUJO_TICKET, { productoId: 'cilantro', pesos: 10 }, VACIO);
  expect([sinPrecio.objecion(), sinPrecio.faltan()]).toEqual([null, ['cantidad']]);
});

it('dice lo que de veras quedó en el ticket', async () => {
  // The flow is built for 9 on an empty ticket, then 7 are added behind its back. Only 12 - 7 = 5
  // still fit, and the message must give that number and not the 9 requested. The second attempt
  // finds no room and fails.
  const flujo = pedirFlujo(FLUJO_TICKET, { productoId: 'refresco', cantidad: 9 }, VACIO);
  flujo.t().agregar(REFRESCO, 7);
  expect((await flujo.hacer()).mensaje).toBe('Listo: 5 de Refresco en el ticket. Cóbralo en la caja.');
  expect(await flujo.hacer()).toMatchObject({
    ok: false,
    mensaje: 'No pude mover el ticket: revísalo en la caja.',
  });
});

it.each([{ cantidad: 1, precio: 12 }, { precio: 12 }])(
  'sin permiso de cambiar precios, %o no se hace',
  async (previo) => {
    const flujo = pedirFlujo(
      FLUJO_TICKET,
      { productoId: 'refresco', ...previo },
      { ...CON_DOS, permisos: ['caja'] },
    );
    // Besides failing, the request must leave the ticket as it was: neither an added line nor a
    // changed price.
    expect(await flujo.hacer()).toMatchObject({ ok: false });
    expect(comoQueda(flujo.t())).toEqual(['2']);
  },
);

it('caben cinco en espera, sin contar el que está en pantalla', async () => {
  const llenar = (cuantos: number) =>
    abierta((t) => {
      // The loop runs one time more than the count and doesn't park the last ticket. With 5, five
      // tickets wait and a sixth stays open with one item.
      for (let i = 0; i <= cuantos; i++) {
        t.agregar(REFRESCO, 1);
        if (i < cuantos) t.ponerEnEspera();
      }
    });
  const poner = (cuantos: number) => pedirFlujo(FLUJO_TICKET, { espera: 'poner' }, llenar(cuantos));
  expect(poner(5).objecion()).toMatch(/^Ya hay 5 tickets en espera/);
  const cuatro = poner(4);
  cuatro.t().agregarTicket();
  cuatro.t().agregar(REFRESCO, 1);
  expect(cuatro.objecion()).toBeNull();
  expect(await cuatro.hacer()).toMatchObject({ ok: true });

  // One ticket waits and another is open with an item. Retrieving swaps them, so the waiting list
  // still holds one afterwards.
  const volver = pedirFlujo(FLUJO_TICKET, { espera: 'retomar' }, llenar(1));
  expect(volver.resumen()).toEqual(['Se hace: Retomar el ticket en espera; el abierto pasa a espera']);
  expect(await volver.hacer()).toMatchObject({ ok: true });
  expect(volver.t().espera).toHaveLength(1);
});

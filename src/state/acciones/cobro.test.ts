/*
 * Runs sales and returns through a complete test store with a controllable clock, checking prices,
 * stock, drawer money and what survives a power cut. Before each test, abrir builds a new store
 * with one product, Pan, at 100 with 10 in stock, and opens the drawer with 0. Tests that need
 * other data call abrir again or build their own store, replacing the shared computadora and
 * tienda that t() reads.
 */
import { beforeEach, expect, test } from 'vitest';
import type { Acceso, Sesion } from '../../base/tipos/accesos.ts';
import type { Producto } from '../../base/tipos/catalogo.ts';
import type { DatosTienda } from '../../base/tipos/tienda.ts';
import { planDevolucion } from '../../reglas/clientes/devoluciones.ts';
import { devolucion } from '../../reglas/clientes/ejemplos.prueba.ts';
import { revisarDevolucion } from '../../reglas/clientes/revisarDevolucion.ts';
import { finDePeriodoPromo } from '../../reglas/ventas/periodoPromo.ts';
import { resumirVendido } from '../../reglas/ventas/resumenVendido.ts';
import { type ComputadoraDePrueba, crearComputadoraDePrueba } from '../nucleo/estaComputadora.prueba.ts';
import { crearFuenteDePrueba } from '../nucleo/fuente.prueba.ts';
import { crearTienda, type Tienda } from '../tienda/tienda.ts';

const pan = { id: 'p', nombre: 'Pan', unidad: 'pieza', precio: 100, costo: 60, stock: 10 } as Producto;

/**
 * Ten minutes before midnight, so that moving the clock 20 minutes crosses into the next day.
 * Months count from 0, so 11 is December.
 */
const AHORA = new Date(2026, 11, 21, 23, 50);

let computadora: ComputadoraDePrueba;
let tienda: Tienda;
const t = () => tienda.valor();

/**
 * The given data goes after the default products, so a test can replace them. The store must be
 * started and the drawer open before anything is charged.
 */
function abrir(datos: Partial<DatosTienda> = {}) {
  computadora = crearComputadoraDePrueba({ ahora: AHORA });
  tienda = crearTienda(crearFuenteDePrueba({ productos: [pan], ...datos }), computadora);
  tienda.empezar();
  t().abrirCaja(0);
}
const efectivo = (monto: number) => ({ pagos: [{ metodo: 'efectivo' as const, monto }] });

beforeEach(() => abrir());

test.each([
  ['sin haber pagado nada, se cobra a precio normal', false, 100],
  ['con parte del pago recibida, se queda en lo acordado', true, 50],
])('si la promoción vence con el ticket abierto: %s', (_, cobrando, total) => {
  const promo = { tipo: 'descuento', valor: 50, activa: true, hasta: finDePeriodoPromo('hoy', 1, AHORA) };
  abrir({ productos: [{ ...pan, promo }] });
  t().agregar(t().productos[0]);
  expect(t().totales.subtotal).toBe(50);
  // Marks part of the payment as received, which holds the price at 50; with false, the total
  // returns to 100 once the promotion ends.
  t().setCobroEnCurso(cobrando);
  computadora.pasar(20 * 60_000);
  expect(t().totales.subtotal).toBe(total);
  expect(t().cobrar(efectivo(total))).toMatchObject({ total });
});

test('con parte del pago recibida, otro precio del producto ya no cambia ese ticket', () => {
  t().agregar(pan);
  t().setCobroEnCurso(true);
  t().actualizarProducto('p', { precio: 50 });
  expect(t().totales.subtotal).toBe(100);
  expect(t().cobrar(efectivo(100))).toMatchObject({ total: 100 });
  // Both calls end the previous charge, so the next ticket takes the new price of 50.
  t().ticketCobrado();
  t().setCobroEnCurso(false);
  t().agregar(pan);
  expect(t().totales.subtotal).toBe(50);
});

test('sin permiso de cambiar precios se agrega al precio del producto', () => {
  const luis = { id: 'a', nombre: 'Luis', rol: 'empleado', activo: true, tieneContrasena: true } as Acceso;
  abrir({ accesos: [luis] });
  computadora.cambiarSesion({ sesionId: 's', acceso: luis, token: null, desde: new Date() } as Sesion);
  // Without the permission, a manual price of 90 adds nothing. A manual price of 0 counts as none,
  // and the product goes in at 100.
  t().agregar(pan, 1, { precioManual: 90 });
  expect(t().carrito).toEqual([]);
  t().agregar(pan, 1, { precioManual: 0 });
  expect(t().totales.subtotal).toBe(100);
});

test('lo vendido por pieza no entra como kilos a la existencia, y el dinero sí se devuelve', () => {
  t().agregar(pan, 3);
  const venta = t().cobrar({ pagos: [{ metodo: 'tarjeta', monto: 300 }] })!;
  const stock = 2.5;
  // The same product is now counted in kilos, while the ticket still says 3 pieces. The return has
  // to follow the ticket's unit for money and leave the 2.5 kilos alone.
  t().actualizarProducto('p', {
    unidad: 'kg',
    inventario: { unidadBase: 'kilo', factorConversion: 1 },
    stock,
  });
  const caso = devolucion({
    prod: t().getProducto('p')!,
    origen: { venta, i: 0, ya: 0, queda: 3, fiado: 0 },
    cantidad: 2,
    caja: 'fuera',
  });
  expect(revisarDevolucion({ ...caso, destino: 'revision' })).toMatch(/ya se cuenta de otra forma/);
  expect(revisarDevolucion(caso)).toBeNull();
  // A plan made with the product as it was before the change is refused, because the store's
  // product no longer matches it.
  const comoAntes = { ...caso, prod: pan };
  expect(t().devolverDeTicket(comoAntes, planDevolucion(comoAntes))).toBeNull();
  const plan = planDevolucion(caso);
  expect(plan.textos[0]?.t).toMatch(/^Vuelven 2 pz al estante\. .*«Pesar o contar»/);
  // Two pieces at 100 give -200 in sales, and the stock remains at 2.5.
  expect(t().devolverDeTicket(caso, plan)).toMatchObject({ unidad: 'pieza', ventaExtra: -200 });
  expect(t().getProducto('p')?.stock).toBe(stock);
});

test('lo cambiado parejo y lo tirado sin regresar dinero también salen de lo vendido de cada producto', () => {
  const limon = { ...pan, id: 'l', nombre: 'Limón' };
  abrir({ productos: [pan, limon] });
  t().agregar(pan, 10);
  const venta = t().cobrar(efectivo(1000))!;
  const origen = { venta, i: 0, ya: 0, queda: 10, fiado: 0 };
  for (const datos of [
    { cantidad: 4, solucion: 'cambio', nuevo: limon, cantidadNueva: 4 },
    { cantidad: 1, solucion: 'nada', destino: 'merma' },
  ] as const) {
    const caso = devolucion({ prod: pan, origen, ...datos });
    expect(t().devolverDeTicket(caso, planDevolucion(caso))).toBeTruthy();
  }
  // A return without a ticket. Of 10 Pan, 4 were exchanged and 1 + 1 thrown away, leaving 4.
  // Throwing away without a refund keeps the income: 1000 - 400 for the exchange is 600, and 4
  // Limón add 400.
  t().registrarDevolucion({ productoId: 'p', cantidad: 1, destino: 'merma' });
  const { productos, vendido } = t().agregadoRango(AHORA, AHORA);
  // The daily totals and the summary computed from sales and returns must give the same figures,
  // in the same order.
  for (const lista of [productos, resumirVendido(t().ventas, t().devoluciones).productos])
    expect(lista.map((p) => [p.nombre, p.cantidad, p.ingreso])).toEqual([
      ['Pan', 4, 600],
      ['Limón', 4, 400],
    ]);
  expect(vendido).toBe(1000);
});

test.each([
  ['guardada, ya no vuelve', 'disco', 0, []],
  ['que solo está en la memoria, vuelve', 'memoria', 0, [{ cantidad: 1 }]],
  ['guardada cuando ya se empezó el siguiente, vuelve el siguiente', 'disco', 2, [{ cantidad: 2 }]],
] as const)('si se va la luz, el ticket de una venta %s', async (_, donde, siguiente, vuelve) => {
  computadora = crearComputadoraDePrueba();
  const fuente = crearFuenteDePrueba({ productos: [pan] });
  // Replaces guardado so the test decides whether the sale reached the disk or stayed in memory.
  tienda = crearTienda({ ...fuente, tiendaId: 't', guardado: async () => donde }, computadora);
  t().abrirCaja(0);
  t().agregar(pan);
  t().cobrar(efectivo(100));
  t().ticketCobrado();
  if (siguiente) t().agregar(pan, siguiente);
  // Lets the pending answer from guardado be handled before looking at the saved cart.
  await Promise.resolve();
  expect(computadora.guardado.carrito).toMatchObject(vuelve);
});

test('una devolución no baja una deuda que el cliente ya pagó', () => {
  const ana = t().altaCliente({ nombre: 'Ana' })!;
  t().agregar(pan);
  const venta = t().cobrar({ pagos: [{ metodo: 'fiado', monto: 100 }], clienteId: ana.id })!;
  const origen = { venta, i: 0, ya: 0, queda: 1, fiado: 100 };
  const caso = devolucion({ prod: pan, origen, cliente: 'Ana' });
  const plan = planDevolucion(caso);
  // The payment comes after the plan was made. That plan would still lower a debt of 100 that is
  // now 0, so it must be refused without touching returns or stock, which is 9 after the sale.
  t().abonar(ana.id, 100);
  expect(t().devolverDeTicket(caso, plan)).toBeNull();
  expect([t().devoluciones, t().productos[0]?.stock]).toEqual([[], 9]);

  const alDia = { ...caso, origen: { ...origen, fiado: 0 } };
  expect(t().devolverDeTicket(alDia, planDevolucion(alDia))).toMatchObject({ dineroFuera: 100 });
  // The drawer opened with 0, received the 100 payment and gave back 100 in cash.
  expect(t().resumenCaja.esperado).toBe(0);
});

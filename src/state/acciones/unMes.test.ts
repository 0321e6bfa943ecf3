/*
 * Plays two weeks of trade through a real store on a test source and clock, then checks that
 * separate calculations agree on the result. Cash, card and credit sales, a corrected payment, a
 * return, an expense and a loss all pass through the public actions. A second store opened on the
 * same source must give the same figures, which shows they come from the shared data and not from
 * the first store's memory. Closing the till ends the run, because it would change what both
 * stores read.
 */
import { expect, test } from 'vitest';
import { deCorrido } from '../../base/deCorrido.ts';
import { DIA_MS } from '../../base/fechas.ts';
import { cifrasDelRango } from '../../reglas/cifras/cifrasDelRango.ts';
import { cifrasDelPeriodo } from '../../reglas/cifras/comparacion.ts';
import { libretaDelPeriodo } from '../../reglas/cifras/libreta.ts';
import { armarLibroDelPeriodo } from '../../reglas/cifras/libro.ts';
import { cifrasDeHoy, estadoDelNegocio } from '../../reglas/cifras/resumen.ts';
import { planDevolucion } from '../../reglas/clientes/devoluciones.ts';
import { devolucion } from '../../reglas/clientes/ejemplos.prueba.ts';
import { rangoDeDias } from '../../reglas/periodo/periodo.ts';
import { producto } from '../../reglas/proveedores/ejemplos.prueba.ts';
import { crearComputadoraDePrueba } from '../nucleo/estaComputadora.prueba.ts';
import { crearFuenteDePrueba } from '../nucleo/fuente.prueba.ts';
import { crearTienda } from '../tienda/tienda.ts';

const PAN = producto({ id: 'pan', nombre: 'Pan', precio: 100, costo: 60, stock: 20 });
const REFRESCO = producto({ id: 'refresco', nombre: 'Refresco', precio: 18.5, costo: 12.5, stock: 20 });

test('un mes con de todo dice lo mismo en cada pantalla, en el libro, en la libreta y en el corte', () => {
  const fuente = crearFuenteDePrueba({ productos: [PAN, REFRESCO] });
  const computadora = crearComputadoraDePrueba({ ahora: new Date(2026, 11, 1, 9) });
  const tienda = crearTienda(fuente, computadora);
  tienda.empezar();
  // Kept as a function and called again at each step, so every read sees the state left by the
  // previous action.
  const t = tienda.valor;
  const vender = (
    id: string,
    piezas: number,
    metodo: 'efectivo' | 'tarjeta' | 'fiado',
    clienteId?: string,
  ) => {
    t().agregar(t().getProducto(id)!, piezas);
    // The payment equals the open ticket's subtotal, so it must be read before ticketCobrado
    // discards that ticket.
    const venta = t().cobrar({ pagos: [{ metodo, monto: t().totales.subtotal }], clienteId })!;
    t().ticketCobrado();
    return venta;
  };
  const pasarDias = (dias: number) => computadora.pasar(dias * DIA_MS);

  t().abrirCaja(500);
  vender('refresco', 3, 'efectivo'); // 55.50
  pasarDias(4);
  const ana = t().altaCliente({ nombre: 'Ana' })!;
  vender('pan', 1, 'fiado', ana.id); // 100
  t().abonar(ana.id, 40);
  // Relies on the newest movement being first: the payment of 40, not the credit sale before it.
  const [abono] = t().clientes[0]!.movimientos;
  t().corregirAbono(ana.id, abono!.id, { monto: 35, motivo: 'Eran 35' });
  pasarDias(5);
  const conTarjeta = vender('pan', 2, 'tarjeta'); // 200
  const caso = devolucion({
    prod: t().getProducto('pan')!,
    origen: { venta: conTarjeta, i: 0, ya: 0, queda: 2, fiado: 0 },
  });
  t().devolverDeTicket(caso, planDevolucion(caso)); // 100, del cajón
  t().registrarGasto({ monto: 30, categoria: 'Luz', enEfectivoHoy: true });
  t().registrarMermas([{ productoId: 'refresco', cantidad: 2, motivo: 'Se rompió' }]); // 25
  pasarDias(5);
  vender('refresco', 1, 'efectivo'); // 18.50

  // La otra computadora ve lo mismo.
  const otra = crearTienda(
    fuente,
    crearComputadoraDePrueba({ ahora: computadora.ahora(), computadora: 'c2' }),
  );
  otra.empezar();
  // 4 + 5 + 5 days after the 1st, so it is the 15th and the range covers every step above.
  const ahora = computadora.ahora();
  const mes = rangoDeDias(new Date(2026, 11, 1), ahora);
  for (const valor of [t(), otra.valor()]) {
    const libreta = deCorrido(libretaDelPeriodo(valor, mes, ahora));
    // Tickets: 55.50 + 100 + 200 + 18.50 = 374, less 100 returned = 274. Cost: 4 refrescos at
    // 12.50 plus 2 panes at 60 = 170, leaving 104. Minus 30 of expense and 25 of losses, 49. Ana
    // owes 100 - 35 = 65.
    expect({ ...cifrasDelRango(valor, mes, ahora), ...libreta }).toMatchObject({
      vendidoEnTickets: 374,
      vendido: 274,
      costo: 170,
      ganancia: 104,
      gastos: 30,
      neta: 49,
      enLaCalle: 65,
      abonos: { total: 35 },
    });
    expect(cifrasDelPeriodo(valor, mes, ahora)).toMatchObject({
      vendido: 274,
      gananciaGenerada: 104,
      neta: 49,
    });
    // Only the last refresco was sold on the 15th.
    expect(cifrasDeHoy(valor, ahora).ventas).toBe(18.5);
    expect(deCorrido(estadoDelNegocio(valor, ahora))).toMatchObject({
      deudores: { total: 65 },
      mermasDelMes: { total: 25 },
      gastosDelMes: { total: 30 },
    });
    const [resumen] = armarLibroDelPeriodo(valor, mes, { conCostos: true, ahora });
    expect(Object.fromEntries(resumen!.filas)).toMatchObject({
      Vendido: 274,
      'Abonos recibidos en el periodo': 35,
      'Ganancia neta': 49,
    });
    expect(valor.clientes).toMatchObject([{ deuda: 65 }]);
    // 500 + 55.50 + 35 - 100 - 30 + 18.50 = 479. The card and credit sales add nothing, yet the
    // card sale's refund leaves the drawer.
    expect(valor.resumenCaja.esperado).toBe(479);
  }
  expect(t().cerrarCaja(479)).toMatchObject({ diferencia: 0 });
});

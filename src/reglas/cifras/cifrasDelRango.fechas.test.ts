/*
 * Checks a period's report against sums worked out by hand over a small sample shop. The figures
 * come from cifrasDelRango and from the generator libretaDelPeriodo, which deCorrido runs to its
 * end, and the first test merges both into one object. The other cases cover the comparison with
 * the previous period, stock that has not sold, and the chart chosen by number of days. AHORA
 * falls on 31 March, the last day of MES.
 */
import { expect, it } from 'vitest';
import { deCorrido } from '../../base/deCorrido.ts';
import { claveDia, deClaveDia } from '../../base/fechas.ts';
import type { ClienteConAtraso } from '../../base/tipos/clientes.ts';
import { abono, cargo, cliente, correccion } from '../clientes/ejemplos.prueba.ts';
import { rangoDeDias, rangoDeHoy } from '../periodo/periodo.ts';
import { AHORA, COCA, DEVOLUCION, JABON, marzo, tienda, VENTAS, vender } from '../piezas/ejemplos.prueba.ts';
import { recepcion } from '../proveedores/ejemplos.prueba.ts';
import { cifrasDelRango, piezaVentasDelRango } from './cifrasDelRango.ts';
import { productosDormidos } from './dormidos.ts';
import { libretaDelPeriodo } from './libreta.ts';

const MES = rangoDeDias(marzo(1), marzo(31));

it('cada cifra del mes es la suma hecha a mano de lo que dice ser', () => {
  // Newest first, because loMovidoEn takes the first entry as the customer's latest movement. The
  // payment of 200 corrected to 150 counts once, as 150 by card, and the 30 forgiven goes to the
  // loss and not to the payments.
  const movimientos = [
    abono({ id: 'perdon', fecha: marzo(20), monto: 30, perdon: 'absorbida' }),
    correccion({ fecha: marzo(15), antes: 200, despues: 150, metodo: 'tarjeta' }),
    abono({ fecha: marzo(14), monto: 200 }),
    cargo({ fecha: marzo(2) }),
  ];
  const cuenta = { ...cliente({ deuda: 50, pagaEl: '2026-03-30', movimientos }), diasSinPagar: 17 };
  const clientes = [cuenta, { ...cuenta, id: 'b', deuda: 12.5, pagaEl: '2026-04-02', movimientos: [] }];
  const recepciones = [recepcion({ total: 100, montoAbonado: 40 }), recepcion({ pagado: true })];
  const datos = tienda({ clientes: clientes as ClienteConAtraso[], recepciones });
  const libreta = deCorrido(libretaDelPeriodo(datos, MES, AHORA));
  const reporte = { ...cifrasDelRango(datos, MES, AHORA), ...libreta };
  // By hand: 125 − 80 = 45, which is 36% of 125; 45 − 6 = 39, and 39 − 25 + 8 = 22. The average
  // ticket leaves the return out: 135 / 4 = 33.75.
  expect(reporte).toMatchObject({
    vendido: 125,
    vendidoEnTickets: 135,
    dev: { venta: -10, ganancia: -4, veces: 1 },
    tickets: 4,
    ticketPromedio: 33.75,
    costo: 80,
    ganancia: 45,
    margen: 36,
    mermas: 6,
    tiradoAlDevolver: 6,
    bruta: 39,
    gastos: 25,
    ingresosExtra: 8,
    neta: 22,
    vendidoPrevio: 0,
    cambio: null,
    enLaCalle: 62.5,
    vencido: 50,
    abonos: { total: 150, efectivo: 0, tarjeta: 150, transferencia: 0, veces: 1 },
    correcciones: { perdida: 30 },
    aProveedores: 60,
  });
  expect(reporte.correcciones.filas.map((f) => f.que)).toEqual(['Deuda perdonada', 'Abono corregido']);
});

it('lo devuelto se le saca también al periodo con que se compara, aunque fuera de noche', () => {
  // Ten minutes before midnight, so the return counts only if the previous range reaches the end
  // of its day. Yesterday nets 35, and taking out the −10 gives 45; today's 60 against 45 is a
  // rise of 33.33%.
  const ayer = marzo(30, 23, 50);
  const ventas = [...VENTAS.slice(0, 2), vender('ayer', marzo(30), VENTAS[2]!.lineas)];
  const datos = tienda({ ventas, devoluciones: [{ ...DEVOLUCION, hora: ayer }] });
  const { vendidoPrevio, cambio, previo } = cifrasDelRango(datos, rangoDeHoy(AHORA), AHORA);
  expect([vendidoPrevio, previo.nombre]).toEqual([45, 'ayer']);
  expect(cambio).toBeCloseTo(33.33, 2);
});

it('el dinero parado dice cuántos días lleva sin venderse: devolverlo no es venderlo, y el horario cambia', () => {
  const febrero = vender('feb', new Date(2026, 1, 20, 10), VENTAS[0]!.lineas);
  const datos = tienda({ ventas: [febrero], productos: [COCA, JABON] });
  const dormidos = deCorrido(productosDormidos(datos, cifrasDelRango(datos, MES, AHORA).productos, AHORA));
  // From 20 February to 31 March there are 8 + 31 = 39 days. The row of a return has no quantity
  // above zero, so it does not restart the count; Jabón has no sale on any day and gets null.
  expect(dormidos.map((d) => [d.producto.nombre, d.parado, d.diasParado])).toEqual([
    ['Coca 600', 48, 39],
    ['Jabón', 40, null],
  ]);
});

it.each([
  ['2026-03-31', { por: 'hora', vista: 'area' }],
  ['2026-04-13', { vista: 'columnas' }],
  ['2026-04-14', { vista: 'area' }],
])('las ventas del 31 de marzo al %s', (hasta, como) => {
  const rango = rangoDeDias(marzo(31), deClaveDia(hasta));
  // A clock change inside the range makes one day of 23 or 25 hours, so the division may not be
  // whole and is rounded below. The three cases give 1, 14 and 15 days, either side of the column
  // limit.
  const dias = (rango.hasta.getTime() - rango.desde.getTime()) / 86_400_000;
  expect(piezaVentasDelRango(rango, Math.round(dias))).toEqual({
    tipo: 'serie',
    metrica: 'ventas',
    periodo: 'rango',
    desde: claveDia(marzo(31)),
    hasta,
    ...como,
  });
});

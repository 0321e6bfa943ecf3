/*
 * Covers the reorder list from sales pace to the text of how much to ask for. Daily summaries give
 * a pace per product, pace and stock give the days left and the missing quantity, and the list
 * orders and filters the result. The closing test keeps one list function alive across changing
 * sales and demands the same answer as a newly created one.
 */
import { expect, it } from 'vitest';
import { claveDia, sumarDias } from '../../base/fechas.ts';
import type { Baja } from '../../base/tipos/existencias.ts';
import type { Resumenes } from '../../base/tipos/ventas.ts';
import { renglon, resumenVacio } from '../ventas/resumen.ts';
import { producto } from './ejemplos.prueba.ts';
import { crearListaDeReorden } from './listaDeReorden.ts';
import { renglonReorden, ritmosDeVenta, sinSurtirReciente, textoCantidadReorden } from './reorden.ts';

const inventario = { rojo: 5, amarillo: 15, diasCobertura: 7 };
const hoy = new Date(2026, 3, 10, 18);
const SIN_BAJAS: Baja[] = [];

/**
 * Puts all the sales in a single summary dated today. A repeated id overwrites the earlier
 * quantity instead of adding to it.
 */
const vendidos = (...lineas: [string, number][]): Resumenes => {
  const resumen = resumenVacio(claveDia(hoy));
  for (const [id, cantidad] of lineas) {
    resumen.productos[id] = renglon({ id, nombre: id, unidad: 'pieza' }, cantidad, 0, 0);
  }
  return { [resumen.fecha]: resumen };
};

// 14 sold only today expects a pace of 2, as if spread over 7 days, while 42 counted from 20 days
// ago through today gives 42 / 21 = 2. A sale 30 days back falls outside, and a product whose
// returns cancel its sales is left out.
it('el ritmo sale de los días que lleva vendiéndose', () => {
  const resumenes: Resumenes = {};
  const vender = (hace: number, id: string, cantidad: number) => {
    const dia = claveDia(sumarDias(hoy, -hace));
    // Products sold on the same day share one summary, so an existing day must not be replaced.
    resumenes[dia] ??= resumenVacio(dia);
    resumenes[dia].productos[id] = {
      productoId: id,
      nombre: id,
      categoria: null,
      unidad: 'pieza',
      cantidad,
      ingreso: 0,
      ganancia: 0,
    };
  };
  vender(0, 'solo hoy', 14);
  vender(0, 'hace 20', 20);
  vender(20, 'hace 20', 22);
  vender(30, 'fuera', 100);
  vender(0, 'devuelto', -5);
  vender(1, 'devuelto', 5);
  expect([...ritmosDeVenta(resumenes, hoy)]).toEqual([
    ['solo hoy', 2],
    ['hace 20', 2],
  ]);
});

// At 2 a day, 3 in stock last 1.5 days, and 7 days of cover need 14 - 3 = 11, or 2 boxes of 6.
// Without sales, 99 stands for the days left unless stock is already 0. A package holding 0 is
// ignored and the text falls back to pieces.
it.each([
  [{ stock: 3, minimo: 4, empaque: { nombre: 'Caja', contiene: 6 } }, 2, [1.5, 11, 2], '2 cajas'],
  [{ stock: 0 }, 0, [0, 15, 0], '15 pz'],
  [{ stock: 2 }, 0, [99, 13, 0], '13 pz'],
  [{ stock: 0.4, minimo: 0.75, unidadMedida: 'kilo' as const }, 0, [99, 1.1, 0], '2 kg'],
  [{ stock: 0.4, minimo: 0.75, empaque: { nombre: 'Bolsa', contiene: 0.1 } }, 0, [99, 1.1, 11], '11 bolsas'],
  [{ stock: 2, empaque: { nombre: 'Caja', contiene: 0 } }, 0, [99, 13, 0], '13 pz'],
])('cuánto pedir %#', (datos, ritmo, cifras, texto) => {
  const r = renglonReorden(producto(datos), ritmo, inventario);
  expect([r.diasRestantes, r.faltan, r.empaques]).toEqual(cifras);
  expect(textoCantidadReorden(r)).toBe(texto);
});

it('pide lo que se acaba antes, sin lo dado de baja, y separa lo recién surtido', () => {
  const ultimaCompra = { fecha: sumarDias(hoy, -2), unidades: 1, costoUnitario: 1, total: 1 };
  const productos = [
    producto({ id: 'alcanza', stock: 6 }),
    producto({ id: 'bajo', stock: 4, ultimaCompra }),
    producto({ id: 'agotado', stock: 0, ultimaCompra }),
    producto({ id: 'de baja', stock: 0 }),
    producto({ id: 'con mínimo', stock: 6, minimo: 6 }),
  ];
  const bajas = [{ id: 'de baja', productoId: 'de baja', activa: true } as Baja];
  const resumenes = vendidos(['bajo', 7]);
  const lista = crearListaDeReorden()({ productos, bajas, resumenes, inventario, ahora: hoy });
  // The product with 6 left is above the red level of 5 and stays out, whereas the same stock
  // enters when its own minimum is 6.
  expect(lista.map((r) => r.id)).toEqual(['agotado', 'bajo', 'con mínimo']);
  // Both were bought two days ago, but the one with no stock stays because it has already run out.
  expect(sinSurtirReciente(lista, hoy.getTime()).map((r) => r.id)).toEqual(['agotado', 'con mínimo']);
});

// Quantities are running totals, not new sales per step, and the final empty step takes them all
// back.
it('después de cada venta da lo mismo que calcular todo de nuevo', () => {
  const listar = crearListaDeReorden();
  let productos = ['a', 'b', 'c', 'd'].map((id) => producto({ id, stock: 5 }));
  const pasos: [string, number][][] = [
    [],
    [['b', 3]],
    [
      ['b', 3],
      ['d', 1],
    ],
    [
      ['b', 6],
      ['d', 1],
    ],
    [
      ['b', 6],
      ['d', 1],
      ['a', 14],
    ],
    [],
  ];
  for (const lineas of pasos) {
    const llevan = new Map(lineas);
    // Products whose stock did not move keep the same object, so the reused function receives a
    // mix of old and new references.
    productos = productos.map((p) => {
      const stock = 5 - (llevan.get(p.id) ?? 0);
      return stock === p.stock ? p : { ...p, stock };
    });
    const hay = { productos, bajas: [], resumenes: vendidos(...lineas), inventario, ahora: hoy };
    const lista = listar({ ...hay, bajas: SIN_BAJAS });
    expect(lista).toEqual(crearListaDeReorden()(hay));
    // Una devolución llega sin que el estante haya cambiado.
    const conDevolucion = { ...hay, bajas: SIN_BAJAS, resumenes: vendidos(...lineas, ['b', 1]) };
    // The extra line sets b to 1 sold while its stock stays put, so only the summaries differ from
    // the previous call.
    expect(listar(conDevolucion)).toEqual(crearListaDeReorden()(conDevolucion));
  }
});

/*
 * Checks two readings of past sales: the summary of a period and the figures for a single product.
 * Small builders create the sales, and their totals are given apart from the lines so that
 * rounding and partial payment can be set freely. The product cases fix the clock at 30 June 2026
 * and place sales right on the edges of each window. They also compare the advice texts word for
 * word, so their order matters.
 */
import { describe, expect, it } from 'vitest';
import type { Producto } from '../../base/tipos/catalogo.ts';
import type { Devolucion } from '../../base/tipos/devoluciones.ts';
import type { LineaVenta, Venta } from '../../base/tipos/ventas.ts';
import { estadisticasProducto } from './estadisticasProducto.ts';
import { resumirVendido } from './resumenVendido.ts';

const linea = (productoId: string, cantidad: number, total: number, costo: number) =>
  ({ productoId, nombre: productoId, unidad: 'pieza', cantidad, total, costo }) as LineaVenta;
/**
 * A sale counts as fully collected unless the overrides say otherwise. The total is not derived
 * from the lines: 100.40 over lines worth 100 is how a rounding of 0.40 is expressed.
 */
const venta = (total: number, lineas: LineaVenta[], datos: Partial<Venta> = {}): Venta => {
  const costo = lineas.reduce((suma, l) => suma + l.costo, 0);
  return { total, costo, ganancia: total - costo, lineas, cobrado: total, ...datos } as Venta;
};

describe('lo vendido en un periodo', () => {
  it('separa el redondeo, lo que se debe y lo perdonado', () => {
    const resumen = resumirVendido(
      [
        venta(100.4, [linea('Pan', 4, 60, 40), linea('Agua', 1, 40, 30)]),
        venta(50, [linea('Pan', 2, 50, 20), linea('Jugo', 1, 0, 0)], { cobrado: 25 }),
        venta(10, [linea('Agua', 1, 10, 5)], { cobrado: 0, perdonado: 10 }),
      ],
      [],
      { diasApuntados: 2, vendidoPrevio: 300 },
    );
    // Of the 160.40 sold, 125.40 was collected and 10 forgiven, which leaves 25 still owed.
    // Forgiven money therefore does not stay among the pending amounts.
    expect(resumen).toMatchObject({
      tickets: 3,
      ingreso: 160.4,
      costo: 95,
      ganancia: 65.4,
      redondeo: 0.4,
      enEspera: 25,
      perdonado: 10,
      cobrado: 125.4,
      vendidoApuntado: 300,
    });
    // Pan's credit block covers just the half-paid sale: its profit there is 50 − 20 = 30, and
    // half of it, 15, is realized. Agua shows no credit because its unpaid sale was forgiven in
    // full, and Jugo shows none because its line was worth 0.
    expect(resumen.productos).toMatchObject([
      {
        nombre: 'Pan',
        cantidad: 6,
        ingreso: 110,
        fiado: { total: 50, cobrado: 25, pendiente: 25, ganancia: 15 },
      },
      { nombre: 'Agua', cantidad: 2, ingreso: 50, margen: 30, fiado: null },
      { nombre: 'Jugo', cantidad: 1, fiado: null },
    ]);
  });

  it('una devolución resta su dinero y sus piezas; lo que queda en ceros no sale', () => {
    // The amounts are already negative, so they are added: 12 − 12 leaves income at 0. The ticket
    // still counts as one, but the product drops out of the list.
    const devolucion = {
      ventaExtra: -12,
      costoExtra: -8,
      gananciaExtra: -4,
      efecto: [
        { productoId: 'Pan', nombre: 'Pan', unidad: 'pieza', cantidad: -1, ingreso: -12, ganancia: -4 },
      ],
    } as unknown as Devolucion;
    const resumen = resumirVendido([venta(12, [linea('Pan', 1, 12, 8)])], [devolucion]);
    expect(resumen).toMatchObject({ tickets: 1, ingreso: 0, costo: 0, gananciaRealizada: 0, productos: [] });
  });
});

describe('cómo se vende un producto', () => {
  // With 30 June as today, the seven-day window opens on the 24th and the thirty-day one on the
  // 1st.
  const ahora = new Date(2026, 5, 30, 18);
  const producto = (id: string, datos: Partial<Producto> = {}) =>
    ({ id, nombre: id, categoria: 'x', precio: 20, costo: 10, stock: 100, ...datos }) as Producto;
  // Newest first, as the function expects. Two sales fall exactly at midnight on the first day of
  // a window and must count; the last one, a minute before 1 June, must not. Sale totals are a
  // filler 20, because these figures are read from the lines.
  const ventas = [
    venta(20, [linea('Pan', 2, 40, 20)], { hora: new Date(2026, 5, 30, 9) }),
    venta(20, [linea('Pan', 4, 80, 40), linea('Agua', 1, 20, 10)], { hora: new Date(2026, 5, 24) }),
    venta(20, [linea('Pan', 24, 480, 240)], { hora: new Date(2026, 5, 1) }),
    venta(20, [linea('Pan', 99, 999, 0)], { hora: new Date(2026, 4, 31, 23, 59) }),
  ];
  const ver = (cual: Producto, otros: Producto[] = []) =>
    estadisticasProducto(cual, {
      ventas,
      productos: [cual, ...otros],
      categoria: 'Panadería',
      margenObjetivo: 30,
      ahora,
    });

  it('cuenta hoy, siete y treinta días, y lo compara con su categoría', () => {
    const datos = ver(producto('Pan', { stock: 2, mayoreo: { desde: 10, precio: 18 } }), [
      producto('Agua'),
      producto('Té'),
    ]);
    // Pan sold 30, Agua 1 and Té 0, an average of about 10.3. Thirty is well over 1.3 times that,
    // so demand is high. One a day with 2 in stock lasts 2 days.
    expect(datos).toMatchObject({
      hoy: { cantidad: 2, ingreso: 40, ganancia: 20 },
      semana: { cantidad: 6 },
      mes: { cantidad: 30, ingreso: 600 },
      puesto: 1,
      deCuantos: 3,
      demanda: 'alta',
      porDia: 1,
      diasRestantes: 2,
    });
    expect(datos.recomendaciones).toEqual([
      'Se vende más que el promedio de Panadería. Vale la pena tenerlo siempre surtido.',
      'Al ritmo actual te dura 2.0 días. Conviene pedirlo ya.',
      'Tiene precio de mayoreo desde 10 piezas a $18.00.',
    ]);
  });

  it('lo que no se mueve no tiene fecha para acabarse', () => {
    const te = ver(producto('Té', { costo: 15, stock: 4 }), [producto('Pan')]);
    expect(te).toMatchObject({
      puesto: 2,
      demanda: 'baja',
      porDia: 0,
      diasRestantes: Number.POSITIVE_INFINITY,
    });
    // Four pieces at a cost of 15 hold up $60. Selling at 20 leaves a 25% margin, below the target
    // of 30. A cost of 15 divided by 0.7 is about 21.43, and the suggested price expected here is
    // $21.50.
    expect(te.recomendaciones).toEqual([
      'Se mueve poco para su categoría y tienes $60.00 detenidos aquí.',
      'Margen bajo (25%, tu objetivo es 30%): cada pieza deja $5.00. Tendrías que cobrarlo a $21.50.',
    ]);
    // Alone in its category the average is 0, and zero sales are neither above nor below it, hence
    // medium demand. The default price leaves a 50% margin, so no advice applies and the fallback
    // text appears.
    expect(ver(producto('Té'))).toMatchObject({
      puesto: 1,
      demanda: 'media',
      recomendaciones: ['Sin nada raro: se vende parejo y el margen está sano.'],
    });
  });
});

/*
 * Checks the workbook of a period sheet by sheet, comparing whole rows with values worked out by
 * hand. The helper libro builds the sheets from a sample shop and indexes them by name, so each
 * test asks for the one it needs. One test turns costs off, and others cover units, unknown
 * payment methods and days entered by hand. The last two look at when the workbook is refused and
 * how its file is named.
 */
import { describe, expect, it } from 'vitest';
import type { MetodoPago } from '../../base/tipos/ventas.ts';
import { abono, cliente, correccion, linea } from '../clientes/ejemplos.prueba.ts';
import { rangoDeDias } from '../periodo/periodo.ts';
import { ACEITE, AHORA, marzo, tienda, VENTAS, vender } from '../piezas/ejemplos.prueba.ts';
import { armarLibroDelPeriodo, nombreArchivoReporte, problemaDelLibro } from './libro.ts';

const MES = rangoDeDias(marzo(1), marzo(31));

/**
 * A Map keeps insertion order, so its keys also show the order of the sheets. Two sheets with the
 * same name would collapse into one here.
 */
const libro = (datos = tienda(), rango = MES, conCostos = true) =>
  new Map(armarLibroDelPeriodo(datos, rango, { conCostos, ahora: AHORA }).map((h) => [h.nombre, h.filas]));

/**
 * The payment was entered as 200 by card and corrected to 150 in cash. The summary must therefore
 * show 150 under Efectivo and 0 under Tarjeta, with nothing left of the first entry.
 */
const movimientos = [
  correccion({
    fecha: marzo(15, 9, 5),
    antes: 200,
    despues: 150,
    metodoAntes: 'tarjeta',
    metodo: 'efectivo',
  }),
  abono({ fecha: marzo(14), monto: 200, metodo: 'tarjeta' }),
];
const conLibreta = () =>
  tienda({
    clientes: [
      { ...cliente({ deuda: 50, telefono: '5512345678', movimientos }), diasSinPagar: 17, ultimoAbono: '' },
    ],
  });

describe('libro del periodo', () => {
  it('el resumen cuadra con la suma hecha a mano', () => {
    // The rows chain together: 125 − 80 = 45, less 6 of waste is 39, and 39 − 25 + 8 = 22. The −10
    // of returns is already inside the 125 and must not be subtracted again.
    expect(libro(conLibreta()).get('Resumen')).toEqual([
      ['Concepto', 'Importe'],
      ['Periodo', '01/03/2026 a 31/03/2026'],
      ['Vendido', 125],
      ['  Devoluciones y cambios, ya incluidos', -10],
      ['Tickets', 4],
      ['Fiado generado en el periodo', 50],
      ['Abonos recibidos en el periodo', 150],
      ['  Efectivo', 150],
      ['  Tarjeta', 0],
      ['  Transferencia', 0],
      ['Costo de lo vendido', 80],
      ['Ganancia de lo vendido', 45],
      ['Mermas del periodo', 6],
      ['Ganancia bruta (ya con mermas)', 39],
      ['Gastos del negocio', 25],
      ['Otros ingresos', 8],
      ['Ganancia neta', 22],
      // De los $50 fiados no se ha cobrado nada.
      ['Ganancia ya cobrada', 27],
    ]);
  });

  it('cada hoja trae sus renglones', () => {
    const hojas = libro(conLibreta());
    expect([...hojas.keys()]).toEqual([
      'Resumen',
      'Por día',
      'Por producto',
      'Formas de pago',
      'Tickets',
      'Correcciones de fiado',
      'Fiado',
      'Gastos',
    ]);
    // One heading plus the 31 days of March, so days without sales have a row too.
    expect(hojas.get('Por día')).toHaveLength(32);
    expect(hojas.get('Por día')!.at(-1)).toEqual(['31/03/2026', 50, 32, 18]);
    // These rows must agree with the summary: 75 + 50 = 125 sold and 25 + 20 = 45 gained.
    expect(hojas.get('Por producto')!.slice(1)).toEqual([
      ['Arroz', 2.5, 'kg', 75, 25],
      ['Coca 600', 5, 'pz', 50, 20],
    ]);
    expect(hojas.get('Tickets')!.slice(1, 3)).toEqual([
      ['02/03/2026', '09:15', 1, 30, 30, 0, 0, 0, 'Ana'],
      ['10/03/2026', '18:40', 1, 45, 0, 45, 0, 0, 'Ana'],
    ]);
    expect(hojas.get('Correcciones de fiado')![1]).toEqual([
      '15/03/2026',
      '09:05',
      'Luis Mora',
      'Abono corregido',
      '$200.00 → $150.00 · de Tarjeta a Efectivo',
      'Se tecleó de más',
      '',
    ]);
    // Owing for 17 days is not enough to be overdue: this customer is marked as doing fine, so the
    // 50 counts in the total to collect and Vencido stays at 0.
    expect(hojas.get('Fiado')!.slice(1)).toEqual([
      ['Luis Mora', '5512345678', 50, 0, '', 17, 'Va bien'],
      ['Total por cobrar', '', 50],
      ['Vencido', '', 0],
    ]);
    expect(hojas.get('Gastos')!.slice(1)).toEqual([
      ['Luz', 1, 15],
      ['Camión de la basura', 5, 10],
      ['Total', '', 25],
    ]);
  });

  // Without costs the Gastos sheet goes, the summary stops at the payment methods, and the daily
  // and product rows lose their cost and gain columns.
  it('en modo discreto no lleva costos ni ganancias', () => {
    const hojas = libro(tienda(), MES, false);
    expect([...hojas.keys()]).toEqual([
      'Resumen',
      'Por día',
      'Por producto',
      'Formas de pago',
      'Tickets',
      'Fiado',
    ]);
    expect(hojas.get('Resumen')!.at(-1)![0]).toBe('  Transferencia');
    expect(hojas.get('Por día')![0]).toEqual(['Fecha', 'Vendido']);
    expect(hojas.get('Por producto')![1]).toEqual(['Arroz', 2.5, 'kg', 75]);
  });

  it('los litros son litros, y un pago que no existe no se suma a ninguna forma', () => {
    // The line says kg but the sheet must say L, so the unit cannot be copied straight from the
    // ticket line.
    const aceite = linea({ productoId: ACEITE.id, nombre: 'Aceite', unidad: 'kg', cantidad: 2, total: 80 });
    // The cast forces in a method outside the type. The sale of 80 then leaves all four payment
    // rows at 0 instead of landing in one of them.
    const ventas = [vender('v', marzo(31), [aceite], 'vales' as MetodoPago)];
    const hojas = libro(tienda({ ventas, devoluciones: [] }));
    expect(hojas.get('Por producto')![1]!.slice(0, 3)).toEqual(['Aceite', 2, 'L']);
    expect(
      hojas
        .get('Formas de pago')!
        .slice(1)
        .map((fila) => fila[1]),
    ).toEqual([0, 0, 0, 0]);
  });

  it('un día escrito a mano cuenta y se dice', () => {
    const cifrasPrevias = [{ id: '2026-03-05', fecha: '2026-03-05', vendido: 1000, ganancia: 200 }];
    const hojas = libro(tienda({ cifrasPrevias }));
    expect(hojas.get('Resumen')!.at(-1)).toEqual(['Días apuntados a mano (Ponte al corriente)', 1]);
    // The heading takes index 0, so index 5 is 5 March. Only sales and gain were entered, and the
    // cost comes from them: 1000 − 200 = 800.
    expect(hojas.get('Por día')![5]).toEqual(['05/03/2026', 1000, 800, 200]);
  });
});

it('sin las ventas de todo el periodo no se hace el libro', () => {
  expect(problemaDelLibro(null, MES)).toBeNull();
  // Sales that start exactly at midnight on the first day cover the whole range. In the next case
  // they start on 1 April, since months count from 0, and the range is refused.
  expect(problemaDelLibro({ desde: marzo(1, 0) }, MES)).toBeNull();
  expect(problemaDelLibro({ desde: new Date(2026, 3, 1) }, MES)).toMatch(/^Faltan ventas de ese periodo/);
});

it('el archivo se llama como sus días', () => {
  expect(nombreArchivoReporte(MES)).toBe('Reporte Tarvi 2026-03-01 a 2026-03-31.xlsx');
  // Both ends fall on the same day, so the name carries one date and not a span.
  expect(nombreArchivoReporte(rangoDeDias(VENTAS[0]!.hora, VENTAS[0]!.hora))).toBe(
    'Reporte Tarvi 2026-03-31.xlsx',
  );
});

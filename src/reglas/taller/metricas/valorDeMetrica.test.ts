/*
 * Checks the figure that each metric gives over the sample shop. `medir` reads a short text such
 * as "producto vendido coca", resolves the days into a range and asks `valorDeMetricaTaller`. The
 * first table covers the plain metrics; the following tests cover filters, overlapping categories,
 * corrected payments, payments to suppliers and, last, the stock on a past day.
 */
import { expect, it } from 'vitest';
import type { Devolucion } from '../../../base/tipos/devoluciones.ts';
import type { Conteo } from '../../../base/tipos/existencias.ts';
import { abono, cargo, cliente, correccion } from '../../clientes/ejemplos.prueba.ts';
import { AHORA, COCA, gasto, marzo, merma, VENTAS, vender } from '../../piezas/ejemplos.prueba.ts';
import { recepcion } from '../../proveedores/ejemplos.prueba.ts';
import { cuentas, fechas, serie } from '../ejemplos.prueba.ts';
import { resolverPeriodoTaller } from '../periodos.ts';
import type { SerieTaller } from '../tipos.ts';
import { valorDeMetricaTaller } from './valorDeMetrica.ts';

type Tienda = Parameters<typeof cuentas>[0];

/**
 * Passing `undefined` for `dias` keeps the whole of March, which is how the filter tests reach the
 * fourth parameter.
 */
function medir(
  cual: string,
  tienda: Tienda = {},
  dias = ['2026-03-01', '2026-03-31'],
  filtros: SerieTaller['filtros'] = {},
) {
  const { fuente, metrica, ids } = serie(cual);
  const rango = resolverPeriodoTaller(fechas(dias[0]!, dias[1]!), AHORA)!;
  return valorDeMetricaTaller(fuente, metrica, { cuentas: cuentas(tienda), ids, rango, filtros });
}

/**
 * Ten cocas for $60, that is $6 each, unless `datos` says otherwise.
 */
const llegada = (dia: number, datos = {}) =>
  recepcion({ productoId: 'coca', fecha: marzo(dia), unidades: 10, total: 60, ...datos });

// The arroz sales are $30 and $45, so with the 50 from coca they make 125. The shop's 135 still
// has the returned coca in it: 60 + 75. Gross profit is 45 less 6 of losses, 39. An unknown metric
// or source gives 0, and so must "constructor", a name that plain objects inherit.
it.each([
  // Seis cocas vendidas y una devuelta: 5 × $10, que costaron 5 × $6.
  ['producto vendido coca', 50],
  ['producto unidades coca', 5],
  ['producto ganancia coca', 20],
  ['producto costo coca', 30],
  ['producto precio_promedio coca', 10],
  ['producto precio_promedio jabon', 0],
  ['producto vendido coca+arroz', 125],
  ['categoria vendido cat:bebidas', 50],
  // Lo que cobraron los tickets: lo devuelto va aparte.
  ['tienda ventas', 135],
  ['tienda tickets', 4],
  ['tienda ganancia', 45],
  ['tienda bruta', 39],
  ['tienda neta', 22],
  ['tienda gastos', 25],
  ['tienda mermas', 6],
  ['pago cobrado tarjeta', 45],
  ['pago cobrado efectivo+fiado', 90],
  ['tienda loquesea', 0],
  ['constructor ventas', 0],
])('%s: %d', (cual, valor) => expect(medir(cual)).toBe(valor));

it('filtra por proveedor, por motivo y por categoría de gasto', () => {
  const tienda = {
    recepciones: [
      llegada(5),
      llegada(6, { proveedorId: 'sur', unidades: 4, total: 32 }),
      llegada(6, { proveedorId: null }),
    ],
    mermas: [merma(), merma({ motivo: 'Caducó', perdida: 12, cantidad: 2 })],
  };
  // Just the reception from "sur" remains: 32 / 4 = 8. All three together would give 152 / 24,
  // about 6.33.
  expect(medir('producto costo_compra coca', tienda, undefined, { proveedores: ['sur'] })).toBe(8);
  // An empty list filters nothing, so even the reception without a supplier is counted.
  expect(medir('producto surtido_veces coca', tienda, undefined, { proveedores: [] })).toBe(3);
  expect(medir('producto merma_dinero coca', tienda, undefined, { motivos: ['Caducó'] })).toBe(12);
  const gastos = [gasto(), gasto({ categoria: 'Renta', monto: 40 })];
  expect(medir('tienda gastos', { gastos }, undefined, { categorias_gasto: ['Renta'] })).toBe(40);
  expect(medir('tienda gastos', { gastos }, undefined, { categorias_gasto: ['Sueldos'] })).toBe(0);
});

it('la ganancia neta resta todos los gastos, aunque la serie traiga un filtro', () => {
  // The same 22 as without a filter in the table above.
  expect(medir('tienda neta', {}, undefined, { categorias_gasto: ['Sueldos'] })).toBe(22);
});

it('una categoría junto con su subcategoría no cuenta dos veces lo mismo', () => {
  // The subcategory has a colon of its own, so its id can't be cut at every colon.
  const productos = [{ ...COCA, sub: 'De dieta: light' }];
  const rango = resolverPeriodoTaller(fechas('2026-03-01', '2026-03-31'), AHORA)!;
  const unidades = (...ids: string[]) =>
    valorDeMetricaTaller('categoria', 'unidades', {
      cuentas: cuentas({ productos }),
      ids,
      rango,
      filtros: {},
    });
  expect(unidades('sub:bebidas:De dieta: light')).toBe(5);
  // The start of a subcategory's name is not enough to match it.
  expect(unidades('sub:bebidas:De dieta')).toBe(0);
  // The product is in both the category and the subcategory; counted twice it would give 10.
  expect(unidades('cat:bebidas', 'sub:bebidas:De dieta: light')).toBe(5);
});

it('un abono corregido cuenta por lo que vale hoy', () => {
  // The correction lowers payment "a" from 200 to 150, and the forgiven 90 of "p" must not count
  // as money paid, so 150 is all that remains.
  const movimientos = [
    correccion({ corrige: 'a', antes: 200, despues: 150, fecha: marzo(20) }),
    abono({ id: 'a', monto: 200, fecha: marzo(10) }),
    abono({ id: 'p', monto: 90, fecha: marzo(9), perdon: 'absorbida' }),
    cargo({ monto: 500, fecha: marzo(2) }),
  ];
  const clientes = [{ ...cliente({ movimientos }), diasSinPagar: 0, ultimoAbono: '' }];
  expect(medir('cliente abonos mora', { clientes })).toBe(150);
  expect(medir('tienda abonos', { clientes })).toBe(150);
  expect(medir('cliente fiado mora', { clientes })).toBe(500);
  // The range holds the correction of the 20th but not the payment of the 10th, and the correction
  // alone adds nothing.
  expect(medir('cliente abonos mora', { clientes }, ['2026-03-11', '2026-03-31'])).toBe(0);
});

it('lo que se le paga al proveedor al recibir también es un pago', () => {
  const recepciones = [
    llegada(5, { montoAbonado: 60, pagado: true }),
    llegada(6, { montoAbonado: 40, abonos: [{ fecha: marzo(20), monto: 25 }] }),
    // Lo que sobraba se pasó a otra compra.
    llegada(7, { montoAbonado: 50, abonos: [{ fecha: marzo(7), monto: 70 }] }),
  ];
  // 60 from the first, 15 + 25 from the second and 70 - 20 from the third: 150.
  expect(medir('proveedor pagos norte', { recepciones })).toBe(150);
  // Up to the 6th there are the first 60 and the 15 paid on receiving the second; its payment of
  // 25 came on the 20th.
  expect(medir('proveedor pagos norte', { recepciones }, ['2026-03-05', '2026-03-06'])).toBe(75);
});

const devuelta = (datos: object) =>
  ({
    id: 'd',
    productoId: 'coca',
    hora: marzo(21),
    cantidad: 1,
    efecto: [],
    ...datos,
  }) as unknown as Devolucion;

// There are 8 cocas now, and each case undoes what came after the 20th. Three sold give 8 + 3 =
// 11; 500 received would give -492 and stop at 0. The count that found 4 missing gives 12, not 16,
// because its loss is marked `ajuste` and already goes in the count. One returned and two taken is
// a net -1, hence 9.
it.each<[string, Tienda, number]>([
  ['sin que pasara nada, había lo mismo', {}, 8],
  ['se vendieron 3', { ventas: [vender('v', marzo(21), [{ ...VENTAS[0]!.lineas[0]!, cantidad: 3 }])] }, 11],
  ['ese mismo día ya no cuenta', { ventas: [vender('v', marzo(20), VENTAS[0]!.lineas)] }, 8],
  ['llegaron 5', { recepciones: [llegada(25, { unidades: 5 })] }, 3],
  ['llegaron más de las que hay', { recepciones: [llegada(25, { unidades: 500 })] }, 0],
  ['se echaron a perder 2', { mermas: [merma({ hora: marzo(22), cantidad: 2 })] }, 10],
  [
    'al contar faltaron 4, que también son merma',
    {
      conteos: [{ productoId: 'coca', fecha: marzo(22).getTime(), dif: -4 } as Conteo],
      mermas: [merma({ hora: marzo(22), cantidad: 4, ajuste: true })],
    },
    12,
  ],
  [
    'ese conteo se deshizo',
    {
      conteos: [
        {
          productoId: 'coca',
          fecha: marzo(22).getTime(),
          dif: -4,
          revertido: { quien: '', fecha: 0 },
        } as Conteo,
      ],
    },
    8,
  ],
  [
    'una regresó al estante y se llevaron dos',
    {
      devoluciones: [
        devuelta({
          plan: { entra: { productoId: 'coca', cantidad: 1 }, sale: { productoId: 'coca', cantidad: 2 } },
        }),
      ],
    },
    9,
  ],
  ['una sin ticket regresó al estante', { devoluciones: [devuelta({ afectaStock: true, cambio: null })] }, 7],
])('el 20 de marzo, si después %s', (_, tienda, habia) => {
  // Empties the sample sales, losses and returns, so that what the case brings is what moves the
  // stock.
  const sinMas = { ventas: [], mermas: [], devoluciones: [] };
  expect(medir('producto existencia coca', { ...sinMas, ...tienda }, ['2026-03-20', '2026-03-20'])).toBe(
    habia,
  );
});

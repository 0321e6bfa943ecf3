/*
 * Checks the table of texts that `filasDeLista` gives for a small shop in March. `listar` wraps
 * the shop data and a list element, and the cases compare rows, total and empty message. After the
 * table of registers come the limit on rows and the two messages for an element that still lacks
 * something.
 */
import { expect, it } from 'vitest';
import type { Movimiento } from '../../base/tipos/actividad.ts';
import type { Conteo } from '../../base/tipos/existencias.ts';
import { abono, cargo, cliente, correccion } from '../clientes/ejemplos.prueba.ts';
import { marzo, VENTAS, vender } from '../piezas/ejemplos.prueba.ts';
import { proveedor, recepcion } from '../proveedores/ejemplos.prueba.ts';
import { cuentas, elemento, fechas } from './ejemplos.prueba.ts';
import { filasDeLista } from './listas.ts';
import type { ElementoLienzo } from './tipos.ts';

/**
 * `registro` is a plain string and is cast, so a test can also ask for a name that is no register.
 * `mas` goes last and can change the source, the ids, the limit or the period.
 */
const listar = (
  registro: string,
  mas: Partial<ElementoLienzo> = {},
  tienda: Parameters<typeof cuentas>[0] = {},
) =>
  filasDeLista(
    cuentas(tienda),
    elemento('lista', [], { registro: registro as never, fuente: 'tienda', ids: [], ...mas }),
  );

const cliente1 = cliente({
  movimientos: [
    correccion({ fecha: marzo(20) }),
    abono({ fecha: marzo(10), monto: 200 }),
    cargo({ fecha: marzo(2), monto: 500 }),
  ],
});
/**
 * The second reception has no name, a negative total and a supplier that comes out as "Sin
 * proveedor", which exercises the replacement texts. The "merma" movement shares day and product
 * with the price change and must not appear in `precios`.
 */
const TIENDA = {
  proveedores: [proveedor()],
  recepciones: [
    recepcion({
      productoId: 'arroz',
      nombre: 'Arroz',
      unidad: 'kg',
      unidades: 2.5,
      fecha: marzo(5),
      total: 1250,
      pagado: true,
    }),
    recepcion({ productoId: 'coca', nombre: '', proveedorId: 'otro', fecha: marzo(4), total: -50 }),
  ],
  conteos: [
    {
      productoId: 'coca',
      nombre: 'Coca 600',
      fecha: marzo(9).getTime(),
      sistema: 4,
      real: 6,
      dif: 2,
      motivo: '',
      base: 'pieza',
    } as Conteo,
  ],
  movimientos: [
    {
      tipo: 'precio',
      productoId: 'coca',
      fecha: marzo(9),
      nombre: 'Coca 600',
      detalle: 'De $9.00 a $10.00',
    } as Movimiento,
    { tipo: 'merma', productoId: 'coca', fecha: marzo(9) } as Movimiento,
  ],
  clientes: [{ ...cliente1, diasSinPagar: 0, ultimoAbono: '' }],
};

// Each case gives register, changes to the element, expected rows and expected total. The total is
// null where the register has no sum, and also where no row was found, as with `reabastos` of
// "sur". `gastos` lists both expenses although the element asks for one product, while `libreta`
// stays empty when the source is "tienda".
it.each<[string, Partial<ElementoLienzo>, string[][], string[] | null]>([
  [
    'ventas',
    { fuente: 'producto', ids: ['arroz'] },
    [
      ['31 mar 2026', 'Arroz', '1 kg', '$30.00'],
      ['10 mar 2026', 'Arroz', '1.5 kg', '$45.00'],
    ],
    ['Total', '', '', '$75.00'],
  ],
  [
    'reabastos',
    {},
    [
      ['05 mar 2026', 'Arroz', 'Refrescos del Norte', '2.5 kg', '$1,250.00', 'Sí'],
      ['04 mar 2026', '—', 'Sin proveedor', '10', '-$50.00', 'A deber'],
    ],
    ['Total', '', '', '', '$1,200.00', ''],
  ],
  ['reabastos', { fuente: 'proveedor', ids: ['sur'] }, [], null],
  ['mermas', { fuente: 'categoria', ids: ['cat:abarrotes'] }, [], null],
  ['conteos', {}, [['09 mar 2026', 'Coca 600', '4', '6', '+2', '—']], null],
  ['precios', {}, [['09 mar 2026', 'Coca 600', 'De $9.00 a $10.00']], null],
  [
    'gastos',
    { fuente: 'producto', ids: ['coca'] },
    [
      ['Luz', 'Luz', '1', '$15.00'],
      ['Camión de la basura', 'Luz', '5', '$10.00'],
    ],
    ['Total', '', '', '$25.00'],
  ],
  [
    'libreta',
    { fuente: 'cliente', ids: ['mora'] },
    [
      ['20 mar 2026', 'Luis Mora', 'Ajuste', '$50.00'],
      ['10 mar 2026', 'Luis Mora', 'Abono', '$200.00'],
      ['02 mar 2026', 'Luis Mora', 'Fiado', '$500.00'],
    ],
    null,
  ],
  ['libreta', { fuente: 'tienda', ids: ['mora'] }, [], null],
])('%s %j', (registro, mas, filas, total) => {
  const lista = listar(registro, mas, TIENDA);
  expect(lista).toMatchObject({ filas, total, vacio: filas.length ? null : 'No hay nada en este periodo.' });
  // A row with a cell too many or too few would put texts under the wrong heading, and comparing
  // `filas` alone would not show it.
  expect(filas.every((fila) => fila.length === lista.columnas.length)).toBe(true);
});

it('recortada, suma y cuenta también lo que no enseña', () => {
  // 250 sales of $10.00 each, so the total must be $2,500.00 even when three rows are shown. A
  // limit of 0 counts as none and gives 40; 900 is cut to 200.
  const ventas = Array.from({ length: 250 }, (_, i) => vender(`v${i}`, marzo(20), VENTAS[0]!.lineas));
  for (const [limite, cuantas] of [
    [undefined, 40],
    [0, 40],
    [3, 3],
    [900, 200],
  ] as const) {
    const lista = listar('ventas', { limite }, { ventas });
    expect([lista.filas.length, lista.cuantas, lista.total?.at(-1)]).toEqual([cuantas, 250, '$2,500.00']);
  }
});

it('sin periodo o sin registro dice qué falta', () => {
  expect(listar('ventas', { periodos: [fechas('', '')] }).vacio).toBe('Elige el periodo.');
  // Every plain object inherits `toString`, so a lookup that did not ask for own keys would find a
  // function here instead of reporting that the list is not chosen.
  expect(listar('toString').vacio).toBe('Elige qué lista.');
});

/*
 * Builds full reports from a small example shop in March 2026 and checks them against the screen's
 * own figures, against sums that can be done by hand, and against the data the assistant reads.
 * Fixtures flow through `datos`, which completes the shop, and `reporte`, which assembles the
 * document. The readers `seccion`, `cifras` and `filas` then find a block by its title and reduce
 * it to plain values. Later cases cover hidden costs, withdrawn products, units, an empty shop and
 * the month range.
 */
import { describe, expect, it } from 'vitest';
import { deCorrido } from '../../base/deCorrido.ts';
import type { Devolucion } from '../../base/tipos/devoluciones.ts';
import type { DocumentoReporte, SeccionCifras, SeccionTabla } from '../../base/tipos/reporte.ts';
import { cifrasDelRango as cifrasDeLaPantalla } from '../cifras/cifrasDelRango.ts';
import { libretaDelPeriodo } from '../cifras/libreta.ts';
import { abono, cliente, correccion } from '../clientes/ejemplos.prueba.ts';
import { rangoDeDias } from '../periodo/periodo.ts';
import {
  ACEITE,
  AHORA,
  COCA,
  DEVOLUCION,
  gasto,
  JABON,
  marzo,
  merma,
  tienda,
  VENTAS,
  vender,
} from '../piezas/ejemplos.prueba.ts';
import { producto, proveedor, recepcion } from '../proveedores/ejemplos.prueba.ts';
import { renglonReorden } from '../proveedores/reorden.ts';
import { totalesPorMetodo } from '../ventas/resumen.ts';
import { armarReporte } from './armarReporte.ts';
import type { DatosDeReporte } from './cifrasDelReporte.ts';
import { datosParaLectura } from './lectura/datosParaLectura.ts';
import { PERIODOS_REPORTE } from './periodos.ts';
import { type IdSeccionReporte, SECCIONES_REPORTE } from './secciones.datos.ts';

const MES = rangoDeDias(marzo(1), marzo(31));
const TODO = SECCIONES_REPORTE.map(({ id }) => id);

type Cambios = Parameters<typeof tienda>[0] & Partial<DatosDeReporte>;

/**
 * Whatever is not passed falls back to a quiet default: no counts, exchanges or drawer movements,
 * and every permission granted. The rest goes to `tienda`, whose result is the base of the
 * report's data.
 */
function datos({ conteos = [], intercambios = [], movsCaja = [], puede = () => true, ...mas }: Cambios = {}) {
  const base = tienda(mas);
  // Payments are totalled from the same sales the shop returns for that range, so a test that
  // changes the sales changes the payment split with them.
  const pagosEnRango: DatosDeReporte['pagosEnRango'] = (desde, hasta) =>
    totalesPorMetodo(base.ventasEnRango!(desde, hasta));
  return { ...base, conteos, intercambios, movsCaja, puede, pagosEnRango };
}

/**
 * With no arguments it asks for every section over the whole of March. The period's `rango`
 * ignores what it is given and returns the fixed range, so results don't depend on the clock.
 */
const reporte = (tienda = datos(), incluye: readonly IdSeccionReporte[] = TODO, rango = MES) =>
  armarReporte(
    tienda,
    { periodo: { titulo: 'Marzo', detalle: '31 días', rango: () => rango }, incluye },
    { ahora: AHORA },
  );

/**
 * Titles are the lookup key, and some sections have none, hence the `in` check. The cast hides a
 * miss: an absent title gives undefined, and the test fails when its rows are read.
 */
const seccion = <S extends SeccionCifras | SeccionTabla>({ secciones }: DocumentoReporte, titulo: string) =>
  secciones.find((s) => 'titulo' in s && s.titulo === titulo) as S;
const cifras = (documento: DocumentoReporte, titulo: string) =>
  Object.fromEntries(seccion<SeccionCifras>(documento, titulo).filas.map((f) => [f.etiqueta, f.valor]));
/**
 * The total is appended as one more row when the table has one, which is why `at(-1)` reads the
 * total in the tests below.
 */
const filas = (documento: DocumentoReporte, titulo: string) => {
  const { filas: suyas, total } = seccion<SeccionTabla>(documento, titulo);
  // A cell is either a bare value or an object that carries its value in `v`; comparing just the
  // value leaves its styling out of the tests.
  const texto = (celda: SeccionTabla['filas'][number][number]) =>
    typeof celda === 'object' ? celda.v : celda;
  return [...suyas, ...(total ? [total] : [])].map((fila) => fila.map(texto));
};

/**
 * Received in the last minute of March, so it tests the closing edge of the range. The 40 already
 * paid must not lower the purchase, which is listed at its full 100.10.
 */
const ENTREGA = recepcion({ total: 100.1, montoAbonado: 40, fecha: marzo(31, 23, 59) });

/**
 * A month with activity in each of the books. The second customer has a blank name and inherits
 * the 17 unpaid days from the first, the April 1 delivery falls just outside the range, and drawer
 * movements come newest first so that the report has to order them.
 */
const conMovimiento = () => {
  const movimientos = [correccion({ fecha: marzo(15) }), abono({ fecha: marzo(14) })];
  const mora = { ...cliente({ deuda: 50.5, pagaEl: '2026-03-30', movimientos }), diasSinPagar: 17 };
  return datos({
    clientes: [
      { ...mora, ultimoAbono: '' },
      { ...mora, id: 'b', nombre: ' ', deuda: 12, pagaEl: null, movimientos: [], ultimoAbono: '' },
    ],
    proveedores: [proveedor()],
    recepciones: [ENTREGA, recepcion({ id: 'abril', fecha: new Date(2026, 3, 1) })],
    movsCaja: [
      { id: '3', hora: marzo(12), tipo: 'apertura', monto: 0, motivo: '', empleado: '' },
      { id: '2', hora: marzo(11), tipo: 'salida', monto: 20.1, externo: 5, motivo: 'Hielo', empleado: '' },
      { id: '1', hora: marzo(10), tipo: 'entrada', monto: 10.2, motivo: 'Cambio', empleado: '' },
    ],
  });
};

describe('el reporte de un mes', () => {
  it('dice lo mismo que la pantalla Reportes', () => {
    const tienda = datos({ ...conMovimiento(), devoluciones: [] });
    const libreta = deCorrido(libretaDelPeriodo(tienda, MES, AHORA));
    // The screen's figures are computed here from the same shop, range and moment, so this test
    // compares two paths to one number and not fixed amounts.
    const pantalla = { ...cifrasDeLaPantalla(tienda, MES, AHORA), ...libreta };
    const documento = reporte(tienda);
    const pesos = (monto: number) => `$${monto.toFixed(2)}`;
    expect(cifras(documento, 'Ventas y ganancia')).toMatchObject({
      Vendido: pesos(pantalla.vendidoEnTickets),
      'Ganancia generada': pesos(pantalla.ganancia),
      'Ganancia neta': pesos(pantalla.neta),
      'Costo de la mercancía': pesos(pantalla.costo),
      'Gastos del periodo': pesos(pantalla.gastos),
      'Ingresos externos': pesos(pantalla.ingresosExtra),
    });
    expect(cifras(documento, 'Movimiento')).toMatchObject({
      Tickets: String(pantalla.tickets),
      'Ticket promedio': pesos(pantalla.ticketPromedio),
      'Margen del periodo': `${Math.round(pantalla.margen * 10) / 10}%`,
    });
    // The last row of this table is its total, and cell 1 is the amount.
    expect(filas(documento, 'Fiado — quién te debe').at(-1)![1]).toBe(pesos(pantalla.enLaCalle));
    expect(seccion(documento, 'Fiado — quién te debe').nota).toBe(
      `De eso, ${pesos(pantalla.vencido)} ya vencieron.`,
    );
    expect(Object.values(cifras(documento, 'Lo que debes a proveedores'))).toEqual([
      pesos(pantalla.aProveedores),
    ]);
  });

  it('al ticket promedio se le quita lo que su nota dice', () => {
    // Cuatro tickets de $135.00, y $10.00 que se devolvieron.
    expect(seccion<SeccionCifras>(reporte(), 'Movimiento').filas).toContainEqual(
      expect.objectContaining({ valor: '$31.25', nota: 'Ya sin los $10.00 que devolviste' }),
    );
  });

  it('lo devuelto con dinero de fuera del cajón también se devolvió', () => {
    const devuelta = { ...DEVOLUCION, dineroFuera: 10, plan: { fuera: 2.5 } } as Devolucion;
    const documento = reporte(datos({ devoluciones: [devuelta] }));
    // The last cell of the last row is the total: 10.00 plus the 2.50 in `plan.fuera` makes 12.50.
    expect(filas(documento, 'Devoluciones de clientes').at(-1)!.at(-1)).toBe('$12.50');
  });

  it('suma lo que se puede sumar a mano, tabla por tabla', () => {
    const documento = reporte(conMovimiento());
    // Shares are rounded one by one to a decimal: 40/135 is 29.6%, 45/135 is 33.3% and 50/135 is
    // 37%. They add up to 99.9, yet the total row reads 100%.
    expect(filas(documento, 'Formas de pago')).toEqual([
      ['Efectivo', '$40.00', '29.6%'],
      ['Tarjeta', '$45.00', '33.3%'],
      ['Transferencia', '$0.00', '0%'],
      ['Fiado (por cobrar)', '$50.00', '37%'],
      ['Total cobrado y fiado', '$135.00', '100%'],
    ]);
    // Rice leads with 2.5 sold against 5 because the order follows money, not quantity. Both
    // amounts add up to 125.00, the 135.00 sold less the 10.00 refunded.
    expect(filas(documento, 'Lo más vendido')).toEqual([
      ['Arroz', '2.5', '$75.00', '$25.00'],
      ['Coca 600', '5', '$50.00', '$20.00'],
    ]);
    // The five charges of the rubbish truck are gathered in one row, and 15.00 + 10.00 gives the
    // total.
    expect(filas(documento, 'Gastos del periodo')).toEqual([
      ['—', 'Luz', '—', '$15.00'],
      ['Camión de la basura', 'Luz', '5 cobros', '$10.00'],
      ['Total', '', '', '$25.00'],
    ]);
    // A name made of spaces counts as no name. 50.50 + 12.00 = 62.50, and the days column has no
    // total.
    expect(filas(documento, 'Fiado — quién te debe')).toEqual([
      ['Luis Mora', '$50.50', 17],
      ['Cliente sin nombre', '$12.00', 17],
      ['Total por cobrar', '$62.50', ''],
    ]);
    // 10.20 in less 20.10 out is −9.90. The 5.00 paid with outside money has its own row and
    // doesn't enter that net.
    expect(cifras(documento, 'Flujo de efectivo del periodo')).toMatchObject({
      'Salidas del cajón': '$20.10',
      'Pagado con dinero de fuera del cajón': '$5.00',
      'Movimiento neto del cajón': '-$9.90',
    });
    // The first column is dropped, leaving type, reason and amount. Rows go from oldest to newest,
    // and opening the drawer moves no money, so it shows dashes. The minus sign of the withdrawal
    // is the typographic one, not the hyphen used in "-$9.90".
    expect(filas(documento, 'Movimientos, uno por uno').map((fila) => fila.slice(1))).toEqual([
      ['Entrada', 'Cambio', '$10.20'],
      ['Salida', 'Hielo', '−$20.10'],
      ['Cajón abierto', '—', '—'],
    ]);
    expect(filas(documento, 'Compras al proveedor')).toEqual([
      ['Refresco', '31-mar', 'Refrescos del Norte', '10', 'A deber', '$100.10'],
      ['Total comprado', '', '', '', '', '$100.10'],
    ]);
  });

  // The note depends on two independent facts: whether a movement used outside money, and whether
  // an expense has no drawer movement (`movCajaId` null). The last case has both, and the two
  // sentences are joined.
  it.each([
    ['No hubo', [], 0],
    ['No hubo', [gasto({ movCajaId: 'mc' })], 0],
    ['Lo que se pagó aparte está en «Gastos del periodo»', [gasto({ movCajaId: null })], 0],
    ['No salió del cajón: no se resta de aquí', [gasto({ movCajaId: 'mc' })], 5],
    [
      'No salió del cajón: no se resta de aquí. Lo que se pagó aparte está en «Gastos del periodo»',
      [gasto({ movCajaId: null })],
      5,
    ],
  ])('del dinero de fuera del cajón dice: %s', (nota, gastos, externo) => {
    // With `monto` at 0, the outside money alone decides the result.
    const salida = { id: 's', hora: marzo(11), tipo: 'salida', monto: 0, externo, motivo: 'Hielo' } as const;
    const documento = reporte(datos({ gastos, movsCaja: [{ ...salida, empleado: '' }] }), ['efectivo']);
    expect(seccion<SeccionCifras>(documento, 'Flujo de efectivo del periodo').filas).toContainEqual(
      expect.objectContaining({ etiqueta: 'Pagado con dinero de fuera del cajón', nota }),
    );
  });

  it('compara con los mismos días de antes, aunque en medio cambie el horario', () => {
    // En Tijuana el horario cambia el 8 de marzo: 14 días de antes no son 14 veces 24 horas.
    const antes = [22, 23].map((dia) => vender(`f${dia}`, new Date(2026, 1, dia, 0, 30), VENTAS[3]!.lineas));
    // The range covers 14 days, so the earlier period runs from February 23 to March 8. The two
    // extra sales, at 00:30 on the 22nd and the 23rd, sit on either side of that first midnight.
    const documento = reporte(
      datos({ ventas: [...VENTAS, ...antes], devoluciones: [] }),
      ['ventas'],
      rangoDeDias(marzo(9), marzo(22)),
    );
    // The first row is the amount sold. 25% less than 60.00 means 45.00 in this period.
    const [vendido] = seccion<SeccionCifras>(documento, 'Ventas y ganancia').filas;
    expect(vendido!.delta).toEqual({
      dir: 'menos',
      cuanto: '25%',
      texto: 'que el periodo anterior ($60.00)',
    });
  });
});

// Without `verCifras` the cost must not be deducible either, so the check covers amounts from
// which it could be worked out as well as the cost itself.
it('a quien no puede ver costos no se le escapa ninguno', () => {
  const conMermas = { mermas: [merma({ perdida: 6.66 })], productos: [producto({ costo: 14.44 })] };
  const { secciones } = reporte(datos({ ...conMermas, puede: (permiso) => permiso !== 'verCifras' }));
  // Searching the whole serialized report also catches a figure that slips into a note, a chart
  // series or a table cell, not just the block where it belongs.
  const dicho = JSON.stringify(secciones);
  // El costo del mes, lo perdido, la neta y el costo de un producto que deja poco.
  for (const monto of ['$80.00', '$6.66', '$21.34', '$14.44', '36%', 'Refresco'])
    expect(dicho).not.toContain(monto);
  // Sales of 125.00 stay visible. With them, a cost of 80.00 leaves 45.00, which is the 36%
  // margin, so showing that margin would give the cost away.
  expect(dicho).toContain('$125.00');
  expect(dicho).toContain('•••');
  // The chart keeps a single series for this user.
  expect(secciones.find((s) => s.tipo === 'grafica')?.series).toHaveLength(1);
});

it('el asistente lee las mismas cifras, y solo de lo que se pidió', () => {
  const reorden = [renglonReorden(COCA, 0, datos().config.inventario)];
  // A loss that comes from a return is left out of `mermasDelPeriodo`, so net profit stays at
  // 28.00, but `perdidoEnMermas` still reports its 6.66.
  const mermas = [merma({ perdida: 6.66, deDevolucion: true })];
  const tienda = datos({ ...conMovimiento(), reorden, mermas });
  const leer = (incluye: readonly IdSeccionReporte[], rango = MES) =>
    datosParaLectura(tienda, { periodo: { titulo: '', detalle: '', rango: () => rango }, incluye }, AHORA);
  expect(leer(TODO)).toMatchObject({
    periodo: { dias: 31, diasConVenta: 3, mejorDia: '31-mar: $50.00' },
    dinero: { gananciaNeta: '$28.00', mermasDelPeriodo: '$0.00', margenDelPeriodo: '36%' },
    loMasVendido: [{ producto: 'Arroz', cantidad: 2.5, vendido: '$75.00' }, { producto: 'Coca 600' }],
    gastos: [{ concepto: 'Luz' }, { concepto: 'Camión de la basura', vecesEnElPeriodo: 5 }],
    fiado: { totalPorCobrar: '$62.50', clientes: [{ cliente: 'Luis Mora' }, { cliente: 'sin nombre' }] },
    inventario: { agotados: ['Arroz'], porResurtir: [{ alcanzaPara: 'por debajo del mínimo' }] },
    efectivo: { salidasDelCajon: '$20.10', perdidoEnMermas: '$6.66' },
  });
  // Fifteen days are compared with the fifteen before them, March 2 to 16: 50.00 against 75.00 is
  // 33.3% less. Asking for sales alone leaves just `dinero` and `periodo` in the result.
  const { dinero, ...nadaMas } = leer(['ventas'], rangoDeDias(marzo(17), marzo(31)));
  expect(dinero.vendidoContraPeriodoAnterior).toBe('33.3% MENOS que el periodo anterior ($75.00)');
  expect(Object.keys(nadaMas)).toEqual(['periodo']);
});

it('lo crítico del inventario deja fuera lo que ya no se vende', () => {
  const reglas = datos().config.inventario;
  // A pace of 0 gives no number of days to announce, so the row falls back to saying it is below
  // the minimum.
  const sinRitmo = renglonReorden(COCA, 0, reglas);
  const baja = {
    activa: true,
    productoId: JABON.id,
    salidas: [],
  } as unknown as DatosDeReporte['bajas'][number];
  const tienda = datos({
    productos: [
      { ...COCA, stock: -1 },
      { ...JABON, stock: 0 },
    ],
    bajas: [baja],
    reorden: [
      sinRitmo,
      renglonReorden({ ...COCA, nombre: 'Pan' }, 8, reglas),
      renglonReorden(JABON, 1, reglas),
    ],
  });
  // Soap has an active withdrawal and appears neither as sold out nor as to be restocked, though
  // it is in both lists. A stock of −1 is shown as 0, and 8 loaves at 8 a day last 1 day.
  expect(filas(reporte(tienda), 'Inventario crítico')).toEqual([
    ['Coca 600', '0', 'AGOTADO'],
    ['Coca 600', '8', 'Por debajo del mínimo'],
    ['Pan', '8', 'Para 1 día'],
  ]);
});

it('lo que va por litro se dice en litros, aunque su registro lo apunte como todo lo suelto', () => {
  // The records say kilos while the product itself goes by the litre; the product has to win.
  const de = { productoId: ACEITE.id, unidad: 'kg' } as const;
  const documento = reporte(
    datos({
      mermas: [merma({ ...de, cantidad: 0.5 })],
      recepciones: [recepcion({ ...de, unidades: 20, fecha: marzo(5) })],
      reorden: [renglonReorden(ACEITE, 1, datos().config.inventario)],
    }),
  );
  const dicen = ['Mermas del periodo', 'Compras al proveedor', 'Inventario crítico'].map((titulo) =>
    filas(documento, titulo).flat(),
  );
  // One expected quantity per table, in the same order as the titles; the other cells are ignored.
  expect(dicen).toEqual(['0.5 L', '20 L', '3 L'].map((cuanto) => expect.arrayContaining([cuanto])));
});

it('sin nada que decir, cada cuadro lo dice y los capítulos siguen en su orden', () => {
  const vacia = datos({
    ventas: [],
    devoluciones: [],
    productos: [],
    mermas: [],
    gastos: [gasto({ monto: 0 })],
    ingresos: [],
  });
  // Sections are requested in reverse over a single day, to show that the order of the request
  // doesn't change the order of the chapters.
  const { secciones } = reporte(vacia, [...TODO].reverse(), rangoDeDias(AHORA, AHORA));
  // A Set keeps the order of first appearance, so this compares the sequence of chapters and not
  // just which ones are there.
  expect([...new Set(secciones.map((s) => s.grupo))]).toEqual([
    'Resultado del periodo',
    'Gastos e ingresos',
    'Cuentas por cobrar y por pagar',
    'Rendimiento',
    'Inventario',
    'Efectivo y mermas',
    'Compras y movimientos del estante',
  ]);
  const tablas = secciones.filter((s) => s.tipo === 'tabla' && s.titulo !== 'Día por día') as SeccionTabla[];
  // Even with nothing to list, a table keeps one row, the one that says so.
  expect(tablas.map((s) => s.filas.length)).toEqual(tablas.map(() => 1));
  // JSON writes a numeric NaN or Infinity as null, so this looks for those words inside text that
  // was already formatted.
  expect(JSON.stringify(secciones)).not.toMatch(/NaN|Infinity|undefined/);
  expect(reporte(vacia, []).secciones).toEqual([]);
});

it('"Este mes" son los últimos 30 días, completos', () => {
  const rango = PERIODOS_REPORTE.find(({ id }) => id === 'mes')!.rango!(AHORA);
  // March 2 to March 31, both included, makes 30 days.
  expect(rango).toEqual(rangoDeDias(marzo(2), marzo(31)));
});

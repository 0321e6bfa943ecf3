/*
 * Checks the text of the sale ticket, the cash-count ticket, the customer's statement, the payment
 * receipt and the test page. Each builder returns a document of typed rows, and `leer` flattens it
 * to one string per row, so the expectations compare wording and order, not layout. The sample
 * data fills in only the fields a case needs and casts the rest.
 */
import { expect, it, test } from 'vitest';
import type { DocumentoTicket } from '../../base/tipos/aparatos.ts';
import type { Corte, MovimientoCaja } from '../../base/tipos/caja.ts';
import type { Producto } from '../../base/tipos/catalogo.ts';
import type { Cliente } from '../../base/tipos/clientes.ts';
import type { LineaVenta, Venta } from '../../base/tipos/ventas.ts';
import { armarHojaDePrueba } from './hojaDePrueba.ts';
import { armarComprobanteAbono, armarEstadoDeCuentaTicket } from './ticketCliente.ts';
import { armarTicketCorte } from './ticketCorte.ts';
import { armarTicketVenta } from './ticketVenta.ts';

/** Lo que se lee, de izquierda a derecha. */
const leer = ({ lineas }: DocumentoTicket): string[] =>
  lineas.map(({ t, ...textos }) => Object.values(textos).filter(Boolean).join(' | ') || `(${t})`);

/**
 * The defaults are one piece at its normal price with no saving, the case that prints neither a
 * quantity nor a promotion row. Each line overrides only what it wants to show.
 */
const linea = (datos: Partial<LineaVenta>) =>
  ({
    nombre: 'Jamón',
    cantidad: 1,
    unidad: 'pieza',
    unitario: 20,
    total: 20,
    ahorro: 0,
    ...datos,
  }) as LineaVenta;

/**
 * The payments add up to the total: 270 in cash plus 100 on credit is 370. `recibido` holds just
 * the last handover, so the 300 on the ticket has to be worked out and can't be copied from this
 * field.
 */
const VENTA = {
  hora: new Date(2026, 11, 21, 15, 5),
  empleado: 'Lupita',
  lineas: [
    linea({}),
    linea({ unidad: 'kg', unitario: 120, total: 120 }),
    linea({ cantidad: 3, total: 50, ahorro: 10, etiqueta: '3 por $50' }),
    linea({ nombre: 'Huevo', forma: 'Tapa', veces: 2, total: 180 }),
  ],
  total: 370,
  redondeo: 0.5,
  fiado: 100,
  pagos: [
    { metodo: 'efectivo', monto: 270 },
    { metodo: 'fiado', monto: 100 },
  ],
  // Dio $170 y luego $130.
  recibido: 130,
  cambio: 30,
} as Venta;

test('el ticket de una venta', () => {
  const datos = { negocio: 'Doña Chonita', telefono: '55 1234 5678', cliente: 'Beto' };
  const renglones = leer(armarTicketVenta(VENTA, { ...datos, pie: 'Gracias', copia: true }));
  // The whole list is compared, so an extra, missing or misplaced row fails too. Non-breaking
  // spaces become ordinary ones first, to keep the expected text typeable.
  expect(renglones.map((renglon) => renglon.replaceAll('\u00a0', ' '))).toEqual([
    'Doña Chonita',
    'Tel. 55 1234 5678',
    'lun, 21 de diciembre 03:05 p.m.',
    'Atendió: Lupita',
    '— COPIA —',
    '(regla)',
    'Jamón | $20.00',
    'Jamón | 1 kg x $120.00 | $120.00',
    'Jamón | 3 pz x $20.00 | $50.00',
    '  3 por $50: ahorras $10.00',
    'Huevo | 2 Tapa | $180.00',
    '(regla)',
    'Redondeo | $0.50',
    'TOTAL | $370.00',
    'Efectivo | $270.00',
    'Fiado (queda a deber) | $100.00',
    'Recibido | $300.00',
    'Cambio | $30.00',
    'Queda a deber: Beto',
    '(espacio)',
    'Gracias',
  ]);
});

test('lo que se vende por litro no sale en kilos', () => {
  // The sale line says 'kg' just as the product does; only `unidadMedida` in the catalogue reveals
  // the litres, which is why the lookup is passed.
  const crema = { unidad: 'kg', unidadMedida: 'litro' } as Producto;
  const venta = { ...VENTA, lineas: [linea({ nombre: 'Crema', unidad: 'kg', cantidad: 0.5, unitario: 76 })] };
  const renglones = leer(armarTicketVenta(venta, { getProducto: () => crema }));
  expect(renglones.find((renglon) => renglon.startsWith('Crema'))).toMatch(/^Crema \| 0\.5 L x/);
});

const salida = (motivo: string) => ({ tipo: 'salida', monto: 10, motivo }) as MovimientoCaja;
const corte = (datos: Partial<Corte>) =>
  leer(
    armarTicketCorte({
      movimientos: [],
      conteos: [],
      contado: 100,
      diferencia: 0,
      ...datos,
    } as unknown as Corte),
  );

// Three counts mean two corrections, and the empty slots of Array(3) are enough because the case
// needs just the length. With 31 withdrawals the ticket must close the list with "y 1 más".
it.each<[string, Partial<Corte>, string[]]>([
  ['cuadra', {}, ['Cuadró | $0.00']],
  ['falta', { diferencia: -12.5 }, ['FALTAN | $12.50']],
  [
    'sobra y se corrigió',
    { diferencia: 3, conteos: Array(3) },
    ['SOBRAN | $3.00', 'El conteo se corrigió 2 veces.'],
  ],
  [
    'no caben las salidas',
    { movimientos: [...Array(30).fill(salida('Hielo')), salida(' ')] },
    ['Hielo | $10.00', 'y 1 más'],
  ],
  ['no deja nada', { queda: 0, retirado: 100 }, ['Se deja en el cajón | $0.00', 'Se retira | $100.00']],
])('el corte que %s lo dice', (_, datos, dice) => {
  // The expected rows must be present, but others may surround them, so each case names just the
  // rows it cares about.
  expect(corte(datos)).toEqual(expect.arrayContaining(dice));
});

// A negative debt is money the shop owes the customer: it prints without the sign and under
// another label. Zero stays on the debt side.
test.each([
  [80, 'DEBE | $80.00', 'Saldo después | $80.00'],
  [0, 'DEBE | $0.00', 'Saldo después | $0.00'],
  [-50, 'A SU FAVOR | $50.00', 'Queda a su favor | $50.00'],
])(
  'con %i de deuda, la cuenta y el comprobante dicen de quién es el dinero',
  (deuda, cuenta, comprobante) => {
    const beto = {
      nombre: 'Beto',
      referencia: '',
      deuda,
      movimientos: [] as Cliente['movimientos'],
    } as Cliente;
    // The balance after the payment equals the debt, so both documents describe the same amount.
    const abono = { fecha: new Date(), monto: 20, metodo: 'efectivo', saldo: deuda } as const;
    expect(leer(armarEstadoDeCuentaTicket(beto))).toContain(cuenta);
    expect(leer(armarComprobanteAbono(beto, abono))).toContain(comprobante);
  },
);

test('la hoja de prueba llena justo un renglón', () => {
  // A row with a single text passes through `leer` without separators, so its length is the
  // printed width.
  expect(leer(armarHojaDePrueba({ columnas: 48 }))[3]).toHaveLength(48);
});

/*
 * Checks the generated demo history in two ways. Fixed dates and totals for one day catch a shift
 * in the order of random draws, and cross-checks for several dates confirm that separate records
 * tell the same story: sales against payments, customer debt against unpaid sales, drawer counts
 * against movements, purchases against payouts, and the stock log against goods. Sums of money are
 * compared in cents to keep floating-point error out of the equality tests. The last two tests
 * look at the catalog and the recurring expenses without generating a history.
 */
import { describe, expect, it } from 'vitest';
import { aCentavos, sumarEnCentavos } from '../../base/dinero.ts';
import { claveDia } from '../../base/fechas.ts';
import { CATEGORIAS_DE_FABRICA } from '../configuracion/categorias.ts';
import { construirResumenes } from '../ventas/resumen.ts';
import { PRODUCTOS_DEMO, PROVEEDORES_DEMO } from './catalogo.datos.ts';
import { finanzasDemo } from './finanzas.ts';
import { generarHistoriaDemo, type HistoriaDemo } from './historia.ts';

const historiaDe = (ahora: Date) =>
  generarHistoriaDemo({ productos: PRODUCTOS_DEMO, encargado: 'Encargado', ahora });

const sumaC = <T>(lista: readonly T[], pesos: (x: T) => number) => sumarEnCentavos(lista.map(pesos));

describe('la misma historia en toda computadora', () => {
  const historia = historiaDe(new Date(2026, 0, 1, 12));

  it('el día más viejo sale del sorteo de la fecha', () => {
    // Cortes run from newest to oldest, so the last one is day one. Sixty days before 1 January
    // 2026 is 2 November 2025; month 10 is November because months count from 0.
    const primero = historia.cortes.at(-1);
    expect(primero?.desde).toEqual(new Date(2025, 10, 2, 7, 10));
    expect(primero?.hasta).toEqual(new Date(2025, 10, 2, 21, 34));
    expect(primero?.tickets).toBe(39);
  });

  it('las cifras de los sesenta días no dependen de la hora ni de la zona', () => {
    // Cifras fijas: si cambian sin querer, un paso del sorteo se movió.
    const deMadrugada = historiaDe(new Date(2026, 0, 1, 0, 0, 2));
    for (const { cortes, recepciones } of [historia, deMadrugada]) {
      // Leaves out today's receipts, which depend on how much of the day has passed: at noon there
      // may be some that don't exist yet two seconds after midnight.
      const compras = recepciones.filter((r) => r.fecha < new Date(2026, 0, 1));
      expect(cortes).toHaveLength(60);
      expect([
        sumaC(cortes, (c) => c.vendido),
        sumaC(cortes, (c) => c.contado),
        sumaC(compras, (r) => r.total),
      ]).toEqual([19_530_050, 14_702_258, 3_796_502]);
    }
  });

  it('recién pasada la medianoche ya hay ventas de hoy y ninguna es de mañana', () => {
    const ahora = new Date(2026, 0, 1, 0, 0, 2);
    const { ventas, caja } = historiaDe(ahora);
    const deHoy = ventas.filter((v) => claveDia(v.hora) === '2026-01-01');
    expect(deHoy).toHaveLength(14);
    expect(deHoy.every((v) => v.hora >= caja.desde! && v.hora <= ahora)).toBe(true);
  });
});

/** El 3 de noviembre la historia cruza el cambio de horario de la frontera. */
describe.each([new Date(2026, 2, 15, 18), new Date(2026, 10, 3, 10), new Date(2026, 11, 21, 14, 35)])(
  'las cuentas cuadran el %s',
  (ahora) => {
    // Generated once per date and shared by the tests below, so none of them may change it.
    const historia: HistoriaDemo = historiaDe(ahora);
    const { ventas, clientes, cortes, movsCaja, recepciones, movimientos, mermas } = historia;

    it('cada venta suma sus renglones y sus pagos', () => {
      for (const v of ventas) {
        const totalC = aCentavos(v.total);
        expect(sumaC(v.lineas, (l) => l.total)).toBe(totalC);
        expect(sumaC(v.pagos, (p) => p.monto)).toBe(totalC);
        expect(aCentavos(v.cobrado) + aCentavos(v.fiado)).toBe(totalC);
        expect(sumaC(v.cobros ?? [], (c) => c.monto)).toBe(aCentavos(v.fiadoOriginal) - aCentavos(v.fiado));
        expect((v.cobros ?? []).every((c) => c.fecha >= v.hora)).toBe(true);
      }
    });

    it('cada cliente debe lo que falta por pagar de sus ventas', () => {
      expect(clientes.some((c) => c.deuda > 0)).toBe(true);
      for (const c of clientes) {
        const deudaC = aCentavos(c.deuda);
        const suyas = ventas.filter((v) => v.clienteId === c.id);
        expect(sumaC(suyas, (v) => v.fiado)).toBe(deudaC);
        expect(sumaC(c.movimientos, (m) => (m.tipo === 'cargo' ? m.monto : -m.monto))).toBe(deudaC);
        // The newest movement comes first, and its balance has to be the current debt; a customer
        // without movements owes 0.
        expect(c.movimientos[0]?.saldo ?? 0).toBe(c.deuda);
        // Debt may pass the limit by 5 %: 300 allows up to 315.
        expect(c.deuda).toBeLessThanOrEqual(c.limite * 1.05);
      }
    });

    it('cada corte espera lo que de verdad pasó por el cajón', () => {
      const resumenes = construirResumenes(ventas);
      for (const corte of cortes) {
        const { desde, hasta } = corte;
        const delTurno = (hora: Date) => hora >= desde! && hora <= hasta;
        const efectivo = ventas.filter((v) => delTurno(v.hora)).flatMap((v) => v.pagos);
        const movs = movsCaja.filter((m) => delTurno(m.hora));
        // 50_000 is the opening fund of 500 pesos in cents. Payments by other methods count as 0
        // because they don't reach the drawer.
        const esperadoC =
          50_000 +
          sumaC(efectivo, (p) => (p.metodo === 'efectivo' ? p.monto : 0)) +
          sumaC(movs, (m) => (m.tipo === 'salida' ? -m.monto : m.monto));
        expect(aCentavos(corte.esperado)).toBe(esperadoC);
        expect(aCentavos(corte.contado)).toBe(esperadoC + aCentavos(corte.diferencia));
        expect(resumenes[claveDia(desde!)]).toMatchObject({
          vendido: corte.vendido,
          gananciaGenerada: corte.gananciaGenerada,
          tickets: corte.tickets,
        });
      }
    });

    it('a los proveedores se les pagó lo que dicen las compras', () => {
      for (const r of recepciones) {
        expect(sumaC(r.abonos, (a) => a.monto)).toBe(aCentavos(r.montoAbonado));
        expect(r.pagado).toBe(r.montoAbonado === r.total);
      }
      const pagos = movsCaja.filter((m) => m.motivo.startsWith('Pago a ') && m.clase === null && !m.origen);
      // 200 pesos, in cents, that the receipts show as paid without a matching movement among
      // pagos.
      const abonadoAntes = 20_000;
      expect(sumaC(pagos, (m) => m.total ?? 0) + abonadoAntes).toBe(
        sumaC(recepciones, (r) => r.montoAbonado),
      );
    });

    it('la bitácora mueve la misma mercancía que las compras y las mermas', () => {
      const unidades = new Map<string | null, number>();
      const mover = (id: string | null | undefined, cantidad: number) =>
        unidades.set(id ?? null, (unidades.get(id ?? null) ?? 0) + cantidad);
      // Restocks and losses go in with one sign and the log with the other, so each product should
      // end at 0: 24 received and 1 lost leave 23, and log entries of 24 and -1 cancel them. Exact
      // comparison works because quantities such as 0.75 and 0.5 have no binary rounding.
      for (const r of recepciones) if (r.id.startsWith('rc_')) mover(r.productoId, r.unidades);
      for (const m of mermas) mover(m.productoId, -m.cantidad);
      for (const m of movimientos) mover(m.productoId, -(m.cantidad ?? 0));
      expect([...unidades.values()].every((resto) => resto === 0)).toBe(true);
    });
  },
);

it('el catálogo de demostración nombra categorías y proveedores que existen', () => {
  // Fails on a repeated id as well as on a changed count.
  expect(new Set(PRODUCTOS_DEMO.map((p) => p.id)).size).toBe(57);
  for (const p of PRODUCTOS_DEMO) {
    const categoria = CATEGORIAS_DE_FABRICA.find((c) => c.id === p.categoria);
    // A category without subs accepts just null as sub.
    expect(categoria?.subs ?? [null]).toContain(p.sub);
    const proveedor = PROVEEDORES_DEMO.find((pv) => pv.id === p.proveedorId);
    expect(proveedor === undefined).toBe(p.categoria === 'granel');
  }
});

it('los gastos de cada mes empezaron en su día, también al cruzar el año', () => {
  // 31 January is a hard case: September has 30 days, so carrying today's day over would land in
  // October.
  const { gastos, ingresos } = finanzasDemo(new Date(2026, 0, 31));
  expect(gastos.map((g) => claveDia(g.fechaInicio!))).toEqual([
    '2025-09-01',
    '2025-09-10',
    '2025-09-15',
    '2025-09-05',
    '2025-09-20',
    '2025-09-06',
  ]);
  expect(ingresos.map((i) => claveDia(i.fechaInicio!))).toEqual(['2025-09-01', '2025-10-01']);
});

/*
 * Recalculates stock, customer debts, profit and daily summaries from the individual records, and
 * returns one sentence per figure that differs from what the shop stores, so an empty list means
 * everything agrees. Each section adds up its own records and hands both totals to noCuadra, which
 * demands strict equality; amounts therefore go through aCentavos or aMilesimas before they are
 * added.
 */
import { aCentavos, aMilesimas } from '../../src/base/dinero.ts';
import { claveDia } from '../../src/base/fechas.ts';
import type { DatosTienda } from '../../src/base/tipos/tienda.ts';
import {
  aplicarEfecto,
  construirResumenes,
  prorrateoVenta,
  resumenVacio,
} from '../../src/reglas/ventas/resumen.ts';

/** Mueven el estante y lo dicen en la bitácora con su cantidad. */
const MUEVEN = new Set([
  'alta',
  'reabasto',
  'ajuste',
  'merma',
  'intercambio',
  'retorno',
  'devolucion_proveedor',
]);

/**
 * Los libros de la tienda entre sí, sacados de los registros y no de las cifras que la tienda lleva: cada
 * existencia, deuda, día y cajón debe dar lo que dicen sus movimientos.
 */
export function revisarLibros(datos: DatosTienda): string[] {
  return [...existencias(datos), ...libreta(datos), ...ganancias(datos), ...dias(datos)];
}

const noCuadra = (cuenta: string, dicen: number, lleva: number) =>
  dicen === lleva ? [] : [`${cuenta}: sus movimientos dan ${dicen} y la tienda lleva ${lleva}`];

/**
 * Each sum starts at zero because the opening stock is itself an 'alta' movement: 50 on opening
 * and a sale of 4 must give 46. Sales and returns are added from their own lists, not from the
 * log.
 */
function existencias({ productos, movimientos, ventas, devoluciones }: DatosTienda): string[] {
  const suma = new Map<string, number>();
  const mover = (id: string | null | undefined, cantidad: number) =>
    id && suma.set(id, (suma.get(id) ?? 0) + aMilesimas(cantidad));
  for (const m of movimientos) if (MUEVEN.has(m.tipo)) mover(m.productoId, m.cantidad ?? 0);
  for (const v of ventas) for (const l of v.lineas) mover(l.productoId, -l.cantidad);
  for (const d of devoluciones) {
    // Returns come in two shapes: with estado, plan says what comes in and goes out; without it,
    // afectaStock and cambio do.
    if (d.estado) {
      if (d.plan.entra) mover(d.plan.entra.productoId, d.plan.entra.cantidad);
      if (d.plan.sale) mover(d.plan.sale.productoId, -d.plan.sale.cantidad);
    } else {
      if (d.afectaStock) mover(d.productoId, d.cantidad);
      if (d.cambio && 'productoId' in d.cambio) mover(d.cambio.productoId, -d.cambio.cantidad);
    }
  }
  return productos.flatMap((p) =>
    noCuadra(`existencia de ${p.id}`, suma.get(p.id) ?? 0, aMilesimas(p.stock)),
  );
}

function libreta({ clientes, ventas }: DatosTienda): string[] {
  const porCobrar = new Map<string, number>();
  for (const v of ventas) {
    // What a ticket still owes: 74.20 sold and 70.15 collected leave 4.05.
    const debe = aCentavos(v.total) - aCentavos(v.cobrado) - aCentavos(v.perdonado);
    if (v.clienteId) porCobrar.set(v.clienteId, (porCobrar.get(v.clienteId) ?? 0) + debe);
  }
  return clientes.flatMap((c) => {
    const movidos = c.movimientos.reduce((suma, m) => {
      // A correction lowers the debt by its delta, a 'cargo' raises it, and any other type counts
      // as a payment.
      if (m.tipo === 'correccion') return suma - aCentavos(m.delta);
      return suma + (m.tipo === 'cargo' ? 1 : -1) * aCentavos(m.monto);
    }, 0);
    return [
      ...noCuadra(`deuda de ${c.id}`, movidos, aCentavos(c.deuda)),
      // Quien pagó de más en dos cajas tiene saldo a favor, y ningún ticket que lo deba.
      ...noCuadra(`tickets fiados de ${c.id}`, porCobrar.get(c.id) ?? 0, Math.max(0, aCentavos(c.deuda))),
    ];
  });
}

/** Un centavo que se ajusta puede perderse por el camino y ajustarse otra vez: cuenta en cuánto queda. */
const ganancias = ({ ventas }: DatosTienda): string[] =>
  ventas.flatMap((v) =>
    noCuadra(
      `ganancia cobrada de ${v.id}`,
      aCentavos(prorrateoVenta(v).gananciaRealizada),
      aCentavos(v.gananciaRealizada),
    ),
  );

const CIFRAS = [
  'vendido',
  'costo',
  'gananciaGenerada',
  'tickets',
  'fiadoGenerado',
  'redondeo',
  'ahorro',
] as const;

function dias({ ventas, devoluciones, resumenes }: DatosTienda): string[] {
  const deLosRegistros = construirResumenes(ventas);
  // Collected profit is added up here sale by sale in cents, apart from the summaries, and
  // compared on its own further down.
  const cobradaC = new Map<string, number>();
  for (const v of ventas) {
    const dia = claveDia(v.hora);
    cobradaC.set(dia, (cobradaC.get(dia) ?? 0) + aCentavos(v.gananciaRealizada));
  }
  for (const d of devoluciones) {
    const dia = claveDia(d.hora);
    // Returns that change neither sales nor profit must not create an entry for their day.
    if (d.ventaExtra === 0 && d.gananciaExtra === 0) continue;
    deLosRegistros[dia] = aplicarEfecto(deLosRegistros[dia], dia, d);
    cobradaC.set(dia, (cobradaC.get(dia) ?? 0) + aCentavos(d.gananciaExtra));
  }
  return Object.entries(resumenes).flatMap(([dia, lleva]) => {
    // A stored day with no records behind it is compared with an empty summary, so whatever it
    // claims is reported.
    const debe = deLosRegistros[dia] ?? resumenVacio(dia);
    return [
      ...CIFRAS.flatMap((cifra) =>
        noCuadra(`${dia}: ${cifra}`, aCentavos(debe[cifra]), aCentavos(lleva[cifra])),
      ),
      ...noCuadra(`${dia}: gananciaCobrada`, cobradaC.get(dia) ?? 0, aCentavos(lleva.gananciaCobrada)),
      ...Object.keys({ ...debe.productos, ...lleva.productos }).flatMap((id) => [
        ...noCuadra(
          `${dia}: cantidad de ${id}`,
          aMilesimas(debe.productos[id]?.cantidad ?? 0),
          aMilesimas(lleva.productos[id]?.cantidad ?? 0),
        ),
        ...noCuadra(
          `${dia}: ingreso de ${id}`,
          aCentavos(debe.productos[id]?.ingreso ?? 0),
          aCentavos(lleva.productos[id]?.ingreso ?? 0),
        ),
      ]),
    ];
  });
}

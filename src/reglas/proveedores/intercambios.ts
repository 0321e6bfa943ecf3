/*
 * Reviews a swap of set-aside goods, plans its effects and applies the plan to the list of swaps.
 * `revisarIntercambio` converts typed amounts to cents and reports the first problem;
 * `planDeIntercambio` expects a review without one and derives stock entry, cash movement,
 * payment, account changes and texts. `aplicarPlanIntercambio` then returns a new list without
 * changing the one it receives. A positive difference means the store pays; a negative one is in
 * its favor.
 */
import { aCentavos, aPesos, cantidadPositiva, enterosSiPieza, redondearCantidad } from '../../base/dinero.ts';
import { formatearCantidad, formatearCentavos } from '../../base/formatos.ts';
import type { Producto } from '../../base/tipos/catalogo.ts';
import type { Cantidad, Centavos, Escrito, Milisegundos, Pesos } from '../../base/tipos/comunes.ts';
import type {
  FavorDeIntercambio,
  FuentePagoId,
  Intercambio,
  PlanIntercambio,
  Recepcion,
} from '../../base/tipos/proveedores.ts';
import { unidadBaseProducto } from '../productos/unidades.ts';
import { saldarConLaCompra } from './compraDeIntercambio.ts';
import { type DestinoDelDinero, problemaDelDestino, textoDelDestino } from './destinoDelDinero.ts';
import { frasesDeLaCuenta } from './frasesDeIntercambio.ts';

/** Lo que se entrega o se recibe en un cambio: lo tecleado y lo que vale. */
export interface LadoDeIntercambio {
  cantidad: Escrito<Cantidad>;
  /**
   * Null means not entered yet, which differs from a value of 0: zero passes the review.
   */
  valor: { porPieza: Pesos | null; total: Pesos | null };
}

export interface CierreDeIntercambio {
  favor: FavorDeIntercambio | null;
  destino: DestinoDelDinero | null;
}

/**
 * The figures come back even when there is a problem, and each is null while its input is missing.
 * Names ending in `C` hold cents.
 */
export interface RevisionIntercambio {
  problema: string | null;
  qE: Cantidad | null;
  qR: Cantidad | null;
  /** Lo recibido menos lo entregado. */
  difC: Centavos | null;
  entregaC: Centavos | null;
  recibeC: Centavos | null;
  /** Lo que seguiría apartado. */
  resto: Cantidad | null;
}

interface IntercambioPorRevisar {
  pendiente: Intercambio;
  entrega: LadoDeIntercambio;
  recibe: LadoDeIntercambio;
  cierre: CierreDeIntercambio;
  /**
   * Worked out by the caller; it matters only when the store owes a difference outside an order.
   */
  pagoProblema: string | null;
  enPedido: boolean;
  cajaAbierta: boolean;
  prodRecibe: Producto | null;
}

export function revisarIntercambio(datos: IntercambioPorRevisar): RevisionIntercambio {
  const { pendiente, entrega, recibe } = datos;
  const qE = cantidadPositiva(entrega.cantidad);
  const qR = cantidadPositiva(recibe.cantidad);
  const entregaC = entrega.valor.total === null ? null : aCentavos(entrega.valor.total);
  const recibeC = recibe.valor.total === null ? null : aCentavos(recibe.valor.total);
  // The remainder can be negative here when too much is typed; `primerProblema` reports that case.
  const cifras = {
    qE,
    qR,
    difC: entregaC === null || recibeC === null ? null : recibeC - entregaC,
    entregaC,
    recibeC,
    resto: qE === null ? null : redondearCantidad(pendiente.cantidad - qE),
  };
  return { problema: primerProblema(datos, cifras), ...cifras };
}

/**
 * Order matters: only the first problem is shown, and the null checks come before the comparisons
 * that use those values.
 */
function primerProblema(
  { pendiente, cierre, pagoProblema, enPedido, cajaAbierta, prodRecibe }: IntercambioPorRevisar,
  { qE, qR, difC, entregaC, recibeC }: Omit<RevisionIntercambio, 'problema'>,
): string | null {
  if (qE === null) return 'Escribe cuánto le entregas.';
  if (qE > pendiente.cantidad)
    return `Solo tienes ${formatearCantidad(pendiente.cantidad, pendiente.base)} apartadas.`;
  if (!enterosSiPieza(pendiente.base, qE)) return 'Lo que se entrega por pieza va en enteros.';
  if (entregaC === null) return 'Escribe en cuánto te toma lo que le entregas.';
  if (!prodRecibe) return 'Elige qué producto recibes.';
  if (qR === null) return 'Escribe cuánto recibes.';
  if (!enterosSiPieza(unidadBaseProducto(prodRecibe), qR)) return 'Lo que se recibe por pieza va en enteros.';
  if (recibeC === null || difC === null) return 'Escribe cuánto cuesta lo que recibes.';
  // Within an order the difference is paid with the rest of it, so this payment is not checked.
  if (difC > 0) return enPedido ? null : pagoProblema;
  return difC < 0 ? problemaDelFavor(cierre, cajaAbierta) : null;
}

function problemaDelFavor({ favor, destino }: CierreDeIntercambio, cajaAbierta: boolean): string | null {
  if (!favor) return 'Di qué pasa con lo que te toca a favor.';
  // Only money handed over now needs a destination; the other choices leave it on account or write
  // it off.
  return favor === 'dio' ? problemaDelDestino(destino, cajaAbierta) : null;
}

interface DatosDelPlan {
  pendiente: Intercambio;
  /** La compra en que llegó lo que se entrega. */
  compra: Recepcion | null;
  /** Una revisión sin problema. */
  revision: RevisionIntercambio;
  prodRecibe: Producto;
  cierre: CierreDeIntercambio;
  /**
   * Cents by payment source; they become pesos when the plan is built.
   */
  montosPago: Partial<Record<FuentePagoId, Centavos>>;
  enPedido: boolean;
}

export function planDeIntercambio(datos: DatosDelPlan): PlanIntercambio {
  const { pendiente, compra, revision, prodRecibe, cierre, montosPago, enPedido } = datos;
  // The zero fallbacks satisfy the nullable types; a review without problems has all these
  // figures.
  const difC = revision.difC ?? 0;
  const qR = revision.qR ?? 0;
  const resto = revision.resto ?? 0;
  // An unanswered favor is treated as a loss, so the money is not counted as cash or as a balance.
  const favor = difC < 0 ? (cierre.favor ?? 'perdida') : null;
  // Credit inside an order is not known to this plan; it is passed separately when the purchase is
  // adjusted.
  const creditoC = enPedido ? 0 : (montosPago.credito ?? 0);
  const cuenta = saldarConLaCompra(compra, { difC, favor, creditoC });

  // The plan and its sentences share this object, so the texts describe the same figures that get
  // stored.
  const cuentas = { ...cuenta, resto, diferencia: aPesos(difC), favor };
  return {
    entrada: {
      productoId: prodRecibe.id,
      nombre: prodRecibe.nombre,
      cantidad: qR,
      costoTotal: aPesos(revision.recibeC ?? 0),
    },
    caja: favor === 'dio' ? { dentro: cierre.destino === 'cajon', monto: aPesos(-difC) } : null,
    pago: difC > 0 ? pagoDeLaDiferencia(difC, montosPago, enPedido) : null,
    ...cuentas,
    perdida: favor === 'perdida' ? aPesos(-difC) : 0,
    textos: [
      `${qR === 1 ? 'Entra' : 'Entran'} ${formatearCantidad(qR, unidadBaseProducto(prodRecibe))} de ${prodRecibe.nombre} a tu existencia.`,
      ...textoDeLaDiferencia(datos, difC, favor),
      ...frasesDeLaCuenta(pendiente, compra, cuentas),
    ],
  };
}

function pagoDeLaDiferencia(
  difC: Centavos,
  montosPago: DatosDelPlan['montosPago'],
  enPedido: boolean,
): PlanIntercambio['pago'] {
  // The order charges the whole difference, so no breakdown by source is kept.
  if (enPedido) return { conElPedido: true, monto: aPesos(difC) };
  // { credito: 1500 } becomes { credito: 15 }.
  return { montos: Object.fromEntries(Object.entries(montosPago).map(([id, c]) => [id, aPesos(c)])) };
}

function textoDeLaDiferencia(
  { cierre, enPedido }: DatosDelPlan,
  difC: Centavos,
  favor: FavorDeIntercambio | null,
): string[] {
  const monto = formatearCentavos(Math.abs(difC));
  if (difC === 0) return ['Cambio parejo: nadie le debe nada a nadie.'];
  if (difC > 0)
    return [enPedido ? `La diferencia de ${monto} se suma a este pedido.` : `Le das ${monto} de diferencia.`];
  if (favor === 'dio') return [textoDelDestino(cierre.destino, monto)];
  if (favor === 'perdida') return [`Pierdes ${monto}: queda registrado como pérdida del intercambio.`];
  // Balances left on account are described by `frasesDeLaCuenta`; a sentence here would repeat
  // them.
  return [];
}

/** La lista con lo cambiado ya hecho; si algo sigue apartado conserva su id y lo hecho toma el nuevo. */
export function aplicarPlanIntercambio(
  intercambios: readonly Intercambio[],
  pendiente: Intercambio,
  plan: PlanIntercambio,
  { id, ahora }: { id: string; ahora: Milisegundos },
): Intercambio[] {
  const quedaAlgo = plan.resto > 0;
  // The finished quantity is what was pending minus the remainder: 6 - 2 = 4.
  const hecho: Intercambio = {
    ...pendiente,
    id: quedaAlgo ? id : pendiente.id,
    estado: 'hecho',
    cantidad: redondearCantidad(pendiente.cantidad - plan.resto),
    plan,
    hechoEn: ahora,
  };
  // The original entry is filtered out because its replacements are already at the front;
  // otherwise its id would appear twice.
  return [
    ...(quedaAlgo ? [{ ...pendiente, cantidad: plan.resto }] : []),
    hecho,
    ...intercambios.filter((i) => i.id !== pendiente.id),
  ];
}

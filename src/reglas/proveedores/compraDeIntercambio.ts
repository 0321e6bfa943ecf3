import { aCentavos, aPesos, redondearCantidad } from '../../base/dinero.ts';
import type { Centavos, Firma, IdDe, Pesos } from '../../base/tipos/comunes.ts';
import type {
  FavorDeIntercambio,
  Intercambio,
  PlanIntercambio,
  Recepcion,
} from '../../base/tipos/proveedores.ts';
import { frasesDeLaCuenta } from './frasesDeIntercambio.ts';

/** Lo que un cambio con el proveedor le hace a la compra en que llegó la mercancía. */

export type CuentaTrasIntercambio = Pick<PlanIntercambio, 'compra' | 'aFavor' | 'cobro'>;

interface Diferencia {
  difC: Centavos;
  favor: FavorDeIntercambio | null;
  /** Lo que de la diferencia se le queda a deber. */
  creditoC: Centavos;
}

export function saldarConLaCompra(
  compra: Recepcion | null,
  { difC, favor, creditoC }: Diferencia,
): CuentaTrasIntercambio {
  let totalC = compra ? aCentavos(compra.total) : 0;
  let abonadoC = compra ? aCentavos(compra.montoAbonado) : 0;
  let aFavorC: Centavos = 0;
  if (difC > 0) {
    totalC += difC;
    abonadoC += difC - creditoC;
  } else if (favor === 'dio') {
    // Solo regresa dinero que ya se había pagado: lo que aún se debe no baja porque él dé efectivo.
    const regresaC = Math.min(-difC, Math.max(0, abonadoC));
    totalC -= regresaC;
    abonadoC -= regresaC;
  } else if (favor && favor !== 'perdida') {
    const debeC = Math.max(0, totalC - abonadoC);
    aFavorC = Math.max(0, -difC - debeC);
    totalC = Math.max(0, totalC + difC);
    abonadoC = totalC - Math.max(0, debeC + difC);
  }
  return {
    compra: compra && {
      id: compra.id,
      totalAntes: compra.total,
      totalDespues: aPesos(totalC),
      abonadoDespues: aPesos(abonadoC),
      pagado: abonadoC >= totalC,
    },
    aFavor: aPesos(aFavorC),
    ...(aFavorC > 0 && { cobro: favor === 'siguiente' ? 'siguiente' : 'aparte' }),
  };
}

interface LoGuardado {
  /** El apartado que estaba en pantalla cuando se hizo el plan. */
  visto: Intercambio;
  guardado: Intercambio;
  /** La compra del plan como está ahora. */
  compra: Recepcion | null;
}

/**
 * El plan rehecho sobre lo que hoy está guardado: dos cambios de la misma compra, u otra computadora, pueden
 * haberla movido desde que se calculó. null: ya no queda apartado todo lo que se entrega.
 */
export function ponerPlanAlDia(
  plan: PlanIntercambio,
  { visto, guardado, compra }: LoGuardado,
): PlanIntercambio | null {
  const resto = redondearCantidad(guardado.cantidad - visto.cantidad + plan.resto);
  if (resto < 0) return null;
  const { diferencia, favor } = plan;
  const alDia: PlanIntercambio = { ...plan, resto };
  if (plan.compra && compra && diferencia !== undefined && favor !== undefined) {
    const creditoC = plan.pago && 'montos' in plan.pago ? aCentavos(plan.pago.montos.credito) : 0;
    delete alDia.cobro;
    Object.assign(alDia, saldarConLaCompra(compra, { difC: aCentavos(diferencia), favor, creditoC }));
  }
  const deAntes = frasesDeLaCuenta(visto, compra, plan).length;
  const siguenIgual = plan.textos.slice(0, plan.textos.length - deAntes);
  return { ...alDia, textos: [...siguenIgual, ...frasesDeLaCuenta(guardado, compra, alDia)] };
}

/** Varios cambios de un mismo pedido: cada uno parte de como dejó la compra el anterior. */
export function planesUnoTrasOtro<T extends { pendiente: Intercambio; plan: PlanIntercambio }>(
  atendidos: readonly T[],
  recepciones: readonly Recepcion[],
): T[] {
  const compras = new Map<string, Recepcion>();
  return atendidos.map((atendido) => {
    const { pendiente, plan } = atendido;
    const id = plan.compra?.id ?? '';
    const compra = compras.get(id) ?? recepciones.find((r) => r.id === id) ?? null;
    const alDia = ponerPlanAlDia(plan, { visto: pendiente, guardado: pendiente, compra }) ?? plan;
    if (compra && alDia.compra) {
      const { totalDespues: total, abonadoDespues: montoAbonado, pagado } = alDia.compra;
      compras.set(id, { ...compra, total, montoAbonado, pagado });
    }
    return { ...atendido, plan: alDia };
  });
}

interface AjusteDeCompra extends Firma {
  /** El producto que se entregó. */
  nombre: string;
  /** Lo que de la diferencia quedó a crédito dentro del pedido que se está recibiendo. */
  creditoAlPedido: Pesos;
  /** Hasta cuándo se paga lo que quedó a crédito. */
  fechaCredito?: Date | null;
  ahora: Date;
}

/** La compra con sus cifras nuevas; las de antes quedan en `ajustes`. */
export function compraTrasIntercambio(
  recepcion: Recepcion,
  compra: NonNullable<PlanIntercambio['compra']>,
  { nombre, creditoAlPedido, fechaCredito, ahora, empleado }: AjusteDeCompra,
): Recepcion {
  const { total, montoAbonado, pagado, ajustes = [] } = recepcion;
  // Abajo de cero, porque otra caja apuntó lo mismo sin internet, también se debe: subirlo borraría esa deuda.
  const minimoC = Math.min(0, aCentavos(montoAbonado));
  const abonadoC: Centavos = Math.max(minimoC, aCentavos(compra.abonadoDespues) - aCentavos(creditoAlPedido));
  const quedaPagada = abonadoC >= aCentavos(compra.totalDespues);
  return {
    ...recepcion,
    total: compra.totalDespues,
    montoAbonado: aPesos(abonadoC),
    pagado: quedaPagada,
    // Una compra ya pagada que vuelve a deber no puede nacer vencida.
    ...(pagado && !quedaPagada && fechaCredito && { fechaLimitePago: fechaCredito }),
    ajustes: [
      ...ajustes,
      { fecha: ahora, total, montoAbonado, pagado, motivo: `Intercambio de ${nombre}`, empleado },
    ],
  };
}

interface DeudaDeIntercambio extends Firma {
  id: string;
  entrada: PlanIntercambio['entrada'];
  unidad: string;
  proveedorId: IdDe<'proveedor'>;
  /** Todo lo que costó la diferencia. */
  total: Pesos;
  /** Lo que de ella se queda a deber. */
  credito: Pesos;
  fechaLimitePago: Date;
  ahora: Date;
}

/** Sin compra a la cual sumar la diferencia, lo que se queda a deber va en una recepción de puro dinero. */
export function recepcionDePuroDinero(datos: DeudaDeIntercambio): Recepcion {
  const { id, entrada, unidad, proveedorId, total, credito, fechaLimitePago, ahora, empleado, empleadoId } =
    datos;
  return {
    id,
    productoId: entrada.productoId,
    nombre: entrada.nombre,
    proveedorId,
    fecha: ahora,
    unidades: 0,
    unidad,
    costoUnitario: 0,
    total,
    pagado: false,
    montoAbonado: aPesos(aCentavos(total) - aCentavos(credito)),
    fechaLimitePago,
    abonos: [],
    empleado,
    empleadoId,
  };
}

import { aCentavos, aPesos, redondearPesos } from '../../base/dinero.ts';
import { aMedianoche, diasEntre, finDelDia, PLAZO_MAXIMO, sumarDias } from '../../base/fechas.ts';
import { formatearPesos } from '../../base/formatos.ts';
import { type Revision, rechazo } from '../../base/revision.ts';
import { contarCon } from '../../base/texto.ts';
import type { Centavos, Escrito, IdDe, Pesos } from '../../base/tipos/comunes.ts';
import type { Proveedor, Recepcion } from '../../base/tipos/proveedores.ts';
import { fondosSuficientes, partesDelDinero, textoFondosInsuficientes } from '../caja/movimientos.ts';

/** Lo que la tienda le debe a sus proveedores y cómo se paga. */

const saldoRecepcionC = ({ pagado, total, montoAbonado }: Recepcion): Centavos =>
  pagado ? 0 : Math.max(0, aCentavos(total) - aCentavos(montoAbonado));

export const saldoRecepcion = (recepcion: Recepcion): Pesos => aPesos(saldoRecepcionC(recepcion));

/** Lo que se pagó de más por una compra. */
const sobranteC = ({ montoAbonado, total }: Recepcion): Centavos =>
  Math.max(0, aCentavos(montoAbonado) - aCentavos(total));
export const pagadoDeMas = (recepcion: Recepcion): Pesos =>
  recepcion.proveedorId ? aPesos(sobranteC(recepcion)) : 0;

/** Sin proveedor, lo que se debe a todos. */
export const deudaProveedor = (
  recepciones: readonly Recepcion[],
  proveedorId?: IdDe<'proveedor'> | null,
): Pesos =>
  aPesos(
    recepciones.reduce(
      (suma, r) => suma + (!proveedorId || r.proveedorId === proveedorId ? saldoRecepcionC(r) : 0),
      0,
    ),
  );

export const textoDeAtraso = (dias: number): string => (dias > 0 ? contarCon(dias, 'día') : 'en plazo');

export interface DeudaConProveedor {
  proveedor: Proveedor;
  debe: Pesos;
  diasVencido: number;
}

/** A quién se le debe, empezando por lo más atrasado y después por lo más grande. */
export function deudasPorProveedor(
  proveedores: readonly Proveedor[],
  recepciones: readonly Recepcion[],
  ahora: Date,
): DeudaConProveedor[] {
  const suyas = new Map<string, Recepcion[]>(proveedores.map((p) => [p.id, []]));
  for (const recepcion of recepciones)
    if (!recepcion.pagado) suyas.get(recepcion.proveedorId ?? '')?.push(recepcion);
  return proveedores
    .map((proveedor) => {
      const porPagar = suyas.get(proveedor.id) ?? [];
      return {
        proveedor,
        debe: deudaProveedor(porPagar),
        diasVencido: diasVencido(porPagar, proveedor.id, ahora),
      };
    })
    .filter(({ debe }) => debe > 0)
    .sort((a, b) => b.diasVencido - a.diasVencido || b.debe - a.debe);
}

/** Último instante del día en que se vence un plazo de `dias` días. */
export const fechaLimitePago = (fecha: Date | number, dias: unknown): Date =>
  finDelDia(sumarDias(fecha, Math.min(PLAZO_MAXIMO, Math.trunc(Number(dias)) || 0)));

/** Días que lleva vencida la cuenta más vieja. Lo que vence hoy todavía no está vencido. */
export function diasVencido(
  recepciones: readonly Recepcion[],
  proveedorId: IdDe<'proveedor'>,
  ahora: Date,
): number {
  let dias = 0;
  for (const r of recepciones)
    if (!r.pagado && r.proveedorId === proveedorId)
      dias = Math.max(dias, diasEntre(new Date(r.fechaLimitePago), ahora) || 0);
  return dias;
}

/** Las que ya hay que pagar: lo que vence hoy cuenta. */
export const recepcionesVencidas = (recepciones: readonly Recepcion[], ahora: Date): Recepcion[] => {
  const hoy = aMedianoche(ahora);
  return recepciones.filter((r) => !r.pagado && r.proveedorId && aMedianoche(r.fechaLimitePago) <= hoy);
};

interface PagoPedido {
  monto: Escrito<Pesos>;
  /** La parte que no sale del cajón. */
  externo?: unknown;
  /** Se paga en mercancía o con un saldo: no se mueve dinero. */
  sinDinero?: boolean;
  deuda: Pesos;
  cajaAbierta: boolean;
  /** El efectivo que debería haber en el cajón. */
  esperado: Pesos;
}

export interface PagoAProveedor {
  aplicado: Pesos;
  desdeCaja: Pesos;
  externo: Pesos;
}

export function revisarPagoAProveedor(datos: PagoPedido): Revision<PagoAProveedor> {
  const { deuda, cajaAbierta, esperado } = datos;
  const partes = partesDelDinero(datos.monto, datos.sinDinero ? datos.monto : datos.externo);
  const { total: aplicado, delCajon: desdeCaja, externo } = partes;
  if (aplicado <= 0) return rechazo(null);
  if (aplicado > redondearPesos(deuda))
    return rechazo(
      `Este abono (${formatearPesos(aplicado)}) es mayor a lo que le debes a este proveedor (${formatearPesos(deuda)}). Verifica el monto.`,
    );
  if (desdeCaja > 0 && !cajaAbierta)
    return rechazo(
      `La caja está cerrada: no se pueden sacar ${formatearPesos(desdeCaja)} del cajón. Ábrela primero, o indica que pagaste con otro dinero.`,
    );
  if (desdeCaja > 0 && !fondosSuficientes(desdeCaja, esperado))
    return rechazo(textoFondosInsuficientes(desdeCaja, esperado));
  return { ok: true, plan: { aplicado, desdeCaja, externo } };
}

/**
 * Dos computadoras pueden pagar la misma compra sin verse. Lo que se le pagó de más cuenta para las otras que
 * se le deben a ese proveedor, de la más vieja a la más nueva.
 */
export function emparejarCompras(recepciones: readonly Recepcion[]): readonly Recepcion[] {
  const pagadasDeMas = recepciones.filter((r) => r.proveedorId && sobranteC(r) > 0);
  if (pagadasDeMas.length === 0) return recepciones;
  const nuevas = new Map<string, Recepcion>();
  const poner = (r: Recepcion, abonadoC: Centavos) =>
    nuevas.set(r.id, { ...r, montoAbonado: aPesos(abonadoC), pagado: abonadoC >= aCentavos(r.total) });
  for (const deMas of pagadasDeMas) {
    let restaC = sobranteC(deMas);
    for (const r of entregasPorPagar(recepciones, deMas.proveedorId)) {
      const actual = nuevas.get(r.id) ?? r;
      const tomaC: Centavos = Math.min(restaC, saldoRecepcionC(actual));
      if (tomaC <= 0) continue;
      restaC -= tomaC;
      poner(actual, aCentavos(actual.montoAbonado) + tomaC);
    }
    poner(deMas, aCentavos(deMas.total) + restaC);
  }
  return recepciones.map((r) => nuevas.get(r.id) ?? r);
}

/** Lo que todavía se le debe, de la entrega más vieja a la más nueva. */
export const entregasPorPagar = (
  recepciones: readonly Recepcion[],
  proveedorId: IdDe<'proveedor'> | null,
): Recepcion[] =>
  recepciones
    .filter((r) => r.proveedorId === proveedorId && saldoRecepcionC(r) > 0)
    .sort((a, b) => a.fecha.getTime() - b.fecha.getTime());

/** Reparte un pago entre lo que se le debe a un proveedor, de la compra más vieja a la más nueva. */
export function repartirPagoAProveedor(
  recepciones: readonly Recepcion[],
  proveedorId: IdDe<'proveedor'>,
  monto: Pesos,
  ahora: Date,
): Recepcion[] {
  const pagadas = new Map<string, Recepcion>();
  let restaC = aCentavos(monto);
  for (const r of entregasPorPagar(recepciones, proveedorId)) {
    if (restaC <= 0) break;
    const tomaC: Centavos = Math.min(restaC, saldoRecepcionC(r));
    restaC -= tomaC;
    const abonadoC: Centavos = aCentavos(r.montoAbonado) + tomaC;
    pagadas.set(r.id, {
      ...r,
      montoAbonado: aPesos(abonadoC),
      pagado: abonadoC >= aCentavos(r.total),
      abonos: [...(r.abonos ?? []), { fecha: ahora, monto: aPesos(tomaC) }],
    });
  }
  return recepciones.map((r) => pagadas.get(r.id) ?? r);
}

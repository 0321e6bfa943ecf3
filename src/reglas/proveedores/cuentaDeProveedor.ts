/*
 * Derives a provider's figures from the lists of receptions, exchanges and returns: payments made,
 * amount bought in a period, cost changes, matters left to resolve and which providers stay
 * listed. Nothing is kept between calls, and callers' arrays keep their order because sorting is
 * done on the new arrays that `filter` and `flatMap` give. The imported rules decide what is owed,
 * overdue or pending. Choosing the visible providers comes last and builds on both the debt and
 * the pending count.
 */
import { aCentavos, aPesos, sumarPesos } from '../../base/dinero.ts';
import { DIA_MS } from '../../base/fechas.ts';
import type { Centavos, IdDe, Milisegundos, Pesos } from '../../base/tipos/comunes.ts';
import type { DevolucionProveedor, Intercambio, Proveedor, Recepcion } from '../../base/tipos/proveedores.ts';
import { devolucionesProveedorPendientes } from '../existencias/devolucionesProveedor.ts';
import { intercambiosPendientes } from './apartados.ts';
import { deudaProveedor, recepcionesVencidas } from './deudas.ts';
import { saldosAFavor } from './saldos.ts';

/** Las cifras que se enseñan de cada proveedor. */

const enTiempo = (fecha: Date | number | string): Milisegundos => new Date(fecha).getTime();

/**
 * `id` joins the reception's id with the position in its `abonos`, so it holds while payments are
 * appended. Money in `montoAbonado` with no entry in `abonos` gets no row.
 */
export interface PagoDeRecepcion {
  id: string;
  fecha: Date;
  monto: Pesos;
  nombre: string;
}

/** Lo que se le ha pagado, del pago más nuevo al más viejo. */
export const pagosAProveedor = (
  recepciones: readonly Recepcion[],
  proveedorId: IdDe<'proveedor'>,
): PagoDeRecepcion[] =>
  recepciones
    .filter((r) => r.proveedorId === proveedorId)
    .flatMap((r) =>
      (r.abonos ?? []).map(({ fecha, monto }, i) => ({ id: `${r.id}-${i}`, fecha, monto, nombre: r.nombre })),
    )
    .sort((a, b) => enTiempo(b.fecha) - enTiempo(a.fecha));

export function compradoAProveedor(
  recepciones: readonly Recepcion[],
  proveedorId: IdDe<'proveedor'>,
  dias = 30,
  ahora: Date,
): Pesos {
  // Counts back from the exact time, not from midnight: with 5 days and March 12 at 10:00, a
  // purchase from March 7 at 09:00 is left out.
  const desde = ahora.getTime() - dias * DIA_MS;
  return sumarPesos(
    recepciones
      .filter((r) => r.proveedorId === proveedorId && enTiempo(r.fecha) >= desde)
      .map((r) => r.total),
  );
}

export interface CambioEntreCompras {
  dif: Pesos;
  antes: Pesos;
  ahora: Pesos;
}

/** Por producto, lo que cambió su costo entre las dos últimas compras a ese proveedor. */
export function cambiosDeCosto(
  recepciones: readonly Recepcion[],
  proveedorId: IdDe<'proveedor'>,
): Map<string, CambioEntreCompras> {
  // Receptions with zero unit cost, such as those made purely of money, would otherwise look like
  // a price drop.
  const compras = recepciones
    .filter((r) => r.proveedorId === proveedorId && aCentavos(r.costoUnitario) > 0)
    .sort((a, b) => enTiempo(b.fecha) - enTiempo(a.fecha));
  const ultimas = new Map<string, Recepcion>();
  const cambios = new Map<string, CambioEntreCompras>();
  const comparados = new Set<string>();
  for (const compra of compras) {
    const id = compra.productoId;
    if (!id || comparados.has(id)) continue;
    const ultima = ultimas.get(id);
    if (!ultima) {
      ultimas.set(id, compra);
      continue;
    }
    // Closed even when the cost did not change; otherwise a third, older purchase would be
    // compared with the newest.
    comparados.add(id);
    const [antes, ahora] = [compra.costoUnitario, ultima.costoUnitario];
    const difC: Centavos = aCentavos(ahora) - aCentavos(antes);
    if (difC !== 0) cambios.set(id, { dif: aPesos(difC), antes, ahora });
  }
  return cambios;
}

export interface PendientesProveedor {
  cambios: number;
  devoluciones: number;
  saldos: number;
  vencidas: number;
  total: number;
}

interface ListasConPendientes {
  intercambios?: readonly Intercambio[];
  devolucionesProveedor?: readonly DevolucionProveedor[];
  recepciones?: readonly Recepcion[];
}

/** Lo que falta resolver con un proveedor; sin proveedor, con todos. */
export function pendientesDeProveedor(
  { intercambios = [], devolucionesProveedor = [], recepciones = [] }: ListasConPendientes,
  proveedorId: IdDe<'proveedor'> | null = null,
  ahora: Date,
): PendientesProveedor {
  // Without a provider the whole list counts, including entries whose `proveedorId` is null.
  const contar = (lista: readonly { proveedorId: IdDe<'proveedor'> | null }[]) =>
    proveedorId ? lista.filter((r) => r.proveedorId === proveedorId).length : lista.length;
  const cambios = contar(intercambiosPendientes(intercambios));
  const devoluciones = contar(devolucionesProveedorPendientes(devolucionesProveedor));
  const saldos = contar(saldosAFavor(intercambios));
  const vencidas = contar(recepcionesVencidas(recepciones, ahora));
  return { cambios, devoluciones, saldos, vencidas, total: cambios + devoluciones + saldos + vencidas };
}

/**
 * El eliminado solo sigue en las listas mientras se le deba algo o falte resolver algo con él: otra caja pudo apartarle
 * mercancía sin saber que ya no estaba.
 */
export function proveedoresALaVista(
  proveedores: readonly Proveedor[],
  recepciones: readonly Recepcion[],
  intercambios: readonly Intercambio[],
  devolucionesProveedor: readonly DevolucionProveedor[],
): readonly Proveedor[] {
  if (!proveedores.some((p) => p.eliminado)) return proveedores;
  // Receptions are left out because `deudaProveedor` already covers them, so `vencidas` is 0 and
  // the date passed below has no effect.
  const listas = { intercambios, devolucionesProveedor };
  const sigue = ({ id }: Proveedor) =>
    deudaProveedor(recepciones, id) > 0 || pendientesDeProveedor(listas, id, new Date(0)).total > 0;
  return proveedores.filter((p) => !p.eliminado || sigue(p));
}

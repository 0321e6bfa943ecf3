/*
 * Reduces a whole store to a flat map of named integer totals, so two states can be compared
 * account by account. One function builds that map, another adds the change between two maps to a
 * running book, and the last reports where the book and a map disagree. Money goes in as cents and
 * quantities as thousandths, which lets the comparison be exact. An absent account counts as zero
 * throughout.
 */
import { aCentavos, aMilesimas } from '../../src/base/dinero.ts';
import type { DatosTienda } from '../../src/base/tipos/tienda.ts';
import { saldoPendienteCentavos } from '../../src/reglas/proveedores/saldos.ts';

/**
 * Las cuentas de la tienda en enteros, cada una con su nombre. Una acción las mueve en la computadora donde
 * se hace; al final, en todas deben ir sumados los movimientos de todas.
 */
export type Saldos = Map<string, number>;

export function saldosDe(datos: DatosTienda): Saldos {
  const saldos: Saldos = new Map();
  // Repeated names accumulate, which is how cash payments and drawer movements end up in the same
  // 'efectivo' account.
  const sumar = (cuenta: string, cuanto: number) => saldos.set(cuenta, (saldos.get(cuenta) ?? 0) + cuanto);

  for (const p of datos.productos) sumar(`existencia de ${p.id}`, aMilesimas(p.stock));
  for (const c of datos.clientes) {
    sumar(`deuda de ${c.id}`, aCentavos(c.deuda));
    sumar(`movimientos de ${c.id}`, c.movimientos.length);
  }
  for (const v of datos.ventas) {
    sumar('ventas', 1);
    sumar('vendido', aCentavos(v.total));
    for (const p of v.pagos) if (p.metodo === 'efectivo') sumar('efectivo', aCentavos(p.monto));
    if (v.clienteId) {
      // Each amount becomes cents before subtracting, so no decimals build up: 100 sold, 60
      // collected and 10 forgiven leave 3000.
      const debeC = aCentavos(v.total) - aCentavos(v.cobrado) - aCentavos(v.perdonado);
      sumar(`por cobrar a ${v.clienteId}`, debeC);
      sumar(`fiado de ${v.clienteId}`, aCentavos(v.fiado));
    }
  }
  for (const [dia, resumen] of Object.entries(datos.resumenes)) {
    const { vendido, costo, gananciaGenerada, tickets, fiadoGenerado, productos } = resumen;
    const cifras = { vendido, costo, gananciaGenerada, fiadoGenerado };
    for (const [cifra, pesos] of Object.entries(cifras)) sumar(`${dia}: ${cifra}`, aCentavos(pesos));
    sumar(`${dia}: tickets`, tickets);
    for (const r of Object.values(productos)) {
      sumar(`${dia}: cantidad de ${r.productoId}`, aMilesimas(r.cantidad));
      sumar(`${dia}: ingreso de ${r.productoId}`, aCentavos(r.ingreso));
    }
  }
  for (const r of datos.recepciones) {
    if (r.proveedorId) sumar(`se debe a ${r.proveedorId}`, aCentavos(r.total) - aCentavos(r.montoAbonado));
  }
  for (const i of datos.intercambios) {
    sumar(`debe ${i.proveedorId}`, saldoPendienteCentavos(i));
    // Once the exchange leaves 'pendiente' its share drops out of the account, and the difference
    // shows up as negative.
    if (i.estado === 'pendiente') sumar(`apartado de ${i.productoId}`, aMilesimas(i.cantidad));
  }
  for (const m of datos.movsCaja) {
    const signo = m.tipo === 'salida' ? -1 : 1;
    sumar('efectivo', signo * aCentavos(m.monto));
  }
  for (const m of datos.mermas) sumar('perdido', aCentavos(m.perdida));
  for (const g of datos.gastos) sumar('gastado', aCentavos(g.monto));
  for (const g of datos.ingresos) sumar('ingresado', aCentavos(g.monto));
  for (const c of datos.cancelaciones) sumar('cancelado', aCentavos(c.monto));
  // The state is part of the name, so a return that changes state lowers one account and raises
  // another.
  for (const d of datos.devolucionesProveedor)
    sumar(`devuelto a ${d.proveedorId}: ${d.estado}`, aCentavos(d.valor));
  sumar('renglones de la bitácora', datos.movimientos.length);
  sumar('cortes', datos.cortes.length);
  return saldos;
}

/** Suma a `libro` lo que cambió de `antes` a `despues`. */
export function anotarDiferencias(libro: Saldos, antes: Saldos, despues: Saldos): void {
  // Both key sets are needed: an account at 3 before and missing after must add -3.
  for (const cuenta of new Set([...antes.keys(), ...despues.keys()])) {
    const dif = (despues.get(cuenta) ?? 0) - (antes.get(cuenta) ?? 0);
    if (dif !== 0) libro.set(cuenta, (libro.get(cuenta) ?? 0) + dif);
  }
}

/** Las cuentas que no dan lo que dice el libro. */
export const descuadres = (libro: Saldos, saldos: Saldos): string[] =>
  [...new Set([...libro.keys(), ...saldos.keys()])].flatMap((cuenta) => {
    // An account found on one side only is still reported, unless its value is zero.
    const debe = libro.get(cuenta) ?? 0;
    const hay = saldos.get(cuenta) ?? 0;
    return debe === hay ? [] : [`${cuenta}: debería ser ${debe} y es ${hay}`];
  });

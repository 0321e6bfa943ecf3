/*
 * Works out the figures of a cash shift from the book's own entries and puts the store's figures
 * in the same shape, under the same names and in centavos, so that descuadres can compare them.
 * cajonDe decides which shift an entry belongs to, and the book filters its entries with it before
 * handing them to cifrasAMano. That function counts just what had reached the given snapshot, and
 * takes from the snapshot how much of each sale has been collected. Nothing here keeps state
 * between calls.
 */
import { aCentavos } from '../../../src/base/dinero.ts';
import type { CifrasTurno } from '../../../src/base/tipos/caja.ts';
import type { DatosTienda } from '../../../src/base/tipos/tienda.ts';
import type { Venta } from '../../../src/base/tipos/ventas.ts';
import { type Apunte, parte } from './apunte.ts';
import type { Cuentas } from './cuentas.ts';

/** Cuánta de la ganancia de una venta ya se cobró: la misma parte que se cobró de su total. */
export function gananciaCobrada({ pagaC, costoC }: { pagaC: number; costoC: number }, venta: Venta): number {
  const gananciaC = pagaC - costoC;
  // A sale of zero has no share to work out, so its whole margin counts at once. Otherwise, paga
  // 10000, costo 7000 and 50 pesos collected give half of 3000, that is 1500.
  return pagaC === 0 ? gananciaC : parte(gananciaC, aCentavos(venta.cobrado), pagaC);
}

/** El que esa computadora ve abierto. */
export const turnoDe = ({ caja }: Pick<DatosTienda, 'caja'>): number | null =>
  caja.abierta ? (caja.desde?.getTime() ?? null) : null;

/** A qué cajón fue: si de su turno nadie hizo el corte, porque valió el que abrió otra caja, al que siguió abierto. */
export function cajonDe(
  { turno, hora }: Pick<Apunte, 'turno' | 'hora'>,
  tienda: Pick<DatosTienda, 'caja' | 'cortes'>,
): number | null {
  // Shifts without a start time are dropped, as is the open one when the register is closed.
  const turnos = [turnoDe(tienda), ...tienda.cortes.map((c) => c.desde?.getTime())].filter((t) => t != null);
  // Null means the entry was made with no shift open, and it stays out of every shift.
  if (turno === null || turnos.includes(turno)) return turno;
  // The later of the two times is used, so a clock set back cannot place the entry before its own
  // shift began. With turno 100, hora 250 and shifts starting at 90, 200 and 300, the entry goes
  // to 200.
  const deEntonces = turnos.filter((desde) => desde <= Math.max(turno, hora));
  // If all the shifts began later, the earliest takes it.
  return deEntonces.length > 0 ? Math.max(...deEntonces) : Math.min(...turnos);
}

/** Las cifras de un turno, con lo que de él le había llegado a quien las saca. */
export function cifrasAMano(apuntes: readonly Apunte[], fondoC: number, visto: DatosTienda): Cuentas {
  const ventas = new Map(visto.ventas.map((v) => [v.id, v]));
  const llegaron = new Set([...visto.devoluciones, ...visto.movsCaja].map((r) => r.id));
  const cifras = {
    ...{ efectivo: 0, tarjeta: 0, transferencia: 0, fiado: 0 },
    ...{ tickets: 0, vendido: 0, devuelto: 0, porCobrar: 0 },
    ...{ gananciaGenerada: 0, gananciaCobrada: 0, costoRecuperado: 0 },
    ...{ entradas: 0, abonos: 0, salidas: 0, salidasExternas: 0 },
  };
  for (const apunte of apuntes) {
    for (const hoja of apunte.ventas) {
      const venta = ventas.get(hoja.id);
      // A sale this computer has not received cannot be in its figures yet.
      if (!venta) continue;
      const cobradaC = gananciaCobrada(hoja, venta);
      for (const metodo of ['efectivo', 'tarjeta', 'transferencia', 'fiado'] as const)
        cifras[metodo] += hoja.pagos[metodo] ?? 0;
      cifras.tickets++;
      cifras.vendido += hoja.pagaC;
      cifras.gananciaGenerada += hoja.pagaC - hoja.costoC;
      cifras.gananciaCobrada += cobradaC;
      // Whatever was collected and is not profit pays back cost: 5000 collected with 1500 of
      // profit recovers 3500.
      cifras.costoRecuperado += aCentavos(venta.cobrado) - cobradaC;
      // Floored sale by sale, so that one paid in excess does not hide what another still owes.
      cifras.porCobrar += Math.max(0, hoja.pagaC - aCentavos(venta.cobrado) - aCentavos(venta.perdonado));
    }
    for (const { id, pagaC, costoC } of apunte.devoluciones) {
      if (!llegaron.has(id)) continue;
      cifras.vendido += pagaC;
      // The amounts of a return carry their own sign: with paga -2000 and costo -1200, vendido
      // drops 2000, devuelto rises 2000 and the profit falls 800.
      cifras.devuelto -= pagaC;
      cifras.gananciaGenerada += pagaC - costoC;
      cifras.gananciaCobrada += pagaC - costoC;
      cifras.costoRecuperado += costoC;
    }
    for (const { id, tipo, montoC, externoC } of apunte.cajon) {
      if (!llegaron.has(id)) continue;
      if (tipo === 'entrada') cifras.entradas += montoC;
      if (tipo === 'abono') cifras.abonos += montoC;
      if (tipo !== 'salida') continue;
      cifras.salidas += montoC;
      // Kept as a separate figure; it does not enter into esperado.
      cifras.salidasExternas += externoC;
    }
  }
  const gananciaEnEspera = cifras.gananciaGenerada - cifras.gananciaCobrada;
  // Only cash counts here, not card, transfer or credit: a fondo of 50000, 20000 in cash, 1000 in
  // abonos and 3000 in salidas leave 68000.
  const esperado = fondoC + cifras.efectivo + cifras.entradas + cifras.abonos - cifras.salidas;
  return new Map(Object.entries({ ...cifras, gananciaEnEspera, esperado }));
}

/** Las mismas cifras, como las guardó o las muestra la tienda. */
export const cifrasGuardadas = ({ porMetodo, tickets, ...c }: CifrasTurno): Cuentas =>
  new Map([
    ...Object.entries(porMetodo).map(([metodo, monto]) => [metodo, aCentavos(monto)] as const),
    ['tickets', tickets],
    ...(
      [
        'vendido',
        'devuelto',
        'porCobrar',
        'gananciaGenerada',
        'gananciaCobrada',
        'gananciaEnEspera',
        'costoRecuperado',
        'entradas',
        'abonos',
        'salidas',
        'salidasExternas',
        'esperado',
      ] as const
    ).map((cifra) => [cifra, aCentavos(c[cifra])] as const),
  ]);

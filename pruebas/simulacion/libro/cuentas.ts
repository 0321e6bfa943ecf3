/*
 * Reduces a store snapshot to a flat map of named integer totals, so that two states can be
 * compared account by account. Each reader in LECTORES turns one collection into accounts, and
 * cuentasDeColeccion runs it once per collection object and remembers the result. cuentasDe joins
 * the collections into one map, cambioDe subtracts one snapshot from another, and descuadres lists
 * the differences between two maps. The cache and the shortcut in cambioDe both go by object
 * identity, so a changed collection has to be a new object, not one edited in place.
 */
import { aCentavos, aMilesimas } from '../../../src/base/dinero.ts';
import type { DatosTienda } from '../../../src/base/tipos/tienda.ts';

/** Lo que hay, en enteros (centavos, milésimas o cuántos), cada cosa con su nombre. */
export type Cuentas = Map<string, number>;

/**
 * Adds to the map in place; an account not seen before starts at zero, and one that falls back to
 * zero keeps its entry.
 */
export const sumar = (cuentas: Cuentas, cuenta: string, cuanto: number): void =>
  void cuentas.set(cuenta, (cuentas.get(cuenta) ?? 0) + cuanto);

type Lector = { [C in keyof DatosTienda]?: (valor: DatosTienda[C], suma: Suma) => void };
type Suma = (cuenta: string, cuanto: number) => void;

/** Lo que dice la tienda de cada cuenta, leído tal como está guardado. */
const LECTORES: Lector = {
  productos(lista, suma) {
    for (const { id, stock, ajustado } of lista) {
      // Stock is split in two so that counting corrections stay apart from movements: stock 5 with
      // ajustado -2 gives 7000 moved and -2000 counted, which add up to the 5000 on hand.
      suma(`movido de ${id}`, aMilesimas(stock) - aMilesimas(ajustado));
      suma(`contado de ${id}`, aMilesimas(ajustado));
    }
  },
  clientes(lista, suma) {
    for (const c of lista) {
      suma(`deuda de ${c.id}`, aCentavos(c.deuda));
      suma(`renglones en la libreta de ${c.id}`, c.movimientos.length);
    }
  },
  ventas(lista, suma) {
    for (const v of lista) {
      suma('tickets', 1);
      suma('vendido', aCentavos(v.total));
      suma('costo de lo vendido', aCentavos(v.costo));
      suma('ganancia de lo vendido', aCentavos(v.ganancia));
      suma('perdonado', aCentavos(v.perdonado));
      for (const p of v.pagos) suma(`cobrado en ${p.metodo}`, aCentavos(p.monto));
    }
  },
  resumenes(dias, suma) {
    for (const [dia, r] of Object.entries(dias)) {
      suma(`${dia}: vendido`, aCentavos(r.vendido));
      suma(`${dia}: costo`, aCentavos(r.costo));
      suma(`${dia}: ganancia`, aCentavos(r.gananciaGenerada));
      suma(`${dia}: fiado`, aCentavos(r.fiadoGenerado));
      suma(`${dia}: redondeo`, aCentavos(r.redondeo));
      suma(`${dia}: ahorro`, aCentavos(r.ahorro));
      // De un día cuya venta la nube todavía no acepta puede haber llegado nada más lo que se devolvió.
      suma(`${dia}: tickets`, r.tickets ?? 0);
      for (const p of Object.values(r.productos)) {
        suma(`${dia}: cantidad de ${p.productoId}`, aMilesimas(p.cantidad));
        suma(`${dia}: ingreso de ${p.productoId}`, aCentavos(p.ingreso));
        suma(`${dia}: ganancia de ${p.productoId}`, aCentavos(p.ganancia));
      }
    }
  },
  devoluciones(lista, suma) {
    for (const d of lista) {
      suma('devoluciones', 1);
      suma('vendido de más por devoluciones', aCentavos(d.ventaExtra));
      suma('ganado de más por devoluciones', aCentavos(d.gananciaExtra));
    }
  },
  recepciones(lista, suma) {
    for (const r of lista) {
      // A reception with no supplier creates no debt; several from the same supplier add up in one
      // account.
      if (r.proveedorId)
        suma(`se le debe a ${r.proveedorId}`, aCentavos(r.total) - aCentavos(r.montoAbonado));
    }
  },
  intercambios(lista, suma) {
    for (const i of lista) {
      if (i.estado === 'pendiente') suma(`apartado de ${i.productoId}`, aMilesimas(i.cantidad));
      // Not every plan carries a balance in favour, and without one it counts as zero. With aFavor
      // 50, usado 20 and perdidaSaldo 5, the account gets 5000 - 2000 - 500 = 2500.
      const aFavor = i.plan && 'aFavor' in i.plan ? aCentavos(i.plan.aFavor) : 0;
      suma(`debe ${i.proveedorId}`, aFavor - aCentavos(i.usado) - aCentavos(i.perdidaSaldo));
    }
  },
  devolucionesProveedor(lista, suma) {
    for (const d of lista) suma(`devuelto a ${d.proveedorId}: ${d.estado}`, aCentavos(d.valor));
  },
  movsCaja(lista, suma) {
    for (const m of lista) {
      suma(`cajón: ${m.tipo}`, aCentavos(m.monto));
      suma('pagado sin tocar el cajón', aCentavos(m.externo));
    }
  },
  cortes(lista, suma) {
    for (const c of lista) suma(`conteos de ${c.id}`, c.conteos.length);
  },
  mermas(lista, suma) {
    // A loss that comes from a count gets an account of its own, by id, so it can be checked
    // singly; the others share one total.
    for (const m of lista) suma(m.ajuste ? `faltó en ${m.id}` : 'perdido', aCentavos(m.perdida));
  },
  cancelaciones(lista, suma) {
    for (const c of lista) suma('quitado de tickets', aCentavos(c.monto));
  },
  gastos(lista, suma) {
    for (const g of lista) suma('gastado', aCentavos(g.monto));
  },
  ingresos(lista, suma) {
    for (const i of lista) suma('ingresado', aCentavos(i.monto));
  },
  solicitudes(lista, suma) {
    for (const s of lista) suma(`pidieron ${s.clave}`, s.menciones.length);
  },
};

/**
 * Taken from the readers, so a collection without one takes no part in totals or changes.
 */
const COLECCIONES = Object.keys(LECTORES) as (keyof DatosTienda)[];

/**
 * Weak keys let the accounts go once nothing else holds the collection they came from.
 */
const leidas = new WeakMap<object, Cuentas>();

function cuentasDeColeccion<C extends keyof DatosTienda>(coleccion: C, valor: DatosTienda[C]): Cuentas {
  // The map handed back is the cached one itself, so callers may only read it.
  const previas = leidas.get(valor);
  if (previas) return previas;
  const cuentas: Cuentas = new Map();
  LECTORES[coleccion]?.(valor, (cuenta, cuanto) => sumar(cuentas, cuenta, cuanto));
  leidas.set(valor, cuentas);
  return cuentas;
}

export function cuentasDe(datos: DatosTienda): Cuentas {
  const todas: Cuentas = new Map();
  for (const coleccion of COLECCIONES) {
    // Plain set is enough because no two readers use the same account name; a shared name would
    // keep just the last amount.
    for (const [cuenta, cuanto] of cuentasDeColeccion(coleccion, datos[coleccion])) todas.set(cuenta, cuanto);
  }
  return todas;
}

/** Lo que cambió de un momento a otro. */
export function cambioDe(antes: DatosTienda, despues: DatosTienda): Cuentas {
  const cambio: Cuentas = new Map();
  for (const coleccion of COLECCIONES) {
    // The same object means nothing changed, which saves reading it.
    if (antes[coleccion] === despues[coleccion]) continue;
    // What there was goes in negative and what there is goes in positive: 300 before and 450 after
    // leave 150. Accounts present on only one side come out too, and unchanged ones stay at zero.
    for (const [cuenta, habia] of cuentasDeColeccion(coleccion, antes[coleccion]))
      sumar(cambio, cuenta, -habia);
    for (const [cuenta, hay] of cuentasDeColeccion(coleccion, despues[coleccion])) sumar(cambio, cuenta, hay);
  }
  return cambio;
}

/** Las cuentas que no dan lo que dice el libro. */
export const descuadres = (libro: Cuentas, tienda: Cuentas): string[] =>
  [...new Set([...libro.keys(), ...tienda.keys()])].flatMap((cuenta) => {
    // An account missing on either side counts as zero, so a zero entry against no entry is not a
    // mismatch.
    const debe = libro.get(cuenta) ?? 0;
    const hay = tienda.get(cuenta) ?? 0;
    return debe === hay ? [] : [`${cuenta}: debería ser ${debe} y es ${hay}`];
  });

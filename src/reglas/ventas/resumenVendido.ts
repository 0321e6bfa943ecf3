/*
 * Builds the report of what was sold in a period, both overall and by product. Sales are walked
 * first, adding line amounts to the totals and to one row per product, while proration of each
 * ticket says how much is collected, owed and earned. Returns are then added as signed effects on
 * the same totals and rows. Everything accumulates in cents, and conversion to pesos waits until
 * the result is assembled. The rounding of tickets enters the overall income only, so product
 * incomes don't include it.
 */
import { aCentavos, aPesos, redondearCantidad } from '../../base/dinero.ts';
import type { Cantidad, Centavos, IdDe, Pesos, Porcentaje } from '../../base/tipos/comunes.ts';
import type { Devolucion } from '../../base/tipos/devoluciones.ts';
import type { Venta } from '../../base/tipos/ventas.ts';
import { margenDe } from '../configuracion/margenes.ts';
import { prorrateoVenta } from './resumen.ts';

/** La parte de un producto que se vendió en tickets que todavía se deben. */
export interface FiadoDeProducto {
  total: Pesos;
  cobrado: Pesos;
  pendiente: Pesos;
  /**
   * Only the gain already earned through collected money, not the gain of the whole amount sold on
   * credit.
   */
  ganancia: Pesos;
}

export interface ProductoVendido {
  productoId: IdDe<'producto'>;
  nombre: string;
  unidad: string;
  cantidad: Cantidad;
  ingreso: Pesos;
  costo: Pesos;
  ganancia: Pesos;
  margen: Porcentaje;
  fiado: FiadoDeProducto | null;
}

export interface ResumenVendido {
  /**
   * Counts sales; returns don't lower it.
   */
  tickets: number;
  costo: Pesos;
  /**
   * Net of returns and including `redondeo`.
   */
  ingreso: Pesos;
  redondeo: Pesos;
  ganancia: Pesos;
  enEspera: Pesos;
  perdonado: Pesos;
  cobrado: Pesos;
  diasApuntados: number;
  vendidoApuntado: Pesos;
  gananciaRealizada: Pesos;
  costoRecuperado: Pesos;
  productos: ProductoVendido[];
}

interface Fila extends Pick<ProductoVendido, 'productoId' | 'nombre' | 'unidad' | 'cantidad'> {
  ingresoC: Centavos;
  costoC: Centavos;
  /** Sin redondear hasta el final: son partes proporcionales de muchos renglones. */
  fiado: { totalC: Centavos; cobradoC: Centavos; gananciaC: Centavos } | null;
}

type Movido = Pick<ProductoVendido, 'productoId' | 'nombre' | 'unidad' | 'cantidad'>;

function crearFilas() {
  const filas = new Map<string, Fila>();
  return {
    // Finds or creates the product's row and returns the live object, so the caller can add its
    // credit part. Name and unit come from the first movement seen.
    sumar({ productoId, nombre, unidad, cantidad }: Movido, ingresoC: Centavos, costoC: Centavos): Fila {
      let fila = filas.get(productoId);
      if (!fila) {
        fila = { productoId, nombre, unidad, cantidad: 0, ingresoC: 0, costoC: 0, fiado: null };
        filas.set(productoId, fila);
      }
      fila.cantidad = redondearCantidad(fila.cantidad + cantidad);
      fila.ingresoC += ingresoC;
      fila.costoC += costoC;
      return fila;
    },
    // Drops a product only when both quantity and income end at zero, as when all of it was
    // returned. A gift has no income but keeps its quantity, so it stays.
    lista: () => [...filas.values()].filter((f) => f.cantidad !== 0 || f.ingresoC !== 0).map(productoVendido),
  };
}

function productoVendido({ ingresoC, costoC, fiado, ...fila }: Fila): ProductoVendido {
  const ingreso = aPesos(ingresoC);
  const costo = aPesos(costoC);
  // Rounds the collected part once and gets the pending part by subtraction, so the two always add
  // up to the total.
  const cobradoC: Centavos = Math.round(fiado?.cobradoC ?? 0);
  return {
    ...fila,
    ingreso,
    costo,
    ganancia: aPesos(ingresoC - costoC),
    margen: margenDe(ingreso, costo),
    fiado: fiado && {
      total: aPesos(fiado.totalC),
      cobrado: aPesos(cobradoC),
      pendiente: aPesos(fiado.totalC - cobradoC),
      ganancia: aPesos(fiado.gananciaC),
    },
  };
}

/** Lo vendido en un periodo: las ventas y devoluciones ya son las de ese periodo. */
export function resumirVendido(
  ventas: readonly Venta[],
  devoluciones: readonly Devolucion[],
  apuntado: { diasApuntados: number; vendidoPrevio: Pesos } = { diasApuntados: 0, vendidoPrevio: 0 },
): ResumenVendido {
  const filas = crearFilas();
  let ingresoC: Centavos = 0;
  let costoC: Centavos = 0;
  let redondeoC: Centavos = 0;
  let enEsperaC: Centavos = 0;
  let perdonadoC: Centavos = 0;
  let realizadaC: Centavos = 0;
  let recuperadoC: Centavos = 0;

  for (const venta of ventas) {
    const parte = prorrateoVenta(venta);
    enEsperaC += aCentavos(parte.pendiente);
    realizadaC += aCentavos(parte.gananciaRealizada);
    recuperadoC += aCentavos(parte.costoRecuperado);
    perdonadoC += aCentavos(venta.perdonado ?? 0);
    let lineasC = 0;
    for (const linea of venta.lineas) {
      const totalC = aCentavos(linea.total);
      const lineaCostoC = aCentavos(linea.costo);
      lineasC += totalC;
      costoC += lineaCostoC;
      const fila = filas.sumar(linea, totalC, lineaCostoC);
      // Un regalo no se queda a deber.
      if (!parte.aCredito || totalC === 0) continue;
      fila.fiado ??= { totalC: 0, cobradoC: 0, gananciaC: 0 };
      fila.fiado.totalC += totalC;
      // A line takes the collected share of its ticket. For a line of 40 that cost 30, in a ticket
      // half paid, this adds 20 collected and, just below, 5 of gain.
      fila.fiado.cobradoC += totalC * parte.proporcion;
      fila.fiado.gananciaC += (totalC - lineaCostoC) * parte.proporcion;
    }
    ingresoC += lineasC;
    // Whatever the ticket total has beyond its lines is rounding: lines of 19.70 charged at 20
    // give 0.30, and a lower charge gives a negative figure.
    redondeoC += aCentavos(venta.total) - lineasC;
  }

  // A return changes realized gain and recovered cost in full, without proration, and leaves
  // pending and forgiven amounts as they were.
  for (const { ventaExtra, costoExtra, gananciaExtra, efecto } of devoluciones) {
    ingresoC += aCentavos(ventaExtra);
    costoC += aCentavos(costoExtra);
    recuperadoC += aCentavos(costoExtra);
    realizadaC += aCentavos(gananciaExtra);
    for (const fila of efecto) {
      const filaC = aCentavos(fila.ingreso);
      // Rows of a return carry income and gain but no cost, so it is derived: −10 − (−4) = −6.
      filas.sumar(fila, filaC, filaC - aCentavos(fila.ganancia));
    }
  }

  // Added after both loops because the lines and returns don't contain it. From here on, gain and
  // collected money include the rounding.
  ingresoC += redondeoC;
  return {
    tickets: ventas.length,
    costo: aPesos(costoC),
    ingreso: aPesos(ingresoC),
    redondeo: aPesos(redondeoC),
    ganancia: aPesos(ingresoC - costoC),
    enEspera: aPesos(enEsperaC),
    perdonado: aPesos(perdonadoC),
    cobrado: aPesos(ingresoC - enEsperaC - perdonadoC),
    diasApuntados: apuntado.diasApuntados,
    vendidoApuntado: apuntado.vendidoPrevio,
    gananciaRealizada: aPesos(realizadaC),
    costoRecuperado: aPesos(recuperadoC),
    productos: filas.lista(),
  };
}

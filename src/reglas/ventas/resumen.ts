/*
 * Turns sales into money summaries: how much of one sale is collected, the running figures of a
 * day, and payments grouped by method. Proration of a single sale feeds the collected gain of the
 * day. Amounts are added as whole cents and converted back to pesos, which keeps decimal drift out
 * of long sums. The internal accumulators write into the summary they receive, so the exported
 * functions first create a fresh one or copy the caller's.
 */
import {
  aCentavos,
  aPesos,
  dividirRedondeando,
  redondearCantidad,
  redondearPesos,
} from '../../base/dinero.ts';
import { claveDia } from '../../base/fechas.ts';
import type { Producto } from '../../base/tipos/catalogo.ts';
import type { Cantidad, Centavos, ClaveDia, Pesos } from '../../base/tipos/comunes.ts';
import type {
  MetodoPago,
  Prorrateo,
  RenglonResumen,
  ResumenDia,
  Resumenes,
  TotalesPorMetodo,
  Venta,
} from '../../base/tipos/ventas.ts';

type VentaProrrateable = Pick<Venta, 'total' | 'costo' | 'ganancia'> &
  Partial<Pick<Venta, 'fiado' | 'cobrado' | 'perdonado'>>;

/**
 * A missing amount counts as zero, which lets optional fields such as `redondeo` and `ahorro` be
 * added directly.
 */
const sumar = (a: Pesos | undefined, b: Pesos | undefined): Pesos =>
  aPesos(aCentavos(a ?? 0) + aCentavos(b ?? 0));

/** Cuánto de una venta ya se cobró. La ganancia se realiza al paso de lo cobrado. */
export function prorrateoVenta(venta: VentaProrrateable): Prorrateo {
  const totalC = aCentavos(venta.total);
  const costoC = aCentavos(venta.costo);
  const gananciaC = aCentavos(venta.ganancia);
  // Without an explicit collected amount, it is the total less what is still owed: 100 with 50 on
  // credit gives 50.
  const cobradoC = venta.cobrado == null ? totalC - aCentavos(venta.fiado ?? 0) : aCentavos(venta.cobrado);
  // Forgiven money is no longer owed. The floor at zero keeps a collected amount above the total
  // from becoming a negative debt.
  const pendienteC: Centavos = Math.max(0, totalC - cobradoC - aCentavos(venta.perdonado ?? 0));
  // Multiplies before dividing so that rounding happens once. With a zero total there is nothing
  // to divide by, and the full amount is taken as realized.
  const parteCobrada = (centavos: number) =>
    totalC > 0 ? dividirRedondeando(centavos * cobradoC, totalC) : centavos;
  const realizadaC = parteCobrada(gananciaC);
  // When cost and gain add up to the total, recovered cost is taken as collected minus realized
  // gain, so both parts add up to the collected amount with no stray cent. Otherwise the
  // subtraction would carry the mismatch into the cost, and the cost is prorated separately.
  const cuadra = costoC + gananciaC === totalC;
  return {
    total: aPesos(totalC),
    cobrado: aPesos(cobradoC),
    pendiente: aPesos(pendienteC),
    proporcion: totalC > 0 ? cobradoC / totalC : 1,
    gananciaTotal: aPesos(gananciaC),
    gananciaRealizada: aPesos(realizadaC),
    gananciaPendiente: aPesos(gananciaC - realizadaC),
    costoRecuperado: aPesos(cuadra ? cobradoC - realizadaC : parteCobrada(costoC)),
    aCredito: pendienteC > 0,
    parcial: pendienteC > 0 && cobradoC > 0,
  };
}

/**
 * Each call builds a new `productos` object. Sharing one would mix the products of different days,
 * because rows are written into it.
 */
export const resumenVacio = (fecha: ClaveDia): ResumenDia => ({
  fecha,
  vendido: 0,
  costo: 0,
  gananciaGenerada: 0,
  gananciaCobrada: 0,
  tickets: 0,
  fiadoGenerado: 0,
  redondeo: 0,
  ahorro: 0,
  productos: {},
});

export const renglon = (
  producto: Pick<Producto, 'id' | 'nombre' | 'unidad'> & { categoria?: string | null },
  cantidad: Cantidad,
  ingreso: Pesos,
  ganancia: Pesos,
): RenglonResumen => ({
  productoId: producto.id,
  nombre: producto.nombre,
  categoria: producto.categoria ?? null,
  unidad: producto.unidad,
  cantidad: redondearCantidad(cantidad),
  ingreso: redondearPesos(ingreso),
  ganancia: redondearPesos(ganancia),
});

/** Suma un renglón al del mismo producto. Escribe en `productos`: quien llama ya hizo su copia. */
function acumularRenglon(productos: Record<string, RenglonResumen>, nuevo: RenglonResumen): void {
  const previo = productos[nuevo.productoId];
  // Builds a new row instead of changing the previous one, which may still belong to the summary
  // that was copied. Name, category and unit stay as in the first row seen for the product.
  productos[nuevo.productoId] = {
    ...(previo ?? nuevo),
    cantidad: redondearCantidad((previo?.cantidad ?? 0) + nuevo.cantidad),
    ingreso: sumar(previo?.ingreso, nuevo.ingreso),
    ganancia: sumar(previo?.ganancia, nuevo.ganancia),
  };
}

/** Suma una venta a un resumen propio de quien llama, sin copiarlo. */
function acumularVenta(resumen: ResumenDia, venta: Venta): void {
  resumen.vendido = sumar(resumen.vendido, venta.total);
  resumen.costo = sumar(resumen.costo, venta.costo);
  resumen.gananciaGenerada = sumar(resumen.gananciaGenerada, venta.ganancia);
  resumen.gananciaCobrada = sumar(resumen.gananciaCobrada, prorrateoVenta(venta).gananciaRealizada);
  resumen.tickets += 1;
  // Credit is counted as it was granted, so later payments don't lower it: a debt of 10 with 5
  // left still adds 10.
  resumen.fiadoGenerado = sumar(resumen.fiadoGenerado, venta.fiadoOriginal ?? venta.fiado);
  resumen.redondeo = sumar(resumen.redondeo, venta.redondeo);
  resumen.ahorro = sumar(resumen.ahorro, venta.ahorro);
  for (const { productoId, nombre, categoria, unidad, cantidad, total, costo } of venta.lineas) {
    const ganancia = aPesos(aCentavos(total) - aCentavos(costo));
    acumularRenglon(resumen.productos, {
      productoId,
      nombre,
      categoria: categoria ?? null,
      unidad,
      cantidad,
      ingreso: total,
      ganancia,
    });
  }
}

/**
 * Starts from zeros so that fields absent in the given summary get a value. If that summary has
 * its own `fecha`, it wins over the argument. `productos` is copied one level deep, which is
 * enough because rows are replaced, not edited.
 */
const copiar = (resumen: ResumenDia | null | undefined, fecha: ClaveDia): ResumenDia => ({
  ...resumenVacio(fecha),
  ...resumen,
  productos: { ...resumen?.productos },
});

/** El resumen de un día con una venta más. */
export function sumarVenta(resumen: ResumenDia | null | undefined, venta: Venta): ResumenDia {
  const nuevo = copiar(resumen, claveDia(venta.hora));
  acumularVenta(nuevo, venta);
  return nuevo;
}

export interface EfectoEnResumen {
  ventaExtra: Pesos;
  gananciaExtra: Pesos;
  efecto: readonly RenglonResumen[];
}

/** El resumen de un día con el efecto de una devolución, que no es un ticket más. */
export function aplicarEfecto(
  resumen: ResumenDia | null | undefined,
  fecha: ClaveDia,
  { ventaExtra, gananciaExtra, efecto }: EfectoEnResumen,
): ResumenDia {
  const nuevo = copiar(resumen, fecha);
  nuevo.vendido = sumar(nuevo.vendido, ventaExtra);
  // Cost is derived from the other two: −10 of sales with −4 of gain takes 6 off the cost.
  nuevo.costo = sumar(nuevo.costo, aPesos(aCentavos(ventaExtra) - aCentavos(gananciaExtra)));
  nuevo.gananciaGenerada = sumar(nuevo.gananciaGenerada, gananciaExtra);
  nuevo.gananciaCobrada = sumar(nuevo.gananciaCobrada, gananciaExtra);
  for (const fila of efecto) acumularRenglon(nuevo.productos, fila);
  return nuevo;
}

/**
 * Takes the day on trust: sales are not checked against `fecha`, so the caller must pass those of
 * that day.
 */
export function resumirDia(fecha: ClaveDia, ventas: Iterable<Venta>): ResumenDia {
  const resumen = resumenVacio(fecha);
  for (const venta of ventas) acumularVenta(resumen, venta);
  return resumen;
}

export function construirResumenes(ventas: Iterable<Venta>): Resumenes {
  const resumenes: Resumenes = {};
  for (const venta of ventas) {
    const clave = claveDia(venta.hora);
    // The summary is created at the first sale of its day and then updated in place, which avoids
    // copying the product map for each sale.
    resumenes[clave] ??= resumenVacio(clave);
    acumularVenta(resumenes[clave], venta);
  }
  return resumenes;
}

export function totalesPorMetodo(ventas: Iterable<Pick<Venta, 'pagos'>>): TotalesPorMetodo {
  // These keys are also the list of known methods used to classify payments below.
  const centavos: Record<MetodoPago | 'otro', number> = {
    efectivo: 0,
    tarjeta: 0,
    transferencia: 0,
    fiado: 0,
    otro: 0,
  };
  for (const { pagos } of ventas) {
    for (const { metodo, monto } of pagos) {
      // A single NaN would spoil its whole column and the total, so it is skipped along with
      // infinite, zero and negative amounts.
      if (!Number.isFinite(monto) || monto <= 0) continue;
      // Looks at own keys only; an inherited name such as `toString` goes to `otro`.
      centavos[Object.hasOwn(centavos, metodo) ? metodo : 'otro'] += aCentavos(monto);
    }
  }
  // The total is added from cents and includes `fiado`, so it covers payments registered as credit
  // too.
  const { efectivo, tarjeta, transferencia, fiado, otro } = centavos;
  return {
    efectivo: aPesos(efectivo),
    tarjeta: aPesos(tarjeta),
    transferencia: aPesos(transferencia),
    fiado: aPesos(fiado),
    otro: aPesos(otro),
    total: aPesos(efectivo + tarjeta + transferencia + fiado + otro),
  };
}

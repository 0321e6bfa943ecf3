/*
 * Turns the store's records into rows of text for the lists on a sheet. Each exported constant
 * describes one kind of list: `buscar` takes the records that belong to the period and to the
 * chosen products, clients or suppliers, and `fila` writes one of them as cells. Cells come in the
 * same order as `columnas`, so both must change together. Where there is a `total`, it names the
 * column to add up and reads the raw amount instead of the written text. Records that do not carry
 * their own unit pass through a shared step that attaches it before they are written.
 */
import { escribirCantidad, formatearPesos } from '../../base/formatos.ts';
import type { Movimiento } from '../../base/tipos/actividad.ts';
import type { MovimientoCliente } from '../../base/tipos/clientes.ts';
import type { Cantidad, IdDe, Pesos } from '../../base/tipos/comunes.ts';
import type { Devolucion } from '../../base/tipos/devoluciones.ts';
import type { Conteo, Merma } from '../../base/tipos/existencias.ts';
import type { Recepcion } from '../../base/tipos/proveedores.ts';
import type { LineaVenta } from '../../base/tipos/ventas.ts';
import { type DetalleEnRango, totalEnRango } from '../caja/recurrentes.ts';
import { dineroDevuelto } from '../clientes/efectoDevoluciones.ts';
import { esAbono, esCargo } from '../clientes/movimientos.ts';
import type { RangoFechas } from '../periodo/periodo.ts';
import { type ConUnidad, unidadesDeCatalogo, unidadSiSeMide } from '../productos/unidades.ts';
import type { DatosDeTaller } from './cuentas.ts';
import { instante } from './lineaDeTiempo.ts';
import type { ElementoLienzo } from './tipos.ts';

/** Lo que la tienda apunta, listo para leerse renglón por renglón. */

export interface PedidoDeLista {
  datos: DatosDeTaller;
  /**
   * Both ends count as inside.
   */
  rango: RangoFechas;
  /** Si ese producto es de los elegidos. */
  esDeLista(productoId: IdDe<'producto'> | null | undefined): boolean;
  /**
   * Most lists rely on `esDeLista`, but restocks and the client ledger read `fuente` and `ids`
   * from here, because their ids may be those of suppliers or clients.
   */
  elemento: ElementoLienzo;
}

/**
 * `T` is whatever `buscar` leaves ready for `fila`, often a record with extra data such as its
 * unit, so `fila` needs nothing but its row.
 */
export interface Registro<T> {
  columnas: string[];
  /**
   * Filters without sorting: rows keep the order in which the data holds them.
   */
  buscar(pedido: PedidoDeLista): T[];
  fila(renglon: T): string[];
  /** Qué columna se suma. */
  total?: { columna: string; monto(renglon: T): Pesos };
}

/**
 * Fills a cell with nothing to show, so that no column is left blank.
 */
const NADA = '—';
const fechaCorta = new Intl.DateTimeFormat('es-MX', { day: '2-digit', month: 'short', year: 'numeric' });

/**
 * The check comes before formatting because `Intl.DateTimeFormat` throws a RangeError on an
 * invalid date, and one bad record would stop the whole list.
 */
const escribirFecha = (cuando: Date | number): string => {
  const hora = instante(cuando);
  return Number.isNaN(hora) ? NADA : fechaCorta.format(hora);
};
const escribirCuanto = (cantidad: Cantidad, medido: ConUnidad): string =>
  `${escribirCantidad(cantidad)}${unidadSiSeMide(medido)}`;

/** En qué se mide lo de cada renglón: él mismo solo distingue piezas de lo que va a granel. */
interface Medido {
  medido: ConUnidad;
}
/**
 * Copies each record with its unit added and leaves the store's own data unchanged.
 */
function conSuMedida<T extends ConUnidad & { productoId?: IdDe<'producto'> | null }>(
  { datos }: PedidoDeLista,
  registros: readonly T[],
): (T & Medido)[] {
  // Prepared once per list, outside the loop, and then asked for each record.
  const deQue = unidadesDeCatalogo(datos.productos);
  return registros.map((registro) => ({ ...registro, medido: deQue(registro) }));
}

/**
 * Takes the request first and returns the test for `filter`. `cuando` says which field holds the
 * date, since some records use `fecha` and others `hora`.
 */
const enRango =
  <T>({ rango }: PedidoDeLista, cuando: (registro: T) => Date | number) =>
  (registro: T): boolean => {
    const hora = instante(cuando(registro));
    // A date that cannot be read becomes NaN, and both comparisons are then false, so that record
    // stays out of the list.
    return hora >= rango.desde.getTime() && hora <= rango.hasta.getTime();
  };

/**
 * One row per line sold, not per ticket: a sale with three chosen products gives three rows with
 * the same date.
 */
export const ventas: Registro<LineaVenta & Medido & { hora: Date }> = {
  columnas: ['Fecha', 'Producto', 'Cantidad', 'Importe'],
  buscar(pedido) {
    const { datos, rango, esDeLista } = pedido;
    // The range goes to the query itself, so no date filter follows. If the data has no such
    // query, the list is empty. The time belongs to the sale, so it is copied onto each of its
    // lines before they are flattened.
    const vendido = (datos.ventasEnRango?.(rango.desde, rango.hasta) ?? []).flatMap(({ hora, lineas }) =>
      lineas.filter((linea) => esDeLista(linea.productoId)).map((linea) => ({ ...linea, hora })),
    );
    return conSuMedida(pedido, vendido);
  },
  fila: ({ hora, nombre, cantidad, medido, total }) => [
    escribirFecha(hora),
    nombre || NADA,
    escribirCuanto(cantidad, medido),
    formatearPesos(total),
  ],
  total: { columna: 'Importe', monto: (linea) => linea.total },
};

/**
 * The one list here that can be chosen either by supplier or by product.
 */
export const reabastos: Registro<Recepcion & Medido & { proveedor: string }> = {
  columnas: ['Fecha', 'Producto', 'Proveedor', 'Llegó', 'Total', 'Pagado'],
  buscar(pedido) {
    const { datos, elemento, esDeLista } = pedido;
    // Holds supplier ids just when `fuente` is 'proveedor'; with another source the set goes
    // unused and `esDeLista` decides.
    const esDelProveedor = new Set(elemento.ids);
    // Built once so that each receipt finds its supplier's name without walking the list again. A
    // supplier that is not found, or has no name, reads 'Sin proveedor'.
    const nombres = new Map(datos.proveedores.map((p) => [p.id, p.nombre]));
    const suyas = datos.recepciones
      .filter(enRango(pedido, (r) => r.fecha))
      .filter((r) =>
        elemento.fuente === 'proveedor' ? esDelProveedor.has(r.proveedorId ?? '') : esDeLista(r.productoId),
      )
      .map((r) => ({ ...r, proveedor: nombres.get(r.proveedorId ?? '') || 'Sin proveedor' }));
    return conSuMedida(pedido, suyas);
  },
  fila: ({ fecha, nombre, proveedor, unidades, medido, total, pagado }) => [
    escribirFecha(fecha),
    nombre || NADA,
    proveedor,
    escribirCuanto(unidades, medido),
    formatearPesos(total),
    pagado ? 'Sí' : 'A deber',
  ],
  total: { columna: 'Total', monto: (r) => r.total },
};

export const mermas: Registro<Merma & Medido> = {
  columnas: ['Fecha', 'Producto', 'Cantidad', 'Motivo', 'Pérdida'],
  buscar: (pedido) =>
    conSuMedida(
      pedido,
      pedido.datos.mermas
        .filter(enRango(pedido, (m) => m.hora))
        .filter((m) => pedido.esDeLista(m.productoId)),
    ),
  // Here `producto` is the written name, while the filter above goes by `productoId`.
  fila: ({ hora, producto, cantidad, medido, motivo, perdida }) => [
    escribirFecha(hora),
    producto || NADA,
    escribirCuanto(cantidad, medido),
    motivo || NADA,
    formatearPesos(perdida),
  ],
  total: { columna: 'Pérdida', monto: (m) => m.perdida },
};

/**
 * Skips the catalog step because each count carries its own unit in `base`. It has no `total`, so
 * no column is added up.
 */
export const conteos: Registro<Conteo> = {
  columnas: ['Fecha', 'Producto', 'Decía', 'Había', 'Diferencia', 'Motivo'],
  buscar: (pedido) =>
    pedido.datos.conteos
      .filter(enRango(pedido, (c) => c.fecha))
      .filter((c) => pedido.esDeLista(c.productoId)),
  // `base` is renamed to match the shape that the quantity writer expects. A positive difference
  // gets an explicit plus sign: a `dif` of 3 starts with '+3'.
  fila: ({ fecha, nombre, sistema, real, dif, base: unidadMedida, motivo }) => [
    escribirFecha(fecha),
    nombre || NADA,
    escribirCuanto(sistema, { unidadMedida }),
    escribirCuanto(real, { unidadMedida }),
    `${dif > 0 ? '+' : ''}${escribirCuanto(dif, { unidadMedida })}`,
    motivo || NADA,
  ],
};

export const devoluciones: Registro<Devolucion & Medido> = {
  columnas: ['Fecha', 'Producto', 'Cantidad', 'Motivo', 'Dinero devuelto'],
  buscar: (pedido) =>
    conSuMedida(
      pedido,
      pedido.datos.devoluciones
        .filter(enRango(pedido, (d) => d.hora))
        .filter((d) => pedido.esDeLista(d.productoId)),
    ),
  // The type is a union in which not every member has `nombre`, hence the `in` check. An empty
  // name also falls through to `producto`, and then to the dash.
  fila: (devolucion) => [
    escribirFecha(devolucion.hora),
    ('nombre' in devolucion && devolucion.nombre) || devolucion.producto || NADA,
    escribirCuanto(devolucion.cantidad, devolucion.medido),
    devolucion.motivo || NADA,
    formatearPesos(dineroDevuelto(devolucion)),
  ],
  total: { columna: 'Dinero devuelto', monto: dineroDevuelto },
};

/**
 * Price changes come from the general activity log, so the type of movement is checked along with
 * the product.
 */
export const precios: Registro<Movimiento> = {
  columnas: ['Fecha', 'Producto', 'Qué cambió'],
  buscar: (pedido) =>
    pedido.datos.movimientos
      .filter((m) => m.tipo === 'precio' && pedido.esDeLista(m.productoId))
      .filter(enRango(pedido, (m) => m.fecha)),
  fila: ({ fecha, nombre, detalle }) => [escribirFecha(fecha), nombre || NADA, detalle || NADA],
};

/**
 * Has no date column because a row is one expense over the whole period, with the number of times
 * it fell due.
 */
export const gastos: Registro<DetalleEnRango> = {
  columnas: ['Concepto', 'Categoría', 'Veces', 'Monto'],
  // Neither the chosen products nor the element's ids take part: expenses belong to the whole
  // store.
  buscar: ({ datos, rango }) => totalEnRango(datos.gastos, rango.desde, rango.hasta).detalle,
  // An expense without a description shows its category as the concept, so the same word may
  // appear in the first two columns.
  fila: ({ registro: { descripcion, categoria }, ocurrencias, monto }) => [
    descripcion || categoria || NADA,
    categoria || NADA,
    String(ocurrencias),
    formatearPesos(monto),
  ],
  total: { columna: 'Monto', monto: (fila) => fila.monto },
};

/**
 * Whatever is neither a charge nor a payment counts as an adjustment.
 */
function queFue(movimiento: MovimientoCliente): string {
  if (esCargo(movimiento)) return 'Fiado';
  return esAbono(movimiento) ? 'Abono' : 'Ajuste';
}

/**
 * Has no `total`, since charges and payments share one column and a plain sum would mix them.
 */
export const libreta: Registro<{ cliente: string; movimiento: MovimientoCliente }> = {
  columnas: ['Fecha', 'Cliente', 'Qué', 'Monto'],
  buscar(pedido) {
    const { datos, elemento } = pedido;
    // Ids from another source are not client ids, so the set stays empty and the list has no rows.
    const elegidos = new Set(elemento.fuente === 'cliente' ? elemento.ids : []);
    // Rows come out client by client, so dates may jump back when the next client begins.
    return datos.clientes
      .filter(({ id }) => elegidos.has(id))
      .flatMap(({ nombre, movimientos }) =>
        movimientos
          .filter(enRango(pedido, (m) => m.fecha))
          .map((movimiento) => ({ cliente: nombre, movimiento })),
      );
  },
  fila: ({ cliente, movimiento }) => [
    escribirFecha(movimiento.fecha),
    cliente,
    queFue(movimiento),
    formatearPesos(movimiento.monto),
  ],
};

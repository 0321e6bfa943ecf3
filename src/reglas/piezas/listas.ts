/*
 * Builds the tables a piece can show, such as products to restock, debts, losses, sales or
 * expenses. Each entry of LISTAS_PIEZA filters and sorts its records, describes its columns and
 * passes both to lista, which returns a function that waits for the row limit. calcularTabla
 * checks the source name, runs the entry and then applies the limit. Cells are computed only for
 * visible rows, but totals and counts cover every record, so filtering has to happen before lista
 * is called.
 */
import { sumarPesos } from '../../base/dinero.ts';
import { escribirCantidad, formatearHora } from '../../base/formatos.ts';
import { compararNombres } from '../../base/orden.ts';
import { contarCon } from '../../base/texto.ts';
import type { MovimientoCaja } from '../../base/tipos/caja.ts';
import { conceptoDeRegistro } from '../caja/gastos.ts';
import { totalEnRango } from '../caja/recurrentes.ts';
import { nombreCliente } from '../clientes/ficha.ts';
import { riesgoDeCliente } from '../clientes/riesgo.ts';
import { bajoObjetivo, margenDeProducto } from '../configuracion/margenes.ts';
import { dineroParado } from '../existencias/valor.ts';
import { cantidadDeProducto, unidadesDeCatalogo } from '../productos/unidades.ts';
import { deudasPorProveedor, textoDeAtraso } from '../proveedores/deudas.ts';
import { textoDeAlcance, textoPorTraer } from '../proveedores/reorden.ts';
import { type DatosDePiezas, productosALaVenta } from './datosDePiezas.ts';
import { leerLimite } from './leerPieza.ts';
import { periodoDePieza } from './periodos.ts';
import type { Celda, ColumnaLista, DatosTabla, FuenteDeLista, Pieza } from './tipos.ts';

/**
 * The cell function travels with its column while the table is built, and lista removes it from
 * the result, leaving plain column data.
 */
interface ColumnaDe<T> extends ColumnaLista {
  celda: (registro: T) => Celda;
}

/**
 * Defaults come first and options last, so a column is plain text, not sensitive and not summed
 * unless it says otherwise.
 */
const columnaLista = <T>(
  titulo: string,
  celda: (registro: T) => Celda,
  opciones: Partial<Omit<ColumnaLista, 'titulo'>> = {},
): ColumnaDe<T> => ({ titulo, celda, formato: 'texto', sensible: false, suma: false, ...opciones });

const DINERO = { formato: 'dinero' } as const;
const DINERO_SENSIBLE = { formato: 'dinero', sensible: true } as const;
const MARGEN = { formato: 'porcentaje', sensible: true } as const;
const SUMADO = { formato: 'dinero', suma: true } as const;
const SUMADO_SENSIBLE = { formato: 'dinero', suma: true, sensible: true } as const;

/** De una lista de miles solo se escriben los renglones que se ven; los totales sí son de todos. */
type Lista = (limite: number) => DatosTabla;

const lista =
  <T>(titulo: string, registros: readonly T[], columnas: readonly ColumnaDe<T>[]): Lista =>
  (limite) => {
    // A total under a single row would only repeat it, so totals need at least two records and a
    // column marked suma. Records are counted before the limit: 10 records with a limit of 1 still
    // get totals.
    const llevaTotales = registros.length > 1 && columnas.some((columna) => columna.suma);
    // Sums the cells of all records, not just the visible ones. A column marked suma must
    // therefore return an amount of money and not formatted text.
    const total = ({ suma, celda }: ColumnaDe<T>) => (suma ? sumarPesos(registros.map(celda)) : null);
    return {
      titulo,
      columnas: columnas.map(({ celda: _, ...columna }) => columna),
      filas: registros.slice(0, limite).map((registro) => columnas.map(({ celda }) => celda(registro))),
      totales: llevaTotales ? columnas.map(total) : null,
      cuantas: registros.length,
      ocultas: Math.max(0, registros.length - limite),
    };
  };

/**
 * Labels for the known types; movimientos_caja falls back to the raw tipo when one is not here.
 */
export const TIPO_DE_MOVIMIENTO: Readonly<Record<MovimientoCaja['tipo'], string>> = {
  entrada: 'Entrada',
  salida: 'Salida',
  abono: 'Abono',
  apertura: 'Cajón abierto',
};

/**
 * Each entry does its filtering and sorting at once and leaves only the writing of rows for when
 * the limit is known. Typing it by FuenteDeLista makes the compiler demand an entry for each
 * source.
 */
export const LISTAS_PIEZA: Readonly<
  Record<FuenteDeLista, (datos: DatosDePiezas, pieza: Pieza, ahora: Date) => Lista>
> = {
  por_resurtir: ({ reorden }) =>
    lista('Por resurtir', reorden, [
      columnaLista('Producto', (r) => r.nombre),
      columnaLista('Quedan', (r) => cantidadDeProducto(r.stock, r)),
      columnaLista('Alcanza', textoDeAlcance),
      columnaLista('Traer', textoPorTraer),
    ]),

  agotados: (datos) =>
    lista(
      'Agotados',
      productosALaVenta(datos).filter((p) => p.stock <= 0),
      [columnaLista('Producto', (p) => p.nombre), columnaLista('Precio', (p) => p.precio, DINERO)],
    ),

  bajo_margen(datos) {
    const objetivo = datos.config.precios.margenObjetivo;
    // Products without a price or a cost are left out, since their margin would say nothing
    // useful. With a target of 0 or less, all the others stay and the title changes to match. The
    // lowest margin comes first.
    const productos = productosALaVenta(datos)
      .filter((p) => p.precio > 0 && p.costo > 0 && (objetivo <= 0 || bajoObjetivo(p, objetivo)))
      .sort((a, b) => margenDeProducto(a) - margenDeProducto(b));
    return lista(
      objetivo > 0 ? `Por debajo del ${escribirCantidad(objetivo)}% de margen` : 'Margen por producto',
      productos,
      [
        columnaLista('Producto', (p) => p.nombre),
        columnaLista('Precio', (p) => p.precio, DINERO),
        columnaLista('Costo', (p) => p.costo, DINERO_SENSIBLE),
        columnaLista('Margen', margenDeProducto, MARGEN),
      ],
    );
  },

  // Debts of 0 or less are dropped before sorting, and the largest debt comes first. The filter
  // also yields a new array, so the in-place sort leaves the clients' order alone.
  deudores: ({ clientes, config }, _, ahora) =>
    lista(
      'Quién te debe',
      clientes.filter((c) => c.deuda > 0).sort((a, b) => b.deuda - a.deuda),
      [
        columnaLista('Cliente', nombreCliente),
        columnaLista('Debe', (c) => c.deuda, SUMADO),
        columnaLista('Sin pagar', (c) => contarCon(c.diasSinPagar, 'día')),
        columnaLista('Estado', (c) => riesgoDeCliente(c, config.fiado, ahora).txt),
      ],
    ),

  deuda_proveedores: ({ proveedores, recepciones }, _, ahora) =>
    lista('A quién le debes', deudasPorProveedor(proveedores, recepciones, ahora), [
      columnaLista('Proveedor', (d) => d.proveedor.nombre),
      columnaLista('Le debes', (d) => d.debe, SUMADO),
      columnaLista('Atraso', (d) => textoDeAtraso(d.diasVencido)),
    ]),

  mermas({ mermas }, pieza, ahora) {
    const { desde, hasta, nombre } = periodoDePieza(pieza, ahora);
    // Both ends of the period are included. The copy made by filter is what gets sorted below, by
    // largest loss and not by date.
    const delPeriodo = mermas.filter((m) => m.hora >= desde && m.hora <= hasta);
    return lista(
      `Mermas · ${nombre}`,
      delPeriodo.sort((a, b) => b.perdida - a.perdida),
      [
        columnaLista('Producto', (m) => m.producto),
        columnaLista('Cantidad', (m) => escribirCantidad(m.cantidad)),
        columnaLista('Pérdida', (m) => m.perdida, SUMADO_SENSIBLE),
        columnaLista('Motivo', (m) => m.motivo || '—'),
      ],
    );
  },

  // A request stays on the list only while it is neither resolved nor discarded, with the most
  // repeated first.
  pedidos_sin_surtir: ({ solicitudes }) =>
    lista(
      'Lo que buscaron y no había',
      solicitudes.filter((s) => !s.resuelto && !s.descartado).sort((a, b) => b.veces - a.veces),
      [
        columnaLista('Producto buscado', (s) => s.texto),
        columnaLista('Veces', (s) => s.veces, { formato: 'entero' }),
      ],
    ),

  productos_vendidos({ productos, agregadoRango }, pieza, ahora) {
    const { desde, hasta, nombre } = periodoDePieza(pieza, ahora);
    const vendidos = agregadoRango(desde, hasta).productos;
    // Sales rows are not catalogue products, so this lookup supplies what cantidadDeProducto needs
    // to write the quantity with its unit, as in "2.5 kg".
    const enCatalogo = unidadesDeCatalogo(productos);
    return lista(
      `Lo vendido · ${nombre}`,
      vendidos.toSorted((a, b) => b.ingreso - a.ingreso),
      [
        columnaLista('Producto', (f) => f.nombre),
        columnaLista('Cantidad', (f) => cantidadDeProducto(f.cantidad, enCatalogo(f))),
        columnaLista('Vendido', (f) => f.ingreso, SUMADO),
        columnaLista('Ganancia', (f) => f.ganancia, SUMADO_SENSIBLE),
      ],
    );
  },

  sin_ventas({ productos, agregadoRango }, pieza, ahora) {
    const { desde, hasta, nombre } = periodoDePieza(pieza, ahora);
    // Returning an empty array from flatMap drops the row, so a product whose quantity in the
    // range is 0 or less does not count as sold and still appears in the list.
    const vendidos = new Set(
      agregadoRango(desde, hasta).productos.flatMap((f) => (f.cantidad > 0 ? f.productoId : [])),
    );
    // The idle money is worked out once per product and kept beside it, so the sort, the cell and
    // the total all use the same figure.
    const parados = productos
      .filter((p) => !vendidos.has(p.id))
      .map((producto) => ({ producto, parado: dineroParado(producto) }))
      .sort((a, b) => b.parado - a.parado);
    return lista(`Sin vender · ${nombre}`, parados, [
      columnaLista('Producto', (f) => f.producto.nombre),
      columnaLista('Existencia', (f) => cantidadDeProducto(f.producto.stock, f.producto)),
      columnaLista('Dinero parado', (f) => f.parado, SUMADO_SENSIBLE),
    ]);
  },

  // Stock stays a number here and is formatted as 'cantidad', unlike other lists that write it as
  // text with its unit. toSorted keeps the catalogue's own order intact.
  inventario: ({ productos }) =>
    lista(
      'Tu inventario',
      productos.toSorted((a, b) => compararNombres(a.nombre, b.nombre)),
      [
        columnaLista('Producto', (p) => p.nombre),
        columnaLista('Existencia', (p) => p.stock, { formato: 'cantidad' }),
        columnaLista('Precio', (p) => p.precio, DINERO),
        columnaLista('Costo', (p) => p.costo, DINERO_SENSIBLE),
        columnaLista('Margen', margenDeProducto, MARGEN),
      ],
    ),

  gastos({ gastos }, pieza, ahora) {
    const { desde, hasta, nombre } = periodoDePieza(pieza, ahora);
    // Each detail row carries a record with its number of occurrences and its amount within the
    // range, so one expense that repeats takes one row with its Veces.
    const { detalle } = totalEnRango(gastos, desde, hasta);
    return lista(
      `Gastos · ${nombre}`,
      detalle.sort((a, b) => b.monto - a.monto),
      [
        columnaLista('Concepto', (d) => conceptoDeRegistro(d.registro)),
        columnaLista('Categoría', (d) => d.registro.categoria || '—'),
        columnaLista('Veces', (d) => d.ocurrencias, { formato: 'entero' }),
        columnaLista('Monto', (d) => d.monto, SUMADO),
      ],
    );
  },

  // The amounts are not marked suma: entries and withdrawals share the column, so adding them up
  // would give a meaningless total.
  movimientos_caja: ({ movsDelTurno }) =>
    lista(
      'Movimientos del turno',
      movsDelTurno.toSorted((a, b) => b.hora.getTime() - a.hora.getTime()),
      [
        columnaLista('Hora', (m) => formatearHora(m.hora)),
        columnaLista('Tipo', (m) => TIPO_DE_MOVIMIENTO[m.tipo] ?? m.tipo),
        columnaLista('Motivo', (m) => m.motivo || '—'),
        columnaLista('Monto', (m) => m.monto, DINERO),
      ],
    ),
};

export function calcularTabla(
  pieza: Pieza,
  datos: DatosDePiezas,
  ahora: Date,
): DatosTabla | { error: string } {
  const fuente = pieza.fuente as FuenteDeLista;
  // The cast above gives no protection at run time. Checking own keys keeps an unknown name, or an
  // inherited one like 'constructor', from being called as a list.
  if (!Object.hasOwn(LISTAS_PIEZA, fuente)) return { error: 'Esa lista no existe en el sistema.' };
  // The first call prepares the list and the second writes it with the limit: 10 when none is
  // given, and never below 0.
  return LISTAS_PIEZA[fuente](datos, pieza, ahora)(leerLimite(pieza.limite, 10));
}

/*
 * Answers the questions the model asks by name, reading the store as it is at that moment.
 * ejecutarConsulta picks a generator from CONSULTAS and runs it with rests in between; the
 * searches yield as they advance, and the money figures fit in one step. Arguments are cleaned by
 * loEscrito or compared with exact values before use. Whatever is not found, not known or fails
 * ends in the same VACIO, while a closed till has a state of its own.
 */
import { redondearDecimales, redondearPesos } from '../../base/dinero.ts';
import { compararNombres, losPrimeros } from '../../base/orden.ts';
import { comoRegistro } from '../../base/registro.ts';
import type { Producto } from '../../base/tipos/catalogo.ts';
import type { Porcentaje } from '../../base/tipos/comunes.ts';
import { gananciaBruta } from '../../reglas/caja/recurrentes.ts';
import { cajonTapado } from '../../reglas/cifras/resumen.ts';
import { nombreCliente } from '../../reglas/clientes/ficha.ts';
import { margenDeProducto } from '../../reglas/configuracion/margenes.ts';
import { type RangoFechas, rangoDeHoy } from '../../reglas/periodo/periodo.ts';
import { unidadCorta } from '../../reglas/productos/unidades.ts';
import { deudaProveedor, diasVencido } from '../../reglas/proveedores/deudas.ts';
import { conDescansos, enSeguida } from '../../state/conDescansos.ts';
import type { ValorTienda } from '../../state/tienda/tienda.ts';
import { comoLeFue } from './comoLeFue.ts';
import { diaDeAyer, existencia, ultimosDias } from './escritura.ts';
import { crearPuntaje, mejorPorNombre } from './parecido.ts';

/** Lo que el modelo pregunta cuando el retrato no le alcanza. Los nombres de los campos son un trato con él. */

type Argumentos = Record<string, unknown>;
type Respuesta = Record<string, unknown>;
type Consulta = (argumentos: Argumentos, t: ValorTienda, ahora: Date) => Generator<undefined, Respuesta>;

const VACIO = { estado: 'VACIO' } as const;
const TOPE_COINCIDENCIAS = 3;

/**
 * redondearDecimales returns the number in tenths, so 33.333 comes back as 333 and the division
 * leaves 33.3.
 */
const conUnDecimal = (porcentaje: Porcentaje): Porcentaje => redondearDecimales(porcentaje, 1) / 10;

/**
 * Numbers are accepted because a model may send 600 without quotes. Any other kind of value
 * becomes empty text instead of something like "[object Object]".
 */
const loEscrito = (valor: unknown): string =>
  typeof valor === 'string' || typeof valor === 'number' ? String(valor).trim() : '';

function productoEncontrado(producto: Producto): Respuesta {
  const { nombre, precio, costo, stock } = producto;
  // Sold out is judged on the figure that is shown: a stock of 0.004 reads as 0 and counts as sold
  // out, so the two fields can't contradict each other.
  const hay = existencia(stock);
  return {
    nombre,
    precio_venta_mxn: redondearPesos(precio),
    costo_mxn: redondearPesos(costo),
    margen_pct: conUnDecimal(margenDeProducto(producto)),
    existencia: hay,
    unidad: unidadCorta(producto),
    agotado: hay <= 0,
  };
}

function* consultarCatalogo(
  { termino_busqueda }: Argumentos,
  { productos, nombreCategoria }: ValorTienda,
): Generator<undefined, Respuesta> {
  const puntaje = crearPuntaje(loEscrito(termino_busqueda));
  let [mejores, puntos]: [Producto[], number] = [[], 0];
  for (const producto of productos) {
    const suyos = puntaje(`${producto.nombre} ${nombreCategoria(producto.categoria)}`);
    // A higher score empties the list, and the next line then adds that same product, so the order
    // of both lines matters. Scores of 1, 2, 2, 1 leave the second and the third.
    if (suyos > puntos) [mejores, puntos] = [[], suyos];
    // The best score starts at 0, so without the first condition every product that doesn't match
    // would tie with it.
    if (suyos > 0 && suyos === puntos) mejores.push(producto);
    yield;
  }
  if (mejores.length === 0) return VACIO;
  // Ties are cut to three by name, and coincidencias counts what is handed over, not all that
  // tied: four colas give 3.
  const primeros = losPrimeros(mejores, (a, b) => compararNombres(a.nombre, b.nombre), TOPE_COINCIDENCIAS);
  return {
    coincidencias: primeros.length,
    ambiguo: primeros.length > 1,
    productos: primeros.map(productoEncontrado),
  };
}

/**
 * Anything but 'ayer' or 'semana' means today. The period really used goes back with the range, so
 * the figures are not taken for those of another.
 */
function rangoConsulta(pedido: unknown, ahora: Date): { periodo: string; rango: RangoFechas } {
  if (pedido === 'ayer') return { periodo: 'ayer', rango: diaDeAyer(ahora) };
  if (pedido === 'semana') return { periodo: 'semana', rango: ultimosDias(7, ahora) };
  return { periodo: 'hoy', rango: rangoDeHoy(ahora) };
}

// biome-ignore lint/correctness/useYield: las consultas van por pasos, y esta cabe en uno.
function* consultarCajaYFinanzas(
  { rango_fechas }: Argumentos,
  t: ValorTienda,
  ahora: Date,
): Generator<undefined, Respuesta> {
  const { caja, resumenCaja } = t;
  if (!caja.abierta) return { estado: 'CAJA_CERRADA' };
  const { periodo, rango } = rangoConsulta(rango_fechas, ahora);
  const c = comoLeFue(t, rango);
  // The period governs sales, profits, waste, expenses and other income. The caja block comes from
  // the till as it stands now, whatever was asked. When cajonTapado says so, the expected cash is
  // left out altogether, not sent as null.
  return {
    periodo,
    ventas: {
      vendido_mxn: c.vendido,
      tickets: c.tickets,
      ticket_promedio_mxn: c.ticketPromedio,
      costo_mercancia_mxn: c.costo,
      margen_pct: conUnDecimal(c.margen),
      fiado_nuevo_mxn: c.fiadoGenerado,
    },
    ganancias: {
      generada_mxn: c.gananciaGenerada,
      cobrada_mxn: c.gananciaCobrada,
      neta_mxn: c.neta,
      bruta_mxn: gananciaBruta(c.gananciaGenerada, c.mermas),
    },
    mermas_mxn: c.mermas,
    gastos_mxn: c.gastos,
    ingresos_externos_mxn: c.ingresosExtra,
    caja: {
      abierta: true,
      fondo_inicial_mxn: redondearPesos(caja.fondo),
      ...(!cajonTapado(t.config, t.esDueno) && { efectivo_esperado_mxn: resumenCaja.esperado }),
      entradas_mxn: resumenCaja.entradas,
      salidas_mxn: resumenCaja.salidas,
      abonos_de_fiado_recibidos_mxn: resumenCaja.abonos,
    },
  };
}

function* consultarMovimientosEntidad(
  { tipo, nombre }: Argumentos,
  t: ValorTienda,
  ahora: Date,
): Generator<undefined, Respuesta> {
  const buscado = loEscrito(nombre);
  // Only the exact word 'proveedor' looks among suppliers; any other value, or none, looks among
  // customers.
  if (tipo === 'proveedor') {
    const proveedor = yield* mejorPorNombre(buscado, t.proveedores);
    if (!proveedor) return VACIO;
    // A supplier without credit days or phone gives null in those fields instead of 0 or empty
    // text.
    return {
      tipo,
      nombre: proveedor.nombre,
      le_debes_mxn: deudaProveedor(t.recepciones, proveedor.id),
      dias_vencido: diasVencido(t.recepciones, proveedor.id, ahora),
      dias_credito: proveedor.diasCredito || null,
      telefono: proveedor.telefono || null,
    };
  }
  const cliente = yield* mejorPorNombre(buscado, t.clientes);
  if (!cliente) return VACIO;
  // Rounded once, and the fields below judge that figure, so being settled or overdue agrees with
  // the debt that is told.
  const debe = redondearPesos(cliente.deuda);
  // Overdue starts the day after the tolerance runs out, since the comparison is strict. A limit
  // of 0 is told as null.
  return {
    tipo: 'cliente',
    nombre: nombreCliente(cliente),
    te_debe_mxn: debe,
    esta_a_mano: debe <= 0,
    dias_sin_pagar: cliente.diasSinPagar,
    vencido: debe > 0 && cliente.diasSinPagar > t.config.fiado.diasTolerancia,
    limite_mxn: cliente.limite > 0 ? redondearPesos(cliente.limite) : null,
  };
}

const CONSULTAS: Readonly<Record<string, Consulta>> = {
  consultar_catalogo: consultarCatalogo,
  consultar_caja_y_finanzas: consultarCajaYFinanzas,
  consultar_movimientos_entidad: consultarMovimientosEntidad,
};

/** Contesta siempre: el nombre y los argumentos los escribió un modelo, y pueden ser cualquier cosa. */
export async function ejecutarConsulta(
  nombre: string,
  argumentos: unknown,
  t: ValorTienda,
  ahora = new Date(),
): Promise<Respuesta> {
  // Only own keys count; otherwise 'constructor' would pick up a function inherited from Object.
  const consulta = Object.hasOwn(CONSULTAS, nombre) ? CONSULTAS[nombre] : null;
  if (!consulta) return VACIO;
  try {
    const pasos = consulta(comoRegistro(argumentos), t, ahora);
    // The await has to stay inside the try: the body of a generator runs while it is stepped
    // through, and without it a failure there would slip past the catch. A run that ends with no
    // result becomes VACIO.
    return (await conDescansos(pasos, undefined, enSeguida)) ?? VACIO;
  } catch (error) {
    console.error('[ejecutorConsultas] falló', nombre, error);
    return VACIO;
  }
}

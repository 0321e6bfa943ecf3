/*
 * Builds one object of named blocks, mostly formatted text, from the store's data and the report
 * request. The figures are computed once and handed to one small builder per block, which picks
 * values, names them and formats them. The period and money blocks always go in; the other five
 * depend on the section ids the request includes. Credit and inventory work from the store's data
 * alone, while cash uses the computed figures to limit movements to the period. Where a list is
 * cut short, the total beside it does not come from the rows shown.
 */
import { cantidadEnCentesimas } from '../../../base/dinero.ts';
import { formatearPesos } from '../../../base/formatos.ts';
import { contarCon } from '../../../base/texto.ts';
import type { Pesos } from '../../../base/tipos/comunes.ts';
import { margenDeProducto } from '../../configuracion/margenes.ts';
import { perdidoEn } from '../../existencias/valor.ts';
import { deudaProveedor } from '../../proveedores/deudas.ts';
import { delPeriodo } from '../capitulos/capitulo.ts';
import { fiadoPorCobrar } from '../capitulos/cuentas.ts';
import { sumasDelCajon } from '../capitulos/efectivo.ts';
import { aLaVenta, porDebajoDelMargen, seSabeCuantoDura } from '../capitulos/inventario.ts';
import { contraElAnterior, diasConVenta, masVendidos } from '../capitulos/resultado.ts';
import {
  type CifrasDelReporte,
  cifrasDelReporte,
  type DatosDeReporte,
  type PedidoDeReporte,
} from '../cifrasDelReporte.ts';
import { escritoO, fechaDeReporte, porcentaje } from '../formatos.ts';
import type { IdSeccionReporte } from '../secciones.datos.ts';

/**
 * Las cifras con las que el asistente escribe la lectura: las mismas del reporte, ya calculadas y con formato, para
 * que no haga cuentas.
 */
export type DatosLectura = ReturnType<typeof datosParaLectura>;

/**
 * The return type is inferred and DatosLectura is taken from it, so renaming a key in any builder
 * changes that type too.
 */
export function datosParaLectura(tienda: DatosDeReporte, pedido: PedidoDeReporte, ahora: Date) {
  const cifras = cifrasDelReporte(tienda, pedido, ahora);
  // A section left out gives an empty object, and spreading that adds no key at all, not even one
  // set to undefined. Builders that declare only the store simply ignore the second argument.
  const si = <T>(id: IdSeccionReporte, datos: (tienda: DatosDeReporte, cifras: CifrasDelReporte) => T) =>
    pedido.incluye.includes(id) ? datos(tienda, cifras) : {};
  // Everything is spread into one flat object, so the builders' top-level keys must stay
  // different: a repeated key would silently replace the earlier block.
  return {
    periodo: losDias(pedido, cifras),
    dinero: elDinero(tienda, cifras),
    ...si('productos', loMasVendido),
    ...si('gastos', losGastos),
    ...si('fiado', elFiado),
    ...si('inventario', elInventario),
    ...si('efectivo', elEfectivo),
  };
}

function losDias({ periodo: { titulo, detalle } }: PedidoDeReporte, { v }: CifrasDelReporte) {
  // Starting from a total of 0 keeps an empty list of days from throwing. The comparison is
  // strict, so a tie keeps the earlier entry: with 50, 80 and 80 the first 80 wins. The 1970 date
  // in the seed is not printed, because a total of 0 becomes 'ninguno'.
  const mejor = v.porDia.reduce((a, b) => (b.total > a.total ? b : a), { fecha: new Date(0), total: 0 });
  return {
    nombre: titulo,
    detalle,
    dias: v.dias,
    diasConVenta: diasConVenta(v).dias,
    mejorDia: mejor.total > 0 ? `${fechaDeReporte(mejor.fecha)}: ${formatearPesos(mejor.total)}` : 'ninguno',
  };
}

/**
 * Writes the direction of the change as a word, so the text doesn't depend on a sign. The wording
 * after it comes from contraElAnterior.
 */
function comparado(actual: Pesos, anterior: Pesos): string {
  const cambio = contraElAnterior(actual, anterior);
  // With nothing to compare, the field still carries a sentence instead of being missing.
  if (!cambio) return 'no hay periodo anterior con qué comparar';
  const { dir, cuanto, texto } = cambio;
  // An equal result drops the amount. Any direction other than 'igual' and 'mas' reads as MENOS.
  return dir === 'igual' ? `IGUAL ${texto}` : `${cuanto} ${dir === 'mas' ? 'MÁS' : 'MENOS'} ${texto}`;
}

/**
 * Each comparison pairs the same field of v and va, the current period and the previous one.
 * Tickets stay a plain number while amounts become text. An unset margin target falls back to 0
 * before it is formatted.
 */
const elDinero = ({ config }: DatosDeReporte, { v, va, g, i }: CifrasDelReporte) => ({
  vendido: formatearPesos(v.vendido),
  vendidoContraPeriodoAnterior: comparado(v.vendido, va.vendido),
  costoDeLaMercancia: formatearPesos(v.costo),
  gananciaGenerada: formatearPesos(v.gananciaGenerada),
  gananciaGeneradaContraPeriodoAnterior: comparado(v.gananciaGenerada, va.gananciaGenerada),
  gananciaCobrada: formatearPesos(v.gananciaCobrada),
  gastosDelPeriodo: formatearPesos(g.total),
  ingresosExternos: formatearPesos(i.total),
  mermasDelPeriodo: formatearPesos(v.mermas),
  gananciaNeta: formatearPesos(v.neta),
  fiadoNuevoDelPeriodo: formatearPesos(v.fiadoGenerado),
  tickets: v.tickets,
  ticketPromedio: formatearPesos(v.ticketPromedio),
  promedioDeUnDiaConVenta: formatearPesos(diasConVenta(v).promedio),
  margenDelPeriodo: porcentaje(v.margen),
  margenObjetivo: porcentaje(config.precios.margenObjetivo || 0),
  aviso: 'El margen ya viene calculado sobre el precio de venta; no lo dividas tú.',
});

/**
 * A null, undefined or blank name becomes 'sin nombre', so no row goes out with an empty name.
 */
const nombreDe = (nombre: unknown): string => escritoO(nombre, 'sin nombre');

/**
 * There is no cut here: the length and order of the list are the ones masVendidos returns.
 */
const loMasVendido = (_: DatosDeReporte, { v }: CifrasDelReporte) => ({
  loMasVendido: masVendidos(v).map((p) => ({
    producto: nombreDe(p.nombre),
    cantidad: cantidadEnCentesimas(p.cantidad),
    vendido: formatearPesos(p.ingreso),
    ganancia: formatearPesos(p.ganancia),
  })),
});

/**
 * Keeps the first eight entries in the order g.detalle brings them; the total is read from g, not
 * added up from those rows. The concept falls back twice: a blank description gives the category,
 * and a blank category gives 'sin concepto'.
 */
const losGastos = (_: DatosDeReporte, { g }: CifrasDelReporte) => ({
  gastos: g.detalle.slice(0, 8).map(({ registro, ocurrencias, monto }) => ({
    concepto: escritoO(registro.descripcion, escritoO(registro.categoria, 'sin concepto')),
    categoria: escritoO(registro.categoria),
    vecesEnElPeriodo: ocurrencias,
    monto: formatearPesos(monto),
  })),
  gastos_total: formatearPesos(g.total),
});

function elFiado(tienda: DatosDeReporte) {
  // The total arrives already computed, so cutting the list to six customers below doesn't change
  // it.
  const { deudores, total } = fiadoPorCobrar(tienda);
  return {
    fiado: {
      totalPorCobrar: formatearPesos(total),
      clientes: deudores.slice(0, 6).map((c) => ({
        cliente: nombreDe(c.nombre),
        debe: formatearPesos(c.deuda),
        diasSinPagar: Math.round(c.diasSinPagar),
      })),
      seLeDebeAProveedores: formatearPesos(deudaProveedor(tienda.recepciones)),
    },
  };
}

function elInventario(tienda: DatosDeReporte) {
  const { productos, reorden } = aLaVenta(tienda);
  // Stock of zero or less counts as sold out, so a negative stock lands here too.
  const agotados = productos.filter((p) => p.stock <= 0);
  // Products with nothing left are removed from the reorder list, so the same product can't appear
  // both as sold out and as running low.
  const porResurtir = reorden.filter((p) => p.stock > 0);
  const conPocoMargen = porDebajoDelMargen(productos, tienda.config.precios.margenObjetivo);
  // Each list has its own limit: ten, eight and ten. The days left are rounded, so 2.6 is told as
  // 3; when the duration isn't known, the text says the product is below its minimum instead.
  return {
    inventario: {
      agotados: agotados.slice(0, 10).map((p) => nombreDe(p.nombre)),
      porResurtir: porResurtir.slice(0, 8).map((p) => ({
        producto: nombreDe(p.nombre),
        quedan: cantidadEnCentesimas(p.stock),
        alcanzaPara: seSabeCuantoDura(p.diasRestantes)
          ? contarCon(Math.round(p.diasRestantes), 'día')
          : 'por debajo del mínimo',
      })),
      pordebajoDelMargenObjetivo: conPocoMargen.slice(0, 10).map((p) => ({
        producto: nombreDe(p.nombre),
        margen: porcentaje(margenDeProducto(p)),
      })),
    },
  };
}

function elEfectivo(tienda: DatosDeReporte, periodo: CifrasDelReporte) {
  // The computed figures serve as the period here, and the callback tells delPeriodo which field
  // holds each movement's time.
  const { entradas, abonos, salidas } = sumasDelCajon(delPeriodo(periodo, tienda.movsCaja, (m) => m.hora));
  const mermas = delPeriodo(periodo, tienda.mermas, (m) => m.hora);
  // The loss is added over all the period's mermas before the list is cut: with nine of them, six
  // are listed and nine count.
  return {
    efectivo: {
      entradasQueNoSonVenta: formatearPesos(entradas),
      abonosDeFiadoRecibidos: formatearPesos(abonos),
      salidasDelCajon: formatearPesos(salidas),
      perdidoEnMermas: formatearPesos(perdidoEn(mermas)),
      mermas: mermas.slice(0, 6).map((m) => ({
        producto: nombreDe(m.producto),
        cantidad: cantidadEnCentesimas(m.cantidad),
        motivo: escritoO(m.motivo),
      })),
    },
  };
}

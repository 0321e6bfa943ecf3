/*
 * Turns a product form whose numbers stay as typed into computed figures, and then into the record
 * of a new product. The base unit and the purchase pyramid are settled first, because the
 * pyramid's factor feeds the stock count, which sets the unit cost, which in turn sets the
 * suggested price and the margin. The second step reads both the form and the computed result, so
 * the two must come from the same state of the form. No state is kept between calls.
 */
import { redondearCantidad, redondearPesos } from '../../base/dinero.ts';
import { contarCon } from '../../base/texto.ts';
import type { ModoVentaId, OpcionVenta, ProductoNuevo } from '../../base/tipos/catalogo.ts';
import type { Cantidad, IdDe, Pesos, Porcentaje, UnidadBase } from '../../base/tipos/comunes.ts';
import type { ConfigTienda } from '../../base/tipos/config.ts';
import { bajoObjetivo, margenDe, precioParaMargen } from '../configuracion/margenes.ts';
import {
  type FormaPorEditar,
  type FormaVentaEditada,
  formasDeVenta,
  opcionDeForma,
  opcionesDeVenta,
  type Tecleado,
} from './formasDeVenta.ts';
import { puedeIrSinPrecio } from './preciosPorParte.ts';
import {
  camposDeUnidad,
  esUnidadBase,
  MODO_POR_BASE,
  modosParaUnidad,
  numeroNoNegativo,
  type Piramide,
  piramideDeCompra,
  tokensDeModos,
  type UnidadMedida,
  unaUnidad,
  unidadDe,
} from './unidades.ts';

/** Un producto como llega del proveedor y como sale del mostrador. Los números van como se teclearon. */
export interface FormularioProducto {
  nombre: string;
  codigo: string;
  categoria: string | null;
  sub: string | null;
  proveedorId: IdDe<'proveedor'> | null;
  unidadCompra: string;
  unidadContenido: string;
  contiene: Tecleado;
  base: string;
  modos: ModoVentaId[];
  /** Unidades de compra enteras que hay, y unidades base sueltas aparte. */
  bultos: Tecleado;
  sueltas: Tecleado;
  pagado: Tecleado;
  precio: Tecleado;
  /**
   * While this is false the text in `precio` is ignored and the suggested price is used;
   * `medioTocado` and `cuartoTocado` work the same way for their parts.
   */
  precioTocado: boolean;
  medio: Tecleado;
  medioTocado: boolean;
  cuarto: Tecleado;
  cuartoTocado: boolean;
  ventaDiaria: Tecleado;
  minimoAuto: boolean;
  minimo: Tecleado;
  mayoreoActivo: boolean;
  mayoreoDesde: Tecleado;
  mayoreoPrecio: Tecleado;
  formas: FormaPorEditar[];
  /** Lo que pesó o midió de verdad lo que llegó. */
  pesoReal: Tecleado;
}

/**
 * `campos` is spread last so that it wins over the defaults. The two arrays are created on each
 * call, so blank forms don't share them.
 */
export const formularioCompletoVacio = (campos: Partial<FormularioProducto> = {}): FormularioProducto => ({
  nombre: '',
  codigo: '',
  categoria: 'abarrotes',
  sub: '',
  proveedorId: '',
  unidadCompra: 'caja',
  unidadContenido: 'pieza',
  contiene: '',
  base: 'pieza',
  modos: ['unidad_entera'],
  bultos: '',
  sueltas: '',
  pagado: '',
  precio: '',
  precioTocado: false,
  medio: '',
  medioTocado: false,
  cuarto: '',
  cuartoTocado: false,
  ventaDiaria: '',
  minimoAuto: true,
  minimo: '',
  mayoreoActivo: false,
  mayoreoDesde: '',
  mayoreoPrecio: '',
  formas: [],
  pesoReal: '',
  ...campos,
});

interface Existencia {
  /** Por la cuenta de bultos y sueltas. */
  declarado: Cantidad;
  /** Un costal de fruta se pesa al llegar; una caja de refrescos no. */
  pesable: boolean;
  /**
   * Stays 0 when the purchase can't be weighed or no weight was typed.
   */
  pesoReal: Cantidad;
  unidades: Cantidad;
  /**
   * Signed: negative when the delivery weighed less than declared.
   */
  diferenciaPeso: Cantidad;
  diferenciaPct: Porcentaje;
}

interface Minimo {
  ventaDiaria: Cantidad;
  /**
   * An amount here, while the form's field of the same name is the switch that chooses it.
   */
  minimoAuto: Cantidad;
  razonMinimo: string | null;
  hayAuto: boolean;
  minimoFinal: Cantidad;
}

export interface CalculoProducto extends Existencia, Minimo {
  base: UnidadBase;
  med: UnidadMedida;
  compra: UnidadMedida;
  piramide: Piramide;
  /**
   * Base units in one purchase unit; 0 when the pyramid couldn't be resolved.
   */
  factor: Cantidad;
  total: Pesos;
  costoUnitario: Pesos;
  margenObjetivo: Porcentaje;
  precioSugerido: Pesos;
  precio: Pesos;
  margen: Porcentaje;
  bajoObjetivo: boolean;
  medio: Pesos;
  cuarto: Pesos;
  /**
   * Includes blank forms and forms with a problem, while `formasValidas` has neither.
   */
  formas: FormaVentaEditada[];
  formasValidas: FormaVentaEditada[];
  modos: ModoVentaId[];
  opciones: OpcionVenta[];
  valido: boolean;
}

const llegaSuelto = (piramide: Piramide) => piramide.ok && piramide.suelto === true;

function contarExistencia(
  f: FormularioProducto,
  piramide: Piramide,
  factor: Cantidad,
  med: UnidadMedida,
): Existencia {
  const suelto = llegaSuelto(piramide);
  const sueltas = redondearCantidad(numeroNoNegativo(f.sueltas));
  // 3 boxes of 24 plus 5 loose pieces give 77. Goods that arrive loose have no packages to
  // multiply, so `bultos` is ignored; with a factor of 0 only the loose units count.
  const declarado = suelto ? sueltas : redondearCantidad(numeroNoNegativo(f.bultos) * factor + sueltas);
  const pesable = unidadDe(f.unidadCompra).variable && !suelto && med.fracciona;
  // A weight left in the form after switching to a unit that isn't weighed must not reach the
  // stock, so it is dropped here.
  const pesoReal = pesable ? redondearCantidad(numeroNoNegativo(f.pesoReal)) : 0;
  // Requiring both amounts to be positive also protects the percentage below: with nothing
  // declared the difference is 0 and the division is skipped.
  const diferencia = pesoReal > 0 && declarado > 0 ? pesoReal - declarado : 0;
  // The weighed amount replaces the declared one when there is one. With 50 declared and 48.5
  // weighed, `unidades` is 48.5, the difference −1.5 and the percentage −3, kept to one decimal.
  return {
    declarado,
    pesable,
    pesoReal,
    unidades: pesoReal || declarado,
    diferenciaPeso: redondearCantidad(diferencia),
    diferenciaPct: diferencia === 0 ? 0 : Math.round((diferencia / declarado) * 1000) / 10,
  };
}

function calcularMinimo(
  f: FormularioProducto,
  piramide: Piramide,
  factor: Cantidad,
  med: UnidadMedida,
  diasCobertura: number,
): Minimo {
  const ventaDiaria = numeroNoNegativo(f.ventaDiaria);
  let minimoAuto = 0;
  let razonMinimo: string | null = null;
  if (ventaDiaria > 0) {
    // Se redondea antes de subir al entero: 1.1 × 10 son 11 piezas, no 12.
    const cubre = redondearCantidad(ventaDiaria * diasCobertura);
    // A product that sells gets a minimum above zero even when coverage is 0 days: 0.1 if its unit
    // can be split, 1 if not. Selling 0.3 a day for 4 days covers 1.2, which becomes 2 whole
    // pieces.
    minimoAuto = med.fracciona ? Math.max(0.1, cubre) : Math.max(1, Math.ceil(cubre));
    razonMinimo = `${ventaDiaria} ${med.corta} al día por ${contarCon(diasCobertura, 'día')} de cobertura`;
  } else if (!llegaSuelto(piramide) && factor > 0) {
    // Without daily sales to go by, the minimum is the content of one purchase unit.
    minimoAuto = factor;
    razonMinimo = `lo que trae ${unaUnidad(f.unidadCompra)}`;
  }
  const hayAuto = minimoAuto > 0;
  // With the switch on but nothing to calculate from, the typed minimum is used instead.
  const minimoFinal = f.minimoAuto && hayAuto ? minimoAuto : numeroNoNegativo(f.minimo);
  return { ventaDiaria, minimoAuto, razonMinimo, hayAuto, minimoFinal };
}

export function calcularProductoCompleto(
  f: FormularioProducto,
  config?: Partial<Pick<ConfigTienda, 'precios' | 'inventario'>> | null,
): CalculoProducto {
  // An unrecognised base becomes 'pieza', so the lookups by base further down receive a known
  // unit.
  const base = esUnidadBase(f.base) ? f.base : 'pieza';
  const med = unidadDe(base);
  const piramide = piramideDeCompra({
    unidadCompra: f.unidadCompra,
    contiene: numeroNoNegativo(f.contiene),
    unidadContenido: f.unidadContenido,
    unidadBase: base,
  });
  const factor = piramide.ok ? piramide.factor : 0;
  const existencia = contarExistencia(f, piramide, factor, med);

  const total = numeroNoNegativo(f.pagado);
  const { unidades } = existencia;
  // The cost is spread over what really arrived: 970 paid for 48.5 kilos is 20 per kilo, not the
  // 19.40 that the declared 50 would give.
  const costoUnitario = unidades > 0 ? redondearPesos(total / unidades) : 0;
  const margenObjetivo = config?.precios?.margenObjetivo ?? 0;
  const precioSugerido = precioParaMargen(costoUnitario, margenObjetivo);
  // The order matters from here on: half and quarter derive from the final price, typed or
  // suggested, so 45 gives 22.50 and 11.25 unless those parts were touched.
  const precio = f.precioTocado ? numeroNoNegativo(f.precio) : precioSugerido;
  const medio = f.medioTocado ? numeroNoNegativo(f.medio) : redondearPesos(precio / 2);
  const cuarto = f.cuartoTocado ? numeroNoNegativo(f.cuarto) : redondearPesos(precio / 4);

  const formas = formasDeVenta(f, { base, factor, precio, costoUnitario });
  const formasValidas = formas.filter((forma) => !forma.vacia && !forma.problema);
  const permitidos = new Set(modosParaUnidad(base).map((m) => m.id));
  // Modes chosen before a change of base may not apply to the new one. `filter` returns a new
  // array, so the `unshift` below doesn't alter the form.
  const modos = f.modos.filter((modo) => permitidos.has(modo));
  const propio = MODO_POR_BASE[base];
  // Valid sale forms need the base unit's own mode beside them, so it is put first when missing.
  if (formasValidas.length > 0 && !modos.includes(propio)) modos.unshift(propio);

  const conPrecio = precio > 0 || puedeIrSinPrecio(base, modos);
  // `valido` looks at `formas`, not `formasValidas`: a form with a problem is left out of
  // `opciones` and still blocks saving, while a blank one without a problem doesn't.
  return {
    base,
    med,
    compra: unidadDe(f.unidadCompra),
    piramide,
    factor,
    ...existencia,
    total,
    costoUnitario,
    margenObjetivo,
    precioSugerido,
    precio,
    margen: margenDe(precio, costoUnitario),
    bajoObjetivo: costoUnitario > 0 && bajoObjetivo({ precio, costo: costoUnitario }, margenObjetivo),
    medio,
    cuarto,
    ...calcularMinimo(f, piramide, factor, med, config?.inventario?.diasCobertura ?? 0),
    formas,
    formasValidas,
    modos,
    opciones: [
      ...opcionesDeVenta({ base, modos, precio, medio, cuarto, costoUnitario }),
      ...formasValidas.map((forma) => opcionDeForma(base, forma)),
    ],
    valido:
      f.nombre.trim() !== '' &&
      unidades > 0 &&
      total > 0 &&
      conPrecio &&
      modos.length > 0 &&
      formas.every((forma) => !forma.problema),
  };
}

/**
 * Doesn't check `valido`; the caller decides whether the result may be saved.
 */
export function productoDeFormularioCompleto(f: FormularioProducto, c: CalculoProducto): ProductoNuevo {
  const { base, piramide, factor, costoUnitario, modos } = c;
  const compra = piramide.ok ? piramide : null;
  const desde = numeroNoNegativo(f.mayoreoDesde);
  // Rounded before the test for a positive price, so 0.004 becomes 0 and no wholesale price is
  // stored.
  const precioMayoreo = redondearPesos(numeroNoNegativo(f.mayoreoPrecio));
  // The purchase price is rebuilt from the unit cost: 480 paid for 2 boxes of 24 gives 10 per
  // piece and 240 per box. Without a factor the whole payment is stored. Half and quarter prices
  // are saved only when typed; a derived one is stored as null.
  return {
    nombre: f.nombre.trim(),
    codigo: f.codigo.trim() || null,
    categoria: f.categoria,
    sub: f.sub || null,
    proveedorId: f.proveedorId || null,
    compra: {
      unidad: compra?.unidadCompra ?? f.unidadCompra,
      unidadContenido: compra?.unidadContenido ?? null,
      contiene: compra?.contiene ?? null,
      precioUnidad: redondearPesos(factor > 0 ? costoUnitario * factor : c.total),
      pesoVariable: c.pesable,
    },
    inventario: { unidadBase: base, factorConversion: factor },
    venta: {
      unidadBase: base,
      modos,
      opciones: c.opciones,
      formas: c.formasValidas.map(({ id, nombre, cantidadBase, precio, aprox }) => ({
        id,
        nombre,
        cantidadBase,
        precio,
        aprox,
      })),
    },
    ...camposDeUnidad(base),
    modosVenta: tokensDeModos(modos),
    costo: costoUnitario,
    costoProveedor: costoUnitario,
    precio: redondearPesos(c.precio),
    precioMedio: f.medioTocado ? redondearPesos(c.medio) : null,
    precioCuarto: f.cuartoTocado ? redondearPesos(c.cuarto) : null,
    stock: c.unidades,
    pesaje: c.pesoReal > 0 ? { declarado: c.declarado, pesado: c.pesoReal } : null,
    minimo: c.minimoFinal,
    ventaDiaria: c.ventaDiaria,
    empaque:
      !llegaSuelto(piramide) && factor > 0
        ? { nombre: c.compra.singular, contiene: redondearCantidad(factor) }
        : null,
    mayoreo: f.mayoreoActivo && desde > 0 && precioMayoreo > 0 ? { desde, precio: precioMayoreo } : null,
  };
}

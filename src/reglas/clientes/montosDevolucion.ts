import {
  aCentavos,
  aMilesimas,
  aPesos,
  cantidadPositiva,
  cifraPositiva,
  dividirRedondeando,
  importeDeCantidad,
  redondearCantidad,
} from '../../base/dinero.ts';
import type { Producto } from '../../base/tipos/catalogo.ts';
import type { Cantidad, Centavos, Escrito, Pesos, UnidadBase } from '../../base/tipos/comunes.ts';
import type { DestinoDevuelto, SolucionDevolucion } from '../../base/tipos/devoluciones.ts';
import type { Proveedor } from '../../base/tipos/proveedores.ts';
import type { LineaVenta, Venta } from '../../base/tipos/ventas.ts';
import { costoDeCantidad } from '../existencias/valor.ts';
import { unidadBaseProducto } from '../productos/unidades.ts';

/** Cuánto vale lo que un cliente trae de vuelta y qué dinero mueve. */

export interface OrigenDevolucion {
  venta: Venta;
  /** El renglón del ticket. */
  i: number;
  /** Lo que ya se devolvió de ese renglón. */
  ya: Cantidad;
  queda: Cantidad;
  /** Lo que el cliente sigue debiendo de esa venta. */
  fiado: Pesos;
}

export type LugarDelDinero = 'cajon' | 'fuera';

/** El formulario: lo tecleado se guarda como texto y se lee cada vez que se usa. */
export interface DatosDevolucion {
  prod: Producto | null;
  /** null cuando no trae ticket: entonces vale a precio de hoy. */
  origen: OrigenDevolucion | null;
  cantidad: Escrito<Cantidad>;
  motivoId: string | null;
  otro: string;
  motivoTexto: string;
  destino: DestinoDevuelto | null;
  proveedor: Pick<Proveedor, 'id' | 'nombre'> | null;
  solucion: SolucionDevolucion | null;
  /** null mientras valga lo propuesto. */
  monto: Escrito<Pesos>;
  nuevo: Producto | null;
  cantidadNueva: Escrito<Cantidad>;
  caja: LugarDelDinero | null;
  cajaAbierta?: boolean;
  /** Lo que se puede entregar de `nuevo`. */
  libreNuevo?: Cantidad;
  cliente: string;
}

export interface MontosDevolucion {
  base: UnidadBase;
  /** Hoy el producto se cuenta en otra unidad. */
  otraUnidad: boolean;
  q: Cantidad | null;
  valorC: Centavos;
  costoC: Centavos;
  /** El costo que vuelve a ser existencia; la merma no lo recupera. */
  recuperadoC: Centavos;
  propuesto: Pesos;
  montoC: Centavos | null;
  qN: Cantidad | null;
  nuevoC: Centavos;
  costoNuevoC: Centavos;
  difC: Centavos;
  /** Se lleva lo mismo y en la misma cantidad. */
  parejo: boolean;
  mismo: boolean;
  /** Lo que le toca al cliente. */
  favorC: Centavos;
  /** Lo que paga de más por el cambio. */
  cobroC: Centavos;
  /** La parte de `favorC` que baja lo que debe; el resto se le da en dinero. */
  deudaC: Centavos;
  dineroC: Centavos;
}

export const lineaDevuelta = (origen: OrigenDevolucion | null): LineaVenta | undefined =>
  origen?.venta.lineas[origen.i];

/** Se vendió por pieza y hoy va por kilo, o al revés: lo devuelto no se puede sumar a lo que hay. */
export const cambioDeUnidad = (linea: LineaVenta | undefined, prod: Producto | null): boolean =>
  !!linea?.unidad && prod !== null && linea.unidad !== prod.unidad;

/** En qué se dice lo que se vendió en ese renglón. */
export const baseDeLoVendido = (linea: LineaVenta | undefined, prod: Producto | null): UnidadBase =>
  unidadBaseProducto(cambioDeUnidad(linea, prod) ? linea : (prod ?? linea));

/** Lo que le toca a una devolución parcial: las partes de un renglón siempre suman el renglón exacto. */
export function prorrateoDeRenglon(
  centavos: Centavos,
  cantidad: Cantidad,
  yaAntes: Cantidad,
  yaDespues: Cantidad,
): Centavos {
  const acumulado = (ya: Cantidad) => dividirRedondeando(centavos * aMilesimas(ya), aMilesimas(cantidad));
  return acumulado(yaDespues) - acumulado(yaAntes);
}

const SIN_MONTOS: Omit<MontosDevolucion, 'base' | 'otraUnidad'> = {
  q: null,
  valorC: 0,
  costoC: 0,
  recuperadoC: 0,
  propuesto: 0,
  montoC: null,
  qN: null,
  nuevoC: 0,
  costoNuevoC: 0,
  difC: 0,
  parejo: false,
  mismo: false,
  favorC: 0,
  cobroC: 0,
  deudaC: 0,
  dineroC: 0,
};

export function montosDevolucion(datos: DatosDevolucion): MontosDevolucion {
  const linea = lineaDevuelta(datos.origen);
  const unidades = {
    base: baseDeLoVendido(linea, datos.prod),
    otraUnidad: cambioDeUnidad(linea, datos.prod),
  };
  const q = cantidadPositiva(datos.cantidad);
  if (q === null) return { ...SIN_MONTOS, ...unidades };
  const { valorC, costoC } = valorDevuelto(datos, q);
  const cifras = {
    ...SIN_MONTOS,
    ...unidades,
    q,
    valorC,
    costoC,
    recuperadoC: datos.destino === 'merma' ? 0 : costoC,
    propuesto: aPesos(valorC),
    ...(datos.solucion === 'dinero' && montosDeReembolso(datos, valorC)),
    ...(datos.solucion === 'cambio' && montosDeCambio(datos, q, valorC)),
  };
  const deudaC = Math.min(cifras.favorC, aCentavos(datos.origen?.fiado));
  return { ...cifras, deudaC, dineroC: cifras.favorC - deudaC };
}

function valorDevuelto({ prod, origen }: DatosDevolucion, q: Cantidad) {
  const costoDeHoyC = aCentavos(costoDeCantidad(prod, q));
  if (!origen) return { valorC: importeDeCantidad(aCentavos(prod?.precio), q), costoC: costoDeHoyC };
  const linea = lineaDevuelta(origen);
  const vendida = redondearCantidad(linea?.cantidad);
  if (!linea || vendida <= 0) return { valorC: 0, costoC: costoDeHoyC };
  const parte = (pesos: Pesos) =>
    prorrateoDeRenglon(aCentavos(pesos), vendida, origen.ya, redondearCantidad(origen.ya + q));
  const aCostoDeHoy = origen.venta.sinCosto && !cambioDeUnidad(linea, prod);
  return { valorC: parte(linea.total), costoC: aCostoDeHoy ? costoDeHoyC : parte(linea.costo) };
}

function montosDeReembolso({ monto }: DatosDevolucion, valorC: Centavos) {
  const montoC = monto == null ? valorC : aCentavos(cifraPositiva(monto)) || null;
  return { montoC, favorC: montoC ?? 0 };
}

function montosDeCambio(datos: DatosDevolucion, q: Cantidad, valorC: Centavos) {
  const { prod, origen, nuevo, cantidadNueva } = datos;
  if (!nuevo) return {};
  const mismo = nuevo.id === prod?.id && !cambioDeUnidad(lineaDevuelta(origen), prod);
  const qN = cantidadPositiva(cantidadNueva);
  if (qN === null) return { mismo };
  const parejo = mismo && qN === q;
  const nuevoC = parejo ? valorC : importeDeCantidad(aCentavos(nuevo.precio), qN);
  const difC = nuevoC - valorC;
  return {
    mismo,
    qN,
    parejo,
    nuevoC,
    costoNuevoC: aCentavos(costoDeCantidad(nuevo, qN)),
    difC,
    favorC: Math.max(0, -difC),
    cobroC: Math.max(0, difC),
  };
}

/** Lo que saldría del cajón, para compararlo con lo que hay en él. */
export const dineroDelCajon = (
  { dineroC }: Pick<MontosDevolucion, 'dineroC'>,
  caja: LugarDelDinero | null,
): Pesos => (caja === 'cajon' ? aPesos(dineroC) : 0);

import { aMilesimas, leerNumero, pesosPositivos, redondearCantidad } from '../../base/dinero.ts';
import { escribirCantidad } from '../../base/formatos.ts';
import type { FormaVenta, Producto } from '../../base/tipos/catalogo.ts';
import type { Cantidad, Escrito, Firma, Pesos } from '../../base/tipos/comunes.ts';
import type { Cancelacion, FormaElegida, LineaTicket } from '../../base/tipos/ventas.ts';
import { formasOfrecidas } from './formasDeVenta.ts';
import { calcularLinea, pactadoAManual, recortarNombreForma } from './linea.ts';

/** Los renglones que quedan (los mismos si nada cambió) y lo que hay que decirle a quien cobra. */
export interface CambioDeTicket {
  lineas: LineaTicket[];
  aviso: string | null;
}

export interface OpcionesDeAgregar {
  /** Una de las suyas: cuánto lleva y cuánto cuesta lo dice el producto. */
  forma?: (Pick<FormaVenta, 'nombre'> & Partial<FormaVenta>) | null;
  /** "Deme veinte pesos de…". */
  montoFijo?: Pesos | null;
  precioManual?: Pesos | null;
}

/** El precio por unidad con que se pide agregar, o null si va al suyo. Una forma de venta ya trae precio. */
export const precioPedido = ({ forma, precioManual }: OpcionesDeAgregar): Pesos | null =>
  forma ? null : pesosPositivos(precioManual);

/**
 * La venta se llama como el primer renglón de su ticket. Así se sabe si un ticket que volvió después de un
 * apagón alcanzó a cobrarse, aunque no haya dado tiempo de anotar nada más.
 */
export const idDeVenta = ([primero]: readonly Pick<LineaTicket, 'uid'>[]): string =>
  primero ? `v_${primero.uid.replace(/^l_/, '')}` : '';

const esNormal = (linea: LineaTicket): boolean =>
  linea.precioManual == null && linea.montoFijo == null && !linea.forma;

/** Si la cambiaron mientras el ticket estaba abierto, lo que ya llevaba se queda como se pidió. */
const esLaMismaForma = (una: FormaElegida | null | undefined, otra: FormaElegida): boolean =>
  una?.id === otra.id && una.cantidadBase === otra.cantidadBase && una.precio === otra.precio;

/** Suma al renglón que cumple, o agrega uno nuevo al final. */
function juntar(
  lineas: LineaTicket[],
  nueva: LineaTicket,
  esLaMisma: (linea: LineaTicket) => boolean,
): LineaTicket[] {
  const i = lineas.findIndex((l) => l.productoId === nueva.productoId && esLaMisma(l));
  return i < 0
    ? [...lineas, nueva]
    : lineas.map((l, j) =>
        j === i ? { ...l, cantidad: redondearCantidad(l.cantidad + nueva.cantidad) } : l,
      );
}

function leerForma(forma: FormaVenta): FormaElegida | null {
  const cantidadBase = redondearCantidad(leerNumero(forma.cantidadBase) ?? 0);
  const precio = pesosPositivos(forma.precio);
  const nombre = recortarNombreForma(forma.nombre);
  return cantidadBase > 0 && precio ? { id: String(forma.id || nombre), nombre, cantidadBase, precio } : null;
}

/**
 * Agrega un producto. `libre` es lo que todavía se puede vender de él: una cantidad mayor se recorta, y una
 * forma de venta que no cabe entera no se agrega.
 */
export function agregarAlTicket(
  lineas: LineaTicket[],
  producto: Producto,
  cantidad: Escrito<Cantidad>,
  opciones: OpcionesDeAgregar,
  { libre, deBaja, uid }: { libre: Cantidad; deBaja: boolean; uid: string },
): CambioDeTicket {
  const sinCambio = (aviso: string | null = null): CambioDeTicket => ({ lineas, aviso });
  const { nombre } = producto;
  const pedida = redondearCantidad(leerNumero(cantidad) ?? 0);
  const pideMonto = opciones.montoFijo != null;
  const montoPedido = pesosPositivos(opciones.montoFijo);
  if ((!opciones.forma && pedida <= 0) || (pideMonto && !montoPedido)) return sinCambio();
  if (deBaja) return sinCambio(`${nombre} está dado de baja: ya no se vende.`);
  if (libre <= 0) return sinCambio(`Ya no queda ${nombre} en el inventario`);

  const linea: LineaTicket = {
    uid,
    productoId: producto.id,
    cantidad: Math.min(pedida, libre),
    precioManual: null,
    montoFijo: null,
  };

  if (opciones.forma) {
    const { id, nombre: pedidaPor } = opciones.forma;
    const suya = formasOfrecidas(producto).find((f) => (id ? f.id === id : f.nombre === pedidaPor));
    if (!suya) return sinCambio(`${nombre} no se vende por ${pedidaPor}.`);
    const forma = leerForma(suya);
    if (!forma) return sinCambio();
    if (forma.cantidadBase > libre) {
      return sinCambio(`No alcanza para ${forma.nombre}: quedan ${escribirCantidad(libre)} de ${nombre}`);
    }
    const conForma = { ...linea, cantidad: forma.cantidadBase, forma };
    return { lineas: juntar(lineas, conForma, (l) => esLaMismaForma(l.forma, forma)), aviso: null };
  }

  const recortada = pedida > libre;
  const nueva: LineaTicket = {
    ...linea,
    precioManual: precioPedido(opciones),
    // Veinte pesos de queso que ya no alcanza se cobran por lo que sí hay.
    montoFijo: recortada ? null : montoPedido,
  };
  return {
    lineas: esNormal(nueva) ? juntar(lineas, nueva, esNormal) : [...lineas, nueva],
    aviso: recortada ? `Solo quedan ${escribirCantidad(libre)} de ${nombre}` : null,
  };
}

const reemplazar = (lineas: LineaTicket[], nueva: LineaTicket): LineaTicket[] =>
  lineas.map((l) => (l.uid === nueva.uid ? nueva : l));

export const quitarDelTicket = (lineas: LineaTicket[], uid: string): LineaTicket[] =>
  lineas.filter((l) => l.uid !== uid);

/** Cambia la cantidad de un renglón; con 0 se quita. `libre` no cuenta lo que ya lleva ese renglón. */
export function cambiarCantidad(
  lineas: LineaTicket[],
  uid: string,
  cantidad: Escrito<Cantidad>,
  { libre, nombre = 'producto' }: { libre: Cantidad; nombre?: string },
): CambioDeTicket {
  const linea = lineas.find((l) => l.uid === uid);
  const pedida = leerNumero(cantidad);
  if (!linea || pedida === null) return { lineas, aviso: null };

  const base = linea.forma?.cantidadBase ?? 0;
  const nueva = base > 0 ? enFormasEnteras(pedida, base) : Math.max(0, redondearCantidad(pedida));
  const cabe = base > 0 ? formasQueCaben(libre, base) : libre;
  const quedan = escribirCantidad(libre);
  const aviso =
    nueva <= cabe
      ? null
      : base > 0
        ? `No hay para más ${linea.forma?.nombre}: quedan ${quedan} de ${nombre}`
        : `No hay más ${nombre}: el máximo es ${quedan}`;
  return { lineas: conCantidad(lineas, linea, Math.min(nueva, cabe)), aviso };
}

const enFormasEnteras = (cantidad: Cantidad, base: Cantidad): Cantidad =>
  redondearCantidad(Math.max(0, Math.round(cantidad / base)) * base);

/** Cuánto cabe en `libre` sin partir la forma de venta. */
export const formasQueCaben = (libre: Cantidad, base: Cantidad): Cantidad =>
  (Math.floor(aMilesimas(libre) / aMilesimas(base)) * aMilesimas(base)) / 1000;

/** Los renglones con otra cantidad en uno. Si de verdad cambia, el monto fijo deja de valer. */
export function conCantidad(lineas: LineaTicket[], linea: LineaTicket, cantidad: Cantidad): LineaTicket[] {
  if (cantidad === linea.cantidad) return lineas;
  if (cantidad <= 0) return quitarDelTicket(lineas, linea.uid);
  return reemplazar(lineas, { ...pactadoAManual(linea), cantidad });
}

/** Precio por unidad escrito a mano; con null vuelve el de lista. */
export function ponerPrecioManual(lineas: LineaTicket[], uid: string, precio: Escrito<Pesos>): LineaTicket[] {
  const linea = lineas.find((l) => l.uid === uid);
  const precioManual = precio === null ? null : pesosPositivos(precio);
  if (!linea || (precio !== null && precioManual === null)) return lineas;
  return reemplazar(lineas, { ...linea, precioManual, montoFijo: null, pactado: false });
}

/** Un precio acordado por todo el renglón. Una forma de venta ya tiene el suyo. */
export function pactarTotal(lineas: LineaTicket[], uid: string, monto: Escrito<Pesos>): LineaTicket[] {
  const linea = lineas.find((l) => l.uid === uid);
  const montoFijo = pesosPositivos(monto);
  if (!linea || linea.forma || !montoFijo) return lineas;
  return reemplazar(lineas, { ...linea, montoFijo, pactado: true, precioManual: null });
}

/** Lo que queda anotado de un renglón quitado en caja. */
export const armarCancelacion = (
  linea: LineaTicket,
  producto: Producto,
  datos: Firma & { id: string; ahora: Date; motivo?: string },
): Cancelacion => ({
  id: datos.id,
  hora: datos.ahora,
  producto: producto.nombre,
  cantidad: linea.cantidad,
  unidad: producto.unidad,
  monto: calcularLinea(linea, producto, datos.ahora.getTime()).total,
  motivo: datos.motivo ?? 'Quitado en caja',
  empleado: datos.empleado,
  empleadoId: datos.empleadoId ?? null,
});

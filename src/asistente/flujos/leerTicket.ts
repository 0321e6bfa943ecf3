import { redondearCantidad, redondearPesos } from '../../base/dinero.ts';
import { escribirCantidad } from '../../base/formatos.ts';
import type { FormaVenta, Producto } from '../../base/tipos/catalogo.ts';
import type { Cantidad, IdDe, Pesos } from '../../base/tipos/comunes.ts';
import type { LineaTicket } from '../../base/tipos/ventas.ts';
import { buscarFormaDeVenta, cantidadPorDinero } from '../../reglas/ventas/formasDeVenta.ts';
import { ticketsSoloEnEspera } from '../../reglas/ventas/tickets.ts';
import type { ContextoFlujo } from '../../ui/compartido/guiado/contexto.ts';
import { leerCantidad, leerDecimal, textoDe } from '../../ui/compartido/guiado/lecturas.ts';

/** Lo que se pide del ticket abierto, y lo que eso quiere decir. */

export type DatosTicket = {
  productoId: IdDe<'producto'> | null;
  cantidad: string;
  /** Por cada uno, solo en este ticket. */
  precio: string;
  /** "Deme veinte pesos de…" */
  pesos: string;
  forma: string;
  /** La cantidad es con cuántos se queda, no cuántos se agregan. */
  exacta: boolean;
  quitar: boolean;
  vaciar: boolean;
  espera: 'poner' | 'retomar' | null;
};

export type AccionDeTicket = 'esperar' | 'retomar' | 'vaciar' | 'quitar' | 'dejar' | 'precio' | 'agregar';

export interface TicketDerivado {
  accion: AccionDeTicket;
  p: Producto | null;
  /** Cuántos lleva el ticket abierto. */
  renglones: number;
  enEspera: number;
  /** Los de ese producto, y de ellos el que se vende suelto. */
  lineas: readonly LineaTicket[];
  linea: LineaTicket | null;
  forma: FormaVenta | null;
  pesos: Pesos;
  precio: Pesos | null;
  n: Cantidad;
  /** Lo que se puede agregar todavía. */
  libre: Cantidad;
}

/** Los renglones de un producto. Un regalo es de su promoción. */
export const lineasDe = (carrito: readonly LineaTicket[], productoId?: IdDe<'producto'>): LineaTicket[] =>
  carrito.filter((linea) => linea.productoId === productoId && !linea.regaloDe);

export const lineaSuelta = (lineas: readonly LineaTicket[]): LineaTicket | null =>
  lineas.find(({ forma, montoFijo }) => !forma && montoFijo === null) ?? null;

function queSeHace(
  { espera, vaciar, quitar, exacta, cantidad }: DatosTicket,
  { linea, precio, pesos }: Pick<TicketDerivado, 'linea' | 'precio' | 'pesos'>,
): AccionDeTicket {
  if (espera) return espera === 'poner' ? 'esperar' : 'retomar';
  if (vaciar) return 'vaciar';
  if (quitar) return 'quitar';
  if (exacta && linea) return 'dejar';
  const soloElPrecio = precio && !textoDe(cantidad) && pesos === 0;
  return soloElPrecio && linea ? 'precio' : 'agregar';
}

export function leerTicket(datos: DatosTicket, ctx: ContextoFlujo): TicketDerivado {
  const { carrito, productos, disponible } = ctx;
  const p = productos.find(({ id }) => id === datos.productoId) ?? null;
  const lineas = lineasDe(carrito, p?.id);
  const linea = lineaSuelta(lineas);
  const forma = p && buscarFormaDeVenta(p, datos.forma);
  // Con una forma, el dinero no dice cuántas: se pregunta.
  const pesos = forma ? 0 : Math.max(0, redondearPesos(leerDecimal(datos.pesos)));
  const precio = Math.max(0, redondearPesos(leerDecimal(datos.precio))) || null;
  const dicha = forma ? leerDecimal(datos.cantidad) : (leerCantidad(datos.cantidad, p) ?? 0);
  const porDinero = p ? cantidadPorDinero(p, pesos) : 0;
  const accion = queSeHace(datos, { linea, precio, pesos });
  return {
    accion,
    p,
    renglones: carrito.length,
    enEspera: ticketsSoloEnEspera(ctx).length,
    lineas,
    linea,
    forma,
    pesos,
    precio,
    n: dicha > 0 ? redondearCantidad(dicha) : porDinero,
    libre: p ? disponible(p.id, accion === 'dejar' ? linea?.uid : null) : 0,
  };
}

/** "2 × Six", "1.5". */
export const cuantoDe = (n: Cantidad, forma: FormaVenta | null): string =>
  escribirCantidad(n) + (forma ? ` × ${forma.nombre}` : '');

import { diaDeMes } from '../../base/calendario.ts';
import { diasEntre, fechaDeClaveDia, sumarDias } from '../../base/fechas.ts';
import type { Producto } from '../../base/tipos/catalogo.ts';
import type { Cliente } from '../../base/tipos/clientes.ts';
import type { ClaveDia, Milisegundos } from '../../base/tipos/comunes.ts';
import type { Venta } from '../../base/tipos/ventas.ts';
import { unaVezPorCada } from '../../base/unaVezPorCada.ts';
import { textoParaBuscar } from '../palabras/textoBusqueda.ts';
import { buscarProductos, type EntradaIndiceProducto, indiceDeBusqueda } from '../productos/busqueda.ts';
import { NOMBRES_METODO_VENTA } from './devoluciones.datos.ts';
import { fiadoDeVenta } from './revisarDevolucion.ts';

/** Encontrar el ticket de un cliente por lo que recuerda: un producto, su nombre, el día. */

/** Un producto como se llamaba en el ticket, con el código que tiene hoy. */
export interface ProductoVendido {
  id: string;
  nombre: string;
  codigo: string;
}

const PRODUCTOS_POR_PALABRA = 500;

/** Se conservan por producto para que otra venta no obligue a preparar otra vez todo el índice. */
const yaPreparados = new WeakMap<Producto, Map<string, ProductoVendido>>();

function vendidoComo(nombre: string, id: string, producto: Producto | undefined): ProductoVendido {
  if (!producto) return { id, nombre, codigo: '' };
  const conEseNombre = yaPreparados.get(producto) ?? new Map<string, ProductoVendido>();
  yaPreparados.set(producto, conEseNombre);
  const vendido = conEseNombre.get(nombre) ?? { id, nombre, codigo: producto.codigo ?? '' };
  conEseNombre.set(nombre, vendido);
  return vendido;
}

export function indiceDeVendidos(
  ventas: readonly Venta[],
  productos: readonly Producto[],
): EntradaIndiceProducto<ProductoVendido>[] {
  const porId = new Map(productos.map((p) => [p.id, p]));
  const nombresVistos = new Map<string, Set<string>>();
  const vendidos: ProductoVendido[] = [];
  for (const { lineas } of ventas)
    for (const { productoId, nombre } of lineas ?? []) {
      const nombres = nombresVistos.get(productoId);
      if (nombres?.has(nombre)) continue;
      if (nombres) nombres.add(nombre);
      else nombresVistos.set(productoId, new Set([nombre]));
      vendidos.push(vendidoComo(nombre, productoId, porId.get(productoId)));
    }
  return indiceDeBusqueda(vendidos);
}

export interface CoincidenciaTicket {
  venta: Venta;
  /** Cuántas palabras coinciden. */
  puntos: number;
  completo: boolean;
  /** Los renglones que coinciden, primero los que traen más de lo escrito. */
  marcadas: Set<number>;
  ms: Milisegundos;
}

interface BusquedaDeTickets {
  /** De la más nueva a la más vieja. */
  ventas: readonly Venta[];
  indice: readonly EntradaIndiceProducto<ProductoVendido>[];
  clientes: readonly Cliente[];
  consulta: string;
  dia?: ClaveDia | null;
  limite?: number;
}

/** Lo que una palabra encuentra. */
interface Hallazgo {
  clientes: Set<string>;
  productos: Set<string>;
}

export function buscarTickets(busqueda: BusquedaDeTickets): CoincidenciaTicket[] {
  const { ventas, indice, clientes, consulta, dia, limite = 30 } = busqueda;
  const hallazgos = textoParaBuscar(consulta)
    .split(' ')
    .filter(Boolean)
    .map((palabra) => buscarPalabra(palabra, indice, clientes));
  const esDelDia = dia ? filtroDeDia(dia) : () => true;
  // De cada puntaje bastan los primeros: los demás son más viejos.
  const porPuntos: CoincidenciaTicket[][] = Array.from({ length: hallazgos.length + 1 }, () => []);
  const completos = porPuntos[hallazgos.length]!;
  for (const venta of ventas) {
    if (completos.length >= limite) break;
    const hora = horaDeVenta(venta).getTime();
    if (!Array.isArray(venta.lineas) || !esDelDia(hora)) continue;
    const marcadas = new Set<number>();
    const puntos = hallazgos.filter((h) => coincide(venta, h, marcadas)).length;
    if (puntos === 0 && hallazgos.length > 0) continue;
    const iguales = porPuntos[puntos]!;
    if (iguales.length < limite)
      iguales.push({ venta, puntos, completo: puntos === hallazgos.length, marcadas, ms: hora || 0 });
  }
  return porPuntos
    .flat()
    .sort((a, b) => b.puntos - a.puntos || b.ms - a.ms)
    .slice(0, limite)
    .map((c) => ({ ...c, marcadas: deMayorAMenor(c, hallazgos) }));
}

/**
 * Alguien debe el primero, y el que sigue trae lo mismo de lo buscado y no es suyo: si lo que devuelven salió de ese, le
 * bajaría la deuda a quien no trajo nada.
 */
export const puedeSerDeOtro = (primero: CoincidenciaTicket, segundo?: CoincidenciaTicket): boolean =>
  fiadoDeVenta(primero.venta) > 0 &&
  segundo?.puntos === primero.puntos &&
  segundo.venta.clienteId !== primero.venta.clienteId;

/** "Coca 600" marca también a la de 2L del mismo ticket, pero no es la que se busca. */
function deMayorAMenor({ venta, marcadas }: CoincidenciaTicket, hallazgos: readonly Hallazgo[]): Set<number> {
  const palabras = (i: number) =>
    hallazgos.filter((h) => h.productos.has(venta.lineas[i]!.productoId)).length;
  return new Set([...marcadas].sort((a, b) => palabras(b) - palabras(a) || a - b));
}

const nombrePreparado = unaVezPorCada((cliente: Cliente) => textoParaBuscar(cliente.nombre));

function buscarPalabra(
  palabra: string,
  indice: BusquedaDeTickets['indice'],
  clientes: readonly Cliente[],
): Hallazgo {
  const seLlaman = clientes.filter((c) => nombrePreparado(c).includes(palabra));
  let productos = buscarProductos(indice, palabra, PRODUCTOS_POR_PALABRA);
  // Si es el nombre de un cliente, lo que solo suena parecido ("Beto", "Cheetos") taparía sus tickets.
  if (seLlaman.length > 0) productos = productos.filter((p) => textoParaBuscar(p.nombre).includes(palabra));
  return { clientes: new Set(seLlaman.map((c) => c.id)), productos: new Set(productos.map((p) => p.id)) };
}

function coincide(venta: Venta, { clientes, productos }: Hallazgo, marcadas: Set<number>): boolean {
  let coincide = venta.clienteId !== null && clientes.has(venta.clienteId);
  for (let i = 0; i < venta.lineas.length; i++) {
    if (!productos.has(venta.lineas[i]!.productoId)) continue;
    marcadas.add(i);
    coincide = true;
  }
  return coincide;
}

function filtroDeDia(dia: ClaveDia): (hora: Milisegundos) => boolean {
  const desde = fechaDeClaveDia(dia);
  if (!desde) return () => false;
  const hasta = sumarDias(desde, 1).getTime();
  return (hora) => hora >= desde.getTime() && hora < hasta;
}

/** La hora como fecha, aunque venga todavía como la guarda la nube; inválida si falta. */
export function horaDeVenta({ hora }: { hora?: unknown }): Date {
  if (hora instanceof Date) return hora;
  if (typeof hora === 'object' && hora && 'toDate' in hora && typeof hora.toDate === 'function')
    return hora.toDate();
  return new Date(typeof hora === 'string' || typeof hora === 'number' ? hora : Number.NaN);
}

/** "Hoy · 03:05 p.m.", "5 de marzo · 03:05 p.m.". */
export function diaYHora(
  venta: { hora?: unknown },
  escribirHora: (fecha: Date) => string,
  ahora: Date,
): string {
  const hora = horaDeVenta(venta);
  if (Number.isNaN(hora.getTime())) return '';
  const hace = diasEntre(hora, ahora);
  const dia = hace <= 0 ? 'Hoy' : hace === 1 ? 'Ayer' : diaDeMes(hora);
  return `${dia} · ${escribirHora(hora)}`;
}

/** "Efectivo y Tarjeta". */
export const metodosDeVentaTexto = ({ pagos }: Pick<Venta, 'pagos'>): string =>
  [...new Set((pagos ?? []).map((p) => NOMBRES_METODO_VENTA[p.metodo] ?? p.metodo))]
    .filter(Boolean)
    .join(' y ');

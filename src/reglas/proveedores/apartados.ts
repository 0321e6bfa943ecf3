import { diaDeMes } from '../../base/calendario.ts';
import { leerNumero, pesosPorCantidad, redondearCantidad } from '../../base/dinero.ts';
import { DIA_MS } from '../../base/fechas.ts';
import type { Producto } from '../../base/tipos/catalogo.ts';
import type { Cantidad, IdDe, Milisegundos, Pesos } from '../../base/tipos/comunes.ts';
import type { EfectoDeApartado, Intercambio, Proveedor, Recepcion } from '../../base/tipos/proveedores.ts';
import type { CalculoMerma } from '../existencias/mermas.ts';
import { unidadBaseProducto } from '../productos/unidades.ts';
import { costoPorUnidad } from './llegada.ts';

/** Mercancía apartada para que un proveedor la cambie: cómo se arma, cuánto vale y cómo se deshace. */

/** En qué entrega llegó. Las recepciones de puro dinero, sin unidades, no trajeron nada. */
export function ultimaCompraDe(
  recepciones: readonly Recepcion[],
  productoId: IdDe<'producto'>,
  proveedorId?: IdDe<'proveedor'> | null,
): Recepcion | null {
  let ultima: Recepcion | null = null;
  for (const r of recepciones) {
    if (r.productoId !== productoId || r.unidades <= 0 || (proveedorId && r.proveedorId !== proveedorId))
      continue;
    if (!ultima || r.fecha > ultima.fecha) ultima = r;
  }
  return ultima;
}

/** "5 de marzo", o nada si la fecha no se entiende. */
export function fechaDeCompra(fecha: Date | number | string): string {
  const dia = new Date(fecha);
  return Number.isNaN(dia.getTime()) ? '' : diaDeMes(dia);
}

interface DatosDeApartado {
  id: string;
  prod: Producto;
  cantidad: Cantidad;
  /** Falta mientras la pantalla calcula cuánto vale sin que se haya elegido. */
  proveedor: Pick<Proveedor, 'id' | 'nombre'> | null;
  compra: Recepcion | null;
  ahora: Milisegundos;
}

export function armarIntercambio(datos: DatosDeApartado): Intercambio {
  const { id, prod, cantidad, proveedor, compra, ahora } = datos;
  const costo = (compra && costoPorUnidad(compra.total, compra.unidades)) ?? Math.max(0, prod.costo || 0);
  return {
    id,
    estado: 'pendiente',
    productoId: prod.id,
    nombre: prod.nombre,
    base: unidadBaseProducto(prod),
    cantidad: redondearCantidad(cantidad),
    proveedorId: proveedor?.id ?? '',
    proveedorNombre: proveedor?.nombre ?? '',
    compraId: compra?.id ?? null,
    costo,
    creado: ahora,
  };
}

interface ApartadoPorRevisar {
  calculo: Pick<CalculoMerma, 'problema'>;
  texto: string;
  libre: Cantidad;
  proveedor: Pick<Proveedor, 'id'> | null;
}

export function problemaDeApartado({ calculo, texto, libre, proveedor }: ApartadoPorRevisar): string | null {
  const sinEscribir = texto.trim() === '' || leerNumero(texto) === 0;
  if (calculo.problema) return sinEscribir && libre > 0 ? 'Escribe cuánto vas a regresar.' : calculo.problema;
  return proveedor ? null : 'Elige qué proveedor te lo cambia.';
}

export const intercambiosPendientes = (intercambios: readonly Intercambio[]): Intercambio[] =>
  intercambios.filter((i) => i.estado === 'pendiente');

/** Los pendientes de ese producto y, si se da, también los de ese proveedor. */
export const intercambiosPendientesDe = (
  intercambios: readonly Intercambio[],
  productoId: IdDe<'producto'>,
  proveedorId?: IdDe<'proveedor'> | null,
): Intercambio[] =>
  intercambiosPendientes(intercambios).filter(
    (i) => i.productoId === productoId || (!!proveedorId && i.proveedorId === proveedorId),
  );

/** Días completos que lleva esperando; sirve también para las devoluciones. */
export const diasApartado = (registro: { creado: Milisegundos }, ahora: Milisegundos): number =>
  Math.max(0, Math.floor((ahora - registro.creado) / DIA_MS));

export const valorDeApartado = ({ costo, cantidad }: Pick<Intercambio, 'costo' | 'cantidad'>): Pesos =>
  pesosPorCantidad(costo, cantidad);

export const efectoRegresoDeApartado = ({
  productoId,
  cantidad,
}: Intercambio): Required<Pick<EfectoDeApartado, 'regreso'>> => ({ regreso: { productoId, cantidad } });

export const efectoMermaDeApartado = (
  intercambio: Intercambio,
): Required<Pick<EfectoDeApartado, 'merma'>> => ({
  merma: {
    productoId: intercambio.productoId,
    cantidad: intercambio.cantidad,
    perdida: valorDeApartado(intercambio),
    motivo: 'El proveedor no lo cambió',
  },
});

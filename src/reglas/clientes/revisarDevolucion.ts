import { aCentavos, aPesos, enterosSiPieza, leerNumero, redondearCantidad } from '../../base/dinero.ts';
import { formatearCantidad, formatearCentavos, formatearPesos } from '../../base/formatos.ts';
import type { Cantidad, Centavos, Pesos } from '../../base/tipos/comunes.ts';
import type { DestinoDevuelto, Devolucion, DevolucionDeTicket } from '../../base/tipos/devoluciones.ts';
import type { LineaVenta, Venta } from '../../base/tipos/ventas.ts';
import { unidadBaseProducto } from '../productos/unidades.ts';
import {
  DESTINOS_DEVUELTO,
  MOTIVOS_DEVOLUCION,
  type MotivoDevolucion,
  SOLUCIONES_DEVOLUCION,
  TICKET_PERDONADO,
} from './devoluciones.datos.ts';
import {
  type DatosDevolucion,
  type LugarDelDinero,
  type MontosDevolucion,
  montosDevolucion,
  type OrigenDevolucion,
} from './montosDevolucion.ts';

/** Qué se puede devolver de un ticket y qué le falta al formulario. */

export interface RenglonDevolvible {
  linea: LineaVenta;
  i: number;
  ya: Cantidad;
  queda: Cantidad;
}

export function renglonesDevolvibles(venta: Venta, devoluciones: readonly Devolucion[]): RenglonDevolvible[] {
  const deEstaVenta = devoluciones.filter(
    (d): d is DevolucionDeTicket => d.estado !== undefined && d.ventaId === venta.id,
  );
  return venta.lineas.map((linea, i) => {
    const delRenglon = deEstaVenta.filter((d) => d.linea === i);
    const ya = redondearCantidad(delRenglon.reduce((suma, d) => suma + d.cantidad, 0));
    return { linea, i, ya, queda: Math.max(0, redondearCantidad(linea.cantidad - ya)) };
  });
}

/** Lo que dos cajas sin verse devolvieron del mismo renglón, y pasa de lo que se vendió. `id`: la última. */
export function devueltoDeMas(
  devoluciones: readonly Devolucion[],
  ventas: readonly Venta[],
): { id: string; nombre: string; deMas: Cantidad }[] {
  const porVenta = new Map<string, DevolucionDeTicket[]>();
  for (const d of devoluciones) {
    if (d.estado === undefined || !d.ventaId) continue;
    const suyas = porVenta.get(d.ventaId);
    if (suyas) suyas.push(d);
    else porVenta.set(d.ventaId, [d]);
  }
  const repetidas = new Map([...porVenta].filter(([, suyas]) => suyas.length > 1));
  if (repetidas.size === 0) return [];
  return ventas.flatMap((venta) => {
    const suyas = repetidas.get(venta.id);
    if (!suyas) return [];
    return renglonesDevolvibles(venta, suyas).flatMap(({ linea, i, ya }) => {
      const deMas = redondearCantidad(ya - linea.cantidad);
      const ultima = deMas > 0 && suyas.find((d) => d.linea === i);
      return ultima ? [{ id: ultima.id, nombre: ultima.nombre, deMas }] : [];
    });
  });
}

/** Una deuda perdonada ya no admite devolución: no hay dinero del cliente que regresar. */
export const ventaConPerdon = ({ perdonado }: Pick<Venta, 'perdonado'>): boolean => aCentavos(perdonado) > 0;

/** Lo que el cliente sigue debiendo de esa venta. */
export const fiadoDeVenta = ({ clienteId, fiado }: Pick<Venta, 'clienteId' | 'fiado'>): Pesos =>
  clienteId ? aPesos(Math.max(0, aCentavos(fiado))) : 0;

/** De dónde conviene regresar el dinero: de donde entró. null cuando no se puede saber. */
export function cajaSugerida({ pagos }: Pick<Venta, 'pagos'>, cajaAbierta: boolean): LugarDelDinero | null {
  const metodos = (pagos ?? []).map((p) => p.metodo).filter((m) => m !== 'fiado');
  if (metodos.length === 0) return null;
  if (!metodos.includes('efectivo')) return 'fuera';
  return cajaAbierta && metodos.every((m) => m === 'efectivo') ? 'cajon' : null;
}

export const motivoDevolucion = (id: unknown): MotivoDevolucion | null =>
  MOTIVOS_DEVOLUCION.find((m) => m.id === id) ?? null;

export const textoMotivoDevolucion = (id: unknown, otro = ''): string =>
  id === 'otro' ? otro.trim() : (motivoDevolucion(id)?.texto ?? '');

/** Lo que elige quien contesta todo con Enter: lo que venía mal no regresa a la venta sin que alguien lo decida. */
export const destinoSugerido = (motivoId: unknown): DestinoDevuelto =>
  motivoDevolucion(motivoId)?.noVendible ? 'merma' : 'estante';

/** Solo avisa: a veces el cliente dice que venía mal y está bueno. */
export const avisoDeEstante = (motivoId: unknown, destino: unknown): string | null =>
  destino === 'estante' && motivoDevolucion(motivoId)?.noVendible
    ? 'Dijiste que venía mal: revísalo bien antes de ponerlo a la venta.'
    : null;

/** El primer problema del formulario, o null. */
export function revisarDevolucion(datos: DatosDevolucion): string | null {
  // Otra caja pudo perdonarlo con el formulario abierto: se dice antes de llenarlo.
  if (datos.origen && ventaConPerdon(datos.origen.venta)) return TICKET_PERDONADO;
  const montos = montosDevolucion(datos);
  return (
    problemaDeLoQueTrajo(datos, montos) ??
    problemaDeRespuestas(datos, montos) ??
    (datos.solucion === 'dinero' ? problemaDeReembolso(datos, montos) : null) ??
    (datos.solucion === 'cambio' ? problemaDeCambio(datos, montos) : null) ??
    problemaDeCaja(datos, montos)
  );
}

export function problemaDeLoQueTrajo(
  { cantidad, origen }: DatosDevolucion,
  { q, base }: MontosDevolucion,
): string | null {
  if (leerNumero(cantidad) === null && Number(cantidad) > 0) return 'Eso es mucho más de lo que se llevó.';
  if (q === null) return 'Escribe cuánto trajo de vuelta.';
  if (!enterosSiPieza(base, q)) return 'Lo que se vende por pieza va en enteros.';
  if (!origen || q <= origen.queda) return null;
  const queda = formatearCantidad(origen.queda, base);
  return origen.ya > 0
    ? `Solo se puede devolver ${queda}: lo demás ya se devolvió.`
    : `Solo se puede devolver ${queda}.`;
}

const estaEn = (lista: readonly { id: string }[], id: string | null) => lista.some((x) => x.id === id);

function problemaDeRespuestas(
  { prod, motivoId, otro, destino, proveedor, solucion }: DatosDevolucion,
  { otraUnidad }: MontosDevolucion,
) {
  if (!estaEn(MOTIVOS_DEVOLUCION, motivoId)) return 'Di por qué lo devuelve.';
  if (motivoId === 'otro' && !otro.trim()) return 'Escribe qué pasó.';
  if (!estaEn(DESTINOS_DEVUELTO, destino)) return 'Di qué pasa con el producto.';
  // Lo apartado vuelve después a la existencia, y ahí ya no se sabría cuánto es.
  if (otraUnidad && (destino === 'revision' || destino === 'proveedor'))
    return `${prod?.nombre} ya se cuenta de otra forma: elige «Vuelve al estante» o «Es merma».`;
  if (destino === 'proveedor' && !proveedor) return 'Elige qué proveedor lo recibe.';
  return estaEn(SOLUCIONES_DEVOLUCION, solucion) ? null : 'Di qué recibe el cliente.';
}

interface ComoSeDevuelve {
  opcion: string;
  /** "¿Cuánto le devuelves?", "Escribe cuánto le devuelves." */
  cuanto: string;
  nota: string;
  /** Por qué no puede ser más. */
  tope: string;
}

/** A quien no ha pagado no se le devuelve dinero: baja lo que debe de ese ticket, y solo el resto se le da. */
export function comoSeDevuelve(origen: OrigenDevolucion | null, valorC: Centavos): ComoSeDevuelve {
  const vale = formatearCentavos(valorC);
  if (origen && origen.fiado > 0) {
    const sobra = valorC > aCentavos(origen.fiado);
    return {
      opcion: sobra ? 'Le bajo lo que debe y le devuelvo el resto' : 'Le bajo lo que debe',
      cuanto: sobra ? 'es en total' : 'le bajas',
      nota: `En su ticket son ${vale}, y debe ${formatearPesos(origen.fiado)}.`,
      tope: `En su ticket son ${vale}: no puede ser más.`,
    };
  }
  return {
    opcion: 'Le devuelvo el dinero',
    cuanto: 'le devuelves',
    nota: origen ? `Pagó ${vale} por esto.` : `A precio de hoy son ${vale}.`,
    tope: `${origen ? 'Por esto pagó' : 'A precio de hoy son'} ${vale}: no le puedes devolver más.`,
  };
}

function problemaDeReembolso({ origen }: DatosDevolucion, { valorC, montoC }: MontosDevolucion) {
  if (valorC <= 0) return 'No pagó nada por esto: no hay dinero que devolverle.';
  const { cuanto, tope } = comoSeDevuelve(origen, valorC);
  if (montoC === null) return `Escribe cuánto ${cuanto}.`;
  return montoC > valorC ? tope : null;
}

function problemaDeCambio(
  { nuevo, destino, libreNuevo = 0 }: DatosDevolucion,
  { q, qN, mismo }: MontosDevolucion,
) {
  if (!nuevo) return 'Elige qué se lleva a cambio.';
  if (qN === null) return 'Escribe cuánto se lleva.';
  const base = unidadBaseProducto(nuevo);
  if (!enterosSiPieza(base, qN)) return 'Lo que se vende por pieza va en enteros.';
  const regresa = mismo && destino === 'estante' ? (q ?? 0) : 0;
  const hay = redondearCantidad(libreNuevo + regresa);
  if (qN <= hay) return null;
  return hay > 0
    ? `Solo quedan ${formatearCantidad(hay, base)} de ${nuevo.nombre}.`
    : `No hay ${nuevo.nombre} para entregarle.`;
}

function problemaDeCaja(
  { caja, cajaAbierta = true }: DatosDevolucion,
  { dineroC, cobroC }: MontosDevolucion,
) {
  if (dineroC <= 0 && cobroC <= 0) return null;
  if (!caja) return cobroC > 0 ? 'Di a dónde entra la diferencia.' : 'Di de dónde sale el dinero.';
  return caja === 'cajon' && !cajaAbierta
    ? 'La caja está cerrada: ábrela o elige «Sin tocar el cajón».'
    : null;
}

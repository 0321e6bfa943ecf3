/*
 * Decides whether a withdrawal can go ahead and describes what it will do. The check returns the
 * first problem found, going from stock held in tickets to the destination, the quantity and
 * finally the details of the exit. Building the exit record repeats none of those checks, so it
 * should run only after they pass, as previaRenglonBaja does. The remaining functions turn the
 * same quantities, costs, exchanges and promotions into sentences.
 */
import { cifraPositiva, enterosSiPieza, leerNumero, redondearCantidad } from '../../base/dinero.ts';
import { type ClaveDia, fechaDeClaveDia } from '../../base/fechas.ts';
import { formatearCantidad, formatearPesos } from '../../base/formatos.ts';
import type { Producto } from '../../base/tipos/catalogo.ts';
import type { Cantidad, Escrito, IdDe, Pesos, UnidadBase } from '../../base/tipos/comunes.ts';
import type { SalidaBaja } from '../../base/tipos/existencias.ts';
import type { Promocion } from '../../base/tipos/promociones.ts';
import type { Intercambio, Proveedor } from '../../base/tipos/proveedores.ts';
import { cuantasUnidades, unidadBaseProducto } from '../productos/unidades.ts';
import { productosDePromocion } from '../promociones/promocion.ts';
import { type DestinoBajaId, MOTIVOS_SALIDA, type ModoBajaId } from './bajas.datos.ts';
import { costoDeCantidad } from './valor.ts';

/** Lo que se escribe al dar de baja un producto o al darle salida a lo guardado. */
export interface BajaPorRevisar {
  base: UnidadBase;
  /** Lo que ningún ticket tiene apartado. */
  hay: Cantidad;
  apartado?: Cantidad;
  /** El producto ya estaba de baja: solo puede salir. */
  enSalida?: boolean;
  destino: DestinoBajaId | null;
  modoQueda?: ModoBajaId;
  guarda?: unknown;
  cantidad?: Escrito<Cantidad>;
  motivoId?: string | null;
  otro?: string;
  fecha?: ClaveDia;
  hoy: ClaveDia;
  responsable?: string;
  proveedorId?: IdDe<'proveedor'> | null;
}

/** Lo primero que falta o no cuadra, o null. */
export function revisarBaja(baja: BajaPorRevisar): string | null {
  const { base, hay, apartado = 0, enSalida = false, destino, modoQueda = 'todo' } = baja;
  // This goes before the empty-stock check: with 3 in stock and all 3 in a ticket, hay is 0, yet
  // the answer must point to the ticket rather than say nothing is left.
  if (apartado > 0) return 'Está en un ticket abierto: cóbralo o quítalo primero.';
  if (!(hay > 0)) {
    // Having no stock is a problem only when something is meant to leave; a product that merely
    // stops being sold passes with zero.
    const esperaSalida = enSalida || (destino !== null && destino !== 'queda');
    return esperaSalida ? 'Ya no queda nada de este producto.' : null;
  }
  if (!destino) return 'Di qué pasa con lo que queda.';
  // The quantity is settled first; the reason, supplier, date and person are looked at only once
  // it fits.
  if (destino !== 'queda') return problemaDeCantidadQueSale(baja) ?? problemaDeSalida(baja);
  return modoQueda === 'parte' ? problemaDeReserva(base, hay, baja.guarda) : null;
}

function problemaDeReserva(base: UnidadBase, hay: Cantidad, escrita: unknown): string | null {
  const guarda = leerNumero(escrita);
  // Zero is a valid answer here, meaning that everything keeps being sold, so only unreadable or
  // negative input is rejected.
  if (guarda === null || guarda < 0) {
    return `Escribe ${cuantasUnidades(base).toLowerCase()} dejas en almacén. Si no dejas nada, escribe 0.`;
  }
  const problema = problemaDeCantidad(base, hay, guarda);
  if (problema) return problema;
  // Keeping 5 of 5 leaves nothing to sell, which is the other mode. Both sides are rounded so that
  // a tiny decimal difference does not hide the match.
  return redondearCantidad(guarda) === redondearCantidad(hay)
    ? 'Si guardas todo, elige «Deja de venderse ya».'
    : null;
}

function problemaDeCantidad(base: UnidadBase, hay: Cantidad, cantidad: number): string | null {
  if (!enterosSiPieza(base, cantidad)) return 'Por pieza van enteros.';
  // The typed number is rounded before the comparison, so an excess that disappears in rounding is
  // accepted.
  return redondearCantidad(cantidad) > hay ? `Solo hay ${formatearCantidad(hay, base)}.` : null;
}

function problemaDeCantidadQueSale({ base, hay, cantidad: escrita }: BajaPorRevisar): string | null {
  const cantidad = cifraPositiva(escrita);
  // A positive number can still round to zero, and it would then record an exit of nothing.
  if (cantidad === null || redondearCantidad(cantidad) === 0) {
    return `Escribe ${cuantasUnidades(base).toLowerCase()} salen.`;
  }
  return problemaDeCantidad(base, hay, cantidad);
}

/**
 * Expects a destination that really leaves: revisarBaja has already handled null and "queda", so
 * whatever is not "desecho" is treated as a return and needs a supplier.
 */
function problemaDeSalida(baja: BajaPorRevisar): string | null {
  const { destino, motivoId, otro = '', fecha = '', hoy, responsable = '', proveedorId } = baja;
  if (destino === 'desecho') {
    if (!MOTIVOS_SALIDA.some((m) => m.id === motivoId)) return 'Di por qué sale.';
    if (motivoId === 'otro' && !otro.trim()) return 'Escribe qué pasó.';
  } else if (!proveedorId) return 'Elige a qué proveedor se lo devuelves.';
  if (!fechaDeClaveDia(fecha)) return 'Elige la fecha en que sale.';
  // The day keys are compared directly, which relies on their sorting in date order. Today itself
  // is accepted.
  if (fecha > hoy) return 'La fecha no puede ser futura: se registra cuando de verdad sale.';
  return responsable.trim() ? null : 'Di quién es el responsable.';
}

/**
 * For "otro" the typed words replace the listed text; an id that is not in the list gives an empty
 * text.
 */
export const textoMotivoSalida = (motivoId: string | null | undefined, otro = ''): string =>
  motivoId === 'otro' ? otro.trim() : (MOTIVOS_SALIDA.find((m) => m.id === motivoId)?.texto ?? '');

export interface DatosDeSalida {
  prod: Producto;
  destino: 'desecho' | 'devolucion';
  cantidad: Escrito<Cantidad>;
  motivoId?: string | null;
  otro?: string;
  fecha: ClaveDia;
  responsable: string;
  proveedor?: Pick<Proveedor, 'id' | 'nombre'> | null;
}

/** La salida que se va a guardar y las frases que dicen qué pasará. */
export function salidaDeBaja(datos: DatosDeSalida): { salida: SalidaBaja; textos: string[] } {
  const { prod, destino, motivoId, otro, fecha, responsable, proveedor } = datos;
  const cantidad = redondearCantidad(leerNumero(datos.cantidad));
  // Valued at cost, so 3 units costing 5 each give 15. An unknown cost gives 0, and the sentences
  // below then leave the amount out.
  const valor = costoDeCantidad(prod, cantidad);
  const salen = `Salen ${formatearCantidad(cantidad, unidadBaseProducto(prod))}`;
  const comun = { tipo: destino, cantidad, fecha, responsable: responsable.trim(), valor };
  if (destino === 'desecho') {
    // A discard loses its whole cost at once, which is why perdida equals valor in this branch.
    const pierdes = ` Pierdes ${formatearPesos(valor)}, a lo que te costó y no a lo que lo vendías.`;
    return {
      salida: { ...comun, perdida: valor, motivo: textoMotivoSalida(motivoId, otro) },
      textos: [`${salen} como merma.${valor > 0 ? pierdes : ''}`],
    };
  }
  const { id: proveedorId = '', nombre: proveedorNombre = '' } = proveedor ?? {};
  const precio = valor > 0 ? `, a su precio original de ${formatearPesos(valor)}` : '';
  // A return keeps its cost in valor but starts with perdida at 0, because the supplier has not
  // answered yet.
  return {
    salida: { ...comun, perdida: 0, motivo: 'Devolución al proveedor', proveedorId, proveedorNombre },
    textos: [
      `${salen} con ${proveedorNombre}${precio}.`,
      'Todavía no hay pérdida: queda pendiente en Abastecimiento › Proveedores hasta que te responda.',
    ],
  };
}

interface LoQueSeQueda {
  hay: Cantidad;
  base: UnidadBase;
  /** Lo que costó todo lo que hay. */
  valor: Pesos;
  /** Lo escrito cuando una parte se sigue vendiendo; null cuando se guarda todo. */
  guarda?: unknown;
}

export function textosDeBaja({ hay, base, valor, guarda = null }: LoQueSeQueda): string[] {
  if (!(hay > 0)) return ['Ya no se ofrece ni se reabastece. Tarvi guarda su registro.'];
  const escribir = (cantidad: Cantidad) => formatearCantidad(cantidad, base);
  // Null means everything is kept, while a typed 0 still enters this branch. With 10 in stock and
  // 4 kept, the text says 6 go on selling; unreadable input counts as 0 kept.
  if (guarda !== null) {
    const guardadas = leerNumero(guarda) ?? 0;
    const seVenden = `se siguen vendiendo ${escribir(redondearCantidad(hay - guardadas))} hasta agotarse.`;
    return [
      guardadas > 0
        ? `Se quedan ${escribir(guardadas)} en tu bodega y ${seVenden}`
        : `No dejas nada en tu bodega: ${seVenden}`,
      'Ya no se reabastece. Cuando se agote deja de ofrecerse y Tarvi te avisa.',
    ];
  }
  const conserva = valor > 0 ? ` y conserva su valor (${formatearPesos(valor)})` : '';
  return [
    `Lo que queda (${escribir(hay)}) sigue en tu bodega${conserva}. No hay pérdida.`,
    'Ya no se vende ni se reabastece. Tarvi guarda su registro en «Aún en almacén».',
  ];
}

interface LoQueTocaLaBaja {
  prod: Producto;
  /** Los intercambios que esperan al proveedor. */
  pendientes?: readonly Intercambio[];
  promociones?: readonly Promocion[];
}

/** Lo que conviene saber antes de dar de baja un producto. */
export function avisosDeBaja({ prod, pendientes = [], promociones = [] }: LoQueTocaLaBaja): string[] {
  const avisos: string[] = [];
  // Only the product is matched here, so the caller must pass exchanges that are still waiting.
  // Their quantities are added into one notice.
  const suyos = pendientes.filter((i) => i.productoId === prod.id);
  if (suyos.length > 0) {
    const apartadas = redondearCantidad(suyos.reduce((suma, i) => suma + i.cantidad, 0));
    const cuantas = formatearCantidad(apartadas, unidadBaseProducto(prod));
    avisos.push(`Tienes ${cuantas} apartadas para intercambio: siguen pendientes en Proveedores.`);
  }
  // Paused promotions are left out of the count, so a product found only in those gets no
  // promotion notice.
  const enPromocion = promociones.filter(
    (promo) => !promo.pausada && productosDePromocion(promo).includes(prod.id),
  ).length;
  if (enPromocion === 1) avisos.push('Está en una promoción: deja de aplicar cuando deje de venderse.');
  if (enPromocion > 1) {
    avisos.push(`Está en ${enPromocion} promociones: dejan de aplicar cuando deje de venderse.`);
  }
  return avisos;
}

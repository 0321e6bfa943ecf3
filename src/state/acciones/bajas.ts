/*
 * Takes products off sale and puts them back. registrarBaja checks the whole batch before it
 * writes anything, then saves one baja per product, sends whatever leaves to the supplier or to
 * the losses, and notes it all in the history with the data needed to undo it. ponerEnVenta goes
 * the other way: it updates the product, applies a count if there is one, and reactivates the
 * baja.
 */
import { leerNumero, redondearCantidad, redondearPesos } from '../../base/dinero.ts';
import { claveDia, fechaDeClaveDia } from '../../base/fechas.ts';
import { escribirCantidad } from '../../base/formatos.ts';
import type { Producto } from '../../base/tipos/catalogo.ts';
import type { Cantidad, IdDe, Milisegundos, UnidadBase } from '../../base/tipos/comunes.ts';
import type { Baja, ExistenciaVista, SalidaBaja } from '../../base/tipos/existencias.ts';
import type { Proveedor } from '../../base/tipos/proveedores.ts';
import { armarBaja, bajaActiva, marcarAvisoDeBaja, reactivarBaja } from '../../reglas/existencias/bajas.ts';
import { compararConteo } from '../../reglas/existencias/contadoSinVer.ts';
import {
  armarDevolucionProveedor,
  renglonDevolucionProveedor,
} from '../../reglas/existencias/devolucionesProveedor.ts';
import { renglonCambio } from '../../reglas/historial/renglones.ts';
import { unidadBaseProducto } from '../../reglas/productos/unidades.ts';
import { alFrente } from '../documento/listas.ts';
import type { Nucleo } from '../nucleo/nucleo.ts';
import type { Bitacora } from './bitacora.ts';
import type { Catalogo } from './catalogo.ts';
import type { Existencias } from './existencias.ts';
import type { Mermas } from './mermas.ts';
import type { Tickets } from './tickets.ts';

interface Dominios {
  bitacora: Bitacora;
  tickets: Tickets;
  catalogo: Catalogo;
  existencias: Existencias;
  mermas: Mermas;
}

/**
 * With "queda" no stock is moved; "desecho" goes through the losses and "devolucion" through a
 * supplier return.
 */
type DestinoBaja = 'queda' | 'desecho' | 'devolucion';

const TEXTO_DESTINO: Record<DestinoBaja, string> = {
  queda: 'Se queda en inventario',
  desecho: 'Lo desechó',
  devolucion: 'Se devuelve al proveedor',
};

const CORTAS: Record<UnidadBase, string> = { pieza: 'pz', kilo: 'kg', litro: 'L', metro: 'metro' };

/**
 * A null reserva means the product isn't being sold until it runs out. Zero is a real value, so
 * the code compares with null instead of testing for truthiness.
 */
interface PorDarDeBaja {
  items: readonly { prod: Producto; salida?: Partial<SalidaBaja> | null }[];
  destino: DestinoBaja;
  proveedor?: Pick<Proveedor, 'id' | 'nombre'> | null;
  ventana: string;
  reserva?: Cantidad | null;
}

interface LoQueSale {
  prod: Producto;
  salida: SalidaBaja | null;
}
/**
 * The same item once it is known that something leaves, so the functions that move stock needn't
 * check for null.
 */
type ConSalida = LoQueSale & { salida: SalidaBaja };

/**
 * previa is the baja the product had before this one, or undefined if it had none; the undo needs
 * it to restore that state.
 */
interface BajaHecha extends LoQueSale {
  previa: Baja | undefined;
  destino: DestinoBaja;
  reserva: Cantidad | null;
  devolucionId: IdDe<'devolucionProveedor'> | null;
  ahora: Milisegundos;
}

/** Lo que se lee de ella en el historial de cambios, y cómo se revierte. */
function renglonDeBaja({ prod, salida, previa, destino, reserva, devolucionId, ahora }: BajaHecha) {
  const corta = CORTAS[unidadBaseProducto(prod)];
  const enAlmacen =
    reserva === null
      ? TEXTO_DESTINO.queda
      : `Se vende hasta agotarse, ${escribirCantidad(reserva)} ${corta} en almacén`;
  // The undo always restores the earlier baja, or its absence. Only a supplier return adds stock
  // back: if 4 pieces went out, undoing returns 4, provided the return is still "pendiente". A
  // discard carries a motivoNo instead, because it has already been booked as a loss.
  return renglonCambio({
    productoId: prod.id,
    nombre: prod.nombre,
    campo: 'Baja',
    antes: previa?.activa ? 'Dado de baja' : 'A la venta',
    despues: salida ? `${TEXTO_DESTINO[destino]}: ${escribirCantidad(salida.cantidad)} ${corta}` : enAlmacen,
    ahora,
    motivoNo:
      salida && destino === 'desecho'
        ? 'Ya salió como merma: si fue un error, corrígelo con «Pesar o contar».'
        : null,
    deshacer: {
      listas: [{ lista: 'bajas', id: prod.id, antes: previa ?? null }],
      ...(salida &&
        devolucionId && {
          devolucion: { id: devolucionId, productoId: prod.id },
          regreso: { productoId: prod.id, cantidad: salida.cantidad },
          exige: { lista: 'devolucionesProveedor', id: devolucionId, estado: 'pendiente' },
        }),
    },
  });
}

/** Productos que se dejan de vender, del todo o hasta agotarse. */
export function crearBajas(nucleo: Nucleo, { bitacora, tickets, catalogo, existencias, mermas }: Dominios) {
  const { estaComputadora, cambiar, leer, rechazar, producto } = nucleo;

  /** Lo que se sale de una baja, con sus cifras limpias. */
  function leerSalida(salida: Partial<SalidaBaja>): SalidaBaja {
    // Unreadable and negative amounts both become 0, so "-5" is stored as 0.
    const pesos = (valor: unknown) => Math.max(0, redondearPesos(leerNumero(valor) ?? 0));
    // The spread goes first so that the cleaned fields below replace the raw ones. The id is
    // always new, even if the caller sent one. The quantity isn't clamped here; a zero or negative
    // one is refused by revisarLoQueSale.
    return {
      ...(salida as SalidaBaja),
      id: estaComputadora.uid('sb'),
      fecha: typeof salida.fecha === 'string' ? salida.fecha : claveDia(estaComputadora.ahora()),
      responsable: String(salida.responsable ?? ''),
      cantidad: redondearCantidad(leerNumero(salida.cantidad) ?? 0),
      valor: pesos(salida.valor),
      perdida: pesos(salida.perdida),
    };
  }

  /** Lo que va a salir, ya limpio; null si algo no se puede. */
  function revisarLoQueSale(items: PorDarDeBaja['items']): LoQueSale[] | null {
    // A repeated product is refused because each item is checked on its own against the same
    // stock: with 5 on hand, two items of 3 would both pass and take out 6.
    if (new Set(items.map(({ prod }) => prod.id)).size < items.length) return null;
    const leidos: LoQueSale[] = [];
    for (const item of items) {
      // The stored product is used from here on, since the one from the screen may carry an old
      // stock figure.
      const prod = producto(item.prod.id);
      const salida = item.salida ? leerSalida(item.salida) : null;
      if (!prod) return null;
      // One blocked product stops the entire batch. Nothing has been written at this point, so
      // there is nothing to roll back.
      if (tickets.enTickets(prod.id) > 0) {
        rechazar(`${prod.nombre} está en un ticket abierto: cóbralo o quítalo primero.`);
        return null;
      }
      // Taking out the full stock is allowed; zero, less than zero or more than there is isn't.
      if (salida && (salida.cantidad <= 0 || salida.cantidad > redondearCantidad(prod.stock))) {
        rechazar(`Solo hay ${escribirCantidad(prod.stock)} de ${prod.nombre}.`);
        return null;
      }
      leidos.push({ prod, salida });
    }
    return leidos;
  }

  // Returns null if the batch is refused. On success it returns an object whose devolucionId is
  // null unless goods went back to a supplier.
  function registrarBaja({
    items,
    destino,
    proveedor = null,
    ventana,
    reserva = null,
  }: PorDarDeBaja): { devolucionId: IdDe<'devolucionProveedor'> | null } | null {
    if (destino === 'devolucion' && !proveedor) return null;
    const leidos = revisarLoQueSale(items);
    if (!leidos) return null;

    const ahora = estaComputadora.ahora();
    const quien = nucleo.firma().empleado;
    const salen = leidos.some(({ salida }) => salida);
    // One id covers the whole batch, and it is created only if something actually leaves. It has
    // to exist before the bajas are built, because each salida carries it.
    const devolucionId = destino === 'devolucion' && salen ? estaComputadora.uid('dp') : null;
    const bajas = leidos.map(({ prod, salida }) => {
      // Read before the list is changed below; afterwards the earlier baja would be gone and the
      // undo would have nothing to restore.
      const previa = leer('bajas').find((b) => b.id === prod.id);
      const conDevolucion = salida && devolucionId ? { ...salida, devolucionId } : salida;
      const datos = { prod, salida: conDevolucion, reserva, quien, ahora: ahora.getTime() };
      return { prod, salida: conDevolucion, previa, baja: armarBaja(previa, datos) };
    });
    const nuevas = new Map(bajas.map(({ baja }) => [baja.id, baja]));
    // New bajas go to the front and replace any with the same id, so a product taken off sale
    // twice doesn't appear twice.
    cambiar('bajas', (lista) => [...nuevas.values(), ...lista.filter((b) => !nuevas.has(b.id))]);

    const renglones = bajas.map((una) =>
      renglonDeBaja({ ...una, destino, reserva, devolucionId, ahora: ahora.getTime() }),
    );
    // Drops the items from which nothing leaves, which also narrows the type to a salida that
    // isn't null.
    const conSalida = bajas.flatMap(({ prod, salida }) => (salida ? [{ prod, salida }] : []));
    if (devolucionId && proveedor) devolverAlProveedor(devolucionId, proveedor, conSalida);
    else if (destino === 'desecho' && conSalida.length > 0) desechar(conSalida);
    // reserva wins over the destination when naming the action, and a reserva of 0 counts as well.
    const accion = reserva !== null ? 'Vender hasta agotar' : (TEXTO_DESTINO[destino] ?? 'Darlo de baja');
    bitacora.apuntar(ventana, accion, renglones);
    return { devolucionId };
  }

  // Receives the id already stamped on the bajas, so that they and the return point to each other.
  // Stock goes down product by product, but a single return gathers all the lines.
  function devolverAlProveedor(
    id: string,
    proveedor: Pick<Proveedor, 'id' | 'nombre'>,
    salen: readonly ConSalida[],
  ): void {
    const detalle = `se devuelve a ${proveedor.nombre}`;
    for (const { prod, salida } of salen)
      existencias.moverExistencia(prod, -salida.cantidad, 'devolucion_proveedor', detalle);
    const devolucion = armarDevolucionProveedor({
      id,
      proveedor,
      renglones: salen.map(({ prod, salida }) => renglonDevolucionProveedor(prod, salida)),
      quien: nucleo.firma().empleado,
      ahora: estaComputadora.ahora().getTime(),
    });
    cambiar('devolucionesProveedor', (lista) => alFrente(lista, devolucion));
  }

  // Hands the stock side over to the losses module and moves nothing itself.
  function desechar(salen: readonly ConSalida[]): void {
    const ahora = estaComputadora.ahora();
    // If the date is today's, the current moment is used so the time of day isn't lost; another
    // day is converted from its key, and a key that can't be read falls back to now.
    const salidas = salen.map(({ prod, salida: { cantidad, motivo, perdida, responsable, fecha } }) => ({
      ...{ productoId: prod.id, cantidad, motivo, perdida, responsable },
      fecha: fecha === claveDia(ahora) ? ahora : (fechaDeClaveDia(fecha) ?? ahora),
    }));
    // registrarBaja writes the history entry for this batch itself, and sinRastro goes along with
    // these losses.
    mermas.acciones.registrarMermas(salidas, { sinRastro: true });
  }

  const ponerBaja = (id: string, cambio: (baja: Baja) => Baja) =>
    cambiar('bajas', (lista) => lista.map((b) => (b.id === id ? cambio(b) : b)));

  // Returns false if the product has no active baja or the update is refused, and in both cases
  // the baja stays as it was.
  function ponerEnVenta(
    baja: Baja,
    parche: Partial<Producto>,
    contado: { real: Cantidad; vista?: ExistenciaVista } | null = null,
  ): boolean {
    const previa = bajaActiva(leer('bajas'), baja.productoId);
    if (!previa || !catalogo.acciones.actualizarProducto(baja.productoId, parche)) return false;
    // Read again after the update, so the count and the history work with the product as patched.
    const p = producto(baja.productoId);
    if (!p) return false;
    if (contado) {
      // contado is spread last, so a vista that comes with the count replaces the null.
      const conteo = { p, vista: null, motivo: 'Al volver a la venta', ...contado };
      existencias.aplicarConteo(compararConteo(conteo, existencias.loQueHabia));
    }
    ponerBaja(previa.id, (b) => reactivarBaja(b, estaComputadora.ahora().getTime()));
    // previa was captured before reactivating, so undoing puts back the active baja exactly as it
    // stood.
    const renglon = renglonCambio({
      productoId: p.id,
      nombre: p.nombre,
      campo: 'Baja',
      antes: 'Dado de baja',
      despues: 'A la venta',
      ahora: estaComputadora.ahora().getTime(),
      deshacer: { listas: [{ lista: 'bajas', id: previa.id, antes: previa }] },
    });
    bitacora.apuntar('Dar de baja', 'Poner en venta', [renglon]);
    return true;
  }

  return {
    valores: { bajas: () => leer('bajas') },
    acciones: {
      registrarBaja,
      ponerEnVenta,
      // Goes through ponerBaja, so it works on the stored baja and takes only the id from the one
      // on screen.
      marcarBajaAvisada: (baja: Baja): void =>
        ponerBaja(baja.id, (b) => marcarAvisoDeBaja(b, estaComputadora.ahora().getTime())),
    },
  };
}

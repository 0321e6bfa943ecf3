/*
 * Takes products off the shelf without a sale and records the loss. A request goes through
 * `leerMermas`, which turns typed amounts into numbers and checks the whole list against free
 * stock and the cash drawer, and only then does `registrarMermas` write. For each line it moves
 * the stock, saves the loss, enters any money put in for it and builds a history row. The history
 * entry and the toast come once at the end, and a caller that provides its own can switch them
 * off.
 */
import { aMilesimas, leerNumero, redondearCantidad, redondearPesos } from '../../base/dinero.ts';
import { escribirCantidad } from '../../base/formatos.ts';
import type { Producto } from '../../base/tipos/catalogo.ts';
import type { Cantidad, Escrito, IdDe, Pesos } from '../../base/tipos/comunes.ts';
import { SIN_CAJA_PARA_PONERLO } from '../../reglas/existencias/mermas.datos.ts';
import { costoDeCantidad } from '../../reglas/existencias/valor.ts';
import { NO_SE_DESHACE_DINERO } from '../../reglas/historial/historial.datos.ts';
import { renglonCambio } from '../../reglas/historial/renglones.ts';
import type { Nucleo } from '../nucleo/nucleo.ts';
import type { Bitacora } from './bitacora.ts';
import type { Caja } from './caja.ts';
import type { Existencias } from './existencias.ts';
import type { Tickets } from './tickets.ts';

export type Mermas = ReturnType<typeof crearMermas>;

interface Dominios {
  bitacora: Bitacora;
  tickets: Tickets;
  caja: Caja;
  existencias: Existencias;
}

export interface MermaPedida {
  productoId: IdDe<'producto'>;
  cantidad: Escrito<Cantidad>;
  motivo: string;
  /**
   * Null or omitted means the loss is worked out from the product's cost; an explicit 0 is kept as
   * 0.
   */
  perdida?: Pesos | null;
  /** Lo que alguien pone en el cajón por ella. */
  entra?: Pesos;
  /**
   * Replaces the time on the saved loss only; the history row keeps the moment of registration.
   */
  fecha?: Date;
  aprox?: boolean;
  responsable?: string;
}

interface OpcionesDeMerma {
  ventana?: string;
  accion?: string;
  /** Sin entrada en el historial de cambios: la pone quien la pidió. */
  sinRastro?: boolean;
  sinAviso?: boolean;
}

/** Lo que se pierde: sale del estante sin venderse. */
export function crearMermas(nucleo: Nucleo, { bitacora, tickets, caja, existencias }: Dominios) {
  const { estaComputadora, leer, toast, rechazar, producto } = nucleo;

  interface MermaLeida extends MermaPedida {
    p: Producto;
    cantidad: Cantidad;
    perdida: Pesos;
    entra: Pesos;
  }

  /** La lista completa, o null si algo de ella no se puede: entonces no sale nada. */
  function leerMermas(lista: readonly MermaPedida[]): MermaLeida[] | null {
    // Running total per product, in thousandths, so repeated lines are checked together and
    // decimals compare exactly. With 5 free, two lines of 3 reach 3000 and then 6000, and the
    // second is refused because it passes 5000.
    const llevan = new Map<string, number>();
    const leidas: MermaLeida[] = [];
    for (const pedida of lista) {
      const p = producto(pedida.productoId);
      if (!p) return null;
      // Text that cannot be read becomes 0 and falls into the refusal below.
      const cantidad = redondearCantidad(leerNumero(pedida.cantidad) ?? 0);
      const libre = tickets.stockLibre(p.id);
      const juntas = (llevan.get(p.id) ?? 0) + aMilesimas(cantidad);
      llevan.set(p.id, juntas);
      if (cantidad <= 0 || juntas > aMilesimas(libre)) {
        const cuanto = escribirCantidad(libre);
        const apartado = tickets.enTickets(p.id) > 0;
        rechazar(
          apartado
            ? `Solo puedes mermar ${cuanto} de ${p.nombre}: el resto está apartado en el ticket abierto.`
            : `Solo quedan ${cuanto} de ${p.nombre}`,
        );
        return null;
      }
      const entra = Math.max(0, redondearPesos(pedida.entra ?? 0));
      // Money put in is later entered as a drawer movement, which needs an open drawer. Checking
      // here stops the list before any stock has moved.
      if (entra > 0 && !leer('caja').abierta) {
        rechazar(SIN_CAJA_PARA_PONERLO);
        return null;
      }
      const perdida = Math.max(0, redondearPesos(pedida.perdida ?? costoDeCantidad(p, cantidad)));
      // The cleaned values follow the spread so that they replace the raw ones of the request.
      leidas.push({ ...pedida, p, cantidad, perdida, entra });
    }
    return leidas;
  }

  function registrarMermas(
    lista: readonly MermaPedida[],
    {
      ventana = 'Registrar merma',
      accion = 'Merma',
      sinRastro = false,
      sinAviso = false,
    }: OpcionesDeMerma = {},
  ): number | null {
    const leidas = leerMermas(lista);
    if (!leidas || leidas.length === 0) return null;
    const ahora = estaComputadora.ahora();
    const renglones = leidas.map(({ p, cantidad, motivo, perdida, entra, fecha, aprox, responsable }) => {
      const { id: productoId, nombre, unidad } = p;
      // Read again because an earlier line may have moved the same product. Two lines of 2 and 3
      // from a stock of 10 must read 10 to 8 and then 8 to 5.
      const antes = producto(productoId)?.stock ?? p.stock;
      existencias.moverExistencia(p, -cantidad, 'merma', motivo, { monto: -perdida });
      existencias.ponerMerma({
        hora: fecha ?? ahora,
        producto: nombre,
        productoId,
        cantidad,
        unidad,
        motivo,
        perdida,
        ...(responsable?.trim() && { empleado: responsable.trim() }),
        ...(aprox && { aprox }),
        ...(entra > 0 && { puso: entra }),
      });
      if (entra > 0) {
        caja.acciones.movimientoCaja({ tipo: 'entrada', monto: entra, motivo: `${motivo}: ${nombre}` });
      }
      // `motivoNo` is filled in either way, and the money reason wins when something was put in
      // the drawer.
      return renglonCambio({
        productoId,
        nombre,
        campo: 'Merma',
        antes: escribirCantidad(antes),
        despues: escribirCantidad(antes - cantidad),
        ahora: ahora.getTime(),
        motivoNo:
          entra > 0
            ? NO_SE_DESHACE_DINERO
            : 'Ya salió del estante: si fue un error, corrígelo con «Pesar o contar».',
      });
    });
    if (!sinRastro) bitacora.apuntar(ventana, accion, renglones);
    if (!sinAviso) {
      const unica = leidas.length === 1 ? leidas[0] : null;
      toast(unica ? `Merma registrada: ${unica.p.nombre}` : `${leidas.length} mermas registradas`, 'bad');
    }
    return leidas.length;
  }

  // The explicit arguments come after `extra`, so it cannot override them. A successful call
  // returns a count of 1, which becomes true.
  const registrarMerma = (
    productoId: IdDe<'producto'>,
    cantidad: Escrito<Cantidad>,
    motivo: string,
    extra: Partial<MermaPedida> = {},
  ): true | null =>
    registrarMermas([{ ...extra, productoId, cantidad, motivo }], { accion: motivo }) ? true : null;

  return { valores: { mermas: () => leer('mermas') }, acciones: { registrarMermas, registrarMerma } };
}

/*
 * Keeps the list of goods set aside for a supplier to exchange, each record going from "pendiente"
 * to "cerrado". Setting goods aside takes them out of stock at once; closing a record either puts
 * them back or books them as a loss. Both ways of closing first look up the stored record through
 * pendiente, so what the screen holds is used only for its id.
 */
import { leerNumero, redondearCantidad } from '../../base/dinero.ts';
import { escribirCantidad } from '../../base/formatos.ts';
import type { Producto } from '../../base/tipos/catalogo.ts';
import type { Cantidad, Escrito } from '../../base/tipos/comunes.ts';
import type { Intercambio, Proveedor, Recepcion } from '../../base/tipos/proveedores.ts';
import { renglonCambio } from '../../reglas/historial/renglones.ts';
import {
  armarIntercambio,
  efectoMermaDeApartado,
  efectoRegresoDeApartado,
  ultimaCompraDe,
} from '../../reglas/proveedores/apartados.ts';
import { alFrente } from '../documento/listas.ts';
import type { Nucleo } from '../nucleo/nucleo.ts';
import type { Bitacora } from './bitacora.ts';
import type { Existencias } from './existencias.ts';
import type { Tickets } from './tickets.ts';

export type Apartados = ReturnType<typeof crearApartados>;

export const YA_SE_ATENDIO = 'Otra caja ya lo atendió.';

interface Dominios {
  bitacora: Bitacora;
  tickets: Tickets;
  existencias: Existencias;
}

/** Mercancía que espera a su proveedor: se aparta del estante, y vuelve o se pierde si no hay cambio. */
export function crearApartados(nucleo: Nucleo, { bitacora, tickets, existencias }: Dominios) {
  const { estaComputadora, cambiar, rechazar, producto } = nucleo;
  const ahora = () => estaComputadora.ahora().getTime();

  // Only marks the record and seals it; callers have already moved the stock or booked the loss.
  function cerrar(apartado: Intercambio, plan: Intercambio['plan']): void {
    nucleo.sellar('apartado', apartado);
    cambiar('intercambios', (lista) =>
      lista.map((i) => (i.id === apartado.id ? { ...i, estado: 'cerrado', plan, hechoEn: ahora() } : i)),
    );
  }

  /**
   * El registro como está guardado. Otra computadora pudo atenderlo mientras esta pantalla seguía abierta:
   * lo que ya se atendió no se atiende dos veces.
   */
  const pendiente = ({ id }: Intercambio): Intercambio | null =>
    nucleo.intercambios().find((i) => i.id === id && i.estado === 'pendiente') ?? null;

  // Returns the id of the new record, or null after telling the user why nothing was set aside.
  function apartarParaIntercambio({
    prod,
    cantidad: pedida,
    proveedor,
    compra = null,
  }: {
    prod: Producto;
    cantidad: Escrito<Cantidad>;
    proveedor: Pick<Proveedor, 'id' | 'nombre'> | null;
    compra?: Recepcion | null;
  }): string | null {
    const p = producto(prod.id);
    // Text that can't be read as a number counts as 0 and is refused below.
    const cantidad = redondearCantidad(leerNumero(pedida) ?? 0);
    const libre = tickets.stockLibre(prod.id);
    // With 3 free, asking for 3 passes and asking for 5 is refused with a message that names the
    // 3. A missing product or supplier gets the same message, which is why it uses prod and not p.
    if (!p || !proveedor?.id || cantidad <= 0 || cantidad > libre) {
      rechazar(`Solo puedes apartar ${escribirCantidad(libre)} de ${prod.nombre}.`);
      return null;
    }
    existencias.moverExistencia(p, -cantidad, 'intercambio', `apartado para ${proveedor.nombre}`);
    const id = estaComputadora.uid('ic');
    const nuevo = armarIntercambio({ id, prod: p, cantidad, proveedor, compra, ahora: ahora() });
    cambiar('intercambios', (lista) => alFrente(lista, nuevo));
    // The undo removes the record and returns the quantity to stock, but requires the record to be
    // still "pendiente"; otherwise goods that had already gone back to the shelf would be added a
    // second time.
    const renglon = renglonCambio({
      productoId: p.id,
      nombre: p.nombre,
      campo: 'Intercambio',
      deQue: id,
      antes: 'En tu estante',
      despues: `Apartado: ${escribirCantidad(cantidad)}`,
      ahora: ahora(),
      deshacer: {
        listas: [{ lista: 'intercambios', id, antes: null }],
        regreso: { productoId: p.id, cantidad },
        exige: { lista: 'intercambios', id, estado: 'pendiente' },
      },
    });
    bitacora.apuntar('Intercambio', `Apartar para ${proveedor.nombre}`, [renglon]);
    return id;
  }

  function regresarIntercambio(visto: Intercambio): boolean {
    const guardado = pendiente(visto);
    const p = guardado && producto(guardado.productoId);
    // Without the product there is nowhere to return the stock, so the record stays pending.
    if (!guardado || !p) return false;
    existencias.moverExistencia(p, guardado.cantidad, 'intercambio', 'regresó al estante');
    cerrar(guardado, efectoRegresoDeApartado(guardado));
    return true;
  }

  // Moves no stock itself, since the goods left it when they were set aside. Unlike the return to
  // the shelf, it goes ahead when the product no longer exists, just without a unit.
  function intercambioSinCambio(visto: Intercambio): boolean {
    const guardado = pendiente(visto);
    if (!guardado) return false;
    const plan = efectoMermaDeApartado(guardado);
    const unidad = producto(guardado.productoId)?.unidad;
    existencias.registrarPerdida({ ...plan.merma, producto: guardado.nombre, unidad });
    cerrar(guardado, plan);
    return true;
  }

  /** Lo que un cliente devolvió y se aparta para que el proveedor lo cambie. */
  function apartarDevuelto(
    p: Producto,
    cantidad: Cantidad,
    proveedor: Pick<Proveedor, 'id' | 'nombre'>,
  ): void {
    const compra = ultimaCompraDe(nucleo.recepciones(), p.id, proveedor.id);
    const datos = { id: estaComputadora.uid('ic'), prod: p, cantidad, proveedor, compra, ahora: ahora() };
    // Stock is left alone here: the goods come from a customer, not from the shelf. The devolucion
    // mark tells these records apart from the ones set aside by hand.
    cambiar('intercambios', (lista) => alFrente(lista, { ...armarIntercambio(datos), devolucion: true }));
  }

  return {
    pendiente,
    apartarDevuelto,
    // Registers one shared answer for four kinds of seal: when any of them is lost, the user is
    // told that another till got there first.
    empezar: () =>
      nucleo.alPerderSello(['apartado', 'devolucion', 'revision', 'saldoPerdido'], () =>
        rechazar(YA_SE_ATENDIO),
      ),
    valores: { intercambios: nucleo.intercambios },
    acciones: { apartarParaIntercambio, regresarIntercambio, intercambioSinCambio },
  };
}

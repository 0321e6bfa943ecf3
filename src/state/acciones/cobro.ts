/*
 * Turns the open ticket into a sale. planearCobro receives the ticket, the permissions, the clock
 * and the lookups, and answers with a refusal or a full plan; cobrar then writes that plan to
 * products, customer, sales and daily totals, seals the sale and empties the ticket. A refusal
 * returns null with the ticket still open.
 */
import { claveDia } from '../../base/fechas.ts';
import type { Cobro, Venta } from '../../base/tipos/ventas.ts';
import { planearCobro } from '../../reglas/ventas/cobro.ts';
import { sumarVenta } from '../../reglas/ventas/resumen.ts';
import { alFrente } from '../documento/listas.ts';
import type { Nucleo } from '../nucleo/nucleo.ts';
import type { Bitacora } from './bitacora.ts';
import { type Tickets, YA_COBRADO } from './tickets.ts';

const SIN_LIBRETA = 'La libreta de fiado todavía está llegando. Espera un momento o cobra de otra forma.';

interface Dominios {
  bitacora: Bitacora;
  tickets: Tickets;
}

/** Convierte el ticket abierto en una venta. Todo se revisa antes de escribir lo primero. */
export function crearCobro(nucleo: Nucleo, { bitacora, tickets }: Dominios) {
  const { estaComputadora, cambiar, leer } = nucleo;

  function cobrar(cobro: Cobro): Venta | null {
    // Stops when a customer was chosen but the ledger hasn't arrived; sales without a customer go
    // on.
    if (cobro.clienteId && nucleo.fuente.faltan().has('clientes')) {
      nucleo.rechazar(SIN_LIBRETA);
      return null;
    }
    const respuesta = planearCobro({
      cobro,
      ticket: tickets.porCobrar(),
      buscar: nucleo.producto,
      buscarCliente: nucleo.cliente,
      caja: leer('caja'),
      umbralRedondeo: nucleo.config().pos.redondeoUmbral,
      puedeFiar: nucleo.puede('fiar'),
      cobroEnCurso: tickets.valores.cobroEnCurso(),
      quien: nucleo.firma(),
      dispositivo: estaComputadora.dispositivo(nucleo.fuente.tiendaId),
      ahora: estaComputadora.ahora(),
      nuevoId: estaComputadora.uid,
    });
    if (!respuesta.ok) {
      nucleo.rechazar(respuesta.motivo);
      return null;
    }

    const { venta, productos, cliente, ajustes, aviso } = respuesta.plan;
    for (const ajuste of ajustes) bitacora.acciones.registrarMovimiento(ajuste);
    // Indexed by id so each product is swapped for its planned version without searching the list
    // again.
    const vendidos = new Map(productos.map((p) => [p.id, p]));
    nucleo.cambiarProductos([...vendidos.keys()], (p) => vendidos.get(p.id) ?? p);
    if (cliente) nucleo.cambiarCliente(cliente.id, () => cliente);
    cambiar('ventas', (lista) => alFrente(lista, venta));
    const dia = claveDia(venta.hora);
    // On the first sale of a day dias[dia] is undefined, and sumarVenta starts from that.
    cambiar('resumenes', (dias) => ({ ...dias, [dia]: sumarVenta(dias[dia], venta) }));
    // Un ticket que volvió después de un apagón pudo haberse cobrado ya.
    nucleo.sellar('venta', venta);
    // Comes after the sale is written, as the ticket was its source.
    tickets.vaciar();
    nucleo.anunciar(aviso);
    return venta;
  }

  return {
    acciones: { cobrar },
    empezar: () => nucleo.alPerderSello(['venta'], () => nucleo.rechazar(YA_COBRADO)),
  };
}

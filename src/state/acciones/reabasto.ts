/*
 * Receives goods from a supplier. `recibirPedido` has `revisarPedido` turn the order into a plan,
 * checks the swaps that come with it, and only then writes stock, receipts, payment, used credit
 * and history. `reabastecer` is the short way in for one product and ends in the same path, so
 * both follow the same rules. The file also keeps the reorder list, recomputed from products,
 * write-offs, summaries and settings.
 */
import { leerNumero } from '../../base/dinero.ts';
import { claveDia } from '../../base/fechas.ts';
import { escribirCantidad } from '../../base/formatos.ts';
import { contarCon } from '../../base/texto.ts';
import type { Pesaje } from '../../base/tipos/catalogo.ts';
import type { Cantidad, Escrito, IdDe, Pesos } from '../../base/tipos/comunes.ts';
import type { Ponderado } from '../../base/tipos/proveedores.ts';
import { NO_SE_DESHACE_DINERO } from '../../reglas/historial/historial.datos.ts';
import { renglonCambio } from '../../reglas/historial/renglones.ts';
import { cantidadDeProducto } from '../../reglas/productos/unidades.ts';
import { crearListaDeReorden } from '../../reglas/proveedores/listaDeReorden.ts';
import { ponderado } from '../../reglas/proveedores/ponderado.ts';
import {
  type PagoConFuente,
  type Pedido,
  type PlanPedido,
  pagosDeReabastoSencillo,
  type RenglonRecibido,
  revisarPedido,
} from '../../reglas/proveedores/recepcion.ts';
import { descontarSaldos, totalSaldosDeProveedor } from '../../reglas/proveedores/saldos.ts';
import { alFrente } from '../documento/listas.ts';
import { consulta, derivar } from '../nucleo/derivar.ts';
import type { Nucleo } from '../nucleo/nucleo.ts';
import type { Bitacora } from './bitacora.ts';
import type { Caja } from './caja.ts';
import type { Existencias } from './existencias.ts';
import type { Intercambios } from './intercambios.ts';
import type { PagosDeCompra } from './pagosDeCompra.ts';
import type { Proveedores } from './proveedores.ts';
import type { Solicitudes } from './solicitudes.ts';
import type { Tickets } from './tickets.ts';

interface Dominios {
  bitacora: Bitacora;
  tickets: Tickets;
  caja: Caja;
  existencias: Existencias;
  proveedores: Proveedores;
  intercambios: Intercambios;
  pagosDeCompra: PagosDeCompra;
  solicitudes: Solicitudes;
}

/** Llega mercancía: sube la existencia, se recalcula su costo y queda escrito cómo se pagó. */
export function crearReabasto(nucleo: Nucleo, dominios: Dominios) {
  const { bitacora, tickets, caja, existencias, proveedores, intercambios, pagosDeCompra, solicitudes } =
    dominios;
  const { estaComputadora, cambiar, leer, producto } = nucleo;
  const { registrarMovimiento } = bitacora.acciones;

  function recibirPedido({
    proveedorId = null,
    ...pedido
  }: Pedido & { proveedorId?: IdDe<'proveedor'> | null }): Ponderado | null {
    const proveedor = proveedores.buscar(proveedorId);
    const atendidos = pedido.atendidos ?? [];
    // Gets the current state as values and functions and returns either a plan or a refusal. The
    // checks sit before the writes because nothing below undoes a half-received order.
    const revision = revisarPedido(pedido, {
      producto,
      proveedor,
      saldoDelProveedor: proveedor ? totalSaldosDeProveedor(leer('intercambios'), proveedor.id) : 0,
      loQueHabia: existencias.loQueHabia,
      enTickets: tickets.enTickets,
      cajaAbierta: leer('caja').abierta,
      esperado: caja.esperado(),
      ahora: estaComputadora.ahora(),
    });
    if (!revision.ok) {
      if (revision.motivo) nucleo.rechazar(revision.motivo);
      return null;
    }
    // Un cambio que ya no se puede hacer detiene el pedido completo, antes de escribir nada.
    if (atendidos.some(({ pendiente, plan }) => !intercambios.revisarIntercambio(pendiente, plan)))
      return null;

    const { renglones, pago, motivoPago, fechaCredito, creditoDeAtendidos } = revision.plan;
    for (const renglon of renglones) recibir(renglon);
    solicitudes.surtir(renglones.map(({ producto: recibido }) => recibido));
    // Null when several products arrive; the payment and the announcement then use a count such as
    // `cuantos` instead of a name.
    const unico = renglones.length === 1 ? renglones[0]?.producto : null;
    const cuantos = contarCon(renglones.length, 'producto');
    // `pago` may be null, and then `anotar` writes nothing.
    pagosDeCompra.anotar(pago, {
      motivo: motivoPago,
      productoId: unico?.id ?? null,
      nombre: unico?.nombre ?? cuantos,
    });
    const { descuento = 0 } = pedido;
    // The discount is paid with credit the supplier owes, so it is taken from that supplier's
    // balances; without a supplier there are none to lower.
    if (descuento > 0 && proveedor) {
      const ahora = estaComputadora.ahora().getTime();
      cambiar('intercambios', (lista) => descontarSaldos(lista, proveedor.id, descuento, ahora));
    }
    // Después, cada uno por su lado: si otra caja ya había atendido alguno, el pedido llegó de todos modos.
    for (const [i, { pendiente, plan }] of atendidos.entries()) {
      const opciones = { conElPedido: true, creditoAlPedido: creditoDeAtendidos[i] ?? 0, fechaCredito };
      // Runs once the current synchronous code has finished, so each swap is its own step after
      // the order. Its result is not awaited, and a failure there cannot undo the goods already
      // received. `creditoDeAtendidos` is matched by position, so it must keep the order of
      // `atendidos`.
      queueMicrotask(() => void intercambios.acciones.hacerIntercambio(pendiente, plan, opciones));
    }
    apuntarLlegada(renglones, cuantos);
    // The cast relies on an accepted plan having at least one line.
    const primero = renglones[0] as RenglonRecibido;
    const cantidad = `+${cantidadDeProducto(primero.unidades, unico)}`;
    nucleo.anunciar(unico ? `${unico.nombre}: ${cantidad}` : `${cuantos} reabastecidos`);
    // With several products this is the figure of the first one only; the caller mainly learns
    // from it that the order was accepted, since a refusal gives null.
    return primero.ponderado;
  }

  function recibir(renglon: RenglonRecibido): void {
    const { producto: visto, unidades, total, conteo, cambios, recepcion, detalle, detallePrecio } = renglon;
    const { id: productoId, nombre } = visto;
    // Stock and the product's `cambios`, such as its new cost, go in one move, so they are not
    // saved separately.
    existencias.moverExistencia(visto, unidades, 'reabasto', detalle, { monto: total, cambios });
    // Se contó antes de la entrega, y el conteo trae lo que había.
    if (conteo) existencias.aplicarConteo(conteo);
    // `firma()` is spread last, so its fields win over any of the same name in the receipt.
    const nueva = { id: estaComputadora.uid('rc'), ...recepcion, ...nucleo.firma() };
    nucleo.cambiarRecepciones((lista) => alFrente(lista, nueva));
    if (detallePrecio) registrarMovimiento({ tipo: 'precio', productoId, nombre, detalle: detallePrecio });
  }

  // `antes` uses the product as the plan saw it, not a new read, because the stock has already
  // risen by now. With 10 on the shelf, 5 received and a final stock of 15, the row reads 10 and
  // then "15 (+5)".
  function apuntarLlegada(renglones: PlanPedido['renglones'], cuantos: string): void {
    const ahora = estaComputadora.ahora().getTime();
    bitacora.apuntar(
      'Reabastecer',
      `Llegaron ${cuantos}`,
      renglones.map(({ producto: p, unidades, ponderado: { stockFinal } }) =>
        renglonCambio({
          productoId: p.id,
          nombre: p.nombre,
          campo: 'Existencia',
          antes: escribirCantidad(p.stock),
          despues: `${escribirCantidad(stockFinal)} (+${escribirCantidad(unidades)})`,
          ahora,
          motivoNo: NO_SE_DESHACE_DINERO,
        }),
      ),
    );
  }

  interface Reabasto {
    unidades: Escrito<Cantidad>;
    totalPagado: Escrito<Pesos>;
    nuevoPrecio?: Escrito<Pesos>;
    pago?: PagoConFuente | null;
    proveedorId?: IdDe<'proveedor'> | null;
    pagado?: boolean;
    pesaje?: Pesaje | null;
  }

  /** Un solo producto, desde las pantallas que solo distinguen el cajón de otro dinero. */
  function reabastecer(productoId: IdDe<'producto'>, datos: Reabasto): Ponderado | null {
    // `pagado` defaults to true, so a delivery left on credit has to say so explicitly.
    const { unidades, totalPagado, nuevoPrecio, pago = null, proveedorId, pagado = true, pesaje } = datos;
    const total = leerNumero(totalPagado);
    // Only an unreadable total stops here, and without a message; 0 goes on. The units are passed
    // as typed for `revisarPedido` to judge.
    if (total === null) return null;
    return recibirPedido({
      items: [{ productoId, unidades, total, nuevoPrecio, pesaje }],
      proveedorId,
      pagos: pagosDeReabastoSencillo({ total, pago, pagado }),
    });
  }

  // Created once and kept outside the derived value, so each recalculation uses the same function.
  const listar = crearListaDeReorden();
  // The day key is listed as an input although the calculation does not take it: the list depends
  // on the date, and this makes the inputs change at a new day without changing every moment.
  const reorden = derivar(
    () => [
      nucleo.productos(),
      leer('bajas'),
      nucleo.resumenes(),
      nucleo.config().inventario,
      claveDia(estaComputadora.ahora()),
    ],
    (productos, bajas, resumenes, inventario) =>
      listar({ productos, bajas, resumenes, inventario, ahora: estaComputadora.ahora() }),
  );

  return {
    valores: { reorden },
    consultas: { calcularPonderado: consulta(() => [], ponderado) },
    acciones: { recibirPedido, reabastecer },
  };
}

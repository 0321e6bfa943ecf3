/*
 * Records what customers bring back, either against a past ticket with a plan already made or as a
 * simple return whose plan is worked out here. Both paths check first, then write the piece given
 * in exchange, the loss and the money, then the return, and then the goods received. A ticket
 * return left in review gets its destination later from `resolverDevolucion`. The return list and
 * the day summaries are changed here; stock, cash, debt and goods set aside go through the other
 * domains.
 */
import { leerNumero, redondearCantidad } from '../../base/dinero.ts';
import { claveDia } from '../../base/fechas.ts';
import { escribirCantidad } from '../../base/formatos.ts';
import type { Cantidad, Escrito, IdDe } from '../../base/tipos/comunes.ts';
import type {
  Devolucion,
  DevolucionDeTicket,
  PiezasDeProducto,
  PlanDevolucion,
} from '../../base/tipos/devoluciones.ts';
import type { Proveedor } from '../../base/tipos/proveedores.ts';
import {
  armarDevolucion,
  problemaAlDevolver,
  resolverDevolucionRegistro,
} from '../../reglas/clientes/devoluciones.ts';
import {
  type DevolucionPedida,
  revisarDevolucionSencilla,
} from '../../reglas/clientes/devolucionSencilla.ts';
import type { DatosDevolucion } from '../../reglas/clientes/montosDevolucion.ts';
import {
  fiadoDeVenta,
  renglonesDevolvibles,
  ventaConPerdon,
} from '../../reglas/clientes/revisarDevolucion.ts';
import { NO_SE_DESHACE_DINERO } from '../../reglas/historial/historial.datos.ts';
import { renglonCambio } from '../../reglas/historial/renglones.ts';
import { aplicarEfecto } from '../../reglas/ventas/resumen.ts';
import { alFrente } from '../documento/listas.ts';
import type { Nucleo } from '../nucleo/nucleo.ts';
import type { Apartados } from './apartados.ts';
import type { Bitacora } from './bitacora.ts';
import type { Caja } from './caja.ts';
import type { Clientes } from './clientes.ts';
import type { Existencias } from './existencias.ts';
import type { Tickets } from './tickets.ts';

interface Dominios {
  bitacora: Bitacora;
  tickets: Tickets;
  caja: Caja;
  existencias: Existencias;
  clientes: Clientes;
  apartados: Apartados;
}

/** Un cliente regresa algo: a dónde va la mercancía, qué se le da y cómo cambia el día. */
export function crearDevoluciones(nucleo: Nucleo, dominios: Dominios) {
  const { bitacora, tickets, caja, existencias, clientes, apartados } = dominios;
  const { estaComputadora, cambiar, leer, producto, rechazar } = nucleo;

  /** Cambia lo vendido y lo ganado del día en que se devuelve, no del día de la venta. */
  function guardar<D extends Devolucion>(nueva: D): D {
    // The copy carries `sesion` and the object passed in does not, so code that needs it has to
    // use the returned one.
    const devolucion = { ...nueva, sesion: leer('caja').desde };
    cambiar('devoluciones', (lista) => alFrente(lista, devolucion));
    if (devolucion.efecto.length > 0) {
      const dia = claveDia(devolucion.hora);
      // The day may have no summary yet, so `aplicarEfecto` also gets the day key. A return with
      // no effect leaves the summaries as they were.
      cambiar('resumenes', (dias) => ({ ...dias, [dia]: aplicarEfecto(dias[dia], dia, devolucion) }));
    }
    return devolucion;
  }

  function devolverDeTicket(caso: DatosDevolucion, plan: PlanDevolucion): DevolucionDeTicket | null {
    const p = caso.prod && producto(caso.prod.id);
    // Unreadable text counts as 0 here, so it ends like a quantity that rounds to 0 or less: null,
    // with no message.
    if (!p || redondearCantidad(leerNumero(caso.cantidad) ?? 0) <= 0) return null;
    const { origen } = caso;
    // The stored sale wins over the one in the case, which may be older; the latter serves when
    // the sale is not in the list.
    const venta = origen && (leer('ventas').find((v) => v.id === origen.venta.id) ?? origen.venta);
    // What can refuse the return is asked before the first write, with figures read now. `queda`
    // falls to 0 when there is no ticket or the ticket has no such line.
    const motivo = problemaAlDevolver({
      datos: caso,
      prod: p,
      plan,
      queda: venta && origen ? (renglonesDevolvibles(venta, leer('devoluciones'))[origen.i]?.queda ?? 0) : 0,
      ventaPerdonada: !!venta && ventaConPerdon(venta),
      fiado: venta ? fiadoDeVenta(venta) : 0,
      cajaAbierta: leer('caja').abierta,
      disponible: plan.sale ? tickets.consultas.disponible(plan.sale.productoId) : 0,
    });
    if (motivo) {
      rechazar(motivo);
      return null;
    }

    const { empleado: quien, empleadoId } = nucleo.firma();
    const datos = { id: estaComputadora.uid('dv'), e: caso, plan, quien, ahora: estaComputadora.ahora() };
    const devolucion = { ...armarDevolucion(datos), empleadoId };
    const { nombre, unidad } = devolucion;
    if (plan.sale) entregarACambio(plan.sale, nombre);
    if (plan.merma)
      existencias.ponerMerma({ ...plan.merma, hora: estaComputadora.ahora(), producto: nombre, unidad });
    if (plan.caja) {
      const { tipo, monto } = plan.caja;
      const que = tipo === 'entrada' ? 'Diferencia por cambio' : 'Devolución de dinero';
      caja.acciones.movimientoCaja({ tipo, monto, motivo: `${que}: ${p.nombre}` });
    }
    if (plan.deuda) clientes.abonoPorDevolucion(plan.deuda.clienteId, plan.deuda.ventaId, plan.deuda.monto);

    guardar(devolucion);
    if (caso.destino === 'proveedor' && caso.proveedor) {
      apartados.apartarDevuelto(p, devolucion.cantidad, caso.proveedor);
    }
    recibir(devolucion, `${caso.motivoTexto} · ${caso.destino} · ${caso.solucion}`, plan.entra !== null);
    const renglon = renglonCambio({
      productoId: p.id,
      nombre: p.nombre,
      campo: 'Devolución',
      antes: 'Vendido',
      despues: `Devuelto: ${escribirCantidad(devolucion.cantidad)}`,
      ahora: devolucion.creado,
      motivoNo: NO_SE_DESHACE_DINERO,
    });
    bitacora.apuntar('Devolución de un cliente', 'Devolución', [renglon]);
    nucleo.anunciar(null);
    return devolucion;
  }

  // The quantity is negated because the goods leave: 2 pieces take the stock from 10 to 8. If the
  // product no longer exists, nothing moves.
  function entregarACambio({ productoId, cantidad }: PiezasDeProducto, deQue: string): void {
    const p = producto(productoId);
    if (p) existencias.moverExistencia(p, -cantidad, 'devolucion', `se entregó a cambio de ${deQue}`);
  }

  /** Lo que trajo el cliente: vuelva o no al estante, queda su renglón. */
  function recibir(devolucion: Devolucion, detalle: string, vuelveAlEstante: boolean): void {
    // The amount is seen from the till: nothing in and 80 out is logged as -80. A null quantity
    // tells `moverExistencia` to write the line without touching the stock.
    const { productoId: id, producto: nombre, cantidad, unidad, dineroDentro, dineroFuera } = devolucion;
    existencias.moverExistencia(
      { id, nombre, unidad },
      vuelveAlEstante ? cantidad : null,
      'devolucion',
      detalle,
      { monto: dineroDentro - dineroFuera },
    );
  }

  // The fields taken out are the ones `registrarDevolucion` fills in from the store, so a screen
  // passes ids and does not send its own stock or cash data.
  type Pedida = Omit<
    DevolucionPedida,
    'producto' | 'nuevo' | 'disponible' | 'apartadoEnTickets' | 'cajaAbierta'
  > & {
    productoId: IdDe<'producto'>;
    cambioProductoId?: IdDe<'producto'> | null;
    cambioCantidad?: Escrito<Cantidad>;
  };

  function registrarDevolucion({ productoId, cambioProductoId, cambioCantidad, ...pedida }: Pedida) {
    const revision = revisarDevolucionSencilla({
      ...pedida,
      producto: producto(productoId),
      nuevo: cambioProductoId ? producto(cambioProductoId) : undefined,
      cantidadNueva: cambioCantidad,
      disponible: cambioProductoId ? tickets.consultas.disponible(cambioProductoId) : 0,
      apartadoEnTickets: !!cambioProductoId && tickets.enTickets(cambioProductoId) > 0,
      cajaAbierta: leer('caja').abierta,
    });
    if (!revision.ok) {
      // A refusal may come without a reason; the result is then null and no message is raised
      // here.
      if (revision.motivo) rechazar(revision.motivo);
      return null;
    }
    const { registro, sale, caja: dinero, merma, detalle } = revision.plan;
    if (sale) entregarACambio(sale, registro.producto);
    if (dinero) caja.acciones.movimientoCaja(dinero);
    // Read once so the loss and the return share the same time.
    const hora = estaComputadora.ahora();
    if (merma) {
      const { producto: nombre, cantidad, unidad } = registro;
      existencias.ponerMerma({
        ...merma,
        hora,
        producto: nombre,
        productoId,
        cantidad,
        unidad,
        deDevolucion: true,
      });
    }
    const devolucion = guardar({ id: estaComputadora.uid('dv'), hora, ...registro, ...nucleo.firma() });
    recibir(devolucion, detalle, registro.afectaStock);
    nucleo.anunciar('Devolución registrada');
    return devolucion;
  }

  /** Lo que quedó en revisión ya tiene destino. */
  function resolverDevolucion(
    vista: DevolucionDeTicket,
    destino: 'estante' | 'merma' | 'proveedor',
    proveedor: Pick<Proveedor, 'id' | 'nombre'> | null = null,
  ): boolean {
    // The record is looked up again by id, so an old view does not decide: an unknown id or a
    // state other than `revision` returns false.
    const guardada = leer('devoluciones').find((d) => d.id === vista.id);
    if (guardada?.estado !== 'revision') return false;
    const p = producto(guardada.productoId);
    // Only computed at this point. It is stored after the goods have been dealt with, so the false
    // exits below leave the return in review.
    const resuelta = resolverDevolucionRegistro(guardada, destino, estaComputadora.ahora().getTime());
    // A loss needs nothing from the catalogue, since name, unit and cost come from the record, so
    // it works for a product already deleted. The other two destinations need the product to
    // exist.
    if (destino === 'merma') {
      const { cantidad, costo: perdida, nombre, unidad, productoId } = guardada;
      const motivo = resuelta.resuelta?.merma?.motivo ?? guardada.motivo;
      // Records the money lost and moves no stock: pieces in review are not counted on the shelf,
      // which is why the branch for `estante` has to add them.
      existencias.registrarPerdida({ productoId, producto: nombre, unidad, cantidad, motivo, perdida });
    } else if (!p) return false;
    else if (destino === 'estante') {
      existencias.moverExistencia(p, guardada.cantidad, 'retorno', 'regresó de revisión al estante');
    } else if (proveedor) apartados.apartarDevuelto(p, guardada.cantidad, proveedor);
    else return false;
    nucleo.sellar('revision', guardada);
    cambiar('devoluciones', (lista) => lista.map((d) => (d.id === resuelta.id ? resuelta : d)));
    return true;
  }

  return {
    valores: { devoluciones: () => leer('devoluciones') },
    acciones: { registrarDevolucion, devolverDeTicket, resolverDevolucion },
  };
}

import { aCentavos, aPesos, leerNumero, redondearCantidad, redondearPesos } from '../../base/dinero.ts';
import { fechaDeClaveDia, finDelDia } from '../../base/fechas.ts';
import { escribirCantidad, formatearPesos } from '../../base/formatos.ts';
import { contarCon } from '../../base/texto.ts';
import type { Producto } from '../../base/tipos/catalogo.ts';
import type { Pesos } from '../../base/tipos/comunes.ts';
import type {
  CierreDevolucionProveedor,
  DatosPago,
  DevolucionProveedor,
  FormaDeCobroSaldo,
  Intercambio,
  PlanIntercambio,
  Proveedor,
  Recepcion,
} from '../../base/tipos/proveedores.ts';
import { quitarSalidasDeDevolucion } from '../../reglas/existencias/bajas.ts';
import { saldoDeDevolucion } from '../../reglas/existencias/devolucionesProveedor.ts';
import { NO_SE_DESHACE_DINERO } from '../../reglas/historial/historial.datos.ts';
import { renglonCambio } from '../../reglas/historial/renglones.ts';
import {
  armarIntercambio,
  efectoMermaDeApartado,
  efectoRegresoDeApartado,
  ultimaCompraDe,
} from '../../reglas/proveedores/apartados.ts';
import {
  compraTrasIntercambio,
  ponerPlanAlDia,
  recepcionDePuroDinero,
} from '../../reglas/proveedores/compraDeIntercambio.ts';
import { aplicarPlanIntercambio } from '../../reglas/proveedores/intercambios.ts';
import { ponderado } from '../../reglas/proveedores/ponderado.ts';
import {
  cambiarFormaDeCobro,
  cobrarSaldo,
  type DestinoDelDinero,
  perderSaldo,
  saldoPendiente,
} from '../../reglas/proveedores/saldos.ts';
import { alFrente } from '../repositorio/listas.ts';
import type { Nucleo } from '../tienda/nucleo.ts';
import type { Bitacora } from './bitacora.ts';
import type { Caja } from './caja.ts';
import type { Existencias } from './existencias.ts';
import type { Gastos } from './gastos.ts';
import type { PagosDeCompra } from './pagosDeCompra.ts';
import type { Proveedores } from './proveedores.ts';
import type { Tickets } from './tickets.ts';

export type Intercambios = ReturnType<typeof crearIntercambios>;

interface Dominios {
  bitacora: Bitacora;
  tickets: Tickets;
  caja: Caja;
  gastos: Gastos;
  existencias: Existencias;
  proveedores: Proveedores;
  pagosDeCompra: PagosDeCompra;
}

export interface OpcionesDeIntercambio {
  pagos?: DatosPago | null;
  /** Se resuelve junto con un pedido, que ya apuntó el historial y el pago. */
  conElPedido?: boolean;
  /** Lo que de la diferencia quedó a crédito dentro de ese pedido. */
  creditoAlPedido?: Pesos;
  fechaCredito?: Date;
}

const CAJA_CERRADA = 'La caja está cerrada: elige «Fuera del cajón» o ábrela primero.';

/** Mercancía que un proveedor debe cambiar, recibir de vuelta o pagar. */
export function crearIntercambios(nucleo: Nucleo, dominios: Dominios) {
  const { bitacora, tickets, caja, gastos, existencias, proveedores, pagosDeCompra } = dominios;
  const { medio, cambiar, leer, rechazar, producto } = nucleo;
  const ahora = () => medio.ahora().getTime();

  const poner = (id: string, cambio: (intercambio: Intercambio) => Intercambio) =>
    cambiar('intercambios', (lista) => lista.map((i) => (i.id === id ? cambio(i) : i)));

  /**
   * El registro como está guardado. Otra computadora pudo atenderlo mientras esta pantalla seguía abierta:
   * lo que ya se atendió no se atiende dos veces.
   */
  const pendiente = ({ id }: Intercambio): Intercambio | null =>
    leer('intercambios').find((i) => i.id === id && i.estado === 'pendiente') ?? null;

  function apartarParaIntercambio({
    prod,
    cantidad: pedida,
    proveedor,
    compra = null,
  }: {
    prod: Producto;
    cantidad: unknown;
    proveedor: Pick<Proveedor, 'id' | 'nombre'> | null;
    compra?: Recepcion | null;
  }): string | null {
    const p = producto(prod.id);
    if (!p || !proveedor?.id) return null;
    const cantidad = redondearCantidad(leerNumero(pedida) ?? 0);
    const libre = tickets.stockLibre(p.id);
    if (cantidad <= 0 || cantidad > libre) {
      rechazar(`Solo puedes apartar ${escribirCantidad(libre)} de ${p.nombre}.`);
      return null;
    }
    existencias.moverExistencia(p, -cantidad, 'intercambio', `apartado para ${proveedor.nombre}`);
    const id = medio.uid('ic');
    const nuevo = armarIntercambio({ id, prod: p, cantidad, proveedor, compra, ahora: ahora() });
    cambiar('intercambios', (lista) => alFrente(lista, nuevo));
    const renglon = renglonCambio({
      productoId: p.id,
      nombre: p.nombre,
      campo: 'Intercambio',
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

  /** Lo que hoy impide hacer el cambio, o el plan sobre lo que está guardado. */
  function revisarIntercambio(
    visto: Intercambio,
    plan: PlanIntercambio,
    { pagos = null }: OpcionesDeIntercambio = {},
  ): { guardado: Intercambio; plan: PlanIntercambio } | null {
    const guardado = pendiente(visto);
    if (!guardado || !producto(plan.entrada.productoId)) return null;
    const pasaPorElCajon = plan.caja?.dentro || aCentavos(pagos?.montos?.caja) > 0;
    if (pasaPorElCajon && !leer('caja').abierta) {
      rechazar('La caja está cerrada: ábrela primero, o di que no pasó por el cajón.');
      return null;
    }
    const compra = nucleo.recepciones().find((r) => r.id === plan.compra?.id) ?? null;
    const alDia = ponerPlanAlDia(plan, { visto, guardado, compra });
    return alDia && { guardado, plan: alDia };
  }

  function hacerIntercambio(
    visto: Intercambio,
    planVisto: PlanIntercambio,
    opciones: OpcionesDeIntercambio = {},
  ): boolean {
    const revisado = revisarIntercambio(visto, planVisto, opciones);
    if (!revisado) return false;
    const { guardado, plan } = revisado;
    const { pagos = null, conElPedido = false } = opciones;
    const { proveedorNombre } = guardado;
    const entra = producto(plan.entrada.productoId) as Producto;

    recibirACambio(entra, plan, proveedorNombre);
    ponerEnLaCompra(guardado, plan, entra, opciones);
    if (plan.caja?.dentro) {
      const motivo = `Diferencia de intercambio con ${proveedorNombre}`;
      caja.acciones.movimientoCaja({ tipo: 'entrada', monto: plan.caja.monto, motivo });
    }
    if (pagos) {
      const motivo = `Intercambio con ${proveedorNombre}`;
      const para = { motivo, productoId: entra.id, nombre: entra.nombre };
      pagosDeCompra.pagar(pagos, `Pagado a ${proveedorNombre}`, para);
    }
    existencias.registrarPerdida({
      productoId: guardado.productoId,
      producto: guardado.nombre,
      motivo: `Intercambio con ${proveedorNombre}`,
      perdida: plan.perdida,
    });
    const sello = { id: medio.uid('ic'), ahora: ahora() };
    cambiar('intercambios', (lista) => aplicarPlanIntercambio(lista, guardado, plan, sello));
    if (!conElPedido) {
      const renglon = renglonCambio({
        productoId: guardado.productoId,
        nombre: guardado.nombre,
        campo: 'Intercambio',
        antes: 'Pendiente',
        despues: 'Hecho',
        ahora: ahora(),
        motivoNo: NO_SE_DESHACE_DINERO,
      });
      bitacora.apuntar('Intercambio', `Con ${proveedorNombre}`, [renglon]);
    }
    return true;
  }

  function recibirACambio(entra: Producto, { entrada }: PlanIntercambio, proveedor: string): void {
    const { cantidad, costoTotal } = entrada;
    const { promedio: costo } = ponderado(entra, cantidad, costoTotal);
    nucleo.cambiarProducto(entra.id, (p) => ({ ...p, costo, stock: redondearCantidad(p.stock + cantidad) }));
    bitacora.acciones.registrarMovimiento({
      tipo: 'intercambio',
      productoId: entra.id,
      nombre: entra.nombre,
      cantidad,
      unidad: entra.unidad,
      monto: 0,
      detalle: `intercambio con ${proveedor}`,
    });
  }

  /** La diferencia se suma a la compra de donde vino; sin compra, lo que se debe va en una de puro dinero. */
  function ponerEnLaCompra(
    { nombre, proveedorId }: Intercambio,
    { compra, entrada }: PlanIntercambio,
    entra: Producto,
    { pagos, creditoAlPedido = 0, fechaCredito }: OpcionesDeIntercambio,
  ): void {
    const momento = medio.ahora();
    const guardada = compra && nucleo.recepciones().find((r) => r.id === compra.id);
    if (compra && guardada) {
      const plazo = fechaDeClaveDia(pagos?.fechaCredito) ?? fechaCredito;
      const datos = { nombre, creditoAlPedido, fechaCredito: plazo, ahora: momento, ...nucleo.firma() };
      nucleo.cambiarRecepciones((lista) =>
        lista.map((r) => (r.id === compra.id ? compraTrasIntercambio(r, compra, datos) : r)),
      );
      return;
    }
    const montos = pagos?.montos ?? {};
    const propio = redondearPesos(montos.credito ?? 0);
    const credito = propio > 0 ? propio : creditoAlPedido;
    if (credito <= 0) return;
    const todo = Object.values(montos).reduce((suma: number, monto) => suma + aCentavos(monto), 0);
    const deuda = recepcionDePuroDinero({
      id: medio.uid('rc'),
      entrada,
      unidad: entra.unidad,
      proveedorId,
      total: propio > 0 ? aPesos(todo) : credito,
      credito,
      fechaLimitePago: fechaDeClaveDia(pagos?.fechaCredito) ?? fechaCredito ?? finDelDia(momento),
      ahora: momento,
      ...nucleo.firma(),
    });
    nucleo.cambiarRecepciones((lista) => alFrente(lista, deuda));
  }

  function regresarIntercambio(visto: Intercambio): boolean {
    const guardado = pendiente(visto);
    const p = guardado && producto(guardado.productoId);
    if (!guardado || !p) return false;
    existencias.moverExistencia(p, guardado.cantidad, 'intercambio', 'regresó al estante');
    const plan = efectoRegresoDeApartado(guardado);
    poner(guardado.id, (i) => ({ ...i, estado: 'cerrado', plan, hechoEn: ahora() }));
    return true;
  }

  function intercambioSinCambio(visto: Intercambio): boolean {
    const guardado = pendiente(visto);
    if (!guardado) return false;
    const plan = efectoMermaDeApartado(guardado);
    const unidad = producto(guardado.productoId)?.unidad;
    existencias.registrarPerdida({ ...plan.merma, producto: guardado.nombre, unidad });
    poner(guardado.id, (i) => ({ ...i, estado: 'cerrado', plan, hechoEn: ahora() }));
    return true;
  }

  const conSaldo = ({ id }: Intercambio): Intercambio | null =>
    leer('intercambios').find((i) => i.id === id && saldoPendiente(i) > 0) ?? null;

  function cobrarSaldoProveedor(
    visto: Intercambio,
    { monto: escrito, destino }: { monto: unknown; destino: DestinoDelDinero },
  ): boolean {
    const guardado = conSaldo(visto);
    const monto = redondearPesos(leerNumero(escrito) ?? 0);
    if (!guardado || monto <= 0 || monto > saldoPendiente(guardado)) return false;
    if (destino === 'cajon') {
      if (!leer('caja').abierta) {
        rechazar(CAJA_CERRADA);
        return false;
      }
      const motivo = `Pago de ${guardado.proveedorNombre}`;
      caja.acciones.movimientoCaja({ tipo: 'entrada', monto, motivo });
    }
    poner(guardado.id, (i) => cobrarSaldo(i, { monto, destino, ahora: ahora() }));
    return true;
  }

  function perderSaldoProveedor(visto: Intercambio): boolean {
    const guardado = conSaldo(visto);
    if (!guardado) return false;
    existencias.registrarPerdida({
      productoId: guardado.productoId,
      producto: guardado.nombre,
      motivo: `${guardado.proveedorNombre} no pagó lo que debía`,
      perdida: saldoPendiente(guardado),
    });
    poner(guardado.id, (i) => perderSaldo(i, ahora()));
    return true;
  }

  const devolucionPendiente = ({ id }: DevolucionProveedor): DevolucionProveedor | null =>
    leer('devolucionesProveedor').find((d) => d.id === id && d.estado === 'pendiente') ?? null;
  const ponerDevolucion = (id: string, cambios: Partial<DevolucionProveedor>) =>
    cambiar('devolucionesProveedor', (lista) => lista.map((d) => (d.id === id ? { ...d, ...cambios } : d)));

  function rechazarDevolucion(vista: DevolucionProveedor): boolean {
    const devolucion = devolucionPendiente(vista);
    if (!devolucion) return false;
    const { id, renglones, proveedorNombre } = devolucion;
    for (const { productoId, cantidad } of renglones) {
      const p = producto(productoId);
      if (p) {
        const detalle = `${proveedorNombre} no lo aceptó`;
        existencias.moverExistencia(p, cantidad, 'devolucion_proveedor', detalle);
      }
    }
    const suyos = new Set(renglones.map((r) => r.productoId));
    cambiar('bajas', (lista) =>
      lista.map((b) => (b.activa && suyos.has(b.productoId) ? quitarSalidasDeDevolucion(b, id) : b)),
    );
    ponerDevolucion(id, { estado: 'regresada', cerrada: ahora() });
    bitacora.apuntar(
      'Devolución al proveedor',
      'No lo aceptó',
      renglones.map(({ productoId, nombre }) =>
        renglonCambio({
          productoId,
          nombre,
          campo: 'Devolución',
          antes: 'Con el proveedor',
          despues: 'De vuelta en almacén',
          ahora: ahora(),
          motivoNo: 'Ya regresó a tu almacén.',
        }),
      ),
    );
    return true;
  }

  function cerrarDevolucionProveedor(vista: DevolucionProveedor, cierre: CierreDevolucionProveedor): boolean {
    const devolucion = devolucionPendiente(vista);
    if (!devolucion) return false;
    const { id, renglones, proveedorId, proveedorNombre, valor } = devolucion;
    const alCajon = cierre.dentro && cierre.reembolso > 0;
    if (alCajon && !leer('caja').abierta) {
      rechazar(CAJA_CERRADA);
      return false;
    }
    const bajaDeuda = cierre.bajaDeuda ?? 0;
    if (bajaDeuda > 0) {
      const pago = proveedores.acciones.abonarProveedor(proveedorId, bajaDeuda, { sinDinero: true });
      if (!pago.ok) return false;
    }
    ponerDevolucion(id, { estado: 'cerrada', cerrada: ahora(), cierre });
    if (alCajon) {
      const motivo = `Devolución de ${proveedorNombre}`;
      caja.acciones.movimientoCaja({ tipo: 'entrada', monto: cierre.reembolso, motivo });
    }
    const saldo = saldoDeDevolucion({ id: medio.uid('ic'), devolucion, cierre, ahora: ahora() });
    if (saldo) cambiar('intercambios', (lista) => alFrente(lista, saldo));
    const unico = renglones.length === 1 ? renglones[0] : null;
    existencias.registrarPerdida({
      productoId: renglones[0]?.productoId ?? null,
      producto: unico?.nombre ?? contarCon(renglones.length, 'producto'),
      motivo: `Devolución a ${proveedorNombre}`,
      perdida: cierre.perdida,
    });
    if (cierre.ganancia > 0) {
      gastos.acciones.registrarIngreso({
        categoria: 'Devolución de proveedor',
        descripcion: `Te devolvió de más ${proveedorNombre}`,
        monto: cierre.ganancia,
        metodoPago: 'proveedor',
      });
    }
    const renglon = renglonCambio({
      nombre: proveedorNombre,
      campo: 'Devolución',
      antes: `Precio original ${formatearPesos(valor)}`,
      despues: `Devolvió ${formatearPesos(cierre.reembolso)}`,
      ahora: ahora(),
      sensible: true,
      motivoNo: 'Ya se cerró con el proveedor.',
    });
    bitacora.apuntar('Devolución al proveedor', `Respuesta de ${proveedorNombre}`, [renglon]);
    return true;
  }

  /** Lo que un cliente devolvió y se aparta para que el proveedor lo cambie. */
  function apartarDevuelto(p: Producto, cantidad: number, proveedor: Pick<Proveedor, 'id' | 'nombre'>): void {
    const compra = ultimaCompraDe(nucleo.recepciones(), p.id, proveedor.id);
    const datos = { id: medio.uid('ic'), prod: p, cantidad, proveedor, compra, ahora: ahora() };
    cambiar('intercambios', (lista) => alFrente(lista, { ...armarIntercambio(datos), devolucion: true }));
  }

  return {
    revisarIntercambio,
    apartarDevuelto,
    valores: {
      intercambios: () => leer('intercambios'),
      devolucionesProveedor: () => leer('devolucionesProveedor'),
    },
    acciones: {
      apartarParaIntercambio,
      hacerIntercambio,
      regresarIntercambio,
      intercambioSinCambio,
      cobrarSaldoProveedor,
      perderSaldoProveedor,
      cambiarCobroSaldo: ({ id }: Intercambio, cobro: FormaDeCobroSaldo): void =>
        poner(id, (i) => cambiarFormaDeCobro(i, cobro)),
      rechazarDevolucion,
      cerrarDevolucionProveedor,
    },
  };
}

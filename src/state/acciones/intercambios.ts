/*
 * Carries out the swap of set-aside goods for other goods from the proveedor. revisarIntercambio
 * brings the plan the person saw up to date with what is stored, or refuses; hacerIntercambio runs
 * that check again itself and then moves stock, purchase, drawer, payments, loss and the list of
 * intercambios in turn. It returns false only from that check, before its first write.
 */
import { aCentavos, redondearPesos, sumarPesos } from '../../base/dinero.ts';
import { fechaDeClaveDia, finDelDia } from '../../base/fechas.ts';
import type { Producto } from '../../base/tipos/catalogo.ts';
import type { Pesos } from '../../base/tipos/comunes.ts';
import type { DatosPago, Intercambio, PlanIntercambio } from '../../base/tipos/proveedores.ts';
import { NO_SE_DESHACE_DINERO } from '../../reglas/historial/historial.datos.ts';
import { renglonCambio } from '../../reglas/historial/renglones.ts';
import {
  compraTrasIntercambio,
  ponerPlanAlDia,
  recepcionDePuroDinero,
} from '../../reglas/proveedores/compraDeIntercambio.ts';
import { aplicarPlanIntercambio } from '../../reglas/proveedores/intercambios.ts';
import { ponderado } from '../../reglas/proveedores/ponderado.ts';
import { alFrente } from '../documento/listas.ts';
import type { Nucleo } from '../nucleo/nucleo.ts';
import { type Apartados, YA_SE_ATENDIO } from './apartados.ts';
import type { Bitacora } from './bitacora.ts';
import type { Caja } from './caja.ts';
import type { Existencias } from './existencias.ts';
import type { PagosDeCompra } from './pagosDeCompra.ts';

export type Intercambios = ReturnType<typeof crearIntercambios>;

interface Dominios {
  bitacora: Bitacora;
  caja: Caja;
  existencias: Existencias;
  apartados: Apartados;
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

/** El proveedor cambia lo apartado por otra mercancía; la diferencia se paga, se debe o se pierde. */
export function crearIntercambios(nucleo: Nucleo, dominios: Dominios) {
  const { bitacora, caja, existencias, apartados, pagosDeCompra } = dominios;
  const { estaComputadora, cambiar, leer, rechazar, producto } = nucleo;
  const ahora = () => estaComputadora.ahora().getTime();

  /** Lo que hoy impide hacer el cambio, o el plan sobre lo que está guardado. */
  function revisarIntercambio(
    visto: Intercambio,
    plan: PlanIntercambio,
    { pagos = null }: OpcionesDeIntercambio = {},
  ): { guardado: Intercambio; plan: PlanIntercambio } | null {
    const yaSeAtendio = () => {
      rechazar(YA_SE_ATENDIO);
      return null;
    };
    const guardado = apartados.pendiente(visto);
    if (!guardado) return yaSeAtendio();
    if (!producto(plan.entrada.productoId)) return null;
    // The drawer is needed either when the difference comes in through it or when part of the
    // payment leaves from it; a plan with neither goes ahead with the caja closed.
    const pasaPorElCajon = plan.caja?.dentro || aCentavos(pagos?.montos?.caja) > 0;
    if (pasaPorElCajon && !leer('caja').abierta) {
      rechazar('La caja está cerrada: ábrela primero, o di que no pasó por el cajón.');
      return null;
    }
    // A purchase missing from the list is passed as null and ponerPlanAlDia decides; if it returns
    // nothing, the person gets the same notice as for goods already dealt with.
    const compra = nucleo.recepciones().find((r) => r.id === plan.compra?.id) ?? null;
    const alDia = ponerPlanAlDia(plan, { visto, guardado, compra });
    return alDia ? { guardado, plan: alDia } : yaSeAtendio();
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
    nucleo.sellar('apartado', guardado);

    const { cantidad, costoTotal } = plan.entrada;
    // The cost comes from the product as it stood before the new units are added, so this goes
    // ahead of moverExistencia, which receives quantity and cost in one call.
    const { promedio: costo } = ponderado(entra, cantidad, costoTotal);
    const detalle = `intercambio con ${proveedorNombre}`;
    existencias.moverExistencia(entra, cantidad, 'intercambio', detalle, { cambios: { costo } });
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
    // One id serves the intercambio and the history entry, whose deQue points back to it.
    const hecho = { id: estaComputadora.uid('ic'), ahora: ahora() };
    cambiar('intercambios', (lista) => aplicarPlanIntercambio(lista, guardado, plan, hecho));
    if (!conElPedido) {
      // The entry only informs: motivoNo says why it can't be undone from the history.
      const renglon = renglonCambio({
        productoId: guardado.productoId,
        nombre: guardado.nombre,
        campo: 'Intercambio',
        deQue: hecho.id,
        antes: 'Pendiente',
        despues: 'Hecho',
        ahora: ahora(),
        motivoNo: NO_SE_DESHACE_DINERO,
      });
      bitacora.apuntar('Intercambio', `Con ${proveedorNombre}`, [renglon]);
    }
    return true;
  }

  /** La diferencia se suma a la compra de donde vino; sin compra, lo que se debe va en una de puro dinero. */
  function ponerEnLaCompra(
    { nombre, proveedorId }: Intercambio,
    { compra, entrada }: PlanIntercambio,
    entra: Producto,
    { pagos, creditoAlPedido = 0, fechaCredito }: OpcionesDeIntercambio,
  ): void {
    const momento = estaComputadora.ahora();
    // The plan can name a purchase that is no longer stored. Then guardada is undefined and the
    // credit takes the path below, as if there were no compra.
    const guardada = compra && nucleo.recepciones().find((r) => r.id === compra.id);
    if (compra && guardada) {
      // The date chosen with the payment wins over the one that came in the options.
      const plazo = fechaDeClaveDia(pagos?.fechaCredito) ?? fechaCredito;
      const datos = { nombre, creditoAlPedido, fechaCredito: plazo, ahora: momento, ...nucleo.firma() };
      nucleo.cambiarRecepciones((lista) =>
        lista.map((r) => (r.id === compra.id ? compraTrasIntercambio(r, compra, datos) : r)),
      );
      return;
    }
    const montos = pagos?.montos ?? {};
    const propio = redondearPesos(montos.credito ?? 0);
    // Credit in the payment itself wins over creditoAlPedido. With montos of caja 100 and credito
    // 50, the debt is 50 on a total of 150; with no credit of its own and creditoAlPedido 80, both
    // are 80.
    const credito = propio > 0 ? propio : creditoAlPedido;
    // With nothing owed no recepcion is created, even if money was paid.
    if (credito <= 0) return;
    // Without any date given, the debt is due at the end of the same day.
    const deuda = recepcionDePuroDinero({
      id: estaComputadora.uid('rc'),
      entrada,
      unidad: entra.unidad,
      proveedorId,
      total: propio > 0 ? sumarPesos(Object.values(montos)) : credito,
      credito,
      fechaLimitePago: fechaDeClaveDia(pagos?.fechaCredito) ?? fechaCredito ?? finDelDia(momento),
      ahora: momento,
      ...nucleo.firma(),
    });
    nucleo.cambiarRecepciones((lista) => alFrente(lista, deuda));
  }

  return { revisarIntercambio, acciones: { hacerIntercambio } };
}

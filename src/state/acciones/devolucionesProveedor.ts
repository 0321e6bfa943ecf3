/*
 * Settles goods sent back to a supplier: either they are refused and return to stock, or the
 * supplier answers and the return is closed with its money, debt, loss and gain. Both paths find
 * the return by id while it is still pending and go through `cerrar`, which takes it out of that
 * state, so a second answer gets false. When closing, the steps that can refuse run before the
 * return is marked as closed.
 */
import { formatearPesos } from '../../base/formatos.ts';
import { contarCon } from '../../base/texto.ts';
import type { CierreDevolucionProveedor, DevolucionProveedor } from '../../base/tipos/proveedores.ts';
import { quitarSalidasDeDevolucion } from '../../reglas/existencias/bajas.ts';
import { saldoDeDevolucion } from '../../reglas/existencias/devolucionesProveedor.ts';
import { renglonCambio } from '../../reglas/historial/renglones.ts';
import { problemaDelDestino } from '../../reglas/proveedores/destinoDelDinero.ts';
import { devolucionesDeHoy } from '../../reglas/proveedores/nombresDeHoy.ts';
import { alFrente } from '../documento/listas.ts';
import { derivar } from '../nucleo/derivar.ts';
import type { Nucleo } from '../nucleo/nucleo.ts';
import type { Bitacora } from './bitacora.ts';
import type { Caja } from './caja.ts';
import type { Existencias } from './existencias.ts';
import type { Gastos } from './gastos.ts';
import type { Proveedores } from './proveedores.ts';

interface Dominios {
  bitacora: Bitacora;
  caja: Caja;
  gastos: Gastos;
  existencias: Existencias;
  proveedores: Proveedores;
}

/** Lo dado de baja que se le regresó a un proveedor, y lo que él contesta. */
export function crearDevolucionesProveedor(nucleo: Nucleo, dominios: Dominios) {
  const { bitacora, caja, gastos, existencias, proveedores } = dominios;
  const { estaComputadora, cambiar, leer, rechazar, producto } = nucleo;
  const ahora = () => estaComputadora.ahora().getTime();
  // `producto` looks into the catalogue from inside, so the product list is given as an input too;
  // without it, a change in a product would not refresh this list.
  const devoluciones = derivar(
    () => [leer('devolucionesProveedor'), nucleo.proveedores(), nucleo.productos()],
    (lista, deHoy) => devolucionesDeHoy(lista, deHoy, producto),
  );

  // Only the id of the view is used; the state comes from the present list, so an old screen
  // cannot answer a return that is no longer pending.
  const devolucionPendiente = ({ id }: DevolucionProveedor): DevolucionProveedor | null =>
    devoluciones().find((d) => d.id === id && d.estado === 'pendiente') ?? null;
  function cerrar(devolucion: DevolucionProveedor, cambios: Partial<DevolucionProveedor>): void {
    nucleo.sellar('devolucion', devolucion);
    // The changes go over the stored row, not over `devolucion`, which comes out of the derived
    // list and may differ from what is stored.
    cambiar('devolucionesProveedor', (lista) =>
      lista.map((d) => (d.id === devolucion.id ? { ...d, ...cambios, cerrada: ahora() } : d)),
    );
  }

  function rechazarDevolucion(vista: DevolucionProveedor): boolean {
    const devolucion = devolucionPendiente(vista);
    if (!devolucion) return false;
    const { id, renglones, proveedorNombre } = devolucion;
    for (const { productoId, cantidad } of renglones) {
      const p = producto(productoId);
      // A product that no longer exists is skipped, and the rest still come back.
      if (p) {
        const detalle = `${proveedorNombre} no lo aceptó`;
        existencias.moverExistencia(p, cantidad, 'devolucion_proveedor', detalle);
      }
    }
    const suyos = new Set(renglones.map((r) => r.productoId));
    cambiar('bajas', (lista) =>
      lista.map((b) => (b.activa && suyos.has(b.productoId) ? quitarSalidasDeDevolucion(b, id) : b)),
    );
    cerrar(devolucion, { estado: 'regresada' });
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
    const { renglones, proveedorId, proveedorNombre, valor } = devolucion;
    // The till has to be open only if money goes into it: with a refund of 0, or one that stays
    // out of it, a closed till does not stop the closing.
    const alCajon = cierre.dentro && cierre.reembolso > 0;
    const problema = alCajon ? problemaDelDestino('cajon', leer('caja').abierta) : null;
    if (problema) {
      rechazar(problema);
      return false;
    }
    const bajaDeuda = cierre.bajaDeuda ?? 0;
    if (bajaDeuda > 0) {
      // This payment can fail, so it goes before `cerrar`: on failure the return stays pending and
      // can be answered again.
      const pago = proveedores.acciones.abonarProveedor(proveedorId, bajaDeuda, { sinDinero: true });
      if (!pago.ok) return false;
    }
    cerrar(devolucion, { estado: 'cerrada', cierre });
    if (alCajon) {
      const motivo = `Devolución de ${proveedorNombre}`;
      caja.acciones.movimientoCaja({ tipo: 'entrada', monto: cierre.reembolso, motivo });
    }
    const saldo = saldoDeDevolucion({ id: estaComputadora.uid('ic'), devolucion, cierre, ahora: ahora() });
    if (saldo) cambiar('intercambios', (lista) => alFrente(lista, saldo));
    // A single line gives its own product name; with three lines the loss is named by a count of 3
    // instead.
    const unico = renglones.length === 1 ? renglones[0] : null;
    // Called without checking the amount, because `registrarPerdida` writes nothing when the loss
    // rounds to 0 or less. It moves no stock.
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
    // No product id goes here, since the line speaks for the whole return. A value of 500 and a
    // refund of 450 show as the original price against what was given back.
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

  return {
    valores: { devolucionesProveedor: devoluciones },
    acciones: { rechazarDevolucion, cerrarDevolucionProveedor },
  };
}

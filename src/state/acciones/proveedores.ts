/*
 * Keeps the suppliers and pays down what is owed to them. Debt is not stored on the supplier but
 * worked out from the receipts, so a payment changes the receipts and, if money moved with the
 * drawer open, adds a drawer movement. Deleting depends on that same debt, along with pending
 * goods and linked products. Refusals are shown through `rechazar` and also returned to the
 * caller.
 */
import { formatearPesos } from '../../base/formatos.ts';
import type { Escrito, IdDe, Pesos } from '../../base/tipos/comunes.ts';
import type { Proveedor } from '../../base/tipos/proveedores.ts';
import { pendientesDeProveedor } from '../../reglas/proveedores/cuentaDeProveedor.ts';
import {
  deudaProveedor,
  repartirPagoAProveedor,
  revisarPagoAProveedor,
} from '../../reglas/proveedores/deudas.ts';
import {
  armarProveedor,
  cambiosDeProveedor,
  type DatosProveedor,
  problemaAlEliminarProveedor,
} from '../../reglas/proveedores/ficha.ts';
import { alFrente } from '../documento/listas.ts';
import type { Nucleo } from '../nucleo/nucleo.ts';
import type { Caja } from './caja.ts';

export type Proveedores = ReturnType<typeof crearProveedores>;

interface OpcionesDePago {
  externo?: unknown;
  /** Se paga en mercancía o con un saldo: no se mueve dinero. */
  sinDinero?: boolean;
  fuente?: string | null;
}

type PagoHecho =
  { ok: true; aplicado: Pesos; desdeCaja: Pesos; externo: Pesos } | { ok: false; motivo?: string };

/** A quién se le compra y lo que se le debe. */
export function crearProveedores(nucleo: Nucleo, { caja }: { caja: Caja }) {
  const { estaComputadora, cambiar, leer, toast, rechazar } = nucleo;
  const buscar = (id: IdDe<'proveedor'> | null | undefined): Proveedor | null =>
    nucleo.proveedores().find((p) => p.id === id) ?? null;

  function altaProveedor(datos: DatosProveedor): Proveedor | null {
    const armado = armarProveedor(estaComputadora.uid('pv'), datos);
    if (!armado) return null;
    cambiar('proveedores', (lista) => alFrente(lista, armado.proveedor));
    toast(`${armado.proveedor.nombre} agregado a proveedores`);
    // A notice does not stop the creation: the supplier is already saved, and the message only
    // reports something about the data.
    if (armado.aviso) rechazar(armado.aviso);
    return armado.proveedor;
  }

  function actualizarProveedor(id: IdDe<'proveedor'>, datos: DatosProveedor): Proveedor | null {
    const armado = id && datos ? cambiosDeProveedor(datos) : null;
    const previo = buscar(id);
    if (!armado || !previo) return null;
    const { cambios, aviso } = armado;
    if (aviso) rechazar(aviso);
    cambiar('proveedores', (lista) => lista.map((p) => (p.id === id ? { ...p, ...cambios } : p)));
    return { ...previo, ...cambios };
  }

  // Pending goods, debt and products that still name the supplier are gathered first, and a reason
  // built from them stops the deletion with nothing changed.
  function eliminarProveedor(id: IdDe<'proveedor'>) {
    const listas = {
      intercambios: leer('intercambios'),
      devolucionesProveedor: leer('devolucionesProveedor'),
    };
    const deuda = deudaProveedor(nucleo.recepciones(), id);
    const productos = nucleo.productos().filter((p) => p.proveedorId === id).length;
    const pendientes = pendientesDeProveedor(listas, id, estaComputadora.ahora()).total;
    const motivo = problemaAlEliminarProveedor({ pendientes, deuda, productos });
    if (motivo) {
      rechazar(motivo);
      return { ok: false as const, motivo, deuda, productos };
    }
    // Marked rather than removed, so receipts that point to this id can still find their supplier.
    cambiar('proveedores', (lista) => lista.map((p) => (p.id === id ? { ...p, eliminado: true } : p)));
    toast('Proveedor eliminado');
    return { ok: true as const };
  }

  function abonarProveedor(
    id: IdDe<'proveedor'>,
    monto: Escrito<Pesos>,
    opciones: OpcionesDePago = {},
  ): PagoHecho {
    const { externo, sinDinero = false, fuente } = opciones;
    const cajaAbierta = leer('caja').abierta;
    // The debt and the expected cash are read at the moment of paying, not taken from the screen,
    // so a payment another register made in between is taken into account.
    const revision = revisarPagoAProveedor({
      monto,
      externo,
      sinDinero,
      deuda: deudaProveedor(nucleo.recepciones(), id),
      cajaAbierta,
      esperado: caja.esperado(),
    });
    if (!revision.ok) {
      // A refusal without a reason goes back silently, with no message on screen.
      if (!revision.motivo) return { ok: false };
      rechazar(revision.motivo);
      return { ok: false, motivo: revision.motivo };
    }

    const { aplicado, desdeCaja, externo: deFuera } = revision.plan;
    nucleo.cambiarRecepciones((lista) =>
      repartirPagoAProveedor(lista, id, aplicado, estaComputadora.ahora()),
    );
    // Leaves after lowering the debt but before the drawer and the announcement, because no money
    // changed hands. The whole amount is reported as `externo`, with 0 from the drawer.
    if (sinDinero) return { ok: true, aplicado, desdeCaja: 0, externo: aplicado };
    const nombre = buscar(id)?.nombre ?? 'proveedor';
    if (cajaAbierta) {
      const motivo = `Pago a ${nombre}`;
      // `monto` is the full payment and `externo` the part that came from elsewhere. With the
      // drawer closed this is skipped, though the debt has already gone down.
      caja.acciones.movimientoCaja({ tipo: 'salida', monto: aplicado, externo: deFuera, fuente, motivo });
    }
    nucleo.anunciar(`Pagados ${formatearPesos(aplicado)} a ${nombre}`);
    return { ok: true, aplicado, desdeCaja, externo: deFuera };
  }

  return {
    buscar,
    valores: { proveedores: nucleo.proveedores, recepciones: nucleo.recepciones },
    acciones: { altaProveedor, actualizarProveedor, eliminarProveedor, abonarProveedor },
  };
}

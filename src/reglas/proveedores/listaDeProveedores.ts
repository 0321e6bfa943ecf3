import { agrupar } from '../../base/agrupar.ts';
import { sumarPesos } from '../../base/dinero.ts';
import { formatearPesos } from '../../base/formatos.ts';
import { compararNombres } from '../../base/orden.ts';
import { contarCon } from '../../base/texto.ts';
import type { IdDe, Pesos } from '../../base/tipos/comunes.ts';
import type { DevolucionProveedor, Intercambio, Proveedor, Recepcion } from '../../base/tipos/proveedores.ts';
import { pendientesDeProveedor } from './cuentaDeProveedor.ts';
import { deudaProveedor, diasVencido, saldoRecepcion } from './deudas.ts';
import { textoProximaVisita } from './visitas.ts';

/** A quién se le compra, con lo que hay pendiente con cada uno. */

export interface ProveedorConCuenta {
  proveedor: Proveedor;
  deuda: Pesos;
  /** Días que lleva vencida su cuenta más vieja. */
  vencido: number;
  /** Cuántas cosas esperan algo de la tienda o de él. */
  atender: number;
}

interface ListasDeProveedores {
  proveedores: readonly Proveedor[];
  recepciones: readonly Recepcion[];
  intercambios: readonly Intercambio[];
  devolucionesProveedor: readonly DevolucionProveedor[];
}

/** Primero lo más atrasado y, entre iguales, a quien más se le debe. */
export function proveedoresConCuenta(listas: ListasDeProveedores, ahora: Date): ProveedorConCuenta[] {
  // En años de compras, casi todas están pagadas: se separan una vez y no por proveedor.
  const recepciones = listas.recepciones.filter((r) => !r.pagado);
  return listas.proveedores
    .map((proveedor) => ({
      proveedor,
      deuda: deudaProveedor(recepciones, proveedor.id),
      vencido: diasVencido(recepciones, proveedor.id, ahora),
      atender: pendientesDeProveedor({ ...listas, recepciones }, proveedor.id, ahora).total,
    }))
    .sort(
      (a, b) =>
        b.vencido - a.vencido || b.deuda - a.deuda || compararNombres(a.proveedor.nombre, b.proveedor.nombre),
    );
}

/** Lo más importante de su cuenta, en tres o cuatro palabras. */
export function textoDeSuCuenta({ proveedor, deuda, vencido }: ProveedorConCuenta, ahora: Date): string {
  if (vencido > 0) return `${contarCon(vencido, 'día')} de atraso`;
  if (deuda > 0) return `Le debes ${formatearPesos(deuda)}`;
  return textoProximaVisita(proveedor, ahora) ?? 'Al corriente';
}

export interface PagoQueToca {
  proveedorId: IdDe<'proveedor'>;
  entregas: number;
  debe: Pesos;
}

/** Lo que vence hoy o ya venció, sumado por proveedor; lo más grande primero. */
export const pagosQueTocan = (vencidas: readonly Recepcion[]): PagoQueToca[] =>
  [...agrupar(vencidas, (r) => r.proveedorId ?? '')]
    .map(([proveedorId, suyas]) => ({
      proveedorId,
      entregas: suyas.length,
      debe: sumarPesos(suyas.map(saldoRecepcion)),
    }))
    .sort((a, b) => b.debe - a.debe);

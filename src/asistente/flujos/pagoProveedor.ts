/*
 * Defines the guided flow that pays a supplier. derivar gets the debt from the deliveries and
 * settles the amount, resumen and objecion describe and check it, and ejecutar splits it between
 * the drawer and outside money before calling abonarProveedor. The payment is announced only if
 * the store answers with ok.
 */
import { redondearPesos } from '../../base/dinero.ts';
import { formatearPesos } from '../../base/formatos.ts';
import type { IdDe, Pesos } from '../../base/tipos/comunes.ts';
import type { Proveedor } from '../../base/tipos/proveedores.ts';
import { deudaProveedor } from '../../reglas/proveedores/deudas.ts';
import type { ContextoFlujo } from '../../ui/compartido/guiado/contexto.ts';
import {
  etiquetaFuente,
  type FuenteDePago,
  idDe,
  leerDecimal,
  repartirPago,
  textoDe,
} from '../../ui/compartido/guiado/lecturas.ts';
import { type FlujoGuiado, noSeHizo, type RenglonResumen, seHizo } from '../../ui/compartido/guiado/tipos.ts';
import { PASOS_PAGO_PROVEEDOR } from './pagoProveedor.pasos.tsx';

export type DatosPagoProveedor = {
  proveedorId: IdDe<'proveedor'> | null;
  monto: string;
  /** Se le pagó todo lo que se le debía. */
  todo: boolean;
  fuente: FuenteDePago | null;
  dueno: string;
};

export interface PagoProveedorDerivado {
  prov: Proveedor | null;
  deuda: Pesos;
  monto: Pesos;
  /**
   * What would still be owed after this payment, held at 0 when monto exceeds the debt.
   */
  resto: Pesos;
  enCaja: Pesos;
}

function derivar(datos: DatosPagoProveedor, ctx: ContextoFlujo): PagoProveedorDerivado {
  const prov = ctx.proveedores.find(({ id }) => id === datos.proveedorId) ?? null;
  const deuda = prov ? deudaProveedor(ctx.recepciones, prov.id) : 0;
  const monto = redondearPesos(datos.todo ? deuda : leerDecimal(datos.monto));
  return {
    prov,
    deuda,
    monto,
    resto: redondearPesos(Math.max(0, deuda - monto)),
    enCaja: ctx.efectivoEnCaja,
  };
}

function resumen(datos: DatosPagoProveedor, d: PagoProveedorDerivado): RenglonResumen[] {
  if (!d.prov) return [];
  return [
    {
      clave: 'proveedor',
      etiqueta: 'Proveedor',
      valor: d.prov.nombre,
      detalle: `Le debes ${formatearPesos(d.deuda)}`,
      fuerte: true,
    },
    {
      clave: 'monto',
      etiqueta: 'Le pagas',
      valor: d.monto > 0 ? formatearPesos(d.monto) : null,
      detalle: `Le quedarías debiendo ${formatearPesos(d.resto)}`,
      tono: 'ok',
    },
    { clave: 'origen', etiqueta: 'Con qué dinero', valor: etiquetaFuente(datos.fuente, datos.dueno) },
  ];
}

/** Se le paga a un proveedor lo que se le quedó a deber. */
export const FLUJO_PAGO_PROVEEDOR: FlujoGuiado<DatosPagoProveedor, PagoProveedorDerivado> = {
  id: 'pago_proveedor',
  titulo: 'Pagar a un proveedor',
  rapido: false,
  exito: 'Pago registrado',
  pasos: PASOS_PAGO_PROVEEDOR,
  inicial: ({ proveedorId, monto, todo }) => ({
    proveedorId: idDe(proveedorId),
    monto: textoDe(monto),
    todo: todo === true,
    fuente: null,
    dueno: '',
  }),
  derivar,
  resumen,
  objecion(_, { prov, deuda, monto }) {
    if (!prov) return null;
    if (deuda <= 0) return `No le debes nada a ${prov.nombre}.`;
    return monto > deuda
      ? `A ${prov.nombre} le debes ${formatearPesos(deuda)}: no se le puede pagar ${formatearPesos(monto)}.`
      : null;
  },
  ejecutar(tienda, { fuente, dueno }, { prov, monto, resto }) {
    if (!prov) return noSeHizo('Ya no encuentro a ese proveedor, así que no toqué nada.');
    // Read from the store at this moment rather than from the derived enCaja, so the split uses
    // the cash there is now. A closed till counts as 0.
    const enCaja = tienda.caja.abierta ? tienda.resumenCaja.esperado : 0;
    // monto is the whole payment; externo is the share of it that doesn't come out of the drawer.
    const pago = tienda.abonarProveedor(prov.id, monto, {
      externo: repartirPago(fuente, monto, enCaja).montoExterno,
      fuente: etiquetaFuente(fuente, dueno),
    });
    // Covers both no answer and a refusal. The store's own motivo is preferred, with a general
    // sentence when it gives none.
    if (!pago?.ok) return noSeHizo(pago?.motivo ?? `No pude registrar el pago a ${prov.nombre}.`);
    // resto was derived before paying, so it already has this payment taken off; subtracting monto
    // again would count it twice.
    const queda = resto > 0 ? `Le quedas debiendo ${formatearPesos(resto)}.` : 'Ya no le debes nada.';
    return seHizo(`Listo: le pagaste ${formatearPesos(monto)} a ${prov.nombre}. ${queda}`, {
      modulo: 'abastecimiento',
      vista: 'proveedores',
      proveedorId: prov.id,
      etiqueta: prov.nombre,
    });
  },
  hecho: (_, { prov, monto }) => (prov ? `${prov.nombre} · ${formatearPesos(monto)}` : ''),
};

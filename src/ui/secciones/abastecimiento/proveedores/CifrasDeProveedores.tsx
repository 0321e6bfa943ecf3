/*
 * Shows four supplier figures in a row: two amounts of money worked out here from the deliveries
 * and exchanges, and two counts that the caller has already made.
 */
import { formatearPesos } from '../../../../base/formatos.ts';
import type { Intercambio, Recepcion } from '../../../../base/tipos/proveedores.ts';
import { deudaProveedor } from '../../../../reglas/proveedores/deudas.ts';
import { totalSaldosAFavor } from '../../../../reglas/proveedores/saldos.ts';
import { DatoDeResumen } from '../../../componentes/datos/Datos.tsx';
import { IconAlert, IconCambio, IconCash, IconClock } from '../../../componentes/iconos/iconos.ts';

interface Propiedades {
  recepciones: readonly Recepcion[];
  intercambios: readonly Intercambio[];
  /**
   * This and pendientes are shown as received. Nothing here checks them against the lists, so the
   * caller must count them from the same data.
   */
  vencidas: number;
  pendientes: number;
}

export function CifrasDeProveedores({ recepciones, intercambios, vencidas, pendientes }: Propiedades) {
  // Zero is falsy, so a shop with no debt shows the amount without a warning tone; any other
  // amount, such as 350, gets 'warn'.
  const porPagar = deudaProveedor(recepciones);
  // Money in the shop's favour, so above zero it takes 'pos' rather than the 'warn' used by the
  // other three.
  const teDeben = totalSaldosAFavor(intercambios);
  return (
    <div className="cuatro-datos">
      <DatoDeResumen
        icono={<IconCash />}
        tinta={3}
        titulo="Por pagar"
        valor={formatearPesos(porPagar)}
        tono={porPagar ? 'warn' : undefined}
      >
        Mercancía que ya recibiste
      </DatoDeResumen>
      <DatoDeResumen
        icono={<IconClock />}
        tinta={4}
        titulo="Vencidas o para hoy"
        valor={vencidas}
        tono={vencidas ? 'warn' : undefined}
      >
        Entregas sin pagar
      </DatoDeResumen>
      <DatoDeResumen
        icono={<IconCambio />}
        tinta={1}
        titulo="Te deben"
        valor={formatearPesos(teDeben)}
        tono={teDeben ? 'pos' : undefined}
      >
        Saldos de tus proveedores
      </DatoDeResumen>
      <DatoDeResumen
        icono={<IconAlert />}
        tinta={2}
        titulo="Por atender"
        valor={pendientes}
        tono={pendientes ? 'warn' : undefined}
      >
        Intercambios, devoluciones y pagos
      </DatoDeResumen>
    </div>
  );
}

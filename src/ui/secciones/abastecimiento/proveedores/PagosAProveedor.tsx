/*
 * Lists the payments made to one supplier, with the date, the delivery each belongs to and the
 * amount. The payments are drawn out of the deliveries by pagosAProveedor, so no separate list of
 * them is read from the store.
 */
import { useMemo } from 'react';
import { formatearFecha, formatearPesos } from '../../../../base/formatos.ts';
import type { IdDe } from '../../../../base/tipos/comunes.ts';
import { type PagoDeRecepcion, pagosAProveedor } from '../../../../reglas/proveedores/cuentaDeProveedor.ts';
import { useStore } from '../../../../state/publicar/useStore.tsx';
import { type ColumnaDeTabla, Tabla } from '../../../componentes/listas/Tabla.tsx';

/**
 * Kept outside the component because no column depends on the supplier or on state, so the same
 * array serves each render.
 */
const COLUMNAS: readonly ColumnaDeTabla<PagoDeRecepcion>[] = [
  { titulo: 'Cuándo', celda: (p) => formatearFecha(new Date(p.fecha)) },
  { titulo: 'Por la entrega de', lado: 'izquierda', crece: 1, celda: (p) => <strong>{p.nombre}</strong> },
  { titulo: 'Pagaste', celda: (p) => formatearPesos(p.monto) },
];

export function PagosAProveedor({ proveedorId }: { proveedorId: IdDe<'proveedor'> }) {
  const recepciones = useStore((t) => t.recepciones);
  // Recalculated when the deliveries or the supplier change, not when the parent renders for
  // another reason.
  const pagos = useMemo(() => pagosAProveedor(recepciones, proveedorId), [recepciones, proveedorId]);
  return (
    <Tabla
      nombre="Pagos"
      tamano="media"
      filas={pagos}
      clave={(pago) => pago.id}
      columnas={COLUMNAS}
      vacio={<p className="abas-nada">Lo que le pagues después de recibir sale aquí, con su fecha.</p>}
    />
  );
}

/*
 * Lists what a supplier has delivered, newest first, with the total, the balance and the payment
 * state of each delivery, and below it the exchanges already closed with them. Everything is
 * derived from the store's lists by supplier id. The cells rely on small helpers: FaltaPagar for
 * the balance, EstadoDeEntrega for the badge and comoCerro for the outcome of an exchange.
 */
import { useMemo } from 'react';
import { aMedianoche } from '../../../../base/fechas.ts';
import { formatearCantidad, formatearFecha, formatearPesos } from '../../../../base/formatos.ts';
import type { IdDe } from '../../../../base/tipos/comunes.ts';
import type { Intercambio, Recepcion } from '../../../../base/tipos/proveedores.ts';
import { cantidadDeProducto } from '../../../../reglas/productos/unidades.ts';
import { saldoRecepcion } from '../../../../reglas/proveedores/deudas.ts';
import { useStore } from '../../../../state/publicar/useStore.tsx';
import { Ficha } from '../../../componentes/controles/Ficha.tsx';
import { Panel } from '../../../componentes/datos/Panel.tsx';
import { type ColumnaDeTabla, Tabla } from '../../../componentes/listas/Tabla.tsx';

/** Lo que ha traído, si ya se le pagó y los intercambios que se cerraron con él. */
export function EntregasDeProveedor({ proveedorId }: { proveedorId: IdDe<'proveedor'> }) {
  const { recepciones, intercambios, getProducto } = useStore((t) => ({
    recepciones: t.recepciones,
    intercambios: t.intercambios,
    getProducto: t.getProducto,
  }));
  // The filter must come before the sort: sort works in place, and filter hands it a fresh array,
  // so the store's list keeps its order.
  const suyas = useMemo(
    () =>
      recepciones
        .filter((r) => r.proveedorId === proveedorId)
        .sort((a, b) => b.fecha.getTime() - a.fecha.getTime()),
    [recepciones, proveedorId],
  );
  // Whatever state is not 'pendiente' counts as closed. The pending ones are left to the blocks
  // that DetalleProveedor draws above the tabs.
  const cerrados = intercambios.filter((i) => i.proveedorId === proveedorId && i.estado !== 'pendiente');

  // Prefers the product's own way of counting, and falls back to the unit noted on the delivery
  // when it has no productoId or the product is not found.
  const cuanto = ({ productoId, unidades, unidad }: Recepcion): string => {
    const producto = productoId && getProducto(productoId);
    return producto ? cantidadDeProducto(unidades, producto) : formatearCantidad(unidades, unidad);
  };
  const columnas: readonly ColumnaDeTabla<Recepcion>[] = [
    {
      titulo: 'Cuándo',
      // The deadline stops mattering once the delivery is paid, so it is shown for unpaid ones
      // alone.
      celda: (r) => (
        <>
          {formatearFecha(r.fecha)}
          {!r.pagado && <small>Límite: {formatearFecha(r.fechaLimitePago)}</small>}
        </>
      ),
    },
    {
      titulo: 'Producto',
      lado: 'izquierda',
      crece: 1,
      celda: (r) => (
        <>
          <strong>{r.nombre}</strong>
          <small>{cuanto(r)}</small>
        </>
      ),
    },
    { titulo: 'Total', celda: (r) => formatearPesos(r.total) },
    { titulo: 'Falta pagar', celda: (r) => <FaltaPagar recepcion={r} /> },
    { titulo: 'Estado', celda: (r) => <EstadoDeEntrega recepcion={r} /> },
  ];
  return (
    <>
      <Tabla
        nombre="Entregas"
        tamano="media"
        filas={suyas}
        clave={(r) => r.id}
        columnas={columnas}
        vacio={
          <p className="abas-nada">Cuando registres mercancía de este proveedor, sus entregas salen aquí.</p>
        }
      />
      {cerrados.length > 0 && (
        <>
          <h3 className="abas-titulo">Intercambios cerrados</h3>
          <Panel>
            {cerrados.map((cerrado) => (
              <p key={cerrado.id}>
                <strong>{cerrado.nombre}</strong>: {comoCerro(cerrado)}
              </p>
            ))}
          </Panel>
        </>
      )}
    </>
  );
}

/**
 * Says in words how an exchange ended, according to the shape of its plan. A plan with textos uses
 * them, and an empty list joins to '', which gives way to the sentence with the amount in favour.
 * Otherwise a truthy merma means waste, and anything else, including having no plan, reads as back
 * on the shelf.
 */
const comoCerro = ({ plan }: Intercambio): string => {
  if (plan && 'textos' in plan)
    return plan.textos.join(' ') || `Devolución: quedó ${formatearPesos(plan.aFavor)} a tu favor.`;
  return plan && 'merma' in plan && plan.merma ? 'Pasó a merma.' : 'Regresó al estante.';
};

/**
 * A dash means nothing is left to pay. Otherwise it shows the balance, with the amount already
 * paid under it when there is one: the bold figure is what remains, not the original total.
 */
function FaltaPagar({ recepcion }: { recepcion: Recepcion }) {
  const saldo = saldoRecepcion(recepcion);
  if (saldo === 0) return '—';
  return (
    <>
      <strong>{formatearPesos(saldo)}</strong>
      {recepcion.montoAbonado > 0 && <small>abonado {formatearPesos(recepcion.montoAbonado)}</small>}
    </>
  );
}

/**
 * The order of the checks matters: a paid delivery is 'Pagada' even if its deadline has passed.
 */
function EstadoDeEntrega({ recepcion: { pagado, fechaLimitePago } }: { recepcion: Recepcion }) {
  if (pagado) return <Ficha tono="ok">Pagada</Ficha>;
  // Both sides are cut to midnight so that the hour does not count. A delivery due on the 10th is
  // still 'Pendiente' at six in the evening of the 10th, and becomes 'Vencida' on the 11th.
  if (aMedianoche(fechaLimitePago) < aMedianoche(new Date())) return <Ficha tono="bad">Vencida</Ficha>;
  return <Ficha tono="warn">Pendiente</Ficha>;
}

import { useMemo } from 'react';
import { formatearPesos } from '../../../base/formatos.ts';
import type { Corte } from '../../../base/tipos/caja.ts';
import { despuesDelCorte } from '../../../reglas/caja/despuesDelCorte.ts';
import { useStore } from '../../../state/publicar/useStore.tsx';

/** Lo que trajo después del corte una computadora que estaba sin internet. */
export function LlegoDespues({ corte }: { corte: Corte }) {
  const tienda = useStore((t) => ({
    ventas: t.ventas,
    movsCaja: t.movsCaja,
    devoluciones: t.devoluciones,
    cortes: t.cortes,
    caja: t.caja,
    historial: t.historialVentas,
  }));
  const llego = useMemo(() => {
    // Sin las ventas de ese día a la mano no hay con qué comparar.
    const faltan = tienda.historial && corte.desde && tienda.historial.desde > corte.desde;
    return faltan ? null : despuesDelCorte(corte, tienda);
  }, [corte, tienda]);
  if (!llego) return null;
  const { total, efectivo } = llego;
  return (
    <small>
      Llegó después del corte: <strong>{formatearPesos(total)}</strong>
      {efectivo !== total && ` · en efectivo, ${formatearPesos(efectivo)}`}
    </small>
  );
}

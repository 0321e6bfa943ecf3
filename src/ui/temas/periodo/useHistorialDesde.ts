import { useEffect } from 'react';
import { useStore } from '../../../state/publicar/useStore.tsx';

/** Trae las ventas desde ese día, si todavía no están. Contesta si ya llegaron. */
export function useHistorialDesde(desde: Date): boolean {
  const { ventana, asegurarHistorial } = useStore((t) => ({
    ventana: t.historialVentas,
    asegurarHistorial: t.asegurarHistorial,
  }));
  const faltan = ventana !== null && desde < ventana.desde;
  const dia = desde.getTime();
  useEffect(() => {
    if (faltan) asegurarHistorial(new Date(dia))?.catch(() => {});
  }, [faltan, dia, asegurarHistorial]);
  return !faltan && !ventana?.cargando;
}

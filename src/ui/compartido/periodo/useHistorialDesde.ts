import { useEffect } from 'react';
import { problemaDelLibro } from '../../../reglas/cifras/libro.ts';
import { TRAYENDO_VENTAS } from '../../../state/publicar/traerVentas.ts';
import { useStore } from '../../../state/publicar/useStore.tsx';

/** Trae las ventas desde ese día, si todavía no están. Contesta por qué faltan, o null si ya están todas. */
export function useHistorialDesde(desde: Date | null, trayendo = TRAYENDO_VENTAS): string | null {
  const { alcance, asegurarHistorial } = useStore((t) => ({
    alcance: t.historialVentas,
    asegurarHistorial: t.asegurarHistorial,
  }));
  const problema = desde && problemaDelLibro(alcance, { desde });
  const faltan = problema !== null;
  const dia = desde?.getTime() ?? 0;
  useEffect(() => {
    if (faltan) asegurarHistorial(new Date(dia))?.catch(() => {});
  }, [faltan, dia, asegurarHistorial]);
  return faltan && (alcance?.cargando || navigator.onLine) ? trayendo : problema;
}

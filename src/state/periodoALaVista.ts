import { useEffect } from 'react';
import type { RangoFechas } from '../reglas/periodo/periodo.ts';

let aLaVista: RangoFechas | null = null;

/** El periodo que alguien está viendo: el reporte que saque empieza por él. */
export const periodoALaVista = (): RangoFechas | null => aLaVista;

export function useMostrarPeriodo(rango: RangoFechas): void {
  useEffect(() => {
    aLaVista = rango;
    return () => {
      aLaVista = null;
    };
  }, [rango]);
}

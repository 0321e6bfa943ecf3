import type { ElementoLienzo } from './tipos.ts';

/** Lo que no se enseña, ni en la hoja ni en el papel, a quien no puede ver costos y ganancias. */

const METRICAS_TAPADAS: ReadonlySet<string> = new Set([
  'ganancia',
  'bruta',
  'neta',
  'margen',
  'costo',
  'costo_compra',
  'mermas',
  'merma_dinero',
]);

/** De las piezas ya hechas, cada una sabe qué tapar de lo suyo. */
export const ensenaCostos = ({ tipo, series, registro }: ElementoLienzo): boolean =>
  tipo === 'lista'
    ? registro === 'mermas'
    : (series ?? []).some(({ metrica }) => METRICAS_TAPADAS.has(metrica));

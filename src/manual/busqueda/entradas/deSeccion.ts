import type { SolicitudDeNavegacion } from '../../../state/navegacion/navegacion.ts';
import type { EntradaDeBusqueda } from '../tipos.ts';

/** Una entrada escrita a mano. Su camino, como se lee, sale de sus pasos. */
export type EntradaFija = Omit<EntradaDeBusqueda, 'ruta'> & { modulo: string };

type Renglon = Omit<EntradaFija, 'modulo' | 'destino'> & {
  destino?: Omit<SolicitudDeNavegacion, 'modulo'>;
};

/** Lo que se encuentra dentro de una sección: todas sus entradas van a ella. */
export const deSeccion = (modulo: string, renglones: readonly Renglon[]): EntradaFija[] =>
  renglones.map(({ destino, ...renglon }) => ({
    ...renglon,
    modulo,
    ...(destino && { destino: { modulo, ...destino } }),
  }));

import { useLayoutEffect } from 'react';

/** Lo que cambia la cara de otras partes de la ventana mientras se ve. */
type Cosa =
  | 'ventana'
  | 'legal'
  | 'mostrador'
  | 'por-guardar'
  | 'asistente'
  | 'buscador'
  | 'herramientas'
  | 'guiado'
  | 'guia'
  | 'ruta'
  | `pagina-${string}`;

/** Cuántas hay de cada una: la segunda ventana que se cierra no se lleva la marca de la primera. */
const puestas = new Map<Cosa, number>();

function sumar(cosa: Cosa, cuantas: 1 | -1): void {
  const quedan = (puestas.get(cosa) ?? 0) + cuantas;
  puestas.set(cosa, quedan);
  document.documentElement.toggleAttribute(`data-hay-${cosa}`, quedan > 0);
}

export const estaEnPantalla = (cosa: Cosa): boolean => (puestas.get(cosa) ?? 0) > 0;

/**
 * Va adentro de lo que se ve y, hasta que eso deja el documento, la raíz lleva `data-hay-…` para las hojas de estilo.
 * Con `body:has(…)` el navegador revisaría toda la ventana cada vez que algo aparece o se va, con cada letra.
 */
export function EnPantalla({ cosa }: { cosa: Cosa }) {
  useLayoutEffect(() => {
    sumar(cosa, 1);
    return () => sumar(cosa, -1);
  }, [cosa]);
  return null;
}

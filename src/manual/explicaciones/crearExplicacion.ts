import type { IdSeccion } from '../../reglas/configuracion/secciones.ts';
import { pasoCajaCerrada } from '../../tutoriales/comunes/caja.ts';
import type { Explicacion, PasoDeTutorial } from '../../tutoriales/pasos/tipos.ts';

export interface TemaDelManual {
  id: string;
  titulo: string;
  desc: string;
  tutoriales: readonly Explicacion[];
}

/**
 * Una explicación del Manual. Con `modulo` distinto de "manual" primero va a esa sección, y al final regresa. `palabras`
 * son las que usa la gente al preguntar y que el título no dice, también como verbo: "hago", "cobro".
 */
export const crearExplicacion = (
  id: string,
  titulo: string,
  modulo: IdSeccion,
  palabras: string,
  pasos: readonly PasoDeTutorial[],
): Explicacion => ({
  id,
  titulo,
  modulo,
  palabras,
  pasos: modulo === 'pos' ? [pasoCajaCerrada(`«${titulo.replace(/[«»]/g, '')}»`), ...pasos] : pasos,
});

import type { AccionDeTutorial } from '../pasos/tipos.ts';

/** Lo que está en todas las secciones: los mandos del tutorial y el buscador de arriba. */

export const BARRA = '.tut-barra';
export const PAUSA = '.tut-mando-pausa';
export const RETROCEDER = '.tut-mando[aria-label=Retroceder]';
export const ADELANTAR = '.tut-mando[aria-label=Adelantar]';
export const TERMINAR = '.tut-salir';

export const BUSCADOR_GENERAL = '.bg-input';
export const DEJAR_EL_BUSCADOR: readonly AccionDeTutorial[] = [
  { escribe: BUSCADOR_GENERAL, valor: '' },
  { suelta: BUSCADOR_GENERAL },
];

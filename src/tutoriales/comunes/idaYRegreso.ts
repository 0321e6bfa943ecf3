import type { IdSeccion } from '../../reglas/configuracion/secciones.ts';
import { TITULOS_DE_SECCION } from './titulos.ts';

/** Lo que dice toda explicación del Manual antes de empezar y al terminar. */

export const fraseDeIda = (modulo: IdSeccion): string =>
  `Esto se hace en ${TITULOS_DE_SECCION[modulo]}, en el menú de la izquierda. Vamos.`;

export const FRASE_DE_REGRESO = 'Eso es todo. Te regreso al Manual, por si quieres ver otra cosa.';

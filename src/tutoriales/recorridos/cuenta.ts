/*
 * Holds a one-step tour that only speaks and focuses nothing.
 */
import type { TourDeSeccion } from '../pasos/tipos.ts';

export const TOUR_CUENTA: TourDeSeccion = {
  titulo: 'Mi cuenta',
  pasos: [{ di: 'Aquí cambias tu nombre y tu contraseña, y ves los cortes que has hecho.', foco: null }],
};

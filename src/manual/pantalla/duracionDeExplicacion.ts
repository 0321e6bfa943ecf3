import type { PasoDeTutorial } from '../../tutoriales/pasos/tipos.ts';
import { duracionEstimada } from '../../tutoriales/voz/grabaciones.ts';

/** Lo que pasa entre una frase y la siguiente: la luz se mueve, la mano termina. */
const ENTRE_FRASES_MS = 900;

/** Con un espacio que no se parte: el número no se queda solo al final del renglón. */
export function duracionDeExplicacion(pasos: readonly PasoDeTutorial[]): string {
  const ms = pasos.reduce((suma, { di }) => (di ? suma + duracionEstimada(di) + ENTRE_FRASES_MS : suma), 0);
  return `${Math.max(1, Math.round(ms / 60_000))}\u00a0min`;
}

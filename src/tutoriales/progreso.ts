import { comoRegistro, esRegistro } from '../base/registro.ts';
import type { IdSeccion } from '../reglas/configuracion/secciones.ts';
import { guardarLocal, leerRegistroLocal } from '../state/memoriaLocal.ts';
import { tutorialActivo } from '../state/tutorial/tutorial.ts';
import { TITULOS_DE_SECCION } from './comunes/titulos.ts';
import { iniciarTutorial } from './motor/corredor.ts';
import { recordarPagina } from './motor/pagina.ts';
import type { Recorrido } from './pasos/tipos.ts';
import { hayTour, tourDeSeccion } from './recorridos/indice.ts';

/** Qué ha escuchado cada persona en esta computadora, y el recorrido que le toca al entrar a una sección. */

export const CLAVE_PROGRESO = 'tarvi.tutoriales.v1';

interface Progreso {
  /** Ya se le dio la bienvenida. */
  intro: boolean;
  vistos: Readonly<Record<string, boolean>>;
}

export function progresoDe(perfil: string): Progreso {
  const guardado = leerRegistroLocal(CLAVE_PROGRESO)?.[perfil];
  const { intro, vistos } = comoRegistro(guardado);
  return { intro: intro === true, vistos: esRegistro(vistos) ? (vistos as Progreso['vistos']) : {} };
}

export function anotarProgreso(perfil: string, cambio: Partial<Progreso>): void {
  const antes = progresoDe(perfil);
  const suyo = { ...antes, ...cambio, vistos: { ...antes.vistos, ...cambio.vistos } };
  guardarLocal(CLAVE_PROGRESO, JSON.stringify({ ...leerRegistroLocal(CLAVE_PROGRESO), [perfil]: suyo }));
}

/**
 * Antes de que hubiera contraseñas, el dueño entraba sin decir quién era: lo que ya oyó pasa a su acceso. Una sola vez,
 * porque otro dueño no lo ha oído.
 */
export function heredarProgreso(perfil: string): void {
  const todos = leerRegistroLocal(CLAVE_PROGRESO);
  if (!esRegistro(todos?.dueno) || todos.dueno.heredado || todos[perfil]) return;
  const dueno = { ...todos.dueno, heredado: true };
  guardarLocal(CLAVE_PROGRESO, JSON.stringify({ ...todos, dueno, [perfil]: progresoDe('dueno') }));
}

export const vistoPor = (perfil: string, modulo: string): boolean =>
  progresoDe(perfil).vistos[modulo] === true;

/** El primero de una persona trae la bienvenida; el que se repite con el botón va solo. */
export async function armarTour(
  modulo: string,
  { repetir, primero }: { repetir: boolean; primero: boolean },
): Promise<Recorrido | null> {
  const [tour, bienvenida] = await Promise.all([tourDeSeccion(modulo), import('./recorridos/bienvenida.ts')]);
  if (!tour) return null;
  const { PASOS_DE_BIENVENIDA, CIERRE_PRIMER_TOUR, CIERRE_DE_TOUR, CIERRE_TOUR_MANUAL } = bienvenida;
  const cierre = modulo === 'manual' ? CIERRE_TOUR_MANUAL : primero ? CIERRE_PRIMER_TOUR : CIERRE_DE_TOUR;
  return {
    id: modulo,
    titulo: primero
      ? 'Bienvenido a Tarvi'
      : `Tutorial · ${TITULOS_DE_SECCION[modulo as IdSeccion] ?? tour.titulo}`,
    pasos: [...(primero ? PASOS_DE_BIENVENIDA : []), ...tour.pasos, ...(repetir ? [] : cierre)],
  };
}

export async function iniciarTour(
  modulo: string,
  perfil: string,
  { repetir }: { repetir: boolean },
): Promise<boolean> {
  if (!hayTour(modulo) || tutorialActivo()) return false;
  const primero = !repetir && !progresoDe(perfil).intro;
  // Se anota antes de empezar: quien lo termina enseguida no quiere oírlo otra vez mañana.
  anotarProgreso(perfil, { intro: true, vistos: { [modulo]: true } });
  const recorrido = await armarTour(modulo, { repetir, primero });
  if (recorrido === null || tutorialActivo()) return false;
  return iniciarTutorial({ ...recorrido, alTerminar: recordarPagina() });
}

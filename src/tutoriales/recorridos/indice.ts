import type { TourDeSeccion } from '../pasos/tipos.ts';

/** Cada `<seccion>.ts` de aquí exporta `TOUR_<SECCION>` y con eso la sección ya tiene su botón "Tutorial". */
const GUIONES = import.meta.glob<Record<string, TourDeSeccion>>([
  './*.ts',
  '!./{indice,bienvenida}.ts',
  '!./*.test.ts',
]);

export const hayTour = (modulo: string): boolean => `./${modulo}.ts` in GUIONES;

/** Se cargan al empezar uno: son largos, y casi nunca hacen falta. */
export async function tourDeSeccion(modulo: string): Promise<TourDeSeccion | null> {
  const guion = await GUIONES[`./${modulo}.ts`]?.();
  return guion?.[`TOUR_${modulo.toUpperCase().replaceAll('-', '_')}`] ?? null;
}

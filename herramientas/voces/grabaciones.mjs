import { existsSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { cargarTs } from '../ayudas/cargarTs.mjs';
import { frasesDe, SECCIONES_CON_TOUR } from '../ayudas/guiones.mjs';
import { raiz } from '../ayudas/raiz.mjs';

/** Lo que los tutoriales dicen, y lo que de eso ya está grabado. */

export const CARPETA = join(raiz, 'public/tutoriales');
export const MANIFIESTO = join(CARPETA, 'manifiesto.json');

/** Todas las frases que alguien puede oír, cada una con el nombre de su grabación. */
export async function frasesPorId() {
  const { MANUAL_COMPLETO } = await cargarTs('src/manual/explicaciones/manualCompleto.ts');
  const { tourDeSeccion } = await cargarTs('src/tutoriales/recorridos/indice.ts');
  const { FRASE_DE_REGRESO, fraseDeIda } = await cargarTs('src/tutoriales/comunes/idaYRegreso.ts');
  const { TITULOS_DE_SECCION } = await cargarTs('src/tutoriales/comunes/titulos.ts');
  const { idDeClip } = await cargarTs('src/tutoriales/voz/grabaciones.ts');
  const bienvenidaYCierres = await cargarTs('src/tutoriales/recorridos/bienvenida.ts');
  const tours = await Promise.all(SECCIONES_CON_TOUR.map(tourDeSeccion));
  const guiones = [
    ...Object.values(bienvenidaYCierres),
    ...[...tours, ...MANUAL_COMPLETO.flatMap(({ tutoriales }) => tutoriales)].map(({ pasos }) => pasos),
  ];
  const frases = [
    ...guiones.flatMap(frasesDe),
    ...Object.keys(TITULOS_DE_SECCION).map(fraseDeIda),
    FRASE_DE_REGRESO,
  ];
  return new Map(frases.filter(Boolean).map((frase) => [idDeClip(frase), frase]));
}

/** La lista de grabaciones, sin las que perdieron su archivo; null si nunca se ha grabado. */
export function leerGrabadas() {
  if (!existsSync(MANIFIESTO)) return null;
  const { audios } = JSON.parse(readFileSync(MANIFIESTO, 'utf8'));
  return new Map(Object.entries(audios).filter(([, { archivo }]) => existsSync(join(CARPETA, archivo))));
}

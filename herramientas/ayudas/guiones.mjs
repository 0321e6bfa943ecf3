import { readdirSync } from 'node:fs';
import { join } from 'node:path';
import { cargarTs } from './cargarTs.mjs';
import { raiz } from './raiz.mjs';

const { normalizarFrase } = await cargarTs('src/tutoriales/pasos/frases.ts');

export const SECCIONES_CON_TOUR = readdirSync(join(raiz, 'src/tutoriales/recorridos'))
  .map((archivo) => archivo.replace(/\.ts$/, ''))
  .filter((nombre) => !['indice', 'bienvenida'].includes(nombre) && !nombre.includes('.'));

/** Las frases de un guion, también las que se dicen en lugar de otra. */
export const frasesDe = (pasos) =>
  pasos.flatMap(({ di, sino }) => [normalizarFrase(di), ...(sino ? frasesDe([sino]) : [])]);

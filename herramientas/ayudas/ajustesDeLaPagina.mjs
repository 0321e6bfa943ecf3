import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { raiz } from './raiz.mjs';

/** Los ajustes que entran a la página construida: los que nombra `.env.ejemplo`. */
export const ajustesDeLaPagina = () =>
  readFileSync(join(raiz, '.env.ejemplo'), 'utf8').match(/^\w+(?==)/gm) ?? [];

import { resolve } from 'node:path';
import { fileURLToPath } from 'node:url';

/** La carpeta del repositorio. */
export const raiz = resolve(fileURLToPath(import.meta.url), '../../..');

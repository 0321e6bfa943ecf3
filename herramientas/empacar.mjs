import { basename, dirname, resolve } from 'node:path';
import { build } from 'vite';
import { raiz } from './ayudas/raiz.mjs';

/** Los ajustes de vite.config.ts son de la página; estos programas no la llevan. */
const SIN_PAGINA = { configFile: false, root: raiz, logLevel: 'warn', publicDir: false };

/**
 * Convierte un programa de Node escrito en TypeScript en un solo archivo .cjs.
 * `externos` son los paquetes que se cargan al correr ("electron", los que traen binarios).
 */
export async function empacarParaNode({ entrada, salida, externos = [] }) {
  const archivo = resolve(raiz, salida);
  return build({
    ...SIN_PAGINA,
    ssr: { noExternal: true, external: externos },
    build: {
      ssr: resolve(raiz, entrada),
      outDir: dirname(archivo),
      emptyOutDir: false,
      target: 'node20',
      minify: false,
      sourcemap: 'inline',
      rolldownOptions: {
        external: externos,
        output: { format: 'cjs', entryFileNames: basename(archivo), codeSplitting: false },
      },
    },
  });
}

/** Convierte un guion en un solo texto que corre en cualquier página, sin módulos. */
export async function empacarParaPagina({ entrada, salida }) {
  const archivo = resolve(raiz, salida);
  return build({
    ...SIN_PAGINA,
    build: {
      outDir: dirname(archivo),
      emptyOutDir: false,
      target: 'chrome130',
      minify: false,
      rolldownOptions: {
        input: resolve(raiz, entrada),
        output: { format: 'iife', entryFileNames: basename(archivo) },
      },
    },
  });
}

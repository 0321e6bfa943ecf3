import { resolve } from 'node:path';
import { fileURLToPath } from 'node:url';
import { build } from 'vite';

const raiz = resolve(fileURLToPath(import.meta.url), '../..');

/**
 * Convierte un programa de Node escrito en TypeScript en un solo archivo .cjs.
 * `externos` son los paquetes que se cargan al correr ("electron", los que traen binarios).
 */
export async function empacarParaNode({ entrada, salida, externos = [], vigilar = false }) {
  const archivo = resolve(raiz, salida);
  return build({
    configFile: false,
    root: raiz,
    logLevel: 'warn',
    publicDir: false,
    ssr: { noExternal: true, external: externos },
    build: {
      ssr: resolve(raiz, entrada),
      outDir: resolve(archivo, '..'),
      emptyOutDir: false,
      target: 'node20',
      minify: false,
      sourcemap: 'inline',
      watch: vigilar ? {} : null,
      rolldownOptions: {
        external: externos,
        output: { format: 'cjs', entryFileNames: archivo.split(/[\\/]/).pop(), codeSplitting: false },
      },
    },
  });
}

import { resolve } from 'node:path';
import { createServer, createServerModuleRunner } from 'vite';
import { raiz } from './raiz.mjs';

let cargador;

/** Importa un archivo de TypeScript desde Node. Lo cargado vive hasta que el proceso termine. */
export async function cargarTs(archivo) {
  cargador ??= createServer({
    root: raiz,
    configFile: false,
    appType: 'custom',
    logLevel: 'warn',
    server: { middlewareMode: true, ws: false, watch: null },
    optimizeDeps: { noDiscovery: true },
  }).then((servidor) => createServerModuleRunner(servidor.environments.ssr, { hmr: false }));
  return (await cargador).import(resolve(raiz, archivo));
}

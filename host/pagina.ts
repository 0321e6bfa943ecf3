import { resolve } from 'node:path';
import { fileURLToPath } from 'node:url';

/** La página que muestra la ventana: el archivo construido o el servidor de desarrollo. */
export type Pagina = { archivo: string; consulta: Record<string, string> } | { direccion: string };

const SERVIDOR_LOCAL = 'http://127.0.0.1:5173';

export function elegirPagina(
  raiz: string,
  argumentos: string[] = process.argv,
  entorno: NodeJS.ProcessEnv = process.env,
): Pagina {
  if (!argumentos.includes('--dev')) {
    // La página busca la nube local en los puertos que trae su dirección.
    const consulta: Record<string, string> = entorno.TARVI_NUBE ? { nube: entorno.TARVI_NUBE } : {};
    return { archivo: resolve(raiz, 'construido/pagina/index.html'), consulta };
  }
  const direccion = new URL(entorno.TARVI_SERVIDOR_PAGINA || SERVIDOR_LOCAL);
  if (argumentos.includes('--onboarding')) direccion.searchParams.set('onboarding', '1');
  return { direccion: direccion.href };
}

/** Si esa dirección es la propia página; con el servidor de desarrollo, cualquiera de las suyas. */
export function esNuestro(direccion: string | null | undefined, pagina: Pagina): boolean {
  if (!direccion) return false;
  try {
    const url = new URL(direccion);
    if ('direccion' in pagina) return url.origin === new URL(pagina.direccion).origin;
    return url.protocol === 'file:' && mismoArchivo(fileURLToPath(url), pagina.archivo);
  } catch {
    return false;
  }
}

function mismoArchivo(a: string, b: string): boolean {
  return process.platform === 'win32' ? a.toLowerCase() === b.toLowerCase() : a === b;
}

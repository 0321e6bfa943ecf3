import type { Plugin } from 'vite';
import { CAMBIOS } from './cambios.datos.ts';

/** Para buscar con expresiones regulares dentro de la base, que Tarvi no hace: son 150 KB. */
const SIN_USO = 're2js';

/**
 * Cambia el código de Firestore al construir. Si al actualizar el paquete alguno de esos textos ya no está, la
 * construcción se detiene: quita el cambio si ya lo resolvieron sus autores, o ponlo al día.
 */
export function aligerarFirestore(): Plugin {
  return {
    name: 'aligerar-firestore',
    enforce: 'pre',
    resolveId: (modulo) => (modulo === SIN_USO ? `\0${SIN_USO}` : null),
    load: (modulo) => (modulo === `\0${SIN_USO}` ? 'export const RE2JS = null;' : null),
    transform(codigo, archivo) {
      if (!/@firebase[\\/]firestore[\\/]dist[\\/]common-\w+\.esm\.js/.test(archivo)) return null;
      let nuevo = codigo;
      for (const [texto, cambio] of CAMBIOS) {
        if (nuevo.split(texto).length !== 2) {
          this.error(`Firestore cambió de versión: revisa cambios.datos.ts, que busca\n${texto}`);
        }
        nuevo = nuevo.replace(texto, () => cambio);
      }
      return { code: nuevo, map: null };
    },
  };
}

import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import type { Plugin } from 'vite';
import { raiz } from '../ayudas/raiz.mjs';
import { CAMBIOS, VERSION } from './cambios.datos.ts';

/** Para buscar con expresiones regulares dentro de la base, que Tarvi no hace: son 150 KB. */
const SIN_USO = 're2js';

const ENTRADA = /@firebase[\\/]firestore[\\/]dist[\\/]index\.esm\.js/;
/** Donde está casi todo. Lo que sigue a "common-" cambia con cada versión y puede llevar guiones. */
const POR_CAMBIAR = /@firebase[\\/]firestore[\\/]dist[\\/]common-[^\\/]+\.esm\.js/;

const versionInstalada = (): string =>
  JSON.parse(readFileSync(join(raiz, 'node_modules/@firebase/firestore/package.json'), 'utf8')).version;

/**
 * Cambia el código de Firestore al construir. Con otra versión, o si alguno de los textos ya no está, la construcción se
 * detiene: quita el cambio si ya lo resolvieron sus autores, o ponlo al día.
 */
export function aligerarFirestore(instalada = versionInstalada()): Plugin {
  let entro = false;
  let seCambio = false;
  return {
    name: 'aligerar-firestore',
    enforce: 'pre',
    buildStart() {
      if (instalada === VERSION) return;
      // Un texto puede seguir ahí y ya no significar lo mismo.
      this.error(
        `Está instalado Firestore ${instalada} y cambios.datos.ts es para ${VERSION}: revisa cada cambio y pon la versión nueva.`,
      );
    },
    resolveId: (modulo) => (modulo === SIN_USO ? `\0${SIN_USO}` : null),
    load: (modulo) => (modulo === `\0${SIN_USO}` ? 'export const RE2JS = null;' : null),
    transform(codigo, archivo) {
      entro ||= ENTRADA.test(archivo);
      if (!POR_CAMBIAR.test(archivo)) return null;
      let nuevo = codigo;
      for (const [texto, cambio] of CAMBIOS) {
        if (nuevo.split(texto).length !== 2) {
          this.error(`Firestore ya no dice esto una sola vez; revisa cambios.datos.ts:\n${texto}`);
        }
        nuevo = nuevo.replace(texto, () => cambio);
      }
      seCambio = true;
      return { code: nuevo, map: null };
    },
    buildEnd(error) {
      if (entro && !seCambio && !error)
        this.error('Ningún archivo de Firestore se cambió: revisa aligerar.ts.');
    },
  };
}

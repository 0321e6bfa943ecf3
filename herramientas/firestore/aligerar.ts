import { resolve } from 'node:path';
import type { Plugin } from 'vite';
import { AL_ABRIR, AL_RECIBIR, AL_VENDER } from './cambios.datos.ts';

/** Lo que el código cambiado toma de Tarvi, con nombres que no chocan con los del paquete. */
const importar = (archivo: string, nombres: string[]) => {
  const ruta = resolve(import.meta.dirname, archivo).replaceAll('\\', '/');
  return `import { ${nombres.map((n) => `${n} as __TARVI_${n}`).join(', ')} } from ${JSON.stringify(ruta)};\n`;
};

const IMPORTACIONES =
  importar('documentoEnTexto.ts', ['aCampo', 'aCampos', 'aTexto', 'aValores', 'sonElMismo']) +
  importar('arbol.ts', ['armarArbol']);

/**
 * Adapta Firestore a tiendas grandes cambiando su código al construir. Si al actualizar el paquete alguno de esos
 * textos ya no está, la construcción se detiene: quita el cambio si ya lo resolvieron sus autores, o ponlo al día.
 * Sin `AL_ABRIR`, el paquete no entiende la copia local de las computadoras que ya lo usaron: hay que borrarla.
 */
export function aligerarFirestore(): Plugin {
  return {
    name: 'aligerar-firestore',
    transform(codigo, archivo) {
      if (!/@firebase[\\/]firestore[\\/]dist[\\/]common-\w+\.esm\.js/.test(archivo)) return null;
      let nuevo = codigo;
      for (const [texto, cambio] of [...AL_VENDER, ...AL_ABRIR, ...AL_RECIBIR]) {
        if (nuevo.split(texto).length !== 2) {
          this.error(`Firestore cambió de versión: revisa cambios.datos.ts, que busca\n${texto}`);
        }
        nuevo = nuevo.replace(texto, () => cambio);
      }
      return { code: IMPORTACIONES + nuevo, map: null };
    },
  };
}

/*
 * Runs in-memory Vite builds over an invented Firestore package to check that the plugin swaps its
 * texts and halts the build when it cannot. Each case goes through construir, which makes an entry
 * importing one chunk, and then looks at the resulting code or at the rejection.
 */
import { build, type Rolldown } from 'vite';
import { expect, it } from 'vitest';
import { aligerarFirestore } from './aligerar.ts';
import { CAMBIOS, VERSION } from './cambios.datos.ts';

const DIST = '/node_modules/@firebase/firestore/dist';
const TODOS = CAMBIOS.map(([texto]) => texto);

/** Los textos van en un comentario, que al construir se sangra de otra manera. */
const sinSangria = (codigo: string) => codigo.replace(/\s+/g, ' ');

/** Construye con un Firestore que dice eso, en un archivo que se llama así. */
async function construir(archivo: string, textos = TODOS, version = VERSION): Promise<string> {
  const archivos: Record<string, string> = {
    [`${DIST}/index.esm.js`]: `import '${DIST}/${archivo}';`,
    [`${DIST}/${archivo}`]: `/*! ${textos.join('\n')} */ console.log();`,
  };
  const hecho = await build({
    configFile: false,
    logLevel: 'silent',
    plugins: [
      {
        name: 'de-mentira',
        enforce: 'pre',
        // Neither path exists on disk, so they are claimed here; null leaves other ids to the next
        // plugin.
        resolveId: (id) => (id in archivos ? id : null),
        load: (id) => archivos[id],
      },
      aligerarFirestore(version),
    ],
    build: { write: false, minify: false, rolldownOptions: { input: `${DIST}/index.esm.js` } },
  });
  return ([hecho].flat() as Rolldown.RolldownOutput[])[0]!.output[0].code;
}

it('cambia el archivo se llame como se llame', async () => {
  // The part after "common-" has a hyphen and an underscore, which the plugin's pattern must
  // accept.
  const armado = sinSangria(await construir('common-B3-x_0.esm.js'));
  expect(CAMBIOS.filter(([, nuevo]) => !armado.includes(sinSangria(nuevo)))).toEqual([]);
});

// Without the first text, splitting by it gives one piece instead of two. With comun.esm.js the
// entry is seen but the chunk misses the "common-" pattern, so the error comes from buildEnd.
it.each([
  ['otra versión', () => construir('common-B3.esm.js', TODOS, '4.99.0'), /instalado Firestore 4.99.0/],
  ['un texto que ya no está', () => construir('common-B3.esm.js', TODOS.slice(1)), /ya no dice esto/],
  ['el archivo se llama de otra manera', () => construir('comun.esm.js'), /Ningún archivo/],
])('se detiene con %s', async (_, armar, porque) => {
  await expect(armar()).rejects.toThrow(porque);
});

/** Revisa que cada sala importe solo de las que tiene permitidas. Es parte de `npm run revisar`. */
import { readdirSync, readFileSync } from 'node:fs';
import { dirname, join, relative } from 'node:path';
import { pathToFileURL } from 'node:url';
import { raiz } from './ayudas/raiz.mjs';
import { CARPETA_DE_ICONOS, PAQUETE_DE_ICONOS, SALAS } from './salas.datos.mjs';

/**
 * Group 2 is the imported path. One pattern covers "from", a bare import and import(), and \1 asks
 * for the same quote at both ends.
 */
const IMPORTACION = /(?:^|[\s;}])(?:from\s*|import\s*\(?\s*)(['"])([^'"\n]+)\1/g;

// Una letra o la versión del programa no son código de otra sala.
const ES_DATO = /\.(woff2|json)(\?|$)/;

export function importacionesDe(texto) {
  // Without this, an import left inside a comment would count as a real one.
  const sinComentarios = texto.replace(/\/\*[\s\S]*?\*\/|^\s*\/\/.*$/gm, '');
  return [...sinComentarios.matchAll(IMPORTACION)].map(([, , importado]) => importado);
}

/** Qué tiene de malo que `archivo` (desde la raíz) importe eso; null si nada. */
export function problema(archivo, importado) {
  // A file outside every room has no rules to break, and neither does an imported font or JSON
  // file.
  const sala = salaDe(archivo);
  if (!sala || ES_DATO.test(importado)) return null;
  const esPrueba = /\.test\.tsx?$/.test(archivo);
  if (!importado.startsWith('.')) return esPrueba ? null : problemaDePaquete(archivo, sala, importado);

  // Turns the relative import into a path from the root: "../../base/dinero.ts" in
  // src/reglas/ventas becomes src/base/dinero.ts, which can be compared with the room names.
  const destino = join(dirname(archivo), importado);
  // Las pruebas sí usan la nube y la ventana locales y la tienda de prueba; las de `src/state`, la tienda armada.
  const deTodos = [
    'plataforma',
    'src/ui/compartido/pruebas',
    ...(abarca('src/state', archivo) ? ['src/state'] : []),
  ];
  if (esPrueba && deTodos.some((carpeta) => abarca(carpeta, destino))) return null;
  const { importa, aparte } = SALAS[sala];
  // Inside its own room a file imports freely, unless the room is marked aparte and its sections
  // must stay apart.
  if (salaDe(destino) === sala) return aparte ? problemaDeSeccion(sala, archivo, destino) : null;
  if (importa.some((permitida) => abarca(permitida, destino))) return null;
  return `${sala} solo importa de ${importa.join(', ') || 'sí misma'}, no de ${destino}`;
}

function problemaDePaquete(archivo, sala, paquete) {
  if (paquete === PAQUETE_DE_ICONOS && !abarca(CARPETA_DE_ICONOS, archivo)) {
    return `los íconos se toman de ${CARPETA_DE_ICONOS}, con su nombre del oficio`;
  }
  // Only an explicit false forbids packages; a room that doesn't set paquetes may use them.
  return SALAS[sala].paquetes === false ? `${sala} no usa librerías` : null;
}

function problemaDeSeccion(sala, archivo, destino) {
  // The extra 1 skips the slash, so src/ui/secciones/fiado/Libreta.tsx gives "fiado". Only that
  // first name is compared, so subfolders of one section can import each other.
  const [de, a] = [archivo, destino].map((ruta) => ruta.slice(sala.length + 1).split('/')[0]);
  if (de === a) return null;
  return `la sección "${a}" no se importa desde "${de}": lo que usan las dos va en src/ui/compartido, y para llegar a ella se pide la navegación`;
}

const abarca = (carpeta, ruta) =>
  carpeta.endsWith('/*')
    ? dirname(ruta) === carpeta.slice(0, -2)
    : ruta === carpeta || ruta.startsWith(`${carpeta}/`);

/**
 * Rooms can sit inside others, so the longest name wins: a file in src/state/nube follows that
 * room's rules and not those of a shorter prefix.
 */
const salaDe = (ruta) =>
  Object.keys(SALAS)
    .filter((sala) => abarca(sala, ruta))
    .sort((a, b) => b.length - a.length)[0] ?? null;

function* archivosDe(carpeta) {
  for (const hijo of readdirSync(join(raiz, carpeta), { withFileTypes: true })) {
    const ruta = `${carpeta}/${hijo.name}`;
    if (hijo.isDirectory()) yield* archivosDe(ruta);
    else if (/\.tsx?$/.test(hijo.name)) yield ruta;
  }
}

// The scan runs only when the script is launched directly, so the tests can import its functions
// without it.
if (import.meta.url === pathToFileURL(process.argv[1] ?? '').href) {
  const problemas = ['src', 'host', 'plataforma'].flatMap((carpeta) =>
    [...archivosDe(carpeta)].flatMap((archivo) =>
      importacionesDe(readFileSync(join(raiz, archivo), 'utf8'))
        .map((importado) => [importado, problema(archivo, importado)])
        .filter(([, mal]) => mal)
        .map(([importado, mal]) => `${relative('.', join(raiz, archivo))} importa "${importado}": ${mal}.`),
    ),
  );
  for (const renglon of problemas) console.error(renglon);
  if (problemas.length > 0) process.exitCode = 1;
}

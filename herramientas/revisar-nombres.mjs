/**
 * Revisa que lo que los tutoriales, el buscador y el Manual buscan en la pantalla tenga todavía ese nombre: una clase o un
 * `data-guia` que se cambió los deja señalando a nada. Es parte de `npm run revisar`.
 */
import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { pathToFileURL } from 'node:url';
import { raiz } from './ayudas/raiz.mjs';

/** Aquí se nombra lo de otras pantallas; los componentes que también viven aquí sí ponen los suyos. */
const GUIONES = /^src\/(tutoriales|manual)\/.*\.ts$/;

/** Lo que se sabe hasta que el programa corre: `tab-${id}` es "tab-·". */
const HUECO = '·';

const COMENTARIO = /\/\*[\s\S]*?\*\/|^\s*\/\/.*$/gm;
const TEXTO = /'((?:[^'\\\n]|\\.)*)'|"([^"\n]*)"|`((?:[^`\\]|\\.)*)`/g;
const PARTE_VIVA = /\$\{((?:[^{}]|\{[^{}]*\})*)\}/g;

/** Los textos de un archivo, con su renglón. */
function textosDe(codigo) {
  const limpio = codigo.replace(COMENTARIO, (nota) => nota.replace(/[^\n]/g, ' '));
  return [...limpio.matchAll(TEXTO)].flatMap(({ 1: simple, 2: doble, 3: plantilla, index }) => {
    const renglon = limpio.slice(0, index).split('\n').length;
    const texto = simple ?? doble ?? plantilla.replace(PARTE_VIVA, HUECO);
    const adentro = [...(plantilla ?? '').matchAll(PARTE_VIVA)].flatMap(([, parte]) => textosDe(parte));
    return [{ texto, renglon }, ...adentro.map((suyo) => ({ ...suyo, renglon }))];
  });
}

const ETIQUETA =
  'a|article|aside|button|div|form|h[1-6]|header|input|label|li|main|nav|p|section|span|table|tbody|td|th|tr|ul';
const CLASES = new RegExp(`(?<![\\w@/*}${HUECO}-])(?:${ETIQUETA})?((?:\\.[a-z][\\w${HUECO}-]*)+)`, 'g');
const GUIA = new RegExp(`\\[data-guia="?([\\w${HUECO}-]+)`, 'g');
/** El camino que señala el buscador nombra el `data-guia` sin escribir el selector. */
const PASO_DE_GUIA = /paso(Clic|Senalar|Pestana)\(\s*'([\w-]+)'/g;

/** Lo que un guion busca en la pantalla: `[{ nombre, renglon }]`. */
export function buscadosEn(codigo) {
  const deSelectores = textosDe(codigo).flatMap(({ texto, renglon }) =>
    [
      ...[...texto.matchAll(CLASES)].flatMap(([, clases]) => clases.slice(1).split('.')),
      ...[...texto.matchAll(GUIA)].map(([, nombre]) => nombre),
    ].map((nombre) => ({ nombre, renglon })),
  );
  const deCaminos = [...codigo.matchAll(PASO_DE_GUIA)].map(({ 1: paso, 2: id, index }) => ({
    nombre: paso === 'Pestana' ? `tab-${id}` : id,
    renglon: codigo.slice(0, index).split('\n').length,
  }));
  return [...deSelectores, ...deCaminos];
}

/** Contesta si alguna pantalla le pone ese nombre a algo. */
export function nombresDe(codigos) {
  const palabras = new Set(
    codigos.flatMap((codigo) => textosDe(codigo).flatMap(({ texto }) => texto.split(/\s+/))),
  );
  const compuestos = [...palabras]
    .filter((palabra) => /^[\w-]*·[\w-]*$/.test(palabra) && /-/.test(palabra))
    .map((palabra) => new RegExp(`^${palabra.replace(HUECO, '([\\w-]+)')}$`));
  return (nombre) => {
    if (nombre.includes(HUECO)) {
      const principio = nombre.split(HUECO)[0];
      return [...palabras].some((palabra) => palabra.startsWith(principio));
    }
    return palabras.has(nombre) || compuestos.some((forma) => palabras.has(forma.exec(nombre)?.[1]));
  };
}

if (import.meta.url === pathToFileURL(process.argv[1] ?? '').href) {
  const archivos = readdirSync(join(raiz, 'src'), { recursive: true })
    .map((ruta) => `src/${ruta}`)
    .filter((ruta) => /\.tsx?$/.test(ruta) && !/\.(test|prueba)\.tsx?$/.test(ruta));
  const leer = (ruta) => readFileSync(join(raiz, ruta), 'utf8');
  const seVe = nombresDe(archivos.filter((ruta) => !GUIONES.test(ruta)).map(leer));
  for (const ruta of archivos.filter((ruta) => GUIONES.test(ruta))) {
    for (const { nombre, renglon } of buscadosEn(leer(ruta))) {
      if (seVe(nombre)) continue;
      console.error(`${ruta}:${renglon} busca "${nombre}", y ninguna pantalla tiene algo que se llame así.`);
      process.exitCode = 1;
    }
  }
}

/**
 * Revisa que la hoja de una pantalla acomode los componentes sin cambiarles la cara: su lugar y su ancho sí; su letra,
 * su color, su relleno o su alto se piden al componente como opción. Y que ninguna vuelva lento a todo lo demás con un
 * `:has()`. Es parte de `npm run revisar`.
 */
import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { pathToFileURL } from 'node:url';
import { raiz } from './ayudas/raiz.mjs';

const COMPONENTES = 'src/ui/componentes/';
const PANTALLAS = ['src/ui/', 'src/exportar/'];
const OTRAS = ['src/asistente/', 'src/tutoriales/', 'src/manual/'];

/** Lo que solo acomoda, y lo que el componente deja pedir: sus medidas con nombre. */
const ACOMODA =
  /^(--|(scroll-)?margin|position$|inset|top$|right$|bottom$|left$|z-index$|order$|flex|grid-(area|row|column)|(align|justify|place)-self$|(min-|max-)?width$|min-height$|display$|overflow-x$|animation)/;

/** Las reglas de una hoja, con las de adentro ya escritas completas: `.a { .b & {} }` es `.b .a`. */
function reglasDe(hoja) {
  const texto = hoja.replace(/\/\*.*?\*\//gs, (nota) => nota.replace(/[^\n]/g, ' '));
  const reglas = [];
  const abiertas = [{ selectores: [''] }];
  let desde = 0;
  for (const { index, 0: signo } of texto.matchAll(/[{};]/g)) {
    const trozo = texto.slice(desde, index);
    const actual = abiertas.at(-1);
    const propiedad = signo !== '{' && /^\s*([-\w]+)\s*:/.exec(trozo)?.[1];
    if (propiedad) actual.propiedades?.push(propiedad);
    if (signo === '}') abiertas.pop();
    if (signo === '{') {
      const escrito = trozo.trim();
      const regla = escrito.startsWith('@')
        ? { selectores: actual.selectores, propiedades: [] }
        : { selectores: completos(actual.selectores, escrito), propiedades: [] };
      regla.renglon = texto.slice(0, index).split('\n').length;
      abiertas.push(regla);
      reglas.push(regla);
    }
    desde = index + 1;
  }
  return reglas;
}

/** Parte por las comas de afuera: las de `:is(a, b)` no separan. */
const partir = (selector) => selector.split(/,(?![^(]*\))/).map((parte) => parte.trim());

const completos = (padres, escrito) =>
  partir(escrito).flatMap((selector) =>
    padres.map((padre) =>
      selector.includes('&') ? selector.replaceAll('&', padre) : `${padre} ${selector}`.trim(),
    ),
  );

const clasesDe = (selector) => [...selector.matchAll(/\.([a-z][\w-]*)/gi)].map(([, clase]) => clase);

/** Las que una hoja viste por sí solas; las que solo nombra son de otra. */
export const clasesPropias = (hoja) =>
  reglasDe(hoja).flatMap(({ selectores }) =>
    selectores.filter((selector) => /^\.[\w-]+$/.test(selector)).map((selector) => selector.slice(1)),
  );

/** Las propiedades con que esta hoja le cambia la cara a un componente: `[{ renglon, selector, propiedades }]`. */
export function repintadas(hoja, componentes) {
  return reglasDe(hoja).flatMap(({ selectores, propiedades, renglon }) => {
    const cara = propiedades.filter((propiedad) => !ACOMODA.test(propiedad));
    const selector = selectores.find((completo) => {
      const sujeto = completo
        .replace(/:(has|not)\([^)]*\)+/g, '')
        .split(/[\s>+~]+(?![^(]*\))/)
        .at(-1);
      const clases = clasesDe(sujeto);
      return clases.length > 0 && clases.every((clase) => componentes.has(clase));
    });
    return selector && cara.length > 0 ? [{ renglon, selector, propiedades: cara }] : [];
  });
}

const HAS = /:has\((?:[^()]|\([^()]*\))*\)/;

/**
 * Lo que depende de un `:has()` de más arriba sin llevar clase: `.a:has(b) > span`. El navegador junta todos los `:has()`,
 * y con uno así revisa los estilos de la página entera cada vez que algo aparece o se va.
 */
export const revisanTodo = (hoja) =>
  reglasDe(hoja).flatMap(({ selectores, renglon }) =>
    selectores
      .filter((selector) => {
        const [, ...despues] = selector.split(HAS);
        const bajando = despues.join('').split(/[\s>+~]+(?![^(]*\))/);
        return bajando.length > 1 && !bajando.at(-1).includes('.');
      })
      .map((selector) => ({ renglon, selector })),
  );

/**
 * Lo que pregunta qué hay en toda la ventana: `body:has(.a) .b`. El navegador revisa lo que depende de él con cada cosa
 * que aparece o se va, y teclear se traba.
 */
export const preguntanATodo = (hoja) =>
  reglasDe(hoja).flatMap(({ selectores, renglon }) =>
    selectores
      .filter((selector) => /(^|[\s(,>])(html|body|:root|#root)(?![\w-])[^\s>+~]*:has\(/.test(selector))
      .map((selector) => ({ renglon, selector })),
  );

if (import.meta.url === pathToFileURL(process.argv[1] ?? '').href) {
  const hojasDe = (carpetas) =>
    carpetas.flatMap((carpeta) =>
      readdirSync(join(raiz, carpeta), { recursive: true })
        .filter((ruta) => ruta.endsWith('.css'))
        .map((ruta) => carpeta + ruta),
    );
  const hojas = hojasDe(PANTALLAS);
  const leer = (ruta) => readFileSync(join(raiz, ruta), 'utf8');
  const componentes = new Set(
    hojas.filter((ruta) => ruta.startsWith(COMPONENTES)).flatMap((ruta) => clasesPropias(leer(ruta))),
  );
  for (const ruta of hojas.filter((ruta) => !ruta.startsWith(COMPONENTES))) {
    for (const { renglon, selector, propiedades } of repintadas(leer(ruta), componentes)) {
      console.error(`${ruta}:${renglon} le cambia ${propiedades.join(', ')} a un componente: ${selector}`);
      process.exitCode = 1;
    }
  }
  for (const ruta of [...hojas, ...hojasDe(OTRAS)]) {
    for (const { renglon, selector } of revisanTodo(leer(ruta))) {
      console.error(`${ruta}:${renglon} termina sin clase después de un :has(): ${selector}`);
      process.exitCode = 1;
    }
    for (const { renglon, selector } of preguntanATodo(leer(ruta))) {
      console.error(
        `${ruta}:${renglon} hace que cada letra revise toda la ventana; EnPantalla deja la marca en la raíz: ${selector}`,
      );
      process.exitCode = 1;
    }
  }
}

/**
 * Revisa que los márgenes, rellenos y separaciones que miden lo mismo que un valor de la escala lo usen.
 * Es parte de `npm run revisar`; con `--cambiar` los cambia.
 */
import { readdirSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { pathToFileURL } from 'node:url';
import { raiz } from './ayudas/raiz.mjs';

const VALORES = 'src/ui/componentes/estilos/tokens.css';

const ESPACIO = /((?:^|[\s;{])(?:margin|padding|gap|row-gap|column-gap)(?:-[a-z-]+)?:)([^;{}]+)/g;

/** La escala: de cada medida en pixeles, el nombre de su valor. */
export const escalaDe = (tokens) =>
  new Map([...tokens.matchAll(/(--e-\d): (\d+)px;/g)].map(([, nombre, pixeles]) => [pixeles, nombre]));

/** La hoja con la escala en su lugar. Lo negativo se queda: no se puede negar un valor sin una cuenta. */
export const conEscala = (hoja, escala) =>
  hoja.replace(
    ESPACIO,
    (_, propiedad, valor) =>
      propiedad +
      valor.replace(/(?<![-\w.])(\d+)px/g, (medida, pixeles) =>
        escala.has(pixeles) ? `var(${escala.get(pixeles)})` : medida,
      ),
  );

if (import.meta.url === pathToFileURL(process.argv[1] ?? '').href) {
  const escala = escalaDe(readFileSync(join(raiz, VALORES), 'utf8'));
  const hojas = readdirSync(join(raiz, 'src'), { recursive: true }).filter((ruta) => ruta.endsWith('.css'));
  for (const archivo of hojas.map((ruta) => join('src', ruta))) {
    const hoja = readFileSync(join(raiz, archivo), 'utf8');
    const debida = conEscala(hoja, escala);
    if (debida === hoja) continue;
    if (process.argv.includes('--cambiar')) {
      writeFileSync(join(raiz, archivo), debida);
      continue;
    }
    const antes = hoja.split('\n');
    debida.split('\n').forEach((renglon, i) => {
      if (renglon !== antes[i]) {
        console.error(`${archivo}:${i + 1} mide lo mismo que la escala: ${renglon.trim()}`);
      }
    });
    process.exitCode = 1;
  }
}

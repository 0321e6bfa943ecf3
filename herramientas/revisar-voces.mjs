/** Dice qué frases de los tutoriales se quedaron sin grabación. Es parte de `npm run revisar`. */
import { frasesPorId, leerGrabadas } from './voces/grabaciones.mjs';

const grabadas = leerGrabadas();
if (!grabadas) {
  console.log('Los tutoriales todavía no tienen grabaciones: se leen en su barra.');
  process.exit(0);
}
const calladas = [...(await frasesPorId())].filter(([id]) => !grabadas.has(id));
for (const [, frase] of calladas) console.error(`Sin grabación: ${frase}`);
if (calladas.length > 0) console.error(`Faltan ${calladas.length}. Las hace npm run voces.`);
process.exit(calladas.length > 0 ? 1 : 0);

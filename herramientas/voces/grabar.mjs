/**
 * npm run voces: graba lo que dicen los tutoriales. Hace solo las frases que faltan y borra las que ya nadie dice; para
 * hacerlas todas otra vez se borra antes public/tutoriales.
 */
import { mkdirSync, readdirSync, renameSync, rmSync, writeFileSync } from 'node:fs';
import { availableParallelism } from 'node:os';
import { join } from 'node:path';
import { Worker } from 'node:worker_threads';
import { cargarTs } from '../ayudas/cargarTs.mjs';
import { CARPETA, frasesPorId, leerGrabadas, MANIFIESTO } from './grabaciones.mjs';

const { VOZ } = await cargarTs('src/tutoriales/voz/grabaciones.ts');
const frases = await frasesPorId();
const grabadas = leerGrabadas() ?? new Map();
const faltan = [...frases].filter(([id]) => !grabadas.has(id));
mkdirSync(CARPETA, { recursive: true });

const grabarEnUnHilo = (suyas) =>
  new Promise((listo, fallar) => {
    const hilo = new Worker(new URL('estudio.mjs', import.meta.url), {
      workerData: { frases: suyas, carpeta: CARPETA },
    });
    hilo.on('message', ([id, grabacion]) => grabadas.set(id, grabacion));
    hilo.on('error', fallar);
    hilo.on('exit', listo);
  });

const hilos = Math.min(availableParallelism(), faltan.length);
await Promise.all(
  Array.from({ length: hilos }, (_, hilo) => grabarEnUnHilo(faltan.filter((_, i) => i % hilos === hilo))),
);

// En orden, para que al cambiar una frase la lista cambie en un solo lugar.
const audios = Object.fromEntries([...frases.keys()].sort().map((id) => [id, grabadas.get(id)]));
writeFileSync(`${MANIFIESTO}.nuevo`, `${JSON.stringify({ voz: VOZ, audios }, null, 2)}\n`);
renameSync(`${MANIFIESTO}.nuevo`, MANIFIESTO);

const sobran = readdirSync(CARPETA).filter(
  (archivo) => archivo.endsWith('.ogg') && !(archivo.slice(0, -4) in audios),
);
for (const archivo of sobran) rmSync(join(CARPETA, archivo));

const minutos = Object.values(audios).reduce((suma, { ms }) => suma + ms, 0) / 60_000;
console.log(
  `${frases.size} frases, ${Math.round(minutos)} minutos: ${faltan.length} nuevas, ${sobran.length} borradas.`,
);
process.exit(0);

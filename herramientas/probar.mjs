/** npm test: instala lo que falte y prueba todo. El último renglón dice cuántas pasaron y cuántas no. */
import { existsSync, mkdtempSync, readFileSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { correr } from './ayudas/impedimento.mjs';
import { instalarChromium, instalarLoDeProbar, instalarPaquetes } from './ayudas/instalar.mjs';
import { npm } from './ayudas/npm.mjs';

// Installation goes first because the checks below run through the installed packages.
correr(async () => {
  await instalarPaquetes();
  instalarChromium();
  instalarLoDeProbar();

  // Each part is a function, so nothing runs until the loop reaches it and its heading is already
  // printed. The parts run in the order written here.
  const partes = {
    'estilo y salas': () => contar(npm(['run', '--silent', 'revisar'])),
    tipos: () => contar(npm(['run', '--silent', 'tipos'])),
    'pruebas de cada parte': () => probar(['--testTimeout=30000']),
    'pruebas del programa abierto': () => probar(['--config', 'pruebas/vitest.config.ts']),
  };
  let buenas = 0;
  let malas = 0;
  const saltadas = [];
  const fallas = [];
  for (const [nombre, hacer] of Object.entries(partes)) {
    console.log(`\n── Revisando: ${nombre}`);
    const resultado = hacer();
    buenas += resultado.buenas;
    malas += resultado.malas;
    saltadas.push(...resultado.saltadas);
    fallas.push(...resultado.fallas);
    // A failed part is announced but doesn't stop the loop, so the last line counts all four
    // parts.
    if (resultado.malas > 0) console.log(`✗ Falló: ${nombre}`);
  }
  console.log('');
  for (const renglon of agrupar(saltadas)) console.log(renglon);
  for (const falla of fallas) console.log(falla);
  const alFinal = saltadas.length > 0 ? `, ${saltadas.length} skipped` : '';
  console.log(`${buenas} passed, ${malas} failed${alFinal}`);
  process.exitCode = malas > 0 ? 1 : 0;
});

/** Una revisión que no cuenta pruebas vale por una. */
const contar = (resultado) => {
  // Any result other than 'bien' counts as one failure.
  const bien = resultado === 'bien';
  return { buenas: bien ? 1 : 0, malas: bien ? 0 : 1, saltadas: [], fallas: [] };
};

/** "Se saltaron 14 de host/aparatos/puertos.test.ts: por un puerto serie (pide socat)". */
function agrupar(saltadas) {
  // The Map keeps the order of first appearance: a, b, a gives "Se saltaron 2 de a" and then "Se
  // saltaron 1 de b".
  const cuantas = new Map();
  for (const donde of saltadas) cuantas.set(donde, (cuantas.get(donde) ?? 0) + 1);
  return [...cuantas].map(([donde, n]) => `Se saltaron ${n} de ${donde}`);
}

/**
 * Takes the counts from the JSON report and ignores what npm returns. The folder is new on each
 * call, so a report found there belongs to this run.
 */
function probar(opciones) {
  const carpeta = mkdtempSync(join(tmpdir(), 'tarvi-cuenta-'));
  const destino = join(carpeta, 'cuenta.json');
  const informes = [
    '--reporter=default',
    '--reporter=herramientas/ayudas/cuenta.mjs',
    `--outputFile.cuenta=${destino}`,
  ];
  npm(['exec', '--', 'vitest', 'run', ...informes, ...opciones]);
  // With no report, vitest stopped early; that adds one failure, so the total can't come out
  // clean.
  const cuenta = existsSync(destino)
    ? JSON.parse(readFileSync(destino, 'utf8'))
    : { buenas: 0, malas: 1, saltadas: [], fallas: ['Falló: vitest no llegó al final'] };
  rmSync(carpeta, { recursive: true });
  return cuenta;
}

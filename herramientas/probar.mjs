/** npm test: instala lo que falte y prueba todo. El último renglón dice cuántas pasaron y cuántas no. */
import { existsSync, mkdtempSync, readFileSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join, relative } from 'node:path';
import { correr } from './ayudas/impedimento.mjs';
import { instalarChromium, instalarLoDeProbar, instalarPaquetes } from './ayudas/instalar.mjs';
import { npm } from './ayudas/npm.mjs';
import { raiz } from './ayudas/raiz.mjs';

correr(async () => {
  await instalarPaquetes();
  instalarChromium();
  instalarLoDeProbar();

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
  const bien = resultado === 'bien';
  return { buenas: bien ? 1 : 0, malas: bien ? 0 : 1, saltadas: [], fallas: [] };
};

/** "Se saltaron 14 de host/aparatos/puertos.test.ts: por un puerto serie (pide socat)". */
function agrupar(saltadas) {
  const cuantas = new Map();
  for (const donde of saltadas) cuantas.set(donde, (cuantas.get(donde) ?? 0) + 1);
  return [...cuantas].map(([donde, n]) => `Se saltaron ${n} de ${donde}`);
}

function probar(opciones) {
  const carpeta = mkdtempSync(join(tmpdir(), 'tarvi-cuenta-'));
  const informe = join(carpeta, 'cuenta.json');
  const informes = ['--reporter=default', '--reporter=json', `--outputFile.json=${informe}`];
  const resultado = npm(['exec', '--', 'vitest', 'run', ...informes, ...opciones]);
  const cuenta = existsSync(informe) ? JSON.parse(readFileSync(informe, 'utf8')) : {};
  rmSync(carpeta, { recursive: true });
  const { numPassedTests: buenas = 0, numFailedTests: malas = 0, testResults: archivos = [] } = cuenta;
  const pruebas = archivos.flatMap(({ name, assertionResults }) =>
    assertionResults.map((prueba) => ({ ...prueba, archivo: relative(raiz, name) })),
  );
  // El porqué está en el nombre del grupo o de la prueba.
  const saltadas = pruebas
    .filter(({ status }) => status === 'skipped' || status === 'pending')
    .map(({ archivo, ancestorTitles, title }) => `${archivo}: ${ancestorTitles[0] ?? title}`);
  const fallas = [
    ...archivos
      .filter(({ message }) => message)
      .map(({ name, message }) => `Falló: ${relative(raiz, name)}: ${primerRenglon(message)}`),
    ...pruebas
      .filter(({ failureMessages }) => failureMessages.length > 0)
      .map(({ archivo, title, status, failureMessages: [porque] }) => {
        const como = status === 'passed' ? 'Falló y pasó al repetirla' : 'Falló';
        return `${como}: ${archivo}: ${title}: ${primerRenglon(porque)}`;
      }),
  ];
  // Un archivo que no carga, o un error suelto, falla sin que falle ninguna prueba.
  return { buenas, malas: resultado === 'bien' ? malas : Math.max(malas, 1), saltadas, fallas };
}

function primerRenglon(texto) {
  return texto.split('\n', 1)[0];
}

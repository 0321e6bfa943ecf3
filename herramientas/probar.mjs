/** npm test: instala lo que falte y prueba todo. El último renglón dice cuántas pasaron y cuántas no. */
import { existsSync, mkdtempSync, readFileSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { correr } from './ayudas/impedimento.mjs';
import { instalarChromium, instalarPaquetes } from './ayudas/instalar.mjs';
import { npm } from './ayudas/npm.mjs';

correr(async () => {
  await instalarPaquetes();
  instalarChromium();

  const partes = {
    'estilo y salas': () => contar(npm(['run', '--silent', 'revisar'])),
    tipos: () => contar(npm(['run', '--silent', 'tipos'])),
    'pruebas de cada parte': () => probar(['--testTimeout=30000']),
    'pruebas del programa abierto': () => probar(['--config', 'pruebas/vitest.config.ts']),
  };
  let buenas = 0;
  let malas = 0;
  for (const [nombre, hacer] of Object.entries(partes)) {
    console.log(`\n── Revisando: ${nombre}`);
    const resultado = hacer();
    buenas += resultado.buenas;
    malas += resultado.malas;
    if (resultado.malas > 0) console.log(`✗ Falló: ${nombre}`);
  }
  console.log(`\n${buenas} passed, ${malas} failed`);
  process.exitCode = malas > 0 ? 1 : 0;
});

/** Una revisión que no cuenta pruebas vale por una. */
const contar = (resultado) => (resultado === 'bien' ? { buenas: 1, malas: 0 } : { buenas: 0, malas: 1 });

function probar(opciones) {
  const carpeta = mkdtempSync(join(tmpdir(), 'tarvi-cuenta-'));
  const archivo = join(carpeta, 'cuenta.json');
  const informes = ['--reporter=default', '--reporter=json', `--outputFile.json=${archivo}`];
  const resultado = npm(['exec', '--', 'vitest', 'run', ...informes, ...opciones]);
  const cuenta = existsSync(archivo) ? JSON.parse(readFileSync(archivo, 'utf8')) : {};
  rmSync(carpeta, { recursive: true });
  const { numPassedTests: buenas = 0, numFailedTests: malas = 0 } = cuenta;
  // Un archivo que no carga, o un error suelto, falla sin que falle ninguna prueba.
  return { buenas, malas: resultado === 'bien' ? malas : Math.max(malas, 1) };
}

/**
 * npm run bench: mide el programa en una tienda chica y en una grande, con el procesador cuatro veces más
 * lento. Los renglones están en pruebas/banco/*.fila.ts; con un texto solo mide los que lo llevan en el nombre.
 */
import { readdirSync } from 'node:fs';
import { join } from 'node:path';
import { correr } from './ayudas/impedimento.mjs';
import { instalarChromium, instalarPaquetes } from './ayudas/instalar.mjs';
import { raiz } from './ayudas/raiz.mjs';

correr(async () => {
  await instalarPaquetes();
  instalarChromium();
  const { construir } = await import('./construir.mjs');
  await construir();
  const { cargarTs } = await import('./ayudas/cargarTs.mjs');
  const cargar = (archivo) => cargarTs(join('pruebas/banco', archivo));

  const buscado = process.argv[2] ?? '';
  const archivos = readdirSync(join(raiz, 'pruebas/banco')).filter((nombre) => nombre.endsWith('.fila.ts'));
  const filas = (await Promise.all(archivos.map(async (archivo) => (await cargar(archivo)).default))).filter(
    ({ nombre }) => nombre.toLowerCase().includes(buscado.toLowerCase()),
  );

  const { medirTiendas, CHICA, GRANDE } = await cargar('medir.ts');
  const [chica, grande] = await medirTiendas([CHICA, GRANDE], filas, console.log);
  imprimirTabla(filas, chica, grande);
  process.exit();
});

function imprimirTabla(filas, chica, grande) {
  const numero = (valor, unidad) =>
    valor === null ? 'no se pudo' : `${Math.round(valor).toLocaleString('es-MX')} ${unidad}`;
  const renglones = [
    ['', 'Tienda chica', 'Tienda grande', 'Veces'],
    ...filas.map(({ nombre, unidad }, i) => [
      nombre,
      numero(chica[i], unidad),
      numero(grande[i], unidad),
      chica[i] && grande[i] ? (grande[i] / chica[i]).toFixed(1) : '—',
    ]),
  ];
  const anchos = renglones[0].map((_, columna) =>
    Math.max(...renglones.map((renglon) => renglon[columna].length)),
  );
  console.log();
  for (const [nombre, ...cifras] of renglones) {
    console.log(
      [nombre.padEnd(anchos[0]), ...cifras.map((cifra, i) => cifra.padStart(anchos[i + 1]))].join('   '),
    );
  }
}

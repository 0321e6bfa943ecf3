import { existsSync, readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { paquetesDelAnfitrion } from './ayudas/paquetes.mjs';
import { raiz } from './ayudas/raiz.mjs';

/** Lo que viaja con el programa sin pasar por la página: la ventana, lo que solo corre en otro hilo y las letras. */
const FUERA_DE_LA_PAGINA = [
  'node_modules/electron',
  'node_modules/@e965/xlsx',
  'node_modules/@fontsource-variable/archivo',
  'node_modules/@fontsource-variable/inter',
  'node_modules/@fontsource/inter',
];
const DEL_ANFITRION = ['electron-updater', 'serialport'];
const DE_LICENCIA = /^(licen[cs]e|copying|ofl)/i;

/** Deja junto a la página el texto de las licencias de lo que el programa lleva adentro. */
export const licenciasDeTerceros = () => ({
  name: 'licencias-de-terceros',
  apply: 'build',
  generateBundle(_, archivos) {
    const modulos = Object.values(archivos).flatMap((archivo) => archivo.moduleIds ?? []);
    const rutas = new Set([...modulos.map(rutaDelPaquete), ...FUERA_DE_LA_PAGINA]);
    for (const ruta of paquetesDelAnfitrion(DEL_ANFITRION)) rutas.add(ruta);
    const paquetes = new Map([...rutas].flatMap((ruta) => (ruta ? leerPaquete(ruta) : [])));
    const lista = [...paquetes.values()].sort((a, b) => a.nombre.localeCompare(b.nombre));
    this.emitFile({ type: 'asset', fileName: 'licencias-terceros.txt', source: escribir(lista) });
  },
});

/** "…/node_modules/@firebase/app/dist/index.js" es de "node_modules/@firebase/app". */
const rutaDelPaquete = (modulo) =>
  /.*(node_modules\/(?:@[^/]+\/)?[^/]+)\//.exec(modulo.replaceAll('\\', '/'))?.[1];

function leerPaquete(ruta) {
  const carpeta = join(raiz, ruta);
  // Un paquete de otro sistema operativo no se instala aquí.
  if (!existsSync(join(carpeta, 'package.json'))) return [];
  const { name, version, license, author } = JSON.parse(readFileSync(join(carpeta, 'package.json'), 'utf8'));
  const licencia = license?.type ?? license;
  const autor = author?.name ?? author ?? 'sus autores';
  const suyo = readdirSync(carpeta).find((nombre) => DE_LICENCIA.test(nombre));
  // Algunos solo dicen cuál es: su texto es el de siempre.
  const archivo = suyo ? join(carpeta, suyo) : join(raiz, 'build/licencias', `${licencia}.txt`);
  const texto = readFileSync(archivo, 'utf8').trim();
  return [[`${name} ${version}`, { nombre: name, version, licencia, autor, texto }]];
}

const escribir = (paquetes) =>
  [
    'TARVI — LICENCIAS DE SOFTWARE DE TERCEROS',
    '',
    'Tarvi está hecho con componentes de código abierto. Estos son, con el texto de cada licencia.',
    '',
    `Paquetes incluidos: ${paquetes.length}`,
    ...paquetes.map(({ nombre, version, licencia }) => `  · ${nombre} ${version} — ${licencia}`),
    ...paquetes.flatMap(({ nombre, version, licencia, autor, texto }) => [
      '',
      '='.repeat(78),
      `${nombre} ${version} — ${autor}`,
      `Licencia: ${licencia}`,
      '-'.repeat(78),
      texto,
    ]),
    '',
  ].join('\n');

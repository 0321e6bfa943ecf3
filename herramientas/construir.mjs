import { createHash } from 'node:crypto';
import {
  copyFileSync,
  existsSync,
  mkdirSync,
  readdirSync,
  readFileSync,
  renameSync,
  rmSync,
  statSync,
  writeFileSync,
} from 'node:fs';
import { join, resolve } from 'node:path';
import { pathToFileURL } from 'node:url';
import { ajustesDeLaPagina } from './ayudas/ajustesDeLaPagina.mjs';
import { conCandado } from './ayudas/candado.mjs';
import { raiz } from './ayudas/raiz.mjs';

/**
 * Arma el programa en construido/. Cada parte lleva un sello con las fechas de lo que la forma,
 * y solo se rehace cuando algo de eso cambió.
 */
const SALIDA = join(raiz, 'construido');

/** Paquetes que no caben en un solo archivo: los pone Electron o traen binarios. */
export const EXTERNOS = ['electron', 'electron-updater', 'serialport'];

const FUENTES_DE_LA_PAGINA = [
  'index.html',
  'vite.config.ts',
  'herramientas/firestore',
  'package-lock.json',
  'src',
  'public',
  '.env.ejemplo',
  '.env',
  '.env.local',
  '.env.production',
  '.env.production.local',
];

/** También se pueden decir en la terminal. */
const AJUSTES_DE_LA_PAGINA = ajustesDeLaPagina();

const PARTES = {
  pagina: {
    fuentes: FUENTES_DE_LA_PAGINA,
    ajustes: AJUSTES_DE_LA_PAGINA,
    armar: () => armarPagina('pagina'),
  },
  // La misma página con su banco de pruebas: la dirección dice cómo empieza la tienda (`?vacia`).
  banco: {
    fuentes: FUENTES_DE_LA_PAGINA,
    ajustes: AJUSTES_DE_LA_PAGINA,
    armar: () => armarPagina('banco', { __TARVI_BANCO__: true }),
  },
  host: {
    fuentes: ['host', 'src/base', 'package-lock.json'],
    async armar({ empacarParaNode }) {
      for (const nombre of ['main', 'puente']) {
        await empacarParaNode({
          entrada: `host/${nombre}.ts`,
          salida: `construido/host/${nombre}.cjs`,
          externos: EXTERNOS,
        });
      }
    },
  },
  escritorio: {
    fuentes: ['plataforma/escritorio'],
    async armar({ empacarParaNode, empacarParaPagina }) {
      await empacarParaNode({
        entrada: 'plataforma/escritorio/index.ts',
        salida: 'construido/escritorio/index.cjs',
      });
      await empacarParaPagina({
        entrada: 'plataforma/escritorio/pagina.ts',
        salida: 'construido/escritorio/pagina.js',
      });
      copyFileSync(join(raiz, 'plataforma/escritorio/enganche.cjs'), join(SALIDA, 'escritorio/enganche.cjs'));
    },
  },
};

/** Lo que hace falta para abrir Tarvi. */
const PROGRAMA = ['pagina', 'host', 'escritorio'];

export async function construir(nombres = PROGRAMA) {
  mkdirSync(SALIDA, { recursive: true });
  await conCandado(join(SALIDA, '.candado'), async () => {
    const viejas = nombres.filter((nombre) => leerSello(nombre) !== sellar(nombre));
    if (viejas.length === 0) return;
    console.log(`Construyendo ${viejas.join(', ')}…`);
    // Se cargan hasta aquí: un arranque sin cambios no espera a las herramientas.
    const empacar = await import('./empacar.mjs');
    for (const nombre of viejas) {
      const sello = sellar(nombre);
      rmSync(archivoDelSello(nombre), { force: true });
      await PARTES[nombre].armar(empacar);
      writeFileSync(archivoDelSello(nombre), sello);
    }
  });
}

/** La página nueva toma el lugar de la anterior de golpe: una ventana abierta nunca ve una a medias. */
async function armarPagina(nombre, define) {
  const { build } = await import('vite');
  const nueva = join(SALIDA, `.${nombre}-nueva`);
  // Quien la pide puede ser una prueba. Con su ambiente saldría el React de desarrollo, varias veces más lento, y
  // esta misma página es la que después se abre, se mide y se empaca.
  const { NODE_ENV } = process.env;
  process.env.NODE_ENV = 'production';
  try {
    await build({
      root: raiz,
      configFile: join(raiz, 'vite.config.ts'),
      logLevel: 'warn',
      define,
      // La página se lee del disco: un archivo grande no hace esperar a nadie.
      build: { outDir: nueva, emptyOutDir: true, chunkSizeWarningLimit: 10_000 },
    });
  } finally {
    if (NODE_ENV === undefined) delete process.env.NODE_ENV;
    else process.env.NODE_ENV = NODE_ENV;
  }
  rmSync(join(SALIDA, nombre), { recursive: true, force: true });
  renameSync(nueva, join(SALIDA, nombre));
}

const archivoDelSello = (nombre) => join(SALIDA, `.sello-${nombre}`);

function leerSello(nombre) {
  const archivo = archivoDelSello(nombre);
  return existsSync(archivo) && existsSync(join(SALIDA, nombre)) ? readFileSync(archivo, 'utf8') : null;
}

function sellar(nombre) {
  const sello = createHash('sha256');
  const anotar = (ruta) => {
    const datos = statSync(ruta, { throwIfNoEntry: false });
    if (!datos) return;
    if (datos.isDirectory()) for (const hijo of readdirSync(ruta).sort()) anotar(join(ruta, hijo));
    else if (!/\.test\.tsx?$/.test(ruta)) sello.update(`${ruta}:${datos.size}:${datos.mtimeMs}\n`);
  };
  for (const fuente of [...PARTES[nombre].fuentes, 'herramientas']) {
    anotar(resolve(raiz, fuente));
  }
  for (const ajuste of PARTES[nombre].ajustes ?? []) {
    if (process.env[ajuste] !== undefined) sello.update(`${ajuste}=${process.env[ajuste]}\n`);
  }
  return sello.digest('hex');
}

if (import.meta.url === pathToFileURL(process.argv[1] ?? '').href) {
  await construir(process.argv.length > 2 ? process.argv.slice(2) : undefined);
}

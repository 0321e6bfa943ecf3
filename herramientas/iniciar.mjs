/**
 * npm start: instala lo que falte, construye y abre Tarvi.
 *
 *   npm start                        la tienda de demostración
 *   npm start -- --nube              una tienda en la nube local
 *   npm start -- --datos CARPETA     como si fuera otra computadora
 */
import { spawn } from 'node:child_process';
import { accessSync, constants, mkdirSync } from 'node:fs';
import { join, resolve } from 'node:path';
import { parseArgs } from 'node:util';
import { correr, Impedimento } from './ayudas/impedimento.mjs';
import { descargarElectron, hallarElectron, instalarChromium, instalarPaquetes } from './ayudas/instalar.mjs';
import { asegurarNube } from './ayudas/nubeAbierta.mjs';
import { hayPantalla } from './ayudas/pantalla.mjs';
import { raiz } from './ayudas/raiz.mjs';
import { servir } from './ayudas/servir.mjs';

const PUERTO_DE_LA_PAGINA = 5180;

correr(async () => {
  const { datos, nube, puertos } = leerOpciones();
  const entorno = { ...process.env };
  if (datos) entorno.TARVI_DATOS_DIR = prepararCarpeta(datos);

  await instalarPaquetes();
  const electron = hallarElectron() ?? (process.platform === 'linux' ? null : descargarElectron());
  if (!electron) instalarChromium();
  await construirTodo();
  if (nube) entorno.TARVI_NUBE = await asegurarNube(puertos);

  if (!(await hayPantalla())) {
    entorno.ESCRITORIO_SIN_VENTANA = '1';
    const direccion = await servir(join(raiz, 'construido/pagina'), PUERTO_DE_LA_PAGINA);
    const busqueda = nube ? `?nube=${entorno.TARVI_NUBE}` : '';
    console.log(
      `Aquí no hay pantalla. Tarvi está abierto y se ve en cualquier navegador: ${direccion}${busqueda}`,
    );
  } else console.log('Abriendo Tarvi…');
  abrir(electron, entorno);
});

function leerOpciones() {
  try {
    return parseArgs({
      options: { datos: { type: 'string' }, nube: { type: 'boolean' }, puertos: { type: 'string' } },
    }).values;
  } catch {
    throw new Impedimento('Las opciones son --nube, --puertos 8080-9099-5001 y --datos CARPETA.');
  }
}

function prepararCarpeta(nombre) {
  const carpeta = resolve(process.env.INIT_CWD ?? '.', nombre);
  try {
    mkdirSync(carpeta, { recursive: true });
    accessSync(carpeta, constants.W_OK);
    return carpeta;
  } catch {
    throw new Impedimento(
      `No se puede escribir en la carpeta de datos ${carpeta}. Elige otra o cambia sus permisos.`,
    );
  }
}

async function construirTodo() {
  // Se importa hasta ahora porque antes no había paquetes.
  const { construir } = await import('./construir.mjs');
  await construir();
}

function abrir(electron, env) {
  const programa = electron
    ? spawn(electron, [raiz, ...(process.getuid?.() === 0 ? ['--no-sandbox'] : [])], {
        stdio: 'inherit',
        env,
      })
    : spawn(
        process.execPath,
        [
          '--require',
          join(raiz, 'construido/escritorio/enganche.cjs'),
          join(raiz, 'construido/host/main.cjs'),
        ],
        { stdio: 'inherit', env },
      );
  for (const senal of ['SIGINT', 'SIGTERM', 'SIGHUP']) process.on(senal, () => programa.kill(senal));
  programa.once('exit', (codigo) => process.exit(codigo ?? 0));
}

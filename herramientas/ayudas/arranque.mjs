/*
 * Options and the data folder are checked first, so a bad request stops before anything is
 * installed or built. Packages, Electron or Chromium, and the requested parts follow in that
 * order; then `mostrar` supplies the address and a child process runs the program. `entorno`
 * collects settings along the way and becomes that child's environment.
 */
import { spawn } from 'node:child_process';
import { accessSync, constants, mkdirSync } from 'node:fs';
import { join, resolve } from 'node:path';
import { parseArgs } from 'node:util';
import { Impedimento } from './impedimento.mjs';
import { descargarElectron, hallarElectron, instalarChromium, instalarPaquetes } from './instalar.mjs';
import { asegurarNube } from './nubeAbierta.mjs';
import { hayPantalla } from './pantalla.mjs';
import { raiz } from './raiz.mjs';

const ANFITRION = join(raiz, 'construido/host/main.cjs');
const ENGANCHE = join(raiz, 'construido/escritorio/enganche.cjs');

/**
 * Abre el programa como lo pide la persona. `mostrar` recibe cómo terminar la dirección de la página
 * ("?nube=…" o nada) y devuelve dónde la ve un navegador y lo que el anfitrión necesita para abrirla.
 */
export async function arrancar({ partes, mostrar }) {
  const { datos, nube, puertos } = leerOpciones();
  const entorno = { ...process.env };
  if (datos) entorno.TARVI_DATOS_DIR = prepararCarpeta(datos);

  await instalarPaquetes();
  // Only on Linux may this stay null: the program then runs under plain Node with Chromium.
  const electron = hallarElectron() ?? (process.platform === 'linux' ? null : descargarElectron());
  const conPantalla = await hayPantalla();
  if (!electron) instalarChromium({ paraAlguien: conPantalla });
  // Se importa hasta ahora porque antes no había paquetes.
  const { construir } = await import('../construir.mjs');
  await construir(partes);
  // Without `--puertos` this yields the default, so the page gets `?nube=8080-9099-5001`.
  if (nube) entorno.TARVI_NUBE = await asegurarNube(puertos);

  if (!conPantalla) entorno.ESCRITORIO_SIN_VENTANA = '1';
  const busqueda = nube ? `?nube=${entorno.TARVI_NUBE}` : '';
  const { direccion, argumentos = [], ...mas } = await mostrar({ conPantalla, busqueda });
  console.log(
    conPantalla
      ? 'Abriendo Tarvi…'
      : `Aquí no hay pantalla. Tarvi está abierto y se ve en cualquier navegador: ${direccion}`,
  );
  abrir(electron, argumentos, { ...entorno, ...mas.entorno });
}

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
  // npm runs scripts from the package root and keeps the caller's folder in INIT_CWD, so a
  // relative name resolves where the person typed it.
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

function abrir(electron, argumentos, env) {
  // Chromium refuses to start as root with its sandbox on; `getuid` doesn't exist on Windows.
  const sinEncierro = process.getuid?.() === 0 ? ['--no-sandbox'] : [];
  const programa = electron
    ? spawn(electron, [raiz, ...sinEncierro, ...argumentos], { stdio: 'inherit', env })
    : spawn(process.execPath, ['--require', ENGANCHE, ANFITRION, ...argumentos], { stdio: 'inherit', env });
  // A listener cancels Node's default exit on these signals, so this process outlives the child
  // and can pass on its code.
  for (const senal of ['SIGINT', 'SIGTERM', 'SIGHUP']) process.on(senal, () => programa.kill(senal));
  // A child killed by a signal has a null code, reported as 0.
  programa.once('exit', (codigo) => process.exit(codigo ?? 0));
}

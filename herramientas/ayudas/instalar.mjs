import { spawnSync } from 'node:child_process';
import { existsSync, mkdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { hallarChromium, VARIABLE } from '../../plataforma/escritorio/chromium.mjs';
import { conCandado } from './candado.mjs';
import { Impedimento } from './impedimento.mjs';
import { npm } from './npm.mjs';
import { raiz } from './raiz.mjs';

const INTENTOS = 5;
const TOPE_MINUTOS = 8;

/** Node 20 sin paquetes basta para correr este archivo: es lo primero que corre en una máquina nueva. */
export async function instalarPaquetes() {
  const [mayor, menor] = process.versions.node.split('.').map(Number);
  if (mayor < 20 || (mayor === 20 && menor < 19)) {
    throw new Impedimento(`Tarvi necesita Node.js 20.19 o más nuevo; aquí está el ${process.versions.node}.`);
  }
  mkdirSync(join(raiz, 'construido'), { recursive: true });
  await conCandado(join(raiz, 'construido/.candado-paquetes'), () => {
    const estado = estadoDeLosPaquetes();
    if (estado === 'completos') return;
    console.log('Instalando los paquetes (la primera vez tarda uno o dos minutos)…');
    // Lo que quedó a medias se rehace entero; si solo cambió algún paquete, se trae ese.
    const orden = estado === 'incompletos' ? ['ci'] : ['install', '--no-save'];
    const argumentos = [...orden, '--include=dev', '--loglevel=error', '--no-progress'];
    // npm a veces se queda esperando una descarga para siempre; lo ya bajado no se repite.
    let resultado = 'colgado';
    for (let i = 0; i < INTENTOS && resultado === 'colgado'; i++) resultado = npm(argumentos, TOPE_MINUTOS);
    if (resultado !== 'bien') {
      throw new Impedimento(
        'No se pudieron instalar los paquetes. Revisa tu internet y el espacio en disco, y vuelve a intentarlo.',
      );
    }
  });
}

/** npm anota lo instalado hasta que termina, así que una instalación cortada no deja esa lista. */
function estadoDeLosPaquetes() {
  const instalado = join(raiz, 'node_modules/.package-lock.json');
  if (!existsSync(instalado)) return 'incompletos';
  const paquetesDe = (archivo) => JSON.parse(readFileSync(archivo, 'utf8')).packages;
  const hay = paquetesDe(instalado);
  const iguales = Object.entries(paquetesDe(join(raiz, 'package-lock.json'))).every(
    ([ruta, { version, optional }]) => ruta === '' || (hay[ruta] ? hay[ruta].version === version : optional),
  );
  return iguales ? 'completos' : 'viejos';
}

/** El ejecutable de Electron, si este equipo lo tiene. Preguntarle al paquete lo pondría a descargarlo. */
export function hallarElectron() {
  const paquete = join(raiz, 'node_modules/electron');
  const nombre = join(paquete, 'path.txt');
  if (!existsSync(nombre)) return null;
  const programa = join(paquete, 'dist', readFileSync(nombre, 'utf8').trim());
  return existsSync(programa) ? programa : null;
}

/** Fuera de Linux el programa solo corre en Electron, que se descarga una vez. */
export function descargarElectron() {
  console.log('Descargando Electron…');
  spawnSync(process.execPath, [join(raiz, 'node_modules/electron/install.js')], { stdio: 'inherit' });
  const programa = hallarElectron();
  if (!programa)
    throw new Impedimento('No se pudo descargar Electron. Revisa tu internet y vuelve a intentarlo.');
  return programa;
}

const FALTA_CHROMIUM =
  'Falta Chromium, el navegador en que Tarvi abre su ventana. Instálalo (en Debian: sudo apt install chromium) y vuelve a intentarlo.';

/**
 * Instala paquetes del sistema, si la persona puede. Devuelve lo que se quejó, o null si aquí no se puede.
 * Primero se termina la instalación que alguien haya cortado, y se espera la que esté en curso.
 */
function instalarConApt(paquetes, ordenes = '') {
  const sudo = process.getuid?.() === 0 ? [] : ['sudo', '-n'];
  const correr = (...orden) => {
    const [programa, ...argumentos] = [...sudo, ...orden];
    return spawnSync(programa, argumentos, { stdio: ['ignore', 'ignore', 'pipe'], encoding: 'utf8' });
  };
  if (correr('apt-get', '--version').status !== 0) return null;
  console.log(`Instalando ${paquetes[0]}…`);
  const guion = `
    export DEBIAN_FRONTEND=noninteractive
    dpkg --configure -a
    apt-get update -qq
    apt-get install -y -qq --no-install-recommends -o DPkg::Lock::Timeout=300 ${paquetes.join(' ')}
    ${ordenes}
  `;
  return correr('sh', '-c', guion).stderr;
}

// El español de Chromium va aparte: donde no viene en su propio paquete, la orden falla y no importa.
const ESPANOL = 'apt-get install -y -qq --no-install-recommends chromium-l10n || true';

/** Cada programa que solo usan algunas pruebas, y el paquete que lo trae. Sin él se saltan, y al final se dice. */
const DE_PROBAR = { socat: 'socat', pdftotext: 'poppler-utils' };

export function instalarLoDeProbar() {
  const faltan = Object.entries(DE_PROBAR).filter(([programa]) => !estaInstalado(programa));
  if (faltan.length > 0 && process.platform === 'linux') instalarConApt(faltan.map(([, paquete]) => paquete));
}

/**
 * Pone Chromium con los paquetes del sistema, si hace falta y la persona puede instalar. `paraAlguien` agrega
 * lo que usa quien tiene la ventana enfrente: elegir archivos y copiar textos.
 */
export function instalarChromium({ paraAlguien = false } = {}) {
  const faltan = paraAlguien ? ['zenity', 'xclip'].filter((programa) => !estaInstalado(programa)) : [];
  if (chromiumAbre()) {
    if (faltan.length > 0) {
      console.log(`Para elegir archivos y copiar textos desde Tarvi, instala ${faltan.join(' y ')}.`);
    }
    return;
  }
  if (process.env[VARIABLE]) {
    throw new Impedimento(
      `${VARIABLE} dice ${process.env[VARIABLE]}, pero ahí no hay un Chromium que se pueda abrir.`,
    );
  }
  const queja = instalarConApt(['chromium', 'fonts-liberation', ...faltan], ESPANOL);
  if (chromiumAbre()) return;
  if (queja) console.error(queja);
  throw new Impedimento(FALTA_CHROMIUM);
}

const estaInstalado = (programa) =>
  (process.env.PATH ?? '').split(':').some((carpeta) => existsSync(join(carpeta, programa)));

/** Que el archivo exista no basta: a una instalación cortada le faltan pedazos. */
function chromiumAbre() {
  const chromium = hallarChromium();
  return chromium !== null && spawnSync(chromium, ['--version'], { stdio: 'ignore' }).status === 0;
}

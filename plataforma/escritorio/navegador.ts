import { spawn } from 'node:child_process';
import type { Readable, Writable } from 'node:stream';
import { setTimeout as esperar } from 'node:timers/promises';
import { hallarChromium } from './chromium.mjs';
import { Conexion } from './conexion.ts';
import { entornoConFondo } from './marco.ts';
import { prepararPerfil } from './perfil.ts';

export interface Navegador {
  conexion: Conexion;
  /** Se cumple cuando el proceso del navegador ya no existe. */
  terminado: Promise<void>;
  cerrar(): Promise<void>;
}

export interface VentanaInicial {
  /** Lo que muestra mientras carga la página. */
  direccion: string;
  fondo: string;
  ancho: number;
  alto: number;
  zoom: number;
}

const BANDERAS = [
  '--remote-debugging-pipe',
  // Quita el aviso de banderas raras, que le come 56 px a la página.
  '--test-type',
  '--allow-file-access-from-files',
  '--autoplay-policy=no-user-gesture-required',
  '--password-store=basic',
  // Aquí siempre hay quien inspeccione la página, y con él cada error que nace la detiene mientras se busca su renglón en
  // todo el programa. En Electron no pasa; con los renglones apuntados desde antes, aquí tampoco.
  '--js-flags=--no-enable-lazy-source-positions',
  '--no-first-run',
  '--no-default-browser-check',
  '--disable-background-networking',
  '--disable-component-update',
  '--disable-sync',
  '--disable-default-apps',
  '--disable-extensions',
  '--disable-breakpad',
  '--disable-domain-reliability',
  '--disable-quic',
  '--no-pings',
  '--disable-client-side-phishing-detection',
  '--metrics-recording-only',
  '--disable-search-engine-choice-screen',
  '--disable-features=Translate,OptimizationHints,MediaRouter,DialMediaRouteProvider,' +
    'AutofillServerCommunication,CertificateTransparencyComponentUpdater',
];

// Las banderas solas no callan a Chromium: sigue preguntando por las páginas de su fabricante.
const SIN_FABRICANTE = [
  'clients2.google.com',
  'update.googleapis.com',
  'accounts.google.com',
  'redirector.gvt1.com',
];
const SOLO_ESTA_COMPUTADORA = 'MAP * ~NOTFOUND, EXCLUDE 127.0.0.1, EXCLUDE localhost';

/** En las pruebas el programa es hijo de quien lo prueba y le habla. */
export const enPrueba = typeof process.send === 'function';

const sinPantalla =
  process.env.ESCRITORIO_SIN_VENTANA === '1' ||
  (process.platform === 'linux' && !process.env.DISPLAY && !process.env.WAYLAND_DISPLAY);

/** Abre Chromium sobre esa carpeta. Sin `ventana` queda escondido, esperando páginas. */
export async function abrirNavegador(carpeta: string, ventana?: VentanaInicial): Promise<Navegador> {
  const programa = hallarChromium();
  if (!programa)
    throw new Error('No se encontró Chromium en esta computadora. Instálalo y vuelve a empezar.');
  await prepararPerfil(carpeta, ventana?.zoom ?? 1);

  const reglas = enPrueba
    ? SOLO_ESTA_COMPUTADORA
    : SIN_FABRICANTE.map((a) => `MAP ${a} ~NOTFOUND`).join(', ');
  const banderas = [...BANDERAS, `--user-data-dir=${carpeta}`, `--host-resolver-rules=${reglas}`];
  if (ventana) banderas.push(`--app=${ventana.direccion}`, `--window-size=${ventana.ancho},${ventana.alto}`);
  else banderas.push('--no-startup-window');
  if (!ventana || sinPantalla) banderas.push('--headless=new');
  if (ventana && enPrueba) banderas.push('--remote-debugging-port=0');
  if (process.getuid?.() === 0) banderas.push('--no-sandbox');

  const proceso = spawn(programa, banderas, {
    stdio: ['ignore', 'ignore', 'ignore', 'pipe', 'pipe'],
    env: {
      ...(ventana && !sinPantalla ? entornoConFondo(carpeta, ventana.fondo) : process.env),
      // De aquí toma Chromium su idioma en Linux, y con él cómo se escribe una fecha.
      LANGUAGE: 'es_MX',
    },
  });
  const terminado = new Promise<void>((listo) => {
    proceso.once('exit', () => listo());
    proceso.once('error', () => listo());
  });
  const conexion = new Conexion(proceso.stdio[3] as Writable, proceso.stdio[4] as Readable);
  const cerrar = async () => {
    conexion
      .sesion()
      .enviar('Browser.close')
      .catch(() => {});
    await Promise.race([terminado, esperar(5000, undefined, { ref: false })]);
    proceso.kill('SIGKILL');
    await terminado;
  };
  return { conexion, terminado, cerrar };
}

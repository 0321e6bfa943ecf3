import { mkdtempSync, readFileSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { aplicacion } from './aplicacion.ts';
import type { Sesion } from './conexion.ts';
import { ignorar } from './eventos.ts';
import { abrirNavegador, enPrueba, type Navegador } from './navegador.ts';
import { avisar } from './pruebas.ts';

/** La pestaña de Chromium donde vive la página de una ventana. */
export interface Pestana {
  /** La conversación con el navegador entero. */
  navegador: Sesion;
  sesion: Sesion;
  id: string;
  /** El documento con que nace, antes de la página pedida. */
  inicio: string;
  cerrar(): Promise<void>;
  /** Se cumple cuando su navegador ya no existe, lo haya cerrado quien sea. */
  terminada: Promise<void>;
}

export interface Medidas {
  width: number;
  height: number;
  zoom: number;
  fondo: string;
}

/** La pestaña que se ve: es la única de su navegador, que guarda todo en la carpeta de datos. */
export async function pestanaVisible({ width, height, zoom, fondo }: Medidas): Promise<Pestana> {
  const carpeta = aplicacion.getPath('userData');
  const inicio = `data:text/html,<body style="background:${encodeURIComponent(fondo)}">`;
  const chromium = await abrirNavegador(carpeta, {
    direccion: inicio,
    fondo,
    ancho: width,
    alto: height,
    zoom,
  });
  aplicacion.antesDeTerminar(chromium.cerrar);

  const navegador = chromium.conexion.sesion();
  const id = await cuidarPestanas(navegador);
  const sesion = await conversar(chromium, id);
  await sesion.enviar('Emulation.setDefaultBackgroundColorOverride', { color: colorDe(fondo) });
  await negarPermisos(navegador);
  await recibirDescargas(navegador);
  return { navegador, sesion, id, inicio, cerrar: chromium.cerrar, terminada: chromium.terminado };
}

/** Quien prueba ya puede tocar la página; el puerto es por donde entra. */
export function avisarCarga(): void {
  if (!enPrueba) return;
  const puerto = readFileSync(join(aplicacion.getPath('userData'), 'DevToolsActivePort'), 'utf8').split(
    '\n',
  )[0];
  avisar({ aviso: 'cargada', puerto: Number(puerto) });
}

/**
 * Devuelve la primera pestaña y cierra las que nazcan después: ni la página ni las teclas de
 * Chromium (Ctrl+T, Ctrl+N) abren otra ventana.
 */
function cuidarPestanas(navegador: Sesion): Promise<string> {
  return new Promise((cumplir, fallar) => {
    let primera = '';
    navegador.al('Target.targetCreated', ({ targetInfo: { targetId, type, url } }) => {
      if (type !== 'page' || url.startsWith('devtools:')) return;
      if (primera) return navegador.enviar('Target.closeTarget', { targetId }).catch(ignorar);
      primera = targetId;
      cumplir(targetId);
    });
    navegador.enviar('Target.setDiscoverTargets', { discover: true }).catch(fallar);
  });
}

async function conversar({ conexion }: Navegador, targetId: string): Promise<Sesion> {
  const { sessionId } = await conexion.sesion().enviar('Target.attachToTarget', { targetId, flatten: true });
  return conexion.sesion(sessionId);
}

const negarPermisos = (navegador: Sesion) =>
  navegador.enviar('Browser.grantPermissions', { permissions: [] });

async function recibirDescargas(navegador: Sesion): Promise<void> {
  const downloadPath = aplicacion.getPath('downloads');
  await navegador.enviar('Browser.setDownloadBehavior', {
    behavior: 'allow',
    downloadPath,
    eventsEnabled: true,
  });
  const nombres = new Map<string, string>();
  navegador.al('Browser.downloadWillBegin', ({ guid, suggestedFilename }) =>
    nombres.set(guid, suggestedFilename),
  );
  navegador.al('Browser.downloadProgress', ({ guid, state, filePath }) => {
    if (state !== 'completed') return;
    const nombre = nombres.get(guid) ?? '';
    avisar({ aviso: 'descarga', nombre, archivo: filePath ?? join(downloadPath, nombre) });
  });
}

let escondido: Promise<Navegador> | null = null;

/** Las ventanas que nadie ve (las que hacen PDF y tickets) comparten un navegador con carpeta pasajera. */
export async function pestanaEscondida({ width, height }: Medidas): Promise<Pestana> {
  escondido ??= abrirEscondido().catch((error) => {
    escondido = null;
    throw error;
  });
  const chromium = await escondido;
  const inicio = 'about:blank';
  const navegador = chromium.conexion.sesion();
  const { targetId: id } = await navegador.enviar('Target.createTarget', {
    url: inicio,
    width,
    height,
    newWindow: true,
  });
  const sesion = await conversar(chromium, id);
  const cerrar = async () => {
    await navegador.enviar('Target.closeTarget', { targetId: id }).catch(ignorar);
    navegador.soltar();
    sesion.soltar();
  };
  return { navegador, sesion, id, inicio, cerrar, terminada: chromium.terminado };
}

async function abrirEscondido(): Promise<Navegador> {
  const carpeta = mkdtempSync(join(tmpdir(), 'tarvi-escondido-'));
  const chromium = await abrirNavegador(carpeta);
  aplicacion.antesDeTerminar(async () => {
    await chromium.cerrar();
    rmSync(carpeta, { recursive: true, force: true });
  });
  // Si el navegador se cae, la siguiente ventana abre otro.
  void chromium.terminado.then(() => {
    escondido = null;
  });
  await chromium.conexion.sesion().enviar('Target.setDiscoverTargets', { discover: true });
  return chromium;
}

function colorDe(fondo: string): { r: number; g: number; b: number } {
  const numero = Number.parseInt(fondo.slice(1), 16) || 0;
  return { r: (numero >> 16) & 255, g: (numero >> 8) & 255, b: numero & 255 };
}

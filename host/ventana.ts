import { existsSync } from 'node:fs';
import { join } from 'node:path';
import type { BrowserWindow } from 'electron';
import type { Candado } from './cierre.ts';
import type { Con } from './escritorio.ts';
import { esNuestro, type Pagina } from './pagina.ts';

/** El negro de la pantalla de carga de la página: si cambia uno, cambia el otro. */
const FONDO = '#000000';

const ESPERA_AL_DISCO_MS = 10_000;

interface Opciones {
  raiz: string;
  pagina: Pagina;
  candado: Candado;
  vigilarVentana: (ventana: BrowserWindow) => void;
}

export function createWindow(
  { BrowserWindow, app }: Con<'BrowserWindow' | 'app'>,
  { raiz, pagina, candado, vigilarVentana }: Opciones,
): BrowserWindow {
  const icono = join(raiz, 'build/icon.ico');
  const ventana = new BrowserWindow({
    width: 1100,
    height: 720,
    minWidth: 900,
    minHeight: 600,
    frame: false,
    show: false,
    backgroundColor: FONDO,
    // Instalado, Windows toma el ícono del ejecutable.
    ...(!app.isPackaged && existsSync(icono) ? { icon: icono } : {}),
    webPreferences: {
      preload: join(raiz, 'construido/host/puente.cjs'),
      contextIsolation: true,
      nodeIntegration: false,
      sandbox: true,
      devTools: !app.isPackaged,
      zoomFactor: 0.9,
    },
  });
  ventana.once('ready-to-show', () => ventana.show());

  cuidarElCierre(ventana, candado);
  quedarseEnLaPagina(ventana, pagina);
  vigilarVentana(ventana);
  avisarMaximizada(ventana);

  const carga =
    'archivo' in pagina
      ? ventana.loadFile(pagina.archivo, { query: pagina.consulta })
      : ventana.loadURL(pagina.direccion);
  carga.catch((error) => console.error('[ventana] no se pudo cargar la página:', error));
  return ventana;
}

function cuidarElCierre(ventana: BrowserWindow, candado: Candado): void {
  const { webContents } = ventana;
  const { id } = webContents;
  let forzar = false;
  const terminaWindows = () => {
    forzar = true;
  };
  // Windows puede pedir el cierre antes de avisar que la sesión terminó: se escucha también la pregunta.
  ventana.on('query-session-end', terminaWindows);
  ventana.on('session-end', terminaWindows);
  webContents.on('render-process-gone', () => candado.olvidar(id));

  // Lo recién cobrado tarda un instante en llegar al disco: la ventana lo espera y se cierra sola. Si no cabe, la
  // página lo está diciendo, y la segunda vez se cierra de todos modos.
  let seEspero = false;
  function esperarAlDisco(): void {
    seEspero = true;
    const limite = Date.now() + ESPERA_AL_DISCO_MS;
    candado.alGuardar(id, () => Date.now() < limite && !ventana.isDestroyed() && ventana.close());
  }

  ventana.on('close', (evento) => {
    if (forzar) return;
    if (!candado.detiene(id)) {
      if (seEspero || !candado.guardando(id)) return;
      evento.preventDefault();
      esperarAlDisco();
      return;
    }
    evento.preventDefault();
    if (ventana.isDestroyed()) return;
    if (ventana.isMinimized()) ventana.restore();
    ventana.focus();
    webContents.send('sesion:cierre-bloqueado');
  });
  ventana.on('closed', () => candado.olvidar(id));
}

/** Un enlace o un archivo soltado encima no sacan a la ventana de su página, ni abren otra. */
function quedarseEnLaPagina(ventana: BrowserWindow, pagina: Pagina): void {
  const { webContents } = ventana;
  webContents.setWindowOpenHandler(() => ({ action: 'deny' }));
  webContents.on('will-navigate', (evento) => {
    if (!esNuestro(evento.url, pagina)) evento.preventDefault();
  });
  webContents.on('will-redirect', (evento) => {
    if (evento.isMainFrame && !esNuestro(evento.url, pagina)) evento.preventDefault();
  });
}

/** La página dibuja el botón de maximizar; también cambia con doble clic, Win+flecha o arrastrando. */
function avisarMaximizada(ventana: BrowserWindow): void {
  const avisar = () => {
    if (!ventana.isDestroyed()) ventana.webContents.send('ventana:estado', ventana.isMaximized());
  };
  ventana.on('maximize', avisar);
  ventana.on('unmaximize', avisar);
  ventana.webContents.on('did-finish-load', avisar);
}

/** Los botones de la barra de título y el aviso de sesión abierta. */
export function registrarVentana(
  { BrowserWindow, ipcMain }: Con<'BrowserWindow' | 'ipcMain'>,
  candado: Candado,
): void {
  const alPulsar = (canal: string, accion: (ventana: BrowserWindow) => void) =>
    ipcMain.on(canal, (evento) => {
      const ventana = BrowserWindow.fromWebContents(evento.sender);
      if (ventana) accion(ventana);
    });
  alPulsar('ventana:minimizar', (ventana) => ventana.minimize());
  alPulsar('ventana:maximizar', (ventana) =>
    ventana.isMaximized() ? ventana.unmaximize() : ventana.maximize(),
  );
  alPulsar('ventana:cerrar', (ventana) => ventana.close());
  ipcMain.on('sesion:estado', (evento, abierta: unknown) =>
    candado.anotarSesion(evento.sender.id, abierta === true),
  );
}

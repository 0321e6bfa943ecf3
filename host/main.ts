/*
 * Starts the desktop process in a fixed order: data folder, single-instance lock, channels, and
 * finally the window. Each module receives Electron as an argument, and `arrancar` hands the same
 * `pagina` and `candado` to the modules that must agree on them. What depends on Electron being
 * ready, such as permissions and the window itself, waits for `whenReady`.
 */
import { resolve } from 'node:path';
import type { BrowserWindow } from 'electron';
import * as escritorio from 'electron';
import { registrarActualizaciones } from './actualizaciones.ts';
import { registrarAparatos } from './aparatos/index.ts';
import { repararBases } from './bases.ts';
import { crearCandado } from './cierre.ts';
import { fijarCarpetaDeDatos } from './datos.ts';
import { registrarDisco } from './disco.ts';
import { cargarEntorno } from './entorno.ts';
import { motivoDe } from './escritorio.ts';
import { registrarIA } from './ia.ts';
import { APP_ID } from './identidad.ts';
import { registrarLegal } from './legal.ts';
import { registrarMensajeria } from './mensajeria.ts';
import { elegirPagina, esNuestro } from './pagina.ts';
import { configurarPermisos } from './permisos.ts';
import { registrarPortapapeles } from './portapapeles.ts';
import { registrarReportes } from './reportes.ts';
import { registrarRespaldos } from './respaldos.ts';
import { createWindow, registrarVentana } from './ventana.ts';
import { registrarVigia } from './vigia.ts';

const { app, dialog } = escritorio;

/** La carpeta del programa: este archivo corre desde construido/host. */
const RAIZ = resolve(__dirname, '../..');

// The folder is settled before the lock is requested because Electron ties that lock to the user
// data folder; in the other order, it would guard the wrong one.
if (!prepararDatos()) app.exit(1);
// Una sola ventana por carpeta de datos: otra página tomaría la sesión de la primera por abandonada.
else if (app.requestSingleInstanceLock()) arrancar();
else app.quit();

function prepararDatos(): boolean {
  try {
    fijarCarpetaDeDatos(app);
    return true;
  } catch (error) {
    const mensaje =
      'Tarvi no puede guardar datos en esta computadora. Revisa los permisos y el espacio en disco.';
    console.error('[datos]', mensaje, motivoDe(error));
    // `showErrorBox` is one of the few dialogs that work before Electron is ready, which is the
    // case here.
    dialog.showErrorBox('Tarvi no pudo abrir', `${mensaje}\n\n${motivoDe(error)}`);
    return false;
  }
}

function arrancar(): void {
  // No window exists yet, so no page of this process is using the session folder.
  repararBases(app.getPath('sessionData'));
  const pagina = elegirPagina(RAIZ);
  // One shared lock object: the window, the disk channel and the updates all receive it. With
  // separate ones, what `disco:guardando` notes would not reach the others.
  const candado = crearCandado();
  app.setAppUserModelId(APP_ID);
  // Con Windows en inglés, los campos de fecha pondrían el mes antes que el día.
  app.commandLine.appendSwitch('lang', 'es-MX');

  // Todo lo que la página puede pedir tiene quien lo atienda antes de que exista la ventana.
  const vigilarVentana = registrarVigia(escritorio);
  registrarReportes(escritorio);
  registrarLegal(escritorio);
  registrarRespaldos(escritorio);
  // A failure with the devices is only logged; the channels below and the window still get
  // registered.
  try {
    registrarAparatos(escritorio);
  } catch (error) {
    console.error('[aparatos] no se pudieron registrar:', motivoDe(error));
  }
  registrarVentana(escritorio, candado);
  registrarDisco(escritorio, candado);
  registrarPortapapeles(escritorio);
  registrarMensajeria(escritorio);

  // Cleared on 'closed' because calling methods on a destroyed Electron window throws. An
  // undefined value also tells 'activate' that it may open another.
  let ventana: BrowserWindow | undefined;
  const abrirVentana = () => {
    ventana = createWindow(escritorio, { raiz: RAIZ, pagina, candado, vigilarVentana });
    ventana.once('closed', () => {
      ventana = undefined;
    });
  };

  // Fires here when a second copy is launched; that copy fails to get the lock and quits.
  app.on('second-instance', () => {
    if (ventana?.isMinimized()) ventana.restore();
    ventana?.focus();
  });
  // Listening to this event replaces Electron's default quit, so it has to be requested; on macOS
  // the program stays alive without windows.
  app.on('window-all-closed', () => {
    if (process.platform !== 'darwin') app.quit();
  });
  app.whenReady().then(() => {
    // `defaultSession` is available only after ready, and the handlers must be in place before a
    // page can ask for anything.
    configurarPermisos(escritorio, (direccion) => esNuestro(direccion, pagina));
    const entorno = cargarEntorno(RAIZ);
    // Missing keys do not stop the start: the assistant is still registered and reports
    // `disponible: false` with their names.
    if (entorno.faltan.length > 0)
      console.warn(
        `[ia] Sin la llave local del motor de IA (${entorno.faltan.join(', ')}). ` +
          'El asistente en modo local no funcionará; usa el proveedor remoto.',
      );
    registrarIA(escritorio, RAIZ, entorno);
    registrarActualizaciones(escritorio, candado);
    abrirVentana();
    // Registered after the first window is opened, so an early 'activate' cannot create a second
    // one.
    app.on('activate', () => {
      if (!ventana) abrirVentana();
    });
  });
}

import { resolve } from 'node:path';
import type { BrowserWindow } from 'electron';
import * as escritorio from 'electron';
import { registrarActualizaciones } from './actualizaciones';
import { registrarAparatos } from './aparatos';
import { crearCandado } from './cierre';
import { fijarCarpetaDeDatos } from './datos';
import { cargarEntorno } from './entorno';
import { motivoDe } from './escritorio';
import { registrarIA } from './ia';
import { APP_ID } from './identidad';
import { registrarLegal } from './legal';
import { registrarMensajeria } from './mensajeria';
import { elegirPagina, esNuestro } from './pagina';
import { configurarPermisos } from './permisos';
import { registrarPortapapeles } from './portapapeles';
import { registrarReportes } from './reportes';
import { registrarRespaldos } from './respaldos';
import { createWindow, registrarVentana } from './ventana';
import { registrarVigia } from './vigia';

const { app, dialog } = escritorio;

/** La carpeta del programa: este archivo corre desde construido/host. */
const RAIZ = resolve(__dirname, '../..');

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
    dialog.showErrorBox('Tarvi no pudo abrir', `${mensaje}\n\n${motivoDe(error)}`);
    return false;
  }
}

function arrancar(): void {
  const pagina = elegirPagina(RAIZ);
  const candado = crearCandado();
  app.setAppUserModelId(APP_ID);
  // Con Windows en inglés, los campos de fecha pondrían el mes antes que el día.
  app.commandLine.appendSwitch('lang', 'es-MX');

  // Todo lo que la página puede pedir tiene quien lo atienda antes de que exista la ventana.
  const vigilarVentana = registrarVigia(escritorio);
  registrarReportes(escritorio);
  registrarLegal(escritorio);
  registrarRespaldos(escritorio);
  try {
    registrarAparatos(escritorio);
  } catch (error) {
    console.error('[aparatos] no se pudieron registrar:', motivoDe(error));
  }
  registrarVentana(escritorio, candado);
  registrarPortapapeles(escritorio);
  registrarMensajeria(escritorio);

  let ventana: BrowserWindow | undefined;
  const abrirVentana = () => {
    ventana = createWindow(escritorio, { raiz: RAIZ, pagina, candado, vigilarVentana });
    ventana.once('closed', () => {
      ventana = undefined;
    });
  };

  app.on('second-instance', () => {
    if (ventana?.isMinimized()) ventana.restore();
    ventana?.focus();
  });
  app.on('window-all-closed', () => {
    if (process.platform !== 'darwin') app.quit();
  });
  app.whenReady().then(() => {
    configurarPermisos(escritorio, (direccion) => esNuestro(direccion, pagina));
    const entorno = cargarEntorno(RAIZ);
    if (entorno.faltan.length > 0)
      console.warn(
        `[ia] Sin la llave local del motor de IA (${entorno.faltan.join(', ')}). ` +
          'El asistente en modo local no funcionará; usa el proveedor remoto.',
      );
    registrarIA(escritorio, RAIZ, entorno);
    registrarActualizaciones(escritorio, candado);
    abrirVentana();
    app.on('activate', () => {
      if (!ventana) abrirVentana();
    });
  });
}

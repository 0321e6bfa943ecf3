/** Lo que el anfitrión recibe de `require('electron')` cuando corre sin Electron. */
import { aplicacion } from './aplicacion.ts';
import { atenderOrdenes } from './pruebas.ts';
import { Ventana } from './ventana.ts';

export { aplicacion as app } from './aplicacion.ts';
export { canales as ipcMain } from './canales.ts';
export { clipboard, dialog, session, shell } from './sistema.ts';
export { Ventana as BrowserWindow } from './ventana.ts';

// The IPC channel to the parent process has closed, so nobody is left to send orders.
process.on('disconnect', () => aplicacion.exit(0));
atenderOrdenes((orden) => {
  // Orders reach the first window; with none open, `medida` and named events do nothing, while
  // `salir` still goes to the application.
  const [ventana] = Ventana.getAllWindows();
  if (orden.orden === 'salir') aplicacion.quit();
  else if (orden.orden === 'medida') ventana?.setSize(orden.ancho, orden.alto);
  else ventana?.emit(orden.nombre);
});

// Un anfitrión mínimo: ejercita la capa de escritorio sin depender del de Tarvi.
const { join } = require('node:path');
/**
 * Starts a bare Electron app with one window and exposes a few desktop features as message
 * channels for tests to call. Window events and blocked actions go back to the page as `paso`
 * messages, which is how a test sees what the host decided. Two variables are shared: `cerrable`
 * rules whether the window may close, and `cargas` counts finished page loads.
 */
const { app, BrowserWindow, clipboard, dialog, ipcMain, session, shell } = require('electron');

app.setPath('userData', process.env.TARVI_DATOS_DIR);
session.defaultSession.setPermissionRequestHandler((_contenido, _permiso, contestar) => contestar(false));

let cerrable = true;
ipcMain.handle('eco', (_evento, ...datos) => datos);
ipcMain.handle('falla', () => {
  throw new TypeError('no se pudo');
});
ipcMain.on('marca', (evento) => {
  // Answered synchronously through `returnValue`. `cargas` goes up only when a load finishes, so a
  // page that asks while still loading gets 0 the first time and 1 after a reload.
  evento.returnValue = { intento: cargas, fecha: new Date(0) };
});
ipcMain.on('cerrable', (_evento, valor) => {
  cerrable = valor;
});
ipcMain.handle('copiar', (_evento, texto) => clipboard.writeText(texto));
ipcMain.handle('abrir', (_evento, destino) => shell.openExternal(destino));
ipcMain.handle('guardar', () => dialog.showSaveDialog({ defaultPath: 'corte.pdf' }));
// The HTML is loaded from a data URL into a hidden window of its own, encoded so that characters
// such as # do not cut the address short. `destroy` removes that window without firing its close
// event.
ipcMain.handle('pdf', async (_evento, html) => {
  const hoja = new BrowserWindow({ show: false });
  await hoja.loadURL(`data:text/html;charset=utf-8,${encodeURIComponent(html)}`);
  const pdf = await hoja.webContents.printToPDF({ pageSize: 'A5' });
  hoja.destroy();
  return pdf;
});
ipcMain.handle('imprimir', async (evento, deviceName) => {
  const impresoras = await evento.sender.getPrintersAsync();
  const resultado = await new Promise((listo) =>
    evento.sender.print({ silent: true, deviceName, copies: 2 }, (bien, falla) => listo({ bien, falla })),
  );
  return { impresoras: impresoras.map(({ name }) => name), ...resultado };
});

let cargas = 0;
app.whenReady().then(() => {
  const ventana = new BrowserWindow({
    width: 1100,
    height: 720,
    backgroundColor: '#000000',
    webPreferences: { preload: join(__dirname, 'precarga.cjs'), zoomFactor: 0.9 },
  });
  const anotar = (evento) => ventana.isDestroyed() || ventana.webContents.send('paso', evento);
  for (const evento of ['maximize', 'unmaximize', 'minimize', 'restore', 'session-end']) {
    ventana.on(evento, () => anotar(evento));
  }
  ventana.webContents.setWindowOpenHandler(({ url }) => {
    anotar(`ventana nueva: ${url}`);
    return { action: 'deny' };
  });
  ventana.webContents.on('will-navigate', (evento) => {
    if (!evento.url.startsWith('file:')) evento.preventDefault();
    anotar(`se iba a: ${evento.url}`);
  });
  ventana.webContents.on('did-finish-load', () => {
    cargas++;
  });
  ventana.webContents.on('render-process-gone', (_evento, { reason }) => {
    console.log(`la página terminó: ${reason}`);
    ventana.webContents.reload();
  });
  ventana.on('close', (evento) => {
    if (cerrable) return;
    // Closing is refused by cancelling the event, so it covers requests from the page and from
    // outside alike.
    evento.preventDefault();
    anotar('no se cierra');
  });
  // The order is the name of a window method, so 'minimize' calls `ventana.minimize()`.
  ipcMain.on('ventana', (_evento, orden) => ventana[orden]());
  ventana.loadFile(join(__dirname, 'pagina.html'));
});

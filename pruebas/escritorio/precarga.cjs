/**
 * Gives the page a `puente` object over Electron IPC; `marca` is read synchronously, so the page
 * waits for that answer while loading.
 */
const { contextBridge, ipcRenderer } = require('electron');

contextBridge.exposeInMainWorld('puente', {
  marca: ipcRenderer.sendSync('marca'),
  pedir: (canal, ...datos) => ipcRenderer.invoke(canal, ...datos),
  decir: (canal, ...datos) => ipcRenderer.send(canal, ...datos),
  alPasar(oyente) {
    const recibir = (_evento, dato) => oyente(dato);
    ipcRenderer.on('paso', recibir);
    return () => ipcRenderer.removeListener('paso', recibir);
  },
});

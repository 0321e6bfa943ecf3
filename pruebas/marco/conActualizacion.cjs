// Tarvi con una versión nueva esperando: aquí nadie publica una.
const { ipcMain } = require('electron');

const estado = {
  fase: 'disponible',
  versionActual: '1.0.0',
  ultimaRevision: null,
  nueva: { version: '1.1.0', publicada: '', visible: true, notas: null, tamano: 9e7, descarga: 2e6 },
  progreso: null,
  error: null,
  historial: [],
};
const atender = ipcMain.handle.bind(ipcMain);
ipcMain.handle = (canal, manejador) =>
  atender(canal, canal === 'actualizaciones:estado' ? () => estado : manejador);

require('../../construido/host/main.cjs');

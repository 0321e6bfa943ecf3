import type { Con } from './escritorio';

const CANALES = [
  'buscar',
  'imprimir',
  'cajon',
  'probar-red',
  'pesar',
  'escuchar',
  'detener',
  'paginas',
  'reconocer',
  'buscar-bascula',
  'bitacora',
  'interrogar',
  'buscar-red',
  'instalar',
  'simular',
];

/** Los aparatos del mostrador. Todavía no hay quien los maneje: toda petición contesta que no se pudo. */
export function registrarAparatos({ ipcMain }: Con<'ipcMain'>): void {
  for (const canal of CANALES) ipcMain.handle(`aparatos:${canal}`, () => ({ ok: false, codigo: 'NoSePudo' }));
}

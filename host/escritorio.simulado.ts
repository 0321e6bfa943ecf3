/*
 * Imitates Electron's channels and window with Node emitters and plain arrays, so tests can run
 * without a desktop. Handlers registered through the fake `ipcMain` are kept by channel, and the
 * test calls them with a made-up event whose `sender` it may choose. The window half writes down
 * messages and method calls, while the test edits `estado` to decide what the window answers about
 * itself.
 */
import { EventEmitter } from 'node:events';
import type { BrowserWindow } from 'electron';
import type { Escritorio } from './escritorio.ts';

type Atender = (evento: unknown, ...carga: unknown[]) => unknown;

/** Los canales sin ventana de escritorio: las pruebas piden y avisan como lo haría la página. */
export function canalesSimulados() {
  // One handler per channel: registering a channel again replaces the earlier one without an
  // error.
  const peticiones = new Map<string, Atender>();
  const avisos = new EventEmitter();
  const ipcMain = {
    handle: (canal: string, atender: Atender) => void peticiones.set(canal, atender),
    on: (canal: string, atender: Atender) => avisos.on(canal, atender),
  } as unknown as Escritorio['ipcMain'];

  return {
    ipcMain,
    canales: () => [...peticiones.keys(), ...avisos.eventNames()].map(String).sort(),
    // A channel nobody registered rejects with a TypeError, because the missing handler is called
    // inside the async function.
    pedir: async (canal: string, carga?: unknown, sender: unknown = { id: 1 }) =>
      // biome-ignore lint/suspicious/noExplicitAny: la respuesta depende del canal
      (await peticiones.get(canal)!({ sender }, carga)) as any,
    avisar(canal: string, carga?: unknown, sender: unknown = { id: 1 }) {
      // A listener answers a synchronous message by assigning `returnValue` here. `emit` runs
      // listeners at once, so an answer assigned later would be missed.
      const evento: { sender: unknown; returnValue?: unknown } = { sender };
      avisos.emit(canal, evento, carga);
      return evento.returnValue;
    },
  };
}

/** Una ventana que anota lo que se le manda y deja disparar sus eventos. */
export function ventanaSimulada(id = 1) {
  const enviados: unknown[][] = [];
  const hechos: string[] = [];
  const estado = {
    destruida: false,
    cargando: false,
    herramientas: false,
    minimizada: false,
    maximizada: false,
  };
  // Only the text is recorded; `estado` stays as the test left it, so `minimize` does not make
  // `isMinimized` true.
  const anotar = (hecho: string) => () => void hechos.push(hecho);

  const webContents = Object.assign(new EventEmitter(), {
    id,
    send: (...mensaje: unknown[]) => void enviados.push(mensaje),
    isLoading: () => estado.cargando,
    isDevToolsOpened: () => estado.herramientas,
    // The decision is asked for at registration, leaving for instance "abrir otra: deny" in
    // `hechos`.
    setWindowOpenHandler(decidir: () => { action: string }) {
      hechos.push(`abrir otra: ${decidir().action}`);
    },
    forcefullyCrashRenderer: anotar('tirar'),
    reload: anotar('recargar'),
  });
  const ventana = Object.assign(new EventEmitter(), {
    webContents,
    isDestroyed: () => estado.destruida,
    isMinimized: () => estado.minimizada,
    isMaximized: () => estado.maximizada,
    minimize: anotar('minimizar'),
    maximize: anotar('maximizar'),
    unmaximize: anotar('restaurar tamaño'),
    restore: anotar('restaurar'),
    focus: anotar('enfocar'),
    close: anotar('cerrar'),
    show: anotar('mostrar'),
    loadFile: async (archivo: string) => void hechos.push(`cargar ${archivo}`),
    loadURL: async (direccion: string) => void hechos.push(`cargar ${direccion}`),
  });
  return { ventana: ventana as unknown as BrowserWindow & EventEmitter, enviados, hechos, estado };
}

/*
 * Loads the real bridge over a fake `electron` and checks it from both sides. What the page asks
 * for through `app` lands in `salidas` as channel and payload, and what the host would send is
 * emitted on `eventos`. The first test compares the bridge's channels with those the host modules
 * register; the rest cover listeners, the mark read during loading and the shape of payloads.
 */
import { EventEmitter } from 'node:events';
import { expect, it, vi } from 'vitest';
import type { PuenteDeEscritorio } from '../src/base/tipos/puente.ts';
import { registrarActualizaciones } from './actualizaciones.ts';
import { registrarAparatos } from './aparatos/index.ts';
import { crearCandado } from './cierre.ts';
import { registrarDisco } from './disco.ts';
import { canalesSimulados } from './escritorio.simulado.ts';
import type { Escritorio } from './escritorio.ts';
import { registrarIA } from './ia.ts';
import { registrarLegal } from './legal.ts';
import { registrarMensajeria } from './mensajeria.ts';
import { registrarPortapapeles } from './portapapeles.ts';
import { registrarReportes } from './reportes.ts';
import { registrarRespaldos } from './respaldos.ts';
import { registrarVentana } from './ventana.ts';
import { registrarVigia } from './vigia.ts';

/**
 * Vitest moves `vi.mock` above the imports, so its factory can only rely on objects created
 * through `vi.hoisted`.
 */
const electron = vi.hoisted(() => ({
  expuesto: {} as Record<string, unknown>,
  ipcRenderer: {} as Record<string, unknown>,
}));
vi.mock('electron', () => ({
  contextBridge: {
    exposeInMainWorld: (nombre: string, valor: unknown) => (electron.expuesto[nombre] = valor),
  },
  ipcRenderer: electron.ipcRenderer,
}));

/** El puente como lo ve la página, con lo que salió por cada canal. */
async function cargarPuente(marca: () => unknown = () => undefined) {
  const eventos = new EventEmitter();
  const salidas: unknown[][] = [];
  // Fills the same object the mock hands out instead of replacing it, and does so before the
  // import because the bridge already uses it while loading.
  Object.assign(electron.ipcRenderer, {
    on: eventos.on.bind(eventos),
    removeListener: eventos.removeListener.bind(eventos),
    sendSync(canal: string) {
      // Noted before `marca` runs, so the channel counts even when the read throws.
      salidas.push([canal]);
      return marca();
    },
    send: (...salida: unknown[]) => void salidas.push(salida),
    invoke: async (...salida: unknown[]) => void salidas.push(salida),
  });
  // Without this, a second import would return the cached module, and the bridge would stay tied
  // to the emitter and list of an earlier test.
  vi.resetModules();
  await import('./puente.ts');
  return { app: electron.expuesto.app as PuenteDeEscritorio, eventos, salidas };
}

it('cada cosa que la página puede pedir tiene quien la atienda, y no hay canales de sobra', async () => {
  const { app, salidas, eventos } = await cargarPuente();
  const llamar = (parte: object) => {
    for (const [nombre, valor] of Object.entries(parte)) {
      // Calls each function with no arguments just to see its channel. Names starting with 'al'
      // are skipped because they take a callback, and nested groups are walked the same way.
      if (typeof valor === 'function' && !nombre.startsWith('al')) valor();
      else if (typeof valor === 'object' && valor) llamar(valor);
    }
  };
  llamar(app);
  // Calling the bridge's functions does not provoke its reaction to a ping, so the ping is emitted
  // by hand and that channel enters the comparison.
  eventos.emit('vigia:ping');

  const canales = canalesSimulados();
  // Just enough of Electron for registration; the handlers themselves are not run in this test.
  const escritorio = {
    ipcMain: canales.ipcMain,
    app: { getVersion: () => '1.0.0', getPath: () => '', isPackaged: false, on() {} },
    BrowserWindow: { getAllWindows: () => [] },
  } as unknown as Escritorio;
  registrarVigia(escritorio);
  registrarReportes(escritorio);
  registrarLegal(escritorio);
  registrarRespaldos(escritorio);
  registrarAparatos(escritorio);
  registrarVentana(escritorio, crearCandado());
  registrarDisco(escritorio, crearCandado());
  registrarPortapapeles(escritorio);
  registrarMensajeria(escritorio);
  registrarActualizaciones(escritorio, crearCandado());
  registrarIA(escritorio, '', { cargado: [], faltan: [] });
  // Sorted lists, repeats included: a channel without a handler, a handler without a caller, or
  // two bridge functions on one channel would each break the equality.
  expect(salidas.map(([canal]) => canal).sort()).toEqual(canales.canales());
});

it('cada escucha se quita sola y recibe nada más el dato', async () => {
  const { app, eventos } = await cargarPuente();
  const [una, otra, cierre] = [vi.fn(), vi.fn(), vi.fn()];
  const dejar = app.ventana.alCambiar(una);
  app.ventana.alCambiar(otra);
  app.sesion.alIntentarCerrar(cierre);
  // The first argument is Electron's own event; the bridge must drop it and pass on only `true`.
  eventos.emit('ventana:estado', { sender: 'secreto' }, true);
  // Removes only the first listener, so the next event reaches `otra` alone.
  dejar();
  eventos.emit('ventana:estado', {}, false);
  eventos.emit('sesion:cierre-bloqueado', {});
  expect(una.mock.calls).toEqual([[true]]);
  expect(otra.mock.calls).toEqual([[true], [false]]);
  // `[[]]` means one call without arguments, which is different from no call.
  expect(cierre.mock.calls).toEqual([[]]);
});

it('la falla previa es la marca de esta carga, o nada si no se puede leer', async () => {
  const marca = { motivo: 'colgada', ts: 1 };
  expect((await cargarPuente(() => marca)).app.fallaPrevia).toEqual(marca);
  // A throwing synchronous read must leave null and still let the bridge finish loading.
  const sinVigia = () => {
    throw new Error('sin canal');
  };
  expect((await cargarPuente(sinVigia)).app.fallaPrevia).toBeNull();
});

it('la sesión viaja como sí o no, y la bitácora envuelve su número', async () => {
  const { app, salidas } = await cargarPuente();
  // Loading has already left its synchronous read in the list; clearing it leaves just the three
  // calls below.
  salidas.length = 0;
  // The casts let wrong types through on purpose: the bridge itself must turn 'sí' into true and 0
  // into false.
  app.sesion.estado('sí' as unknown as boolean);
  app.sesion.estado(0 as unknown as boolean);
  await app.aparatos.bitacora(50);
  expect(salidas).toEqual([
    ['sesion:estado', true],
    ['sesion:estado', false],
    ['aparatos:bitacora', { cuantos: 50 }],
  ]);
});

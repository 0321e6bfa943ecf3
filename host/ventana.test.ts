/*
 * Tests the window against a simulated desktop: when it may close, where it may navigate, what
 * options it is created with and how the title bar buttons act. `abrir` wires the real lock,
 * channels and window creation to the fakes, and returns helpers that fire an event and tell
 * whether it was stopped. The fakes write what the window was asked to do in `hechos`, which the
 * tests compare in order. Session state enters through the same channel the page uses.
 */
import { resolve } from 'node:path';
import { pathToFileURL } from 'node:url';
import type { BrowserWindowConstructorOptions } from 'electron';
import { describe, expect, it } from 'vitest';
import { crearCandado } from './cierre.ts';
import { canalesSimulados, ventanaSimulada } from './escritorio.simulado.ts';
import type { Escritorio } from './escritorio.ts';
import { elegirPagina } from './pagina.ts';
import { createWindow, registrarVentana } from './ventana.ts';

const RAIZ = resolve('/programa de Tarvi');

/**
 * Builds a fresh desktop, lock and window per call, so no test inherits the session or closing
 * state of another.
 */
function abrir(argumentos: string[] = []) {
  const canales = canalesSimulados();
  const simulada = ventanaSimulada();
  let pedida: BrowserWindowConstructorOptions = {};
  const deQuienEs = Object.assign(class {}, {
    // Only the simulated page belongs to a window; another sender gets null, which the last test
    // relies on.
    fromWebContents: (pagina: unknown) => (pagina === simulada.ventana.webContents ? simulada.ventana : null),
  });
  const escritorio = {
    ipcMain: canales.ipcMain,
    app: { isPackaged: true },
    BrowserWindow: new Proxy(deQuienEs, {
      // `new BrowserWindow(...)` lands here: the options are kept for inspection and the simulated
      // window is returned. Static calls such as `fromWebContents` pass through the proxy to the
      // class.
      construct(_clase, [opciones]) {
        pedida = opciones;
        return simulada.ventana;
      },
    }),
  } as unknown as Escritorio;
  const candado = crearCandado();
  registrarVentana(escritorio, candado);
  const pagina = elegirPagina(RAIZ, argumentos, {});
  createWindow(escritorio, { raiz: RAIZ, pagina, candado, vigilarVentana: () => {} });
  // Drops whatever creating the window recorded. The array is emptied in place because the fakes
  // keep writing to this same one.
  simulada.hechos.length = 0;

  const intentar = (evento: string, emisor: 'ventana' | 'pagina', datos = {}) => {
    let detenido = false;
    const quien = emisor === 'ventana' ? simulada.ventana : simulada.ventana.webContents;
    // `emit` runs the listeners synchronously, so `detenido` already has its final value when the
    // next line reads it.
    quien.emit(evento, { ...datos, preventDefault: () => (detenido = true) });
    return detenido ? 'detenido' : 'sigue';
  };
  return {
    ...simulada,
    canales,
    candado,
    pedida,
    cerrar: () => intentar('close', 'ventana'),
    navegar: (url: string) => intentar('will-navigate', 'pagina', { url }),
    decirSesion: (abierta: unknown) => canales.avisar('sesion:estado', abierta),
  };
}

describe('el candado de la ventana', () => {
  it('con sesión abierta regresa del fondo, toma el foco y le avisa a la página', () => {
    const { cerrar, decirSesion, estado, hechos, enviados } = abrir();
    estado.minimizada = true;
    decirSesion(true);
    expect(cerrar()).toBe('detenido');
    // The order counts: a minimized window has to be restored before it can take the focus.
    expect(hechos).toEqual(['restaurar', 'enfocar']);
    expect(enviados).toEqual([['sesion:cierre-bloqueado']]);
    decirSesion(false);
    expect(cerrar()).toBe('sigue');
  });

  it.each<[string, (abierta: ReturnType<typeof abrir>) => void]>([
    ['Windows pregunta si puede terminar', ({ ventana }) => void ventana.emit('query-session-end', {})],
    ['Windows termina la sesión', ({ ventana }) => void ventana.emit('session-end', {})],
    ['se va a instalar una versión', ({ candado }) => candado.permitirSalir()],
    ['la página se cayó', ({ ventana }) => void ventana.webContents.emit('render-process-gone', {}, {})],
  ])('se abre cuando %s', (_cuando, pasar) => {
    const abierta = abrir();
    // Without an open session the close would go through anyway and the case would prove nothing.
    abierta.decirSesion(true);
    pasar(abierta);
    expect(abierta.cerrar()).toBe('sigue');
  });
});

describe('lo recién cobrado', () => {
  it('llega al disco antes de que la ventana se cierre sola; si no cabe, se cierra la segunda vez', () => {
    const { cerrar, candado, hechos } = abrir();
    candado.anotarGuardando(1, true);
    expect(cerrar()).toBe('detenido');
    // The end of the save is what makes the window call its own `close`. The fake only records
    // that call, so the next `cerrar()` plays the second attempt.
    candado.anotarGuardando(1, false);
    expect(hechos).toEqual(['cerrar']);
    // Saving is pending again, but the window has already waited once, so this close is let
    // through.
    candado.anotarGuardando(1, true);
    expect(cerrar()).toBe('sigue');
  });
});

describe('la página de la ventana', () => {
  // Built with `pathToFileURL` because the root has spaces, which a file address carries as `%20`.
  const propia = pathToFileURL(resolve(RAIZ, 'construido/pagina/index.html')).href;

  // A different query or fragment is still the same page; a sibling file in the same folder is
  // not.
  it.each([
    [propia, 'sigue'],
    [`${propia}?x=1#/venta`, 'sigue'],
    [propia.replace('index', 'otra'), 'detenido'],
    ['file:///etc/passwd', 'detenido'],
    ['file://servidor/programa/index.html', 'detenido'],
    ['https://wa.me/52', 'detenido'],
    ['http://127.0.0.1:5173/', 'detenido'],
    ['javascript:alert(1)', 'detenido'],
    ['data:text/html,hola', 'detenido'],
  ])('navegar a %s: %s', (url, esperado) => expect(abrir().navegar(url)).toBe(esperado));

  it('en desarrollo es la del servidor, con la bienvenida solo si se pide', () => {
    const { navegar } = abrir(['--dev']);
    expect(navegar('http://127.0.0.1:5173/otra')).toBe('sigue');
    // Port 51730 begins with the text 5173, so comparing addresses by prefix would wrongly let
    // this one through.
    expect(navegar('http://127.0.0.1:51730/')).toBe('detenido');
    expect(elegirPagina(RAIZ, ['--dev', '--onboarding'], {})).toEqual({
      direccion: 'http://127.0.0.1:5173/?onboarding=1',
    });
    // Without `--dev` the welcome flag does not switch to the server: the page still comes from a
    // file.
    expect(elegirPagina(RAIZ, ['--onboarding'], {})).toHaveProperty('archivo');
  });

  it('corre aislada y, ya instalada, sin herramientas de desarrollo', () => {
    // The fake app says it is packaged, and `devTools` is the negation of that.
    expect(abrir().pedida.webPreferences).toMatchObject({
      sandbox: true,
      contextIsolation: true,
      nodeIntegration: false,
      devTools: false,
    });
  });
});

it('los botones de la barra mueven la ventana de quien los pulsa', () => {
  const { canales, ventana, hechos, estado } = abrir();
  canales.avisar('ventana:maximizar', undefined, ventana.webContents);
  // The fake records the request but does not change its own state, so the test sets it before the
  // second press, which must then undo the maximizing.
  estado.maximizada = true;
  canales.avisar('ventana:maximizar', undefined, ventana.webContents);
  canales.avisar('ventana:minimizar', undefined, ventana.webContents);
  // A sender with no window is ignored, hence a single 'minimizar' in the list.
  canales.avisar('ventana:minimizar', undefined, { id: 99 });
  expect(hechos).toEqual(['maximizar', 'restaurar tamaño', 'minimizar']);
});

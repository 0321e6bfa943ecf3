/*
 * Drives registrarAparatos as the page would, through a fake ipcMain and a fake window, and reads
 * what comes back as an answer or as a message sent to the window. Simulated devices stand in for
 * the hardware, so they have to be switched on before registering. The last two tests skip the
 * bridge and exercise the ticket drawing directly. Environment stubs and spies are undone after
 * each test, because the registration reads process.env.
 */
import { EventEmitter } from 'node:events';
import { tmpdir } from 'node:os';
import type { BrowserWindow } from 'electron';
import { afterEach, expect, it, vi } from 'vitest';
import { papelDe } from '../aparatos-nucleo/index.ts';
import { canalesSimulados, ventanaSimulada } from '../escritorio.simulado.ts';
import type { Escritorio } from '../escritorio.ts';
import { altoDePapel, crearDibujar } from './dibujo.ts';
import { registrarAparatos } from './index.ts';

afterEach(() => {
  vi.unstubAllEnvs();
  vi.restoreAllMocks();
});

/**
 * Each call gives an independent counter. The app is a real EventEmitter, so a test can emit
 * 'will-quit' and reach the listener that closes the devices.
 */
function registrar({ isPackaged = false } = {}) {
  const canales = canalesSimulados();
  const { ventana, enviados } = ventanaSimulada();
  const app = Object.assign(new EventEmitter(), { isPackaged, getPath: () => tmpdir() });
  const BrowserWindow = { getAllWindows: () => [ventana] };
  registrarAparatos({ app, ipcMain: canales.ipcMain, BrowserWindow } as unknown as Escritorio);
  const pesos = () => enviados.filter(([canal]) => canal === 'aparatos:peso').length;
  return { ...canales, app, enviados, pesos };
}

/**
 * Call it before registrar(): the choice between real and simulated devices is made while
 * registering, and a later stub would not change it.
 */
const simular = () => {
  vi.stubEnv('TARVI_APARATOS_SIMULADOS', '1');
  vi.spyOn(console, 'log').mockImplementation(() => {});
};

const DE_MOSTRADOR = { conexion: { tipo: 'serie', com: 'COM91' }, peticion: 'continuo' };

it('una página que se recarga o se va suelta la báscula; una que solo cambia de sección, no', async () => {
  simular();
  const { pedir, pesos, app } = registrar();
  const pagina = new EventEmitter();
  const navegar = (isSameDocument: boolean) =>
    pagina.emit('did-start-navigation', { isMainFrame: true, isSameDocument });
  // The count is taken first, so weights that arrived before this step cannot satisfy the check.
  const fluye = async () => {
    const antes = pesos();
    await expect.poll(pesos).toBeGreaterThan(antes);
  };
  const callada = async () => {
    const antes = pesos();
    await new Promise((seguir) => setTimeout(seguir, 400));
    expect(pesos()).toBe(antes);
  };
  expect(await pedir('aparatos:escuchar', DE_MOSTRADOR, pagina)).toEqual({ ok: true });
  // A change of section is a same-document navigation and must leave the scale flowing;
  // navegar(false) below is the reload that releases it.
  navegar(true);
  await fluye();
  navegar(false);
  await callada();
  // The same page listens again after its reload. It is already being watched, so this also shows
  // that releasing the scale does not prevent a new start.
  await pedir('aparatos:escuchar', DE_MOSTRADOR, pagina);
  await fluye();
  app.emit('will-quit');
  await callada();
});

it('los aparatos simulados se ven como los de verdad, y solo cuando se piden', async () => {
  const sin = registrar();
  expect(await sin.pedir('aparatos:simular', { kg: 3 })).toEqual({ ok: false });

  simular();
  // A packaged program refuses to simulate even with the variable set to '1'.
  expect(await registrar({ isPackaged: true }).pedir('aparatos:simular')).toEqual({ ok: false });
  const { pedir, enviados } = registrar();
  expect(await pedir('aparatos:buscar')).toMatchObject({
    simulados: true,
    puertos: expect.arrayContaining([expect.objectContaining({ com: 'COM91', tipo: 'simulado' })]),
    impresoras: [{ nombre: 'Ticketera simulada (Windows)', ticketera: true, papel: '80' }],
  });
  expect(await pedir('aparatos:simular', { kg: 3 })).toEqual({ ok: true });
  expect(await pedir('aparatos:pesar', DE_MOSTRADOR)).toMatchObject({ kg: 3 });
  const conexion = { tipo: 'windows', impresora: 'Ticketera simulada (Windows)' };
  // The expected paper has exactly five lines, since toMatchObject compares array lengths: the
  // text and four more whose content is left open.
  await pedir('aparatos:imprimir', { conexion, documento: { lineas: [{ t: 'texto', texto: 'Año' }] } });
  await expect
    .poll(() => enviados.at(-1))
    .toMatchObject(['aparatos:papel', { lineas: [{ texto: 'Año' }, {}, {}, {}, {}] }]);
});

it('ningún error cruza el puente', async () => {
  const { pedir } = registrar();
  // The getter throws as soon as conexion is read, which imitates a failure in the middle of an
  // operation. The page must get a plain object with a code, not a rejected promise.
  const carga = {
    get conexion() {
      throw new Error('Access denied');
    },
  };
  expect(await pedir('aparatos:imprimir', carga)).toEqual({
    ok: false,
    codigo: 'PuertoOcupado',
    detalle: 'Access denied',
  });
});

it('el papel dibujado mide lo que el ticket, nunca menos de 4 cm', () => {
  // Heights are in microns. 10 px is raised to the 40,000 minimum, and NaN, a height that could
  // not be measured, still gives a finite page.
  expect([10, 960, Number.NaN].map(altoDePapel)).toEqual([40_000, 260_000, 164_750]);
});

it.each([
  ['', undefined],
  ['Invalid deviceName provided', 'ImpresoraNoExiste'],
  ['Print job failed', 'NoSePudo'],
])('la ventana que dibuja el ticket siempre se cierra: %j', async (motivo, codigo) => {
  const destruir = vi.fn();
  const opciones = vi.fn();
  class Ventana {
    destroy = destruir;
    isDestroyed = () => false;
    loadURL = async (direccion: string) => void decodeURIComponent(direccion);
    webContents = {
      executeJavaScript: async () => 960,
      print(pedidas: unknown, listo: (bien: boolean, motivo: string) => void) {
        opciones(pedidas);
        // An empty reason means success: '' calls listo(true, ''), and any other text calls
        // listo(false, text).
        listo(!motivo, motivo);
      },
    };
  }
  const ocultas = new Set<BrowserWindow>();
  const dibujar = crearDibujar({ BrowserWindow: Ventana } as unknown as Escritorio, ocultas);
  // The title ends in half of a surrogate pair, which encodeURIComponent rejects with an
  // exception, so drawing has to cope with it. Turning the rejection into a value leaves falla
  // undefined on success, which matches the first row.
  const falla = await dibujar('Láser', 'media letra \ud83d', papelDe('80')).catch((error) => error);
  expect(falla?.codigo).toBe(codigo);
  expect(opciones.mock.lastCall?.[0]).toMatchObject({
    deviceName: 'Láser',
    pageSize: { width: 80_000, height: 260_000 },
  });
  // Checked for success and failure alike: one destroy, and no window left in the hidden set.
  expect([destruir.mock.calls.length, ocultas.size]).toEqual([1, 0]);
});

/*
 * Feeds made-up key presses to the shortcut handler and checks where they lead, which settings
 * they change and which keys stay with the browser. `teclear` sends each press with the current
 * `estado` and `config` and moves a fake clock forward. The pending navigation lives outside these
 * variables, so it is ended after each test.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { CONFIG_INICIAL } from '../../reglas/configuracion/ajustes.datos.ts';
import { navegacionPendiente, terminarNavegacion } from '../navegacion/navegacion.ts';
import { atenderAtajo } from './atenderAtajo.ts';

let config = CONFIG_INICIAL;
const EN_REPOSO = { escribiendo: false, tapada: false, conAsistente: false, ultimaCapa: 0 };
let estado = EN_REPOSO;
/**
 * Keeps rising across tests, so the first key of each one arrives a full second after the last key
 * of the one before.
 */
let hora = 0;
const ir = vi.fn();
const toast = vi.fn();

const teclear = (key: string, { espera = 1000, ...mas }: KeyboardEventInit & { espera?: number } = {}) => {
  const evento = new KeyboardEvent('keydown', { key, cancelable: true, ...mas });
  hora += espera;
  // An event's own timeStamp is read-only, so a property on the instance covers it.
  Object.defineProperty(evento, 'timeStamp', { value: hora });
  atenderAtajo(evento, {
    ...estado,
    config,
    ir,
    toast,
    guardarConfig(seccion, cambios) {
      config = { ...config, [seccion]: { ...config[seccion], ...cambios } };
      return true;
    },
  });
  // True means the handler left the key to the browser; false means it took it.
  return !evento.defaultPrevented;
};

beforeEach(() => {
  config = CONFIG_INICIAL;
  // A copy, because the tests write to `estado` directly.
  estado = { ...EN_REPOSO };
});
afterEach(() => {
  terminarNavegacion();
  vi.clearAllMocks();
});

test('un número solo lleva a su sección, si no se está escribiendo', () => {
  estado.escribiendo = true;
  expect(teclear('8')).toBe(true);
  expect(ir).not.toHaveBeenCalled();
  estado.escribiendo = false;
  expect(teclear('8')).toBe(false);
  expect(ir).toHaveBeenCalledExactlyOnceWith('resumen');
});

test('si la ventana que se pidió no se abrió, su cifra no cambia de sección; la que se aprieta después, sí', () => {
  teclear('F6');
  terminarNavegacion();
  // Digits 120 ms apart right after F6 belong to the window that never opened; the 8 that follows
  // a second later is a new order.
  for (const cifra of '800') teclear(cifra, { espera: 120 });
  expect(ir).not.toHaveBeenCalled();
  teclear('8');
  // Apartar un ticket no abre nada: lo que siga es otra orden.
  teclear('e', { ctrlKey: true });
  teclear('2', { espera: 120 });
  // Y si se abrió y se cerró, también.
  teclear('F4');
  terminarNavegacion();
  // Marks a layer as opened 50 ms after F4, so the 1 that comes at 120 ms changes section.
  estado.ultimaCapa = hora + 50;
  teclear('1', { espera: 120 });
  expect(ir.mock.calls).toEqual([['resumen'], ['fiado'], ['pos']]);
});

test('quien copia de un campo no abre nada, aunque esa tecla sea de un atajo', () => {
  config = { ...config, atajos: { merma: 'Ctrl+C', reabastecer: 'Ctrl+Shift+Izquierda' } };
  const copiarYMarcar = () => [
    teclear('c', { ctrlKey: true }),
    teclear('ArrowLeft', { ctrlKey: true, shiftKey: true }),
  ];
  estado.escribiendo = true;
  // While writing, both combinations stay with the browser, although the settings assign them to
  // shortcuts.
  expect(copiarYMarcar()).toEqual([true, true]);
  expect(navegacionPendiente()).toBeNull();
  estado.escribiendo = false;
  expect(copiarYMarcar()).toEqual([false, false]);
});

test('con algo abierto encima no hay atajos; con el chat, solo los suyos', () => {
  estado.tapada = true;
  teclear('F2');
  estado = { ...estado, tapada: false, conAsistente: true };
  teclear('F2');
  expect(navegacionPendiente()).toBeNull();
  expect(teclear('F1')).toBe(false);
  estado.conAsistente = false;
  teclear('F2');
  expect(navegacionPendiente()).toMatchObject({ modulo: 'inventario', accion: 'nuevo' });
});

test('Ctrl+D tapa y destapa las cifras, una vez por pulsación', () => {
  teclear('d', { ctrlKey: true });
  // A held key repeats; if the repeat counted, the setting would already be off again at the next
  // check.
  teclear('d', { ctrlKey: true, repeat: true });
  expect(config.ui.modoDiscreto).toBe(true);
  teclear('d', { ctrlKey: true });
  expect(config.ui.modoDiscreto).toBe(false);
  expect(toast.mock.calls.flat()).toEqual([
    'Tapar costos y ganancias: encendido',
    'Tapar costos y ganancias: apagado',
  ]);
});

import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { CONFIG_INICIAL } from '../../reglas/configuracion/ajustes.datos.ts';
import { navegacionPendiente, terminarNavegacion } from '../navegacion/navegacion.ts';
import { escucharAtajos, type OpcionesDeAtajos } from './useAtajosDeTeclado.ts';

let config = CONFIG_INICIAL;
let escribiendo = false;
let abierta: string | null = null;
let dejar: () => void;
const ir = vi.fn();
const toast = vi.fn();

const opciones = (): OpcionesDeAtajos => ({
  config,
  ir,
  toast,
  guardarConfig(seccion, cambios) {
    config = { ...config, [seccion]: { ...config[seccion], ...cambios } };
    return true;
  },
  hayCapaAbierta: (...tambien) => abierta === 'scrim' || tambien.some((capa) => capa === abierta),
  esCampoEditable: () => escribiendo,
});

const teclear = (key: string, mas: KeyboardEventInit = {}) =>
  document.body.dispatchEvent(new KeyboardEvent('keydown', { key, bubbles: true, cancelable: true, ...mas }));

beforeEach(() => {
  vi.useFakeTimers();
  config = CONFIG_INICIAL;
  escribiendo = false;
  abierta = null;
  dejar = escucharAtajos(opciones);
});
afterEach(() => {
  dejar();
  terminarNavegacion();
  vi.useRealTimers();
  vi.clearAllMocks();
});

test('un número solo lleva a su sección un momento después, y solo si no se está escribiendo', () => {
  escribiendo = true;
  expect(teclear('8')).toBe(true);
  vi.runAllTimers();
  expect(ir).not.toHaveBeenCalled();

  escribiendo = false;
  expect(teclear('8')).toBe(false);
  vi.advanceTimersByTime(14);
  expect(ir).not.toHaveBeenCalled();
  vi.advanceTimersByTime(1);
  expect(ir).toHaveBeenCalledExactlyOnceWith('resumen');
});

test('quien copia de un campo no abre nada, aunque esa tecla sea de un atajo', () => {
  config = { ...config, atajos: { merma: 'Ctrl+C', reabastecer: 'Ctrl+Shift+Izquierda' } };
  const copiarYMarcar = () => [
    teclear('c', { ctrlKey: true }),
    teclear('ArrowLeft', { ctrlKey: true, shiftKey: true }),
  ];
  escribiendo = true;
  expect(copiarYMarcar()).toEqual([true, true]);
  expect(navegacionPendiente()).toBeNull();
  escribiendo = false;
  expect(copiarYMarcar()).toEqual([false, false]);
});

test.each(['0', '4', '5'])('un código que empieza con %s no cambia de sección', (primero) => {
  // El lector deja pasar el primer dígito y se queda con los demás.
  let vistos = 0;
  const tragar = (evento: Event) => {
    if (vistos++ > 0) evento.stopPropagation();
  };
  window.addEventListener('keydown', tragar, true);
  for (const tecla of [...`${primero}12345678905`, 'Enter']) {
    teclear(tecla);
    vi.advanceTimersByTime(4);
  }
  vi.runAllTimers();
  window.removeEventListener('keydown', tragar, true);
  expect(ir).not.toHaveBeenCalled();
  expect(navegacionPendiente()).toBeNull();
});

test('con algo abierto encima no hay atajos; con el chat, solo los suyos', () => {
  abierta = 'scrim';
  teclear('F2');
  abierta = 'chat-panel';
  teclear('F2');
  expect(navegacionPendiente()).toBeNull();
  expect(teclear('F1')).toBe(false);
  abierta = null;
  teclear('F2');
  expect(navegacionPendiente()).toMatchObject({ modulo: 'inventario', accion: 'nuevo' });
});

test('Ctrl+D tapa y destapa las cifras, una vez por pulsación', () => {
  teclear('d', { ctrlKey: true });
  teclear('d', { ctrlKey: true, repeat: true });
  expect(config.ui.modoDiscreto).toBe(true);
  teclear('d', { ctrlKey: true });
  expect(config.ui.modoDiscreto).toBe(false);
  expect(toast.mock.calls.flat()).toEqual([
    'Tapar costos y ganancias: encendido',
    'Tapar costos y ganancias: apagado',
  ]);
});

/*
 * Checks that keys typed before a requested window shows up are held and later land in the right
 * field. teclear fires them at the focused element and returns the ones that reached the body, so
 * an empty list means they were intercepted. Moving the focus or calling the returned function
 * then settles where they go.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { cuidarTeclas } from './teclasAdelantadas.ts';

beforeEach(() => {
  vi.useFakeTimers();
  document.body.innerHTML =
    '<input type="search"><div role="dialog"><input type="text"></div><div role="dialog"><input type="number"></div>';
});
afterEach(() => {
  // The module keeps its listeners and counter between tests, so waiting timers must fire before
  // the real clock returns.
  vi.runAllTimers();
  vi.useRealTimers();
});

const teclear = (...teclas: string[]) => {
  const pasaron: string[] = [];
  document.body.onkeydown = ({ key }) => void pasaron.push(key);
  for (const key of teclas)
    document.activeElement!.dispatchEvent(
      new KeyboardEvent('keydown', { key, bubbles: true, cancelable: true }),
    );
  return pasaron;
};
const campo = (tipo: string) => document.querySelector<HTMLInputElement>(`[type="${tipo}"]`)!;

it.each([
  ['se escribe entero en lo que se abrió', 'text', ['P', 'a', 'n', ' ', 'x', 'Backspace', '2'], 'Pan 2'],
  ['en un monto solo entran sus cifras, y el Enter no cobra', 'number', ['$', '1', '2', '0', 'Enter'], '120'],
])('lo que se teclea antes de que se vea: %s', async (_, tipo, teclas, queda) => {
  campo('search').focus();
  const pedido = cuidarTeclas();
  expect(teclear(...teclas)).toEqual([]);
  campo(tipo).focus();
  // Held keys are written in a microtask queued on focusin; this await lets it run.
  await Promise.resolve();
  expect(campo(tipo).value).toBe(queda);
  // Con el cursor ahí, las que siguen llegan solas.
  expect(teclear('3', 'Enter')).toEqual(['3', 'Enter']);
  pedido();
});

it('no se escribe en la ventana de antes, aunque la nueva tarde en salir después de su sección', async () => {
  campo('text').focus();
  const pedido = cuidarTeclas();
  expect(teclear('1')).toEqual([]);
  campo('text').blur();
  pedido();
  // No new dialog has the cursor yet, so the release only starts a 300 ms wait and the 2 is held
  // too.
  expect(teclear('2')).toEqual([]);
  campo('number').focus();
  await Promise.resolve();
  expect([campo('text').value, campo('number').value]).toEqual(['', '12']);
});

// A lone 5 is replayed as a command unless puedeMandar is false; three digits are dropped.
it.each([
  [['5'], {}, ['5']],
  [['5'], { puedeMandar: false }, []],
  [['1', '2', '0'], {}, []],
])('si no se abrió nada, de %j (%j) llega %j, y el teclado vuelve a lo de siempre', (teclas, que, llegan) => {
  const pedido = cuidarTeclas(que);
  const pasaron = teclear(...teclas);
  pedido();
  vi.runAllTimers();
  expect(pasaron).toEqual(llegan);
  expect(teclear('1', 'Enter')).toEqual(['1', 'Enter']);
});

it('al llegar a otra sección, la primera letra lleva el cursor a su buscador y las demás la siguen', () => {
  const llegar = cuidarTeclas({ abreVentana: false });
  teclear('c', 'o', 'c', 'a');
  const buscador = campo('search');
  // Set after teclear, which installs its own handler: the replayed c focuses the search box, then
  // the rest is written there.
  document.body.onkeydown = ({ key }) => {
    buscador.focus();
    buscador.value += key;
  };
  llegar();
  expect(buscador.value).toBe('coca');
});

/*
 * Checks what becomes of keys pressed while the guide walks. Each test starts the guard,
 * dispatches keys on the focused element, focuses a field and calls the returned function, which
 * writes whatever is still held. The body handler records keys that get past the guard's capture
 * listener on window.
 */
import { beforeEach, expect, it } from 'vitest';
import { empezarGuia, estadoDeGuia } from '../../state/guia.ts';
import { cuidarTeclas } from './cuidarTeclas.ts';

beforeEach(() => {
  document.body.innerHTML = '<button></button><input type="text"><input type="number">';
});

const esAtajo = ({ key }: KeyboardEvent) => key === 'F4';

const teclear = (...teclas: string[]) => {
  for (const key of teclas)
    document.activeElement!.dispatchEvent(
      new KeyboardEvent('keydown', { key, bubbles: true, cancelable: true }),
    );
};

// In the first row Backspace removes the x from the held text, so "Pan x" becomes "Pan " and the 2
// completes "Pan 2". In the second, the number field filters out "$" and Enter is swallowed,
// leaving 120.
it.each([
  ['se escribe entero en lo que se abrió', 'text', ['P', 'a', 'n', ' ', 'x', 'Backspace', '2'], 'Pan 2'],
  ['en un monto solo entran sus cifras', 'number', ['$', '1', '2', '0', 'Enter'], '120'],
  ['al detenerse se olvida', 'text', ['P', 'a', 'n', 'Escape'], ''],
])('lo que se teclea en el camino: %s', (_, tipo, teclas, queda) => {
  document.querySelector('button')!.focus();
  const apretadas: string[] = [];
  document.body.onkeydown = ({ key }) => void apretadas.push(key);
  const dejar = cuidarTeclas(esAtajo);
  teclear(...teclas);
  const campo = document.querySelector<HTMLInputElement>(`[type="${tipo}"]`)!;
  campo.focus();
  dejar();
  expect(campo.value).toBe(queda);
  expect(apretadas).toEqual([]);
});

it('lo que sigue, ya con el campo abierto, va detrás de lo que se adelantó', () => {
  const dejar = cuidarTeclas(esAtajo);
  teclear('P', 'a');
  const campo = document.querySelector<HTMLInputElement>('[type="text"]')!;
  campo.focus();
  // Synthetic key events insert no text, so this handler types in the browser's place. The guard
  // runs first, in capture, and writes "Pa" before "n" is appended.
  campo.onkeydown = ({ key }) => {
    campo.value += key;
  };
  teclear('n');
  dejar();
  expect(campo.value).toBe('Pan');
});

it('un atajo detiene el camino y llega a su destino, sin lo que se había adelantado', () => {
  const apretadas: string[] = [];
  document.body.onkeydown = ({ key }) => void apretadas.push(key);
  empezarGuia(['Inventario']);
  const dejar = cuidarTeclas(esAtajo);
  teclear('P', 'a', 'F4');
  const campo = document.querySelector<HTMLInputElement>('[type="text"]')!;
  campo.focus();
  dejar();
  expect(apretadas).toEqual(['F4']);
  expect(estadoDeGuia().saliendo).toBe(true);
  expect(campo.value).toBe('');
});

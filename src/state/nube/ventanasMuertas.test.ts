/*
 * Checks that the dead window's Firestore key is renamed inside the program and left alone in a
 * browser.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { despedirVentanasMuertas } from './ventanasMuertas.ts';

afterEach(() => {
  vi.unstubAllGlobals();
  localStorage.clear();
});

test.each([
  ['en el programa', {}, ['firestore_zombie_tienda_abc', 'tarvi.tienda']],
  [
    'en un navegador, que sí abre varias pestañas,',
    undefined,
    ['firestore_clients_tienda_abc', 'tarvi.tienda'],
  ],
])('%s queda así la ventana que murió de golpe', (_, app, quedan) => {
  // An empty object is enough, since only its truthiness is tested; undefined makes the function
  // return early.
  vi.stubGlobal('app', app);
  localStorage.setItem('firestore_clients_tienda_abc', '{"activeTargetIds":[2,4]}');
  localStorage.setItem('tarvi.tienda', 't1');
  despedirVentanasMuertas();
  expect(Object.keys(localStorage).sort()).toEqual(quedan);
});

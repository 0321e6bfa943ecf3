/*
 * Checks that the gap with the cloud's clock is learned, survives a restart and ignores network
 * delay; each opening resets the modules so that the gap is read again from localStorage.
 */
import { beforeEach, expect, test, vi } from 'vitest';

const HORA = 3_600_000;
let reloj: typeof import('./reloj.ts');

const abrir = async () => {
  vi.resetModules();
  reloj = await import('./reloj.ts');
};
const seVe = () => Math.round((reloj.ahoraEnLaNube() - Date.now()) / 1000);

beforeEach(async () => {
  localStorage.clear();
  await abrir();
});

test('una computadora con la hora mal la aprende de la nube y la recuerda sin internet', async () => {
  const ahora = Date.now();
  reloj.aprenderLaHora(ahora + 3 * HORA, ahora - 100, ahora + 100);
  expect(seVe()).toBe(3 * 3600);
  await abrir();
  expect(seVe()).toBe(3 * 3600);
  reloj.aprenderLaHora(ahora, ahora - 100, ahora + 100);
  expect(seVe()).toBe(0);
});

test('lo que tardó la respuesta no cuenta como diferencia de relojes', () => {
  const ahora = Date.now();
  // The midpoint gives 29 − 15 = 14 s, within the 17 s of doubt, so nothing is learned.
  reloj.aprenderLaHora(ahora + 29_000, ahora, ahora + 30_000);
  reloj.aprenderLaHora(ahora + 1_500, ahora, ahora);
  expect(seVe()).toBe(0);
});

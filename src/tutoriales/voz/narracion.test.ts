/*
 * Checks how long a phrase lasts with and without a recording, and how pausing, cutting and a
 * failed playback change that. The clock is fake and `play` and `pause` are spies, so no sound or
 * real waiting is involved. The recordings list is stubbed before any test because the module
 * keeps its first answer for the whole run. Pausing takes two moves, the shared tutorial state and
 * the voice itself, and `pausar` makes both.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { ponerEstadoTutorial } from '../../state/tutorial/tutorial.ts';
import { duracionDeFrase, huellaDeTexto, idDeClip } from './grabaciones.ts';
import { cortarFrase, narrarFrase, pausarVoz, seguirVoz } from './narracion.ts';

const GRABADA = 'Esta frase sí tiene grabación.';
/**
 * Its 29 characters at 14.5 per second give exactly 2000 ms.
 */
const SIN_GRABAR = 'Y esta, que es de veintinueve';

// La lista se pide una sola vez.
vi.stubGlobal('fetch', async () =>
  Response.json({ audios: { [idDeClip(GRABADA)]: { archivo: 'a.ogg', ms: 9000 }, rota: 7 } }),
);

const play = vi.spyOn(HTMLMediaElement.prototype, 'play');
const pause = vi.spyOn(HTMLMediaElement.prototype, 'pause');
let reproductor: HTMLMediaElement;

beforeEach(() => {
  vi.useFakeTimers();
  // The player is private to the module, so the spy keeps `this` to let a test fire `onended` by
  // hand.
  play.mockReset().mockImplementation(function (this: HTMLMediaElement) {
    reproductor = this;
    return Promise.resolve();
  });
  pause.mockReset().mockReturnValue();
});
afterEach(() => {
  ponerEstadoTutorial({ pausado: false });
  vi.useRealTimers();
});

/** Empieza la frase y contesta cómo saber si ya acabó. */
async function decir(frase: string): Promise<() => boolean> {
  let dicha = false;
  void narrarFrase(frase).then(() => {
    dicha = true;
  });
  // Advancing zero milliseconds still runs pending promises, so the list is read and the phrase
  // has started when this returns.
  await pasar(0);
  return () => dicha;
}
const pasar = (ms: number) => vi.advanceTimersByTimeAsync(ms);
const pausar = (pausado: boolean) => {
  ponerEstadoTutorial({ pausado });
  if (pausado) pausarVoz();
  else seguirVoz();
};

it('cada grabación se llama como su frase, con la "ñ" de una sola letra', () => {
  expect(huellaDeTexto('abc')).toBe('1a47e90bbdd5594d');
  expect(huellaDeTexto('año')).toBe('17a9e81890791ede');
  expect(idDeClip(' Hola \n a  todos')).toBe(idDeClip('Hola a todos'));
});

it.each([
  [GRABADA, 9000],
  [SIN_GRABAR, 2000],
  ['Hola.', 1200],
])('«%s» dura %d ms', async (frase, ms) => {
  expect(await duracionDeFrase(frase)).toBe(ms);
});

it('una frase sin grabar dura lo que se tarda en leerla, y en pausa no termina', async () => {
  const acabo = await decir(SIN_GRABAR);
  pausar(true);
  await pasar(60_000);
  expect(acabo()).toBe(false);
  pausar(false);
  // A paused phrase looks again every 200 ms, so resuming takes up to 200 to be noticed, plus the
  // 260 of silence between phrases.
  await pasar(200 + 260);
  expect(acabo()).toBe(true);
  expect(play).not.toHaveBeenCalled();
});

it('una grabación se detiene en la pausa, sigue donde iba y termina cuando termina', async () => {
  const acabo = await decir(GRABADA);
  pausar(true);
  pausar(false);
  expect(play).toHaveBeenCalledTimes(2);
  await pasar(60_000);
  expect(acabo()).toBe(false);
  reproductor.onended?.(new Event('ended'));
  await pasar(260);
  expect(acabo()).toBe(true);
});

it('si la grabación no suena, la frase sigue por tiempo', async () => {
  play.mockRejectedValue(new Error('Sin bocinas.'));
  const acabo = await decir(GRABADA);
  // The phrase has 30 characters: 30 / 14.5 gives 2069 ms, which 2100 covers.
  await pasar(2100 + 260);
  expect(acabo()).toBe(true);
});

it('al adelantar, la grabación que se cortó no vuelve a oírse', async () => {
  await decir(GRABADA);
  cortarFrase();
  await pasar(260);
  await decir(SIN_GRABAR);
  play.mockClear();
  pausar(true);
  pausar(false);
  expect(play).not.toHaveBeenCalled();
  // Lets the second phrase run out (2000 + 260 ms) before the fake clock is removed.
  await pasar(5000);
});

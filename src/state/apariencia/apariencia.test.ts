/*
 * Pins the rules behind the appearance settings: how saved preferences are repaired and turned
 * into the effects in force, and how slow frames add up to sustained slowness. The functions under
 * test take their data as arguments, and the cases that hinge on time pass fixed instants.
 */
import { describe, expect, it } from 'vitest';
import { anotarFin, esCuadroLento, esLentitudSostenida } from './lentitud.ts';
import { efectosVigentes, elegirAspecto, normalizarRendimiento } from './rendimientoVivo.ts';

const AHORA = 1_700_000_000_000;
/**
 * Written out instead of importing SILENCIO_MAXIMO_MS, so a change to that limit shows up here.
 */
const SIETE_DIAS = 604_800_000;

describe('preferencias de apariencia', () => {
  it.each([
    ['nada guardado', null, { aspecto: 'sistema', animaciones: true, sombras: true, vidrio: false }],
    [
      'texto en vez de banderas',
      { animaciones: 'false', vidrio: 'true' },
      { animaciones: false, vidrio: true },
    ],
    [
      'todo apagado es el aspecto ligero',
      { animaciones: 'false', vidrio: false, sombras: false },
      { aspecto: 'esencial' },
    ],
    [
      'un aspecto que no existe',
      { aspecto: 'neon', silenciadoHasta: 'mañana' },
      { aspecto: 'sistema', silenciadoHasta: 0 },
    ],
    [
      'un silencio de un mes dura una semana',
      { silenciadoHasta: AHORA + 5 * SIETE_DIAS },
      { silenciadoHasta: AHORA + SIETE_DIAS },
    ],
    ['una lista no son preferencias', ['esencial'], { aspecto: 'sistema' }],
  ])('%s', (_, guardado, esperado) => {
    expect(normalizarRendimiento(guardado, AHORA)).toMatchObject(esperado);
  });

  it('un aspecto ligero apaga los efectos sin olvidar cuáles había', () => {
    const ultra = elegirAspecto(normalizarRendimiento({ vidrio: true }), 'ultra');
    // The second argument forces the glass on, and the light aspect still wins. The flags
    // themselves stay in the preferences, which is how the return to 'sistema' gets the glass
    // back.
    expect(efectosVigentes(ultra, true)).toEqual({ animaciones: false, sombras: false, vidrio: false });
    expect(efectosVigentes(elegirAspecto(ultra, 'sistema'))).toMatchObject({
      animaciones: true,
      vidrio: true,
    });
  });

  it('volver al aspecto completo con todo apagado enciende movimiento y sombras', () => {
    const plano = normalizarRendimiento({ animaciones: false, sombras: false, vidrio: false });
    expect(elegirAspecto(plano, 'sistema')).toMatchObject({
      animaciones: true,
      sombras: true,
      vidrio: false,
    });
  });
});

describe('lentitud', () => {
  // Painting takes 80 ms, from 20 to 100. Scripts of 90 ms outweigh it, and a duration of exactly
  // 1000 / 30 sits on the limit, which doesn't count as slow.
  const cuadro = { startTime: 0, duration: 100, renderStart: 20 };

  it.each([
    ['tardó pintando', cuadro, true],
    ['tardó pensando', { ...cuadro, scripts: [{ duration: 90 }] }, false],
    ['apenas perdió un cuadro', { ...cuadro, duration: 1000 / 30 }, false],
    ['no llegó a pintar', { ...cuadro, renderStart: 0 }, false],
  ])('%s', (_, largo, lento) => {
    expect(esCuadroLento(largo)).toBe(lento);
  });

  it('hacen falta tres tropiezos en tres minutos distintos, y los del arranque no cuentan', () => {
    const alMinuto = (minuto: number) => [1, 2, 3].map((s) => minuto * 60_000 + s * 1000);
    const juntar = (...fines: number[]) => fines.reduce(anotarFin, [] as readonly number[]);
    const lento = [...alMinuto(2), ...alMinuto(5), ...alMinuto(9)];
    expect(esLentitudSostenida(juntar(...lento), 10 * 60_000)).toBe(true);
    // Without its first entry, minute 2 keeps two stumbles and falls short of three, leaving two
    // slow minutes.
    expect(esLentitudSostenida(juntar(...lento.slice(1)), 10 * 60_000)).toBe(false);
    // The ends at 1, 2 and 3 seconds fall inside the 45-second warm-up, so anotarFin drops them.
    expect(esLentitudSostenida(juntar(...alMinuto(0), ...lento.slice(3)), 10 * 60_000)).toBe(false);
    // At minute 14 the ten-minute window starts at minute 4, so minute 2 no longer counts.
    expect(esLentitudSostenida(juntar(...lento), 14 * 60_000)).toBe(false);
  });
});

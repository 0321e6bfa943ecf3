/*
 * Pins down how progress is stored per person and which steps a tour is built from. The storage
 * cases write through `anotarProgreso` or straight into localStorage and read back with
 * `progresoDe`, so the store is emptied before each case. The last table compares whole tours, so
 * the order of welcome, section and closing steps counts too.
 */
import { beforeEach, expect, it } from 'vitest';
import {
  anotarProgreso,
  armarTour,
  CLAVE_PROGRESO,
  heredarProgreso,
  progresoDe,
  vistoPor,
} from './progreso.ts';
import { CIERRE_DE_TOUR, CIERRE_PRIMER_TOUR, PASOS_DE_BIENVENIDA } from './recorridos/bienvenida.ts';
import { TOUR_POS } from './recorridos/pos.ts';

beforeEach(() => localStorage.clear());

it('cada persona lleva su cuenta', () => {
  anotarProgreso('dueno', { intro: true, vistos: { pos: true } });
  anotarProgreso('dueno', { vistos: { fiado: true } });
  expect(progresoDe('dueno')).toEqual({ intro: true, vistos: { pos: true, fiado: true } });
  expect(vistoPor('beto', 'pos')).toBe(false);
});

it('al poner contraseñas, el dueño no vuelve a oír lo que ya oyó; el siguiente dueño sí', () => {
  const oido = { intro: true, vistos: { pos: true } };
  anotarProgreso('dueno', oido);
  // Order decides the result: lupita takes the copy and `dueno` gets its `heredado` flag, so
  // beto's call returns early.
  for (const perfil of ['lupita', 'beto']) heredarProgreso(perfil);
  expect(progresoDe('lupita')).toEqual(oido);
  expect(progresoDe('beto')).toEqual({ intro: false, vistos: {} });
});

// In the third text, "sí" is not `true` and 3 is no record, so both fields fall back.
it.each(['{"dueno":', '[]', '{"dueno":{"intro":"sí","vistos":3}}'])(
  'con %s guardado, nadie ha oído nada',
  (guardado) => {
    localStorage.setItem(CLAVE_PROGRESO, guardado);
    expect(progresoDe('dueno')).toEqual({ intro: false, vistos: {} });
  },
);

const { pasos } = TOUR_POS;
it.each([
  [
    'el primero',
    { repetir: false, primero: true },
    'Bienvenido a Tarvi',
    [...PASOS_DE_BIENVENIDA, ...pasos, ...CIERRE_PRIMER_TOUR],
  ],
  [
    'los que siguen',
    { repetir: false, primero: false },
    'Tutorial · Punto de venta',
    [...pasos, ...CIERRE_DE_TOUR],
  ],
  ['el que se pide', { repetir: true, primero: false }, 'Tutorial · Punto de venta', pasos],
])('%s', async (_cual, opciones, titulo, esperados) => {
  expect(await armarTour('pos', opciones)).toEqual({ id: 'pos', titulo, pasos: esperados });
});

/*
 * Checks that a copy written in parts reads back as the same store data, and that reading
 * tolerates some damage but rejects the rest. Most cases go through both directions, writing with
 * partesDeRespaldo and joining the parts before validarRespaldo; the nesting case builds its text
 * by hand to control the depth.
 */
import { expect, it } from 'vitest';
import type { Producto } from '../../base/tipos/catalogo.ts';
import { type DatosRespaldados, partesDeRespaldo, validarRespaldo } from './respaldo.ts';

it('una copia escrita por partes se lee completa', () => {
  const cuantos = (n: number) => Array.from({ length: n }, (_, i) => i);
  // Enough products and days to make many parts. The undefined field disappears in JSON, and
  // toEqual treats a missing field and an undefined one as equal.
  const datos = {
    config: { identidad: { negocio: 'La "Esquina"' } },
    productos: cuantos(41).map((i) => ({ id: `p${i}`, nombre: 'Arroz', fijo: undefined }) as Producto),
    ventas: [],
    resumenes: Object.fromEntries(cuantos(21).map((i) => [`2026-01-${i}`, { tickets: i }])),
  } as unknown as DatosRespaldados;
  const partes = [...partesDeRespaldo({ tiendaId: 't1', datos, ahora: new Date(2026, 0, 1) })];
  // No part may reach half of the text, which would fail if a whole large collection were written
  // in one go.
  expect(Math.max(...partes.map((parte) => parte.length))).toBeLessThan(partes.join('').length / 2);
  // The name comes back blank even though the configuration has one, because it is read from the
  // header and none was passed when writing.
  expect(validarRespaldo(partes.join(''), { tiendaId: 't1' })).toEqual({
    ok: true,
    respaldo: { tiendaId: 't1', negocio: '', creado: new Date(2026, 0, 1), ventasDesde: null, datos },
  });
});

it.each([
  ['listas', '[', ']'],
  ['registros', '{"a":', '}'],
])('una copia con miles de %s, una dentro de otra, está dañada', (_, abre, cierra) => {
  // Builds the nesting inside a product field. Five levels fit within the reader's limit; 20,000
  // exceed it, and the reader must answer 'Danado' instead of overflowing the stack.
  const copia = (niveles: number) =>
    `{"formato":"tarvi-respaldo","version":1,"creado":"2026-01-01","datos":{"config":{},"productos":[{"id":"p","x":${abre.repeat(niveles)}1${cierra.repeat(niveles)}}]}}`;
  expect(validarRespaldo(copia(5)).ok).toBe(true);
  expect(validarRespaldo(copia(20_000))).toEqual({ ok: false, codigo: 'Danado' });
});

it('de una copia con registros dañados vuelve todo lo demás', () => {
  const hora = new Date(2026, 0, 1);
  const buena = { id: 'v1', hora, lineas: [], pagos: [] };
  // One good sale sits beside one with an unreadable time and one without lines, and one good day
  // beside two malformed ones. The drawer has a start that is not a date.
  const datos = {
    config: {},
    productos: [],
    ventas: [buena, { ...buena, id: 'v2', hora: 'ayer' }, { ...buena, id: 'v3', lineas: undefined }],
    resumenes: { '2026-01-01': { tickets: 1 }, '2026-01-02': { productos: 'x' }, '2026-01-03': null },
    caja: { abierta: true, desde: 'ayer' },
  } as unknown as DatosRespaldados;
  const copia = validarRespaldo([...partesDeRespaldo({ datos, ahora: hora })].join(''));
  // Damaged sales and days drop out one by one, while the drawer, being a single record, is left
  // out whole.
  expect(copia.ok && copia.respaldo.datos).toEqual({
    config: {},
    productos: [],
    ventas: [buena],
    resumenes: { '2026-01-01': { tickets: 1 } },
  });
});

it('una copia solo lleva lo de la tienda, también la que se hizo sin saberlo', () => {
  // Marks are placed at the top of each record. The '__mia' keys lie deeper, as the store's own
  // data, and must survive.
  const tienda = (marca: object) => ({
    productos: [{ ...marca, id: 'p1', nombre: 'Arroz' }],
    resumenes: { '2026-01-01': { ...marca, categorias: { __mia: 3 } } },
    caja: { ...marca, abierta: false },
    config: { ...marca, identidad: { __mia: 'x' } },
  });
  const datos = tienda({ __hora: 1, __deOtraVersion: 2 }) as unknown as DatosRespaldados;
  const escrita = [...partesDeRespaldo({ datos, ahora: new Date() })].join('');
  expect(JSON.parse(escrita).datos).toEqual(tienda({}));
  // Puts the marked data back into the finished copy, so this checks that reading removes marks by
  // itself, without relying on the writer having done so.
  const leida = validarRespaldo(JSON.stringify({ ...JSON.parse(escrita), datos }));
  expect(leida.ok && leida.respaldo.datos).toEqual(tienda({}));
});

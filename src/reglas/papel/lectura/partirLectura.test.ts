/*
 * Feeds raw answers to partirLectura and compares the whole result, so an unexpected note fails
 * just like a missing one. A table covers the shapes a line can take, and a separate test covers
 * the limits.
 */
import { expect, it } from 'vitest';
import { acortarTexto, partirLectura } from './partirLectura.ts';

const nota = (clase: string, titulo: string, texto: string) => ({ clase, titulo, texto });
/**
 * Longer than both the 320 of a note and the 700 of loose text, so it gets cut in either place.
 */
const larga = 'x'.repeat(900);

it.each([
  [
    'una etiqueta con título',
    'RIESGO: Fiado | Creció mucho.',
    '',
    [nota('riesgo', 'Fiado', 'Creció mucho.')],
  ],
  [
    'otros signos',
    ' Oportunidad – Refrescos — Se acaban.',
    '',
    [nota('hallazgo', 'Refrescos', 'Se acaban.')],
  ],
  ['una viñeta sin título', '• acción: Pide arroz.', '', [nota('accion', '', 'Pide arroz.')]],
  [
    'dos panoramas y una cifra rota',
    'PANORAMA: Uno.\r\n\nPANORAMA: Dos.\nPANORAMA: NaN pesos',
    'Uno. Dos.',
    [],
  ],
  [
    'adornos de un modelo',
    '## Resumen\n- **RIESGO:** <b>Caja</b> | Faltó `$5`, menos de < 1%.',
    '',
    [nota('riesgo', 'Caja', 'Faltó $5, menos de < 1%.')],
  ],
  ['texto corrido', 'Fue un buen mes.\nSigue así.', 'Fue un buen mes. Sigue así.', []],
  ['texto corrido sin fin', larga, `${'x'.repeat(699)}…`, []],
  [
    'un título demasiado largo',
    `ACCION: ${'x'.repeat(71)}| y`,
    '',
    [nota('accion', '', `${'x'.repeat(71)}| y`)],
  ],
  ['un título sin nada más', 'RIESGO: Fiado |\nPANORAMA: Bien.', 'Bien.', []],
  ['basura', 'undefined', '', []],
])('entiende %s', (_, respuesta, panorama, bloques) => {
  expect(partirLectura(respuesta)).toEqual({ panorama, bloques });
});

it('lleva a lo más seis notas, y ninguna pasa de su largo', () => {
  // Seventy characters is the longest title the split by "|" accepts. The seven lines together
  // stay under the limit for the whole answer, so it is the limit on notes that drops the seventh.
  const { bloques } = partirLectura(`RIESGO: ${'t'.repeat(70)}| ${larga}\n`.repeat(7));
  expect(bloques).toHaveLength(6);
  // The ellipsis counts toward the limit: 63 + 1 = 64 and 319 + 1 = 320.
  expect(bloques[0]).toEqual(nota('riesgo', `${'t'.repeat(63)}…`, `${'x'.repeat(319)}…`));
  // The double space collapses first; the cut then leaves "uno " and its trailing space is trimmed
  // before the ellipsis.
  expect(acortarTexto('uno  dos tres', 5)).toBe('uno…');
});

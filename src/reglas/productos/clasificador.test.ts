/*
 * Checks which key, confidence and base unit a product name yields, which names yield null, and
 * how an incomplete archetype is filled in.
 */
import { expect, it } from 'vitest';
import { clasificarPorNombre, normalizarArquetipo } from './clasificador.ts';

// Confidence follows key length: papa scores 4, below the 5 needed for alta, while papas reaches
// it.
it.each([
  ['Coca-Cola 2L', 'coca cola', 'alta', 'pieza'],
  ['Queso Oaxaca', 'oaxaca', 'alta', 'kilo'],
  ['Refrescos surtidos', 'refresco', 'alta', 'pieza'],
  ['Gitomate saladet', 'jitomate', 'alta', 'kilo'],
  ['Papa blanca', 'papa', 'media', 'kilo'],
  ['Papas adobadas', 'papas', 'alta', 'pieza'],
])('%s se reconoce por «%s»', (nombre, porQue, confianza, base) => {
  expect(clasificarPorNombre(nombre)).toMatchObject({ porQue, confianza, base });
});

it.each(['', '¡¿...!?', 'Xyz 123'])('de «%s» no propone nada', (nombre) => {
  expect(clasificarPorNombre(nombre)).toBeNull();
});

it('a un arquetipo a medias le pone lo que le falta', () => {
  // unidad_entera isn't allowed for kilo, so it is filtered out and the first permitted mode takes
  // its place.
  expect(normalizarArquetipo({ compra: { unidad: 'costal' }, modos: ['unidad_entera'] })).toMatchObject({
    base: 'kilo',
    compra: { unidad: 'costal', unidadContenido: 'kilo', contiene: null },
    modos: ['peso_exacto'],
    formas: [],
    categoria: null,
  });
});

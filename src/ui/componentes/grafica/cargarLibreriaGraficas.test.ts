/*
 * Loads the real chart library and checks that a title comes out in the SVG text.
 */
import { expect, it } from 'vitest';
import { cargarLibreriaGraficas } from './cargarLibreriaGraficas.ts';

it('la librería llega lista para dibujar', async () => {
  const { init } = await cargarLibreriaGraficas();
  // The size is given because a detached div has no layout to measure.
  const grafica = init(document.createElement('div'), null, { renderer: 'svg', width: 200, height: 100 });
  grafica.setOption({ title: { text: 'Ventas' } });
  expect(grafica.renderToSVGString()).toContain('Ventas');
  grafica.dispose();
});

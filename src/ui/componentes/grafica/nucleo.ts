import { getInstanceByDom, init, setPlatformAPI, use } from 'echarts/core';
import { SVGRenderer } from 'echarts/renderers';

use([SVGRenderer]);

/** Con él mide la librería el alto de un renglón: es tan ancho como alto en cualquier letra. */
const CUADRADO = '国';
const MEDIDA_DE_LETRA = /([\d.]+)px/;
const MEDIDA_UNICA = 100;

// Estrenar cada medida de una letra le cuesta al navegador más que dibujar. El ancho crece parejo con ella: basta una.
const lienzo = document.createElement('canvas').getContext('2d');
if (lienzo) {
  setPlatformAPI({
    measureText(texto, letra = '12px sans-serif') {
      const medida = Number(MEDIDA_DE_LETRA.exec(letra)?.[1]);
      if (texto === CUADRADO && medida) return { width: medida };
      lienzo.font = letra.replace(MEDIDA_DE_LETRA, `${MEDIDA_UNICA}px`);
      const { width } = lienzo.measureText(texto);
      return { width: medida ? (width * medida) / MEDIDA_UNICA : width };
    },
  });
}

export { getInstanceByDom, init, use };

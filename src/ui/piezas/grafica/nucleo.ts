import { getInstanceByDom, init, setPlatformAPI, use } from 'echarts/core';
import { SVGRenderer } from 'echarts/renderers';

use([SVGRenderer]);

/** Con él mide la librería el alto de un renglón: es tan ancho como alto en cualquier letra. */
const CUADRADO = '国';
const ALTO_DE_LETRA = /([\d.]+)px/;

// Preguntárselo al navegador cuesta más que dibujar: busca en todo el sistema una letra que lo tenga.
const lienzo = document.createElement('canvas').getContext('2d');
if (lienzo) {
  setPlatformAPI({
    measureText(texto, letra = '12px sans-serif') {
      const alto = texto === CUADRADO && ALTO_DE_LETRA.exec(letra);
      if (alto) return { width: Number(alto[1]) };
      lienzo.font = letra;
      return lienzo.measureText(texto);
    },
  });
}

export { getInstanceByDom, init, use };

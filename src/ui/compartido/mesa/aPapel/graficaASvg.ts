import type { LibreriaGraficas } from '../../../componentes/grafica/cargarLibreriaGraficas.ts';
import type { OpcionGrafica } from '../../../componentes/grafica/opcion.ts';

/** La gráfica como texto SVG, sin ventana. */
export function graficaASvg(
  libreria: Pick<LibreriaGraficas, 'init'>,
  opcion: OpcionGrafica,
  ancho: number,
  alto: number,
): string {
  const grafica = libreria.init(null, null, { renderer: 'svg', ssr: true, width: ancho, height: alto });
  try {
    grafica.setOption({ ...opcion, animation: false });
    return conMedidas(conLetraEntera(grafica.renderToSVGString()), ancho, alto);
  } finally {
    grafica.dispose();
  }
}

/** Una letra con comillas dobles en su nombre cerraría el atributo a la mitad. */
const conLetraEntera = (svg: string): string =>
  svg.replace(/font-family:[^;]*/g, (letra) => letra.replaceAll('"', "'"));

const DONDE_SE_DICEN = 400;

/** Sin ellas la hoja no puede cambiarla de tamaño. */
const conMedidas = (svg: string, ancho: number, alto: number): string =>
  /viewBox=/i.test(svg.slice(0, DONDE_SE_DICEN))
    ? svg
    : svg.replace(/<svg/i, (etiqueta) => `${etiqueta} viewBox="0 0 ${ancho} ${alto}"`);

/*
 * Builds a single series of bars in which each bar carries its raw number for the scale and its
 * formatted text for the label. One flag taken from the view sets the orientation and swaps axes,
 * margins, label side and rounded corners together. Only the bar in the last position gets the
 * accent gradient, so the input must arrive in chronological order.
 */
import { formatearValor } from '../../../../reglas/piezas/formatos.ts';
import {
  type ArmarOpcion,
  degradado,
  ejeDeColumnas,
  ejeDeNombres,
  ejeEscondido,
  esquinas,
  estiloLetrero,
  margenes,
  opcionesBase,
  orillaDeCifras,
  pistasPorCategoria,
  verTexto,
} from './base.ts';

/** La misma cifra en varios periodos; el último es el actual. */
export const opcionComparacion: ArmarOpcion<'comparacion'> = (
  { barras, vista, formato, etiqueta = 'Cifra' },
  paleta,
  sinAnimacion,
) => {
  const horizontal = vista === 'barras';
  const nombres = barras.map((barra) => barra.nombre);
  // Kept in the same order as barras, because the data below reads each text back by index.
  const textos = barras.map(({ valor }) => formatearValor(valor, formato));
  // The same axis object serves as x in the horizontal layout and as y in the vertical one.
  const valores = ejeEscondido(barras.map((barra) => barra.valor));
  return {
    ...opcionesBase(paleta, sinAnimacion),
    tooltip: pistasPorCategoria(paleta),
    grid: horizontal ? margenes(8, orillaDeCifras(70, textos), 6, 6) : margenes(8, 8, 24, 4),
    xAxis: horizontal ? valores : ejeDeColumnas(paleta, nombres, 90),
    yAxis: horizontal ? ejeDeNombres(paleta, nombres) : valores,
    series: [
      {
        type: 'bar',
        name: etiqueta,
        barMaxWidth: horizontal ? 18 : 46,
        label: {
          show: true,
          position: horizontal ? 'right' : 'top',
          formatter: verTexto,
          ...estiloLetrero(paleta),
        },
        data: barras.map(({ nombre, valor }, i) => ({
          name: nombre,
          value: valor,
          texto: textos[i],
          itemStyle: {
            color:
              i === barras.length - 1
                ? degradado(paleta, 'acento', { horizontal })
                : paleta.alfa('tenue', 0.4),
            borderRadius: esquinas(4, horizontal, valor),
          },
        })),
      },
    ],
  };
};

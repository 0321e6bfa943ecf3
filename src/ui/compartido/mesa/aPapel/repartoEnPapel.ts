import type { PaletaGrafica } from '../../../../base/tipos/grafica.ts';
import type { OpcionGrafica } from '../../../componentes/grafica/opcion.ts';
import { estiloLetrero, verTexto } from '../opciones/base.ts';
import { tramaDeSerie } from './tramas.ts';

/** Deja lugar alrededor para los nombres. */
const MAS_CHICO = 0.76;

/**
 * En la pantalla, cada parte de un pastel se reconoce por su color en la lista de al lado. En papel lleva su nombre
 * junto, y una trama por si se imprime en blanco y negro.
 */
export function repartoEnPapel(opcion: OpcionGrafica, paleta: PaletaGrafica): OpcionGrafica {
  const [serie] = [opcion.series].flat();
  if (serie?.type !== 'pie') return opcion;
  const [dentro, fuera] = [serie.radius].flat();
  const partes = (serie.data ?? []) as { itemStyle?: object }[];
  const total = [opcion.title].flat()[0];
  return {
    ...opcion,
    title: total && {
      ...total,
      textStyle: { ...total.textStyle, fontSize: Number(total.textStyle?.fontSize) * MAS_CHICO },
    },
    series: [
      {
        ...serie,
        radius: [
          `${Number.parseFloat(String(dentro)) * MAS_CHICO}%`,
          `${Number.parseFloat(String(fuera)) * MAS_CHICO}%`,
        ],
        label: {
          show: true,
          position: 'outside',
          formatter: verTexto,
          ...estiloLetrero(paleta, paleta.texto2, 10),
          lineHeight: 13,
          overflow: 'break',
          bleedMargin: 2,
        },
        labelLine: { show: true, length: 8, length2: 8, lineStyle: { color: paleta.linea2 } },
        data: partes.map((parte, i) => ({
          ...parte,
          itemStyle: { ...parte.itemStyle, decal: tramaDeSerie(i) },
        })),
      },
    ],
  };
}

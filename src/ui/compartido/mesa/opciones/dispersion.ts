import { formatearValor } from '../../../../reglas/piezas/formatos.ts';
import type { PiezaDe } from '../../../../reglas/piezas/tipos.ts';
import {
  type ArmarOpcion,
  ejeValores,
  estiloEtiqueta,
  estiloLetrero,
  margenes,
  opcionesBase,
  pista,
  verTexto,
} from './base.ts';

const PUNTOS_CON_NOMBRE = 24;
/** Los demás se dibujan de un trazo, y más chicos: uno por uno congelarían la ventana. */
const PUNTOS_SUELTOS = 500;
const PUNTO_CHICO = 3;
const BURBUJAS = 150;
const LETRAS = 16;

const recortar = (nombre: string): string =>
  nombre.length > LETRAS ? `${nombre.slice(0, LETRAS - 1)}…` : nombre;

type Puntos = PiezaDe<'dispersion'>['puntos'];

/** Los que van uno por uno y los que van de un trazo. Las burbujas más grandes siempre son de las primeras. */
function repartir(puntos: Puntos, burbujas: boolean): [sueltos: Puntos, juntos: Puntos] {
  if (puntos.length <= PUNTOS_SUELTOS) return [puntos, []];
  if (!burbujas) return [[], puntos];
  const porTamano = [...puntos].sort((a, b) => b.tam - a.tam);
  return [porTamano.slice(0, BURBUJAS), porTamano.slice(BURBUJAS)];
}

/** Cada producto según dos de sus datos. */
export const opcionDispersion: ArmarOpcion<'dispersion'> = (datos, paleta, sinAnimacion) => {
  const { puntos, ejeX, ejeY, mediaX, mediaY } = datos;
  const burbujas = datos.vista === 'burbujas';
  const conNombre = puntos.length <= PUNTOS_CON_NOMBRE;
  const mayorTam = Math.max(1, ...puntos.map((punto) => punto.tam));
  const topeX = Math.max(...puntos.map((punto) => punto.x));
  const valoresX = ejeValores(paleta, ejeX.formato);
  const [sueltos, juntos] = repartir(puntos, burbujas);
  const serie = {
    type: 'scatter' as const,
    symbolSize: 11,
    itemStyle: {
      color: paleta.alfa('acento', burbujas ? 0.45 : 0.8),
      borderColor: paleta.acento,
      borderWidth: 1,
      // La de fábrica también apaga los nombres.
      opacity: 1,
    },
    label: {
      show: conNombre,
      position: 'right' as const,
      formatter: verTexto,
      ...estiloLetrero(paleta, paleta.apoyo, 10),
      textBorderColor: paleta.fondo,
      textBorderWidth: 3,
    },
    labelLayout: { hideOverlap: true },
    tooltip: {
      // Con miles de productos no se escribe de antemano; lo que lee está en los datos y en los ejes.
      formatter: (parametros: unknown) => {
        const { name, value } = parametros as { name: string; value: [number, number] };
        return pista(
          ['', name],
          `${ejeX.etiqueta}: ${formatearValor(value[0], ejeX.formato)}`,
          `${ejeY.etiqueta}: ${formatearValor(value[1], ejeY.formato)}`,
        );
      },
    },
  };
  return {
    ...opcionesBase(paleta, sinAnimacion),
    grid: margenes(8, 16, 28, 26),
    xAxis: {
      ...valoresX,
      splitLine: { show: false },
      axisLine: { show: true, lineStyle: { color: paleta.linea2 } },
      name: ejeX.etiqueta,
      nameLocation: 'middle',
      nameGap: 24,
      nameTextStyle: estiloEtiqueta(paleta),
    },
    yAxis: {
      ...ejeValores(paleta, ejeY.formato),
      name: ejeY.etiqueta,
      nameTextStyle: { ...estiloEtiqueta(paleta), align: 'left' },
    },
    series: [
      {
        ...serie,
        data: sueltos.map(({ nombre, x, y, tam }) => ({
          name: nombre,
          value: [x, y],
          ...(burbujas && { symbolSize: 8 + Math.sqrt(Math.max(0, tam) / mayorTam) * 30 }),
          ...(conNombre && {
            texto: recortar(nombre),
            // Cerca de la orilla el nombre va hacia adentro.
            ...(x > topeX * 0.8 && { label: { position: 'left' as const } }),
          }),
        })),
        markLine: {
          silent: true,
          symbol: 'none',
          label: { show: false },
          lineStyle: { color: paleta.linea2, width: 1, type: 'dashed' },
          data: [{ xAxis: mediaX }, { yAxis: mediaY }],
        },
      },
      ...(juntos.length > 0
        ? [
            {
              ...serie,
              z: 1,
              large: true,
              largeThreshold: 0,
              symbolSize: PUNTO_CHICO,
              data: juntos.map(({ nombre, x, y }) => ({ name: nombre, value: [x, y] })),
            },
          ]
        : []),
    ],
  };
};

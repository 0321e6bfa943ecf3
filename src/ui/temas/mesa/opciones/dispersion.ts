/*
 * Builds the scatter chart option that places each product by two of its figures, with dashed
 * lines at the mean of each axis. The number of points decides the detail: few points carry names,
 * and large sets are drawn in bulk. The bubble view adds a third figure as the size of each point
 * and stays out of bulk drawing, whatever the count.
 */
import { formatearValor } from '../../../../reglas/piezas/formatos.ts';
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

/**
 * Inclusive limit: 24 points still show their names, 25 show none.
 */
const PUNTOS_CON_NOMBRE = 24;
/** De ahí en adelante se dibujan todos de un trazo: uno por uno congelarían la ventana. */
const PUNTOS_SUELTOS = 500;
/**
 * Longest name in characters, counting the ellipsis.
 */
const LETRAS = 16;

/**
 * A name of 16 characters stays whole. One of 17 becomes its first 15 plus the ellipsis, so the
 * result never passes the limit.
 */
const recortar = (nombre: string): string =>
  nombre.length > LETRAS ? `${nombre.slice(0, LETRAS - 1)}…` : nombre;

/** Cada producto según dos de sus datos. */
export const opcionDispersion: ArmarOpcion<'dispersion'> = (datos, paleta, sinAnimacion) => {
  const { puntos, ejeX, ejeY, mediaX, mediaY } = datos;
  const burbujas = datos.vista === 'burbujas';
  const conNombre = puntos.length <= PUNTOS_CON_NOMBRE;
  // The floor of 1 avoids dividing by zero when every size is 0. Diameters go from 8 to 38 by
  // square root: with a largest size of 100, a size of 25 gives 8 + 0.5 × 30 = 23. Negative sizes
  // are drawn as 0.
  const mayorTam = Math.max(1, ...puntos.map((punto) => punto.tam));
  // Decides which side a name goes on. With a largest x of 100, a point at 85 has its name on the
  // left and one at 80 keeps it on the right.
  const topeX = Math.max(...puntos.map((punto) => punto.x));
  const valoresX = ejeValores(paleta, ejeX.formato);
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
        type: 'scatter',
        large: !burbujas && puntos.length > PUNTOS_SUELTOS,
        largeThreshold: PUNTOS_SUELTOS,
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
          position: 'right',
          formatter: verTexto,
          ...estiloLetrero(paleta, paleta.apoyo, 10),
          textBorderColor: paleta.fondo,
          textBorderWidth: 3,
        },
        labelLayout: { hideOverlap: true },
        data: puntos.map(({ nombre, x, y, tam }) => ({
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
        tooltip: {
          // Con miles de productos no se escriben de antemano; los ejes ya están en la opción.
          formatter: (parametros: unknown) => {
            // The pair is the [x, y] written in data above, so index 0 takes the format of the X
            // axis and index 1 that of the Y axis.
            const { name, value } = parametros as { name: string; value: [number, number] };
            return pista(
              ['', name],
              `${ejeX.etiqueta}: ${formatearValor(value[0], ejeX.formato)}`,
              `${ejeY.etiqueta}: ${formatearValor(value[1], ejeY.formato)}`,
            );
          },
        },
      },
    ],
  };
};

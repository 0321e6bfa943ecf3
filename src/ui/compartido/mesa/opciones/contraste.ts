/*
 * Compares groups of figures across periods, either as a radar or as grouped columns. Both shapes
 * draw the indices that come with the data, while the written texts show the real valores in the
 * format of their own group. The radar is used only when the view asks for it and there are at
 * least three groups; in the other cases the columns take over. In both, the last period is the
 * one that stands out.
 */
import type { PaletaGrafica } from '../../../../base/tipos/grafica.ts';
import { formatearEje, formatearValor } from '../../../../reglas/piezas/formatos.ts';
import type { PiezaDe } from '../../../../reglas/piezas/tipos.ts';
import type { OpcionGrafica } from '../../../componentes/grafica/opcion.ts';
import {
  type ArmarOpcion,
  colorDePeriodo,
  degradado,
  ejeDeColumnas,
  esquinas,
  estiloEtiqueta,
  estiloLetrero,
  margenes,
  opcionesBase,
  pista,
  pistasPorCategoria,
  verPista,
  verTexto,
} from './base.ts';

/** Con menos, sería una raya. */
const LADOS_DE_UN_RADAR = 3;

/** Varias cifras en varios periodos, cada una medida contra la mayor de las suyas para que quepan juntas. */
export const opcionContraste: ArmarOpcion<'contraste'> = (datos, paleta, sinAnimacion) => ({
  ...opcionesBase(paleta, sinAnimacion),
  ...(datos.vista === 'radar' && datos.grupos.length >= LADOS_DE_UN_RADAR
    ? radar(datos, paleta)
    : columnas(datos, paleta)),
});

type Armar = (datos: PiezaDe<'contraste'>, paleta: PaletaGrafica) => OpcionGrafica;

/**
 * One polygon per period, with one corner per group. The position of a period picks its entry in
 * indices and valores, so both arrays must follow the order of periodos. Each corner shares the
 * same ceiling of 100, and a missing index is drawn as 0.
 */
const radar: Armar = ({ periodos, grupos }, paleta) => {
  const ultimo = periodos.length - 1;
  return {
    radar: {
      indicator: grupos.map(({ etiqueta }) => ({ name: etiqueta ?? '', max: 100 })),
      radius: '66%',
      center: ['50%', '54%'],
      splitNumber: 3,
      splitLine: { lineStyle: { color: paleta.alfa('linea', 0.35) } },
      splitArea: { show: false },
      axisLine: { lineStyle: { color: paleta.linea } },
      axisName: estiloLetrero(paleta, paleta.texto2),
    },
    series: [
      {
        type: 'radar',
        symbolSize: 5,
        data: periodos.map((periodo, p) => {
          // Line, points and hover mark share this color. Only the last period is solid and
          // filled, so the polygons can still be told apart where they overlap.
          const color = colorDePeriodo(paleta, p, ultimo);
          return {
            name: periodo,
            value: grupos.map(({ indices }) => indices[p] ?? 0),
            pista: pista(
              ['', periodo],
              ...grupos.map(
                ({ etiqueta, valores, formato }) => `${etiqueta}: ${formatearValor(valores[p], formato)}`,
              ),
            ),
            itemStyle: { color },
            lineStyle: { color, width: p === ultimo ? 2 : 1.5, type: p === ultimo ? 'solid' : 'dashed' },
            areaStyle: p === ultimo ? { color: paleta.alfa('acento', 0.18) } : undefined,
          };
        }),
      },
    ],
  };
};

/**
 * One series per period with one entry per group, so the library sets the periods side by side
 * inside each group. Height comes from indices and text from valores: with valores 50 and 200 and
 * indices 25 and 100, the columns rise to 25 and 100 but are labelled with the formatted 50 and
 * 200. The scale ends at 118 to leave room for the label over a column of 100. Two periods open
 * their labels sideways, three or more turn them upright, and a single one needs neither.
 */
const columnas: Armar = ({ periodos, grupos }, paleta) => {
  const ultimo = periodos.length - 1;
  const eje = ejeDeColumnas(
    paleta,
    grupos.map(({ etiqueta }) => etiqueta ?? ''),
    60,
  );
  return {
    tooltip: { ...pistasPorCategoria(paleta), formatter: pistaDelGrupo },
    grid: margenes(8, 8, periodos.length > 2 ? 34 : 26, 4),
    // Son nombres cortos y conocidos: mejor en dos renglones que cortados.
    xAxis: { ...eje, axisLabel: { ...eje.axisLabel, overflow: 'break', lineHeight: 12 } },
    yAxis: { type: 'value', show: false, min: 0, max: 118 },
    series: periodos.map((periodo, p) => ({
      type: 'bar',
      name: periodo,
      barMaxWidth: 26,
      barGap: '18%',
      itemStyle: {
        color: p === ultimo ? degradado(paleta, 'acento') : colorDePeriodo(paleta, p, ultimo),
        borderRadius: esquinas(3, false),
      },
      label: {
        show: true,
        position: 'top',
        formatter: verTexto,
        ...estiloEtiqueta(paleta),
        fontSize: 10,
        color: p === ultimo ? paleta.texto : paleta.apoyo,
        ...(periodos.length === 2 ? LADOS[p] : periodos.length > 2 && DE_PIE),
      },
      data: grupos.map(({ etiqueta, formato, valores, indices }) => ({
        name: etiqueta ?? '',
        value: indices[p] ?? 0,
        texto: formatearEje(valores[p], formato),
        // Todas las columnas del grupo traen la pista completa: se lee la de cualquiera.
        pista: pista(
          ['', etiqueta ?? ''],
          ...periodos.map((nombre, i) => `${nombre}: ${formatearValor(valores[i], formato)}`),
        ),
      })),
    })),
  };
};

/**
 * With an axis trigger the library passes an array with one entry per series, otherwise a single
 * object; both forms are accepted.
 */
const pistaDelGrupo = (parametros: unknown): string =>
  verPista(Array.isArray(parametros) ? parametros[0] : parametros);

/** Con tres o más no hay lado libre: cada cifra sube sobre su columna. */
const DE_PIE = { rotate: 90, align: 'left', verticalAlign: 'middle' } as const;

/** Con dos columnas juntas, cada cifra se abre hacia su lado y no se enciman. */
const LADOS: { align: 'left' | 'right'; offset: number[] }[] = [
  { align: 'right', offset: [12, 0] },
  { align: 'left', offset: [-12, 0] },
];

/*
 * Builds a calendar heat map where each day is coloured by its value, and works out the size it
 * needs. The number of days decides everything: short calendars use large cells of fixed width,
 * long ones small cells that stretch to the space available. ladoCelda and anchoDeCalendario rest
 * on the same constants as the option, so measures and drawing must change together.
 */
import { deClaveDia } from '../../../../base/fechas.ts';
import { fechaHoyLarga } from '../../../../base/formatos.ts';
import { formatearValor } from '../../../../reglas/piezas/formatos.ts';
import type { PiezaDe } from '../../../../reglas/piezas/tipos.ts';
import { type ArmarOpcion, estiloEtiqueta, opcionesBase, pista } from './base.ts';
import { escalaDeColor } from './calor.ts';

export const MESES_CALENDARIO = [
  'Ene',
  'Feb',
  'Mar',
  'Abr',
  'May',
  'Jun',
  'Jul',
  'Ago',
  'Sep',
  'Oct',
  'Nov',
  'Dic',
];
/**
 * Sunday goes first because the library reads names in that order; firstDay: 1 is what puts Monday
 * on top.
 */
const DIAS = ['D', 'L', 'M', 'M', 'J', 'V', 'S'];

/**
 * 62 days still count as short; 63 do not.
 */
const DIAS_EN_GRANDE = 62;
const CELDA_GRANDE = 22;
const CELDA_CHICA = 11;
const ANCHO_DE_SEMANA = CELDA_GRANDE + 12;

type Dias = Pick<PiezaDe<'calendario'>, 'dias'>;

export const esCalendarioCorto = ({ dias }: Dias): boolean => dias.length <= DIAS_EN_GRANDE;

/** Cuánto mide de alto cada día. */
export const ladoCelda = (datos: Dias): number => (esCalendarioCorto(datos) ? CELDA_GRANDE : CELDA_CHICA);

/** Lo que mide de ancho un calendario corto: solo sus semanas. */
export function anchoDeCalendario({ desde, dias }: Pick<PiezaDe<'calendario'>, 'desde' | 'dias'>): number {
  // getDay gives 0 for Sunday; this shift makes Monday 0 and Sunday 6, the blank days before the
  // first one.
  const antesDelPrimero = (deClaveDia(desde).getDay() + 6) % 7;
  // Starting on a Wednesday with 31 days: 2 + 31 fill 5 weeks, so 5 × 34 + 34 = 204 pixels. The
  // extra week's width covers the day letters at the left.
  return Math.ceil((antesDelPrimero + dias.length) / 7) * ANCHO_DE_SEMANA + ANCHO_DE_SEMANA;
}

export const opcionCalendario: ArmarOpcion<'calendario'> = (datos, paleta, sinAnimacion) => {
  const lado = ladoCelda(datos);
  const corto = esCalendarioCorto(datos);
  return {
    ...opcionesBase(paleta, sinAnimacion),
    visualMap: escalaDeColor(paleta, datos.max, 0.06, 0.5),
    calendar: {
      range: [datos.desde, datos.hasta],
      cellSize: [corto ? ANCHO_DE_SEMANA : 'auto', lado],
      left: 26,
      top: 20,
      bottom: 2,
      ...(!corto && { right: 4 }),
      dayLabel: { firstDay: 1, nameMap: DIAS, ...estiloEtiqueta(paleta), fontSize: 9.5 },
      monthLabel: { nameMap: MESES_CALENDARIO, ...estiloEtiqueta(paleta) },
      yearLabel: { show: false },
      splitLine: { show: false },
      itemStyle: { color: 'transparent', borderColor: paleta.fondo, borderWidth: 2 },
    },
    series: [
      {
        type: 'heatmap',
        coordinateSystem: 'calendar',
        itemStyle: { borderColor: paleta.fondo, borderWidth: 2, borderRadius: 3 },
        data: datos.dias.map(([dia, valor]) => ({
          name: dia,
          value: [dia, valor],
          pista: pista(fechaHoyLarga(deClaveDia(dia)), ['', formatearValor(valor, datos.formato)]),
        })),
      },
    ],
  };
};

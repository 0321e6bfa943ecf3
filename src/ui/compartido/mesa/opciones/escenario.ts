/*
 * Draws two bars per scenario, one for cobras and one for ganas, against a single value axis. That
 * axis is worked out from both sets of figures together, so the lengths of the two series can be
 * compared. The view changes only the orientation, and the sign of each amount decides on which
 * end its label goes.
 */
import { formatearValor } from '../../../../reglas/piezas/formatos.ts';
import {
  type ArmarOpcion,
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

/** Aire para la cifra de una barra negativa, que si no tocaría el nombre. */
const AIRE = 0.16;

/** Un trato contra el precio de siempre: lo que se cobra y lo que queda. */
export const opcionEscenario: ArmarOpcion<'escenario'> = ({ escenarios, vista }, paleta, sinAnimacion) => {
  const horizontal = vista === 'barras';
  const nombres = escenarios.map((escenario) => escenario.nombre);
  const cifras = escenarios.flatMap(({ cobras, ganas }) => [cobras, ganas]);
  const textos = cifras.map((cifra) => formatearValor(cifra, 'dinero'));
  const { min, max, ...eje } = ejeEscondido(cifras);
  // The extra room is 16% of the whole span and is added only when there is a negative figure:
  // with min -50 and max 150 the axis starts at -50 - 200 × 0.16 = -82.
  const valores = { ...eje, max, min: min < 0 ? min - (max - min) * AIRE : min };
  // The computed key picks which field feeds the series. The color is a function of the value
  // because ganas changes tone below zero.
  const barras = (name: string, campo: 'cobras' | 'ganas', color: (valor: number) => string) => ({
    type: 'bar' as const,
    name,
    barMaxWidth: horizontal ? 16 : 40,
    data: escenarios.map(({ nombre, [campo]: valor }) => ({
      name: nombre,
      value: valor,
      texto: formatearValor(valor, 'dinero'),
      itemStyle: { color: color(valor), borderRadius: esquinas(4, horizontal, valor) },
      label: { position: extremo(valor, horizontal) },
    })),
    label: { show: true, formatter: verTexto, ...estiloLetrero(paleta) },
  });
  return {
    ...opcionesBase(paleta, sinAnimacion),
    tooltip: pistasPorCategoria(paleta),
    grid: horizontal ? margenes(8, orillaDeCifras(80, textos), 6, 6) : margenes(8, 8, 24, 4),
    xAxis: horizontal ? valores : ejeDeColumnas(paleta, nombres, 120),
    yAxis: horizontal ? ejeDeNombres(paleta, nombres) : valores,
    series: [
      barras('Cobras', 'cobras', () => paleta.alfa('tenue', 0.35)),
      barras('Te queda', 'ganas', (valor) => (valor < 0 ? paleta.mal : paleta.bien)),
    ],
  };
};

/**
 * The label sits beyond the tip of the bar, which points left or down when the value is negative.
 * Zero counts as positive.
 */
function extremo(valor: number, horizontal: boolean) {
  if (horizontal) return valor < 0 ? ('left' as const) : ('right' as const);
  return valor < 0 ? ('bottom' as const) : ('top' as const);
}

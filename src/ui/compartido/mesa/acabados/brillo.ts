/*
 * Adds a coloured glow to a chart option that is already built. aplicarBrillo goes through the
 * series, works out the colour of each as a fallback for styles without their own, and retouches
 * by type: halos for lines, points, slices and gauges, and a gradient with an outline for bars.
 * Other types come back as they were, and changes are made on copies.
 */
import type { PaletaGrafica } from '../../../../base/tipos/grafica.ts';
import { conAlfa } from '../../../componentes/grafica/colores.ts';
import type { OpcionGrafica } from '../../../componentes/grafica/opcion.ts';
import {
  colorDeSerie,
  colorPrincipal,
  conDatos,
  conEstilo,
  conSeries,
  esGris,
  esParte,
  esRayada,
  type Parte,
  paradasDe,
  parteDe,
  sonHorizontales,
} from './estilos.ts';

/** Un resplandor del color de cada cosa. Su fuerza la da el tema; en cero no cambia nada. */
export function aplicarBrillo(opcion: OpcionGrafica, paleta: PaletaGrafica): OpcionGrafica {
  // A missing or non-numeric strength counts as zero.
  const fuerza = Number(paleta.brillo) || 0;
  if (fuerza === 0) return opcion;
  const horizontal = sonHorizontales(opcion);
  return conSeries(opcion, (serie, series) => {
    const color = colorDeSerie(serie, paleta);
    // Takes the blur first and leaves a function of the style alone, the shape conEstilo and
    // conDatos expect.
    const trazo = (difuminado: number) => (estilo: Parte) => brilloDeTrazo(estilo, color, difuminado, paleta);
    switch (serie.type) {
      case 'line':
        return brilloDeLinea(serie, color, series, trazo, fuerza);
      case 'bar': {
        const barra = (estilo: Parte) => brilloDeBarra(estilo, color, 0.8 * fuerza, horizontal, paleta);
        // The series style and those of single data are both retouched, since a datum with its own
        // colour would otherwise stay without glow.
        return conDatos(conEstilo(serie, 'itemStyle', barra), barra);
      }
      case 'scatter':
        return conDatos(conEstilo(serie, 'itemStyle', trazo(fuerza)), trazo(fuerza));
      case 'pie':
        return conDatos(serie, trazo(0.6 * fuerza));
      case 'gauge':
        return conEstilo(serie, 'progress', (arco) => conEstilo(arco, 'itemStyle', trazo(fuerza)));
      default:
        return serie;
    }
  });
}

const LINEAS_QUE_SE_RELLENAN = 2;

function brilloDeLinea(
  serie: Parte,
  color: string,
  series: readonly Parte[],
  trazo: (difuminado: number) => (estilo: Parte) => Parte,
  fuerza: number,
): Parte {
  if (esRayada(serie)) return serie;
  // Dashed lines count here too, though they get no fill themselves.
  const lineas = series.filter(({ type }) => type === 'line').length;
  // A line that already has an area, or is stacked, keeps what it has.
  const seRellena = !serie.areaStyle && !serie.stack && lineas <= LINEAS_QUE_SE_RELLENAN;
  const linea = parteDe(serie.lineStyle);
  return {
    ...conEstilo(serie, 'itemStyle', trazo(0.6 * fuerza)),
    ...(seRellena && {
      areaStyle: { color: degradar(0, 0, 0, 1, conAlfa(color, 0.26), conAlfa(color, 0)) },
    }),
    lineStyle: trazo(fuerza)({ ...linea, width: Math.max(2.5, Number(linea.width) || 0) }),
  };
}

const degradar = (x: number, y: number, x2: number, y2: number, inicio: string, fin: string) => ({
  type: 'linear',
  x,
  y,
  x2,
  y2,
  colorStops: [
    { offset: 0, color: inicio },
    { offset: 1, color: fin },
  ],
});

/** Un halo; lo gris no brilla. */
export function brilloDeTrazo<T>(estilo: T, color: string, difuminado: number, paleta: PaletaGrafica): T {
  if (!esParte(estilo)) return estilo;
  const suyo = estilo.color === undefined ? color : colorPrincipal(estilo.color, paleta);
  if (esGris(suyo)) return estilo;
  return { ...estilo, shadowBlur: difuminado, shadowColor: conAlfa(suyo, 0.7) };
}

/** Una barra encendida en la punta, con su contorno. */
export function brilloDeBarra<T>(
  estilo: T,
  color: string,
  difuminado: number,
  horizontal: boolean,
  paleta: PaletaGrafica,
): T {
  if (!esParte(estilo)) return estilo;
  // A colour worked out by function isn't known here, so the bar keeps it and gets just a halo, in
  // the palette's accent.
  if (typeof estilo.color === 'function') return brilloDeTrazo(estilo, color, difuminado, paleta);
  const suyo = estilo.color === undefined ? color : colorPrincipal(estilo.color, paleta);
  if (estilo.color === 'transparent' || typeof suyo !== 'string') return estilo;
  const gris = esGris(suyo);
  // Opacity at the tip and at the base; gray bars are dimmer and get no halo.
  const [punta, base] = gris ? [0.42, 0.12] : [0.9, 0.16];
  // The gradient starts at the tip: the right end in horizontal bars, the top in vertical ones.
  const relleno = horizontal
    ? degradar(1, 0, 0, 0, conAlfa(suyo, punta), conAlfa(suyo, base))
    : degradar(0, 0, 0, 1, conAlfa(suyo, punta), conAlfa(suyo, base));
  // A gradient the bar already had is kept; flat colours are replaced.
  return {
    ...estilo,
    color: paradasDe(estilo.color) ? estilo.color : relleno,
    borderWidth: 1,
    borderColor: conAlfa(suyo, gris ? 0.5 : 1),
    ...(!gris && { shadowBlur: difuminado, shadowColor: conAlfa(suyo, 0.6) }),
  };
}

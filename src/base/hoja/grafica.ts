/*
 * Turns a chart section into a panel with a legend and an inline SVG line chart. Each series is
 * first converted to coordinates on a fixed canvas, and the lines, shading and peak label are then
 * drawn from those coordinates alone. The first series that can be traced is the principal one: it
 * gets the solid line, the shading and the peak label, and the others are dashed. When none can be
 * traced, the panel carries a sentence instead; it still takes its number, because both outcomes
 * go through the same panel call.
 */
import type { SeccionGrafica, SerieGrafica } from '../tipos/reporte.ts';
import { COLOR, colorDe, type Numeracion, panel } from './marco.ts';
import { dinero, esc, lista } from './texto.ts';

/** El lienzo de la gráfica, con lugar para las cifras a la izquierda y las fechas abajo. */
const IZQUIERDA = 52;
const ANCHO = 654;
const DERECHA = IZQUIERDA + ANCHO;
const ALTO = 192;
const CERO = 204;
const RENGLON_FECHAS = 222;
const FECHAS = 6;
/** En blanco y negro dos líneas enteras son la misma. */
const CORTADA = 'stroke-dasharray="5 3.5"';

interface Punto {
  x: number;
  y: number;
  valor: number;
}
interface Linea {
  nombre: string;
  color: string;
  puntos: Punto[];
  cima: Punto;
}

export function pintarGrafica(numeracion: Numeracion, seccion: SeccionGrafica): string {
  const max = Number(seccion.max);
  // A max of zero, below zero or not a number leaves no lines at all, since the height of each
  // point is divided by it.
  const lineas =
    Number.isFinite(max) && max > 0 ? lista(seccion.series).flatMap((serie) => trazar(serie, max)) : [];
  const [principal] = lineas;
  if (!principal) {
    return panel(
      numeracion,
      seccion,
      '<p class="sinDatos">No hay suficientes días con cifras para trazar la tendencia.</p>',
    );
  }
  const leyenda = lineas.map(
    ({ color, nombre }) => `<span><i style="border-color:${color}"></i>${esc(nombre)}</span>`,
  );
  const trazos = lineas.map(
    ({ color, puntos }, i) =>
      `<polyline points="${unir(puntos)}" fill="none" stroke="${color}" stroke-width="2" stroke-linejoin="round" ${i === 0 ? 'stroke-linecap="round"' : CORTADA}/>`,
  );
  return panel(
    numeracion,
    seccion,
    `<div class="leyenda">${leyenda.join('')}</div>` +
      `<svg class="graf" viewBox="0 0 720 230" role="img" aria-label="${esc(seccion.titulo)}">` +
      `${sombra(principal)}${rejilla(max)}${trazos.join('')}${marcarCima(principal)}${fechas(seccion)}</svg>`,
  );
}

/** Un día sin cifra deja su hueco: los demás no se recorren. */
function trazar({ nombre, tono, puntos }: SerieGrafica, max: number): Linea[] {
  const valores = lista(puntos);
  // A single value makes the step infinite, and 0 times infinity is NaN, so the check on x drops
  // that point.
  const paso = ANCHO / (valores.length - 1);
  const colocados = valores.flatMap((crudo, i): Punto[] => {
    const valor = Number(crudo);
    const x = IZQUIERDA + i * paso;
    if (!Number.isFinite(valor) || !Number.isFinite(x)) return [];
    // Clipping touches only the height: with max 1000, a value of 2500 lands at y 12, the top of
    // the scale, while valor keeps 2500 for the label.
    return [{ x, y: CERO - (Math.min(max, Math.max(0, valor)) / max) * ALTO, valor }];
  });
  if (colocados.length < 2) return [];
  // On a tie the earliest day stays as the peak, because only a strictly greater value replaces
  // it.
  const cima = colocados.reduce((alto, punto) => (punto.valor > alto.valor ? punto : alto));
  return [{ nombre, color: colorDe(tono) ?? COLOR.neutro, puntos: colocados, cima }];
}

const par = (x: number, y: number) => `${x.toFixed(1)},${y.toFixed(1)}`;
const unir = (puntos: Punto[]) => puntos.map(({ x, y }) => par(x, y)).join(' ');

/** Cierra sobre la línea del cero, no sobre el borde del cuadro. */
function sombra({ color, puntos }: Linea): string {
  const area = `${par(puntos[0]!.x, CERO)} ${unir(puntos)} ${par(puntos.at(-1)!.x, CERO)}`;
  return (
    '<defs><linearGradient id="degradado" x1="0" y1="0" x2="0" y2="1">' +
    `<stop offset="0" stop-color="${color}" stop-opacity=".2"/><stop offset="1" stop-color="${color}" stop-opacity=".02"/>` +
    `</linearGradient></defs><polygon points="${area}" fill="url(#degradado)"/>`
  );
}

const letrero = (x: number, y: number, ancla: string, texto: unknown, aspecto: string) =>
  `<text x="${x.toFixed(1)}" y="${y.toFixed(1)}" text-anchor="${ancla}" ${aspecto}>${esc(texto)}</text>`;
const TENUE = 'font-size="8.5" fill="#9CA0AD"';

function rejilla(max: number): string {
  return [0, 0.25, 0.5, 0.75, 1]
    .map((parte) => {
      // SVG grows downwards, so a larger share is subtracted from the zero line: one half gives
      // 204 - 96 = 108.
      const y = CERO - parte * ALTO;
      const color = parte === 0 ? '#C9CCD6' : '#EEEFF4';
      return (
        `<line x1="${IZQUIERDA}" y1="${y.toFixed(1)}" x2="${DERECHA}" y2="${y.toFixed(1)}" stroke="${color}" stroke-width="1"/>` +
        letrero(45, y + 3, 'end', dinero(max * parte), TENUE)
      );
    })
    .join('');
}

function marcarCima({ color, cima: { x, y, valor } }: Linea): string {
  // Cerca del borde derecho el letrero va del otro lado, para no salirse del cuadro.
  const alFinal = x > DERECHA - 60;
  return (
    `<circle cx="${x.toFixed(1)}" cy="${y.toFixed(1)}" r="2.8" fill="#fff" stroke="${color}" stroke-width="1.8"/>` +
    letrero(
      x + (alFinal ? -6 : 6),
      y - 6,
      alFinal ? 'end' : 'start',
      dinero(valor),
      `font-size="9" font-weight="600" fill="${color}"`,
    )
  );
}

function fechas({ etiquetasX, etiquetas }: SeccionGrafica): string {
  const todas = lista(etiquetasX);
  // The divisions further down, by fin and by cuantas - 1, need at least two labels; with fewer,
  // the two ends come from etiquetas.
  if (todas.length < 2) {
    const [primera, ultima] = lista(etiquetas);
    return (
      letrero(IZQUIERDA, RENGLON_FECHAS, 'start', primera, TENUE) +
      letrero(DERECHA, RENGLON_FECHAS, 'end', ultima, TENUE)
    );
  }
  const fin = todas.length - 1;
  const cuantas = Math.min(FECHAS, todas.length);
  // Spreads the indices evenly with both ends included: 30 labels advance 5.8 at a time, which
  // rounds to 0, 6, 12, 17, 23 and 29.
  const indices = new Set(Array.from({ length: cuantas }, (_, j) => Math.round((j * fin) / (cuantas - 1))));
  return [...indices]
    .map((i) => {
      const ancla = i === 0 ? 'start' : i === fin ? 'end' : 'middle';
      return letrero(IZQUIERDA + (ANCHO * i) / fin, RENGLON_FECHAS, ancla, todas[i], TENUE);
    })
    .join('');
}

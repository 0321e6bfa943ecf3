import { porTurnos } from '../../../state/porTurnos.ts';
import { esperarRespiro } from './colaDeDibujo.ts';
import type { OpcionGrafica } from './opcion.ts';
import { FUENTE } from './paleta.ts';

export type LibreriaGraficas = typeof import('./libreria.ts');

let libreria: Promise<LibreriaGraficas> | null = null;

/** Una sola carga para toda la página, con la primera gráfica. Si falla, no se intenta hasta volver a abrirla. */
export function cargarLibreriaGraficas(): Promise<LibreriaGraficas> {
  libreria ??= cargar();
  return libreria;
}

/** Por partes: evaluarla de una vez detiene la página, y la primera gráfica tarda cuatro veces más que las otras. */
async function cargar(): Promise<LibreriaGraficas> {
  await import('./nucleo.ts');
  await esperarRespiro();
  const entera = await import('./libreria.ts');
  await esperarRespiro();
  await porTurnos(ensayar(entera));
  return entera;
}

const LETRA = { fontFamily: FUENTE, fontSize: 10.5, fontWeight: 500 } as const;
const DATOS = [0, 300, 100, 400, 200, 100];

/** Lo que usan casi todas. Cada parte estrena poco: lo que corre por primera vez tarda mucho más. */
const PARTES: readonly OpcionGrafica[] = [
  {},
  { title: { text: '$1', textStyle: LETRA } },
  { xAxis: { type: 'category', show: false, data: DATOS }, yAxis: { show: false } },
  {
    grid: { outerBoundsMode: 'same', outerBoundsContain: 'axisLabel' },
    xAxis: { show: true, axisLabel: { ...LETRA, hideOverlap: true } },
  },
  { yAxis: { show: true, axisLabel: { ...LETRA, formatter: String } } },
  { series: { type: 'pie', data: [] } },
  { series: { type: 'bar', data: [] } },
  { series: { type: 'bar', data: DATOS } },
  { series: { type: 'line', data: [] } },
  { series: { type: 'line', smooth: 0.35, smoothMonotone: 'x', data: DATOS } },
  { series: { type: 'line', showSymbol: false, areaStyle: {} } },
  {
    series: {
      type: 'line',
      markPoint: { label: { show: true, ...LETRA }, data: [{ name: '', coord: [1, 300] }] },
    },
  },
];

/** En chiquito y sin que se vea: así el navegador ya tiene preparado lo que van a pedirle. */
function* ensayar({ init }: LibreriaGraficas) {
  const ensayo = init(document.createElement('div'), null, { renderer: 'svg', width: 200, height: 100 });
  for (const parte of PARTES) {
    yield;
    ensayo.setOption(parte);
  }
  ensayo.dispose();
}

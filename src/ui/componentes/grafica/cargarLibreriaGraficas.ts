import { esperarRespiro } from './colaDeDibujo.ts';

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
  await ensayar(entera);
  return entera;
}

/** Lo que usan casi todas, en chiquito y sin que se vea: así el navegador ya lo tiene preparado. */
async function ensayar({ init }: LibreriaGraficas): Promise<void> {
  await esperarRespiro();
  const ensayo = init(document.createElement('div'), null, { renderer: 'svg', width: 90, height: 60 });
  for (const parte of [
    { xAxis: { type: 'category', data: ['1'] }, yAxis: {} },
    { series: { type: 'bar', data: [1] } },
    { series: { type: 'line', data: [1], areaStyle: {} } },
  ]) {
    await esperarRespiro();
    ensayo.setOption(parte);
  }
  ensayo.dispose();
}

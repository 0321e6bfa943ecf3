/*
 * Runs the glow and relief finishes over small hand-made chart options and looks at the series
 * that come out. The helpers build a palette with known colours and wrap loose series in an
 * option, and each test turns on just the finish it needs. Besides the looks, the tests hold two
 * promises: without finishes the same object comes back, and the glow doesn't alter the option it
 * receives.
 */
import { expect, it } from 'vitest';
import type { PaletaGrafica } from '../../../../base/tipos/grafica.ts';
import type { OpcionGrafica } from '../../../componentes/grafica/opcion.ts';
import { paletaGris } from '../../../componentes/grafica/paleta.ts';
import { aplicarBrillo } from './brillo.ts';
import { aplicarRelieve, tonosDeRelieve } from './relieve.ts';

/**
 * Its channels are 200 apart, far above the 36 that esGris asks for; those of GRIS are only 10
 * apart, so it counts as gray.
 */
const VERDE = 'rgb(0, 200, 100)';
const GRIS = 'rgb(120, 130, 125)';
const SOMBRA = 'rgba(0, 0, 0, 0.5)';
const conAcabados = (cambios: Partial<PaletaGrafica>): PaletaGrafica => ({
  ...paletaGris(),
  acento: VERDE,
  fondoAlto: 'rgb(100, 100, 100)',
  sombraRelieve: SOMBRA,
  ...cambios,
});

const linea = (cambios = {}) => ({ type: 'line', lineStyle: { color: VERDE, width: 1 }, ...cambios });
const opcion = (...series: object[]): OpcionGrafica =>
  ({ tooltip: { trigger: 'item' }, series }) as OpcionGrafica;
const series = (retocada: OpcionGrafica) => retocada.series as unknown as Record<string, unknown>[];

it('sin acabados en el tema, la opción es la misma', () => {
  const original = opcion(linea());
  const paleta = conAcabados({});
  // toBe, not toEqual: what is promised is the very same object, not an equal copy.
  expect(aplicarRelieve(aplicarBrillo(original, paleta), paleta)).toBe(original);
});

it('cada cosa brilla de su color, y lo gris y lo punteado no', () => {
  const original = opcion(
    linea({ itemStyle: { color: VERDE } }),
    linea({ lineStyle: { color: VERDE, type: 'dashed' } }),
    { type: 'bar', itemStyle: { color: VERDE }, data: [1, { value: 2, itemStyle: { color: GRIS } }] },
    { type: 'pie', data: [{ value: 1, itemStyle: { color: VERDE } }] },
  );
  // Taken before applying the glow, so the last expectation can tell whether the original was
  // touched.
  const copia = structuredClone(original);
  const [continua, punteada, barras, pastel] = series(aplicarBrillo(original, conAcabados({ brillo: 20 })));
  // The width of 1 rises to the minimum of 2.5, and the points get 0.6 of 20, which is 12. The
  // fill is there because the option has just two lines, counting the dashed one.
  expect(continua).toMatchObject({
    lineStyle: { width: 2.5, shadowBlur: 20, shadowColor: 'rgba(0, 200, 100, 0.7)' },
    itemStyle: { shadowBlur: 12 },
    areaStyle: {},
  });
  expect(punteada).toEqual(series(original)[1]);
  // Bars take 0.8 of the strength: 16 out of 20.
  expect(barras).toMatchObject({ itemStyle: { shadowBlur: 16, borderWidth: 1 } });
  // The first datum is a bare number with no style to retouch, so the second is the one to look
  // at.
  const [, gris] = barras!.data as { itemStyle: object }[];
  expect(gris!.itemStyle).toMatchObject({ borderColor: 'rgba(120, 130, 125, 0.5)' });
  expect(gris!.itemStyle).not.toHaveProperty('shadowBlur');
  expect(pastel).toMatchObject({ data: [{ itemStyle: { shadowBlur: 12 } }] });
  expect(original).toEqual(copia);
});

it('con tres líneas ninguna se rellena: se taparían', () => {
  // Three lines go over the limit of two.
  const tres = series(aplicarBrillo(opcion(linea(), linea(), linea()), conAcabados({ brillo: 20 })));
  expect(tres.every((serie) => !('areaStyle' in serie))).toBe(true);
});

it('el relieve redondea, da bulto y deja igual lo que no conoce', () => {
  const paleta = conAcabados({ relieve: 1 });
  const retocada = aplicarRelieve(
    opcion(
      { type: 'bar', showBackground: true, itemStyle: { color: VERDE, borderRadius: [4, 4, 0, 0] } },
      {
        type: 'custom',
        renderItem: () => ({ type: 'group', children: [{ type: 'rect', style: { fill: VERDE } }] }),
      },
      { type: 'otra', itemStyle: { color: VERDE } },
    ),
    paleta,
  );
  const [barra, aMano, otra] = series(retocada);
  // Rounded corners of 4 rise to 7 and square ones to 2. With no category axis on y the bar is
  // vertical, so the light crosses it from left to right.
  expect(barra).toMatchObject({
    itemStyle: { borderRadius: [7, 7, 2, 2], shadowColor: SOMBRA, color: { x2: 1, y2: 0 } },
    backgroundStyle: { color: paleta.hondo, borderRadius: 7 },
  });
  // The drawing function is wrapped, so the relief shows only in what it returns when called.
  expect((aMano!.renderItem as () => unknown)()).toMatchObject({
    children: [{ shape: { r: 6 }, style: { fill: { type: 'linear' } } }],
  });
  expect(otra).toEqual({ type: 'otra', itemStyle: { color: VERDE } });
  expect(retocada.tooltip).toMatchObject({ trigger: 'item', borderRadius: 14 });
});

it('un color casi transparente toma cuerpo sobre el fondo antes de sacarle luz y sombra', () => {
  // 0.52 de 200 más 0.48 de 100 son 152.
  const tonos = tonosDeRelieve('rgba(200, 200, 200, 0.3)', conAcabados({}));
  // From 152, the light goes 0.3 of the way to 255, 182.9, and the shadow 0.34 of the way to 0,
  // 100.32; both are rounded.
  expect(tonos).toEqual({
    luz: 'rgb(183, 183, 183)',
    medio: 'rgb(152, 152, 152)',
    sombra: 'rgb(100, 100, 100)',
  });
});

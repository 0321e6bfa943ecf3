/*
 * Checks the chart options at two levels: some cases render them to SVG with the real library,
 * others read the option object directly. The helpers start from sample data and overwrite just
 * the fields a case depends on. Animation is off in these options, so a drawing does not depend on
 * the moment it is taken.
 */
import { beforeAll, describe, expect, it, vi } from 'vitest';
import type { PiezaDe, TipoPieza } from '../../../../reglas/piezas/tipos.ts';
import { init } from '../../../componentes/grafica/libreria.ts';
import { paletaGris } from '../../../componentes/grafica/paleta.ts';
import { CANTIDADES, datosDeMuestra, piezasDeMuestra } from '../../pruebas/piezasCalculadas.datos.ts';
import { graficaASvg } from '../aPapel/graficaASvg.ts';
import { tramosCascada } from './cascada.ts';
import { esGrafica, opcionDeGrafica, type TipoDeGrafica } from './opcionesGrafica.ts';

const PALETA = paletaGris();

/**
 * Later spreads win: first an empty view and size, then the sample for the type, then cambios. The
 * cast keeps the compiler from checking the names in cambios.
 */
const pieza = <T extends TipoPieza>(tipo: T, cambios: object = {}): PiezaDe<T> =>
  ({ tipo, vista: null, tamano: null, ...datosDeMuestra('varios')[tipo], ...cambios }) as PiezaDe<T>;

const opcion = <T extends TipoDeGrafica>(tipo: T, cambios: object = {}) =>
  opcionDeGrafica(tipo, pieza(tipo, cambios) as never, PALETA, true);

/** Las series como las ve la librería: lo que importa es lo que trae cada dato. */
const seriesDe = (tipo: TipoDeGrafica, cambios?: object) =>
  opcion(tipo, cambios).series as { name?: string; type: string; data: Record<string, unknown>[] }[];

describe('con la librería de verdad', () => {
  // Sin un lienzo donde medir, la librería calcula el ancho de las letras.
  beforeAll(() => {
    vi.spyOn(HTMLCanvasElement.prototype, 'getContext').mockReturnValue(null);
  });

  // One run per sample size, skipping the pieces that have no chart. Type and view go along as the
  // message of each expect, since a single loop covers many charts and a failure has to say which
  // one it was.
  it.each(CANTIDADES)('toda gráfica se dibuja con %s', (cantidad) => {
    for (const calculada of piezasDeMuestra(cantidad)) {
      if (!esGrafica(calculada.tipo)) continue;
      const armada = opcionDeGrafica(calculada.tipo, calculada as never, PALETA, true);
      const svg = graficaASvg({ init }, armada, 690, 240);
      expect(svg, `${calculada.tipo} ${calculada.vista}`).toMatch(/^<svg[^>]+viewBox="0 0 690 240"/);
      // A division by zero or an absent field does not throw while the option is built; it ends up
      // written in an attribute or a label, so it is searched for in the final text.
      expect(svg, `${calculada.tipo} ${calculada.vista}`).not.toMatch(/NaN|undefined|Infinity/);
    }
  });

  it('una letra con comillas no rompe el dibujo', () => {
    const armada = opcionDeGrafica(
      'comparacion',
      pieza('comparacion'),
      { ...PALETA, fuente: '"Inter Variable", Inter' },
      true,
    );
    const svg = graficaASvg({ init }, armada, 300, 200);
    // The parser reports malformed XML by inserting a parsererror element instead of throwing, so
    // its absence is what shows the SVG is well formed.
    expect(new DOMParser().parseFromString(svg, 'image/svg+xml').querySelector('parsererror')).toBeNull();
    expect(svg).toContain("'Inter Variable'");
  });
});

it('el nombre de un producto nunca se vuelve marcado', () => {
  // Placed in the names, and in the unit of the ranking, because hover texts are inserted as HTML
  // and must show these characters instead of creating an element.
  const malo = '<img src=x onerror=alert(1)>';
  const opciones = [
    ...['barras', 'embudo', 'mosaico'].map((vista) =>
      opcion('ranking', { vista, filas: [{ nombre: malo, valor: 1, unidad: malo }] }),
    ),
    ...['dona', 'sol', 'mosaico'].map((vista) =>
      opcion('reparto', {
        vista,
        tramos: [{ nombre: malo, valor: 1, parte: 1 }],
        jerarquia: [{ nombre: malo, valor: 1, parte: 1, hijos: [{ nombre: malo, valor: 1, parte: 1 }] }],
      }),
    ),
    opcion('dispersion', { puntos: [{ nombre: malo, x: 1, y: 1, tam: 1 }] }),
    opcion('comparacion', { barras: [{ nombre: malo, valor: 1 }] }),
  ];
  for (const una of opciones) {
    const [serie] = una.series as { data: { children?: object[] }[]; tooltip?: object }[];
    const dato = serie!.data[0]!;
    // A formatter in the series takes precedence over the general one, as in the library; the
    // order of the spreads reproduces that.
    const { formatter } = { ...una.tooltip, ...serie!.tooltip } as { formatter: (p: unknown) => string };
    // The axis trigger calls the formatter with an array and the item trigger with a single
    // object, so the call imitates whichever the option declares.
    const enEje = (una.tooltip as { trigger?: string }).trigger === 'axis';
    // Hierarchical views keep the products in children with a hover text of their own, so both
    // levels are tried.
    for (const data of [dato, ...(dato.children ?? [])]) {
      const parametros = { data, name: malo, value: [1, 1] };
      const escrito = formatter(enEje ? [parametros] : parametros);
      expect(escrito).toContain('&lt;img');
      expect(escrito).not.toContain('<img');
    }
  }
});

it('una cifra que cambia se ve en los datos de la opción, no solo en sus funciones', () => {
  const filas = (unidad: string) => ({ filas: [{ nombre: 'Huevo', valor: 3, unidad }] });
  // JSON.stringify drops functions, so the two strings differ only if the unit has reached the
  // data. A unit known only to a formatter would leave them equal.
  const [piezas, kilos] = ['pz', 'kg'].map((unidad) => JSON.stringify(opcion('ranking', filas(unidad))));
  expect(piezas).not.toBe(kilos);
});

it('una serie pone la referencia primero, la principal al final y marca la más alta', () => {
  const puntos = [10, 30, 20].map((valor, i) => ({ etiqueta: `${i}:00`, valor, referencia: 5 }));
  const series = seriesDe('serie', { puntos, periodo: 'Hoy', comparar: 'Ayer', porVenir: 0 });
  expect(series.map(({ name }) => name)).toEqual(['Ayer', 'Hoy']);
  // The coordinate is position and value: among 10, 30 and 20 the highest sits at index 1.
  expect(series[1]).toMatchObject({ markPoint: { data: [{ coord: [1, 30], texto: '$30.00' }] } });
  // Without any reference there is nothing to compare, and only the main series should remain.
  const sinReferencia = puntos.map((punto) => ({ ...punto, referencia: null }));
  expect(seriesDe('serie', { puntos: sinReferencia })).toHaveLength(1);
});

it('un contraste dibuja los índices y escribe las cifras', () => {
  const grupos = [{ etiqueta: 'Vendido', formato: 'dinero', valores: [50, 200], indices: [25, 100] }];
  const series = seriesDe('contraste', { periodos: ['Ayer', 'Hoy'], grupos });
  // Each series is a period, so the first entry of both belongs to the same group: value holds the
  // index, texto the amount.
  expect(series.map(({ data }) => data[0])).toMatchObject([
    { value: 25, texto: '$50' },
    { value: 100, texto: '$200' },
  ]);
});

it('el séptimo tramo no repite el color del primero, que está a su lado', () => {
  // This palette returns the name of the tone instead of a color, so the assertion can read which
  // one was chosen.
  const paleta = { ...PALETA, tintaAlfa: (i: number) => `tinta ${i}`, alfa: (rol: string) => rol };
  const tramos = Array.from({ length: 7 }, (_, i) => ({ nombre: `${i}`, valor: 1, parte: 1 / 7 }));
  const [serie] = opcionDeGrafica('reparto', pieza('reparto', { tramos }), paleta, true).series as {
    data: { itemStyle: { color: string } }[];
  }[];
  expect(serie!.data.map(({ itemStyle }) => itemStyle.color).slice(-2)).toEqual(['tinta 5', 'tenue']);
});

it('miles de productos se dibujan de un trazo, y las burbujas grandes siguen siendo burbujas', () => {
  const puntos = Array.from({ length: 2000 }, (_, i) => ({ nombre: `${i}`, x: i, y: i, tam: i }));
  expect(seriesDe('dispersion', { puntos }).at(-1)).toMatchObject({ large: true });
  const [burbujas, resto] = seriesDe('dispersion', { puntos, vista: 'burbujas' });
  // The largest product comes first. Its size is 8 + √(1999 / 1999) × 30 = 38, the top of the
  // range.
  expect(burbujas!.data[0]).toMatchObject({ name: '1999', symbolSize: 38 });
  // The split must neither lose nor repeat products: 150 bubbles plus 1850 small points.
  expect(burbujas!.data.length + resto!.data.length).toBe(2000);
});

it('una cascada sigue la cuenta: cada barra empieza donde se quedó la anterior', () => {
  const tramos = tramosCascada([
    { nombre: 'Vendido', valor: 1000, clase: 'total' },
    { nombre: 'Costo de la mercancía', valor: -600, clase: 'resta' },
    { nombre: 'Ganancia generada', valor: 400, clase: 'subtotal' },
    { nombre: 'Mermas', valor: -50, clase: 'resta' },
    { nombre: 'Gastos', valor: -100, clase: 'resta' },
    { nombre: 'Otros ingresos', valor: 20, clase: 'suma' },
    { nombre: 'Ganancia neta', valor: 270, clase: 'total' },
  ]);
  // Totals and subtotals start at 0, while the rest start at the running count: 400 - 50 = 350,
  // then 350 - 100 = 250, then 250 + 20 = 270.
  expect(tramos.map(([, desde, hasta]) => [desde, hasta])).toEqual([
    [0, 1000],
    [1000, 400],
    [0, 400],
    [400, 350],
    [350, 250],
    [250, 270],
    [0, 270],
  ]);
});

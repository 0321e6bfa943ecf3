/*
 * Checks the printed report by building whole documents and reading the HTML that comes out, with
 * no browser involved. Small helpers fill in the required fields, cut the page down to its body
 * and reduce it to a list of what is seen, so that order and numbering can be compared at a
 * glance. The groups go from page order to tables, the written analysis, the chart and the freely
 * arranged page. The last one feeds markup through the text fields and through the drawing
 * cleaner. Many expected values are exact pixels or percentages, so a change in measurements shows
 * up here.
 */
import { describe, expect, it } from 'vitest';
import type { DocumentoReporte, SeccionCifras, SeccionGrafica, SeccionReporte } from '../tipos/reporte.ts';
import { pieDePagina, plantilla, vistaPrevia } from './plantilla.ts';
import { limpiarSVG } from './svg.ts';

/**
 * Spread first in the helper, so a test names only the fields it cares about.
 */
const HOJA_VACIA: DocumentoReporte = {
  tienda: 'Doña Lupe',
  periodo: 'Hoy',
  detallePeriodo: '',
  generado: '',
  secciones: [],
};
/**
 * Cuts off everything before the body; otherwise the styles and the title in the head could
 * satisfy or spoil a search.
 */
const hoja = (secciones: SeccionReporte[], cabeza: Partial<DocumentoReporte> = {}) => {
  const html = plantilla({ ...HOJA_VACIA, secciones, ...cabeza });
  return html.slice(html.indexOf('<body>'));
};
const cifras = (titulo: string, mas: Partial<SeccionCifras> = {}): SeccionCifras => ({
  tipo: 'cifras',
  titulo,
  filas: [],
  ...mas,
});
/** Lo que se ve, en orden: bandas, renglones de dos cuadros y títulos de cuadro. */
const orden = (html: string) =>
  [...html.matchAll(/<h2>(.*?)<\/h2>|class="(par)"|Cuadro (\d+)<\/span><span class="panel-tit">(.*?)</g)].map(
    ([, banda, par, numero, titulo]) => banda ?? par ?? `${numero} ${titulo}`,
  );

describe('el orden de la hoja', () => {
  // Covers a chapter that returns: Ventas gets its band again after Caja, while the numbers go on
  // without restarting. The section of type titulo adds no band, and the figures nested in the
  // canvas take number 4, right after the panel before them.
  it('pone una banda cada vez que cambia el capítulo, y numera los cuadros como se imprimen', () => {
    const html = hoja([
      cifras('a', { grupo: 'Ventas' }),
      cifras('b', { grupo: 'Caja' }),
      { tipo: 'titulo', nivel: 2, texto: 'Carpeta', grupo: 'Caja' },
      cifras('c', { grupo: 'Ventas' }),
      {
        tipo: 'lienzo',
        alto: 100,
        elementos: [{ clase: 'secciones', x: 0, y: 0, w: 9, h: 9, secciones: [cifras('d')] }],
      },
    ]);
    expect(orden(html)).toEqual(['Ventas', '1 a', 'Caja', '2 b', 'Ventas', '3 c', '4 d']);
  });

  // The third half-width panel has no partner and still opens a row of its own, as does e, because
  // d is full width and f belongs to another chapter.
  it('junta de dos en dos los cuadros de medio ancho, sin cruzar de capítulo', () => {
    const medio = (titulo: string, grupo?: string) => cifras(titulo, { ancho: 'medio', grupo });
    const html = hoja([medio('a'), medio('b'), medio('c'), cifras('d'), medio('e'), medio('f', 'Caja')]);
    expect(orden(html)).toEqual([
      'par',
      '1 a',
      '2 b',
      'par',
      '3 c',
      '4 d',
      'par',
      '5 e',
      'Caja',
      'par',
      '6 f',
    ]);
  });

  // Fourteen rows is the last count that keeps half width. With fifteen the panel leaves the row,
  // so par appears only once, before the first table.
  it('una lista larga no va a medio ancho', () => {
    const lista = (cuantos: number): SeccionReporte => ({
      tipo: 'tabla',
      titulo: `${cuantos}`,
      ancho: 'medio',
      columnas: ['a', 'b'],
      filas: Array(cuantos).fill(['x', 'y']),
    });
    expect(orden(hoja([lista(14), lista(15)]))).toEqual(['par', '1 14', '2 15']);
  });

  // Splitting a table risks losing or repeating rows at the seams, so each row carries its index
  // and the whole sequence from 0 to 99 is compared in order.
  it('una tabla larga va por partes, en pantalla y en papel, y no le falta ningún renglón', () => {
    const documento = {
      secciones: [
        {
          tipo: 'tabla',
          columnas: ['a', 'b'],
          filas: Array.from({ length: 100 }, (_, i) => [`renglón ${i}`, 'x']),
          total: ['t', '9'],
        },
      ],
    } as unknown as DocumentoReporte;
    const enPapel = plantilla(documento);
    const cuerpo = (html: string) => html.slice(html.indexOf('<body>'));
    // The preview arrives in pieces and the paper version as one string; joined, their bodies must
    // be identical.
    expect(cuerpo([...vistaPrevia(documento)].join(''))).toBe(cuerpo(enPapel));
    const renglones = [...enPapel.matchAll(/<td>renglón (\d+)<\/td>/g)].map(([, n]) => Number(n));
    expect(renglones).toEqual(Array.from({ length: 100 }, (_, i) => i));
    // La que repite los títulos, y cuarenta, cuarenta, diecisiete y los últimos con el total.
    expect(enPapel.split('<table>')).toHaveLength(1 + 5);
  });

  // A table counts as empty here when its single row holds a phrase followed by blank cells. A
  // chapter with nothing else shrinks to its band and the phrase, without using up a number: the
  // first numbered panel is a, although gastos comes before it.
  it('lo que no tuvo nada lo dice en poco lugar, y un capítulo así no estrena página al final', () => {
    const vacia = (grupo: string, frase = `Sin ${grupo}`): SeccionReporte => ({
      tipo: 'tabla',
      titulo: frase,
      grupo,
      columnas: ['a', 'b', 'c'],
      filas: [[frase, '', '']],
    });
    const html = hoja([
      vacia('gastos'),
      cifras('a', { grupo: 'caja' }),
      vacia('caja', 'Sin movimientos'),
      vacia('caja', '•••'),
      vacia('compras'),
    ]);
    // Inside a chapter that does have figures, the empty tables keep their panel and number, and
    // the two share a row.
    expect(orden(html)).toEqual(['gastos', 'caja', '1 a', 'par', '2 Sin movimientos', '3 •••', 'compras']);
    expect(html).toContain('<span>Sin gastos</span>');
    expect(html).toContain('<td colspan="3">Sin movimientos</td>');
    // Both gastos and compras are empty, but only the one that closes the document carries the
    // mark.
    expect(html.match(/data-sin-datos><h2>\w+/g)).toEqual(['data-sin-datos><h2>compras']);
  });

  // An empty object stands for a document with no fields at all, not even the list of sections,
  // and the page must still be built.
  it('sin datos de cabeza se llama Reporte y no deja píldoras vacías', () => {
    const html = plantilla({} as DocumentoReporte);
    expect(html).toContain('<title>Reporte</title>');
    expect(html).toContain('Reporte de operación');
    expect(html).toContain('<div class="pildoras"></div>');
  });
});

describe('las cifras y las tablas', () => {
  // Five highlighted figures go in and the fifth must not come out. The first carries both a
  // comparison and a note, and only the comparison is printed.
  it('imprime cuatro destacadas, con la comparación en lugar de la nota', () => {
    const filas = ['a', 'b', 'c', 'd', 'e'].map((etiqueta) => ({
      etiqueta,
      valor: `$${etiqueta}`,
      destacado: true,
    }));
    const delta = { dir: 'menos' as const, cuanto: '3.0%', texto: 'que ayer' };
    const html = hoja([cifras('x', { filas: [{ ...filas[0]!, delta, nota: 'tapada' }, ...filas.slice(1)] })]);
    expect(html).toContain('<b>▼ 3.0%</b> que ayer');
    expect(html).not.toContain('tapada');
    expect(html).toContain('$d');
    expect(html).not.toContain('$e');
  });

  // With two columns or more the widths add up to 100: three give 48 + 26 + 26, and six give 40
  // plus five times 12. A single column stays at 62.
  it.each([
    [1, ['62.00']],
    [2, ['62.00', '38.00']],
    [3, ['48.00', '26.00', '26.00']],
    [6, ['40.00', '12.00', '12.00', '12.00', '12.00', '12.00']],
  ])('con %i columnas los anchos son %j', (cuantas, anchos) => {
    const html = hoja([{ tipo: 'tabla', titulo: '', columnas: Array(cuantas).fill('x'), filas: [] }]);
    expect([...html.matchAll(/<col style="width:([\d.]+)%">/g)].map(([, ancho]) => ancho)).toEqual(anchos);
  });

  // A bar of 1.7 is held at 100 percent and one that is NaN is not drawn, though its cell keeps
  // the text. The tone colors column 1 in the body rows, not in the total.
  it('dibuja la barra dentro de su columna y colorea solo el dinero', () => {
    const html = hoja([
      {
        tipo: 'tabla',
        titulo: '',
        columnas: ['a', 'b'],
        filas: [
          ['x', { v: 1, barra: 1.7 }],
          [{ v: 'y', barra: Number.NaN }, 5],
        ],
        total: ['t', { v: 9, barra: 0.5 }],
        tono: 'malo',
        tonoEn: [1],
      },
    ]);
    expect(html).toContain('<td>x</td><td style="color:#DC2626">1<span class="mb"><i style="width:100.0%">');
    expect(html).toContain('<td>y</td><td style="color:#DC2626">5</td>');
    expect(html).toContain('<td>t</td><td>9<span class="mb"><i style="width:50.0%">');
  });

  // The limit is tested on both sides, 14 and 15. A long table must carry its title inside the
  // thead, or the pages after the first would not say which table they continue.
  it('solo una tabla de más de catorce renglones se parte entre hojas, y en cada una dice su nombre', () => {
    const tabla = (cuantos: number) =>
      hoja([{ tipo: 'tabla', titulo: 'Compras', columnas: ['a'], filas: Array(cuantos).fill(['x']) }]);
    expect(tabla(14)).not.toContain('data-largo');
    expect(tabla(15)).toContain('data-largo');
    // Es lo que el navegador repite.
    expect(tabla(15)).toMatch(/<thead>.*Compras.*<\/thead>/);
  });
});

describe('la lectura del periodo', () => {
  const analisis = (panorama: string, texto: string, motivo?: string) =>
    hoja([{ tipo: 'analisis', titulo: '', panorama, bloques: [{ clase: 'riesgo', texto }], motivo }]);
  // Line breaks and repeated spaces collapse into one space. The sentence with NaN disappears
  // while the advice next to it stays, so one bad sentence does not take the rest with it.
  it('deja fuera las frases con basura de programa', () => {
    expect(analisis('Vendiste\n  NaN pesos', 'Cuida  el\nfiado')).toContain('<p>Cuida el fiado</p>');
    expect(analisis('Vendiste NaN pesos', 'Cuida el fiado')).not.toContain('NaN');
  });
  // When every sentence is discarded the reason given is printed, or a general one if there is
  // none. The signature goes too, since there is no text left to sign.
  it('sin nada que decir explica por qué, sin firma', () => {
    expect(analisis('', '[object Object]', 'Sin internet.')).toContain('Sin internet.');
    expect(analisis('', '')).toContain('No se pudo redactar la lectura');
    expect(analisis('', '')).not.toContain('Redactado por');
  });
});

describe('la gráfica', () => {
  const grafica = (mas: Partial<SeccionGrafica>) =>
    hoja([
      {
        tipo: 'grafica',
        titulo: '',
        max: 1000,
        series: [{ nombre: 'Ventas', tono: 'bueno', puntos: [0, 500, 1000] }],
        ...mas,
      },
    ]);

  // The NaN in the middle leaves a gap without moving its neighbours: the first point stays at x
  // 52 and the third at 706. The value 2500 exceeds the max of 1000, so it is drawn at the top, y
  // 12, yet the label reads $2.5k.
  it('coloca los puntos en la escala, recorta lo que la pasa y dice la cifra verdadera', () => {
    const puntos = [0, Number.NaN, 2500];
    const html = grafica({ series: [{ nombre: 'x', tono: 'bueno', puntos }] });
    expect(html).toContain('points="52.0,204.0 706.0,12.0"');
    // En el último día el letrero va a la izquierda del punto.
    expect(html).toContain(
      'x="700.0" y="6.0" text-anchor="end" font-size="9" font-weight="600" fill="#16A34A">$2.5k',
    );
  });

  // Thirty labels have 29 intervals to share among five jumps of 5.8, so after rounding the gaps
  // are 6 or 5 days, with the first and last always present.
  it('reparte seis fechas', () => {
    const html = grafica({ etiquetasX: Array.from({ length: 30 }, (_, i) => `d${i}`) });
    expect(html.match(/>d\d+</g)).toEqual(['>d0<', '>d6<', '>d12<', '>d17<', '>d23<', '>d29<']);
  });

  // Each case removes one requirement: a positive max, a readable max, a series, and two readable
  // points in it.
  it.each<Partial<SeccionGrafica>>([
    { max: 0 },
    { max: Number.NaN },
    { series: [] },
    { series: [{ nombre: 'x', tono: 'bueno', puntos: [1, Number.NaN] }] },
  ])('sin con qué trazar lo dice: %j', (mas) => expect(grafica(mas)).toContain('No hay suficientes días'));
});

describe('una hoja del taller', () => {
  // Returns the number of columns and the letter size read from the style, or undefined if the row
  // of figures was not printed.
  const cifrasEn = (w: number, cuantas: number) => {
    const items = Array.from({ length: cuantas }, () => ({ etiqueta: 'Vendido', valor: '$195,492.00' }));
    const html = hoja([
      { tipo: 'lienzo', alto: 90, elementos: [{ clase: 'cifras', x: 0, y: 0, w, h: 90, items }] },
    ]);
    return /repeat\((\d+),1fr\);font-size:([\d.]+)px/.exec(html)?.slice(1).map(Number);
  };
  // Eight figures keep the four columns and the size of four, so they take a second row. At a
  // width of 200 the columns drop to two and the letter to 12.
  it('muchas cifras en poco ancho van en varios renglones, y ninguna se corta', () => {
    expect(cifrasEn(720, 4)).toEqual([4, 18]);
    expect(cifrasEn(720, 8)).toEqual([4, 18]);
    expect(cifrasEn(200, 3)).toEqual([2, 12]);
  });

  // The count is the height divided by 1.45 times the size, rounded down: 100 / 17.4 gives 5, and
  // 100 / 10.875 gives 9. A size of 7.5 must stay unrounded, and a height of 9, too low for one
  // line, still shows one.
  it('un texto que no cabe termina en puntos suspensivos, y el que se ajustó a su cuadro no crece', () => {
    const renglones = (h: number, tam: number, texto: string) => {
      const recuadro = { clase: 'texto', x: 0, y: 0, w: 340, h, tam, texto } as const;
      const html = hoja([{ tipo: 'lienzo', alto: h, elementos: [recuadro] }]);
      return /font-size:([\d.]+)px.*?line-clamp:(\d+)/.exec(html)?.slice(1).map(Number);
    };
    expect(renglones(100, 12, 'a')).toEqual([12, 5]);
    expect(renglones(100, 7.5, 'a')).toEqual([7.5, 9]);
    // Line breaks in the text do not alter the limit, which depends only on the box and the size.
    expect(renglones(100, 12, 'a\n\nb\n\nc')).toEqual([12, 5]);
    expect(renglones(9, 12, 'a')).toEqual([12, 1]);
  });

  // Two things are needed together: the text reaches the HTML with its breaks and spaces intact,
  // and the style tells the browser not to collapse them. That is why this one reads the whole
  // page, styles included.
  it('un texto conserva sus renglones, como se ven al escribirlo', () => {
    const recuadro = { clase: 'texto', x: 0, y: 0, w: 340, h: 90, texto: 'Pan\nLeche\n\n  2 kg' } as const;
    const html = plantilla({
      ...HOJA_VACIA,
      secciones: [{ tipo: 'lienzo', alto: 90, elementos: [recuadro] }],
    });
    expect(html).toContain('<p>Pan\nLeche\n\n  2 kg</p>');
    expect(html).toMatch(/\.el-parrafos p\{[^}]*white-space:pre-wrap/);
  });

  // 720 / 0.95 is 757.9, rounded down to 757, so a box that asks for 758 loses one pixel.
  it('encogida, sus cajas llegan hasta la orilla del papel y no la pasan', () => {
    const recuadro = { clase: 'texto', x: 0, y: 0, w: 758, h: 9, texto: 'a' } as const;
    const html = hoja([{ tipo: 'lienzo', alto: 900, escala: 0.95, elementos: [recuadro] }]);
    // 758 × 0.95 ya no cabe en los 720 de la hoja.
    expect(html).toContain('width:757px;zoom:0.95;height:900px');
    expect(html).toContain('width:757px;height:9px');
  });

  // All twenty entries share one color, so only the stroke pattern can tell the samples apart; the
  // set would shrink if two were equal.
  it('sin color, ninguna línea se parece a otra', () => {
    const leyenda = Array.from({ length: 20 }, (_, trazo) => ({ color: '#000', nombre: '', trazo }));
    const recuadro = { clase: 'grafica', x: 0, y: 0, w: 720, h: 90, svg: '', leyenda } as const;
    const muestras = hoja([{ tipo: 'lienzo', alto: 90, elementos: [recuadro] }]).match(/<svg.*?<\/svg>/g);
    expect(new Set(muestras)).toHaveLength(20);
  });
});

describe('nada de lo que llega se vuelve marcado', () => {
  // Opens with a quote and a bracket so that it would close an attribute and its tag if it were
  // printed raw, which tests attributes as well as plain text.
  const MALO = '"><script>alert(1)</script><img src=x onerror=alert(1)>';
  // The same string goes into each kind of section and also into fields that expect a fixed word
  // or a number, such as tono, alinear and tam. Figures are sent both highlighted and plain
  // because the two are printed differently.
  it('en ningún texto de la hoja', () => {
    const recuadro = { x: 0, y: 0, w: 9, h: 9, titulo: MALO };
    const tabla = { columnas: [MALO], filas: [[MALO]], total: [MALO] };
    const html = hoja(
      [
        cifras(MALO, {
          grupo: MALO,
          nota: MALO,
          filas: [true, false].map((destacado) => ({ etiqueta: MALO, valor: MALO, nota: MALO, destacado })),
        }),
        { tipo: 'tabla', titulo: MALO, ...tabla },
        { tipo: 'texto', titulo: MALO, texto: MALO },
        { tipo: 'svg', titulo: MALO, svg: MALO, pie: MALO },
        { tipo: 'titulo', nivel: 3, texto: MALO, intro: MALO },
        {
          tipo: 'analisis',
          titulo: MALO,
          panorama: MALO,
          bloques: [{ clase: MALO as 'riesgo', texto: MALO }],
        },
        {
          tipo: 'grafica',
          titulo: MALO,
          max: 5,
          etiquetasX: [MALO, MALO],
          series: [{ nombre: MALO, tono: MALO as 'bueno', puntos: [1, 2] }],
        },
        {
          tipo: 'lienzo',
          alto: 9,
          titulo: MALO,
          elementos: [
            {
              clase: 'grafica',
              ...recuadro,
              svg: MALO,
              leyenda: [{ color: `rgb(0,0,0)${MALO}`, nombre: MALO }],
              nota: MALO,
            },
            { clase: 'tabla', ...recuadro, ...tabla },
            { clase: 'cifras', ...recuadro, items: [{ etiqueta: MALO, valor: MALO }] },
            {
              clase: 'texto',
              ...recuadro,
              texto: MALO,
              color: MALO as 'suave',
              alinear: MALO as 'left',
              tam: MALO as never,
            },
          ],
        },
      ],
      { tienda: MALO, rotulo: MALO, periodo: MALO, detallePeriodo: MALO, generado: MALO },
    );
    // The words may appear once escaped; what must not appear is either tag opened for real.
    expect(html + pieDePagina(MALO)).not.toMatch(/<script|<img/);
  });

  // Cases include capitals, a space or line break inside the tag, a script left unclosed and the
  // three ways of writing an attribute. Whatever does not begin with an svg tag, null included,
  // comes back as an empty string.
  it.each([
    ['<svg><script>1</script><rect/></svg>', '<svg><rect/></svg>'],
    ['<svg><SCRIPT >1</script\n><rect/></svg>', '<svg><rect/></svg>'],
    ['<svg><rect/><script>1', '<svg><rect/>'],
    ['<svg><foreignObject><b>x</b></foreignObject></svg>', '<svg></svg>'],
    ['<svg><use href="x"/><iframe src=x></iframe></svg>', '<svg></svg>'],
    [`<svg onload="a()" onclick='b()' onx=c><rect/></svg>`, '<svg><rect/></svg>'],
    ['<svg><a xlink:href=" javascript:a()">x</a></svg>', '<svg><a>x</a></svg>'],
    ['<?xml version="1.0"?><svg/>', ''],
    ['<svgx/>', ''],
    [null, ''],
  ])('un dibujo queda limpio: %s', (sucio, limpio) => expect(limpiarSVG(sucio)).toBe(limpio));

  // The policy blocks whatever it does not list, so the page has to bring its own font as embedded
  // data. The final check looks for web or file addresses in the whole preview, styles included.
  it('y la hoja tampoco deja correr ni traer nada, en papel o en pantalla', () => {
    const html = [...vistaPrevia({ secciones: [] } as unknown as DocumentoReporte)].join('');
    expect(html).toContain(`Content-Security-Policy" content="default-src 'none'`);
    expect(html).toMatch(/src:url\(data:font\/woff2;base64,/);
    expect(html).not.toMatch(/https?:|file:/);
  });
});

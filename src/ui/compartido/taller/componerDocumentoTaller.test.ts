import { expect, it, vi } from 'vitest';
import type { ElementoHoja, SeccionLienzo } from '../../../base/tipos/reporte.ts';
import { AHORA, tienda, VENTAS } from '../../../reglas/piezas/ejemplos.prueba.ts';
import { nuevoPeriodoTaller } from '../../../reglas/taller/crear.ts';
import { elemento, fechas } from '../../../reglas/taller/ejemplos.prueba.ts';
import type { ElementoLienzo, HojaTaller, NodoTaller } from '../../../reglas/taller/tipos.ts';
import { totalesPorMetodo } from '../../../reglas/ventas/resumen.ts';
import { paletaGris } from '../../componentes/grafica/paleta.ts';
import { componerDocumentoTaller, type OpcionesDeTaller } from './componerDocumentoTaller.ts';

/**
 * The spaces around the title are deliberate: the first test expects them trimmed.
 */
const hoja = (elementos: ElementoLienzo[], mas: Partial<HojaTaller> = {}): HojaTaller => ({
  tipo: 'pieza',
  id: 'n',
  titulo: ' Mi hoja ',
  lienzo: { elementos },
  ...mas,
});
const carpeta = (titulo: string, hijos: NodoTaller[]): NodoTaller => ({
  tipo: 'carpeta',
  id: 'c',
  titulo,
  hijos,
});
/**
 * The default period is resolved against AHORA, which is why the expected notes say 'Marzo 2026'.
 */
const comun = (titulo: string, contenido: string, periodo = nuevoPeriodoTaller('este_mes')): NodoTaller => ({
  tipo: 'comun',
  id: 'k',
  titulo,
  contenido,
  periodo,
});

/**
 * puedeVer answers for whatever permission is asked. mas is spread last, so a test can replace the
 * drawing function or the clock.
 */
function componer(arbol: NodoTaller[], mas: Partial<OpcionesDeTaller> = {}, puedeVer = true) {
  const datos = {
    ...tienda(),
    categorias: [],
    conteos: [],
    movimientos: [],
    ventas: VENTAS,
    intercambios: [],
    movsCaja: [],
    pagosEnRango: () => totalesPorMetodo(VENTAS),
    puede: () => puedeVer,
  };
  return componerDocumentoTaller(datos, arbol, {
    P: paletaGris(),
    // Returns the size it was asked for, so an expected '<svg>720×48' is really a check on width
    // and height.
    dibujar: (_, ancho, alto) => `<svg>${ancho}×${alto}`,
    ahora: AHORA,
    ...mas,
  });
}
/**
 * Flattens the elements of all sheets into one array. Sections without elements add nothing.
 */
const elementos = async (...args: Parameters<typeof componer>) =>
  (await componer(...args)).secciones.flatMap((seccion) => (seccion as SeccionLienzo).elementos ?? []);

it('el árbol se imprime en el orden en que se lee', async () => {
  // A root folder prints at level 1 and its child at level 2. The blank folder title becomes 'Sin
  // título', and an empty sheet still yields a section, 40 high.
  const { secciones, ...cabeza } = await componer([
    carpeta('', [carpeta('Marzo', [hoja([], { mostrarTitulo: false })])]),
    hoja([]),
  ]);
  expect(cabeza).toMatchObject({ tienda: 'Mi tienda', rotulo: 'Reporte a la medida', periodo: '' });
  expect(secciones).toEqual([
    { tipo: 'titulo', nivel: 1, texto: 'Sin título', intro: '' },
    { tipo: 'titulo', nivel: 2, texto: 'Marzo', intro: '' },
    { tipo: 'lienzo', titulo: '', alto: 40, elementos: [] },
    { tipo: 'lienzo', titulo: 'Mi hoja', alto: 40, elementos: [] },
  ]);
});

it('una sección común lleva el título de su nodo y dice de cuándo es', async () => {
  // Four nodes give three sections. The first node yields two, and just the first of them takes
  // its title; the blank title lets 'Gastos del periodo' stand. The node with empty dates and the
  // 'lectura' one yield nothing.
  const arbol = [
    comun('Cómo fue marzo', 'ventas'),
    comun(' ', 'gastos'),
    comun('x', 'gastos', fechas('', '')),
    comun('x', 'lectura'),
  ];
  const { secciones } = await componer(arbol);
  expect(secciones).toMatchObject([
    { tipo: 'cifras', titulo: 'Cómo fue marzo', nota: 'Marzo 2026' },
    { tipo: 'tabla', titulo: 'Formas de pago', nota: 'Cómo se cerró cada ticket' },
    { tipo: 'tabla', titulo: 'Gastos del periodo', nota: 'Marzo 2026' },
  ]);
  // grupo belongs to the ordinary report and must not leak into this document.
  for (const seccion of secciones) expect(seccion).not.toHaveProperty('grupo');
});

it('la primera hoja, si va llena, se encoge y sigue de orilla a orilla', async () => {
  // h 93 becomes 930 pixels. At scale 0.91 the element is laid out 720 / 0.91 ≈ 791 wide, so once
  // shrunk it still covers the full 720. The second copy fits as it is and must not carry a scale
  // at all.
  const llena = hoja([elemento('grafica', ['tienda ventas'], { h: 93 })]);
  const [primera, segunda] = (await (await componer([llena, llena])).secciones) as SeccionLienzo[];
  expect(primera).toMatchObject({ escala: 0.91, alto: 930, elementos: [{ x: 0, w: 791, h: 930 }] });
  expect(segunda).toMatchObject({ alto: 930, elementos: [{ w: 720 }] });
  expect(segunda).not.toHaveProperty('escala');
});

// Each row is a name, an element and the fields that must appear in its result; other fields are
// not compared. In the first chart 90 pixels leave 48 for the drawing, so title and legend take
// 42. At h 5 the same 42 leave 8, under the minimum, and nothing is drawn. The cut tables show two
// rows, but their total of $135.00 covers all of them.
it.each<[string, ElementoLienzo, object]>([
  [
    'a la gráfica le queda lo que no ocupan su título y su leyenda',
    elemento('grafica', ['producto vendido coca,arroz,jabon'], { titulo: 'Ventas', h: 9 }),
    { clase: 'grafica', titulo: 'Ventas', svg: '<svg>720×48', leyenda: [{ nombre: 'Coca 600' }, {}, {}] },
  ],
  [
    'en una muy baja no se dibuja nada',
    elemento('grafica', ['producto vendido coca,arroz,jabon'], { titulo: 'Ventas', h: 5 }),
    { svg: '', vacio: 'No hay nada que dibujar en ese periodo.' },
  ],
  [
    'la de un producto que ya no existe lo dice, en vez de dibujar unos ejes vacíos',
    elemento('grafica', ['producto vendido borrado']),
    { svg: '', vacio: 'No hay nada que dibujar en ese periodo.' },
  ],
  [
    'una sin series lo dice',
    elemento('grafica', []),
    { svg: '', vacio: 'Esta gráfica todavía no tiene datos.' },
  ],
  [
    'una tabla de días enseña los que caben y suma todos',
    elemento('tabla', ['tienda ventas'], { h: 10 }),
    {
      clase: 'tabla',
      filas: [
        ['dom 1', '$0.00'],
        ['lun 2', '$30.00'],
      ],
      total: ['Total', '$135.00'],
      nota: 'Van 2 de 31.',
    },
  ],
  [
    'una lista también',
    elemento('lista', [], { registro: 'ventas', h: 10, titulo: 'x', mostrarTitulo: false }),
    { clase: 'tabla', titulo: '', total: ['Total', '', '', '$135.00'], nota: 'Van 2 de 5.' },
  ],
  [
    'un texto guarda su aspecto',
    elemento('texto', [], { texto: 'Hola', tam: 90, alinear: 'chueco' as never, color: 'rojo' as never }),
    { clase: 'texto', texto: 'Hola', tam: 48, alinear: 'left', huecos: [] },
  ],
  [
    'un cuadro hecho cabe en su caja, y su tabla enseña lo que cabe',
    elemento('pieza', [], { h: 14, pieza: { tipo: 'tabla', fuente: 'inventario', limite: 3 } }),
    { clase: 'secciones', secciones: [{ tipo: 'tabla', titulo: 'Cuadro', nota: 'Van 3 de 4.' }] },
  ],
])('%s', async (_, uno, esperado) => {
  // The array around esperado also checks that one element in gives exactly one out.
  expect(await elementos([hoja([uno])])).toMatchObject([esperado]);
});

it('un reparto lleva su tabla donde los dos se leen; si no, el dibujo toma toda la caja', async () => {
  const pieza = { tipo: 'reparto', entidad: 'categoria', metrica: 'ventas', vista: 'dona' } as const;
  const periodos = [fechas('2026-03-01', '2026-03-31')];
  const cuadros = await elementos([
    hoja([
      elemento('pieza', [], { pieza, periodos }),
      elemento('pieza', [], { pieza, periodos, w: 36, h: 22 }),
    ]),
  ]);
  // A result without secciones would give false here and fail the comparison, so this also proves
  // that both came out as pieces.
  const tipos = cuadros.map((cuadro) => 'secciones' in cuadro && cuadro.secciones.map(({ tipo }) => tipo));
  expect(tipos).toEqual([['svg', 'tabla'], ['svg']]);
});

it('a quien no puede ver costos y ganancias no le salen tampoco en el papel', async () => {
  const arbol = [
    hoja([
      elemento('grafica', ['tienda ventas', 'tienda neta']),
      elemento('tabla', ['producto merma_dinero coca']),
      elemento('cifras', ['producto costo_compra coca']),
      elemento('lista', [], { registro: 'mermas' }),
      elemento('pieza', [], { pieza: { tipo: 'cascada' } }),
      elemento('pieza', [], { pieza: { tipo: 'tabla', fuente: 'inventario' } }),
      elemento('cifras', ['tienda ventas', 'tienda gastos']),
    ]),
  ];
  // Follows the order of the elements in the sheet above. The third argument denies the
  // permission.
  const [grafica, tabla, cifras, lista, cascada, inventario, ventas] = await elementos(arbol, {}, false);
  const tapado = expect.stringMatching(/costos y ganancias/);
  // The chart mixes sales with a profit figure, and that one series is enough to cover it whole.
  for (const uno of [grafica, tabla, cifras, lista]) expect(uno).toMatchObject({ vacio: tapado });
  expect(grafica).toMatchObject({ svg: '' });
  expect(cascada).toMatchObject({ secciones: [{ svg: '', vacio: tapado }] });
  // The inventory table still prints; just its protected columns are masked. The sales and
  // expenses figures after it stay visible.
  expect(JSON.stringify(inventario)).toContain('["Arroz","-2","$30.00","•••","•••"]');
  expect(ventas).toMatchObject({ items: [{ valor: '$135.00' }, { valor: '$25.00' }] });
  // The same tree with permission must show no mask, which proves that the dots come from the
  // permission and not from the data.
  expect(JSON.stringify(await elementos(arbol))).not.toContain('•••');
});

it('lo que falla lo dice en su lugar, y lo demás sale', async () => {
  // Keeps the expected error out of the test output and lets the calls be counted.
  const queja = vi.spyOn(console, 'error').mockImplementation(() => {});
  const roto = { ...elemento('grafica', ['tienda ventas'], { titulo: 'Rota' }) };
  const dibujar = () => {
    throw new Error('sin librería');
  };
  // An unknown type is filtered out before composing, so it leaves no element and no error. That
  // is why two results come back from three elements and the console is called once, for the chart
  // whose drawing throws.
  const otro = { ...roto, tipo: 'holograma' as never };
  const [falla, bien]: ElementoHoja[] = await elementos(
    [hoja([roto, otro, elemento('cifras', ['tienda ventas'])])],
    { dibujar },
  );
  expect(falla).toMatchObject({
    clase: 'texto',
    titulo: 'Rota',
    texto: 'No pude componer esta parte.',
    tam: 11,
  });
  expect(bien).toMatchObject({ clase: 'cifras' });
  expect(queja).toHaveBeenCalledOnce();
});

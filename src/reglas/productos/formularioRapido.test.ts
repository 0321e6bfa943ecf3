/*
 * Checks the quick product form from typed text to stored product and back, together with the
 * price, cost and margin rules it relies on. Typed prices first go through `preciosPorParte`,
 * which derives the parts left untouched, and the result feeds the product builder or the form
 * review. Several cases then load the stored product into the form again, to prove that parts
 * marked as not applicable survive the round trip. Most expectations sit in tables whose rows
 * combine typed input with the expected outcome.
 */
import { describe, expect, it } from 'vitest';
import type { Producto } from '../../base/tipos/catalogo.ts';
import type { Escrito, Pesos } from '../../base/tipos/comunes.ts';
import { CATEGORIAS_DE_FABRICA } from '../configuracion/categorias.ts';
import { avisoDeMargen, avisosDeMargen } from './avisosDeMargen.ts';
import {
  type DatosPorRevisar,
  type FormularioRapidoListo,
  formularioRapidoDeProducto,
  parcheAlVolver,
  productoDeFormularioRapido,
  productoNuevoVacio,
  productoQueVuelve,
  propuestaDeAlta,
  revisarFormularioRapido,
  sugerenciaDeArquetipo,
} from './formularioRapido.ts';
import { precioPorPiezaYTotal } from './precioPorPiezaYTotal.ts';
import { type EntradaPorParte, partesOfrecidas, preciosPorParte } from './preciosPorParte.ts';

/** "30" es un precio tecleado, null uno sin tocar y "x" una parte que no aplica. */
const entradas = (entero: string | null, medio: string | null, cuarto: string | null): EntradaPorParte => {
  // An empty string is neither of the special cases: it stays as a touched but blank price, which
  // is what the cases with '' depend on.
  const parte = (v: string | null) => (v === 'x' ? { valor: null, fuera: true } : { valor: v, fuera: false });
  return { entero: parte(entero), medio: parte(medio), cuarto: parte(cuarto) };
};

/**
 * `precios` goes after `resto`, so the derived prices can't be replaced by it. The spaces around
 * the name let the tests see that it is trimmed.
 */
const suelto = (
  precios: EntradaPorParte,
  resto: Partial<FormularioRapidoListo> = {},
): FormularioRapidoListo => ({
  ...productoNuevoVacio(' Queso '),
  venta: 'suelto',
  medida: 'kilo',
  cantidad: '2.5',
  costo: 20,
  ...resto,
  precios: preciosPorParte('kilo', precios),
});

describe('precios por parte', () => {
  // A part typed alone sets the kilo: 30 for the half gives 60, and 12 for the quarter gives 48.
  // Rounding is to cents, so 25.55 gives 12.78 and 6.39. In the fourth row the blank half stays
  // blank while the quarter still derives from 40.
  it.each([
    [entradas(null, '30', null), 60, ['60', '30', '15']],
    [entradas(null, null, '12'), 48, ['48', '24', '12']],
    [entradas('25.55', null, null), 25.55, ['25.55', '12.78', '6.39']],
    [entradas('40', '', null), 40, ['40', '', '10']],
    [entradas(null, null, null), null, ['', '', '']],
  ])('%j da %s por kilo', (tecleado, porUnidad, textos) => {
    const precios = preciosPorParte('kilo', tecleado);
    expect(precios.porUnidad).toBe(porUnidad);
    expect(precios.partes.map((p) => p.texto)).toEqual(textos);
  });
});

describe('alta rápida', () => {
  it('guarda lo tecleado, no lo derivado', () => {
    // Only the quarter was typed. The kilo price of 48 (12 × 4) is stored because the product
    // needs a main price, but the derived half of 24 stays null so that it can follow later
    // changes.
    expect(productoDeFormularioRapido(suelto(entradas(null, null, '12')))).toMatchObject({
      nombre: 'Queso',
      codigo: null,
      categoria: null,
      unidad: 'kg',
      precio: 48,
      precioMedio: null,
      precioCuarto: 12,
      stock: 2.5,
      costoProveedor: 20,
      modosVenta: ['kg', 'medio'],
    });
  });

  // The columns after the prices are the stored modes, `sinPartes`, the parts offered and the
  // parts marked out on return. `sinPartes` is written only when some parts are offered and others
  // aren't; with neither half nor quarter, the absence of 'fraccion_rapida' already says so.
  // Marking out the whole kilo adds 'monto_pesos'.
  it.each([
    [entradas('40', null, null), ['peso_exacto', 'fraccion_rapida'], undefined, ['medio', 'cuarto'], []],
    [entradas('40', 'x', null), ['peso_exacto', 'fraccion_rapida'], ['medio'], ['cuarto'], ['medio']],
    [entradas('40', 'x', 'x'), ['peso_exacto'], undefined, [], ['medio', 'cuarto']],
    [entradas('x', 'x', 'x'), ['peso_exacto', 'monto_pesos'], undefined, [], ['entero', 'medio', 'cuarto']],
  ])('lo que no aplica no se ofrece: %j', (precios, modos, fuera, ofrecidas, alVolver) => {
    const producto = productoDeFormularioRapido(suelto(precios));
    expect(producto.venta?.modos).toEqual(modos);
    expect(producto.venta?.sinPartes).toEqual(fuera);
    expect(partesOfrecidas(producto)).toEqual(ofrecidas);

    // A new product has no id, so one is added before treating it as stored. The 0 means nothing
    // is left in stock, which doesn't affect the parts compared here.
    const deVuelta = formularioRapidoDeProducto({ ...producto, id: 'p' } as Producto, 0);
    const marcadas = Object.entries(deVuelta.precios).filter(([, parte]) => parte.fuera);
    expect(marcadas.map(([id]) => id)).toEqual(alVolver);
  });

  it('un producto que vuelve a venderse llena el formulario', () => {
    // Metres aren't one of the loose measures, so rope comes back as sold by piece with no
    // measure, although its inventory unit is the metre.
    const producto = { nombre: 'Mecate', precio: 8, costo: 5.5, inventario: { unidadBase: 'metro' } };
    expect(formularioRapidoDeProducto(producto as Producto, 12)).toMatchObject({
      venta: 'pieza',
      medida: null,
      codigo: '',
      precio: '8.00',
      cantidad: '12',
      costo: { modo: 'pieza', texto: '5.50' },
    });
  });

  it('al volver a la venta manda lo de hoy; la foto solo pone lo que ya no tiene', () => {
    const foto = {
      id: 'p',
      nombre: 'Frijol',
      codigo: '750',
      precio: 30,
      precioMedio: 16,
      costo: 20,
    } as Producto;
    // Today's version lost its code and its half price but has a new price and supplier, so each
    // rule of the merge has something to act on.
    const hoy = { ...foto, codigo: null, precio: 45, precioMedio: null, proveedorId: 'norte' } as Producto;
    // The half price isn't recovered from the snapshot: the three prices travel as a group, and
    // today's 45 shows the group is present. `toEqual` ignores undefined keys, which matters
    // because the merge adds `categoria` and `sub` without a value.
    expect(productoQueVuelve(hoy, foto)).toEqual({ ...hoy, codigo: '750' });
    // With a price of 0 the group counts as missing, so the old price and half price return
    // together.
    expect(productoQueVuelve({ ...hoy, precio: 0 }, foto)).toMatchObject({ precio: 30, precioMedio: 16 });
  });

  it('al volver a la venta, lo que no aplica deja de ofrecerse', () => {
    const actual = { id: 'p', ...productoDeFormularioRapido(suelto(entradas('40', null, null))) } as Producto;
    // The form keeps cost as text with a mode, but the patch expects the amount per unit, hence
    // the override with 20.
    const f = { ...formularioRapidoDeProducto(actual, 2), precios: entradas('44', 'x', null), costo: 20 };
    const quedo = { ...actual, ...parcheAlVolver(actual, f) };
    // The form was filled with 2 in stock and the product still has 2.5, because the patch doesn't
    // carry the quantity.
    expect(quedo).toMatchObject({ precio: 44, unidad: 'kg', stock: 2.5 });
    expect(partesOfrecidas(quedo)).toEqual(['cuarto']);
  });

  // Passes the review as it stands, which the first row confirms, so each message below comes from
  // the change made in its row.
  const pieza: DatosPorRevisar = {
    nombre: 'Atún',
    venta: 'pieza',
    medida: null,
    precio: '25',
    precios: preciosPorParte(null, entradas(null, null, null)),
    cantidad: '3',
    costo: 17,
  };
  // The half is blank on purpose: it is the active part without a number that the review must
  // name.
  const granel = suelto(entradas('60', '', null));
  // Some rows fix the order of the checks: the duplicate that was taken off sale is reported even
  // though `venta` is also missing. Passing `base` stands for a product returning to sale, the
  // only case where a quantity of 0 is accepted; 2.5 passes there because metres can be split.
  // With the three parts marked out there is no price left to ask for.
  it.each<[Partial<DatosPorRevisar>, string | null]>([
    [{}, null],
    [{ nombre: '  ' }, 'Escribe el nombre.'],
    [
      { repetido: { nombre: 'Atún' }, deBaja: true, venta: null },
      'Diste de baja «Atún»: ponlo en venta desde «Dar de baja › Aún en almacén».',
    ],
    [{ repetido: { nombre: 'Atún' } }, 'Ya tienes «Atún» en tu inventario.'],
    [{ venta: null }, 'Elige cómo se vende.'],
    [{ venta: 'suelto' }, 'Elige si se vende en kilogramos o en litros.'],
    [{ cantidad: '' }, 'Escribe cuántas piezas tienes.'],
    [{ ...granel, cantidad: '0' }, 'Escribe cuántos kilos tienes.'],
    [{ cantidad: '2.5' }, 'Por pieza van enteros.'],
    [{ cantidad: '2.5', base: 'metro' }, null],
    [{ cantidad: '', base: 'metro' }, 'Escribe cuántos metros tienes.'],
    [{ cantidad: '0', base: 'metro' }, null],
    [{ cantidad: '-1', base: 'metro' }, 'Escribe cuántos metros tienes.'],
    [{ costo: 0 }, 'Escribe cuánto te costó con el proveedor.'],
    [{ precio: '0.004' }, 'Escribe el precio al público.'],
    [granel, 'Escribe el precio de medio kilo, o márcalo «No aplica».'],
    [suelto(entradas('x', 'x', 'x')), null],
    [{ promo: { problema: 'Elige una promoción.' } }, 'Promoción: Elige una promoción.'],
  ])('revisa %j', (cambio, problema) => {
    expect(revisarFormularioRapido({ ...pieza, ...cambio })).toBe(problema);
  });

  it('propone según la clase de producto y las categorías de la tienda', () => {
    const categorias = [{ id: 'lacteos', nombre: 'Lácteos', subs: ['Quesos'], oculta: false }];
    const queso = { base: 'kilo', dosFormas: false, categoria: 'lacteos', sub: 'Cremas' } as const;
    // The category exists in the shop but has no 'Cremas', so only the subcategory is dropped.
    expect(sugerenciaDeArquetipo(queso, categorias)).toEqual({
      venta: 'suelto',
      medida: 'kilo',
      categoria: 'lacteos',
      sub: null,
      dudosa: false,
    });
    // An empty category list drops the category too, and a product sold both ways leaves `venta`
    // open.
    expect(sugerenciaDeArquetipo({ ...queso, dosFormas: true }, [])).toMatchObject({
      venta: null,
      categoria: null,
      dudosa: true,
    });
  });

  // A factory code has 8 to 14 digits and doesn't start with 2. It forces sale by piece and leaves
  // fruit and vegetables out of the name search, so 'Boing mango' goes from 'frutas' to no
  // category. 1043127 is too short at 7 digits, and the other mango code starts with 2.
  it.each([
    ['Boing mango', '7501055310241', 'pieza', null],
    ['Boing mango', '', 'suelto', 'frutas'],
    ['Papas con chile y limón', '75010553', 'pieza', 'botanas'],
    ['Frijol negro', '17501055310248', 'pieza', 'granel'],
    ['Frijol negro', '', null, 'granel'],
    ['Xyz', '7501055310241', 'pieza', null],
    // La etiqueta de la tienda y la de la báscula no dicen que venga empacado.
    ['Mango', '1043127', 'suelto', 'frutas'],
    ['Mango', '2001043012505', 'suelto', 'frutas'],
  ])('%s con el código «%s» se propone por %s, en %s', (nombre, codigo, venta, categoria) => {
    // The link between `dudosa` and `venta` holds for these rows only: an unrecognised name
    // without a factory code would have no `venta` and still not be doubtful.
    expect(propuestaDeAlta({ nombre, codigo }, CATEGORIAS_DE_FABRICA)).toMatchObject({
      venta,
      categoria,
      dudosa: venta === null,
    });
  });
});

describe('costo y margen', () => {
  // 100 for 3 pieces is 33.33 each, and 25.55 for half a unit totals 12.78. A missing quantity
  // prevents the split but keeps the total that was typed.
  it.each([
    ['todo', '100', '3', 33.33, 100],
    ['pieza', '12.50', '3', 12.5, 37.5],
    ['pieza', '25.55', '0.5', 25.55, 12.78],
    ['todo', '100', '', null, 100],
    ['todo', '', '3', null, null],
    ['todo', '75010553', '3', null, null],
  ] as const)('por %s, «%s» entre «%s»', (modo, texto, cantidad, porPieza, total) => {
    expect(precioPorPiezaYTotal({ modo, texto, cantidad })).toEqual({ porPieza, total });
  });

  it('dice lo que deja o se pierde', () => {
    // No notice at all gives undefined here, which is the expected result when price or cost is
    // missing.
    const texto = (precio: Escrito<Pesos>, costo: number | null) =>
      avisoDeMargen({ precio, costo, unidad: 'pieza' })?.texto;
    // The percentage is taken on the price, not the cost: 6 out of 18 is 33 %. Selling at cost
    // still counts as leaving $0.00, not as a loss.
    expect([texto('18', 12), texto(12, 12), texto('10', 12.5), texto('', 12), texto(12, null)]).toEqual([
      'Te deja $6.00 por pieza (33 %).',
      'Te deja $0.00 por pieza (0 %).',
      'A este precio pierdes $2.50 por pieza.',
      undefined,
      undefined,
    ]);
  });

  it('avisa de cada parte que se ofrece', () => {
    // At 24 per kilo the half costs 12 and sells for the derived 15, so it leaves 3, the same 20 %
    // as the whole kilo. The quarter is marked out and gets no notice.
    const precios = preciosPorParte('kilo', entradas('30', null, 'x'));
    const avisos = avisosDeMargen({ venta: 'suelto', medida: 'kilo', precio: '', precios, costo: 24 });
    expect(avisos.map((a) => [a.id, a.texto])).toEqual([
      ['entero', 'Te deja $6.00 por kilo (20 %).'],
      ['medio', 'Te deja $3.00 por medio kilo (20 %).'],
    ]);
  });
});

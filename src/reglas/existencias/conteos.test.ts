/*
 * Pins down how a shelf count is judged: which problem blocks it, what the difference and final
 * stock are, and which texts, loss and reason result. Calls go straight to the evaluator through
 * one shared product, or through a draft first when stock moves during the count. That second path
 * matters because the draft's baseline can shift between readings. Messages are mostly compared
 * word for word, so rewording one in the rules breaks a case here.
 */
import { expect, it } from 'vitest';
import type { Conteo } from '../../base/tipos/existencias.ts';
import { producto } from '../proveedores/ejemplos.prueba.ts';
import {
  type BorradorDeConteo,
  conteoVacio,
  decirMomento,
  leerConteo,
  momentoVigente,
} from './borradorDeConteo.ts';
import {
  avisoDeUltimaCompra,
  type DatosDeConteo,
  evaluarConteo,
  resumenConteos,
  textoDelMotivo,
  textosDeConteo,
  ultimoConteoDe,
} from './conteos.ts';

/**
 * Stock 10 and cost 12.5 feed the expected figures below, such as 3 missing pieces × 12.5 = 37.50;
 * changing either means recalculating them.
 */
const prod = producto({ stock: 10, costo: 12.5 });
const contar = (tecleado: unknown, resto: Partial<DatosDeConteo> = {}) =>
  evaluarConteo({ prod, tecleado, ...resto });

// Where `foto` is 12 and stock is 10, 2 pieces left during the count. Counting 1 before that would
// leave 1 - 2 = -1, hence the negative-stock message.
it.each([
  ['', {}, 'Escribe cuánto hay de verdad.'],
  ['99999999', {}, 'Eso no parece una cantidad: revisa la cifra.'],
  ['muchos', {}, 'Escribe cuánto hay con números.'],
  ['-1', {}, 'No puede haber menos de cero.'],
  ['2.5', {}, 'Las piezas van en enteros.'],
  ['9', { foto: 12 }, 'Di si contaste antes o después de ese movimiento.'],
  [
    '1',
    { foto: 12, momento: 'antes', motivoId: 'merma' },
    'Con esa cifra la existencia quedaría en negativo.',
  ],
  ['2', { apartado: 3 }, 'No puede haber menos de lo que está en tickets abiertos (3 pz).'],
  ['9', { motivoId: 'sobrante' }, 'Di por qué falta.'],
  ['11', {}, 'Di por qué sobra.'],
  ['9', { motivoId: 'otro', otro: ' ' }, 'Escribe qué pasó.'],
] as const)('"%s" %j: %s', (tecleado, resto, problema) => {
  const evaluacion = contar(tecleado, resto);
  expect(evaluacion.problema).toBe(problema);
  // While a problem stands, no outcome text may be promised.
  expect(textosDeConteo(evaluacion)).toEqual([]);
});

it('lo vendido mientras se contaba no es un faltante', () => {
  const vendidos = { prod: { ...prod, stock: 8 }, foto: 10, motivoId: 'otro', otro: 'x' };
  // Counted before the sale, 9 is compared with 10 and the missing piece comes off the current 8,
  // giving 7. Counted after it, 9 is compared with 8 and becomes the final stock.
  expect(contar(9, { ...vendidos, momento: 'antes' })).toMatchObject({ referencia: 10, dif: -1, final: 7 });
  expect(contar(9, { ...vendidos, momento: 'despues' })).toMatchObject({ referencia: 8, dif: 1, final: 9 });
});

/**
 * Time stays fixed and there is no `ajustado`, so two views differ only in their amount, which is
 * what expires an "after" answer.
 */
const seVe = (cuanto: number) => ({ cuanto, hora: 1, cuando: 1 });
const leer = (c: BorradorDeConteo, stock: number, motivoGeneral?: string) => {
  // The baseline has to come from `momentoVigente`, as it moves from `alEmpezar` to `alDecirlo`
  // once stock changes after an "after" answer.
  const habia = momentoVigente(c, seVe(stock)).alEmpezar?.cuanto;
  const donde = { prod: { ...prod, stock }, ahora: seVe(stock), habia, libre: stock };
  return leerConteo(c, motivoGeneral ? { ...donde, motivoGeneral } : donde);
};

it('quien contó después de una venta no contó después de la siguiente', () => {
  let contado: BorradorDeConteo = { ...conteoVacio(seVe(10)), texto: '8', motivoId: 'merma' };
  expect(leer(contado, 8)).toMatchObject({
    movido: -2,
    problema: expect.stringContaining('antes o después'),
  });
  contado = { ...contado, ...decirMomento(contado, seVe(8), 'despues') };
  expect(leer(contado, 8)).toMatchObject({ movido: -2, cuadra: true });
  // Se vendieron 3 más, y de esas no ha dicho nada.
  expect(leer(contado, 5)).toMatchObject({
    movido: -3,
    problema: expect.stringContaining('antes o después'),
  });
  // The expired answer has already moved the baseline to 8, so a count of 8 made before the last 3
  // sales matches. An "before" answer doesn't expire: at stock 4 it still compares with 8.
  contado = { ...contado, ...decirMomento(contado, seVe(5), 'antes') };
  expect(leer(contado, 5)).toMatchObject({ cuadra: true, final: 5 });
  expect(leer(contado, 4)).toMatchObject({ cuadra: true, final: 4 });
});

it('el motivo de todos solo explica lo que puede explicar', () => {
  const conTodos = (texto: string, motivoId: string | null = null) =>
    leer({ ...conteoVacio(seVe(10)), texto, motivoId }, 10, 'sobrante');
  expect(conTodos('12').problema).toBeNull();
  expect(conTodos('9').problema).toBe('Di por qué falta.');
  // A reason of its own wins over the shared one, and `captura` carries no loss.
  expect(conTodos('9', 'captura')).toMatchObject({ problema: null, perdida: 0 });
});

// The 5% threshold is inclusive and applies only to shortages; a last purchase of 0 gives no
// notice.
it.each([
  [-6, 100, 'Es el 6% de tu última compra (100 pz).'],
  [-5, 100, 'Es el 5% '],
  [-4, 100, null],
  [6, 100, null],
  [-6, 0, null],
])('con %s de diferencia y %s en la última compra: %s', (dif, unidades, aviso) => {
  const ultimaCompra = { fecha: new Date(), unidades, costoUnitario: 1, total: 1 };
  const dicho = avisoDeUltimaCompra({ ultimaCompra }, { dif, base: 'pieza' });
  if (aviso) expect(dicho).toContain(aviso);
  else expect(dicho).toBeNull();
});

it('dice qué pasará y cuánto se pierde', () => {
  const textos = (tecleado: number, motivoId?: string) => textosDeConteo(contar(tecleado, { motivoId }));
  expect(textos(10)).toEqual(['Cuadra: se anota el conteo y la existencia sigue en 10 pz.']);
  expect(textos(7, 'merma')).toEqual([
    'La existencia pasa de 10 pz a 7 pz.',
    'Se apunta como merma: $37.50 a lo que te costó.',
  ]);
  expect(textos(7, 'captura')[1]).toMatch(/^No cuenta como pérdida/);
  expect(textos(12, 'sobrante')[1]).toMatch(/no mueve dinero/);
});

it('pregunta por un dedazo, sin impedir guardar', () => {
  // 100 is exactly 10 times the stock of 10, enough to trigger the notice. With zero stock there
  // is nothing to multiply, so none appears.
  expect(contar(100, { motivoId: 'sobrante' })).toMatchObject({ problema: null, aviso: expect.any(String) });
  expect(contar(100, { prod: { ...prod, stock: 0 }, motivoId: 'sobrante' }).aviso).toBeNull();
});

it('dice el motivo de cada conteo y resume varios', () => {
  // The padding checks that the free text is trimmed, and the `merma` row that it is ignored under
  // another reason.
  const otro = ' Se cayó ';
  const conteos = [contar(10), contar(9, { motivoId: 'otro', otro }), contar(8, { motivoId: 'merma' })];
  expect(conteos.map((c) => [textoDelMotivo(c, otro), c.dif, c.perdida])).toEqual([
    ['', 0, 0],
    ['Se cayó', -1, 12.5],
    ['Merma sin registrar', -2, 25],
  ]);
  expect(resumenConteos(conteos)).toEqual({ total: 3, cuadran: 1, conDiferencia: 2, perdida: 37.5 });
});

it('el último conteo es el más nuevo de los dos registros', () => {
  const conteos = [{ productoId: prod.id, fecha: 2000 }] as Conteo[];
  // `fecha` may arrive as a Date, an object with `toMillis` or something unreadable; the last
  // falls back to the list's 2000.
  const con = (fecha: unknown) => ({ ...prod, ultimoConteo: { fecha, antes: 1, despues: 1 } }) as typeof prod;
  expect(ultimoConteoDe(con(new Date(3000)), conteos)).toBe(3000);
  expect(ultimoConteoDe(con('ayer'), conteos)).toBe(2000);
  expect(ultimoConteoDe(con({ toMillis: () => 5000 }), [])).toBe(5000);
  expect(ultimoConteoDe(prod, [])).toBeNull();
});

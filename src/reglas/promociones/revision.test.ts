/*
 * Checks the promotion rules from the outside: the problem reported for each badly filled form,
 * the worked example in pesos, the generated names, the note about the gift and the copying of one
 * promotion to several products. Promotions are written in shorthand through `promo`, and `buscar`
 * supplies the sample products. Tests that need another cost, price or stock wrap `buscar` instead
 * of changing the samples.
 */
import { expect, it } from 'vitest';
import type { PremioDePromo, Promocion } from '../../base/tipos/promociones.ts';
import { buscar, promo } from './ejemplos.prueba.ts';
import { nombreDePromocion } from './nombre.ts';
import { promosPorProducto } from './promocion.ts';
import { ejemploDePromocion, notaDelRegalo, revisarPromocion } from './revision.ts';

/**
 * A fixed day keeps results that depend on today, such as "Desde hoy", the same on each run.
 */
const HOY = '2026-03-10';
const revisar = (p: Promocion, otras: Promocion[] = []) => revisarPromocion(p, buscar, otras, HOY);
const rebaja = (premio: Partial<PremioDePromo>) => ({ forma: 'rebaja', ...premio }) as const;

/**
 * Buys one Sprite and gets one free; the later cases break one part of it at a time.
 */
const base = promo('1 sprite', {});
/**
 * Each promotion is paired with the first problem it must report. In the case with a total of 54,
 * three Sprites at 18 already cost 54, so nothing is saved. The equal hours show that a schedule
 * must last some time, and the blank start notice shows that only the 61 is rejected.
 */
const casos: [string, Promocion][] = [
  ['Elige qué tiene que comprar el cliente.', promo('1 borrado', {})],
  ['Ese producto ya está en la lista.', promo('1 sprite, 2 sprite', {})],
  ['Escribe cuánto compra de Papas.', promo('1 sprite, 0 papas', {})],
  ['Por pieza van enteros.', promo('1.5 sprite', {})],
  ['Elige qué se lleva.', promo('1 sprite', { productoId: 'borrado' })],
  ['Escribe cuánto se lleva.', promo('1 sprite', { cantidad: '' })],
  ['El descuento va de 1 a 99 %.', promo('1 sprite', rebaja({ pct: '100' }))],
  ['Escribe a cuánto se lo dejas.', promo('1 sprite', { cobro: 'fijo' })],
  ['Escribe en cuánto deja todo.', promo('3 sprite', rebaja({ rebaja: 'total' }))],
  ['Escribe a cuánto deja cada uno.', promo('3 sprite', rebaja({ rebaja: 'unidad', precio: '0' }))],
  ['Di cuántas veces vale en un ticket.', { ...base, tope: { limitada: true, veces: '1.5' } }],
  [
    'Esa promoción no le baja el precio al cliente.',
    promo('3 sprite', rebaja({ rebaja: 'total', total: '54' })),
  ],
  ['Elige las fechas en el calendario.', { ...base, cuando: { ...base.cuando, repite: 'no' } }],
  ['Elige qué días de la semana.', { ...base, cuando: { ...base.cuando, repite: 'semana' } }],
  [
    'El horario tiene que empezar antes de terminar.',
    { ...base, cuando: { ...base.cuando, horario: { on: true, de: '12:00', a: '12:00' } } },
  ],
  [
    'Los días de aviso antes de terminar van de 0 a 60.',
    { ...base, avisos: { inicio: { on: true, dias: '' }, fin: { on: true, dias: '61' } } },
  ],
];
it.each(casos)('%s', (problema, promocion) => {
  expect(revisar(promocion).problema).toBe(problema);
});

it('un 2x1 bien hecho trae su ejemplo y lo que conviene saber', () => {
  // Raises the cost to 15 and empties the shelf, so the loss and stock warnings both appear.
  const caro = (id: string) => ({ ...buscar(id), costo: 15, stock: 0 }) as ReturnType<typeof buscar>;
  // Three bought plus one free, which is why the warning calls it "4x3".
  const otra = promo('3 sprite', {}, { id: 'otra' });
  // `base` is in the list too, and the single coincidence warning names the other promotion, not
  // itself.
  const revision = revisarPromocion(base, caro, [base, otra], HOY);
  // Two Sprites at 18 make 36 and one is free, so the customer pays 18. They cost 2 × 15 = 30, and
  // 18 − 30 leaves −12. The order of the warnings matters: the loss goes first.
  expect(revision).toMatchObject({
    problema: null,
    ejemplo: { normal: 36, paga: 18, ahorro: 18, costo: 30, deja: -12, sinCosto: false },
    nombre: '2x1 en Sprite',
    cuando: 'Desde hoy, hasta que la quites.',
    avisos: [
      'Pierdes $12.00 cada vez que se aplica.',
      'De Sprite solo te queda 0 pz: lo que se regala también sale de tu estante.',
      'Coincide con «4x3 en Sprite»: no se suman, el cliente paga la más barata.',
    ],
  });
});

// Covers both branches of the name: the short form for free pieces of the same product, the long
// one for weight, other products or a partial charge, then the three price cuts, the missing
// product and the trimmed store name.
it.each([
  [promo('2 sprite', {}), '3x2 en Sprite'],
  [promo('0.5 jamon', { cantidad: '0.25' }), 'Compra 0.5 kg Jamón y lleva 0.25 kg más gratis'],
  [
    promo('2 sprite, 1 papas', { productoId: 'vaso', cobro: 'fijo', precio: '1' }),
    'Compra 2 Sprite y 1 Papas y lleva 1 Vaso a $1.00',
  ],
  [promo('1 sprite', { cobro: 'pct', pct: '30' }), 'Compra 1 Sprite y lleva 1 más con 30 % menos'],
  [promo('1 sprite', rebaja({ pct: '10' })), '10 % menos en Sprite'],
  [promo('3 sprite', rebaja({ rebaja: 'total', total: '45' })), '3 Sprite por $45.00'],
  [promo('3 jamon', rebaja({ rebaja: 'unidad', precio: '20' })), 'Jamón a $20.00 desde 3 kg'],
  [promo('1 borrado', {}), 'Promoción'],
  [promo('1 sprite', {}, { nombre: ' La buena ' }), 'La buena'],
])('se llama como lo que da: %#', (promocion, nombre) => {
  expect(nombreDePromocion(promocion, buscar)).toBe(nombre);
});

it('el ejemplo de una rebaja con varios productos cuenta todo el juego', () => {
  // One Sprite and two Papas add up to 51; paying 40 for the whole set saves 11.
  const juego = promo('1 sprite, 2 papas', rebaja({ rebaja: 'total', total: '40' }));
  expect(ejemploDePromocion(juego, buscar)).toMatchObject({ normal: 51, paga: 40, ahorro: 11 });
});

it('un descuento en lo que se pesa se explica con un kilo, aunque valga desde diez gramos', () => {
  const barato = (id: string) => ({ ...buscar(id), precio: 4, costo: 3 }) as ReturnType<typeof buscar>;
  // The 0.01 kg is raised to 1 kg: 4 less 10 % is 3.60, and taking off the cost of 3 leaves 0.60.
  const { problema, ejemplo } = revisarPromocion(promo('0.01 jamon', rebaja({ pct: '10' })), barato, [], HOY);
  expect([problema, ejemplo?.normal, ejemplo?.paga, ejemplo?.deja]).toEqual([null, 4, 3.6, 0.6]);
});

it('explica cómo llega lo gratis', () => {
  expect(notaDelRegalo(base)).toMatch(/trae todas las piezas/);
  expect(notaDelRegalo(promo('1 sprite', { productoId: 'vaso' }))).toMatch(/entra solo al ticket/);
  // Half price is still paid for, so there is no gift to explain.
  expect(notaDelRegalo(promo('1 sprite', { cobro: 'mitad' }))).toBeNull();
});

it('hace la misma promoción en varios productos', () => {
  let n = 0;
  // The template gives a `vaso`, but each copy must drop it and give its own product, which a null
  // `productoId` stands for.
  const plantilla = { ...promo('2 sprite', { productoId: 'vaso' }), varios: ['papas', 'jamon'] };
  const promos = promosPorProducto(plantilla, plantilla.varios, () => `pm_${++n}`, buscar);
  expect(promos.map((p) => [p.id, p.compra, p.premio.productoId, 'varios' in p])).toEqual([
    ['pm_1', [{ productoId: 'papas', cantidad: '2' }], null, false],
    ['pm_2', [{ productoId: 'jamon', cantidad: '2' }], null, false],
  ]);
});

// The starting "1" becomes 0.01 for the ham, sold by weight, and stays 1 for the Papas, sold by
// piece. A "2" was chosen on purpose, so it is kept in both.
it.each([
  ['1', {}, ['1', '0.01']],
  ['2', {}, ['2', '2']],
  // Con tope, cada vez es un kilo.
  ['1', { tope: { limitada: true, veces: '1' } }, ['1', '1']],
])('un descuento en varios, desde %s %j', (cuanto, resto, cantidades) => {
  const plantilla = promo(`${cuanto} papas`, rebaja({ pct: '10' }), resto);
  const promos = promosPorProducto(plantilla, ['papas', 'jamon'], () => '', buscar);
  expect(promos.map(({ compra }) => compra[0]?.cantidad)).toEqual(cantidades);
});

/*
 * Pins down how promotions are counted, how they compete for the same products and how their
 * savings land on ticket lines. Small text tickets are priced from the example catalogue, then
 * passed either to vecesYAhorro for one promotion alone or to aplicarPromociones for the whole
 * ticket. Gifts, stock limits and cent rounding have their own blocks. The final test replays a
 * repeatable series of generated tickets against a slow, literal reading of the rules, which
 * guards the combinations the tables do not list.
 */
import { describe, expect, it } from 'vitest';
import { aCentavos, importeDeCantidad } from '../../base/dinero.ts';
import type { PremioDePromo, Promocion } from '../../base/tipos/promociones.ts';
import { vecesYAhorro } from './ahorro.ts';
import { buscar, promo } from './ejemplos.prueba.ts';
import { aplicarPromociones, type LineaConPrecio, repartirAhorro } from './motor.ts';

/**
 * Noon on June 10, local time; the schedule test depends on this hour.
 */
const AHORA = new Date(2026, 5, 10, 12).getTime();
/**
 * Switches the prize to a price reduction, since the example promotion otherwise gives an extra
 * unit free.
 */
const sinMas = { forma: 'rebaja' } as const;

/** "5 sprite, 0.5 jamon": los renglones a precio de lista. */
const ticket = (texto: string, yaAhorran: Record<string, number> = {}): LineaConPrecio[] =>
  texto.split(', ').map((parte) => {
    // The quantity stays as text for the amount calculation and becomes a number only in the line.
    // The uid comes from the product, so a ticket text should name each product once.
    const [cantidad, productoId = ''] = parte.split(' ');
    const listaC = importeDeCantidad(aCentavos(buscar(productoId)?.precio), cantidad);
    return {
      uid: `l-${productoId}`,
      productoId,
      cantidad: Number(cantidad),
      listaC,
      ahorroC: yaAhorran[productoId] ?? 0,
    };
  });

const aplicar = (
  lineas: LineaConPrecio[],
  promos: Promocion[],
  libre?: (id: string) => number,
  fuera?: Set<string>,
) => aplicarPromociones(lineas, buscar, promos, AHORA, libre, fuera);

const ahorros = (aplicacion: ReturnType<typeof aplicar>) =>
  Object.fromEntries([...aplicacion.porLinea].map(([uid, { ahorroC }]) => [uid, ahorroC]));

describe('lo que ahorra una promoción', () => {
  // Columns are name, purchase, prize, ticket, times and saving in cents. Five sprite on 2x1 hold
  // two sets of two, and the fifth pays full price. A fixed price of $5.00 for a $2.75 vaso still
  // counts one time but saves 0, never a negative. Reaching 3 units is a threshold, so all five
  // drop by $3.00.
  const casos: [string, string, Partial<PremioDePromo>, string, number, number][] = [
    ['2x1', '1 sprite', {}, '5 sprite', 2, 3600],
    ['el segundo a mitad', '1 sprite', { cobro: 'mitad' }, '2 sprite', 1, 900],
    [
      'el otro con descuento',
      '1 sprite',
      { cobro: 'pct', pct: '12.5', productoId: 'papas' },
      '3 sprite, 2 papas',
      2,
      412,
    ],
    [
      'el otro a precio fijo',
      '2 sprite',
      { cobro: 'fijo', precio: '5', productoId: 'vaso' },
      '2 sprite, 1 vaso',
      1,
      0,
    ],
    ['todo por un precio', '3 sprite', { ...sinMas, rebaja: 'total', total: '45' }, '7 sprite', 2, 1800],
    [
      'descuento, en todo lo que lleve',
      '1 sprite',
      { ...sinMas, rebaja: 'pct', pct: '10' },
      '7 sprite',
      7,
      1260,
    ],
    [
      'cada uno a un precio, desde 3',
      '3 sprite',
      { ...sinMas, rebaja: 'unidad', precio: '15' },
      '5 sprite',
      1,
      1500,
    ],
    ['no completa', '3 sprite', { ...sinMas, rebaja: 'unidad', precio: '15' }, '2 sprite', 0, 0],
    ['medio kilo y medio gratis', '0.5 jamon', { cantidad: '0.5' }, '2 jamon', 2, 2556],
    ['cantidad ilegible', 'dos sprite', {}, '5 sprite', 0, 0],
  ];
  it.each(casos)('%s', (_, compra, premio, lineas, veces, ahorroC) => {
    expect(vecesYAhorro(promo(compra, premio), ticket(lineas), buscar)).toEqual({ veces, ahorroC });
  });

  it('el tope por ticket también limita lo rebajado', () => {
    const tope = { limitada: true, veces: '1' };
    const cuenta = (p: Promocion) => vecesYAhorro(p, ticket('5 sprite'), buscar);
    expect(cuenta(promo('1 sprite', {}, { tope }))).toEqual({ veces: 1, ahorroC: 1800 });
    // One time covers just the 2 units of the purchase, so 10 % applies to 3600 and not to the
    // five on the ticket.
    expect(cuenta(promo('2 sprite', { ...sinMas, pct: '10' }, { tope }))).toEqual({ veces: 1, ahorroC: 360 });
    // A limit that is switched on but left blank allows zero times, not an unlimited number.
    expect(cuenta(promo('1 sprite', {}, { tope: { limitada: true, veces: '' } })).veces).toBe(0);
  });
});

describe('sobre el ticket', () => {
  it('dos que comparten un producto no se suman: queda la que más ahorra o, si empatan, la primera', () => {
    const dosPorUno = promo('1 sprite', {}, { id: 'a', nombre: 'Dos por uno' });
    const diez = promo('1 sprite, 1 papas', { ...sinMas, pct: '10' }, { id: 'b' });
    const igual = promo('1 sprite', {}, { id: 'c', nombre: 'Otra igual' });
    // The 10 % one goes first in the list and still loses, because candidates are ordered by
    // saving. The tie goes to the earlier entry since the sort is stable. The loser is dropped
    // whole: papas gets no discount even though nobody else claimed it.
    const aplicacion = aplicar(ticket('2 sprite, 1 papas'), [diez, dosPorUno, igual]);
    expect([...aplicacion.porLinea]).toEqual([
      ['l-sprite', { ahorroC: 1800, etiqueta: 'Dos por uno', detalle: '1 vez' }],
    ]);
  });

  it('cede ante el precio propio del producto si no ahorra más', () => {
    const promos = [promo('1 sprite', {})];
    // An equal saving keeps the product's own price. One cent less and the promotion replaces it
    // with its full 1800, not with the difference.
    expect(aplicar(ticket('2 sprite', { sprite: 1800 }), promos).porLinea.size).toBe(0);
    expect(ahorros(aplicar(ticket('2 sprite', { sprite: 1799 }), promos))).toEqual({ 'l-sprite': 1800 });
  });

  it('no aplica pausada, fuera de hora, ni con un producto de baja o que ya no existe', () => {
    // The window closes one minute before the test clock's noon.
    const horario = { on: true, de: '08:00', a: '11:59' };
    const base = promo('1 sprite', {});
    const promos = [
      { ...base, pausada: true },
      { ...base, cuando: { ...base.cuando, horario } },
      promo('1 sprite', { productoId: 'borrado' }),
    ];
    expect(aplicar(ticket('4 sprite'), promos)).toEqual({ porLinea: new Map(), regalos: [], avisos: [] });
    // The same promotion without those obstacles is stopped here only by sprite being out of sale.
    expect(aplicar(ticket('4 sprite'), [base], undefined, new Set(['sprite'])).porLinea.size).toBe(0);
  });

  it('una rebaja no toca el producto que quedó de un premio anterior', () => {
    // The prize still names papas, as happens after changing its form, but a reduction applies to
    // what is bought: 10 % of one sprite is 180.
    const diez = promo('1 sprite', { ...sinMas, pct: '10', productoId: 'papas' });
    expect(ahorros(aplicar(ticket('1 sprite, 1 papas'), [diez]))).toEqual({ 'l-sprite': 180 });
  });
});

describe('el regalo de otro producto', () => {
  const vasoGratis = (cantidad = '1') =>
    promo('1 sprite', { productoId: 'vaso', cantidad }, { id: 'pm', nombre: 'Con vaso' });
  // The stock function returns the same number for whichever product is asked.
  const regalar = (lineas: string, libre: number, cantidad?: string) =>
    aplicar(ticket(lineas), [vasoGratis(cantidad)], () => libre);

  it('entra solo al ticket y no cuesta nada', () => {
    // Two sprite earn two vaso at 275 each. The gift line is not in the ticket, so its saving is
    // filed under the uid 'regalo:' plus the promotion id.
    const { regalos, porLinea, avisos } = regalar('2 sprite', 10);
    expect(regalos).toEqual([{ uid: 'regalo:pm', productoId: 'vaso', cantidad: 2, promoId: 'pm' }]);
    expect(porLinea.get('regalo:pm')).toEqual({ ahorroC: 550, etiqueta: 'Con vaso', detalle: '2 veces' });
    expect(avisos).toEqual([]);
  });

  // After the ticket come the free stock, the units per gift, the units added, the savings and the
  // notices. In 'no alcanza' three sprite ask for 6 vaso and there are 5; only complete gifts are
  // given, so 4 are added, worth 1100. In the last row the vaso already on the ticket and the
  // single one in stock make up one gift of 2.
  it.each([
    ['ya está en el ticket', '2 sprite, 2 vaso', 10, '1', 0, { 'l-vaso': 550 }, []],
    ['falta una parte', '2 sprite, 1 vaso', 10, '1', 1, { 'l-vaso': 275, 'regalo:pm': 275 }, []],
    ['no hay', '2 sprite', 0, '1', 0, {}, ['No hay Vaso para el regalo de «Con vaso».']],
    [
      'no alcanza',
      '3 sprite',
      5,
      '2',
      4,
      { 'regalo:pm': 1100 },
      ['No alcanzó el regalo completo de «Con vaso».'],
    ],
    [
      'el del ticket completa el juego',
      '1 sprite, 1 vaso',
      1,
      '2',
      1,
      { 'l-vaso': 275, 'regalo:pm': 275 },
      [],
    ],
  ])('%s', (_, lineas, libre, porVez, agrega, esperados, avisos) => {
    const aplicacion = regalar(lineas, libre, porVez);
    expect(aplicacion.regalos.map((r) => r.cantidad)).toEqual(agrega ? [agrega] : []);
    expect(ahorros(aplicacion)).toEqual(esperados);
    expect(aplicacion.avisos).toEqual(avisos);
  });
});

describe('los centavos', () => {
  it.each([
    [1001, [1000, 500, 500], [501, 250, 250]],
    [9999, [1000, 500], [1000, 500]],
    [6, [3, 3, 3, 3, 1], [2, 1, 1, 1, 1]],
    [100, [0, 0], []],
  ])('%i centavos entre %j', (ahorroC, listas, partes) => {
    const dadas: number[] = [];
    const lineas = listas.map((listaC, i) => ({ uid: String(i), listaC }));
    repartirAhorro(ahorroC, lineas, (_, parteC) => dadas.push(parteC));
    expect(dadas).toEqual(partes);
  });

  it('cuando nada queda a precio normal se paga justo lo anunciado', () => {
    const pagado = (lineas: string, p: Promocion) => {
      const { porLinea, regalos } = aplicar(ticket(lineas), [p], () => 10);
      // Gift lines must be added to the list total, because their savings are in `porLinea` while
      // the original ticket does not contain them.
      const listas = [...ticket(lineas), ...regalos.flatMap((r) => ticket(`${r.cantidad} ${r.productoId}`))];
      const ahorro = [...porLinea.values()].reduce((suma, a) => suma + a.ahorroC, 0);
      return listas.reduce((suma, l) => suma + l.listaC, 0) - ahorro;
    };
    // A kilo lists at 2555, but two halves at $10.00 must come to exactly 2000. In the next case
    // the cheese leaves no rounding behind and only the two sprite are paid.
    expect(pagado('1 jamon', promo('0.5 jamon', { ...sinMas, rebaja: 'total', total: '10' }))).toBe(2000);
    expect(pagado('2 sprite', promo('1 sprite', { productoId: 'queso', cantidad: '0.25' }))).toBe(3600);
  });
});

it('contra una lectura a mano de las reglas, ningún ticket al azar se descuadra', () => {
  // The fixed seed makes each run produce the same 400 tickets, so a failure can be repeated.
  let semilla = 7;
  const azar = (n: number) => {
    semilla = (semilla * 16807) % 2147483647;
    return semilla % n;
  };
  const ids = ['sprite', 'papas', 'vaso'];
  for (let ronda = 0; ronda < 400; ronda++) {
    const lineas = ticket(ids.map((id) => `${1 + azar(9)} ${id}`).join(', '));
    const promos = Array.from({ length: 1 + azar(5) }, (_, n) => {
      // Purchase and gift are drawn separately and may be the same product, which covers both
      // 2x1-style offers and gifts of something else.
      const compra = `${1 + azar(3)} ${ids[azar(3)]}`;
      const cantidad = String(1 + azar(2));
      return promo(compra, { productoId: ids[azar(3)] ?? null, cantidad }, { id: `${ronda}-${n}` });
    });
    // A mano: se van separando juegos completos del ticket hasta que ya no sale otro.
    const aMano = (p: Promocion) => {
      const quedan = new Map(lineas.map((l) => [l.productoId, l.cantidad]));
      // Subtracts first and then reports whether there was enough. Purchase and gift draw from the
      // same map, so when they are one product its units are not counted twice.
      const tomar = (id: string, n: number) => {
        quedan.set(id, (quedan.get(id) ?? 0) - n);
        return (quedan.get(id) ?? 0) >= 0;
      };
      const [compra] = p.compra;
      const regalo = p.premio.productoId ?? '';
      let gratisC = 0;
      for (;;) {
        const alcanza = tomar(compra?.productoId ?? '', Number(compra?.cantidad));
        // A set counts only if both parts were available. The loop ends because every pass removes
        // at least one purchased unit.
        if (!tomar(regalo, Number(p.premio.cantidad)) || !alcanza) return gratisC;
        gratisC += Number(p.premio.cantidad) * aCentavos(buscar(regalo)?.precio);
      }
    };
    for (const p of promos) expect(vecesYAhorro(p, lineas, buscar).ahorroC).toBe(aMano(p));
    const tomados = new Set<string>();
    let esperadoC = 0;
    // Repeats the selection rule by hand: the largest saving first, skipping a promotion that
    // saves nothing or touches a product already taken.
    for (const p of [...promos].sort((a, b) => aMano(b) - aMano(a))) {
      const suyos = [p.compra[0]?.productoId ?? '', p.premio.productoId ?? ''];
      if (aMano(p) === 0 || suyos.some((id) => tomados.has(id))) continue;
      for (const id of suyos) tomados.add(id);
      esperadoC += aMano(p);
    }
    // With zero stock no gift can be added, so savings can come only from units already on the
    // ticket, which is what the hand count assumes.
    const { porLinea, regalos } = aplicar(lineas, promos, () => 0);
    expect(regalos).toEqual([]);
    expect([...porLinea.values()].reduce((suma, a) => suma + a.ahorroC, 0)).toBe(esperadoC);
    // The total could match while one line is discounted below zero, so each line is also held to
    // its own list value.
    for (const l of lineas) expect(porLinea.get(l.uid)?.ahorroC ?? 0).toBeLessThanOrEqual(l.listaC);
  }
});

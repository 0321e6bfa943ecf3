/*
 * Covers the path of a loss of goods: which units a product can be counted in, how typed text
 * becomes a quantity to deduct, and what money is lost or put in. The early tests take those steps
 * one at a time, and the last ones run them together through leerMerma and estadoDeMermaRapida.
 * Two products are shared: a tomato sold by weight with 2 kg in stock, and a soft drink counted in
 * pieces with 40.
 */
import { describe, expect, it } from 'vitest';
import { producto } from '../proveedores/ejemplos.prueba.ts';
import { estadoDeMermaRapida, leerMerma, mermaVacia } from './borradorDeMerma.ts';
import { MOTIVOS_DE_LO_FRESCO, MOTIVOS_MERMA } from './mermas.datos.ts';
import {
  calcularCantidadMerma,
  cantidadConGramos,
  cantidadesRapidasMerma,
  dineroDeMerma,
  motivoMerma,
  motivosMermaPara,
  revisarMerma,
} from './mermas.ts';
import { piezaPorNombre, unidadesParaMerma } from './unidadesDeMerma.ts';

const jitomate = producto({ nombre: 'Jitomate saladet', categoria: 'verduras', unidad: 'kg', stock: 2 });
/**
 * Two sale forms share a name apart from case and spaces, and a third equals one base piece, so
 * the unit list has repeats to discard.
 */
const refresco = producto({
  stock: 40,
  costo: 10,
  precio: 15,
  empaque: { nombre: 'Cajón', contiene: 12 },
  venta: {
    unidadBase: 'pieza',
    modos: [],
    opciones: [],
    formas: [
      { id: 'a', nombre: 'Bolsa', cantidadBase: 3, precio: 40 },
      { id: 'b', nombre: ' bolsa ', cantidadBase: 5, precio: 60 },
      { id: 'c', nombre: 'Suelto', cantidadBase: 1, precio: 15 },
    ],
  },
});

// The name is matched despite capitals, plurals and a misspelling such as "Zebollas". The jalapeño
// has its own weight, different from other chiles, and an unknown name gives no match.
it.each([
  ['Jitomate saladet', 'jitomate', 150],
  ['Chile jalapeño', 'chile', 20],
  ['CHILES serranos', 'chile', 10],
  ['Zebollas moradas', 'cebolla', 200],
  ['Papaya', 'papaya', 1500],
  ['Jabón', undefined, undefined],
])('%s se cuenta en piezas de %s', (nombre, singular, gramos) => {
  const fila = piezaPorNombre(nombre);
  expect([fila?.singular, fila?.gramos]).toEqual([singular, gramos]);
});

it('se cuenta por pieza, en su unidad, en sus formas de venta o en su empaque', () => {
  expect(unidadesParaMerma(jitomate).map((u) => [u.id, u.plural, u.aprox])).toEqual([
    ['pieza', 'jitomates', true],
    ['base', 'kilos', false],
  ]);
  // Of the two bags the first one stays, with 3 pieces, and the loose form disappears because it
  // repeats the base unit.
  expect(unidadesParaMerma(refresco).map((u) => [u.id, u.plural, u.factor, u.detalle])).toEqual([
    ['base', 'piezas', 1, undefined],
    ['forma:0', 'bolsas', 3, '3 pz'],
    ['empaque', 'cajones', 12, '12 pz'],
  ]);
  // A fruit whose name isn't recognised can still be counted by piece, but with no usual weight to
  // propose.
  const rara = { ...jitomate, nombre: 'Tejocote', categoria: 'frutas' };
  expect(unidadesParaMerma(rara)[0]).toMatchObject({ id: 'pieza', gramos: null });
});

const MUCHO = 'Eso es mucho más de lo que hay (2 kg). Si se perdió todo, usa «Todo lo que hay».';
describe('de lo escrito a lo que se descuenta', () => {
  // libre is what can be deducted after open tickets; gramos null means the usual weight, 150 g
  // for this tomato.
  const calcular = (unidadId: string, texto: string, libre = 2, gramos: unknown = null) =>
    calcularCantidadMerma({
      prod: jitomate,
      libre,
      lista: unidadesParaMerma(jitomate),
      unidadId,
      texto,
      gramos,
    });

  // Ten tomatoes weigh 10 × 0.150 = 1.5 kg. Twenty would be 3 kg, and since a count by piece is
  // approximate it is cut to the 2 kg available instead of being refused.
  it.each([
    ['pieza', '10', 1.5, false],
    ['pieza', '20', 2, true],
    ['base', '0.001', 0.001, false],
    ['base', '2', 2, false],
  ])('%s %s son %s kg', (unidadId, texto, cantidad, topada) => {
    expect(calcular(unidadId, texto)).toMatchObject({ cantidad, topada, problema: null });
  });

  // Here nothing is deducted. Forty-five tomatoes are 6.75 kg, too far above 2 kg to be cut down.
  // An exact weight gets no such leeway: 2.5 kg is refused. With 1.8 kg the stock would be enough,
  // but not the 1.5 kg free, so the message mentions the ticket. An empty gramos is a cleared
  // field, unlike null.
  it.each([
    ['pieza', '45', 2, null, MUCHO],
    ['base', '99999999999', 2, null, MUCHO],
    ['base', '2.5', 2, null, 'Solo puedes descontar 2 kg.'],
    ['base', '1.8', 1.5, null, 'Solo puedes descontar 1.5 kg: lo demás está apartado en un ticket abierto.'],
    ['base', '0.0004', 2, null, 'Es muy poquito para descontarlo.'],
    ['base', '1,5', 2, null, 'Escribe cuánto se perdió.'],
    ['pieza', '1.5', 2, null, 'Escribe un número entero de jitomates.'],
    ['pieza', '1', 2, '', 'Escribe cuánto pesa cada jitomate.'],
    ['base', '1', 0, null, 'Todo lo que hay está apartado en un ticket abierto.'],
  ])('%s "%s" con %s libres', (unidadId, texto, libre, gramos, problema) => {
    expect(calcular(unidadId, texto, libre, gramos)).toMatchObject({ cantidad: 0, problema });
  });
});

it('ofrece de una vez el último pedido o todo lo que hay', () => {
  // Months count from zero, so this is 10 March. The order came on the 8th at night, 37 hours
  // earlier, and still reads as 2 days because calendar days are compared.
  const ahora = new Date(2026, 2, 10, 9);
  const con = (unidades: number) => ({
    ...refresco,
    ultimaCompra: { fecha: new Date(2026, 2, 8, 20), unidades, costoUnitario: 10, total: 0 },
  });
  const rapidas = (unidades: number, libre: number) =>
    cantidadesRapidasMerma(con(unidades), libre, ahora).map((r) => [r.id, r.cantidad, r.detalle]);
  expect(rapidas(12, 40)).toEqual([
    ['pedido', 12, '12 pz, llegó hace 2 días'],
    ['todo', 40, '40 pz'],
  ]);
  expect(rapidas(60, 40)).toEqual([['todo', 40, '40 pz; llegaron 60 pz hace 2 días']]);
  expect(rapidas(12, 0)).toEqual([]);
});

it('la tienda pierde lo que costó, menos lo que alguien ponga', () => {
  const tres = (quien: 'tienda' | 'pongo', puesto: unknown, motivo = 'propio') =>
    dineroDeMerma({ prod: refresco, cantidad: 3, motivo: motivoMerma(motivo), quien, puesto });
  // Three pieces cost 30 and sell for 45. Paying list price leaves a loss of 0, not -15; putting
  // in 20 leaves 10. Robbery isn't a payable reason, so its 20 is ignored.
  expect(tres('tienda', null)).toEqual({ perdida: 30, entra: 0 });
  expect(tres('pongo', null)).toEqual({ perdida: 0, entra: 45 });
  expect(tres('pongo', '20')).toEqual({ perdida: 10, entra: 20 });
  expect(tres('pongo', '20', 'robo')).toEqual({ perdida: 30, entra: 0 });
  const sinCosto = { ...refresco, costo: 0 };
  expect(dineroDeMerma({ prod: sinCosto, cantidad: 3, motivo: null })).toEqual({ perdida: 0, entra: 0 });
});

it('pide el motivo y, si alguien paga, la caja abierta y cuánto pone', () => {
  const revisar = (motivoId: string | null, resto = {}) =>
    revisarMerma({ calculo: { problema: null }, motivoId, ...resto });
  // The last case passes with the drawer closed because robbery admits no payment; own
  // consumption, checked next, does admit it and is stopped.
  expect([
    revisar(null),
    revisar('otro', { otro: ' ' }),
    revisar('regalo', { quien: 'pongo', puesto: '0' }),
    revisar('regalo', { quien: 'pongo' }),
    revisar('robo', { quien: 'pongo', cajaAbierta: false }),
  ]).toEqual(['Di por qué se perdió.', 'Escribe qué pasó.', 'Escribe cuánto pones.', null, null]);
  expect(revisar('propio', { quien: 'pongo', cajaAbierta: false })).toMatch(/^La caja está cerrada/);
  // De lo fresco se ofrece primero lo que más le pasa, y no falta ninguno.
  expect(
    motivosMermaPara(jitomate)
      .slice(0, 4)
      .map((m) => m.id),
  ).toEqual(MOTIVOS_DE_LO_FRESCO);
  // Sets compare the contents without the order, which changes for fresh goods.
  expect(new Set(motivosMermaPara(jitomate))).toEqual(new Set(MOTIVOS_MERMA));
  expect([cantidadConGramos(0.25, 'kilo'), cantidadConGramos(1.5, 'litro')]).toEqual(['250 g', '1.5 L']);
});

it('de lo escrito sale cuánto se descuenta, cuánto se pierde y qué falta', () => {
  const prod = { ...jitomate, stock: 4, costo: 16, precio: 26 };
  const leer = (c: Partial<ReturnType<typeof mermaVacia>>, cajaAbierta = true) =>
    leerMerma({ ...mermaVacia(), ...c }, { prod, libre: 4, cajaAbierta });
  // With no unit chosen the first one applies, the piece: 6 × 0.150 = 0.9 kg, and 0.9 × 16 =
  // 14.40. The figures come out even though the reason is still missing.
  expect(leer({ texto: '6' })).toMatchObject({
    calculo: { cantidad: 0.9, aprox: true },
    dinero: { perdida: 14.4, entra: 0 },
    problema: 'Di por qué se perdió.',
  });
  const pongo = { texto: '6', motivoId: 'propio', quien: 'pongo' } as const;
  // At list price the payer puts in 0.9 × 26 = 23.40, which covers the cost.
  expect(leer(pongo)).toMatchObject({ dinero: { perdida: 0, entra: 23.4 }, problema: null });
  expect(leer(pongo, false).problema).toMatch(/^La caja está cerrada/);
});

// Empty text is neither done nor wrong. Twelve pieces cost 120 and leave 28, counted from the
// stock of 40 and not from the 38 free. Thirty-nine fit in the stock but exceed what is free.
it.each([
  ['', { cantidad: 0, hecho: false, problema: null }],
  ['12', { cantidad: 12, perdida: 120, despues: 28, hecho: true, problema: null }],
  ['1.5', { cantidad: 0, hecho: false, problema: 'Escribe un número entero de piezas.' }],
  ['39', { hecho: false, problema: expect.stringContaining('apartado en un ticket abierto') }],
])('en la merma de varios, "%s"', (texto, estado) => {
  expect(estadoDeMermaRapida({ prod: refresco, libre: 38, texto })).toMatchObject(estado);
});

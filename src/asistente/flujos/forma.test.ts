/*
 * Runs the sale form flow against a test shop through pedirFlujo, from the data known at opening
 * to the product as saved. The tables cover the changes that go through, the ones objecion
 * refuses, the margin text, the singular wording and which questions remain. Expected texts are
 * compared literally, so rewording a message means changing its row here.
 */
import { expect, it } from 'vitest';
import { producto } from '../../reglas/proveedores/ejemplos.prueba.ts';
import { pedirFlujo } from './flujo.prueba.ts';
import { FLUJO_FORMA } from './forma.ts';

const forma = (id: string, nombre: string, cantidadBase: number, precio: number) => ({
  ...{ id, nombre, cantidadBase, precio },
  aprox: false,
});
/**
 * Each egg costs 2.50, so the half tray of 15 costs 37.50 and the tray of 30 costs 75.00; the loss
 * and margin figures further down start from that cost.
 */
const HUEVO = producto({
  ...{ id: 'huevo', nombre: 'Huevo', costo: 2.5, precio: 3.5 },
  venta: {
    ...{ unidadBase: 'pieza', modos: ['unidad_entera'], opciones: [] },
    formas: [forma('a', 'Media tapa', 15, 50), forma('b', 'Tapa', 30, 98)],
  },
});
/**
 * Has no venta at all, which exercises creating the first form on a product sold by weight.
 */
const FRIJOL = producto({
  id: 'frijol',
  nombre: 'Frijol',
  unidad: 'kg',
  granel: true,
  costo: 20,
  precio: 32,
});

const pedir = (productoId: string, previo: Record<string, unknown>) =>
  pedirFlujo(
    FLUJO_FORMA,
    { productoId, ...previo },
    { semillas: { productos: [HUEVO, FRIJOL, producto()] } },
  );

// Partial and upper-case names find the stored form, and "TAPA" must reach "Tapa", not "Media
// tapa". Whatever is left out keeps its stored value: a price of 52 alone leaves the 15 pieces.
// Beans accept 0.25 because kilos can be split.
it.each([
  ['huevo', { forma: 'media', precio: 52 }, ['Media tapa 15 $52', 'Tapa 30 $98']],
  ['huevo', { forma: 'TAPA', cantidad: 36 }, ['Media tapa 15 $50', 'Tapa 36 $98']],
  ['huevo', { forma: 'media tapa', quitar: true }, ['Tapa 30 $98']],
  ['frijol', { forma: 'Bolsita', cantidad: 0.25, precio: 9 }, ['Bolsita 0.25 $9']],
])('en %s, %o deja %o', async (id, previo, quedan) => {
  const flujo = pedir(id, previo);
  expect(flujo.preguntas()).toEqual([]);
  expect(flujo.objecion()).toBeNull();
  expect(flujo.exito()).toBe('quitar' in previo ? 'Forma quitada' : 'Forma guardada');
  expect(await flujo.hacer()).toMatchObject({ ok: true });
  const { venta, modosVenta } = flujo.t().getProducto(id)!;
  expect(venta?.formas.map((f) => `${f.nombre} ${f.cantidadBase} $${f.precio}`)).toEqual(quedan);
  // Lo demás que ofrece la caja no depende de que ya tuviera formas.
  expect(venta).toMatchObject({ modos: [id === 'huevo' ? 'unidad_entera' : 'peso_exacto'], opciones: [] });
  expect(modosVenta).toEqual([id === 'huevo' ? 'pieza' : 'kg']);
});

// The fourth row is the break-even case: 12 × 2.50 is 30.00, equal to the price, and that is
// refused too. In the last one the quantity is left out, so the stored 15 is used and nothing
// differs.
it.each([
  ['huevo', { forma: 'cono', quitar: true }, 'Huevo no tiene esa forma. Las que tiene: Media tapa, Tapa.'],
  ['refresco', { forma: 'six', quitar: true }, 'Refresco no tiene formas de venta que quitar.'],
  ['huevo', { forma: 'Cono', cantidad: 1.5, precio: 9 }, 'Huevo se cuenta en piezas: la cantidad va entera.'],
  [
    'huevo',
    { forma: 'Cono', cantidad: 12, precio: 30 },
    'A $30.00 venderías «Cono» por debajo de lo que te cuesta ($30.00).',
  ],
  [
    'huevo',
    { forma: 'media tapa', precio: 50 },
    '«Media tapa» ya lleva 15 a $50.00. No hay nada que cambiar.',
  ],
])('en %s, %o no se hace', (id, previo, motivo) => {
  expect(pedir(id, previo).objecion()).toBe(motivo);
});

// Cost against price: 2.50 − 2 loses 0.50, 30 − 24 loses 6, and 40 − 30 leaves 10. The 25 % is
// measured on the price (10 / 40), not on the cost.
it.each([
  [{ forma: 'Suelto', cantidad: 1, precio: 2 }, 'Pierdes $0.50: 1 pz te cuesta $2.50.'],
  [{ forma: 'Cono', cantidad: 12, precio: 24 }, 'Pierdes $6.00: 12 pz te cuestan $30.00.'],
  [{ forma: 'Cono', cantidad: 12, precio: 40 }, 'Te deja $10.00 por 12 pz (25 %).'],
])('al teclear %o se lee: %s', (previo, texto) => {
  expect(pedir('huevo', previo).d().deja?.texto).toBe(texto);
});

it('una sola se dice en singular', () => {
  expect(pedir('huevo', { forma: 'Suelto', cantidad: 1, precio: 4 }).propuesta()).toContain(
    '(1 pieza) a $4.00',
  );
});

// The product is given, so its step never shows. Naming "tapa" brings in its stored quantity and
// leaves the price as the one thing to ask.
it('pregunta solo lo que falta', () => {
  expect(pedir('huevo', {}).preguntas()).toEqual(['forma', 'cantidad', 'precio']);
  expect(pedir('huevo', { forma: 'tapa' }).preguntas()).toEqual(['precio']);
});

/*
 * Exercises product editing from draft to result: a product is turned into a draft of typed texts,
 * some fields are replaced, and the tests look at the patch to save, the before-and-after lines or
 * the validation message. Some cases merge the patch back into the product to check what a
 * reopened form would show. The sample products, sold by piece, by kilo and by litre without fixed
 * prices, are shared, so cases spread them into new objects instead of changing them.
 */
import { describe, expect, it } from 'vitest';
import type { Producto } from '../../base/tipos/catalogo.ts';
import { producto } from '../proveedores/ejemplos.prueba.ts';
import {
  aplicarMargenAlFormulario,
  type BorradorProducto,
  borradorDeProducto,
  margenDelFormulario,
  parcheDeBorrador,
} from './edicion.ts';
import { cambiosDeBorrador } from './edicionCambios.ts';
import { validarFormularioProducto } from './edicionRevision.ts';
import { sinPreciosFijos } from './preciosPorParte.ts';

/**
 * The patch uses this as the fijo value only when quick access is switched on for a product that
 * had none.
 */
const AHORA = 1_000;
const jabon = producto({ id: 'p1', nombre: 'Jabón', codigo: '750', precio: 18, costo: 10, stock: 5 });
const queso = producto({
  ...{ id: 'p2', nombre: 'Queso', unidad: 'kg', granel: true, precio: 40, costo: 30 },
  venta: { unidadBase: 'kilo', modos: ['peso_exacto', 'monto_pesos'], opciones: [], formas: [] },
});
const cloro = producto({
  ...{ id: 'p3', nombre: 'Cloro', unidad: 'kg', unidadMedida: 'litro', precio: 0, costo: 8 },
  venta: { unidadBase: 'litro', modos: ['volumen_exacto', 'monto_pesos'], opciones: [], formas: [] },
});
const otros = [jabon, queso, cloro];

type Cambio = Partial<BorradorProducto>;
/**
 * Starts from the product's own draft, so a case differs only in the fields it names. The spread
 * is shallow: precios, mayoreo and formas must be given whole.
 */
const con = (p: Producto, cambio: Cambio): BorradorProducto => ({ ...borradorDeProducto(p), ...cambio });
/**
 * valor null with fuera false means the part is offered without a price of its own; fuera true
 * means it isn't offered.
 */
const parte = (valor: string | null, fuera = false) => ({ valor, fuera });
const cambios = (p: Producto, cambio: Cambio) =>
  cambiosDeBorrador(p, con(p, cambio)).map((c) => `${c.campo}: ${c.antes} → ${c.despues}`);
/**
 * The name doubles as the id. Since it doesn't match the id of a saved form, nothing from that
 * saved form is carried into the patch.
 */
const forma = (nombre: string, cantidad: string, precio: string) => ({
  ...{ id: nombre, nombre, cantidad, precio, aprox: false },
});

// The product list includes the product being edited, so its own name and code must not count as
// duplicates.
it.each(otros)('$nombre sin cambios no cambia nada', (p) => {
  expect(cambios(p, {})).toEqual([]);
  expect(validarFormularioProducto(con(p, {}), { prod: p, productos: otros, apartado: 0, fijos: 0 })).toBe(
    null,
  );
});

describe('lo que se ofrece de lo suelto', () => {
  const soloKilo = borradorDeProducto(queso).precios;
  // In the second case only the half has a price, so the kilo price is derived from it: 25 × 2 =
  // 50. That is why both Precio and Medio appear as changes.
  it.each<[string, Producto, BorradorProducto['precios'], Partial<Producto>, string[]]>([
    [
      'el medio, sin precio propio',
      queso,
      { ...soloKilo, medio: parte(null) },
      { precio: 40, precioMedio: null },
      ['Medio: No se ofrece → La mitad'],
    ],
    [
      'solo el precio del medio',
      queso,
      { ...soloKilo, entero: parte(null), medio: parte('25') },
      { precio: 50, precioMedio: 25 },
      ['Precio: $40.00 → $50.00', 'Medio: No se ofrece → $25.00'],
    ],
    [
      'nada: por lo que pida el cliente',
      queso,
      { entero: parte('40', true), medio: parte(null, true), cuarto: parte(null, true) },
      { precio: 0 },
      ['Precio: $40.00 → Sin precio'],
    ],
  ])('%s', (_, p, precios, parche, renglones) => {
    const f = con(p, { precios });
    const escrito = parcheDeBorrador(p, f, { ahora: AHORA });
    expect(escrito).toMatchObject(parche);
    expect(cambios(p, { precios })).toEqual(renglones);
    // Al volver a abrirlo dice lo mismo.
    const marcadas = ({ precios: de }: BorradorProducto) => Object.values(de).map(({ fuera }) => fuera);
    // Only the fuera flags are compared, because the values may differ: a kilo price left empty
    // and derived as 50 comes back filled in.
    expect(marcadas(borradorDeProducto({ ...p, ...escrito }))).toEqual(marcadas(f));
  });

  it('a lo que va sin precios fijos se le cambia lo demás', () => {
    const f = con(cloro, { minimo: '4' });
    // The patch rewrites precio and venta even though only minimo was edited, so the merged
    // product must still count as having no fixed prices.
    const quedo = { ...cloro, ...parcheDeBorrador(cloro, f, { ahora: AHORA }) };
    expect([quedo.minimo, sinPreciosFijos(quedo)]).toEqual([4, true]);
  });
});

it('de pieza a kilo cambia también lo que hay, y lo dice', () => {
  const aKilo: Cambio = { base: 'kilo', existencia: '2.5' };
  const ultimaCompra = { fecha: '2026-12-01', unidades: 24, costoUnitario: 10, total: 240 };
  const parche = parcheDeBorrador(jabon, con(jabon, aKilo), { ahora: AHORA });
  // The patch has to carry ultimaCompra as an explicit undefined. If the key were left out, the
  // merge would keep a purchase of 24 pieces on a product now counted in kilos.
  expect({ ...jabon, ultimaCompra, ...parche }.ultimaCompra).toBeUndefined();
  expect(parche).toMatchObject({
    ...{ stock: 2.5, unidad: 'kg', granel: true, unidadMedida: 'kilo' },
    inventario: { unidadBase: 'kilo' },
    venta: { unidadBase: 'kilo', modos: ['peso_exacto'] },
  });
  // Changing the unit touches later lines too, so only the first two are compared; the fields
  // listed before them stay the same.
  expect(cambios(jabon, aKilo).slice(0, 2)).toEqual([
    'Se vende: Por pieza → Por kilo',
    'Existencia: 5 pz → 2.5 kg',
  ]);
});

it('un acceso rápido conserva su lugar, y lo demás de la compra no se pierde', () => {
  const compra = {
    unidad: 'caja',
    unidadContenido: 'pieza',
    contiene: 12,
    precioUnidad: 90,
    pesoVariable: false,
  };
  const p = { ...jabon, fijo: 7, compra };
  // A fijo already set wins over AHORA, so 7 stays. The pack wasn't touched, so compra is left out
  // of the patch and the merge keeps the stored one.
  const parche = parcheDeBorrador(p, con(p, { precio: '20' }), { ahora: AHORA });
  expect(parche).toMatchObject({ fijo: 7, precio: 20 });
  expect(parche).not.toHaveProperty('compra');
  // Switching quick access off gives undefined, not false. The new pack content, 24, is copied
  // into compra while its other fields, such as precioUnidad 90, stay.
  const conCaja = con(p, { empaqueNombre: 'Caja', empaqueContiene: '24', fijo: false });
  expect(parcheDeBorrador(p, conCaja, { ahora: AHORA })).toMatchObject({
    fijo: undefined,
    empaque: { nombre: 'Caja', contiene: 24 },
    compra: { ...compra, contiene: 24 },
  });
});

it('una forma que solo cambia lo que lleva también se guarda', () => {
  const formas = [{ id: 'f1', nombre: 'Bolsa', cantidadBase: 6, precio: 50 }];
  const p = {
    ...jabon,
    venta: { unidadBase: 'pieza', modos: ['unidad_entera'], opciones: [], formas },
  } as Producto;
  // Name and price are equal on both sides, so the amounts are what make the line differ. The
  // second form has only blanks and is ignored.
  expect(cambios(p, { formas: [forma('Bolsa', '5', '50'), forma('', '', ' ')] })).toEqual([
    'Formas de venta: Bolsa de 6 pz $50.00 → Bolsa de 5 pz $50.00',
  ]);
});

// In the first row the exact price would be 10 / 0.7 ≈ 14.29, but 14.50 is expected. Its real
// margin is 4.50 / 14.50 ≈ 31 %, so the typed 30 stays in view until margen is null again. With a
// margin of 100 or no cost, precio is left out of the change and only the typed margin is kept.
it.each([
  ['10', '30', '14.50', '30'],
  ['10', '100', undefined, '100'],
  ['', '30', undefined, '30'],
])('con costo «%s» y margen «%s» el precio es %s', (costo, margen, precio, aLaVista) => {
  const f = con(jabon, { costo });
  const cambio = aplicarMargenAlFormulario(f, margen);
  expect(cambio.precio).toBe(precio);
  expect(margenDelFormulario({ ...f, ...cambio })).toBe(aLaVista);
  if (precio) expect(margenDelFormulario({ ...f, ...cambio, margen: null })).toBe('31');
});

// Some rows fix how input is read: names are compared without case or accents, codes are trimmed,
// 0.004 counts as no price, and a decimal comma isn't accepted as a number.
it.each<[Cambio, string]>([
  [{ nombre: ' ' }, 'El producto necesita un nombre.'],
  [{ nombre: 'QUÉSO' }, 'Ya hay otro producto que se llama «Queso».'],
  [{ codigo: ' 999 ' }, 'Ese código ya es de Pan.'],
  [{ base: 'kilo' }, 'Di cuántos kilos tienes ahora.'],
  [{ precio: '0.004' }, 'Escribe el precio al público.'],
  [{ costo: '1,5' }, 'Escribe lo que te cuesta con números.'],
  [{ margen: '100' }, 'El margen va de 0 a menos de 100 %.'],
  [{ mayoreo: { on: true, desde: '', precio: '' } }, 'Di desde cuántas va el mayoreo.'],
  [{ mayoreo: { on: true, desde: '2.5', precio: '' } }, 'El mayoreo va desde piezas enteras.'],
  [{ mayoreo: { on: true, desde: '6', precio: '' } }, 'Escribe el precio de mayoreo.'],
  [
    { mayoreo: { on: true, desde: '6', precio: '18' } },
    'El mayoreo tiene que ser más barato que el precio normal.',
  ],
  [{ minimo: '' }, 'Escribe el mínimo con números.'],
  [{ empaqueContiene: '12' }, 'Di cómo se llama lo que trae varias: caja, cartón, costal.'],
  [{ empaqueNombre: 'Caja' }, 'Di cuánto trae: Caja.'],
  [{ empaqueNombre: 'Caja', empaqueContiene: '1' }, 'Caja tiene que traer más de una.'],
  [{ empaqueNombre: 'Caja', empaqueContiene: '1.5' }, 'Lo que trae: Caja va en enteros.'],
  [{ formas: [forma('', '2', '')] }, 'A una forma de venta le falta el nombre.'],
  [{ formas: [forma('Tira', '', '5')] }, 'Tira: di cuánto lleva.'],
  [{ formas: [forma('Tira', '1.5', '5')] }, 'Tira: en piezas va en enteros.'],
  [{ formas: [forma('Tira', '2', '')] }, 'Tira: di a cómo la das.'],
  [{ formas: [forma('Tira', '2', '5'), forma(' TIRA', '3', '7')] }, 'Hay dos formas que se llaman «TIRA».'],
  [{ fijo: true }, 'Caben 12 accesos rápidos: quita uno en la caja.'],
])('con %j dice: %s', (cambio, problema) => {
  // Pan is added so that code 999 is taken, and fijos: 12 fills the quick-access limit for the
  // last row.
  const productos = [...otros, producto({ id: 'p4', nombre: 'Pan', codigo: '999' })];
  const contexto = { prod: jabon, productos, apartado: 0, fijos: 12 };
  expect(validarFormularioProducto(con(jabon, cambio), contexto)).toBe(problema);
});

// What counts is the text added to the old name: from "Leche 1" to "Leche 112.50" that is 12.50. A
// separate 600, a 1.5 that completes "Leche 1" or a measure such as 1.5L is accepted.
it.each([
  ['sopa', 'sopa12.50', 'El 12.50 quedó en el nombre'],
  ['sopa', 'sopa$9 chica', 'El $9 quedó en el nombre'],
  ['Leche 1', 'Leche 112.50', 'El 12.50 quedó en el nombre'],
  ['sopa', 'sopa,50', 'El ,50 quedó en el nombre'],
  ['Refresco 600', 'Refresco 600$9', 'El $9 quedó en el nombre'],
  ['Refresco 600', 'Refresco 600.50', 'El .50 quedó en el nombre'],
  ['sopa', 'sopa 600', null],
  ['Refresco 60', 'Refresco 600 ml', null],
  ['Leche 1', 'Leche 1.5', null],
  ['sopa7', 'sopa7', null],
  ['Pan', 'Pan2x1', null],
  ['Leche', 'Leche1.5L', null],
  ['sopa', 'sopa12.50+', 'El 12.50+ quedó en el nombre'],
])('«%s» a «%s»: %s', (antes, nombre, problema) => {
  const prod = { ...jabon, nombre: antes };
  const dicho = validarFormularioProducto(con(prod, { nombre }), {
    ...{ prod, productos: [], apartado: 0, fijos: 0 },
  });
  // Only the part before the first colon is compared, so the advice after it can be reworded.
  // Without ?? null, a null result would become undefined and fail toBe(null).
  expect(dicho?.split(':')[0] ?? null).toBe(problema);
});

describe('el medio y el cuarto cuestan menos que el kilo', () => {
  const crema = producto({ nombre: 'Crema', unidad: 'kg', precio: 100, precioMedio: 55, precioCuarto: 30 });
  // Its half already costs as much as the whole kilo. That state is tolerated while the half stays
  // at 100, even if the kilo drops to 95, but raising the half to 101 is rejected.
  const masCara = { ...crema, precioMedio: 100 };
  const precios = (entero: string, medio: string, cuarto = '30') => ({
    precios: { entero: parte(entero), medio: parte(medio), cuarto: parte(cuarto) },
  });
  const MEDIO = 'El medio kilo está en';
  it.each<[Producto, Cambio, string | null]>([
    [crema, precios('55', '55'), `${MEDIO} $55.00 y tiene que ser más barato que el kilo entero.`],
    [crema, precios('100', '100'), `${MEDIO} $100.00 y tiene que ser más barato que el kilo entero.`],
    [crema, precios('56', '55'), null],
    // Ya estaba así: se le sigue cambiando lo demás.
    [masCara, { nombre: 'Crema ácida', minimo: '3' }, null],
    [masCara, precios('100', '100', '28'), null],
    [masCara, precios('95', '100'), null],
    [masCara, precios('100', '101'), `${MEDIO} $101.00 y tiene que ser más barato que el kilo entero.`],
  ])('%#', (prod, cambio, problema) => {
    const contexto = { prod, productos: [], apartado: 0, fijos: 0 };
    expect(validarFormularioProducto(con(prod, cambio), contexto)).toBe(problema);
  });
});

it('al que dos cajas dieron de alta dos veces se le sigue cambiando el precio', () => {
  // Same name and code under another id. If duplicates were checked when neither field changes, a
  // price edit on either twin would be blocked.
  const gemelo = { ...jabon, id: 'otro' };
  const contexto = { prod: jabon, productos: [gemelo, jabon], apartado: 0, fijos: 0 };
  expect(validarFormularioProducto(con(jabon, { precio: '21' }), contexto)).toBeNull();
});

it('lo que está en un ticket no cambia de unidad', () => {
  const contexto = { prod: queso, productos: otros, apartado: 1, fijos: 0 };
  // 2.5 pieces is wrong as well, so the case also fixes the order: the open ticket is reported
  // first, and the whole-number message appears only once apartado is 0.
  const aPieza = con(queso, { base: 'pieza', existencia: '2.5' });
  expect(validarFormularioProducto(aPieza, contexto)).toMatch(/^Está en un ticket abierto/);
  expect(validarFormularioProducto(aPieza, { ...contexto, apartado: 0 })).toBe('Las piezas van en enteros.');
});

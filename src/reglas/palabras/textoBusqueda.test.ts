/*
 * Table-driven tests pin the exact output of the three text helpers: the plain search form, the
 * joining of amounts to units, and the phonetic key.
 */
import { expect, it } from 'vitest';
import { claveFonetica, textoParaBuscar, unirCantidadYUnidad } from './textoBusqueda.ts';

it.each([
  ['  Jabón ZOTE 1/2 kg.  ', 'jabon zote 1 2 kg'],
  ['¡Ñandú!', 'nandu'],
  ['1.5', '1 5'],
  [750, '750'],
  [undefined, ''],
])('busca %j como «%s»', (escrito, texto) => {
  expect(textoParaBuscar(escrito)).toBe(texto);
});

// Units match in lowercase only, so "1 LITRO" stays as it was, and "litro 20" stays because the
// number has to come first.
it.each([
  ['agua 1 litro y 600 ml', 'agua 1l y 600ml'],
  ['2,5 litros', '2.5l'],
  ['1 kilo', '1kg'],
  ['12 pzas', '12pz'],
  ['3 gramos de sal', '3g de sal'],
  ['1 LITRO', '1 LITRO'],
  ['litro 20', 'litro 20'],
])('pega la unidad: «%s» es «%s»', (escrito, pegado) => {
  expect(unirCantidadYUnidad(escrito)).toBe(pegado);
});

// Rule order shows in "pollo", whose "ll" becomes "Y" before the step that turns "y" into "i";
// "poyo" therefore ends as "poio".
it.each([
  ['Coca Cola', 'kokakola'],
  ['cebolla', 'seboYa'],
  ['yerba', 'ierba'],
  ['hierba', 'ierba'],
  ['jitarra', 'xitara'],
  ['guitarra', 'xitara'],
  ['pingüino', 'pinxino'],
  ['taxi', 'taksi'],
  ['pollo', 'poYo'],
  ['poyo', 'poio'],
  ['chile serrano', 'Cileserano'],
  ['1100', '10'],
  ['hhh', ''],
  [null, ''],
])('%j suena «%s»', (palabra, clave) => {
  expect(claveFonetica(palabra)).toBe(clave);
});

/*
 * Checks the draft of the settings: what counts as unsaved, what survives when another computer
 * saves, and how typed text becomes a number.
 */
import { expect, it } from 'vitest';
import { CONFIG_INICIAL } from './ajustes.datos.ts';
import { borradorDe, numeroO, ponerAlDia, seccionesSucias } from './borrador.ts';

const guardado = CONFIG_INICIAL;
const conFondo = (fondoBase: number | string) => {
  const borrador = borradorDe(guardado);
  return { ...borrador, caja: { ...borrador.caja, fondoBase } };
};

// Values are compared as text, so "0500" is a change even though it is worth 500.
it.each([
  ['500', []],
  ['0500', ['caja']],
  ['', ['caja']],
])('con el fondo en "%s" hay por guardar %j', (escrito, sucias) => {
  expect(seccionesSucias(conFondo(escrito), guardado)).toEqual(sucias);
});

it('lo que guarda otra computadora solo quita lo escrito en la sección que cambió', () => {
  const borrador = { ...conFondo('800'), fiado: { ...guardado.fiado, limiteDefault: '1000' } };
  const igual = structuredClone(guardado);
  // The clone holds new objects with equal contents, and the very same draft must come back.
  expect(ponerAlDia(borrador, guardado, igual)).toBe(borrador);

  const otra = { ...igual, fiado: { ...igual.fiado, diasTolerancia: 7 } };
  const alDia = ponerAlDia(borrador, guardado, otra);
  // The whole section is replaced, so the typed '1000' goes too.
  expect(alDia.fiado).toEqual(otra.fiado);
  expect(alDia.caja.fondoBase).toBe('800');
});

// A blank takes the fallback; Number(' ') alone would give 0.
it.each([
  ['12.5', 12.5],
  [' ', 7],
  ['12a', 7],
  [undefined, 7],
])('%j se lee como %d', (escrito, numero) => {
  expect(numeroO(escrito, 7)).toBe(numero);
});

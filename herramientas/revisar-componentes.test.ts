/*
 * Feeds small CSS sheets, written as strings, to the component checks and compares what they
 * report. The component classes come from one sample sheet, and the first table measures screen
 * sheets against them. The other two tables need no such list, because those checks look only at
 * where a :has() sits in the completed selector.
 */
import { expect, it } from 'vitest';
import { clasesPropias, preguntanATodo, repintadas, revisanTodo } from './revisar-componentes.mjs';

/**
 * Leaves btn, opt and opts. The nested rule completes to ".ajena .opt" and ".ajena .opts", which
 * aren't lone classes, so ajena stays out and may be painted freely below.
 */
const componentes = new Set(
  clasesPropias('@layer componentes { .btn { color: red; } .opt, .opts { gap: 0; .ajena & { top: 0; } } }'),
);

it.each([
  ['.pago > .btn { height: 40px; }', ['.pago > .btn: height']],
  ['.pago { .btn { width: 40px; &:hover { color: red } } }', ['.pago .btn:hover: color']],
  ['.pago { .opts & { color: red; } }', []],
  ['@media (max-width: 9px) { .pago .btn, .x { margin: 0; font-size: 9px; } }', ['.pago .btn: font-size']],
  // Su lugar, lo que el componente deja pedir y lo que lleva una clase de la pantalla.
  ['.pago > .btn { margin: 0; flex: 1; --orilla-boton: 6px; }', []],
  ['.pago > .btn.pago-ultimo { color: red; } .pago:has(.btn) { color: red; }', []],
  ['.ajena { color: red; } /* .btn { color: red; } */', []],
])('%s', (hoja, esperadas) => {
  const halladas = repintadas(hoja, componentes).map(
    ({ selector, propiedades }) => `${selector}: ${propiedades.join(', ')}`,
  );
  expect(halladas).toEqual(esperadas);
});

// The third case passes because .c carries a class and ::before stays on the same element as the
// :has().
it.each([
  ['.a:has(> .b) { > :last-child { margin: 0; } }', ['.a:has(> .b) > :last-child']],
  ['.a:has(.b:not(.c)) :is(input, button) { margin: 0; }', ['.a:has(.b:not(.c)) :is(input, button)']],
  ['.a:has(> b + i) { gap: 0; > .c, &::before { margin: 0; } }', []],
  ['.a > :last-child { margin: 0; }', []],
])('depende de un :has(): %s', (hoja, esperadas) => {
  expect(revisanTodo(hoja).map(({ selector }) => selector)).toEqual(esperadas);
});

it.each([
  ['.b { body:has(> .a:not(.c)) & { top: 0; } }', ['body:has(> .a:not(.c)) .b']],
  [':root body.x:has(.a) .b { top: 0; }', [':root body.x:has(.a) .b']],
  ['html[data-hay-ventana] .b:has(> .a), .body:has(.a) { top: 0; }', []],
])('le pregunta a toda la ventana: %s', (hoja, esperadas) => {
  expect(preguntanATodo(hoja).map(({ selector }) => selector)).toEqual(esperadas);
});

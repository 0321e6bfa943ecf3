/*
 * Checks the text that AvisoDeCantidad leaves on the page: the whole-number warning for 1.5
 * pieces, and nothing for empty, whole, by-weight or non-numeric input.
 */
import { expect, it } from 'vitest';
import { dibujar } from '../../ui/componentes/pruebas/dibujar.tsx';
import { AvisoDeCantidad } from './AvisoDeCantidad.tsx';

it.each([
  ['', 'pieza', ''],
  ['3', 'pieza', ''],
  ['1.5', 'kg', ''],
  ['1.5', 'pieza', 'Se cuenta en piezas: la cantidad va entera.'],
  // Eso lo dice el campo.
  ['3 pz', 'pieza', ''],
])('con «%s» de algo por %s dice «%s»', (escrito, unidad, dicho) => {
  dibujar(<AvisoDeCantidad escrito={escrito} producto={{ unidad }} />);
  expect(document.body.textContent).toBe(dicho);
});

/*
 * Checks which key presses reach the page after a navigation request is made with the hook
 * mounted.
 */
import { afterEach, expect, it } from 'vitest';
import { pedirNavegacion, terminarNavegacion } from '../../state/navegacion/navegacion.ts';
import { dibujar, teclear } from '../piezas/pruebas/dibujar.tsx';
import { useTeclasAdelantadas } from './useTeclasAdelantadas.ts';

function Ventana() {
  useTeclasAdelantadas();
  return null;
}

// The pending request lives outside the component, so it would carry over to the next case.
afterEach(() => terminarNavegacion());

it.each([
  ['espera', ['Enter'], 'el ticket que vuelve ya se puede cobrar'],
  ['devolucion', [], 'todavía no se ve la ventana'],
] as const)('después de pedir «%s», de un Enter llega %j: %s', (accion, llega, _porque) => {
  const pasaron: string[] = [];
  document.body.onkeydown = ({ key }) => void pasaron.push(key);
  dibujar(<Ventana />);
  pedirNavegacion({ modulo: 'pos', accion });
  teclear('Enter');
  expect(pasaron).toEqual(llega);
});

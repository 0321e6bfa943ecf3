import { act } from 'react';
import { expect, it } from 'vitest';
import { boton, dibujar, teclear, uno } from '../../piezas/pruebas/dibujar.tsx';
import { BotonAyuda } from './BotonAyuda.tsx';

const abrirCon = (detail: number) => {
  const ayuda = uno<HTMLButtonElement>('[aria-label="Ayuda"]');
  ayuda.focus();
  act(() => void ayuda.dispatchEvent(new MouseEvent('click', { bubbles: true, detail })));
  return ayuda;
};

it('abierta con el teclado se llega a las preguntas, y Escape regresa; con el ratón no se lleva el cursor', () => {
  dibujar(<BotonAyuda seccion="fiado" />);
  const ayuda = abrirCon(0);
  expect(document.activeElement).toBe(boton('¿Cómo registro un abono?'));
  teclear('Escape');
  expect(document.activeElement).toBe(ayuda);
  abrirCon(1);
  expect(document.activeElement).toBe(ayuda);
});

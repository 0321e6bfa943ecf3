/*
 * Checks the help panel from the outside: where the focus goes when it is opened by keyboard or by
 * mouse, and that answers mention the shortcut set in the shop's configuration.
 */
import { act } from 'react';
import { expect, it } from 'vitest';
import { CONFIG_INICIAL } from '../../../reglas/configuracion/ajustes.datos.ts';
import { abrirTienda } from '../../compartido/pruebas/tiendaDePrueba.tsx';
import { boton, dibujar, teclear, tocar, uno } from '../../componentes/pruebas/dibujar.tsx';
import { BotonAyuda } from './BotonAyuda.tsx';

/**
 * detail imitates what browsers report on a click: 0 from the keyboard, 1 from a single mouse
 * click. The focus is set by hand because a dispatched event does not move it.
 */
const abrirCon = (detail: number) => {
  const ayuda = uno<HTMLButtonElement>('[aria-label="Ayuda"]');
  ayuda.focus();
  act(() => void ayuda.dispatchEvent(new MouseEvent('click', { bubbles: true, detail })));
  return ayuda;
};

it('abierta con el teclado se llega a las preguntas, y Escape regresa; con el ratón no se lleva el cursor', () => {
  dibujar(abrirTienda().con(<BotonAyuda seccion="fiado" />));
  const ayuda = abrirCon(0);
  expect(document.activeElement).toBe(boton('¿Cómo registro un abono?'));
  teclear('Escape');
  expect(document.activeElement).toBe(ayuda);
  abrirCon(1);
  expect(document.activeElement).toBe(ayuda);
});

/**
 * Section, question and shortcut name; each row below adds the configured key and the text
 * expected.
 */
const TECLAS = ['punto-de-venta', 'Teclas que ahorran tiempo', 'ticket-espera'] as const;
const TAPAR = ['inventario', '¿Cómo tapo costos y ganancias?', 'modo-discreto'] as const;

it.each([
  [...TECLAS, 'Ctrl+J', 'y Ctrl + J deja el ticket en espera.'],
  [...TECLAS, '', 'y el botón «En espera» deja el ticket en espera.'],
  [...TAPAR, 'Ctrl+J', 'Con el modo discreto, Ctrl + J.'],
  [...TAPAR, '', 'Con el modo discreto, en Configuración › Cobro.'],
])('en %s, «%s» dice la tecla que la tienda tiene para %s: «%s»', (seccion, pregunta, atajo, tecla, dice) => {
  // Replaces only the shortcut under test and leaves the other settings at their initial values.
  const config = { ...CONFIG_INICIAL, atajos: { ...CONFIG_INICIAL.atajos, [atajo]: tecla } };
  dibujar(abrirTienda({ config }).con(<BotonAyuda seccion={seccion} />));
  abrirCon(1);
  tocar(boton(pregunta));
  expect(uno('.ayuda').textContent).toContain(dice);
});

/*
 * Checks that choosing a shortcut ends when the user moves to a text field, so the next key
 * belongs to that field.
 */
import { act } from 'react';
import { expect, it } from 'vitest';
import { abrirTienda } from '../../compartido/pruebas/tiendaDePrueba.tsx';
import { boton, dibujar, tocar, uno } from '../../componentes/pruebas/dibujar.tsx';
import { EditorAtajos } from './EditorAtajos.tsx';

it('quien iba a elegir una tecla y se pone a buscar un ajuste escribe lo que busca', () => {
  const tienda = abrirTienda();
  dibujar(
    tienda.con(
      <>
        <EditorAtajos />
        <input id="buscar" />
      </>,
    ),
  );
  tocar(boton('Cambiar'));
  act(() => uno('#buscar').focus());
  const tecla = new KeyboardEvent('keydown', { key: '9', bubbles: true, cancelable: true });
  // dispatchEvent returns false when a listener cancels the event, so true means that the editor
  // let the key through.
  expect(uno('#buscar').dispatchEvent(tecla)).toBe(true);
  expect(document.body.textContent).not.toContain('Pulsa una tecla…');
});

/*
 * Exercises the selector through the DOM, with keys and clicks, and the placement function as
 * plain arithmetic. A small wrapper holds the chosen value and listens for keys that escape the
 * control, which lets the first test check both the choice and the containment of events.
 */
import { useState } from 'react';
import { describe, expect, it, vi } from 'vitest';
import { dibujar, teclear, tocar, uno } from '../pruebas/dibujar.tsx';
import { Campo } from './Campo.tsx';
import { Selector } from './Selector.tsx';
import { ubicarDesplegable } from './ubicarDesplegable.ts';

/**
 * Keeps the value in state because `Selector` is controlled; without it a choice would never show
 * on the button.
 */
const Categoria = ({ alTeclear }: { alTeclear?: () => void }) => {
  const [valor, setValor] = useState<string | null>(null);
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: hace las veces de la ventana que espera un Enter
    <div onKeyDown={alTeclear}>
      <Campo label="Categoría">
        <Selector value={valor} onChange={setValor} opciones={['Abarrotes', 'Bebidas', 'Limpieza']} />
      </Campo>
    </div>
  );
};
/**
 * Gives undefined when the list is closed, since no option is rendered then.
 */
const marcada = () => document.querySelector('[data-marcada]')?.textContent;

describe('Selector', () => {
  it('se recorre y se elige con el teclado, sin que las teclas sigan de largo', () => {
    const enLaVentana = vi.fn();
    dibujar(<Categoria alTeclear={enLaVentana} />);
    uno('.sel-btn').focus();
    teclear('Enter');
    expect(marcada()).toBe('Abarrotes');
    teclear('ArrowUp');
    expect(marcada()).toBe('Abarrotes');
    // Five presses over three options check that the mark stops at the last one instead of
    // wrapping round.
    for (let i = 0; i < 5; i += 1) teclear('ArrowDown');
    expect(marcada()).toBe('Limpieza');
    teclear('Enter');
    expect(uno('.sel-btn').textContent).toBe('Limpieza');
    expect(marcada()).toBeUndefined();
    // Reopening starts on the chosen option, the arrow moves the mark to "Bebidas", and Escape
    // must discard that move.
    teclear('ArrowDown');
    teclear('ArrowUp');
    teclear('Escape');
    expect(uno('.sel-btn').textContent).toBe('Limpieza');
    expect(enLaVentana).not.toHaveBeenCalled();
  });

  it('dentro de un campo con etiqueta, elegir con un clic la cierra y no la vuelve a abrir', () => {
    dibujar(<Categoria />);
    tocar(uno('.field-etiqueta'));
    expect(document.activeElement).toBe(uno('.sel-btn'));
    tocar(uno('.sel-op:nth-child(2)'));
    expect(uno('.sel-btn').textContent).toBe('Bebidas');
    expect(uno('.sel-btn').getAttribute('aria-expanded')).toBe('false');
  });
});

describe('ubicarDesplegable', () => {
  const ventana = { ancho: 1000, alto: 600 };
  const medidas = { ancho: 300, alto: 200 };
  // A button 40 high and 100 wide: `boton(100, 200)` ends at 140 below and 300 on the right.
  const boton = (top: number, left: number) => ({ top, bottom: top + 40, left, right: left + 100 });

  it.each([
    ['abajo, si cabe', boton(100, 200), true, { arriba: 148, izquierda: 200 }],
    ['arriba, si abajo no cabe', boton(500, 200), true, { arriba: 292, izquierda: 200 }],
    ['arriba y a la derecha del botón', boton(300, 600), false, { arriba: 92, izquierda: 400 }],
    ['abajo, si arriba no cabe', boton(100, 600), false, { arriba: 148, izquierda: 400 }],
    ['sin salirse por los lados', boton(100, 900), true, { arriba: 148, izquierda: 692 }],
  ])('%s', (_, lugar, abajo, sitio) => {
    expect(ubicarDesplegable(lugar, medidas, ventana, abajo)).toEqual(sitio);
  });

  // With a height of 420 the lowest top is 600 - 420 - 8 = 172; with 900 it would be -308, so the
  // margin of 8 wins.
  it('lo más abajo posible cuando no cabe de ningún lado', () => {
    const alta = { ancho: 300, alto: 420 };
    expect(ubicarDesplegable(boton(250, 0), alta, ventana, true).arriba).toBe(172);
    expect(ubicarDesplegable(boton(250, 0), { ancho: 300, alto: 900 }, ventana, true).arriba).toBe(8);
  });
});

/*
 * Checks that TextoEditable delivers what was typed, and then shows the right text, when pressing
 * another button turns activo off.
 */
import { useState } from 'react';
import { expect, it } from 'vitest';
import { boton, dibujar, textos, tocar, uno } from '../../../componentes/pruebas/dibujar.tsx';
import { TextoEditable } from './TextoEditable.tsx';

/** Como el nombre de una serie: vacío regresa al de siempre. */
function Nombre() {
  const [propio, setPropio] = useState('');
  const [activo, setActivo] = useState(true);
  return (
    <>
      <TextoEditable valor={propio || 'Ventas'} placeholder="Nombre" activo={activo} onCambiar={setPropio} />
      <button type="button" onClick={() => setActivo(!activo)}>
        Otra cosa
      </button>
    </>
  );
}

it('lo escrito se entrega al apretar otra cosa, aunque el foco se pierda después', () => {
  dibujar(<Nombre />);
  // The repeated empty case matters: propio is already '' by then, so valor stays 'Ventas' and the
  // cleared text has to come back without any change of value.
  for (const [escrito, queda] of [
    ['  Lo   vendido ', 'Lo vendido'],
    ['', 'Ventas'],
    ['', 'Ventas'],
  ] as const) {
    uno('.lz-editable').textContent = escrito;
    tocar(boton('Otra cosa'));
    expect(textos('.lz-editable')).toEqual([queda]);
    tocar(boton('Otra cosa'));
  }
});

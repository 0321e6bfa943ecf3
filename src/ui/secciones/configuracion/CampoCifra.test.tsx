/*
 * Checks the numeric fields of the settings as the user sees them: the text shown after a saved
 * value comes back, and the adjustment to the limits on leaving the field.
 */
import { act } from 'react';
import { expect, it, vi } from 'vitest';
import { CampoDinero } from '../../componentes/dinero/CampoDinero.tsx';
import { dibujar, uno } from '../../componentes/pruebas/dibujar.tsx';
import { CampoCifra, CampoMonto } from './CampoCifra.tsx';

const nada = () => {};

it.each([
  ['una cifra', (valor: string | number) => <CampoCifra etiqueta="Días" value={valor} onChange={nada} />],
  ['un monto', (valor: string | number) => <CampoDinero value={valor} onChange={nada} />],
])('%s que se tecleó con ceros de más se lee como quedó guardada', (_, campo) => {
  // Same number, different text: the field has to be rewritten from "050" to "50".
  const redibujar = dibujar(campo('050'));
  redibujar(campo(50));
  expect(uno<HTMLInputElement>('input').value).toBe('50');
});

it.each([CampoCifra, CampoMonto])(
  'lo que se sale de sus límites se ajusta a la vista, al dejar el campo',
  (Campo) => {
    const alCambiar = vi.fn();
    dibujar(<Campo etiqueta="Fondo" value="999999" onChange={alCambiar} min={0} max={500} />);
    // Focus comes first because blur does nothing on an element that is not active.
    act(() => uno<HTMLInputElement>('input').focus());
    act(() => uno<HTMLInputElement>('input').blur());
    expect(alCambiar).toHaveBeenCalledExactlyOnceWith('500');
  },
);

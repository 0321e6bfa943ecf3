/*
 * Checks that keys typed while the focus is outside the search box end up as its text. A small
 * component mounts the hooks and draws the input only when told to, so one test can type before
 * the box exists and the other after it has lost the focus.
 */
import { useRef } from 'react';
import { expect, it } from 'vitest';
import { esperarPantalla } from '../../../state/navegacion/navegacion.ts';
import { useLecturasPerdidas } from '../../componentes/lector/useLectorDeCodigos.ts';
import { alObedecer, alRato, dibujar, teclear, uno } from '../../componentes/pruebas/dibujar.tsx';
import { useFocoEnBuscador } from './useFocoEnBuscador.ts';

function Tienda({ enMostrador }: { enMostrador: boolean }) {
  const buscador = useRef<HTMLInputElement>(null);
  useLecturasPerdidas(() => {});
  useFocoEnBuscador(buscador, enMostrador);
  return enMostrador && <input id="buscador" ref={buscador} />;
}

it.each(['370', 'sopa'])('lo que se teclea antes de que se vea el mostrador se busca: %s', async (texto) => {
  const llegar = dibujar(<Tienda enMostrador={false} />);
  const yaLlego = esperarPantalla('seccion');
  // The keys go out while there is no input and before yaLlego is called, so the text expected at
  // the end can only come from keys that were kept.
  for (const tecla of texto) {
    const code = /\d/.test(tecla) ? `Digit${tecla}` : `Key${tecla.toUpperCase()}`;
    teclear(tecla, { code, t: alRato(100) });
  }
  llegar(<Tienda enMostrador />);
  yaLlego();
  await alObedecer();
  expect(uno<HTMLInputElement>('#buscador').value).toBe(texto);
});

it.each(['3', 's'])('lo que se teclea fuera del buscador lo trae de vuelta: %s', async (tecla) => {
  dibujar(<Tienda enMostrador />);
  uno('#buscador').blur();
  teclear(tecla, { code: tecla === '3' ? 'Digit3' : 'KeyS' });
  await alObedecer();
  expect(uno<HTMLInputElement>('#buscador').value).toBe(tecla);
});

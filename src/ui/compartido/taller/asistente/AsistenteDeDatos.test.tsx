/*
 * Draws the assistant for an element of figures and checks that Enter marks what a search finds,
 * and that the chosen metrics reach onListo in the order they were marked.
 */
import { act } from 'react';
import { expect, it } from 'vitest';
import { nuevoElemento } from '../../../../reglas/taller/crear.ts';
import type { ElementoLienzo } from '../../../../reglas/taller/tipos.ts';
import { boton, campo, dibujar, escribir, teclear, tocar } from '../../../componentes/pruebas/dibujar.tsx';
import { abrirTienda } from '../../pruebas/tiendaDePrueba.tsx';
import { AsistenteDeDatos } from './AsistenteDeDatos.tsx';

it('lo que se busca se marca con Enter, una cosa tras otra', () => {
  let listo: ElementoLienzo | null = null;
  dibujar(
    abrirTienda().con(
      <AsistenteDeDatos
        el={nuevoElemento('cifras', 0)}
        onListo={(el) => {
          listo = el;
        }}
        onCerrar={() => {}}
      />,
    ),
  );
  const buscador = campo('Buscar qué ver');
  act(() => buscador.focus());
  // The second 'margen' must neither unmark the first nor repeat it, 'Ganáncia' must match despite
  // its stray accent, and a search without results must change nothing.
  for (const texto of ['margen', 'Ganáncia neta', 'margen', 'nada así']) {
    escribir(buscador, texto);
    teclear('Enter');
  }
  tocar(boton('Resumen'));
  tocar(boton('Poner las cifras'));
  expect(listo!.series?.map(({ metrica }) => metrica)).toEqual(['margen', 'neta']);
});

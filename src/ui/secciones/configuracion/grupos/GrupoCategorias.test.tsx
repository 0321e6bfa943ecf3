/*
 * Drives category renaming through the rendered screen: one test changes the name from outside
 * while the edit field is open, the other checks where focus lands after Escape.
 */
import { expect, it } from 'vitest';
import { abrirTienda } from '../../../compartido/pruebas/tiendaDePrueba.tsx';
import { boton, dibujar, teclear, tocar, uno } from '../../../componentes/pruebas/dibujar.tsx';
import { GrupoCategorias } from './GrupoCategorias.tsx';

it('guardar un nombre sin teclearlo no regresa el que otra caja le acaba de cambiar', async () => {
  const tienda = abrirTienda();
  dibujar(tienda.con(<GrupoCategorias />));
  tocar(uno('[aria-label="Renombrar Abarrotes"]'));
  // Goes straight to the store while the field is open and nothing has been typed in it.
  tienda.t().renombrarCategoria('abarrotes', 'Despensa');
  await tienda.alDia();
  tocar(boton('Guardar'));
  await tienda.alDia();
  expect(tienda.t().nombreCategoria('abarrotes')).toBe('Despensa');
});

it('al dejar de renombrar, el cursor vuelve a su botón', () => {
  dibujar(abrirTienda().con(<GrupoCategorias />));
  tocar(uno('[aria-label="Renombrar Abarrotes"]'));
  teclear('Escape');
  expect(document.activeElement).toBe(uno('[aria-label="Renombrar Abarrotes"]'));
});

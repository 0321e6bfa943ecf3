/*
 * Checks that someone who entered without internet finds the create button disabled and reads how
 * to get it back.
 */
import { expect, it } from 'vitest';
import { abrirTienda } from '../../compartido/pruebas/tiendaDePrueba.tsx';
import { boton, dibujar } from '../../componentes/pruebas/dibujar.tsx';
import { PaginaEquipo } from './PaginaEquipo.tsx';

it('quien entró sin internet sabe cómo prender «Crear nuevo acceso» cuando vuelva', () => {
  // The default test store has no session token, which the page takes as offline.
  dibujar(abrirTienda().con(<PaginaEquipo />));
  expect(boton('Crear nuevo acceso').disabled).toBe(true);
  expect(document.body.textContent).toContain('Si ya volvió el internet, sal y vuelve a entrar.');
});

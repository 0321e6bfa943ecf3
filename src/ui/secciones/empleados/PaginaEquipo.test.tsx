import { expect, it } from 'vitest';
import { boton, dibujar } from '../../piezas/pruebas/dibujar.tsx';
import { abrirTienda } from '../../temas/pruebas/tiendaDePrueba.tsx';
import { PaginaEquipo } from './PaginaEquipo.tsx';

it('quien entró sin internet sabe cómo prender «Crear nuevo acceso» cuando vuelva', () => {
  dibujar(abrirTienda().con(<PaginaEquipo />));
  expect(boton('Crear nuevo acceso').disabled).toBe(true);
  expect(document.body.textContent).toContain('Si ya volvió el internet, sal y vuelve a entrar.');
});

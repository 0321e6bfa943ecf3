/*
 * Draws the whole section over a test store and checks that, without a saved store, the key panel
 * shows its waiting text, with no buttons to press and no connection error.
 */
import { expect, it } from 'vitest';
import { abrirTienda } from '../../compartido/pruebas/tiendaDePrueba.tsx';
import { dibujar, textos } from '../../componentes/pruebas/dibujar.tsx';
import { MasSucursales } from './MasSucursales.tsx';

it('en la demostración no hay llave que pedir, y no se culpa al internet', async () => {
  const tienda = abrirTienda();
  dibujar(tienda.con(<MasSucursales />));
  await tienda.alDia();
  const texto = document.body.textContent;
  expect(texto).toContain('La llave aparece cuando empieces tu tienda.');
  expect(texto).not.toMatch(/Firebase|internet/);
  expect(textos('button')).toEqual([]);
});

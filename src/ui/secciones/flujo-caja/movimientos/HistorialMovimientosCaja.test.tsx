/*
 * Renders the movement history against a test store to check two things: what a visitor sees when
 * navigation lands on a type with no entries, and that costs disappear in discreet mode. Each test
 * changes the store and awaits alDia before it reads the table again.
 */
import { act } from 'react';
import { expect, it } from 'vitest';
import { pedirNavegacion } from '../../../../state/navegacion/navegacion.ts';
import { abrirTienda } from '../../../compartido/pruebas/tiendaDePrueba.tsx';
import { dibujar, uno } from '../../../componentes/pruebas/dibujar.tsx';
import { HistorialMovimientosCaja } from './HistorialMovimientosCaja.tsx';

it('quien llega a un tipo que aún no tiene movimientos ve cuál está puesto, y que los demás siguen ahí', async () => {
  const tienda = abrirTienda();
  dibujar(tienda.con(<HistorialMovimientosCaja />));
  act(() => pedirNavegacion({ modulo: 'flujo-caja', vista: 'movimientos', filtro: 'merma' }));
  expect(uno('.sel-btn').textContent).toBe('Merma (0)');
  // textContent joins title and body without a space, so this match also rules out the longer
  // title that ends in "de este tipo".
  expect(uno('.movs').textContent).toContain('Todavía no hay movimientosAquí se registra');

  tienda.t().altaProducto({ nombre: 'Jabón Zote', precio: 18 });
  await tienda.alDia();
  expect(uno('.movs').textContent).toContain('Elige «Todos»');
});

it('en modo discreto no dice lo que costó la mercancía', async () => {
  const tienda = abrirTienda();
  tienda.t().altaProducto({ nombre: 'Jabón Zote', precio: 18, costo: 11.11, stock: 5 });
  await tienda.alDia();
  dibujar(tienda.con(<HistorialMovimientosCaja />));
  // The cost has to show first; otherwise its absence further down would prove nothing.
  expect(uno('.movs').textContent).toContain('$11.11');

  tienda.t().guardarConfig('ui', { modoDiscreto: true });
  await tienda.alDia();
  expect(uno('.movs').textContent).toContain('Jabón Zote');
  expect(uno('.movs').textContent).not.toContain('$');
});

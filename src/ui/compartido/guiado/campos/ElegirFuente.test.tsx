/*
 * Checks the split shown on the mixed option when the drawer holds more than the total, less than
 * it, or nothing: 800 against 500 must read 500 from the drawer and 300 from savings.
 */
import { expect, it, vi } from 'vitest';
import { boton, dibujar } from '../../../componentes/pruebas/dibujar.tsx';
import { abrirTienda } from '../../pruebas/tiendaDePrueba.tsx';
import { ElegirFuente } from './ElegirFuente.tsx';

it.each([
  [100, 500, '$100.00 del cajón, $0.00 de lo guardado'],
  [800, 500, '$500.00 del cajón, $300.00 de lo guardado'],
  [100, 0, '$0.00 del cajón, $100.00 de lo guardado'],
])('de $%s con $%s en el cajón, «Parte del cajón» dice lo que de verdad sale', (total, enCaja, dice) => {
  const fuente = <ElegirFuente datos={{}} set={vi.fn()} total={total} enCaja={enCaja} />;
  dibujar(abrirTienda().con(fuente));
  expect(boton('Parte del cajón').textContent).toContain(dice);
});

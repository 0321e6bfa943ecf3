/*
 * Checks that a day whose sales were noted by hand, with no tickets, shows its profit and explains
 * the missing charts instead of claiming there were no sales.
 */
import { expect, it } from 'vitest';
import { claveDia, sumarDias } from '../../../../base/fechas.ts';
import { rangoDeDias } from '../../../../reglas/periodo/periodo.ts';
import { abrirTienda } from '../../../compartido/pruebas/tiendaDePrueba.tsx';
import { dibujar, textos } from '../../../componentes/pruebas/dibujar.tsx';
import { ElPeriodo } from './ElPeriodo.tsx';

it('un día apuntado en Ponte al corriente no dice que no hubo ventas', async () => {
  const dia = sumarDias(new Date(), -40);
  const tienda = abrirTienda();
  // Uneven cents make the amounts easy to recognise in the text.
  tienda.t().apuntarCifraPrevia({ fecha: claveDia(dia), vendido: 1000.55, ganancia: 300.25 });
  dibujar(tienda.con(<ElPeriodo rango={rangoDeDias(dia, dia)} />));
  await tienda.alDia();

  // Both halves of the screen are joined, because the margin note is in the figures and the
  // explanation about hours is in the detail.
  const pantalla = textos('.rp-cifras, .rp-detalle').join(' ');
  expect(pantalla).toContain('$300.25 de ganancia sobre $1,000.55');
  expect(pantalla).toContain('no se apunta a qué hora vendiste');
  expect(pantalla).not.toContain('Sin ventas en este periodo');
});

import { expect, it } from 'vitest';
import { boton, campo, dibujar, escribir, tocar, uno } from '../../../piezas/pruebas/dibujar.tsx';
import { abrirTienda } from '../../../temas/pruebas/tiendaDePrueba.tsx';
import { DialogoRetiroDelDueno } from './DialogoRetiroDelDueno.tsx';

it('si otra computadora hace el corte a medio retiro, se ofrece abrir la caja y no meterle dinero', async () => {
  const tienda = abrirTienda();
  tienda.t().abrirCaja(500);
  dibujar(tienda.con(<DialogoRetiroDelDueno open onClose={() => {}} onEntrada={() => {}} />));
  escribir(campo('Cuánto'), '100');
  tienda.t().cerrarCaja(500);
  await tienda.alDia();
  expect(uno('.modal').textContent).toContain('La caja está cerrada.');
  expect(uno('.modal').textContent).not.toContain('Fondos insuficientes');
  tocar(boton('Abrir caja'));
  tocar(boton('Abrir con'));
  await tienda.alDia();
  expect(boton('Registrar retiro de $100.00').disabled).toBe(false);
});

/*
 * Tests the owner's withdrawal dialog against a test store, with the register changing state
 * underneath it, with a blind count, and with too little cash. They type and press as a user would
 * and check the text and buttons that result.
 */
import { expect, it, vi } from 'vitest';
import { abrirTienda, abrirTiendaComoEmpleado } from '../../../compartido/pruebas/tiendaDePrueba.tsx';
import { boton, campo, dibujar, escribir, tocar, uno } from '../../../componentes/pruebas/dibujar.tsx';
import { DialogoRetiroDelDueno } from './DialogoRetiroDelDueno.tsx';

it('si otra computadora hace el corte a medio retiro, se ofrece abrir la caja y no meterle dinero', async () => {
  const tienda = abrirTienda();
  tienda.t().abrirCaja(500);
  dibujar(tienda.con(<DialogoRetiroDelDueno open onClose={() => {}} onEntrada={() => {}} />));
  escribir(campo('Cuánto'), '100');
  // The register is closed through the store and not the dialog, which is how a cut from elsewhere
  // reaches an open window. The update is awaited before reading the screen.
  tienda.t().cerrarCaja(500);
  await tienda.alDia();
  expect(uno('.modal').textContent).toContain('La caja está cerrada.');
  expect(uno('.modal').textContent).not.toContain('Fondos insuficientes');
  tocar(boton('Abrir caja'));
  tocar(boton('Abrir con'));
  await tienda.alDia();
  // The 100 typed before the cut must survive closing and reopening, as the button's label shows,
  // and it must be ready to register again.
  expect(boton('Registrar retiro de $100.00').disabled).toBe(false);
});

it('quien va a contar el cajón a ciegas no lee ahí cuánto debería haber', async () => {
  const tienda = abrirTiendaComoEmpleado(['caja', 'efectivo']);
  // The fund and the amount typed below are chosen so that 543.21 - 43.21 is exactly 500.00. If
  // the remainder were shown, adding back the withdrawal would reveal the expected cash.
  tienda.t().abrirCaja(543.21);
  tienda.llega('config', (config) => ({ ...config, caja: { ...config.caja, corteCiego: true } }));
  dibujar(tienda.con(<DialogoRetiroDelDueno open onClose={() => {}} onEntrada={() => {}} />));
  const ventana = () => uno('.modal').textContent;
  escribir(campo('Cuánto'), '43.21');
  expect(ventana()).toContain('Hay en el cajón•••');
  expect(ventana()).not.toContain('$500.00');
  // Going over the limit still has to warn, but the warning must not quote the amount in the
  // drawer.
  escribir(campo('Cuánto'), '600');
  expect(ventana()).toContain('Fondos insuficientes');
  expect(ventana()).not.toContain('543.21');
});

it('al ir a meter el dinero que falta, pregunta antes de perder el retiro', () => {
  const onEntrada = vi.fn();
  const tienda = abrirTienda();
  tienda.t().abrirCaja(500);
  dibujar(tienda.con(<DialogoRetiroDelDueno open onClose={() => {}} onEntrada={onEntrada} />));
  // 600 against a fund of 500 brings up the warning, which carries the button to register an
  // entry.
  escribir(campo('Cuánto'), '600');
  tocar(boton('Registrar entrada de dinero'));
  expect(onEntrada).not.toHaveBeenCalled();
  // The first press only raises the question; confirming the exit is what calls onEntrada, and
  // just once.
  tocar(boton('Salir'));
  expect(onEntrada).toHaveBeenCalledOnce();
});

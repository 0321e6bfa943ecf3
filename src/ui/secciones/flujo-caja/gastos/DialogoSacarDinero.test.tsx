/*
 * Checks that an employee who may move cash but not pay suppliers is told so when choosing that
 * option, before any supplier is asked for.
 */
import { expect, it, vi } from 'vitest';
import { abrirTiendaComoEmpleado } from '../../../compartido/pruebas/tiendaDePrueba.tsx';
import { boton, dibujar, tocar } from '../../../componentes/pruebas/dibujar.tsx';
import { DialogoSacarDinero } from './DialogoSacarDinero.tsx';

it('quien saca dinero pero no les paga a los proveedores lo sabe antes de elegir a cuál', () => {
  const tienda = abrirTiendaComoEmpleado(['efectivo']);
  const alElegir = vi.fn();
  dibujar(tienda.con(<DialogoSacarDinero open onClose={vi.fn()} alElegir={alElegir} />));
  tocar(boton('Pago a un proveedor'));
  // Exactly one notice is expected, naming the missing permission, and the choice must not reach
  // the parent.
  expect(tienda.avisos()).toEqual([expect.stringContaining('«Proveedores y sus pagos»')]);
  expect(alElegir).not.toHaveBeenCalled();
  // The owner's withdrawal still goes through, so the refusal covers one option and not the whole
  // dialog.
  tocar(boton('Retiro del dueño'));
  expect(alElegir).toHaveBeenCalledWith('retiro');
});

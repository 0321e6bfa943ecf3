/*
 * Tests a supplier payment larger than the cash in the drawer. It follows a single payment through
 * the dialog: how it is spread over the pending deliveries, what reaches onOk, and what remains on
 * screen when onOk returns null.
 */
import { expect, it, vi } from 'vitest';
import type { Proveedor, Recepcion } from '../../../base/tipos/proveedores.ts';
import { dibujar, escribir, textos, tocar, uno } from '../../componentes/pruebas/dibujar.tsx';
import { abrirTienda } from '../pruebas/tiendaDePrueba.tsx';
import { PagarAProveedor } from './PagarAProveedor.tsx';

const proveedor = { id: 'pv1', nombre: 'El Manantial' } as Proveedor;

/**
 * An unpaid delivery of a single unit, so unit cost and total are the same number. Months count
 * from 0 in Date, so 11 is December.
 */
const entrega = (id: string, dia: number, total: number): Recepcion => ({
  id,
  productoId: null,
  nombre: id,
  proveedorId: proveedor.id,
  fecha: new Date(2026, 11, dia),
  unidades: 1,
  unidad: 'pieza',
  costoUnitario: total,
  total,
  pagado: false,
  montoAbonado: 0,
  fechaLimitePago: new Date(2026, 11, 28),
  abonos: [],
  empleado: 'Lupita',
});

it('lo que el cajón no cubre se paga con otro dinero, y un rechazo deja todo como estaba', () => {
  // The deliveries are given newest first, yet the older one is expected to be paid first: of the
  // 120, agua takes its 100 and refresco gets the other 20 of its 50, which leaves 30.
  const tienda = abrirTienda({
    proveedores: [proveedor],
    recepciones: [entrega('refresco', 20, 50), entrega('agua', 10, 100)],
    caja: { abierta: true, fondo: 30, empleado: 'Lupita', desde: new Date(2026, 11, 1) },
  });
  // Así contesta la tienda a quien no tiene permiso.
  const onOk = vi.fn(() => null);
  const onClose = vi.fn();
  dibujar(tienda.con(<PagarAProveedor proveedorId="pv1" onClose={onClose} onOk={onOk} />));
  escribir(uno('.dinero-input input'), '120');
  const cubre = textos('.pagar-entregas tr');
  expect(cubre).toEqual([
    expect.stringMatching(/^agua.*\$100\.00Queda saldada$/),
    expect.stringMatching(/^refresco.*\$20\.00Le quedarían \$30\.00$/),
  ]);

  tocar(uno('.modal-f .btn-primary'));
  // The test never touches the source field, so this is the text sent by default. The 90 is the
  // 120 typed minus the 30 in the drawer.
  const fuente = 'Ventas guardadas de días anteriores';
  expect(onOk).toHaveBeenCalledWith('pv1', 120, { externo: 90, fuente });
  expect(onClose).not.toHaveBeenCalled();
  expect(uno('.modal-f [role="alert"]').textContent).toBe('No se pudo registrar el pago');
  expect(uno<HTMLInputElement>('.dinero-input input').value).toBe('120');
});

/*
 * Runs the supplier payment flow against a seeded store, where one supplier is owed $100.00 and
 * the other nothing. The cases cover money from outside the drawer, a closed till and payments
 * that the debt doesn't allow.
 */
import { expect, it } from 'vitest';
import { proveedor, recepcion } from '../../reglas/proveedores/ejemplos.prueba.ts';
import type { ValorTienda } from '../../state/tienda/tienda.ts';
import { pedirFlujo } from './flujo.prueba.ts';
import { FLUJO_PAGO_PROVEEDOR } from './pagoProveedor.ts';

const SEMILLAS = {
  proveedores: [proveedor(), proveedor({ id: 'sur', nombre: 'Dulces del Sur' })],
  recepciones: [recepcion()],
};
/**
 * With fondo at 0 the till is never opened. previo is spread last, so it can replace the default
 * supplier.
 */
const pagar = (previo: Record<string, unknown>, fondo = 0) =>
  pedirFlujo(
    FLUJO_PAGO_PROVEEDOR,
    { proveedorId: 'norte', ...previo },
    { semillas: SEMILLAS, antes: (t: ValorTienda) => void (fondo && t.abrirCaja(fondo)) },
  );

it('lo que pone alguien no sale del cajón, y se sabe quién fue', async () => {
  const flujo = pagar({ todo: true }, 40);
  expect(flujo.preguntas()).toEqual(['origen']);
  flujo.contestar({ fuente: 'caja' });
  // The drawer holds 40 and the payment is 100, so choosing the till leaves the question open.
  expect(flujo.faltan()).toEqual(['origen']);
  flujo.contestar({ fuente: 'tercero', dueno: 'Don Beto' });
  expect((await flujo.hacer()).mensaje).toBe(
    'Listo: le pagaste $100.00 a Refrescos del Norte. Ya no le debes nada.',
  );
  // Nothing left the drawer: monto is 0 and the full 100 is recorded as externo.
  expect(flujo.t().movsCaja).toMatchObject([{ monto: 0, externo: 100, fuente: 'Lo puso Don Beto' }]);
});

it('con la caja cerrada se paga con otro dinero', async () => {
  const flujo = pagar({ monto: 30 });
  flujo.contestar({ fuente: 'mixto' });
  expect((await flujo.hacer()).mensaje).toContain('Le quedas debiendo $70.00.');
  // A closed till contributes 0, so the 30 come entirely from outside and no till movement
  // appears.
  expect(flujo.t().movsCaja).toEqual([]);
});

it.each([
  [{ proveedorId: 'sur', todo: true }, 'No le debes nada a Dulces del Sur.'],
  [{ monto: 101 }, 'A Refrescos del Norte le debes $100.00: no se le puede pagar $101.00.'],
])('no se paga de más: %o', (previo, motivo) => {
  expect(pagar(previo).objecion()).toBe(motivo);
});

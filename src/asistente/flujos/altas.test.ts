/*
 * Exercises the customer and supplier sign-up flows against a store seeded with one of each. The
 * cases look at duplicate names, defaults for omitted values, and half-filled data that must hold
 * the flow back.
 */
import { expect, it } from 'vitest';
import { cliente } from '../../reglas/clientes/ejemplos.prueba.ts';
import { proveedor } from '../../reglas/proveedores/ejemplos.prueba.ts';
import { FLUJO_CLIENTE } from './cliente.ts';
import { pedirFlujo } from './flujo.prueba.ts';
import { FLUJO_PROVEEDOR } from './proveedor.ts';

const semillas = { clientes: [cliente({ deuda: 300 })], proveedores: [proveedor()] };

it('a quien ya está no se le abre otra cuenta', () => {
  // Case and extra spaces do not make it a different person; the objection quotes the stored
  // spelling, and the name step stays pending.
  const otra = pedirFlujo(FLUJO_CLIENTE, { nombre: ' luis  MORA ' }, { semillas });
  expect(otra.objecion()).toMatch(/^Ya tienes a "Luis Mora" en la libreta/);
  expect(otra.faltan()).toEqual(['nombre']);
  expect(pedirFlujo(FLUJO_PROVEEDOR, { nombre: 'refrescos del norte' }, { semillas }).objecion()).toMatch(
    /^Ya tienes a "Refrescos del Norte" en proveedores/,
  );
});

it('sin decir cuánto, se le fía lo de la configuración; cero no es un límite', async () => {
  const flujo = pedirFlujo(FLUJO_CLIENTE, { nombre: 'Doña Lupe' }, { semillas });
  const deFabrica = flujo.t().config.fiado.limiteDefault;
  // '0' counts as an answer that is not valid, whereas null means no answer and falls back to the
  // configured default.
  flujo.contestar({ limite: '0' });
  expect(flujo.faltan()).toEqual(['limite']);
  flujo.contestar({ limite: null });
  expect(await flujo.hacer()).toMatchObject({ ok: true, destino: { modulo: 'fiado' } });
  expect(flujo.t().clientes[0]).toMatchObject({ nombre: 'Doña Lupe', limite: deFabrica });
});

// Each row gives preset values, later answers, stored days and wording. 7.6 days becomes 8, and
// answering 'contado' turns a preset 30 into 0.
it.each([
  [{ diasCredito: 7.6 }, {}, 8, 'con 8 días de crédito.'],
  [{ diasCredito: 30 }, { credito: 'contado' } as const, 0, 'de contado.'],
])('un proveedor con %o y %o', async (previo, contesta, diasCredito, como) => {
  const flujo = pedirFlujo(FLUJO_PROVEEDOR, { nombre: 'Huevos del Valle', ...previo }, { semillas });
  flujo.contestar(contesta);
  expect((await flujo.hacer()).mensaje).toBe(`Huevos del Valle ya está en proveedores, ${como}`);
  expect(flujo.t().proveedores[0]).toMatchObject({ diasCredito });
});

it('un teléfono a medias no se pierde callado: se pide completo', () => {
  // Nine digits keep the contact step pending. Clearing the phone completes it, but choosing
  // credit with '0' days does not complete the credit step.
  const flujo = pedirFlujo(FLUJO_PROVEEDOR, { nombre: 'Huevos del Valle', telefono: '55 1234 567' });
  expect(flujo.faltan()).toEqual(['contacto', 'credito']);
  flujo.contestar({ telefono: '', credito: 'credito', diasCredito: '0' });
  expect(flujo.faltan()).toEqual(['credito']);
});

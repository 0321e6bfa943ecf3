/*
 * Checks that a supplier can be chosen with the keyboard alone: type part of a name, press Enter,
 * and see whether the window for paying opens. The title of the last dialog tells which step the
 * person is in.
 */
import { expect, it, vi } from 'vitest';
import { proveedor, recepcion } from '../../../../reglas/proveedores/ejemplos.prueba.ts';
import { abrirTienda } from '../../../compartido/pruebas/tiendaDePrueba.tsx';
import { alObedecer, dibujar, escribir, teclear, textos } from '../../../componentes/pruebas/dibujar.tsx';
import { PagoAProveedor } from './PagoAProveedor.tsx';

/**
 * The amounts are all different and go from highest to lowest, so the first row is known to be
 * Lala. Two names share "Coca" to make that search ambiguous.
 */
const SE_LES_DEBE = { Lala: 900, 'Coca del Norte': 500, 'Coca del Sur': 300, Bimbo: 100 };

const conCursor = () => document.activeElement;

/** Se teclea un nombre con el cursor en el primero de la lista, y Enter. */
async function alPagarle(nombre: string) {
  // The name doubles as the id, which links each delivery to its supplier without a separate
  // table.
  const tienda = abrirTienda({
    proveedores: Object.keys(SE_LES_DEBE).map((id) => proveedor({ id, nombre: id })),
    recepciones: Object.entries(SE_LES_DEBE).map(([id, total]) => recepcion({ id, proveedorId: id, total })),
  });
  dibujar(tienda.con(<PagoAProveedor open onClose={vi.fn()} alVolver={vi.fn()} />));
  expect(conCursor()?.textContent).toContain('Lala');
  await alObedecer();
  // The first key is pressed while a row has the focus, and from then on the cursor is expected in
  // the search field.
  teclear(nombre[0]!);
  await alObedecer();
  escribir(conCursor() as HTMLInputElement, nombre);
  teclear('Enter');
  return tienda;
}

it.each([
  ['bimbo', 'Pagarle a Bimbo'],
  ['coca', 'Pago a un proveedor'],
  ['pepsi', 'Pago a un proveedor'],
])('con «%s» y Enter se ve «%s»', async (nombre, ventana) => {
  await alPagarle(nombre);
  // One match moves on to the payment; two matches or none stay in the first window. Writing
  // "bimbo" in lower case still finds Bimbo.
  expect(textos('[role="dialog"] h3[id]').at(-1)).toBe(ventana);
});

it('si varios se llaman así, lo que se teclea después termina el nombre', async () => {
  await alPagarle('coca');
  // The failed Enter must keep both the text and the cursor, so the name can be completed without
  // starting over.
  expect((conCursor() as HTMLInputElement).value).toBe('coca');
  escribir(conCursor() as HTMLInputElement, 'coca del sur');
  teclear('Enter');
  expect(textos('[role="dialog"] h3[id]').at(-1)).toBe('Pagarle a Coca del Sur');
});

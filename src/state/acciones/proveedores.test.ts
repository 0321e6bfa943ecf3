/*
 * Covers what happens with suppliers when several registers share the data: one that was deleted
 * but is owed again, old names on pending goods, and an order carrying a swap that was already
 * settled. Changes from elsewhere are imitated by writing to the source directly or by settling
 * the swap first.
 */
import { expect, test } from 'vitest';
import type { DevolucionProveedor, Recepcion } from '../../base/tipos/proveedores.ts';
import { intercambio, producto, proveedor } from '../../reglas/proveedores/ejemplos.prueba.ts';
import { crearComputadoraDePrueba } from '../nucleo/estaComputadora.prueba.ts';
import { crearFuenteDePrueba } from '../nucleo/fuente.prueba.ts';
import { crearTienda } from '../tienda/tienda.ts';

test('un proveedor eliminado vuelve a la lista solo mientras se le deba lo que compró otra caja', async () => {
  const fuente = crearFuenteDePrueba();
  const t = crearTienda(fuente, crearComputadoraDePrueba()).valor;
  const { id } = t().altaProveedor({ nombre: 'Norte' })!;
  expect(t().eliminarProveedor(id)).toEqual({ ok: true });
  expect(t().proveedores).toEqual([]);

  const compra = { id: 'rc1', proveedorId: id, total: 90, montoAbonado: 0, fecha: new Date() } as Recepcion;
  // Goes through the source, as a purchase arriving from another register would, so no store
  // action gets to check that the supplier was deleted. The debt of 90 brings Norte back, and
  // paying the 90 hides it again.
  fuente.cambiar('recepciones', () => [compra]);
  expect(t().proveedores).toMatchObject([{ id, nombre: 'Norte' }]);
  t().abonarProveedor(id, 90, { externo: 90 });
  expect(t().proveedores).toEqual([]);
});

test('lo que quedó pendiente con un proveedor se llama como hoy', () => {
  const apartado = intercambio({ compraId: null });
  // Both records carry the names from when they were created; after the renames below, reading
  // them must give the current ones.
  const devolucion = {
    ...apartado,
    id: 'dp1',
    renglones: [apartado],
    valor: 0,
  } as unknown as DevolucionProveedor;
  const fuente = crearFuenteDePrueba({
    productos: [producto()],
    proveedores: [proveedor()],
    intercambios: [apartado],
    devolucionesProveedor: [devolucion],
  });
  const t = crearTienda(fuente, crearComputadoraDePrueba()).valor;
  t().actualizarProveedor('norte', { nombre: 'La Central' });
  t().actualizarProducto('refresco', { nombre: 'Refresco de cola' });
  const deHoy = { proveedorNombre: 'La Central', nombre: 'Refresco de cola' };
  expect(t().intercambios).toMatchObject([deHoy]);
  expect(t().devolucionesProveedor).toMatchObject([
    { proveedorNombre: deHoy.proveedorNombre, renglones: [{ nombre: deHoy.nombre }] },
  ]);
});

test('un pedido no se recibe si otra caja ya atendió el intercambio que lleva, y lo dice', () => {
  const pendiente = intercambio({ compraId: null });
  const fuente = crearFuenteDePrueba({ productos: [producto()], intercambios: [pendiente] });
  const t = crearTienda(fuente, crearComputadoraDePrueba()).valor;
  const entrada = { productoId: 'refresco', nombre: 'Refresco', cantidad: 6, costoTotal: 60 };
  const plan = { entrada, compra: null, caja: null, pago: null, aFavor: 0, perdida: 0, resto: 0, textos: [] };
  // Settles the swap first and puts its 6 pieces back, taking stock from 10 to 16. The order below
  // must then stop before writing: had its 10 units come in, stock would be 26.
  expect(t().regresarIntercambio(pendiente)).toBe(true);

  const items = [{ productoId: 'refresco', unidades: 10, total: 100 }];
  const atendidos = [{ pendiente, plan, sumaAlPedido: 0 }];
  expect(t().recibirPedido({ items, atendidos, pagos: { montos: { externo: 100 } } })).toBeNull();
  expect(t().toasts.at(-1)?.texto).toBe('Otra caja ya lo atendió.');
  expect(t().getProducto('refresco')?.stock).toBe(16);
});

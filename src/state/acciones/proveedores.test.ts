import { expect, test } from 'vitest';
import type { Recepcion } from '../../base/tipos/proveedores.ts';
import { crearFuenteDePrueba } from '../tienda/fuente.prueba.ts';
import { crearMedioDePrueba } from '../tienda/medio.prueba.ts';
import { crearTienda } from '../tienda/tienda.ts';

test('un proveedor eliminado vuelve a la lista solo mientras se le deba lo que compró otra caja', async () => {
  const fuente = crearFuenteDePrueba();
  const t = crearTienda(fuente, crearMedioDePrueba()).valor;
  const { id } = t().altaProveedor({ nombre: 'Norte' })!;
  expect(t().eliminarProveedor(id)).toEqual({ ok: true });
  expect(t().proveedores).toEqual([]);

  const compra = { id: 'rc1', proveedorId: id, total: 90, montoAbonado: 0, fecha: new Date() } as Recepcion;
  fuente.cambiar('recepciones', () => [compra]);
  expect(t().proveedores).toMatchObject([{ id, nombre: 'Norte' }]);
  t().abonarProveedor(id, 90, { externo: 90 });
  expect(t().proveedores).toEqual([]);
});

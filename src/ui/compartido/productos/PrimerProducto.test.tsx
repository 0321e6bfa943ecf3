/*
 * Checks what a scan does while the shop has no products: an employee gets a single notice about
 * permission and no navigation is left pending, while the default user ends with a pending "nuevo"
 * request that carries the scanned code.
 */
import { expect, it } from 'vitest';
import { navegacionPendiente } from '../../../state/navegacion/navegacion.ts';
import { dibujar, escanear } from '../../componentes/pruebas/dibujar.tsx';
import { abrirTienda, abrirTiendaComoEmpleado } from '../pruebas/tiendaDePrueba.tsx';
import { PrimerProducto } from './PrimerProducto.tsx';

it('lo que se escanea se da de alta, si la persona puede', () => {
  const deEmpleado = abrirTiendaComoEmpleado([], { productos: [] });
  dibujar(deEmpleado.con(<PrimerProducto />));
  escanear('7501055310241');
  expect(navegacionPendiente()).toBeNull();
  expect(deEmpleado.avisos()).toEqual([expect.stringContaining('permiso')]);

  dibujar(abrirTienda({ productos: [] }).con(<PrimerProducto />));
  escanear('7501055310241');
  expect(navegacionPendiente()).toMatchObject({ accion: 'nuevo', buscado: '7501055310241' });
});

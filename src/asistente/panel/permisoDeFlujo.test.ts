/*
 * Checks the reason given to someone who may not do a task, before they authorise it. Each row
 * runs twice: as an employee with two permissions, who gets the text in the third column, and in a
 * store opened with the defaults, where the answer has to be null. A last test ties the list of
 * flows to the permission table.
 */
import { expect, it } from 'vitest';
import { textoSinPermiso } from '../../reglas/configuracion/permisos.ts';
import { abrirTienda, abrirTiendaComoEmpleado } from '../../ui/compartido/pruebas/tiendaDePrueba.tsx';
import { FLUJOS } from '../flujos/indice.ts';
import { PERMISO_DE_FLUJO, porQueNoPuede } from './permisoDeFlujo.ts';

const DEL_DUENO = 'Eso solo lo puede hacer el dueño.';

// Where a flow repeats, the data decide: 'ticket' with just a product passes, but with precio 5 it
// asks for precioCaja.
it.each<[string, Record<string, unknown>, string | null]>([
  ['precio', {}, textoSinPermiso('editarProductos')],
  ['merma', {}, null],
  ['eliminar', { que: 'proveedor' }, textoSinPermiso('proveedores')],
  ['ticket', { productoId: 'x' }, null],
  ['ticket', { productoId: 'x', precio: 5 }, textoSinPermiso('precioCaja')],
  ['editar', { clave: 'producto.costo' }, textoSinPermiso('editarProductos')],
  ['editar', { clave: 'cliente.limite' }, textoSinPermiso('limiteFiado')],
  ['editar', { clave: 'tienda.fondo_base' }, textoSinPermiso('configuracion')],
  ['editar', { clave: 'tienda.redondeo_auto' }, null],
  ['editar', { clave: 'tienda.avisar_cierre' }, DEL_DUENO],
  ['editar', { clave: 'empleado.permiso' }, DEL_DUENO],
  ['editar', {}, null],
  ['acceso', {}, DEL_DUENO],
])('a quien solo apunta mermas, antes de «%s» con %o se le dice: %s', (flujo, datos, motivo) => {
  const { t } = abrirTiendaComoEmpleado(['asistente', 'mermas']);
  expect(porQueNoPuede(t(), flujo, datos)).toBe(motivo);
  expect(porQueNoPuede(abrirTienda().t(), flujo, datos)).toBeNull();
});

it('de cada tarea se sabe qué permiso pide', () => {
  // Presence is tested and not the value, because null is a valid entry. Comparing with an empty
  // list makes a failure name the ids left out.
  expect([...FLUJOS.keys()].filter((id) => !Object.hasOwn(PERMISO_DE_FLUJO, id))).toEqual([]);
});

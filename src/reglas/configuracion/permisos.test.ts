/*
 * Checks who may do and see what: first the cleaning of saved permission lists, then the
 * permissions of a person, and last the sections of the menu that follow from them. Expected lists
 * are compared in catalogue or menu order, so reordering those tables changes the results here.
 */
import { expect, it } from 'vitest';
import { PERMISOS_DE_FABRICA, TODOS_LOS_PERMISOS } from './permisos.datos.ts';
import { permisosDe, sanearMapaPermisos, sanearPermisos, textoSinPermiso } from './permisos.ts';
import { puedeVerModulo, SECCIONES, seccionesAlPie, seccionesVisibles } from './secciones.ts';

it('limpia las listas de permisos guardadas', () => {
  expect(sanearPermisos(['mermas', 'caja', 'caja', 'xyz', 7])).toEqual(['caja', 'mermas']);
  expect(sanearPermisos('caja')).toBeNull();
  // The key of 81 characters is one over the limit, and 'fiar' on its own is not a list.
  expect(sanearMapaPermisos({ a1: ['fiar'], a2: 'fiar', ['x'.repeat(81)]: ['fiar'] })).toEqual({
    a1: ['fiar'],
  });
  expect(sanearMapaPermisos([['fiar']])).toEqual({});
});

it('cada quien tiene sus permisos; sin elegir, los de fábrica', () => {
  const mapa = { a1: [], a2: 'fiar' };
  const de = (rol: string, id: string) => [...permisosDe({ rol, id }, mapa)];
  expect(de('dueno', 'a1')).toEqual(TODOS_LOS_PERMISOS);
  // An empty list is a choice, not a missing one, so the factory permissions do not replace it.
  expect(de('empleado', 'a1')).toEqual([]);
  expect(de('empleado', 'a2')).toEqual(PERMISOS_DE_FABRICA);
  expect(de('empleado', 'toString')).toEqual(PERMISOS_DE_FABRICA);
  expect(de('ninguno', 'a1')).toEqual([]);
});

it('una acción sin permiso dice cuál pedir', () => {
  expect(textoSinPermiso('precioCaja')).toBe(
    'No tienes permiso para «Cambiar precios al cobrar». Pídeselo al dueño.',
  );
});

it('cada quien ve sus secciones', () => {
  const ids = (lista: readonly { id: string }[]) => lista.map((s) => s.id);
  expect(ids(seccionesVisibles(true))).toEqual(ids(SECCIONES).filter((id) => id !== 'cuenta'));
  // Without a `puede` function, sections that need a permission are refused.
  expect(ids(seccionesVisibles(false))).toEqual([
    'pos',
    'fiado',
    'inventario',
    'abastecimiento',
    'flujo-caja',
    'manual',
    'cuenta',
  ]);
  const todo = () => true;
  expect(puedeVerModulo('empleados', false, todo)).toBe(false);
  expect(puedeVerModulo('resumen', false, todo)).toBe(true);
  // An id outside the catalogue is refused even to the owner.
  expect(puedeVerModulo('bodega', true, todo)).toBe(false);
  expect(seccionesAlPie(false).extra).toBeNull();
  expect(seccionesAlPie(false, todo).extra?.id).toBe('configuracion');
});

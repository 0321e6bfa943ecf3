/*
 * Checks the rules for the people who can enter a shop: cleaning and validating their data, the
 * password limits and the summary of an employee's permissions. Most cases sit right at a limit or
 * one step past it.
 */
import { expect, test } from 'vitest';
import { TODOS_LOS_PERMISOS } from '../configuracion/permisos.datos.ts';
import { revisarContrasena, telefonoDeAcceso, validarAcceso } from './campos.ts';
import { permisosDeEmpleado, resumenDePermisos } from './permisosDeAcceso.ts';

test('una persona se guarda con sus datos limpios', () => {
  const persona = {
    nombre: '  Ana   Luz ',
    correo: ' Ana@Tienda.MX ',
    telefono: '+52 55 1234 5678',
    rol: 'dueno',
  };
  // The phone has 12 digits with the 52 in front; removing it leaves the 10 that are stored.
  expect(validarAcceso(persona)).toEqual({
    ok: true,
    datos: { nombre: 'Ana Luz', correo: 'ana@tienda.mx', telefono: '5512345678', rol: 'dueno' },
  });
  // 'Dueño' is the label, not the stored value 'dueno', so the role falls to the one with fewer
  // powers.
  expect(validarAcceso({ nombre: 'Ana', rol: 'Dueño' })).toMatchObject({
    datos: { correo: '', telefono: '', rol: 'empleado' },
  });
});

// The third person has a bad email and a bad phone, which fixes the order: the email is reported
// first.
test.each([
  [{ nombre: ' ' }, 'Escribe el nombre de la persona.'],
  [{ nombre: 'a'.repeat(61) }, 'El nombre pasa de 60 letras.'],
  [{ nombre: 'Ana', correo: 'ana@tienda', telefono: '1' }, 'Ese correo no es una dirección válida.'],
  [{ nombre: 'Ana', telefono: '551234567' }, 'El teléfono tiene que tener 10 dígitos.'],
])('%j no pasa', (persona, motivo) => expect(validarAcceso(persona)).toEqual({ ok: false, motivo }));

test('un teléfono de 13 dígitos que empieza con 52 no es de aquí', () => {
  expect(telefonoDeAcceso('5215512345678')).toBe('');
});

// 'abcd ' has a valid length of 5, so only the space can reject it. A null counts as too short
// instead of throwing.
test.each([
  ['abc', /al menos 4/],
  ['a'.repeat(65), /máximo 64/],
  ['abcd ', /espacio/],
  [null, /al menos 4/],
])('la contraseña %j no sirve', (contrasena, motivo) =>
  expect(revisarContrasena(contrasena)).toMatch(motivo),
);

test('las contraseñas de 4 y de 64 sirven', () => {
  expect([revisarContrasena('1234'), revisarContrasena('a'.repeat(64))]).toEqual([null, null]);
});

test('los permisos de un empleado se resumen', () => {
  // `a` has no entry and gets the defaults. In `c` the unknown permission is not counted, which
  // leaves 1 of 20.
  const config = { equipo: { permisos: { b: [...TODOS_LOS_PERMISOS], c: ['caja', 'inventado'] } } };
  const resumen = (id: string) => resumenDePermisos(permisosDeEmpleado({ id }, config));
  expect(['a', 'b', 'c'].map(resumen)).toEqual([
    'Permisos de fábrica',
    'Encargado: control total',
    '1 de 20 permisos',
  ]);
});

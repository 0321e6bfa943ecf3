/*
 * Checks how typed supplier data is cleaned for a new record and for an edit, and when a supplier
 * may be deleted.
 */
import { expect, it } from 'vitest';
import { armarProveedor, cambiosDeProveedor, problemaAlEliminarProveedor } from './ficha.ts';

it('limpia lo tecleado y dice qué no guardó', () => {
  // '7.6' rounds to 8 credit days. The unusable phone and email become empty strings, and the
  // notice names both.
  expect(
    armarProveedor('pv', { nombre: ' Sur ', telefono: '55 123', correo: 'x@', diasCredito: '7.6' }),
  ).toEqual({
    proveedor: {
      id: 'pv',
      nombre: 'Sur',
      telefono: '',
      correo: '',
      diasCredito: 8,
      diasVisita: [],
      notas: '',
    },
    aviso: 'No guardé el teléfono ni el correo: revisa que esté completo.',
  });
  expect(armarProveedor('pv', { nombre: ' ' })).toBeNull();
  // The blank name is dropped instead of overwriting the stored one, while the visit days come
  // back sorted.
  expect(cambiosDeProveedor({ nombre: ' ', diasVisita: [5, 1] })).toEqual({
    cambios: { diasVisita: [1, 5] },
    aviso: null,
  });
  expect(cambiosDeProveedor({ nombre: '' })).toBeNull();
});

it('un dígito de menos no borra el teléfono que ya tiene; dejarlo en blanco, sí', () => {
  // Nine digits make the phone unusable, so its key is removed; an empty email counts as a
  // deliberate deletion and stays.
  expect(cambiosDeProveedor({ telefono: '55 1234 567', correo: '', notas: 'Paga el lunes' })).toEqual({
    cambios: { correo: '', notas: 'Paga el lunes' },
    aviso: 'No guardé el teléfono: revisa que esté completo.',
  });
});

it('no se elimina a quien tiene cuentas abiertas', () => {
  expect(problemaAlEliminarProveedor({ pendientes: 0, deuda: 0, productos: 0 })).toBeNull();
  expect(problemaAlEliminarProveedor({ pendientes: 1, deuda: 0, productos: 0 })).toMatch(/sin cerrar/);
  // With nothing pending, debt and assigned products share one message.
  expect(problemaAlEliminarProveedor({ pendientes: 0, deuda: 12.5, productos: 1 })).toBe(
    'Este proveedor tiene $12.50 pendientes de pago y 1 producto asignado. Salda las cuentas y reasigna los productos antes de eliminarlo.',
  );
});

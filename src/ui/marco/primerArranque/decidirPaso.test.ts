/*
 * Runs decidirPaso through a table of opening situations. Each row changes only what matters to it
 * over a common base and states the expected step, or null when nothing should cover the shop.
 */
import { expect, test } from 'vitest';
import { decidirPaso, type PasoDeInicio, type SituacionAlAbrir } from './decidirPaso.ts';

/**
 * On its own this base gives step 2: verified computer, known shop, missing email, and someone
 * allowed to save who hasn't entered yet.
 */
const SIN_CORREO: SituacionAlAbrir = {
  identidadDelEquipo: { comprobado: true, codigo: null },
  tiendaId: 't1',
  sinIdentidad: false,
  identidad: { negocio: 'Abarrotes La Esquina', correo: '' },
  puedeGuardar: true,
  yaEntro: false,
  pedido: null,
};
const SIN_TIENDA = { comprobado: true, codigo: 'SinTienda' } as const;

// Some rows pin down the order of the rules: with the identity lost, even a request for the
// practice shop gives 1, because that check comes first.
test.each<[string, Partial<SituacionAlAbrir>, PasoDeInicio | null]>([
  ['a la tienda le falta el correo', {}, 2],
  ['está completa', { identidad: { negocio: 'A', correo: 'a@b.mx' } }, null],
  [
    'todavía no se sabe de quién es la computadora',
    { identidadDelEquipo: { comprobado: false, codigo: null } },
    null,
  ],
  ['la computadora no tiene tienda', { identidadDelEquipo: SIN_TIENDA, tiendaId: null }, 1],
  [
    'no tiene llave y quiso ver la de prueba',
    { identidadDelEquipo: SIN_TIENDA, tiendaId: null, pedido: 'tienda de prueba' },
    null,
  ],
  [
    'ya vio la de prueba y va a escribir la llave',
    { identidadDelEquipo: SIN_TIENDA, tiendaId: null, pedido: 'llave' },
    1,
  ],
  [
    'perdió su identidad y no hay internet para pedir otra',
    {
      identidadDelEquipo: { comprobado: true, codigo: 'SinSesion' },
      sinIdentidad: true,
      pedido: 'tienda de prueba',
    },
    1,
  ],
  ['sin internet y sin tienda guardada', { tiendaId: null }, null],
  ['quien atiende no puede cambiar el correo del dueño', { puedeGuardar: false }, null],
  ['el dueño lo borró para escribir otro', { yaEntro: true }, null],
])('al abrir, cuando %s', (_, cambios, paso) => {
  // The merge is shallow: a row that changes the identity replaces the whole object and must bring
  // both of its fields.
  expect(decidirPaso({ ...SIN_CORREO, ...cambios })).toBe(paso);
});
